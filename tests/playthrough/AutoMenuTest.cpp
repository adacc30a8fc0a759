/*
 * Drives the auto-play's menus with a simulated player, both by walking through the whole tree of
 * entries and by checking what chosen entries change. The fixture reads the static menu state and
 * finds entries by their bare labels. A path is followed by performing its commands directly, and
 * just its last entry is chosen with a key press. For the walk, tries and explores call each other
 * and share the set of known menus, which ends the recursion. Menus, dialogs and tasks are static
 * and outlast a single choice, so opens clears them before it starts from the first menu.
 */
#include <set>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Code.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/PrivateDailyAuto.h"
#include "autoplay/managers/AutoFeatureManager.h"
#include "autoplay/managers/Managers.h"
#include "autoplay/managers/MultiClientAutomation.h"
#include "autoplay/menus/MenuAutoV2.h"
#include "autoplay/tasks/AutoTask.h"
#include "chars/Char.h"
#include "chars/Skill.h"
#include "front/Command.h"
#include "front/Dialog.h"
#include "front/Menu.h"
#include "gamescreen/Info.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "panels/PanelState.h"
#include "support/Player.h"
#include "world/Npc.h"

/** Somebody who tries the auto-play's menus in the practice world. */
namespace vestarn {
namespace {

using Path = std::vector<std::string>;

class AutoMenus : public testing::Test {
protected:
	AutoMenus()
	{
		lan.takesAnyPicture().entersAs("lanhoa"); // long menus go on beyond the edge
		world.command("forget");
	}

	/** A caption without its mark and its value. */
	static std::string labelOf(const std::string& caption)
	{
		// Without ": " find gives npos and the whole caption stays. "[x] Gom quái: Bật" becomes
		// "[x] Gom quái" here and "Gom quái" below. The mark "[✓] " is not taken off, so the test
		// of the daily panel has to name it.
		const std::string label = caption.substr(0, caption.find(": "));
		return label.starts_with("[x] ") || label.starts_with("[ ] ") ? label.substr(4) : label;
	}

	// A closed menu gives an empty list, which is how explores knows that an entry led to no
	// further menu.
	static Path shown()
	{
		Path labels;
		if (GameCanvas::menu->showMenu)
			for (const auto& entry : GameCanvas::menu->menuItems)
				labels.push_back(labelOf(entry->caption));
		return labels;
	}

	// The first of equal labels wins. A label that is not shown fails the test, and its place is
	// then the number of entries.
	static int placeOf(const std::string& label)
	{
		const Path labels = shown();
		const auto at = std::ranges::find(labels, label);
		EXPECT_NE(at, labels.end()) << label;
		return static_cast<int>(at - labels.begin());
	}

	void chooses(const std::string& label)
	{
		// The selection is set by hand, so the menu has to stand still before the key is pressed.
		while (GameCanvas::menu->isScrolling())
			lan.waits();
		GameCanvas::menu->menuSelectedItem = placeOf(label);
		lan.presses(host::keyReturn).waits(8); // sooner it would be the second press of a double one
	}

	/** The last entry of the way, with nothing else open. The menus before it need no time. */
	void opens(const Path& path)
	{
		Code::stopAll();
		GameScr::resetButton();
		GameCanvas::endDlg();
		GameCanvas::menu->showMenu = false;
		MenuAutoV2::open();
		// For a path of three, two commands are performed here and the third is left to chooses.
		// With i + 1 on the left, an empty path ends the loop at once instead of wrapping below
		// zero.
		for (std::size_t i = 0; i + 1 < path.size(); i++) {
			// The entry is held by itself, because performing it puts the entries of the next menu
			// in place of these.
			const Ref<Command> entry = GameCanvas::menu->menuItems.elementAt(placeOf(path[i]));
			// Closed first, so that a command that opens nothing leaves no old menu in which the
			// next label could be found.
			GameCanvas::menu->showMenu = false;
			entry->performAction();
		}
		if (!path.empty())
			chooses(path.back());
	}

