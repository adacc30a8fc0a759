/*
 * Shows short messages one at a time in a line that slides through. addInfo() drops a repeated
 * message, joins one that begins alike to the line that shows or to the last that waits, or else
 * puts it in the queue. Each update() is one step through the phases sliding in, standing, sliding
 * out, pausing and idle, and idle fetches the next line. measure() has to follow every change to
 * the text of the line that shows, because paint() and the sliding work with its pieces and
 * width_.
 */
#include "gamescreen/Ticker.h"

#include <algorithm>

#include "core/Text.h"
#include "shell/Canvas.h"
#include "shell/mFont.h"

namespace vestarn {

namespace {

constexpr int mostWaiting = 11;
constexpr int sameLetters = 8; // lines that begin alike are joined
constexpr int mostLetters = 200;
constexpr int pause = 11;

bool isDigit(char32_t letter) { return letter >= U'0' && letter <= U'9'; }

std::u32string codesOf(const std::string& text)
{
	std::u32string codes;
	for (const auto& letter : Letters(text))
		codes += letter.code;
	return codes;
}

/** Where the first word begins that differs. */
int split(const std::u32string& shown, const std::u32string& added, bool stopsAtNumber)
{
	// Starts at the last of the letters that join() has found equal, so both texts must have at
	// least sameLetters. "You get 10 coins" and "You get 15 coins" part at the 5, and the way back
	// to the blank gives 8, hence "15 coins". With stopsAtNumber "10 gems" after "10 coins" keeps
	// its 10 instead of shrinking to "gems".
	std::size_t k = sameLetters - 1;
	while (k < shown.size() && k < added.size() && shown[k] == added[k] &&
		   !(stopsAtNumber && isDigit(added[k])))
		k++;
	// False when the added text ends where a word of the shown one ends: then nothing is new and
	// the rest is empty. "sword" after "swords" does say more and goes back to its whole word.
	const bool saysMore = k < added.size() || (k < shown.size() && shown[k] != U' ');
	while (saysMore && k > 0 && added[k - 1] != U' ')
		k--;
	return static_cast<int>(k);
}

} // namespace

void Ticker::addInfo(const std::string& s, int speed, const Ref<mFont>& f)
{
	if (s.empty() || merge(s))
		return;
	if (GameCanvas::w == 128)
		limLeft = 1;
	// The oldest waiting line gives way, so no more than mostWaiting are kept.
	if (waiting_.size() >= mostWaiting)
		waiting_.removeElementAt(0);
	waiting_.addElement(make<InfoItem>(s, f, speed));
}

bool Ticker::merge(const std::string& s)
{
	const Ref<InfoItem> last = waiting_.elementAt(waiting_.size() - 1);
	if ((info && info->text == s) || (last && last->text == s))
		return true;
	// The comparison relies on the order of Phase: a line that slides in or stands takes
	// additions, one that leaves does not. Standing starts anew to give time for reading the
	// longer text.
	if (info && phase_ <= standing && join(*info, s)) {
		enter(standing);
		measure();
		return true;
	}
	return last && join(*last, s);
}

/** "You get 10 coins" and "You get 25 coins" become "You get 10 coins, 25 coins". */
bool Ticker::join(InfoItem& item, const std::string& s) const
{
	const std::u32string shown = codesOf(item.text), added = codesOf(s);
	if (shown.size() < sameLetters || added.size() < sameLetters ||
		shown.size() + added.size() > mostLetters ||
		!std::equal(added.begin(), added.begin() + sameLetters, shown.begin()))
		return false;
	addNews(item, s);
	return true;
}

/** Each thing is named once, and by its whole name; amounts count each time. */
void Ticker::addNews(InfoItem& item, const std::string& s) const
{
	if (item.news.isEmpty())
		item.first = item.text;
	const std::u32string first = codesOf(item.first), added = codesOf(s);
	const int differs = split(first, added, keepsNumbers_);
	// The lead may shrink but not grow, so later news begin no further right than earlier ones.
	const int lead = item.news.isEmpty() ? differs : std::min(differs, item.lead);
	const std::string news = lettersOf(s, lead);
	const bool isAmount = !news.empty() && isDigit(news.front());
	const bool isKnown = news == lettersOf(item.first, lead) || item.news.contains(news);
	if (news.empty() || (isKnown && !isAmount))
		return;
	item.lead = lead;
	item.news.addElement(news);
	item.text += ", " + news;
}

void Ticker::enter(Phase phase)
{
	phase_ = phase;
	steps_ = 0;
}

/** Lines of the usual length stay whole; others are cut between words. */
void Ticker::measure()
{
	// A cut falls at the first blank after 200 letters, or at the 401st letter if no blank comes.
	pieces_.removeAllElements();
	width_ = 0;
	std::string piece;
	int letters = 0;
	const auto add = [&] {
		const int width = info->font->getWidth(piece);
		pieces_.addElement({piece, width_, width});
		width_ += width;
		piece.clear();
		letters = 0;
	};
	for (const auto& letter : Letters(info->text)) {
		appendLetter(piece, letter.code);
		letters++;
		if (letters > 2 * mostLetters || (letters > mostLetters && letter.code == U' '))
			add();
	}
	add();
}

void Ticker::paint(mGraphics& g, int y) const
{
	for (const auto& piece : pieces_)
		if (x + piece.x < GameCanvas::w && x + piece.x + piece.w > 0)
			info->font->drawString(g, piece.text, x + piece.x, y, mFont::LEFT);
}

void Ticker::showNext()
{
	const Ref<InfoItem> next = waiting_.elementAt(0);
	waiting_.removeElementAt(0);
	// info still holds the line shown before. The same text is not shown twice running; the next
	// step looks at the queue again.
	if (next && info && next->text == info->text)
		return;
	info = next;
	if (!info)
		return;
	measure();
	x = GameCanvas::w;
	enter(slidingIn);
}

void Ticker::update()
{
	switch (phase_) {
	case slidingIn:
		x += (limLeft - x) / 3;
		// Each step covers a third of the way. Whole-number division would move nothing over the
		// last 2 pixels, so there the line counts as arrived.
		if (x - limLeft <= 2) {
			x = limLeft + 2;
			enter(standing);
		}
		break;
	case standing:
		if (++steps_ > info->speed)
			enter(slidingOut);
		break;
	case slidingOut:
		// With limLeft 2, a screen of 320 and a fast length of 100, the line moves 2 a step until
		// its right end is left of 222, then 6.
		x -= x + width_ < limLeft + (width > 0 ? width : GameCanvas::w) - fastLength_ ? 6 : 2;
		if (x + width_ < limLeft)
			enter(pausing);
		break;
	case pausing:
		if (++steps_ >= pause)
			enter(idle);
		break;
	case idle: showNext(); break;
	}
}

} // namespace vestarn
