/*
 * Paints the own character's health, mana, experience, level, VIP name and reputation in the upper
 * left corner, and tells other code how much room that takes. places() works out the layout anew
 * at each call from the canvas width and the proportions of the two pictures, and painting and
 * measuring both go by it. loadInforBar() keeps the resulting lower edge in the screen's
 * marroHudBottomY, which bottomOfHud() reads, so it has to run again after a change of canvas or
 * pictures. Without the panel's picture everything is painted from rectangles and the strip is
 * left out.
 */
#include "gamescreen/StatusHud.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "chars/CharPreviews.h"
#include "core/Text.h"
#include "features/QuickHud.h"
#include "features/renderers/PictureSet.h"
#include "gamescreen/Camera.h"
#include "gamescreen/GameTables.h"
#include "gamescreen/Info.h"
#include "gamescreen/Screen.h"
#include "gamescreen/TouchLayout.h"
#include "host/Device.h"
#include "host/Resources.h"
#include "host/Settings.h"
#include "shell/Canvas.h"
#include "shell/Image.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"
#include "world/MiniMap.h"
#include "world/TileMap.h"

namespace vestarn::StatusHud {

using namespace GameScr;

namespace {

constexpr int corner = mGraphics::LEFT | mGraphics::TOP;

// These are the indices into frames. Either picture may be missing, which places() notes in
// hasFrame and hasStrip before anything is measured or drawn.
enum { wholeFrame, stripFrame };
constinit PictureSet<2> frames([](int which) -> std::string {
	return which == wholeFrame ? "MarroHud/status_frame_runtime" : "MarroHud/progression_frame_runtime";
});

/** Small letters at every zoom: a face of their own, or the smallest that there is. */
struct HudFonts {
	// At zoom 2 this looks for res/FontSys/x2/hud.ttf or .otf. The font itself gets the name
	// without "res/" and without an ending.
	static Ref<mFont> small(int style)
	{
		const std::string own = text("FontSys/x", mGraphics::zoomLevel, "/hud");
		const bool hasOwn = !host::resourceFile("res/" + own, {".ttf", ".otf"}).empty();
		return make<mFont>(style, hasOwn ? own : "FontSys/x1/barmeneb");
	}

	Ref<mFont> white = small(10), blue = small(14), yellow = small(11), red = small(13);
};

const HudFonts& fonts()
{
	// Made at the first call and then kept, so the zoom level of that moment decides the faces.
	static const HudFonts made;
	return made;
}

/** Below the notices along the upper edge. */
int freeTop() { return GameCanvas::isKiemduyet ? 15 : Info::height; }

/** Where the panel and the strip below it stand. */
struct Places {
	int top, width, height;
	int stripX, stripY, stripWidth, stripHeight;
	bool hasFrame, hasStrip;

