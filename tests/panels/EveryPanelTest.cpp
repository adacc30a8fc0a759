/*
 * Opens the panels one after another at three screen settings and tries the same keys, wheel and
 * drag in each. Numbered panels come from a loop over typeUI, the others from the table of
 * openers. After each one the fixture checks that Escape has closed it, that the bag is unchanged
 * and that no error was logged.
 */
#include "chars/CharItems.h"
#include "core/Log.h"
#include "data/Item.h"
#include "front/Menu.h"
#include "itempanels/Hub.h"
#include "itempanels/TradePanel.h"
#include "panels/AlertPanel.h"
#include "panels/ClanPanel.h"
#include "panels/LuckyDraw.h"
#include "panels/Panel.h"
#include "panels/PanelState.h"
#include "panels/QuestPanel.h"
#include "panels/SocialMenus.h"
#include "support/Player.h"

namespace vestarn {
namespace {

/** Panels with a number are found by themselves; any other one has a row here. */
const std::pair<const char*, void (*)()> openers[] = {
	{"people", GameScr::doShowCharInMap},
	{"chat book", GameScr::openUIChatTab},
	{"quests", GameScr::doShowTaskUI},
	{"alert", [] { GameScr::showAlert("Tin làng", "Hội làng\nbắt đầu lúc 8 giờ tối"); }},
	{"party", SocialMenus::doShowTeamUI},
	{"parties on the map", SocialMenus::doShowFindTeamUI},
	{"friends", SocialMenus::doShowFriendUI},
	{"enemies", SocialMenus::doShowEnemiesUI},
	{"matches", SocialMenus::doShowListUI},
	{"ranking", SocialMenus::doShowRankedListUI},
	{"clan", [] { Panels::open<ClanPanel>(ClanPanel::info); }},
	{"lucky draw", [] { LuckyDraw::showLucky_Draw({.title = "Vòng quay", .time = 30, .numPlayer = 1}); }},
	{"own information", [] { Hub::openOwn({Hub::information}); }},
	{"own bag", [] { Hub::openOwn({Hub::bag}); }},
	{"own skills", [] { Hub::openOwn({Hub::skills}); }},
	{"own potential", [] { Hub::openOwn({Hub::potential}); }},
	{"own equipment", [] { Hub::openOwn({Hub::equipment}); }},
	{"own mount", [] { Hub::openOwn({Hub::mounts}); }},
	{"own beast",
	 [] {
		 // The second value picks the page within the beast's tab, which is how the three beast
		 // rows differ.
		 Hub::openOwn({Hub::beast, Hub::beastGear});
	 }},
	{"potential of the beast",
	 [] {
		 Hub::openOwn({Hub::beast, Hub::beastPotential});
	 }},
	{"skills of the beast",
	 [] {
		 Hub::openOwn({Hub::beast, Hub::beastSkills});
	 }},
	{"trade", [] { Panels::open<TradePanel>("BéMây"); }},
};

/** Somebody who tries all keys in every panel, and reads all that it shows. */
struct EveryPanel : testing::TestWithParam<std::pair<int, int>> {
	EveryPanel()
	{
		// The pair 0, 0 leaves the screen setting alone; another size is set before lan enters.
		if (const auto [w, h] = GetParam(); w > 0)
			host::settings().phone = {{w, h}};
		lan.entersAs("lanhoa");
		lan.waits(100); // the notice with the map's name has gone
		// Set after entering, so that errors from the login are not put down to a panel.
		Log::setSink([this](Log::Level level, const std::string& line) {
			if (level == Log::Level::error)
				faults += line + "\n";
		});
	}
	// The sink holds a pointer to this fixture, so it must be taken off before the fixture is
	// gone.
	~EveryPanel() override { Log::setSink({}); }

	void tries(const std::string& name)
	{
		if (!Panels::isOpen())
			return;
		const Array<Ref<Item>> bag = OwnChar::items().bag;
		lan.waits(10);
		// Arrows alone, without Return, choose nothing, so the bag has to stay as it was.
		for (const int key : {host::keyDown, host::keyRight, host::keyDown, host::keyLeft, host::keyUp,
							  host::keyUp, host::keyRight, host::keyDown}) {
			lan.presses(key).waits(2);
			ASSERT_TRUE(Panels::isOpen()) << name;
		}
		host::push({.kind = host::Event::wheel, .y = -1});
		lan.touches(GameCanvas::halfW, GameCanvas::halfH).drags(GameCanvas::halfW, GameCanvas::halfH - 40);
		lan.lets_go(GameCanvas::halfW, GameCanvas::halfH - 40).waits(5);
		lan.presses(host::keyEscape).waits(2);
		EXPECT_FALSE(Panels::isOpen()) << name << ": Escape leaves";
		EXPECT_TRUE(OwnChar::items().bag == bag) << name;
		// Empties the text while reading it, so that an error is blamed on the panel just closed
		// and not again on the next.
		EXPECT_EQ(std::exchange(faults, ""), "") << name;
		tried++;
	}

	PracticeWorld world;
	Player lan{world};
	std::string faults;
	int tried = 0;
};

TEST_P(EveryPanel, CanBeReadPlayedAndClosed)
{
	for (int typeUI = Item::UI_WEAPON; typeUI <= Item::UI_SHOP_ONLINE; typeUI++) {
		GameScr::doOpenUI(typeUI);
		tries(text("panel ", typeUI));
	}
	for (const auto& [name, open] : openers) {
		open();
		tries(name);
	}
	// tries() passes silently over whatever does not open, so this count is what notices a missing
	// panel: all the openers and at least 25 numbered ones must have gone through to the end.
	EXPECT_GE(tried, 25 + std::ssize(openers));
}

INSTANTIATE_TEST_SUITE_P(On, EveryPanel,
						 testing::Values(std::pair(0, 0), std::pair(2400, 1080), std::pair(320, 240)));

} // namespace
} // namespace vestarn
