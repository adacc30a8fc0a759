/*
 * Runs the lucky draw: requests to the server, the news that come back and the panel that shows
 * them. All requests go through lastDraw, which counts the outstanding answers, so that news
 * arriving after the panel was closed don't open it again. While open, the panel counts down by
 * the local clock and asks for renewal at certain seconds.
 */
#include "panels/LuckyDraw.h"

#include <algorithm>

#include "core/Clock.h"
#include "core/Text.h"
#include "core/Time.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/Dialog.h"
#include "front/Questions.h"
#include "net/Service.h"
#include "panels/ColouredText.h"
#include "panels/ServerMenus.h"
#include "shell/Input.h"
#include "shell/MarroUtil.h"
#include "shell/Res.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

// The values 100, 101 and 102 are sent as they are, so the order matters.
enum Request { stake = 100, renew, open };

constexpr std::int64_t patience = 10'000; // no news come later

struct LastDraw {
	void ask(Request request, const std::string& money)
	{
		// Once the last request is older than patience, lost answers are forgotten and counting
		// starts again at 1. Requests at 0 and 4 seconds make 2; another at 15 makes 1 if none was
		// answered.
		asked = awaitsNews() ? asked + 1 : 1;
		askedAt = Clock::steady();
		Service::gI().luckyDraw(request, money, kind);
	}
	bool awaitsNews() const { return asked > 0 && Clock::steady() - askedAt < patience; }
	bool hasLateNews() const
	{
		// Choosing something in a server menu after closing means the news are wanted again.
		return Clock::steady() - leftAt < patience && !ServerMenus::hasChosenSince(leftAt);
	}

	int kind = 0;
	std::int64_t askedAt = 0; // the answer may be a draw that is over: it is not asked for again at once
	int asked = 0;            // so many news of it are on their way
	// The start value lies so far back that hasLateNews() is false; 0 could pass for recent while
	// the clock is still low.
	std::int64_t leftAt = INT32_MIN; // it was closed meanwhile
};
During<LastDraw> lastDraw{thisLogin};

MyVector<TextBox::Line> linesAbout(const LuckyDraw::Draw& draw, int width)
{
	// Before joining this is empty, but its line break stays, so the text below keeps its place.
	const std::string stake =
		draw.myMoney.empty() ? "" : text(mResources::Lucky_draw_Mymoney, draw.myMoney, " ", mResources::XU);
	const std::string words = text("c3", draw.totalMoney, "\n", mResources::Lucky_draw_Numplayer,
								   draw.numPlayer, "\n", stake, "\n\nc0", draw.winnerInfo);
	MyVector<TextBox::Line> lines;
	for (const auto& [font, line, _] : colouredLines(Res::split(words, "\n")))
		for (const auto& part : font->splitFontVector(line, width))
			lines.addElement({font, part});
	return lines;
}

void askForStake()
{
	const auto send = [](const std::string& typed) { lastDraw.ask(stake, typed); };
	Questions::ask(mResources::Lucky_draw, {.kind = TField::INPUT_TYPE_NUMERIC}, send, mResources::Join_Now);
}

} // namespace

namespace LuckyDraw {

void showLucky_Draw(const Draw& draw)
{
	// Must be found out before the count and leftAt change below. Closed with two answers due, the
	// first is dropped and leaves one; the second is dropped too and clears leftAt, so later news
	// open the panel.
	const bool isLate = !Panels::find<LuckyDrawPanel>() && lastDraw.hasLateNews();
	lastDraw.asked = std::max(lastDraw.asked - 1, 0);
	if (lastDraw.asked == 0)
		lastDraw.leftAt = INT32_MIN;
	if (isLate)
		return;
	InfoDlg::hide();
	lastDraw.kind = draw.typeLucky;
	if (const auto panel = Panels::find<LuckyDrawPanel>())
		return panel->show(draw);
	ServerMenus::endWish();
	Panels::open<LuckyDrawPanel>(draw);
}

void domenuLucky_Draw()
{
	// Otherwise the answer to this request would be taken for late news and dropped.
	lastDraw.leftAt = INT32_MIN;
	lastDraw.ask(Request::open, "");
}

std::string getTimeCountDown(std::int64_t timeStart, int secondCount)
{
	using MarroUtil::twoDigits;
	// Rounds down: 75,999 ms still give 01:15, and anything under 1,000 ms gives an empty text.
	// 1000LL makes the product 64 bits wide.
	const std::int64_t seconds = (timeStart + secondCount * 1000LL - Clock::steady()) / 1000;
	if (seconds <= 0)
		return "";
	return seconds < 60 ? twoDigits(seconds) + "s" : twoDigits(seconds / 60) + ":" + twoDigits(seconds % 60);
}

} // namespace LuckyDraw

