/*
 * Keeps and paints what adorns a character: bloodline, treasure beast, coat and glove badge. The
 * server's answers and the preview write levels and start times into CharDecorations, and the
 * painters work out from the clock whether a show is still running. During an attack the
 * apparition takes the place of the follower, which advanceJinchuriki otherwise moves along behind
 * its owner. Coats and badges come from fixed tables, looked up by the item worn.
 */
#include <cstdlib>

#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "chars/CharItems.h"
#include "chars/CharLooks.h"
#include "chars/CharMounts.h"
#include "core/Clock.h"
#include "core/Text.h"
#include "data/Item.h"
#include "features/renderers/OnCharacters.h"
#include "shell/Canvas.h"
#include "shell/SmallImage.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

constexpr std::int64_t showTime = 900, impactTime = 535; // of an awakening or an apparition

// The fourth picture repeats the second, so that a plain count through the four swings forth and
// back.
struct Coat {
	int item;
	int onFoot[4], mounted[4];
};

constexpr Coat coats[] = {
	{420, {1635, 1636, 1637, 1636}, {2029, 2030, 2031, 2030}},
	{421, {1652, 1653, 1654, 1653}, {2035, 2036, 2037, 2036}},
	{422, {1655, 1656, 1657, 1656}, {2032, 2033, 2034, 2033}},
};

// The first four pictures take turns through badgePicture; the fifth is painted by
// paintClanEffect2.
struct Gloves {
	int item;
	int badge[5];
};

constexpr Gloves gloves[] = {
	{425, {1687, 1688, 1689, 1690, 1691}},
	{426, {1682, 1683, 1684, 1685, 1686}},
	{427, {1677, 1678, 1679, 1680, 1681}},
};

/** The server names what others wear; the own items are all known. */
int wornItem(const Char& c, int slot, int ofOthers)
{
	if (!c.me)
		return ofOthers;
	const Ref<Item> item = c.items->body && c.items->body.has(slot) ? c.items->body[slot] : Ref<Item>();
	// An empty slot gives -1, which matches no entry in the tables.
	return item && item->template_ ? item->template_->id : -1;
}

// The default of -1 falls outside and so stands for having none.
bool isLevel(int level) { return level >= 0 && level <= 9; }

/** Milliseconds of a show that goes on, or -1. */
int elapsed(std::int64_t startedAt)
{
	// A show begun 200 ms ago gives 200; from 900 ms on, or with a start still ahead, the answer
	// is -1.
	const std::int64_t passed = Clock::steady() - startedAt;
	return passed >= 0 && passed < showTime ? static_cast<int>(passed) : -1;
}

/** A quarter of the way, all of it at the end. */
void follow(int& place, int target)
{
	const int way = target - place;
	// From 20 away it moves 5, then 15 / 4 = 3. The last 3 pixels go in one step, since 3 / 4 is 0
	// and it would never arrive.
	place += std::abs(way) < 4 ? way : way / 4;
}

/** Which of the badge's first four pictures shows. */
int badgePicture()
{
	// Runs backwards through 13 ticks: picture 3 for ticks 0 to 3, then 2, 1 and 0 for three ticks
	// each.
	const int phase = GameCanvas::gameTick % 13;
	return phase >= 10 ? 0 : phase >= 7 ? 1 : phase >= 4 ? 2 : 3;
}

} // namespace

void CharDecorations::applyPermanentVip(int level, const std::string& name)
{
	// A lower level never replaces a higher one, but the same level may bring a new name.
	if (level < 0 || vipLevel > level)
		return;
	vipLevel = static_cast<std::int8_t>(level);
	vipName = canonicalVipName(level, name);
}

std::string CharDecorations::canonicalVipName(int level, const std::string& fallback)
{
	if (level <= 0)
		return "Thường";
	// Levels 1 to 10 ignore the given name; above that it counts unless it is empty.
	return level > 10 && !fallback.empty() ? fallback : text("VIP ", level);
}

