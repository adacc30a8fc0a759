/*
 * Plays the first quests as a person would, with keys, taps and the texts on the screen, and
 * checks that the game leads the player on. The helpers build on each other: runsTo brings the
 * character near, opensMenuOf targets someone and opens the menu, and talksTo and greets choose an
 * entry there. World commands put the character at a certain quest, step or place, so that later
 * quests need no earlier ones. The tests of the map look for names and colours in the drawn
 * picture, whose positions are in device pixels and are divided by the zoom where game pixels are
 * needed.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "chars/Char.h"
#include "chars/CharPoints.h"
#include "data/WorldRecords.h"
#include "data/mResources.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "host/Drawing.h"
#include "net/Service.h"
#include "panels/PanelState.h"
#include "support/Player.h"
#include "support/ReferencePicture.h"
#include "world/MapObjects.h"
#include "world/MapScr.h"
#include "world/Mob.h"
#include "world/Npc.h"

/** Quests by hand, by what the game itself tells the player. */
namespace vestarn {
namespace {

/** Pixels of the picture that the player sees. */
int redPixels()
{
	const host::PictureRef picture = shownPicture();
	int count = 0;
	for (int y = 0; y < host::pictureHeight(*picture); y++)
		for (int x = 0; x < host::pictureWidth(*picture); x++) {
			const std::uint32_t colour = host::pixel(*picture, x, y);
			// Red lies in bits 16 to 23, green in 8 to 15 and blue below. 200, 40, 40 counts as
			// red; white does not, since its green is 255. Each comparison adds 0 or 1.
			count += (colour >> 16 & 0xFF) > 180 && (colour >> 8 & 0xFF) < 100 && (colour & 0xFF) < 100;
		}
	return count;
}

struct Quests : testing::Test {
	static Char& me() { return *Char::getMyChar(); }

	// Looks only among those on the present map, and returns null if nobody there has the name.
	static Ref<Npc> named(const std::string& name)
	{
		for (const auto& npc : GameScr::vNpc)
			if (npc->template_ && npc->template_->name == name)
				return npc;
		return nullptr;
	}

	/** Runs there, and jumps over what is in the way. */
	void runsTo(int x)
	{
		constexpr int close = 20, longest = 2000;
		const int key = x > me().cx ? host::keyRight : host::keyLeft;
		host::push({.kind = host::Event::keyDown, .key = key});
		// Up is held together with the direction, so the character jumps all the way and no
		// obstacle needs to be recognised.
		host::push({.kind = host::Event::keyDown, .key = host::keyUp});
		// Gives up after 2000 steps without reporting it; the caller notices by its own next
		// check. Both keys are released in either case, and the last 30 steps let the character
		// come to rest.
		for (int steps = 0; std::abs(x - me().cx) > close && steps < longest; steps++)
			lan.waits();
		host::push({.kind = host::Event::keyUp, .key = host::keyUp});
		host::push({.kind = host::Event::keyUp, .key = key});
		lan.waits(30);
	}

	/** Taps them and presses fire, which walks the rest. */
	void opensMenuOf(const std::string& name, const std::string& entry)
	{
		const Ref<Npc> npc = named(name);
		ASSERT_TRUE(npc) << name;
		runsTo(npc->cx);
		// Turns a place on the map into one on the screen by taking off the corner of the view,
		// and aims at the middle of the body. For feet at 500, 400, a view at 300, 200 and a
		// height of 40 the tap goes to 200, 180.
		lan.clicks(npc->cx - GameScr::view.x, npc->cy - GameScr::view.y - npc->ch / 2);
		ASSERT_TRUE(me().npcFocus.get() == npc) << name << " is not the target";
		lan.presses(host::keyReturn);
		ASSERT_TRUE(lan.waitsForText(entry)) << name;
		lan.waits(20);
	}

