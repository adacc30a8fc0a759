#include <cstdlib>

#include "chars/Char.h"
#include "core/Clock.h"
#include "data/Item.h"
#include "features/renderers/OnCharacters.h"
#include "shell/Canvas.h"
#include "shell/SmallImage.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

constexpr std::int64_t showTime = 900, impactTime = 535; // of an awakening or an apparition

struct Coat {
	int item;
	int onFoot[4], mounted[4];
};

constexpr Coat coats[] = {
	{420, {1635, 1636, 1637, 1636}, {2029, 2030, 2031, 2030}},
	{421, {1652, 1653, 1654, 1653}, {2035, 2036, 2037, 2036}},
	{422, {1655, 1656, 1657, 1656}, {2032, 2033, 2034, 2033}},
};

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
	const Ref<Item> item = c.arrItemBody && c.arrItemBody.has(slot) ? c.arrItemBody[slot] : Ref<Item>();
	return item && item->template_ ? item->template_->id : -1;
}

bool isLevel(int level) { return level >= 0 && level <= 9; }

/** Milliseconds of a show that goes on, or -1. */
int elapsed(std::int64_t startedAt)
{
	const std::int64_t passed = Clock::steady() - startedAt;
	return passed >= 0 && passed < showTime ? static_cast<int>(passed) : -1;
}

/** A quarter of the way, all of it at the end. */
void follow(int& place, int target)
{
	const int way = target - place;
	place += std::abs(way) < 4 ? way : way / 4;
}

/** Which of the badge's first four pictures shows. */
int badgePicture()
{
	const int phase = GameCanvas::gameTick % 13;
	return phase >= 10 ? 0 : phase >= 7 ? 1 : phase >= 4 ? 2 : 3;
}

} // namespace

void Char::paintBloodline(mGraphics& g) const
{
	if (!isLevel(bloodlineLevel))
		return;
	if (const int passed = elapsed(bloodlineAwakenStartedAt); passed >= 0)
		BloodlineRenderer::paintAwaken(g, bloodlineLevel, bloodlineElement, bloodlinePrimaryColor,
									   bloodlineSecondaryColor, cx, cy - 4, passed);
	else
		BloodlineRenderer::paintPassive(g, bloodlineLevel, bloodlineElement, bloodlinePrimaryColor,
										bloodlineSecondaryColor, cx, cy, charID);
}

void Char::paintApparition(mGraphics& g) const
{
	const int passed = elapsed(treasureAttackStartedAt);
	if (isLevel(treasureLevel) && passed >= 0 && isPaint() && !isGone())
		JinchurikiRenderer::paintApparition(g, treasureLevel, cx, cy - 2, cdir, passed, treasureTargetX,
											treasureTargetY);
}

void Char::paintJinchuriki(mGraphics& g) const
{
	if (isLevel(treasureLevel) && elapsed(treasureAttackStartedAt) < 0)
		JinchurikiRenderer::paintFollower(g, treasureLevel, jinchurikiFollowerX, jinchurikiFollowerY, cdir,
										  std::abs(charID) % 17);
}

void Char::advanceJinchuriki()
{
	if (!isLevel(treasureLevel))
		return;
	if (const int passed = elapsed(treasureAttackStartedAt); passed >= 0) {
		if (passed >= impactTime && !treasureImpactShown) {
			treasureImpactShown = true;
			JinchurikiRenderer::playImpact(treasureLevel, treasureTargetX, treasureTargetY, cdir,
										   treasureImpactDamage);
		}
		return;
	}
	const int phase = (std::abs(charID) + GameCanvas::gameTick / 3) % 8;
	const int bob = phase < 5 ? phase - 2 : 6 - phase;
	const int x = cx - cdir * (treasureLevel + 24), y = cy + bob - 2;
	const bool isNear = jinchurikiFollowerReady && jinchurikiFollowerLevel == treasureLevel &&
						std::abs(jinchurikiFollowerX - x) <= 100 && std::abs(jinchurikiFollowerY - y) <= 70;
	if (isNear) {
		follow(jinchurikiFollowerX, x);
		follow(jinchurikiFollowerY, y);
		return;
	}
	jinchurikiFollowerX = x;
	jinchurikiFollowerY = y;
	jinchurikiFollowerLevel = treasureLevel;
	jinchurikiFollowerReady = true;
}

std::span<const int> Char::getClassCoat() const
{
	const int worn = wornItem(*this, Item::TYPE_AOCHOANG, coat);
	for (const Coat& each : coats)
		if (each.item == worn)
			return isMounted() ? each.mounted : each.onFoot;
	return {};
}

std::span<const int> Char::getClanEffect() const
{
	if (!isAtRest() && statusMe != A_RUN && statusMe != A_WATERRUN && statusMe != A_WATERDOWN)
		return {};
	const int worn = wornItem(*this, Item::TYPE_BAOTAY, glove);
	for (const Gloves& each : gloves)
		if (each.item == worn)
			return each.badge;
	return {};
}

void Char::paintClanEffect(mGraphics& g, int x, int y) const
{
	const auto badge = getClanEffect();
	if (badge.empty())
		return;
	const int turn = statusMe != A_RUN ? mGraphics::TRANS_NONE
					 : cdir == 1       ? mGraphics::TRANS_ROT270
									   : mGraphics::TRANS_ROT90;
	const int picture = badgePicture();
	SmallImage::drawSmallImage(g, badge[picture], picture >= 2 ? x - 2 : x, y, turn, mGraphics::ON_FEET);
}

void Char::paintClanEffectRun(mGraphics& g, int x, int y) const
{
	const auto badge = getClanEffect();
	if (badge.empty())
		return;
	const bool isRight = cdir == 1;
	SmallImage::drawSmallImage(g, badge[badgePicture()], x, y,
							   isRight ? mGraphics::TRANS_ROT270 : mGraphics::TRANS_ROT90,
							   mGraphics::BOTTOM | (isRight ? mGraphics::LEFT : mGraphics::RIGHT));
}

void Char::paintClanEffect2(mGraphics& g, int x, int y) const
{
	if (const auto badge = getClanEffect(); !badge.empty())
		SmallImage::drawSmallImage(g, badge[4], x - 2, y, mGraphics::TRANS_NONE, mGraphics::ON_FEET);
}

} // namespace vestarn
