/*
 * Stacks the lines over a character's head, from the name upwards to clan, title and status.
 * `Overhead` serves both painting and measuring: each line adds to `height_` and is painted only
 * when there is a surface, so `overheadHeight` agrees with what is drawn. `heightOf` gives the
 * starting height, and `paintNameInSameParty` uses it too, to meet the same name line. The health
 * bar, its colour and the title fonts are functions of their own.
 */
#include <algorithm>

#include "autoplay/AdvancedAuto.h"
#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "chars/CharLooks.h"
#include "chars/CharMounts.h"
#include "chars/CharOverhead.h"
#include "chars/CharParts.h"
#include "chars/DataSkillEff.h"
#include "core/Text.h"
#include "data/mResources.h"
#include "features/renderers/OnCharacters.h"
#include "gamescreen/Combat.h"
#include "shell/SmallImage.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

constexpr int topCentre = mGraphics::TOP | mGraphics::HCENTER;

struct Icon {
	int id, spacedAs; // whose height it takes
};

/** How it stands with others: a duel that has ended, revenge, a faction, a duel. */
Icon statusIcon(const Char& c)
{
	const int result = c.resultTest;
	// 29 shows 1117, 31 shows 1126 and 61 shows 1118, while 0, 30, 60 and whatever lies from 90 on
	// go to the tests below.
	if (result > 0 && result < 90 && result % 30 != 0)
		return result < 30 ? Icon{1117, 1117} : result < 60 ? Icon{1126, 1117} : Icon{1118, 1117};
	if (c.charID < 0)
		return {};
	// Stands before the types of fight, so this icon hides theirs.
	if (c.killCharId >= 0)
		return {1122, 1122};
	switch (c.cTypePk) {
	case Char::PK_BANG: return {1124, 1124};
	case Char::PK_DOSAT: return {1121, 1121};
	case Char::PK_NHOM: return {1123, 1123};
	case Char::PK_PHE1: return {1240, 1240};
	case Char::PK_PHE2: return {1241, 1241};
	case Char::PK_PHE3: return {1123, 1241};
	}
	// Reached only by types without an icon above.
	return c.testCharId >= 1 ? Icon{1116, 1116} : Icon{};
}

/** The clan's sign before its name, for those who have a rank in it. */
int clanIcon(int rank)
{
	switch (rank) {
	case 2: return 1217;
	case 3: return 1215;
	case 4: return 1216;
	default: return 0;
	}
}

/** With what it rides on, from the feet to the first line. */
int heightOf(const Char& c)
{
	int above = c.ch + 5;
	if (c.mount->isMounted())
		above += 15;
	if (const auto horse = getPartEff(c.looks->ID_HORSE, true); horse && horse->isLoadData)
		above += horse->dyHorse;
	return above;
}

/** The lines over a character's head, from below. Without a surface it only measures them. */
class Overhead {
public:
	// Good for one `stack`: the height is not set back, so a second call would begin above the
	// first.
	Overhead(const Char& c, mGraphics* g) : c_(c), g_(g), height_(heightOf(c)) {}

	int stack()
	{
		// To others an invisible character shows no lines, and measures as the bare figure with
		// its mount.
		if (c_.isInvisible && !c_.me)
			return height_;
		const bool isNamed = c_.me ? addOwnName() : addName();
		// Opposite ids mark what belongs to the player: for a player with 57 it is the character
		// with -57.
		if (c_.charID + Char::getMyChar()->charID == 0)
			addText(*mFont::tahoma_7_yellow,
					text(mResources::BY, " ", Char::getMyChar()->cName, " ", mResources::PROTECT));
		// Clan and title depend on the name line: where that is left out, they are too.
		if (isNamed && !c_.cClanName.empty())
			addClan();
		if (isNamed && !c_.decorations->titleName.empty() && isStandingStillForTitle(c_))
			addTitle();
		addStatus();
		return height_;
	}

private:
	/** Room for one more line, and a pixel above it. */
	template <class Paint>
	void add(int lineHeight, Paint paint)
	{
		// Grows before painting, because `y` is the top of the line. With feet at 200 and 45 used
		// so far, a line of 11 is painted at 144, and the next one starts from 57.
		height_ += lineHeight;
		if (g_)
			paint(c_.cy - height_);
		height_++;
	}

	void addText(const mFont& font, std::string_view line)
	{
		// Spaced by this one font whatever `font` is, so that the rows keep an even distance.
		add(mFont::tahoma_7->getHeight(),
			[&](int y) { font.drawString(*g_, line, c_.cx, y, mFont::CENTER, mFont::tahoma_7_grey); });
	}

	/** What it does by itself, or its name while it looks at nobody. */
	bool addOwnName()
	{
		if (c_.fightsOn == FightsOn::yes) {
			addText(*mFont::tahoma_7_yellow, Combat::staysPut() ? mResources::UNMOVE : mResources::AUTO_FIRE);
			return false;
		}
		if (c_.npcFocus || c_.charFocus || c_.mobFocus || c_.itemFocus)
			return false;
		addNameLine();
		return true;
	}

