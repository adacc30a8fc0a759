/*
 * Sends lists of characters and checks what the selection screen makes of them: the clothes shown,
 * a list of four, and going on without a choice. The fixture starts a player, and each test then
 * writes its own list through arrives(). The results are read from the static fields of
 * SelectCharScr and from the current screen.
 */
#include "autoplay/managers/MultiClientAutomation.h"
#include "handler/Samples.h"
#include "support/Player.h"

namespace vestarn {
namespace {

struct CharacterList : testing::Test {
	CharacterList() { player.starts().waits(8); }

	struct Listed {
		const char* name;
		int gender = 0;
	};

	static void arrives(const std::vector<Listed>& characters)
	{
		samples::arrives({.name = "characters",
						  .space = Cmd::NOT_MAP,
						  .command = Cmd::SELECT_PLAYER,
						  .write = [&](myWriter& out) {
							  out.writeByte(static_cast<int>(characters.size()));
							  for (const Listed& each : characters)
								  samples::writeCharacter(out, each.gender, each.name);
						  }});
	}

	static bool canChoose() { return GameCanvas::currentScreen == SelectCharScr::gI(); }

	Player player;
};

TEST_F(CharacterList, WhoWearsNothingIsShownInPlainClothes)
{
	arrives({{"lan", 0}, {"minh", 1}});
	// The head stays -1 while the other parts fall back to defaults: body 10 and leg 9 for gender
	// 0, body 1 and leg 0 for gender 1.
	const auto shown = [](int slot) {
		return std::tuple(SelectCharScr::parthead[slot], SelectCharScr::partbody[slot],
						  SelectCharScr::partleg[slot], SelectCharScr::partWp[slot]);
	};
	EXPECT_EQ(shown(0), std::tuple(-1, 10, 9, 15));
	EXPECT_EQ(shown(1), std::tuple(-1, 1, 0, 15));
	EXPECT_TRUE(canChoose());
}

TEST_F(CharacterList, AFourthCharacterDoesNotStopTheOthers)
{
	// Opened beforehand so that the last check can tell whether the list closes it.
	GameCanvas::startWaitDlg();
	arrives({{"a"}, {"b"}, {"c"}, {"d"}});
	EXPECT_EQ(SelectCharScr::name[2], "c");
	EXPECT_TRUE(canChoose());
	EXPECT_FALSE(GameCanvas::currentDialog);
}

TEST_F(CharacterList, TheCharacterOfTheLastTimeGoesOnByItself)
{
	// "LÀN" has to match "làn", so case is ignored beyond ASCII too. An empty last name matches
	// nobody.
	const struct {
		const char* name;
		bool isWanted;
		const char* last;
		bool goesOn;
	} cases[] = {
		{"the same, in other letters", true, "LÀN", true},
		{"not in the list", true, "minh", false},
		{"not wanted", false, "làn", false},
		{"none yet", true, "", false},
	};
	for (const auto& each : cases) {
		SCOPED_TRACE(each.name);
		MultiClientAutomation::autoReconnect = each.isWanted;
		MultiClientAutomation::lastCharacterName = each.last;
		// Both are reset for each case, since going on sets isLoading and a shown list changes the
		// screen.
		GameCanvas::isLoading = false;
		GameCanvas::selectsvScr->switchToMe();
		arrives({{"an"}, {"làn"}});
		EXPECT_EQ(GameCanvas::isLoading, each.goesOn);
		EXPECT_EQ(canChoose(), !each.goesOn);
	}
}

} // namespace
} // namespace vestarn
