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

/** Where the words begin that differ. */
int split(const std::u32string& shown, const std::u32string& added, bool stopsAtNumber)
{
	std::size_t k = sameLetters - 1;
	while (k < shown.size() && k < added.size() && shown[k] == added[k] &&
		   !(stopsAtNumber && isDigit(added[k])))
		k++;
	const auto isInWord = [&](const std::u32string& text) { return k < text.size() && text[k] != U' '; };
	if (isInWord(added) || isInWord(shown))
		while (k > 0 && added[k - 1] != U' ')
			k--;
	else if (k < added.size())
		k++; // the blank
	return static_cast<int>(k);
}

} // namespace

void Ticker::addInfo(const std::string& s, int speed, const Ref<mFont>& f)
{
	if (canMergeString(s))
		return;
	if (GameCanvas::w == 128)
		limLeft = 1;
	if (waiting_.size() >= mostWaiting)
		waiting_.removeElementAt(0);
	waiting_.addElement(make<InfoItem>(s, f, speed));
}

bool Ticker::canMergeString(const std::string& s)
{
	const Ref<InfoItem> last = waiting_.elementAt(waiting_.size() - 1);
	if ((info && info->s == s) || (last && last->s == s))
		return true;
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
	const std::u32string shown = codesOf(item.s), added = codesOf(s);
	if (shown.size() < sameLetters || added.size() < sameLetters ||
		shown.size() + added.size() > mostLetters ||
		!std::equal(added.begin(), added.begin() + sameLetters, shown.begin()))
		return false;
	if (const std::string news = lettersOf(s, split(shown, added, keepsNumbers_)); !news.empty())
		item.s += ", " + news;
	return true;
}

void Ticker::enter(Phase phase)
{
	phase_ = phase;
	steps_ = 0;
}

/** Lines of the usual length stay whole; others are cut between words. */
void Ticker::measure()
{
	pieces_.removeAllElements();
	width_ = 0;
	std::string piece;
	int letters = 0;
	const auto add = [&] {
		const int width = info->f->getWidth(piece);
		pieces_.addElement({piece, width_, width});
		width_ += width;
		piece.clear();
		letters = 0;
	};
	for (const auto& letter : Letters(info->s)) {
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
			info->f->drawString(g, piece.text, x + piece.x, y, mFont::LEFT);
}

void Ticker::showNext()
{
	const Ref<InfoItem> next = waiting_.elementAt(0);
	waiting_.removeElementAt(0);
	if (next && info && next->s == info->s)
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
		x -= x + width_ < limLeft + GameCanvas::w - fastLength_ ? 6 : 2;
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