	/** The quest's entry is the first one. */
	void talksTo(const std::string& name, const std::string& entry)
	{
		opensMenuOf(name, entry);
		lan.presses(host::keyReturn).waits(30);
	}

	/** The village is wide: the world puts the player near them. */
	void greets(const std::string& name)
	{
		// The command takes a column of 24 pixels, so someone at 480 is met at column 480 / 24 + 1
		// = 21. Within 100 pixels the character walks by itself.
		if (const Ref<Npc> npc = named(name); std::abs(npc->cx - me().cx) > 100)
			world.command(text("go 22 ", npc->cx / 24 + 1));
		lan.waits(20);
		opensMenuOf(name, "chuyện");
		lan.clicks("chuyện").waits(30);
	}

	/** So many to the right of the first answer. */
	void answers(int place)
	{
		for (int i = 0; i < place; i++)
			lan.presses(host::keyRight);
		lan.presses(host::keyReturn).waits(30);
	}

	/** Strikes whatever is near, and picks up what falls, until the game says so. */
	bool fightsUntil(const std::string& text)
	{
		constexpr int longest = 400; // blows
		for (int blows = 0; blows < longest && !lan.reads(text); blows++) {
			const Ref<ItemMap> thing = GameScr::vItemMap.elementAt(0);
			// Goes for a thing only while no monster is targeted, so that it does not run out of a
			// fight.
			if (thing && !me().mobFocus)
				runsTo(thing->x);
			lan.presses(host::keyReturn).waits(15);
			if (me().cHP < me().cMaxHP / 2)
				lan.types("6");
		}
		// Reads once more instead of relying on the count, so a text that appears with the very
		// last blow still counts as success.
		return lan.reads(text);
	}

