/*
 * Plays the inventory of a phone by touch, on a large and on a small screen. The fixture enters
 * the world with a level and a piece of armour, opens() shows a group of the hub, and taps()
 * presses a caption and gives the client 30 steps to react. Cells of the bag have no caption, so
 * their place is worked out from the texts on the screen. Checks look at the visible texts, the
 * character and the requests the world received.
 */
#include "chars/Char.h"
#include "chars/CharItems.h"
#include "chars/CharPoints.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "itempanels/Hub.h"
#include "net/Service.h"
#include "panels/Panel.h"
#include "support/Player.h"

namespace vestarn {
namespace {

/** Lan has a phone, and looks at herself with her thumbs alone. */
struct MobileInventory : testing::TestWithParam<std::pair<int, int>> {
	MobileInventory()
	{
		const auto [w, h] = GetParam();
		// The screen size has to be set before the player enters, since the client starts with it.
		host::settings().phone = {{w, h}};
		lan.entersAs("lanhoa").waits(100);
		world.command("experience 20000");
		world.command("give 28"); // armour for men of level 5
		lan.waits(100);           // it is told on the map
	}

	static Char& me() { return *Char::getMyChar(); }
	static Ref<Item> inBag(int cell) { return me().items->bag[cell]; }

	void opens(const std::string& group)
	{
		Hub::openOwn({Hub::information});
		lan.waits(3);
		taps(group);
	}
	// The caption must be visible when this is called, so the order of taps in a test follows the
	// pages.
	void taps(const std::string& caption) { lan.clicks(caption).waits(30); }

	/** In the first row of the bag. How far its cells are apart show the numbers of the first two things. */
	static std::pair<int, int> placeOf(int cell)
	{
		// Relies on the first two things showing "20" and on no other such text after them; a
		// later one would spoil the distance.
		std::vector<host::ShownText> numbers;
		std::ranges::copy_if(host::shownTexts(), std::back_inserter(numbers),
							 [](const auto& shown) { return shown.text == "20"; });
		// Texts are measured in device pixels, clicks in units of the zoom level. With zoom 2 and
		// numbers at 100 and 160, the pitch is 60 and cell 4 lies at (100 + 4 * 60) / 2 - 4 = 166.
		const int x = numbers.at(0).x, pitch = numbers.back().x - x, left = 4;
		return {(x + cell * pitch) / mGraphics::zoomLevel - left, numbers.at(0).y / mGraphics::zoomLevel};
	}
	void tapsCross()
	{
		const auto cross = std::ranges::find(host::shownTexts(), "X", &host::ShownText::text);
		ASSERT_NE(cross, host::shownTexts().end());
		lan.clicks(cross->x / mGraphics::zoomLevel, cross->y / mGraphics::zoomLevel).waits(5);
	}
	void tapsCell(int cell)
	{
		const auto [x, y] = placeOf(cell);
		lan.clicks(x, y).waits(5);
	}

	PracticeWorld world;
	Player lan{world};
};

TEST_P(MobileInventory, AThingIsWornAndTakenOff)
{
	// The armour from the fixture lies in the fifth cell, and the one after it is empty.
	constexpr int cell = 4;
	opens("Túi đồ");
	const Ref<Item> armour = inBag(cell);
	tapsCell(cell);
	ASSERT_TRUE(lan.reads(armour->template_->name));
	tapsCross();
	tapsCell(cell + 1);
	EXPECT_FALSE(lan.reads("Thao tác vật phẩm")) << "nothing lies there";
	tapsCell(cell);
	taps("Thao tác vật phẩm");
	taps(mResources::USE);
	taps(mResources::YES); // it will be locked
	EXPECT_TRUE(me().items->body[Item::TYPE_AO] == armour);

	taps("Tổng quan");
	taps("Trang bị");
	taps("Áo");
	ASSERT_TRUE(lan.reads(armour->template_->name));
	taps("Bỏ ra hành trang");
	EXPECT_FALSE(me().items->body[Item::TYPE_AO]);
	EXPECT_FALSE(lan.reads(armour->template_->name)) << "there is nothing to tell any more";

	taps("Đổi sang trang bị 2");
	taps("Nón");
	taps("Bỏ ra hành trang");
	// Here the request is what counts: the hat of the second set goes out as slot 16.
	EXPECT_EQ(world.last("ITEM_BODY_TO_BAG")["slot"], "16");
}

TEST_P(MobileInventory, DetailsCloseWithTheirThing)
{
	opens("Túi đồ");
	const Ref<Item> first = inBag(0);
	tapsCell(0);
	ASSERT_TRUE(lan.reads("Thao tác vật phẩm"));
	// Selling the whole quantity empties the cell without any tap, while its details are open.
	Service::gI().saleItem(0, first->quantity); // as the auto-play might
	lan.waits(5);
	EXPECT_FALSE(lan.reads("Thao tác vật phẩm"));
	EXPECT_TRUE(lan.reads(mResources::SORT)) << "the bag is still open";
}

TEST_P(MobileInventory, AFingerThatMovesChoosesNothing)
{
	opens("Túi đồ");
	const auto [x, y] = placeOf(0);
	// The finger comes down 40 below the cell and is lifted right on it. Judged by the end alone,
	// this would be a tap on the first thing.
	lan.touches(x, y + 40).drags(x, y + 20).drags(x, y).lets_go(x, y).waits(5);
	EXPECT_FALSE(lan.reads("Thao tác vật phẩm"));
}

TEST_P(MobileInventory, ThePageOfDeedsCountsWhatIsLeft)
{
	// Without that message the numbers are unknown, and the page has to say so instead of showing
	// a count. Leaving the page and coming back after "withhold off" brings them.
	world.command("withhold MARRO_UTILITY_CENTER");
	opens("Thành tích");
	EXPECT_TRUE(lan.reads("Lượt nhiệm vụ: đang tải"));
	EXPECT_TRUE(lan.reads("Lượt hang động: đang tải"));
	world.command("withhold off");
	taps("Chỉ số");
	taps("Thành tích");
	EXPECT_TRUE(lan.reads("Lượt nhiệm vụ còn: "));
	EXPECT_TRUE(lan.reads("Lượt hang động còn: "));

	taps("Tiện ích");
	EXPECT_TRUE(lan.reads("HOẠT ĐỘNG"));
	taps("Đóng");
	EXPECT_FALSE(Panels::isOpen()) << "back to the game";
}

TEST_P(MobileInventory, OneTapGivesAPoint)
{
	world.command("school 3");
	opens("Phát triển");
	taps("Tiềm năng");
	const int before = me().points->potential[2];
	taps("Thể lực");
	taps(mResources::UPPOINT);
	EXPECT_EQ(me().points->potential[2], before + 1);
	// Changed on the client alone, so the missing button shows that the page goes by the
	// character's present points.
	me().points->ofPotential = 0;
	taps("Thể lực");
	EXPECT_FALSE(lan.reads(mResources::UPPOINTS)) << "there is none to give";
}

// Each test above runs once on a wide screen and once on a very small one, where the same captions
// must still be within reach.
INSTANTIATE_TEST_SUITE_P(On, MobileInventory, testing::Values(std::pair(2400, 1080), std::pair(320, 240)));

} // namespace
} // namespace vestarn