	bool addName()
	{
		const bool isTarget = Char::getMyChar()->charFocus == &c_;
		if (!isTarget && !c_.paintName)
			return false;
		if (isTarget) {
			// Room for the bar, 4 high, and a pixel more. It is added without a surface too, or
			// the measured height would fall short.
			height_ += 5;
			if (g_)
				paintHp(c_, *g_, c_.cx - 13, c_.cy - height_);
		}
		addNameLine();
		return true;
	}

	void addNameLine()
	{
		const mFont& font = c_.isHuman ? *mFont::tahoma_7_white : *mFont::tahoma_7_blue1;
		// With names hidden the line is still added, so those above it stay where they are.
		addText(font, AdvancedAuto::hidePlayerNames ? std::string_view() : c_.cName);
	}

	void addClan()
	{
		const mFont& font = *mFont::tahoma_7_white;
		const int x = c_.cx + (c_.ctypeClan >= 1 ? 5 : 0);
		add(mFont::tahoma_7->getHeight() - 1, [&](int y) {
			font.drawString(*g_, c_.cClanName, x, y, mFont::CENTER, mFont::tahoma_7_blue);
			// The name is centred on `x`: half its width leads to its left end, and 7 pixels more
			// to the middle of the sign.
			if (const int icon = clanIcon(c_.ctypeClan))
				SmallImage::drawSmallImage(*g_, icon, x - font.getWidth(c_.cClanName) / 2 - 7, y + 1, 0,
										   topCentre);
		});
	}

	void addTitle()
	{
		if (const Ref<Image> badge = TitleRankAssets::get(c_.decorations->titleLevel)) {
			// 1 or 0, added to both sides: the badge beats between 64 by 32 and 65 by 33, and the
			// measured height beats with it.
			const int swelling = TitleRankAssets::getPulseFrame() > 1;
			add(32 + swelling, [&](int y) {
				g_->drawImageScale(badge, c_.cx - 32, y, 64 + swelling, 32 + swelling, mGraphics::TRANS_NONE);
			});
			return;
		}
		// Without a badge for its level, the title is written out.
		const Ref<mFont>& font = getTitleFont(c_.decorations->titleStyle);
		add(font->getHeight() + 1, [&](int y) {
			font->drawString(*g_, c_.decorations->titleName, c_.cx, y, mFont::CENTER, mFont::tahoma_7_grey);
		});
	}

	void addStatus()
	{
		if (const Icon icon = statusIcon(c_); icon.id != 0)
			add(SmallImage::getHeight(icon.spacedAs),
				[&](int y) { SmallImage::drawSmallImage(*g_, icon.id, c_.cx, y, 0, topCentre); });
	}

	const Char& c_;
	mGraphics* const g_;
	int height_;
};

} // namespace

void paintCharName_HP_MP_Overhead(const Char& c, mGraphics& g) { Overhead(c, &g).stack(); }
int overheadHeight(const Char& c) { return Overhead(c, nullptr).stack(); }

void paintHp(const Char& c, mGraphics& g, int px, int py)
{
	constexpr int width = 26, height = 4, least = 2;
	// Multiplied before dividing, or less than full health would come out as 0: 500 of 2000 fills
	// 6 pixels.
	const std::int64_t share = c.cMaxHP >= 1 ? c.cHP * width / c.cMaxHP : 0;
	// 10 of 2000 comes to 0 and is raised to 2, so that a living character still shows some
	// health. More than the maximum fills no more than the whole bar.
	const auto filled = c.isDying() ? 0 : std::clamp<std::int64_t>(share, least, width);
	Char::paintBar(g, px, py, width, height, static_cast<int>(filled), getClassColor(c));
}

// Without a class it takes the colour of element 0.
int getClassColor(const Char& c) { return Char::elementColour(c.nClass ? c.getSys() : 0); }

const Ref<mFont>& getTitleFont(int style)
{
	switch (style) {
	case 1: return mFont::tahoma_7_green;
	case 2: return mFont::tahoma_7_blue1;
	case 3: return mFont::tahoma_7_yellow;
	case 4: return mFont::tahoma_7b_purple;
	case 5: return mFont::tahoma_7_red;
	case 6: return mFont::tahoma_7b_blue;
	case 7: return mFont::tahoma_7b_green;
	case 8: return mFont::tahoma_7b_yellow;
	case 9: return mFont::tahoma_7b_red;
	default: return mFont::tahoma_7_white;
	}
}

bool isStandingStillForTitle(const Char& c)
{
	// Points still waiting count as movement, so the title does not flash up between two of them.
	return c.isAtRest() && !c.currentMovePoint && c.vMovePoints.isEmpty() && c.cvx == 0 && c.cvy == 0;
}

/** Over its name in the lines above the head, where that shows. */
void paintNameInSameParty(const Char& c, mGraphics& g)
{
	if (AdvancedAuto::hidePlayerNames || !c.isPaint())
		return;
	const mFont& font = *mFont::tahoma_7_yellow;
	// The top of the first line, as `Overhead::add` works it out. A target's name lies 5 higher,
	// above its health bar.
	const int y = c.cy - heightOf(c) - mFont::tahoma_7->getHeight();
	if (Char::getMyChar()->charFocus == &c)
		font.drawString(g, c.cName, c.cx, y - 5, mFont::CENTER, mFont::tahoma_7_grey);
	else
		font.drawString(g, c.cName, c.cx, y, mFont::CENTER);
}

} // namespace vestarn