	/** Says yes to every question, and types nothing. */
	void answers(const Path& path)
	{
		// Three boxes at most, or a box that opens again and again would keep the walk here for
		// good.
		for (int boxes = 0; boxes < 3 && GameCanvas::currentDialog; boxes++) {
			EXPECT_FALSE(lan.reads("Không thực hiện được")) << testing::PrintToString(path);
			const SoftKeys keys = GameCanvas::currentDialog->softKeys();
			lan.presses(keys.center ? host::keyReturn : host::keyF1).waits(8);
		}
	}

	/** Each menu once, however it is reached. */
	void explores(Path path)
	{
		// A menu is known by its labels without marks and values, so it remains the same one after
		// a switch in it was turned. The list is a copy, since trying an entry replaces the menu.
		const Path labels = shown();
		if (labels.empty() || !known.insert(labels).second)
			return;
		for (const auto& label : labels) {
			path.push_back(label);
			tries(path);
			path.pop_back();
		}
	}

	void tries(const Path& path)
	{
		Managers::letGo(); // whoever talks to an NPC closes the menu
		opens(path);
		answers(path);
		tried++;
		explores(path);
	}

	// The world has to be declared before the player, who is built with it and must be gone before
	// it.
	PracticeWorld world;
	Player lan{world};
	std::set<Path> known;
	int tried = 0;
};

/** One of so many parts of the first menu, with all that lies behind it. */
struct PartOfAutoMenu : AutoMenus, testing::WithParamInterface<int> {
	// The walk is split so that each part is a test of its own, with its own fixture and its own
	// set of known menus.
	static constexpr int parts = 4;
};

TEST_P(PartOfAutoMenu, EveryEntryWorks)
{
	opens({});
	const Path first = shown();
	// An entry that leads back to the first menu would otherwise walk through the entries of the
	// other parts too.
	known.insert(first);
	// With ten entries, part 1 tries numbers 1, 5 and 9.
	for (std::size_t entry = GetParam(); entry < first.size(); entry += parts)
		tries({first[entry]});
	// A walk that breaks off early would pass without a complaint; this lower bound catches it.
	EXPECT_GT(tried, 25);
}

INSTANTIATE_TEST_SUITE_P(AutoMenus, PartOfAutoMenu, testing::Range(0, PartOfAutoMenu::parts));

TEST_F(AutoMenus, AMenuThatOpensAgainStandsWhereItWas)
{
	opens({"Chiến đấu", "Gom quái"});
	EXPECT_EQ(GameCanvas::menu->menuSelectedItem, placeOf("Gom quái"));
	EXPECT_TRUE(lan.reads("Gom quái:")) << "it scrolls there";
	opens({"Chiến đấu", "Chọn tối đa 5 skill"});
	EXPECT_EQ(GameCanvas::menu->menuSelectedItem, 0) << "another menu";
}

TEST_F(AutoMenus, TheDailyRouteIsChosenOnItsPanel)
{
	using namespace PrivateDailyAuto;
	const auto opensPanel = [&] {
		askForPanel();
		EXPECT_TRUE(lan.waitsFor([] { return GameCanvas::menu->showMenu; }));
	};
	// One bit for each group: a selection of 0b1000 has group 3 and no other.
	const auto isChosen = [](int group) { return selection >> group & 1; };
	opensPanel();
	chooses("[✓] Quà ngày");
	chooses("Bỏ chọn nhóm");
	EXPECT_FALSE(isChosen(0));
	EXPECT_EQ(GameCanvas::menu->menuSelectedItem, placeOf("Quà ngày"));
	chooses("[Khóa] Tà Thú");
	chooses("Bỏ chọn nhóm");
	EXPECT_TRUE(isChosen(3)) << "the server does not know it yet";
	chooses("Chạy kế hoạch mới");
	lan.waits(100);
	EXPECT_TRUE(isRunning());
	opensPanel();
	chooses("Tạm dừng");
	lan.waits(50);
	EXPECT_FALSE(isRunning());
	opensPanel();
	chooses("Trạng thái / tiến độ");
	EXPECT_TRUE(lan.reads("Tiến độ: "));
	lan.clicks("OK");
	opensPanel();
	chooses("Tiếp tục kế hoạch cũ");
	lan.waits(100);
	EXPECT_TRUE(isRunning());
}

TEST_F(AutoMenus, AnAnswerIsKeptWithinItsLimits)
{
	using namespace AdvancedAuto;
	const auto pause = [] { return Code::restAfterMap; };
	// The cases cover both limits and an empty answer. 150 percent comes down to 99, a rest of 20
	// goes up to 50, and a number too long for 32 bits still ends at the upper limit of 500.
	const struct {
		Path path;
		const char* typed;
		std::function<int()> value;
		int kept;
	} cases[] = {
		{{"Chiến đấu", "Dừng khi HP dưới"}, "35", [] { return hpStopPercent.get(); }, 35},
		{{"Chiến đấu", "Dừng khi HP dưới"}, "150", [] { return hpStopPercent.get(); }, 99},
		{{"Chiến đấu", "Dừng khi HP dưới"}, "", [] { return hpStopPercent.get(); }, 20},
		{{"Tiện ích", "Nghỉ giữa hai map"}, "20", pause, 50},
		{{"Tiện ích", "Nghỉ giữa hai map"}, "99999999999", pause, 500},
		{{"Cửa sổ khác & Bot", "Vòng xoay may mắn", "Cược tối đa"},
		 "5000000",
		 [] { return MultiClientAutomation::vxmmMax.get(); },
		 1'000'000},
	};
	for (const auto& [path, typed, value, kept] : cases) {
		opens(path);
		lan.types(typed).clicks("Lưu").waits(2);
		EXPECT_EQ(value(), kept) << path.back() << " " << typed;
	}
	EXPECT_TRUE(hpGuard) << "who names a limit wants it";
	// Zero is not lifted to a lower limit but switches the guard off.
	opens({"Chiến đấu", "Dừng khi HP dưới"});
	lan.types("0").clicks("Lưu").waits(2);
	EXPECT_FALSE(hpGuard);
}

TEST_F(AutoMenus, WhatSwitchesSomethingStaysAndShowsIt)
{
	// Reads the full caption with its value, which labelOf would cut off. A closed menu gives an
	// empty text.
	const auto caption = [](const std::string& label) {
		return GameCanvas::menu->showMenu ? GameCanvas::menu->menuItems.elementAt(placeOf(label))->caption
										  : "";
	};
	opens({"Chiến đấu", "Gom quái"});
	EXPECT_EQ(caption("Gom quái"), "Gom quái: Bật");
	opens({"Nhặt đồ", "Nhặt xa"});
	EXPECT_EQ(caption("Nhặt xa"), "Nhặt xa: Bật");
	opens({"Chiến đấu", "Tàn sát mọi quái"});
	EXPECT_FALSE(GameCanvas::menu->showMenu) << "it begins";
}

TEST_F(AutoMenus, OnlyOneActivityHasTheCharacter)
{
	using namespace AutoFeatureManager;
	opens({"Hoạt động Auto", "Truy bắt Tà Thú"});
	EXPECT_TRUE(autoBeast);
	// Chosen without opens, which would stop things itself; so it is the second activity that ends
	// the first.
	chooses("NV mỗi ngày");
	EXPECT_TRUE(autoDaily);
	EXPECT_FALSE(autoBeast);
}

TEST_F(AutoMenus, FightingWithPlayersLeavesTheMonstersAlone)
{
	opens({"Chiến đấu", "Tự đánh"});
	EXPECT_TRUE(GameScr::isFightingByItself && !AdvancedAuto::pkPlayersOnly);
	opens({"PK", "Tự đánh người"});
	EXPECT_TRUE(GameScr::isFightingByItself && AdvancedAuto::pkPlayersOnly);
	// The same entry switches both flags off again. They have to survive the stopAll in opens, or
	// this choice would switch them on once more.
	opens({"PK", "Tự đánh người"});
	EXPECT_FALSE(GameScr::isFightingByItself || AdvancedAuto::pkPlayersOnly);
}

TEST_F(AutoMenus, WhoeverPicksAFightLeavesTheTask)
{
	world.command("go 21 30");
	world.command("fighter 1");
	lan.waits(50);
	const Ref<Char> fighter = GameScr::vCharInMap.lastElement();
	const std::string name = text(fighter->cName, " - Lv", fighter->clevel);
	for (const Path& path :
		 {Path{"PK", "Tự đánh người"}, {"PK", "Chọn người", name, "PK " + fighter->cName}}) {
		// The way is opened up to its last entry before the massacre begins, because opens ends a
		// running task. Thus it is the last entry alone that has to end it.
		opens({path.begin(), path.end() - 1});
		Code::massacre(-1, -1);
		chooses(path.back());
		EXPECT_FALSE(Code::task) << path.back();
	}
	fighter->putAt(Char::getMyChar()->cx + 20, Char::getMyChar()->cy);
	lan.waits(100);
	EXPECT_GT(world.count("PLAYER_ATTACK_PLAYER"), 0);
}

TEST_F(AutoMenus, WhoHasNoSchoolChoosesOneBeforeTheQuests)
{
	opens({"Nhiệm vụ", "NV 1-20"});
	EXPECT_FALSE(Code::task);
	chooses("Chọn phái CUNG");
	EXPECT_TRUE(Code::task.as<AutoTask>());
	EXPECT_TRUE(lan.reads("mốc NV 20"));
}

TEST_F(AutoMenus, NoNoteOrCaptionLiesOverWhatIsSaid)
{
	// Both texts must be on the screen and their rectangles must share nothing. A text that is not
	// found counts as a failure, not as being apart.
	const auto areApart = [](std::string_view one, std::string_view other) {
		const auto a = Player::find(one), b = Player::find(other);
		return a && b && host::Area{a->x, a->y, a->w, a->h}.cutTo({b->x, b->y, b->w, b->h}).isEmpty();
	};
	opens({"Nhiệm vụ", "NV 1-20"});
	chooses("Chọn phái CUNG");
	InfoMe::addInfo("Không thể chuyển map!");
	lan.waits(15);
	EXPECT_TRUE(areApart("[Marro Tarn]", "Nhận nhiệm vụ"));
	EXPECT_TRUE(lan.waitsForText("Không thể chuyển map!"));
	EXPECT_TRUE(areApart("Không thể chuyển map!", "MenuAuto"));
}

TEST_F(AutoMenus, TheCharacterWalksUpToAnNpcAndTalks)
{
	opens({"Tiện ích", "Tới gặp NPC trong map", "Bà Sáu tạp hoá"});
	lan.waits(10);
	const auto asked = world.received("OPEN_UI_MENU");
	// Has to stop the test when it fails, since the first message is read next.
	ASSERT_EQ(asked.size(), 1);
	EXPECT_EQ(asked[0]["npc"], "4");
	const Ref<Npc> npc = Char::getMyChar()->npcFocus.get();
	EXPECT_EQ(Char::getMyChar()->cx, npc->cx);
}

TEST_F(AutoMenus, AnotherLookLeavesTheSkillWhatItIs)
{
	opens({"Tiện ích", "Đổi hình chiêu thức", "Kiếm", "Kiếm 7x"});
	Skill& skill = *Char::getMyChar()->myskill;
	const int own = skill.template_->id;
	EXPECT_NE(own, 61);
	EXPECT_EQ(skill.template_->look, 61);
	EXPECT_EQ(skill.animation(), GameScr::skillPaints[own]) << "this world has no pictures of the other one";
	// The neighbour's pictures do exist here, which shows that the look is followed and that the
	// own pictures above were a fallback.
	skill.template_->look = own + 1;
	EXPECT_EQ(skill.animation(), GameScr::skillPaints[own + 1]);
}

} // namespace
} // namespace vestarn
