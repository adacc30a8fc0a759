/*
 * Checks an item's rules against tables of expected values: which types and places pass which
 * test, how far it can be upgraded, and what the player reads about options, expiry and state.
 * Items are built by hand with just the fields a rule needs. Crystal percentages and option
 * templates come from static GameScr tables, which a test fills before it asks and which stay
 * filled after it.
 */
#include "data/Item.h"

#include <gtest/gtest.h>

#include <ctime>
#include <map>
#include <set>

#include "core/Text.h"
#include "data/mResources.h"
#include "gamescreen/GameTables.h"
#include "support/Folder.h"

namespace vestarn {
namespace {

using Numbers = std::set<int>;

// Both ends are included: range(29, 33) holds five numbers.
Numbers range(int first, int last)
{
	Numbers all;
	for (int i = first; i <= last; i++)
		all.insert(i);
	return all;
}

Ref<Item> itemOf(int type, int level = 0)
{
	auto item = make<Item>();
	item->template_ = make<ItemTemplate>();
	item->template_->type = static_cast<std::int8_t>(type);
	item->template_->level = level;
	return item;
}

// The template is attached directly, so the option needs no entry in GameScr::iOptionTemplates,
// unlike one constructed from an id.
Ref<ItemOption> option(int id, int param, const char* name = "")
{
	auto made = make<ItemOption>();
	made->optionTemplate = make<ItemOptionTemplate>(ItemOptionTemplate{.id = id, .name = name});
	made->param = param;
	return made;
}

struct ItemTest : testing::Test {
	// Expected texts are compared with the English ones, so the language has to be loaded first;
	// folder, a member, is built before this body runs.
	ItemTest() { mResources::loadLanguage(mResources::Lang_EN); }