void paintBloodline(const Char& c, mGraphics& g)
{
	const CharDecorations& decorations = *c.decorations;
	if (!isLevel(decorations.bloodlineLevel))
		return;
	if (const int passed = elapsed(decorations.bloodlineAwakenStartedAt); passed >= 0)
		BloodlineRenderer::paintAwaken(g, decorations.bloodlineLevel, decorations.bloodlineElement,
									   decorations.bloodlinePrimaryColor, decorations.bloodlineSecondaryColor,
									   c.cx, c.cy - 4, passed);
	else
		BloodlineRenderer::paintPassive(g, decorations.bloodlineLevel, decorations.bloodlineElement,
										decorations.bloodlinePrimaryColor,
										decorations.bloodlineSecondaryColor, c.cx, c.cy, c.charID);
}

void paintApparition(const Char& c, mGraphics& g)
{
	const CharDecorations& decorations = *c.decorations;
	const int passed = elapsed(decorations.treasureAttackStartedAt);
	// Asks the same start time as paintJinchuriki, so the beast is never painted both as
	// apparition and as follower.
	if (isLevel(decorations.treasureLevel) && passed >= 0 && c.isPaint() && !c.isGone())
		JinchurikiRenderer::paintApparition(g, decorations.treasureLevel, c.cx, c.cy - 2, c.cdir, passed,
											decorations.treasureTargetX, decorations.treasureTargetY);
}

void paintJinchuriki(const Char& c, mGraphics& g)
{
	const CharDecorations& decorations = *c.decorations;
	if (isLevel(decorations.treasureLevel) && elapsed(decorations.treasureAttackStartedAt) < 0)
		JinchurikiRenderer::paintFollower(g, decorations.treasureLevel, decorations.jinchurikiFollowerX,
										  decorations.jinchurikiFollowerY, c.cdir, std::abs(c.charID) % 17);
}

void advanceJinchuriki(Char& c)
{
	CharDecorations& decorations = *c.decorations;
	if (!isLevel(decorations.treasureLevel))
		return;
	if (const int passed = elapsed(decorations.treasureAttackStartedAt); passed >= 0) {
		// The flag lets the impact play once, on the first step at or after 535 ms. Damage and
		// target are read only now, so an answer that came in meanwhile still counts.
		if (passed >= impactTime && !decorations.treasureImpactShown) {
			decorations.treasureImpactShown = true;
			JinchurikiRenderer::playImpact(decorations.treasureLevel, decorations.treasureTargetX,
										   decorations.treasureTargetY, c.cdir,
										   decorations.treasureImpactDamage);
		}
		return;
	}
	// Each phase lasts three ticks, and the id shifts it so that neighbours need not bob together.
	// Phases 0 to 7 give -2, -1, 0, 1, 2, 1, 0, -1.
	const int phase = (std::abs(c.charID) + GameCanvas::gameTick / 3) % 8;
	const int bob = phase < 5 ? phase - 2 : 6 - phase;
	const int x = c.cx - c.cdir * (decorations.treasureLevel + 24), y = c.cy + bob - 2;
	// If it is too far off, of another level or not placed yet, it is put at its place at once
	// instead of gliding across the map.
	const bool isNear = decorations.jinchurikiFollowerReady &&
						decorations.jinchurikiFollowerLevel == decorations.treasureLevel &&
						std::abs(decorations.jinchurikiFollowerX - x) <= 100 &&
						std::abs(decorations.jinchurikiFollowerY - y) <= 70;
	if (isNear) {
		follow(decorations.jinchurikiFollowerX, x);
		follow(decorations.jinchurikiFollowerY, y);
		return;
	}
	decorations.jinchurikiFollowerX = x;
	decorations.jinchurikiFollowerY = y;
	decorations.jinchurikiFollowerLevel = decorations.treasureLevel;
	decorations.jinchurikiFollowerReady = true;
}

std::span<const int> getClassCoat(const Char& c)
{
	// The span returned points into the constant tables, so it stays valid after the call.
	const int worn = wornItem(c, Item::TYPE_AOCHOANG, c.looks->coat);
	for (const Coat& each : coats)
		if (each.item == worn)
			return c.mount->isMounted() ? each.mounted : each.onFoot;
	return {};
}