	int bottom() const
	{
		// The plain panel starts 3 below freeTop() and is 54 high, so it ends at 57; the rest up
		// to 79 stays as room beneath it.
		if (!hasFrame)
			return freeTop() + 79;
		return hasStrip ? stripY + stripHeight : top + height;
	}
};

// On a canvas 320 wide the panel is 160 wide, and a picture of 320 x 100 makes it 50 high. The
// strip is then 105 wide and starts at (160 - 105) / 2 - 5 = 22. Sizes stay 0 for a picture that
// is missing, but width is set in either case because besideStatus() needs it.
Places places()
{
	const Ref<Image>&panel = frames[wholeFrame], &below = frames[stripFrame];
	Places at{};
	at.hasFrame = static_cast<bool>(panel);
	at.hasStrip = static_cast<bool>(below);
	at.top = freeTop() + 1;
	at.width = std::min(160, GameCanvas::w - 2);
	if (at.hasFrame)
		at.height = std::max(40, at.width * getImageHeight(panel) / getImageWidth(panel));
	if (at.hasStrip) {
		at.stripWidth = std::min(105, at.width - 24);
		at.stripHeight = std::max(21, at.stripWidth * getImageHeight(below) / getImageWidth(below));
		at.stripX = (at.width - at.stripWidth) / 2 - 5;
		// One pixel of overlap leaves no gap between panel and strip.
		at.stripY = at.top + at.height - 1;
	}
	return at;
}

/** How much of a bar is filled. */
int fillOf(std::int64_t value, std::int64_t maximum, int width)
{
	// An empty or unknown maximum gives an empty bar and no division by zero.
	if (value <= 0 || maximum <= 0)
		return 0;
	// The product is taken in long double because value * width could overflow 64 bits. 250 of
	// 1000 in a bar of 100 gives 25; a value above the maximum fills the bar and no more.
	return static_cast<int>(std::min<long double>(width, static_cast<long double>(value) * width / maximum));
}

struct Bar {
	std::int64_t value, maximum;
	std::string text;
	int dark, bright;
};

/** Debts of experience count first. The highest level is full. */
Bar experience(const Char& me)
{
	const bool isDebt = me.cExpDown > 0;
	const std::int64_t value = isDebt ? me.cExpDown : me.cExpR;
	// A level without an entry in the table takes the value itself as maximum, which reads as
	// 100.00%. The lower limit of 1 keeps an entry of 0 from being a divisor.
	const std::int64_t maximum = exps.has(me.clevel) ? std::max<std::int64_t>(exps[me.clevel], 1) : value;
	// Hundredths of a percent: 1234 of 20000 gives 617, shown as "6.17%". The ".0" below pads a
	// small remainder, so that 605 reads "6.05%" and not "6.5%".
	const auto parts =
		maximum > 0 ? static_cast<std::int64_t>(static_cast<long double>(value) * 10'000 / maximum) : 10'000;
	return {value, maximum,
			text(isDebt ? "-" : "", parts / 100, parts % 100 < 10 ? ".0" : ".", parts % 100, "%"), 0x3B3012,
			0xC99A27};
}

// The order is a rule: paintPanel() puts "EXP" before the third bar, and paintPlainPanel() pairs
// the bars with its rows by index.
Array<Bar> barsOf(const Char& me)
{
	Bar exp = experience(me);
	return {{me.cHP, me.cMaxHP, text(me.cHP, "/", me.cMaxHP), 0x451317, 0xD93643},
			{me.cMP, me.cMaxMP, text(me.cMP, "/", me.cMaxMP), 0x102B49, 0x247FD1},
			std::move(exp)};
}

std::string reputationOf(const Char& me)
{
	return me.decorations->reputationRankLevel < 0 || me.decorations->reputationRankName.empty()
			   ? "Chưa có"
			   : me.decorations->reputationRankName;
}

/** At least two letters stay. */
std::string fitHudText(const std::string& value, int width, const mFont& font)
{
	constexpr int least = 2;
	const int most = std::min(letterCount(value), std::max(width, least)); // none is narrower than a pixel
	// The candidates run from two letters to one less than the most, and each asks whether one
	// letter more still fits. If 5 letters fit and 6 do not, then 2, 3 and 4 say yes, and 2 + 3 =
	// 5 letters stay. The halving search relies on text growing wider with each letter. With no
	// room, or a negative one, the range is empty and two letters remain.
	const auto lengths = std::views::iota(least, std::max(most, least));
	const auto end = std::ranges::partition_point(
		lengths, [&](int letters) { return font.getWidth(lettersOf(value, 0, letters + 1)) <= width; });
	return lettersOf(value, 0, least + static_cast<int>(end - lengths.begin()));
}

// Negative sizes become 0, so callers may subtract borders from a nearly empty bar without
// checking.
void fill(mGraphics& g, int colour, int x, int y, int w, int h, float alpha = 1)
{
	g.setColor(colour, alpha);
	g.fillRect(x, y, std::max(w, 0), std::max(h, 0));
}

void paintBar(mGraphics& g, const Bar& bar, int x, int y, int w, int h)
{
	const int filled = fillOf(bar.value, bar.maximum, w);
	fill(g, bar.dark, x, y, w, h);
	fill(g, bar.bright, x, y, filled, h);
	fill(g, 0xFFFFFF, x + 1, y + 1, std::min(w - 2, filled - 2), 1, 0.16f);
}

void paintStrip(mGraphics& g, const Char& me, const Places& at)
{
	const Ref<Image>& image = frames[stripFrame];
	g.drawRegionScale(image, 0, 0, getImageWidth(image), getImageHeight(image), mGraphics::TRANS_NONE,
					  at.stripX, at.stripY, at.stripWidth, at.stripHeight, corner, 255);
	constexpr int leastGap = 4;
	struct Word {
		const mFont& font;
		std::string text;
		// Stands after font and text because its initial value reads both.
		int width = font.getWidth(text);
	};
	const Word level{*fonts().yellow, text("LV ", me.clevel)};
	const Word vip{*fonts().blue,
				   CharDecorations::canonicalVipName(me.decorations->vipLevel, me.decorations->vipName)};
	// What level and VIP name leave is shared by the rank and four gaps: one before, two between
	// and one after the words. With 60 left the rank may take 60 - 16 = 44; if it needs 40, each
	// gap is 20 / 4 = 5.
	int room = at.stripWidth - level.width - vip.width;
	const Word rank{*fonts().white, fitHudText(reputationOf(me), room - 4 * leastGap, *fonts().white)};
	room -= rank.width;
	int x = at.stripX + room / 4;
	for (const auto& word : {level, vip, rank}) {
		word.font.drawString(g, word.text, x, at.stripY + at.stripHeight * 34 / 100, mFont::LEFT);
		x += word.width + room / 4;
	}
}

/** Fills the ring around the portrait, whose picture has a hole there. */
void paintPortraitGround(mGraphics& g, const Places& at)
{
	const int x = at.width * 17 / 100 + 1, y = at.top + at.height * 45 / 100;
	// Half sizes of three rectangles around one centre, which together come close to a disc. At a
	// width of 160 they are 22 x 13, 13 x 22 and 18 x 18.
	const int wide = at.width * 22 / 160, narrow = at.width * 13 / 160, square = at.width * 18 / 160;
	for (const auto& [w, h] : {std::pair(wide, narrow), {narrow, wide}, {square, square}})
		fill(g, 0x14283A, x - w, y - h, 2 * w, 2 * h);
}

void paintPanel(mGraphics& g, const Char& me, const Places& at)
{
	const int barX = at.width * 34 / 100 + 1, barWidth = at.width - at.width * 34 / 100 - 7;
	const int barHeight = std::max(4, at.height * 12 / 100), middle = barX + barWidth / 2;
	const Array<Bar> bars = barsOf(me);
	// The bars begin at 15, 40 and 65 percent of the panel's height; the caption follows at 80.
	const auto yOf = [&](int bar) { return at.top + at.height * (15 + 25 * bar) / 100; };

	for (int i = 0; i < bars.length(); i++)
		paintBar(g, bars[i], barX, yOf(i), barWidth, barHeight);
	paintPortraitGround(g, at);
	paintHudAvatar(me, g, at.width * 17 / 100 + 1, at.top + at.height * 45 / 100);
	// The frame goes over bars and portrait and covers their edges. The letters come after it, or
	// it would cover them too.
	const Ref<Image>& image = frames[wholeFrame];
	g.drawRegionScale(image, 0, 0, getImageWidth(image), getImageHeight(image), mGraphics::TRANS_NONE, 1,
					  at.top, at.width, at.height, corner, 255);
	for (int i = 0; i < bars.length(); i++)
		fonts().white->drawString(g, i == 2 ? "EXP " + bars[i].text : bars[i].text, middle, yOf(i),
								  mFont::CENTER);
	// Red for two ticks of every ten.
	const bool isBlinking = GameCanvas::gameTick % 10 >= 8;
	(isBlinking ? fonts().red : fonts().yellow)
		->drawString(g, host::settings().siteCaption, middle, at.top + at.height * 80 / 100 + 1,
					 mFont::CENTER);
}

// --- without its picture the panel is drawn from rectangles ---

void paintPlainPortrait(mGraphics& g, const Char& me, int x, int y, int size)
{
	// Two crossing rectangles leave out a square of 3 pixels at each corner, which makes the
	// portrait's ground look rounded.
	fill(g, 0x050A10, x + 3, y, size - 6, size);
	fill(g, 0x050A10, x, y + 3, size, size - 6);
	g.setColor(0x8CA2B4);
	g.drawRect(x + 2, y + 2, size - 4, size - 4);
	paintHudAvatar(me, g, x + size / 2, y + size / 2);
}

void paintPlainBar(mGraphics& g, const Bar& bar, const char* label, int x, int y, int w, int h)
{
	fill(g, 0x050A10, x, y, w, h);
	fill(g, bar.dark, x + 1, y + 1, w - 2, h - 2);
	// The length is reckoned over the full width and then loses the two border pixels. An empty
	// bar comes to -2, which fill() turns into 0.
	fill(g, bar.bright, x + 1, y + 1, std::min(w - 2, fillOf(bar.value, bar.maximum, w) - 2), h - 2);
	g.setColor(0x49657C);
	g.drawRect(x, y, w, h);
	mFont::tahoma_7b_white->drawString(g, label, x + 3, y - 2, mFont::LEFT, mFont::tahoma_7_grey);
	mFont::tahoma_7_white->drawString(g, bar.text, x + w - 3, y - 2, mFont::RIGHT, mFont::tahoma_7_grey);
}

void paintPlainPanel(mGraphics& g, const Char& me)
{
	const int top = freeTop() + 3;
	// Bars start at 47, so at a width of 190 they end at 188, 5 short of the panel's right edge at
	// 193.
	const int width = std::min(190, GameCanvas::w - 6), barWidth = width - 49;
	fill(g, 0x071019, 3, top, width, 54, 0.88f);
	fill(g, 0x142638, 5, top + 2, width - 4, 50, 0.94f);
	g.setColor(0x5B748A);
	g.drawRect(3, top, width, 54);
	fill(g, 0xC58A33, 5, top + 2, 2, 50);

	paintPlainPortrait(g, me, 8, top + 5, 34);
	mFont::tahoma_7b_yellow->drawString(g, text("LV ", me.clevel), 25, top + 41, mFont::CENTER,
										mFont::tahoma_7_grey);
	const struct {
		const char* label;
		int y, height;
	} rows[] = {{"HP", 4, 10}, {"MP", 17, 9}, {"EXP", 29, 8}};
	const Array<Bar> bars = barsOf(me);
	for (int i = 0; i < bars.length(); i++)
		paintPlainBar(g, bars[i], rows[i].label, 47, top + rows[i].y, barWidth, rows[i].height);

	fill(g, 0x0B1824, 47, top + 40, barWidth, 11);
	mFont::tahoma_7_blue1->drawString(
		g, CharDecorations::canonicalVipName(me.decorations->vipLevel, me.decorations->vipName), 50, top + 39,
		mFont::LEFT, mFont::tahoma_7_grey);
	// Right-aligned at width - 5 and at most width - 101 wide, the reputation does not reach left
	// of 96 unless its two least letters need more. That leaves the VIP name, which starts at 50,
	// its place.
	mFont::tahoma_7_white->drawString(
		g, fitHudText("UY " + reputationOf(me), width - 101, *mFont::tahoma_7_white), width - 5, top + 39,
		mFont::RIGHT, mFont::tahoma_7_grey);
}

} // namespace

void loadInforBar()
{
	// Without touch nothing is placed here, and marroHudBottomY keeps its value.
	if (!GameCanvas::isTouch)
		return;
	Screen& screen = gI();
	TouchLayout::placeChatButton();
	constexpr int rightEdge = 3; // for the frame around it; a canvas is 2 wider than what shows
	MiniMap::setPosMiniMap(GameCanvas::w - 60 - rightEdge, GameCanvas::isKiemduyet ? 16 : Info::height, 60,
						   42);
	screen.marroHudBottomY = places().bottom();
}

void paintMarroStatusHud(mGraphics& g)
{
	const Ref<Char> me = Char::myChar;
	// There may be no own character yet; then nothing is painted.
	if (!me)
		return;
	const Places at = places();
	if (!at.hasFrame)
		return paintPlainPanel(g, *me);
	paintPanel(g, *me, at);
	if (at.hasStrip)
		paintStrip(g, *me, at);
}

// A width of 0 without touch also takes the status out of bottomOfHud(), whose test for overlap
// then fails for any left edge from 0 on.
int besideStatus() { return GameCanvas::isTouch ? places().width + 2 : 0; }

int bottomOfHud(int left, int right)
{
	using namespace TileMap;
	constexpr int size = 34;
	const Card parts[] = {
		{0, 0, besideStatus(), gI().marroHudBottomY},
		{TouchLayout::chatButton.x, TouchLayout::chatButton.y, size, size},
		{MiniMap::posMiniMapX, MiniMap::posMiniMapY, MiniMap::wMiniMap, MiniMap::hMiniMap},
		MarroQuickHud::place(),
	};
	int bottom = 0;
	// Parts that merely touch the span do not count, nor do those that begin in the lower half of
	// the screen, such as a chat button placed there.
	for (const Card& part : parts)
		if (part.x < right && part.x + part.w > left && part.y < GameCanvas::h / 2)
			bottom = std::max(bottom, part.y + part.h);
	return bottom;
}

bool isPcLevelSmall() { return host::isPC() || Char::getMyChar()->ctaskId > 1; }

} // namespace vestarn::StatusHud
