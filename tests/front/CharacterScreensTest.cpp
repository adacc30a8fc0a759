/*
 * Leads a guest through creating and choosing a character, against a practice world with no
 * residents. arrives() goes from the start to the creation form, where the tests type, click and
 * compare the requests the world received. The Choice fixture skips the server's list and fills
 * the selection screen's static arrays itself. Screens change some steps after a click, so the
 * tests wait before they look.
 */
#include "data/mResources.h"
#include "front/CreateCharScr.h"
#include "front/SelectCharScr.h"
#include "front/SelectServerScr.h"
#include "practice/World.h"
#include "support/Player.h"

namespace vestarn {
namespace {

struct CharacterScreens : testing::Test {
	CharacterScreens()
	{
		// The port is known once the world has started, and the player needs it before
		// lan.starts().
		world.start();
		host::settings().serverPort = world.port();
	}

	/** A guest without characters. */
	void arrives()
	{
		lan.starts();
		ASSERT_TRUE(lan.waitsForText("Chơi mới"));
		lan.clicks("Chơi mới");
		ASSERT_TRUE(lan.waitsFor([] { return isCurrent(CreateCharScr::instance); }));
		lan.waits(2);
	}

	template <class Screen>
	static bool isCurrent(const Ref<Screen>& screen)
	{
		// The instance may not exist yet, and a null one never counts as current.
		return screen && GameCanvas::currentScreen == screen;
	}

	/** Goes on until the screen shows the style. */
	void choosesHair(const std::string& style)
	{
		// A click on the style shown moves to the next. Four tries bound the loop, so a style that
		// never comes shows up in the test's later checks instead of hanging it.
		for (int tries = 0; tries < 4 && !lan.reads(style); tries++)
			lan.clicks(mResources::HAIR_STYLE[CreateCharScr::indexGender][CreateCharScr::indexHair]);
	}

	practice::World world{{.residents = 0}};
	Player lan;
};

TEST_F(CharacterScreens, ANewPlayerCreatesACharacterAndEntersTheWorld)
{
	arrives();
	lan.types("lanhoa");
	// The form can start with either gender, and its button shows the present one. A click is
	// needed only if that is "Nữ".
	if (lan.reads("Nữ"))
		lan.clicks("Nữ");
	EXPECT_TRUE(lan.reads("Nam"));
	choosesHair("samurai");
	lan.clicks("Tạo mới");
	ASSERT_TRUE(world.waitFor("CREATE_PLAYER", 5000));
	// The request carries numbers for what was chosen by name: gender 1 for "Nam" and head 24 for
	// the samurai style.
	const auto request = world.received("CREATE_PLAYER").front();
	EXPECT_EQ(request["name"], "lanhoa");
	EXPECT_EQ(request["gender"], "1");
	EXPECT_EQ(request["head"], "24");

	ASSERT_TRUE(lan.waitsFor([] { return isCurrent(SelectCharScr::instance); }));
	lan.waits();
	lan.clicks("lanhoa").waits(5);
	ASSERT_TRUE(world.waitFor("SELECT_PLAYER", 5000));
	EXPECT_EQ(world.received("SELECT_PLAYER").front()["name"], "lanhoa");
}

TEST_F(CharacterScreens, EnterGoesOnWithTheOneThatWasJustMade)
{
	arrives();
	for (const char* const name : {"lanhoa", "minhtu"}) {
		lan.types(name).clicks("Tạo mới");
		ASSERT_TRUE(lan.waitsForText("Tân thủ")); // on the character's card
		// The first card leads back to the form for the second character. After the second there
		// is no click, so Return has to pick the newest one by itself. The std::string makes this
		// a comparison of texts, not of pointers.
		if (name == std::string("lanhoa"))
			lan.clicks("Tạo mới").waits(8);
	}
	lan.waits(5);
	lan.presses(host::keyReturn);
	ASSERT_TRUE(world.waitFor("SELECT_PLAYER", 5000));
	EXPECT_EQ(world.received("SELECT_PLAYER").front()["name"], "minhtu");
}

TEST_F(CharacterScreens, AnImpatientPlayerCreatesOneCharacter)
{
	arrives();
	lan.types("lanhoa");
	// Without an answer the form stays open, and each further Return could send the request again.
	world.command("silent");
	lan.clicks("Tạo mới");
	for (int i = 0; i < 3; i++)
		lan.presses(host::keyReturn).waits(5);
	ASSERT_TRUE(world.waitFor("CREATE_PLAYER", 5000));
	EXPECT_EQ(world.received("CREATE_PLAYER").size(), 1);
}

TEST_F(CharacterScreens, WhoGoesBackWithoutACharacterKeepsTheLine)
{
	arrives();
	lan.clicks("Đóng");
	EXPECT_TRUE(isCurrent(GameCanvas::selectsvScr));
	// The world still counts a client, so going back has not cut the connection.
	EXPECT_NE(world.command("clients"), "");
}

/** Characters as a list from the server leaves them. */
struct Choice : CharacterScreens {
	Choice()
	{
		lan.starts().waits(8);
		SelectCharScr::gI()->initSelectChar();
		SelectCharScr::name[0] = "lan";
		// Painting the list with these must not fail, since the screen is shown in the
		// constructor.
		SelectCharScr::parthead[0] = 32000; // no such parts
		SelectCharScr::partbody[0] = -7;
		SelectCharScr::gI()->switchToMe();
		lan.waits();
	}
};

TEST_F(Choice, NothingHappensWithoutAHighlightedPlace)
{
	// A click in the corner takes the highlight away, which leaves the button below nothing to act
	// on.
	lan.clicks(5, 5);
	EXPECT_EQ(SelectCharScr::gI()->indexSelect, -1);
	lan.clicks("Chọn").waits(8);
	EXPECT_TRUE(isCurrent(SelectCharScr::instance));
	EXPECT_FALSE(GameCanvas::isLoading);
}

TEST_F(Choice, AnEmptyPlaceLeadsToCreationAndBack)
{
	// The change comes with a delay: after four steps the selection is still there, after six the
	// form has replaced it.
	lan.clicks("Tạo mới").waits(4);
	EXPECT_TRUE(isCurrent(SelectCharScr::instance));
	lan.waits(2);
	EXPECT_TRUE(isCurrent(CreateCharScr::instance));
	lan.types("lan").presses(host::keyEscape).waits(5);
	EXPECT_TRUE(isCurrent(SelectCharScr::instance)) << "and no key of that one is pressed";
	lan.clicks("Tạo mới").waits(6);
	EXPECT_TRUE(lan.reads("Tên nhân vật")) << "a character of that name is there already";
}

TEST_F(Choice, ARefusalLetsThePlayerChooseAgain)
{
	lan.clicks("lan").waits(6);
	EXPECT_TRUE(GameCanvas::isLoading);
	// Called directly in place of the server's refusal, while the client is still loading.
	SelectCharScr::selectionRefused();
	lan.waits();
	EXPECT_TRUE(lan.reads("lan"));
}

} // namespace
} // namespace vestarn