std::span<const int> getClanEffect(const Char& c)
{
	// In other states, such as jumping or falling, no badge shows, and all three painters rely on
	// this.
	if (!c.isAtRest() && c.statusMe != Char::A_RUN && c.statusMe != Char::A_WATERRUN &&
		c.statusMe != Char::A_WATERDOWN)
		return {};
	const int worn = wornItem(c, Item::TYPE_BAOTAY, c.looks->glove);
	for (const Gloves& each : gloves)
		if (each.item == worn)
			return each.badge;
	return {};
}

void paintClanEffect(const Char& c, mGraphics& g, int x, int y)
{
	const auto badge = getClanEffect(c);
	if (badge.empty())
		return;
	const int turn = c.statusMe != Char::A_RUN ? mGraphics::TRANS_NONE
					 : c.cdir == 1             ? mGraphics::TRANS_ROT270
											   : mGraphics::TRANS_ROT90;
	const int picture = badgePicture();
	// Pictures 2 and 3 are set two pixels further left than the first two.
	SmallImage::drawSmallImage(g, badge[picture], picture >= 2 ? x - 2 : x, y, turn, mGraphics::ON_FEET);
}

void paintClanEffectRun(const Char& c, mGraphics& g, int x, int y)
{
	const auto badge = getClanEffect(c);
	if (badge.empty())
		return;
	const bool isRight = c.cdir == 1;
	// Anchored at its lower left or right corner by direction, unlike paintClanEffect, which
	// anchors at the feet.
	SmallImage::drawSmallImage(g, badge[badgePicture()], x, y,
							   isRight ? mGraphics::TRANS_ROT270 : mGraphics::TRANS_ROT90,
							   mGraphics::BOTTOM | (isRight ? mGraphics::LEFT : mGraphics::RIGHT));
}

void paintClanEffect2(const Char& c, mGraphics& g, int x, int y)
{
	if (const auto badge = getClanEffect(c); !badge.empty())
		SmallImage::drawSmallImage(g, badge[4], x - 2, y, mGraphics::TRANS_NONE, mGraphics::ON_FEET);
}

void previewTreasureAttack(Char& c, int targetX, int targetY)
{
	CharDecorations& decorations = *c.decorations;
	if (!isLevel(decorations.treasureLevel))
		return;
	decorations.treasureTargetX = targetX;
	decorations.treasureTargetY = targetY;
	// The damage is not known yet; startTreasureAttack fills it in.
	decorations.treasureImpactDamage = 0;
	decorations.treasureImpactShown = false;
	decorations.treasureAttackStartedAt = Clock::steady();
	decorations.treasureAttackAwaitingServer = true;
}

void startTreasureAttack(Char& c, int level, int targetX, int targetY, std::int64_t damage)
{
	CharDecorations& decorations = *c.decorations;
	// Shorter than impactTime, so an answer taken into the running preview arrives before the
	// impact is due.
	constexpr std::int64_t answerTime = 450; // until then the preview goes on
	decorations.treasureLevel = static_cast<std::int8_t>(level);
	decorations.treasureTargetX = targetX;
	decorations.treasureTargetY = targetY;
	decorations.treasureImpactDamage = damage;
	const std::int64_t now = Clock::steady();
	// Preview at 1000, answer at 1300: the show goes on and strikes at 1535. An answer at 1500
	// starts it anew from there.
	if (decorations.treasureAttackAwaitingServer && now - decorations.treasureAttackStartedAt <= answerTime)
		return;
	decorations.treasureImpactShown = false;
	decorations.treasureAttackAwaitingServer = false;
	decorations.treasureAttackStartedAt = now;
}

// The values outlast the awakening, as paintBloodline goes on with them for the passive look.
void startBloodlineAwaken(Char& c, int level, int element, int primaryColor, int secondaryColor)
{
	CharDecorations& decorations = *c.decorations;
	decorations.bloodlineLevel = static_cast<std::int8_t>(level);
	decorations.bloodlineElement = static_cast<std::int8_t>(element);
	decorations.bloodlinePrimaryColor = primaryColor;
	decorations.bloodlineSecondaryColor = secondaryColor;
	decorations.bloodlineAwakenStartedAt = Clock::steady();
}

} // namespace vestarn