	const Folder folder;
};

// A yes-or-no method of Item together with the numbers for which it must say yes; for the others
// in the tested range it must say no.
struct Kinds {
	const char* name;
	bool (Item::*test)() const;
	Numbers numbers;
};

TEST_F(ItemTest, EachKindPassesItsTests)
{
	const Kinds types[] = {
		{"body", &Item::isTypeBody, range(0, 15)},        {"clothes", &Item::isTypeClothe, {0, 2, 4, 6, 8}},
		{"adornments", &Item::isTypeAdorn, {3, 5, 7, 9}}, {"weapon", &Item::isTypeWeapon, {1}},
		{"crystal", &Item::isTypeCrystal, {26}},          {"mounts", &Item::isTypeMounts, range(29, 33)},
		{"inlay gem", &Item::isTypeNgocKham, {34}},
	};
	for (const auto& [name, test, numbers] : types)
		for (int type = -128; type < 128; type++)
			EXPECT_EQ(((*itemOf(type)).*test)(), numbers.contains(type)) << name << " " << type;
	for (int type = -128; type < 128; type++)
		EXPECT_EQ(itemOf(type)->template_->isVatPhamNhiemVu(), type >= 25 && type <= 28) << type;
}

TEST_F(ItemTest, EachPlacePassesItsTests)
{
	Numbers shops = range(16, 29);
	shops.insert({2, 6, 8, 34});
	Numbers viewed = shops;
	viewed.insert({14, 15, 32});
	const Kinds places[] = {
		{"own", &Item::isTypeUIMe, {3, 4, 5, 39}},
		{"shop", &Item::isTypeUIShop, shops},
		{"shop to look at", &Item::isTypeUIShopView, viewed},
		{"clan shop", &Item::isTypeUIClanShop, {34}},
		{"bound goods", &Item::isTypeUIShopLock, {7, 9}},
		{"clan", &Item::isTypeUIClan, {39}},
	};
	const auto item = itemOf(0);
	for (const auto& [name, test, numbers] : places)
		for (item->typeUI = -1; item->typeUI <= 52; item->typeUI++)
			EXPECT_EQ(((*item).*test)(), numbers.contains(item->typeUI)) << name << " " << item->typeUI;
}

TEST_F(ItemTest, TheLevelOfAnItemLimitsItsUpgrades)
{
	// The pairs stand at both edges of a band: 19 still allows 4 upgrades and 20 allows 8. Level 0
	// falls outside this order and gets 16, like 60 and above.
	for (const auto& [level, most] : {std::pair{0, 16},
									  {1, 4},
									  {19, 4},
									  {20, 8},
									  {39, 8},
									  {40, 12},
									  {49, 12},
									  {50, 14},
									  {59, 14},
									  {60, 16},
									  {130, 16}}) {
		const auto item = itemOf(1, level);
		EXPECT_EQ(item->getUpMax(), most) << level;
		item->upgrade = most - 1;
		EXPECT_FALSE(item->isUpMax()) << level;
		item->upgrade = most;
		EXPECT_TRUE(item->isUpMax()) << level;
	}
}

TEST_F(ItemTest, OptionsShowTheirValueAndTheShopItsRange)
{
	// How far below the shown value the shop's range begins. Option 6 has 9, so a value of 70
	// reads (61-70); ids -1, 27 and 28 have no entry and show no range.
	std::map<int, int> spread;
	for (const int id : {0, 1, 21, 22, 23, 24, 25, 26})
		spread[id] = 49;
	for (const int id : {6, 7, 8, 9, 19})
		spread[id] = 9;
	for (const int id : {2, 3, 4, 5, 10, 11, 12, 13, 14, 15, 17, 18, 20})
		spread[id] = 4;
	spread[16] = 2;
	for (int id = -1; id <= 28; id++) {
		const auto shown = option(id, 70, "Fire # and #%");
		EXPECT_EQ(shown->getOptionString(), "Fire 70 and 70%");
		EXPECT_EQ(shown->getOptionShopString(), spread.contains(id)
													? text("Fire 70 and 70% (", 70 - spread[id], "-70)")
													: "Fire 70 and 70%")
			<< id;
	}
}

TEST_F(ItemTest, TheNextUpgradeIsShownOnACopy)
{
	// What one upgrade level adds to an option. From level 3 to 5, option 6 goes from 1000 to
	// 1030; down to level 0, option 21 falls to 550. Ids without an entry count as 0 and keep
	// their value.
	std::map<int, int> steps{{6, 15}, {7, 15}, {8, 10}, {9, 10}, {19, 10}, {16, 3}};
	for (const int id : {10, 11, 12, 13, 14, 15, 17, 18, 20})
		steps[id] = 5;
	for (int id = 21; id <= 26; id++)
		steps[id] = 150;
	const auto item = itemOf(1);
	item->upgrade = 3;
	for (int id = 0; id <= 30; id++)
		item->options.addElement(option(id, 1000));

	for (const int level : {5, 3, 0}) {
		const auto next = item->viewNext(level);
		EXPECT_TRUE(next->isLock);
		EXPECT_EQ(next->upgrade, level);
		for (int id = 0; id <= 30; id++)
			EXPECT_EQ(next->options.elementAt(id)->param, 1000 + (level - 3) * steps[id]) << id;
	}
	EXPECT_FALSE(item->isLock);
	EXPECT_EQ(item->upgrade, 3);
	// The copy needs options of its own: if it shared them, the three previews would have changed
	// this value.
	EXPECT_EQ(item->options.elementAt(26)->param, 1000);
	EXPECT_TRUE(itemOf(1)->clone()->options.isEmpty());
}

TEST_F(ItemTest, ACrystalAddsItsShareUpToTheMost)
{
	// The template id of the crystal picks its worth here. The share is worth times 100 divided by
	// what the level needs, cut to a whole number and held to maxPercents: 4 * 100 / 7 gives 57,
	// while 4 * 100 / 100 gives 4 and is lowered to 3 at level 2.
	GameScr::crystals = {1, 4, 30'000'000};
	GameScr::upClothe = {0, 100, 100, 7, 100};
	GameScr::upWeapon = {400, -5};
	GameScr::maxPercents = {90, 80, 3, 70};
	const struct {
		const char* name;
		int (Item::*percent)(int) const;
		int crystal, level, expected;
	} cases[] = {
		{"its share", &Item::getPercentUpgradeDoLeft, 1, 1, 4},
		{"cut to whole numbers", &Item::getPercentUpgradeDoLeft, 1, 3, 57},
		{"the most at that level", &Item::getPercentUpgradeDoLeft, 1, 2, 3},
		{"a value too large for 32 bits", &Item::getPercentUpgradeDoLeft, 2, 1, 80},
		{"nothing needed", &Item::getPercentUpgradeDoLeft, 1, 0, 0},
		{"beyond the most", &Item::getPercentUpgradeDoLeft, 1, 4, 0},
		{"below the table", &Item::getPercentUpgradeDoLeft, 1, -1, 0},
		{"weapons", &Item::getPercentUpgradeVuKhi, 1, 0, 1},
		{"less than nothing needed", &Item::getPercentUpgradeVuKhi, 1, 1, 0},
		{"beyond the weapons", &Item::getPercentUpgradeVuKhi, 1, 3, 0},
	};
	const auto crystal = itemOf(Item::TYPE_CRYSTAL);
	for (const auto& row : cases) {
		crystal->template_->id = static_cast<std::int16_t>(row.crystal);
		EXPECT_EQ(((*crystal).*row.percent)(row.level), row.expected) << row.name;
	}
	// A level outside the tables gives 0, but a crystal outside its table throws.
	crystal->template_->id = 3;
	EXPECT_THROW(crystal->getPercentUpgradeDoLeft(1), OutOfRange);
}

TEST_F(ItemTest, ShopsTellHowLongAnItemLasts)
{
	constexpr std::int64_t minute = 60'000, hour = 60 * minute, day = 24 * hour;
	// The largest unit that fits is shown, cut to a whole number: one millisecond less than 30
	// days is 29 whole days, so 4 weeks. A month counts as 30 days, which makes 365 days 12
	// months. Less than a minute shows nothing, and zero or below means no end.
	const std::pair<std::int64_t, std::string> cases[] = {
		{-1, "forever"},
		{0, "forever"},
		{minute - 1, ""},
		{minute, "1 " + mResources::MINUTE},
		{hour - 1, "59 " + mResources::MINUTE},
		{hour, "1 hour"},
		{day - 1, "23 hour"},
		{day, "1 day"},
		{7 * day - 1, "6 day"},
		{7 * day, "1 week"},
		{30 * day - 1, "4 week"},
		{30 * day, "1 month"},
		{365 * day, "12 month"},
	};
	const auto item = itemOf(1);
	for (const auto& [left, shown] : cases) {
		item->expires = left;
		EXPECT_EQ(item->getExpiresShopString(), shown) << left;
	}
}

TEST_F(ItemTest, TheEndOfAnItemIsShownInLocalTime)
{
	// POSIX writes the offset with its sign reversed, so this is seven hours ahead of UTC: 7:07
	// there is shown as 14h7', with no leading zero. The setting holds for the whole process,
	// later tests included.
	setenv("TZ", "ICT-7", 1);
	tzset();
	const auto item = itemOf(1);
	EXPECT_EQ(item->getExpiresString(), "forever");
	item->expires = 1'741'158'420'000;
	EXPECT_EQ(item->getExpiresString(), "5/3/2025 14h7'");
	item->clearExpire();
	EXPECT_EQ(item->expires, 0);
	const auto mount = itemOf(Item::TYPE_MON4);
	mount->expires = 5;
	// This type keeps its expiry, while the weapon above has lost its own.
	mount->clearExpire();
	EXPECT_EQ(mount->expires, 5);
}

TEST_F(ItemTest, ItsStateIsToldInWords)
{
	const struct {
		int type, level, upgrade;
		std::string expected;
	} cases[] = {
		{Item::TYPE_AOCHOANG, 1, 5, mResources::SPECUPGRADE},
		{Item::TYPE_THUNUOI, 50, 0, mResources::NOTUPGRADE},
		{Item::TYPE_PHU, 9, 0, mResources::NOTUPGRADE},
		{Item::TYPE_PHU, 10, 0, mResources::NOUPGRADE},
		{Item::TYPE_PHU, 10, 1, ""},
	};
	for (const auto& row : cases) {
		const auto item = itemOf(row.type, row.level);
		item->upgrade = row.upgrade;
		EXPECT_EQ(item->getUpgradeString(), row.expected)
			<< row.type << " " << row.level << " " << row.upgrade;
	}
	const auto item = itemOf(1);
	EXPECT_EQ(item->getLockString(), mResources::NOLOCK);
	item->isLock = true;
	EXPECT_EQ(item->getLockString(), mResources::LOCKED);
}

TEST_F(ItemTest, AWildNumberNamesNothing)
{
	const auto first = make<ItemTemplate>(), second = make<ItemTemplate>();
	first->id = second->id = -2;
	ItemTemplates::add(first);
	ItemTemplates::add(second);
	// A second template with the same id takes the place of the first.
	EXPECT_TRUE(ItemTemplates::get(-2) == second);
	EXPECT_FALSE(ItemTemplates::get(3));

	GameScr::iOptionTemplates = {make<ItemOptionTemplate>(ItemOptionTemplate{.name = "Fire #"})};
	EXPECT_EQ(ItemOption(0, 5).getOptionString(), "Fire 5");
	// The table has one entry, so 0 is the sole valid id; the constructor throws for its
	// neighbours.
	for (const int id : {-1, 1})
		EXPECT_THROW(ItemOption(id, 5), OutOfRange);
}

} // namespace
} // namespace vestarn