	PracticeWorld world;
	Player lan{world};
};

TEST_F(Quests, ANewPlayerFindsTheWayThroughTheFirstThree)
{
	lan.takesAnyPicture(); // there are many
	lan.entersAs("lanhoa").waits(10);
	ASSERT_TRUE(lan.waitsForText("Nhận nhiệm vụ tại Làng Tone"));
	talksTo("Trưởng làng Tone", "Nhiệm vụ");
	// The quest asks for a word with each of the six; only then does the text send the player back
	// to the headman.
	for (const char* name :
		 {"Bà Sáu tạp hoá", "Thợ rèn Bảo", "Cô may Lụa", "Thầy thuốc Lâm", "Thợ bạc Khanh", "Thủ kho Tín"})
		greets(name);
	ASSERT_TRUE(lan.waitsForText("Về gặp trưởng làng"));
	talksTo("Trưởng làng Tone", "Về gặp");
	ASSERT_EQ(me().ctaskId, 1);

	talksTo("Trưởng làng Tone", "Nhiệm vụ");
	ASSERT_TRUE(lan.waitsForText("Trả lời trưởng làng"));
	talksTo("Trưởng làng Tone", "Trả lời");
	// The first answer is right for the first question, and the one to its right for the other
	// four.
	for (const int answer : {0, 1, 1, 1, 1})
		answers(answer);
	ASSERT_TRUE(lan.waitsForText("Nghe trưởng làng dặn dò"));
	talksTo("Trưởng làng Tone", "Nghe");
	ASSERT_EQ(me().ctaskId, 2);

	talksTo("Trưởng làng Tone", "Nhiệm vụ");
	ASSERT_TRUE(lan.waitsForText("Tập chém hình nộm 0/5")) << "the sword is worn already";
	// Column 65 in pixels, 1560, where there is something to strike.
	runsTo(65 * 24);
	ASSERT_TRUE(fightsUntil("Về gặp trưởng làng"));
	talksTo("Trưởng làng Tone", "Về gặp");
	EXPECT_EQ(me().ctaskId, 3);
}

TEST_F(Quests, APupilIsLedOnByTheHeadOfTheSchool)
{
	lan.takesAnyPicture();
	lan.entersAs("lanhoa").waits(10);
	world.command("quest 9");
	world.command("experience 30000");
	world.command("go 1 34");
	lan.waits(20);
	constexpr int plainBlow = 0;
	const int points = me().points->ofSkills;
	// Spends one point before the school is chosen. Joining has to give it back: 5 points would
	// become 4 here and 5 again below.
	Service::gI().upSkill(plainBlow, 1);
	lan.waits(5);
	EXPECT_EQ(me().points->ofSkills, points - 1);
	EXPECT_TRUE(lan.waitsForText("Nhập học ở một trường")) << "nobody else has a quest now";
	opensMenuOf("Chủ nhiệm Hoả", "Nhập học");
	lan.clicks("Nhập học").waits(20);
	lan.clicks("Phóng tiêu").waits(20);
	lan.presses(host::keyRight).presses(host::keyReturn).waits(30); // it is meant
	ASSERT_TRUE(lan.waitsForText("Nhận nhiệm vụ tại Trường Hirosaki"));
	EXPECT_EQ(me().points->ofSkills, points) << "the class has skills of its own for them";
	talksTo("Chủ nhiệm Hoả", "Nhiệm vụ");
	EXPECT_TRUE(lan.waitsForText("Đọc sách võ công"));
}

TEST_F(Quests, TheMapNamesTheWayThatLeadsOn)
{
	lan.entersAs("lanhoa").waits(10);
	world.command("quest 5 1"); // in a well behind the field and the cave
	lan.waits(20);
	GameScr::doShowMap();
	lan.waits(5);
	lan.clicks(mResources::CHANGE).waits(5);
	const auto name = Player::find("Cánh đồng Sương");
	ASSERT_TRUE(name);
	// The name's place is in device pixels and the width in game pixels, hence the division.
	EXPECT_GT(name->x / mGraphics::zoomLevel, GameCanvas::w / 2) << "the field lies to the east";
}

TEST_F(Quests, TheMapMarksOnlyWhomTheQuestLeadsTo)
{
	lan.entersAs("lanhoa").waits(20);
	GameScr::doShowMap();
	lan.waits(5);
	lan.clicks(mResources::CHANGE).waits(5);
	// The limit is a full square of 14 by 14 game pixels in device pixels, 784 at a zoom of 2.
	// Thin strokes stay below it; marks on several villagers would soon exceed it.
	const int cross = 14 * 14 * mGraphics::zoomLevel * mGraphics::zoomLevel, marked = redPixels();
	EXPECT_GT(marked, 0);
	EXPECT_LT(marked, cross) << "one of the villagers, and the legend: thin strokes";
}

/** Two exits lie above each other at the end of the cave. */
TEST_F(Quests, TheMapHidesNoExitBehindTheNameOfAnother)
{
	lan.entersAs("lanhoa").waits(10);
	// Sets the quest, opens the map in cave 6 and returns the height of the next place's name in
	// game pixels, or -1 if it is not drawn. The map is closed again before the next call.
	const auto heightOf = [&](const char* quest, const char* next) {
		world.command(quest);
		world.command("go 6");
		lan.waits(20);
		GameScr::doShowMap();
		lan.waits(5);
		// The button switches between two views, and the map may still be in the right one from
		// the call before; pressing it regardless would switch away.
		if (!MapScr::gI().modeCurrentMap)
			lan.clicks(mResources::CHANGE).waits(5);
		const auto name = Player::find(next);
		lan.presses(host::keyEscape).waits(5);
		return name ? name->y / mGraphics::zoomLevel : -1;
	};
	constexpr int aboveItsExit = 18;
	const int lower = heightOf("quest 5 1", "Giếng Trời"), upper = heightOf("quest 7 3", "Ngã Ba Cây Đa");
	ASSERT_GE(upper, 0);
	// The names must lie more than 18 pixels apart. A missing lower name fails here too, since -1
	// is never above upper + 18 once upper is at least 0.
	EXPECT_GT(lower, upper + aboveItsExit);
}

TEST_F(Quests, NamesOnTheMapOfTheWorldLieApart)
{
	lan.entersAs("lanhoa").waits(10);
	world.command("quest 3 2"); // in the field beside the village
	lan.waits(20);
	GameScr::doShowMap();
	lan.waits(5);
	const auto here = Player::find("Làng Tone"), field = Player::find("Cánh đồng Sương");
	ASSERT_TRUE(here && field);
	// Compares two values in device pixels, so no zoom is needed. A distance of one text height
	// keeps the names from overlapping.
	EXPECT_GE(std::abs(here->y - field->y), here->h);
}

TEST_F(Quests, FriendsFromBeforeCount)
{
	lan.takesAnyPicture();
	lan.entersAs("lanhoa").waits(10);
	// The friend is made before the quest is set, and must be counted as soon as it begins.
	Service::gI().addFriend("BéMây");
	lan.waits(5);
	world.command("quest 11 1");
	ASSERT_TRUE(lan.waitsForText("Kết bạn 1/2"));
	// Ending and renewing the same friendship must not count as a second friend; only another name
	// completes the quest.
	Service::gI().removeFriend("BéMây");
	Service::gI().addFriend("BéMây");
	lan.waits(20);
	EXPECT_TRUE(lan.reads("Kết bạn 1/2")) << "she is the same one";
	Service::gI().addFriend("AnhTre");
	EXPECT_TRUE(lan.waitsForText("Về gặp trưởng làng"));
}

TEST_F(Quests, BringFameThatStandsBesideTheLevel)
{
	lan.takesAnyPicture();
	lan.entersAs("lanhoa").waits(10);
	EXPECT_TRUE(lan.reads("Vô Danh"));
	// Each command leads to the last step of a quest, which the talk with the headman then ends.
	// The new title must be absent before each of the five and appear only after the last.
	for (const char* lastStep : {"quest 0 6", "quest 1 5", "quest 2 2", "quest 7 16", "quest 8 4"}) {
		EXPECT_FALSE(lan.reads("Có Tiếng")) << lastStep;
		world.command(lastStep);
		lan.waits(20);
		talksTo("Trưởng làng Tone", "trưởng");
	}
	EXPECT_TRUE(lan.waitsForText("Có Tiếng"));
}

struct Escorts : Quests {
	/** The child stands near the eastern end of its mountain, and its house at the other one. */
	void takesChild()
	{
		lan.takesAnyPicture();
		lan.entersAs("lanhoa").waits(10);
		world.command("quest 17 1");
		world.command("go 33 64");
		lan.waits(20);
		talksTo(child, "Dẫn cháu bà Rei về nhà");
		// The figure on the map is hidden while the child goes along, so its state tells whether
		// the escort is under way.
		EXPECT_EQ(named(child)->statusMe, Char::A_HIDE) << "it comes along";
	}

	const std::string child = "Cháu bà Rei";
};

TEST_F(Escorts, EndAtTheHouse)
{
	takesChild();
	// The house is at column 18, pixel 432. The way there is run and not skipped by command, so
	// that the child can keep up.
	runsTo(18 * 24);
	EXPECT_TRUE(lan.waitsForText("Về gặp trưởng làng"));
}

TEST_F(Escorts, FailWhenTheChildIsLeftBehind)
{
	constexpr int escort = 1;
	takesChild();
	// Changing the map by command leaves the child behind.
	world.command("go 61");
	EXPECT_TRUE(lan.waitsForText("nhiệm vụ đã thất bại"));
	world.command("go 33 10");
	lan.waits(20);
	// After the failure the child stands at its place again and the quest is still at the escort,
	// so the player can fetch it once more.
	EXPECT_EQ(named(child)->statusMe, Char::A_STAND);
	EXPECT_EQ(me().taskMaint->index, escort) << "the house is no use without it";
}

} // namespace
} // namespace vestarn
