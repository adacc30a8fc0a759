/*
 * Answers what the game asks about an item: its kind, how far it can be upgraded, and the texts
 * that describe it. An item points to a shared `ItemTemplate` for what its kind has in common and
 * carries its own options, level and expiry. The tests of kind rest on the order of the enums in
 * the header, since several compare ranges. Previews work on a deep copy from `clone`, so the item
 * itself stays as it was. Upgrade chances and option templates come from the tables in `GameScr`,
 * which have to be filled before.
 */
#include "data/Item.h"

#include <ctime>

#include "core/Numbers.h"
#include "core/Text.h"
#include "data/mResources.h"
#include "gamescreen/GameTables.h"

namespace vestarn {

namespace {

// In milliseconds, as `expires` is.
constexpr std::int64_t minute = 60'000, hour = 60 * minute, day = 24 * hour;

/** Types come as signed bytes and are compared as unsigned ones. */
int kind(const Item& item) { return static_cast<std::uint8_t>(item.template_->type); }

/** How much an option of an item grows with each upgrade level. */
int optionStep(int optionId)
{
	switch (optionId) {
	case 6:
	case 7: return 15;
	case 8:
	case 9:
	case 19: return 10;
	case 16: return 3;
	case 21:
	case 22:
	case 23:
	case 24:
	case 25:
	case 26: return 150;
	// 5 is left for 10 to 15, 17, 18 and 20; an option outside the cases and this range does not
	// grow.
	default: return optionId >= 10 && optionId <= 20 ? 5 : 0;
	}
}

/** By how much the server may draw an option lower than the value shown in a shop; -1: the value is fixed. */
int optionSpread(int optionId)
{
	switch (optionId) {
	case 0:
	case 1:
	case 21:
	case 22:
	case 23:
	case 24:
	case 25:
	case 26: return 49;
	case 6:
	case 7:
	case 8:
	case 9:
	case 19: return 9;
	case 16: return 2;
	default: return optionId >= 0 && optionId <= 20 ? 4 : -1;
	}
}

/** What one crystal of a kind adds to the chance of reaching a level. */
int crystalPercent(const Item& crystal, int level, const Array<int>& needed)
{
	// Levels outside the tables add nothing, and a need of 0 must not reach the division below.
	if (!needed.has(level) || !GameScr::maxPercents.has(level) || needed[level] <= 0)
		return 0;
	const std::int64_t value = GameScr::crystals[crystal.template_->id];
	// With a crystal worth 50 and a need of 200 this is 25 percent, or the level's maximum if that
	// is lower. Fractions are dropped. The product is taken in 64 bits, so a large value does not
	// overflow.
	return static_cast<int>(std::min<std::int64_t>(GameScr::maxPercents[level], value * 100 / needed[level]));
}

} // namespace

bool ItemTemplate::isVatPhamNhiemVu() const
{
	const int kind = static_cast<std::uint8_t>(type);
	return kind >= Item::TYPE_TASK && kind <= Item::TYPE_PROTECT;
}

void ItemTemplates::add(const Ref<ItemTemplate>& it) { itemTemplates.put(it->id, it); }

// The id is narrowed to the 16 bits of the table's key.
Ref<ItemTemplate> ItemTemplates::get(int id) { return itemTemplates.get(static_cast<std::int16_t>(id)); }

Ref<ItemTemplate> ItemTemplates::orUnknown(int id)
{
	// One substitute for each id, kept for the whole run, so that asking again gives the same
	// object. The real table is asked first: a template that arrives later takes over.
	static mHashtable<int, Ref<ItemTemplate>> unknown;
	if (const auto known = get(id))
		return known;
	if (!unknown.contains(id)) {
		// 127 lies above the last `TYPE_` value, so the tests of kind in this document all say no
		// to such an item.
		constexpr int envelope = 242, noType = 127;
		const auto kind = make<ItemTemplate>();
		const auto parcel = get(envelope);
		kind->id = static_cast<std::int16_t>(id);
		kind->type = noType;
		kind->name = mResources::UNKNOWN_ITEM;
		kind->iconID = parcel ? parcel->iconID : std::int16_t{0};
		unknown.put(id, kind);
	}
	return unknown.get(id);
}

ItemOption::ItemOption(int optionTemplateId, int param)
	: param(param), optionTemplate(GameScr::iOptionTemplates[optionTemplateId])
{}

std::string ItemOption::getOptionString() const
{
	return mResources::replace(optionTemplate->name, text(param));
}

std::string ItemOption::getOptionShopString() const
{
	const int spread = optionSpread(optionTemplate->id);
	// With a spread of 9, a value of 20 shows as (11-20), and a value of 5 as (0-5) rather than
	// (-4-5).
	const int least = std::max(std::min(param, 0), param - spread); // what helps never harms
	return spread < 0 ? getOptionString() : text(getOptionString(), " (", least, "-", param, ")");
}

// A negative type byte counts as 128 or more here; compared as signed it would pass for something
// worn.
bool Item::isTypeBody() const { return kind(*this) <= TYPE_BODY_MAX; }
bool Item::isTypeNgocKham() const { return template_->type == TYPE_NGOCKHAM; }
bool Item::isTypeMounts() const { return kind(*this) >= TYPE_MON0 && kind(*this) <= TYPE_MON4; }
bool Item::isTypeClothe() const
{
	return isOneOf(kind(*this), {TYPE_NON, TYPE_AO, TYPE_GANGTAY, TYPE_QUAN, TYPE_GIAY});
}
bool Item::isTypeAdorn() const
{
	return isOneOf(kind(*this), {TYPE_LIEN, TYPE_NHAN, TYPE_NGOCBOI, TYPE_PHU});
}
bool Item::isTypeWeapon() const { return template_->type == TYPE_VUKHI; }
bool Item::isTypeCrystal() const { return template_->type == TYPE_CRYSTAL; }

bool Item::isTypeUIMe() const { return isOneOf(typeUI, {UI_BAG, UI_BOX, UI_BODY, UI_CLAN}); }

bool Item::isTypeUIShop() const
{
	// The range holds the shops from `UI_LIEN` to `UI_GIAYNU`; a new value put between them in the
	// enum would count as a shop too.
	return isOneOf(typeUI, {UI_WEAPON, UI_STACK, UI_GROCERY, UI_CLANSHOP}) ||
		   (typeUI >= UI_LIEN && typeUI <= UI_GIAYNU);
}

bool Item::isTypeUIShopView() const
{
	return isTypeUIShop() || isOneOf(typeUI, {UI_STORE, UI_BOOK, UI_FASHION});
}
bool Item::isTypeUIClanShop() const { return typeUI == UI_CLANSHOP; }
bool Item::isTypeUIShopLock() const { return isOneOf(typeUI, {UI_STACK_LOCK, UI_GROCERY_LOCK}); }
bool Item::isTypeUIClan() const { return typeUI == UI_CLAN; }

bool Item::isUpMax() const { return upgrade >= getUpMax(); }

int Item::getUpMax() const
{
	const int level = template_->level;
	if (level < 1 || level >= 60)
		return 16;
	// Levels 50 to 59 end at 14; those from 60 on, and those below 1, have already got 16.
	return level < 20 ? 4 : level < 40 ? 8 : level < 50 ? 12 : 14;
}

Ref<Item> Item::clone() const
{
	auto copy = make<Item>(*this);
	// The copied list refers to the options of the original. Each gets a copy of its own, or a
	// change in `viewNext` would show on the real item. Option templates stay shared.
	copy->options.removeAllElements();
	for (const auto& option : options) {
		auto own = make<ItemOption>(*option);
		own->active = 0;
		copy->options.addElement(own);
	}
	// What the equipment page shows belongs to the original, so the copy starts without it.
	copy->eff = nullptr;
	copy->indexEff = 0;
	copy->img = nullptr;
	return copy;
}

Ref<Item> Item::viewNext(int up) const
{
	auto next = clone();
	next->isLock = true;
	// Only the difference in levels counts: 100 with a step of 15, seen from level 2 at level 5,
	// becomes 145. A lower level takes away in the same way.
	for (const auto& option : next->options)
		option->param += (up - upgrade) * optionStep(option->optionTemplate->id);
	next->upgrade = up;
	return next;
}

std::string Item::fullName() const
{
	// Mounts show `sys`, which counts from 0, in place of the upgrade level.
	if (isTypeMounts())
		return text(template_->name, " + ", sys + 1);
	return upgrade > 0 ? text(template_->name, " +", upgrade) : template_->name;
}

std::string Item::getLockString() const { return isLock ? mResources::LOCKED : mResources::NOLOCK; }

std::string Item::getUpgradeString() const
{
	// Comes before the next test, which would turn this type away because it lies above
	// `TYPE_PHU`.
	if (template_->type == TYPE_AOCHOANG)
		return mResources::SPECUPGRADE;
	if (template_->type > TYPE_PHU || template_->level < 10)
		return mResources::NOTUPGRADE;
	return upgrade == 0 ? mResources::NOUPGRADE : "";
}

std::string Item::getExpiresString() const
{
	if (expires <= 0)
		return mResources::FOREVER;
	// Here `expires` is a point in time, in milliseconds since 1970, shown in the local time zone.
	const std::time_t seconds = expires / 1000;
	std::tm local{};
	localtime_r(&seconds, &local);
	return text(local.tm_mday, "/", local.tm_mon + 1, "/", local.tm_year + 1900, " ", local.tm_hour, "h",
				local.tm_min, "'");
}

std::string Item::getExpiresShopString() const
{
	if (expires <= 0)
		return mResources::FOREVER;
	// In a shop `expires` is a length of time. The largest unit that fits wins and the rest is
	// dropped: 10 days show as 1 week. Less than a minute gives an empty text.
	const std::pair<std::int64_t, const std::string*> units[] = {
		{30 * day, &mResources::MONTH}, {7 * day, &mResources::WEEK},  {day, &mResources::DAY},
		{hour, &mResources::HOUR},      {minute, &mResources::MINUTE},
	};
	for (const auto& [length, name] : units)
		if (expires >= length)
			return text(expires / length, " ", *name);
	return "";
}

void Item::clearExpire()
{
	// Mounts keep their expiry and the time of the last request.
	if (!isTypeMounts())
		expires = askedAt = 0;
}

int Item::getPercentUpgradeDoLeft(int upgrade) const
{
	return crystalPercent(*this, upgrade, GameScr::upClothe);
}
int Item::getPercentUpgradeVuKhi(int upgrade) const
{
	return crystalPercent(*this, upgrade, GameScr::upWeapon);
}

} // namespace vestarn
