/*
 * Checks that mounts and pets follow their rider, first on a bare character and then in a played
 * game. The fixture registers a mount's rows of pictures, puts that mount on a character and lets
 * it take the rows over. The tests then set a movement, run an update and look at the picture, the
 * row or the height that comes out. The last test uses items through Service instead and waits for
 * the world's answer before it looks.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "chars/CharItems.h"
#include "chars/CharLooks.h"
#include "chars/CharMounts.h"
#include "chars/CharPartInfo.h"
#include "chars/CharParts.h"
#include "chars/DataSkillEff.h"
#include "chars/World.h"
#include "data/Item.h"
#include "data/WorldRecords.h"
#include "net/Service.h"
#include "support/Player.h"
#include "world/Mob.h"

namespace vestarn {
namespace {

constexpr int stag = 580;

struct Mounts : testing::Test {
	Mounts()
	{
		// The rows are for stand, run, jump, fall, dead and beside, in this order. The row for a
		// fall is empty, so that movement has to get by without a picture.
		CharPartInfo::newMount.put(stag, {{10, 11}, {1, 2, 3, 4, 5, 6}, {20}, {}, {30}, {40, 41}});
		c->items->mounts[CharMounts::mountSlot] = make<Item>();
		c->items->mounts[CharMounts::mountSlot]->template_ = make<ItemTemplate>();
		c->items->mounts[CharMounts::mountSlot]->template_->id = stag;
		takeMountFrames(*c);
		c->mount->isNewMount = true;
	}

	const Ref<Char> c = make<Char>();
};

TEST_F(Mounts, ANewerOneRunsThroughItsPictures)
{
	c->statusMe = Char::A_RUN;
	// The picture moves on before it is read, so the first update shows 1, and after 5 comes 0, as
	// the run has six pictures. The bob goes with the picture: 0 at 1, 1 at 2 and 3, 2 at 4, 5 and
	// 0.
	const std::pair<int, int> pictureAndBob[] = {{1, 0}, {2, 1}, {3, 1}, {4, 2}, {5, 2}, {0, 2}, {1, 0}};
	for (const auto& [picture, bob] : pictureAndBob) {
		updateNewMount(*c);
		EXPECT_EQ(c->mount->frame, picture);
		EXPECT_EQ(c->mount->dy, bob);
	}
}

TEST_F(Mounts, ANewerOneHasPicturesForEachMovement)
{
	const struct {
		int status;
		bool isBeside;
		int row;
	} cases[] = {
		{Char::A_STAND, false, 0}, {Char::A_JUMP, false, 2}, {Char::A_FALL, false, 3},
		{Char::A_DEAD, false, 4},  {Char::A_RUN, true, 5},
	};
	for (const auto& each : cases) {
		c->statusMe = each.status;
		c->mount->isMotoBehind = each.isBeside;
		// Row 5 belongs to isMotoBehind with isNewMount off, even while the status is A_RUN.
		c->mount->isNewMount = !each.isBeside;
		updateNewMount(*c);
		EXPECT_EQ(c->mount->pose, each.row);
	}
	c->mount->poses = {};
	updateNewMount(*c); // the server has told of no pictures
	EXPECT_EQ(c->mount->frame, 0);
}

/** Horses may lack whole movements: their riders go on all the same. */
TEST_F(Mounts, AHorseThatCanNotJumpSurvivesOne)
{
	constexpr int number = 5;
	const auto horse = getPartEff(number, true);
	horse->isLoadData = true;
	horse->ActionStand = {0, 1};
	horse->ActionMove = {2, 3, 4};
	// Only standing and moving get pictures here. The single 7 is what cf must show after all 36
	// updates.
	horse->FrameChar = {7};
	c->looks->ID_HORSE = number;
	for (const int status : {Char::A_RUN, Char::A_JUMP, Char::A_FALL, Char::A_STAND})
		for (int i = 0; i < 9; i++) {
			c->statusMe = status;
			GameCanvas::gameTick++;
			updateRiderFrame(*c);
			getFrameHorse(*c);
		}
	EXPECT_EQ(c->cf, 7);
}

TEST_F(Mounts, APetKeepsUp)
{
	constexpr int walking = 1, animated = 104;
	Mob::arrMobTemplate = Array<Ref<MobTemplate>>(animated + 1);
	for (const int kind : {walking, animated})
		Mob::arrMobTemplate[kind] = make<MobTemplate>();
	c->cx = 1000, c->cy = 500, c->cdir = 1;
	// With the rider at 1000, the walking pet's place is 20 behind him and the animated one's 28.
	// From 60 away it comes 6 nearer, a tenth of the way; from 3 away it still moves by 1.
	const struct {
		const char* name;
		int kind, home, from, to;
	} cases[] = {
		{"is there at once from nearby", walking, 980, 1020, 980},
		{"hurries from afar", walking, 980, 1040, 1034},
		{"jumps when it is lost", animated, 972, 972 + 161, 972},
		{"takes its last step", animated, 972, 975, 974},
	};
	for (const auto& each : cases) {
		c->mobMe = make<Mob>(Mob::Arrival{.mobId = -1, .templateId = each.kind, .x = each.from, .y = 500});
		c->mobMe->status = Mob::MA_DISAPPEAR; // moves by nobody else
		updateMobMe(*c);
		EXPECT_EQ(c->mobMe->x, each.to) << each.name;
	}
}

TEST(Riding, MountAndPetComeAlong)
{
	PracticeWorld world;
	Player lan{world};
	lan.entersAs("lanhoa");
	const Char& me = *Char::getMyChar();
	world.command("experience 90000000");
	for (const char* item : {"580", "581"}) {
		world.command(text("give ", item));
		lan.waits(5);
		// Empty places of the bag are null, and the item is there only after the wait above.
		for (const auto& each : me.items->bag)
			if (each && text(each->template_->id) == item)
				Service::gI().useItem(each->indexUI);
		lan.waits(5);
	}
	lan.holds(host::keyRight, 20);
	EXPECT_TRUE(me.mount->isNewMount);
	EXPECT_TRUE(me.mount->poses);
	ASSERT_TRUE(me.mobMe);
	EXPECT_LE(std::abs(me.mobMe->x - me.cx), 60);

	// The reference me is kept over the change of map, so mount and pet must be found on the same
	// Char.
	world.command("go 21");
	lan.waits(60);
	EXPECT_TRUE(isHaveNewMount(me));
	EXPECT_TRUE(me.mobMe);
	Service::gI().itemBodyToBag(Item::TYPE_THUNUOI);
	lan.waits(5);
	EXPECT_FALSE(me.mobMe);
}

} // namespace
} // namespace vestarn