void LuckyDrawPanel::show(const LuckyDraw::Draw& draw)
{
	draw_ = draw;
	// The server tells a duration, so the end is reckoned from the moment it arrives.
	timeStart_ = Clock::steady();
	timeC_ = LuckyDraw::getTimeCountDown(timeStart_, draw_.time);
	lines_ = linesAbout(draw_, place().w - 30);
}

std::int64_t LuckyDrawPanel::left() const { return timeStart_ + draw_.time * 1000LL - Clock::steady(); }

// The pause also holds when the answer is already here, so an ended draw isn't asked for in every
// step.
void LuckyDrawPanel::refresh()
{
	constexpr std::int64_t pause = 1000;
	if (Clock::steady() - lastDraw.askedAt >= pause)
		lastDraw.ask(renew, "");
}

void LuckyDrawPanel::closed()
{
	if (lastDraw.awaitsNews())
		lastDraw.leftAt = Clock::steady();
}

/** It only runs for two players and more. */
void LuckyDrawPanel::update()
{
	const auto [x, y, w, h] = textPlace();
	scroll_.setStyle(lines_.size(), TextBox::lineHeight, x, y, w, h, true, 1);
	scroll_.updatecm();
	// With fewer players the text stays as show() set it, though left() runs on.
	if (draw_.numPlayer > 1)
		timeC_ = LuckyDraw::getTimeCountDown(timeStart_, draw_.time);
	if (lastDraw.awaitsNews())
		return;
	constexpr int every = 5, lastOne = 9; // seconds
	const std::int64_t seconds = left() / 1000;
	// Renews when a running countdown is empty, and at 10, 15, 20 seconds and so on; 5 is below
	// lastOne. A second spans several steps, but awaitsNews() and the pause keep it from asking in
	// each.
	if ((draw_.numPlayer > 1 && timeC_.empty()) || (seconds >= lastOne && seconds % every == 0))
		refresh();
}

void LuckyDrawPanel::updateKeys()
{
	scroll_.updateKey();
	if (const int down = GameCanvas::downwards())
		scroll_.moveBy(down * TextBox::lineHeight);
}

SoftKeys LuckyDrawPanel::softKeys()
{
	constexpr std::int64_t tooLate = 11'000;
	// Below 11 seconds there is no key to join.
	return {.center = left() < tooLate ? nullptr : make<Command>(mResources::Join_Now, askForStake),
			.right = closeKey()};
}

Card LuckyDrawPanel::textPlace() const
{
	constexpr int top = 85;
	const Card frame = place();
	return frame.part(8, top, frame.w - 16, frame.h - top - 10);
}

/** The player's chance. */
void LuckyDrawPanel::paintPercent(mGraphics& g) const
{
	const Card frame = place(), bar = frame.part(frame.w / 4, 67, frame.w / 2, 12);
	g.setColor(0);
	g.fillRect(bar.x, bar.y, bar.w, bar.h);
	g.setColor(0xFF0000);
	// Only the whole percents count. In a bar 87 wide, 5 percent fill 4; 0 percent still fill 1.
	g.fillRect(bar.x, bar.y, std::clamp(bar.w * draw_.percentWin1 / 100, 1, bar.w), bar.h);
	bar.centre(g, mFont::tahoma_7_yellow, 0, text(draw_.percentWin1, ".", draw_.percentWin2, "%"));
}

void LuckyDrawPanel::paint(mGraphics& g) const
{
	// Red starts as the countdown reaches 20s, since 20,999 ms are rounded down to it.
	constexpr std::int64_t soon = 21'000;
	PagePanel::paint(g);
	place().centre(g, left() < soon ? mFont::tahoma_7b_red : mFont::tahoma_7b_yellow, 37, timeC_);
	paintPercent(g);

	const Card words = textPlace();
	const mGraphics::Kept kept(g);
	// Set after the time and the bar, which lie above this area; lines scrolled out of it are cut
	// off.
	g.setClip(words.x, words.y, words.w, words.h);
	for (int i = 0; i < lines_.size(); i++) {
		const auto [font, line, _] = lines_.elementAt(i);
		words.centre(g, font, i * TextBox::lineHeight - scroll_.cmy, line);
	}
}

} // namespace vestarn
