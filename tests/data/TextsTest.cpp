/*
 * Loads a language and gathers what mResources then holds into maps from a name to its text or its
 * number of entries. EveryText runs its four checks once for each row of the languages table:
 * blank texts, broken UTF-8, places for values and lengths of lists. Texts holds the single cases
 * about switching languages and putting values in. The names come from the same .inc lists that
 * are included here with macros of this test, so a text added there is checked without a change
 * here.
 */
#include <gtest/gtest.h>

#include <map>
#include <set>
#include <sstream>
#include <string>

#include "core/Text.h"
#include "data/mResources.h"
#include "shell/GameMidlet.h"
#include "support/Folder.h"

using namespace vestarn;

namespace {

using Names = std::set<std::string>;

/** What a language shows, the entries of lists and tables by their place: `CLAN[2]`, `HAIR_STYLE[0][3]`. */
struct Shown {
	std::map<std::string, std::string> texts;
	// Inner lists are counted under their own place, so a table of two lists gives a length for
	// HAIR_STYLE, HAIR_STYLE[0] and HAIR_STYLE[1].
	std::map<std::string, int> lengths;

	void add(const std::string& name, const std::string& shownText) { texts[name] = shownText; }

	// Calls add again for each entry. A table comes back here with its inner lists, and a plain
	// text ends in the overload above, which is how HAIR_STYLE[0][3] gets its name.
	template <class T>
	void add(const std::string& name, const Array<T>& entries)
	{
		lengths[name] = entries.length();
		for (int i = 0; i < entries.length(); i++)
			add(text(name, "[", i, "]"), entries[i]);
	}
};

Shown shownIn(int language)
{
	mResources::loadLanguage(language);
	Shown shown;
// The two texts in the macro are ignored and the member of mResources is read instead, so the
// check sees what loadLanguage really set. The language must therefore be loaded before this
// point.
#define TEXT(name, vietnamese, english) shown.add(#name, mResources::name);
#define LIST(name, vietnamese, english) shown.add(#name, mResources::name);
#define TABLE(name, vietnamese, english) shown.add(#name, mResources::name);
#include "data/textlists.inc"
#include "data/texts.inc"
#include "data/texttables.inc"
#undef TEXT
#undef LIST
#undef TABLE
	return shown;
}

/** The names of the texts that the condition holds for. */
Names namesWhere(const Shown& shown, auto condition)
{
	Names names;
	for (const auto& [name, shownText] : shown.texts)
		if (condition(shownText))
			names.insert(name);
	return names;
}

struct Language {
	const char* name;
	int id;
	// The places that are meant to be blank in this language.
	Names withoutWords;
	// The lists whose length differs between the languages; those with a common length are in
	// lengthsInBoth.
	std::map<std::string, int> ownLengths;

	// Lets a failing test print the language by its name.
	friend std::ostream& operator<<(std::ostream& out, const Language& language)
	{
		return out << language.name;
	}
};

const Language languages[] = {
	{.name = "Vietnamese",
	 .id = mResources::Lang_VI,
	 .withoutWords = {"BOSS[0]", "CHARINGFO[2]", "inforMe[4]"},
	 .ownLengths = {{"TITLE_CT", 5}, {"SYSITEM", 4}, {"tips[0]", 14}, {"tips[1]", 18}}},
	{.name = "English",
	 .id = mResources::Lang_EN,
	 .withoutWords = {"BOSS[0]", "inforMe[4]"},
	 .ownLengths = {{"TITLE_CT", 4}, {"SYSITEM", 7}, {"tips[0]", 14}, {"tips[1]", 17}}},
};

// Each row holds a length and the names that have it, parted by spaces. A number may come twice,
// as 2 does for tips and HAIR_STYLE.
const std::pair<int, const char*> lengthsInBoth[] = {
	{1, "HELPPOTENTIAL1 TITLEELITESHOP"},
	{2, "ASSIGN_KEY CLANCHAT FRIENDS GENDER HELPKHAMNGOC LANGUAGES LINE "
		"MENUGENDER PARTYCHAT PUBLICCHAT REGISTER_TEXT TASK TITLEBOX "
		"TITLECLOTHE TITLECONVERT TITLEDAYCHUYEN TITLEGIAODO TITLEGOTNGOC "
		"TITLEGROCERY TITLEGROCERYLOCK TITLEKHAMNGOC TITLELUYENAO TITLELUYENNGOC TITLELUYENTHACH "
		"TITLELUYENTHU TITLENGOCBOI TITLENHAN TITLEPHU TITLEQUAN TITLESPLIT TITLESTACK "
		"TITLESTACKLOCK TITLESTAND TITLETHAONGOC TITLETRADE TITLEUPGRADE TITLEUPPEARL TITLEWEAPON "
		"TYPEKHAMNGOC"},
	{3, "CHARINGFO CLANPT_MESSAGE HELPCRYSTAL KEY_QWERTY KEY_T9 LUYEN_THACH "
		"SYNTHESIS TEAMLEADER_SELECT UPGRADE_CONDITION"},
	{4, "BOSS CLANS_STANDFOR DES_TASK DIES GLOBALCHAT HELPPOTENTIAL2 HELPPOTENTIAL3 HELPPOTENTIAL4 "
		"HELPUPGRADE KICKSYS NAMEPOTENTIAL NAMEPOTENTIAL2 PKS SYS TITLESTORE TUTINH TYPEUPGRADE"},
	{5, "CLAN CLANS SKILLTYPE"},
	{7, "CLAN_ACTIVITY MENUME"},
	{8, "ACTIONS ALEVEL AUTO_TEXT"},
	{9, "CLAN_MENU"},
	{10, "BODY"},
	{12, "CHAR_ORDER MENUSTANDS"},
	{13, "CLANINFO"},
	{19, "MENUGAMESCR"},
	{20, "inforMe inforMePoint"},
	{2, "tips HAIR_STYLE"},
	{4, "HAIR_STYLE[0] HAIR_STYLE[1]"},
	{5, "TELEPORT CLAN_ITEM"},
	{8, "TELEPORT[3]"},
	{28, "ITEMNAME"},
};

class EveryText : public testing::TestWithParam<Language> {
protected:
	const Folder folder; // the language loaded last is remembered there
	// Members are set up in the order they are declared, so this must stay below folder: loading
	// writes the language there.
	const Shown shown = shownIn(GetParam().id);
};

class Texts : public testing::Test {
protected:
	const Folder folder;
};

INSTANTIATE_TEST_SUITE_P(Languages, EveryText, testing::ValuesIn(languages),
						 [](const auto& row) { return row.param.name; });

} // namespace

TEST_P(EveryText, HasWords)
{
	// Whole sets are compared, so a text that has lost its words fails, and so does a listed one
	// that has gained some.
	EXPECT_EQ(namesWhere(shown, [](const std::string& it) { return trim(it).empty(); }),
			  GetParam().withoutWords);
}

TEST_P(EveryText, IsWholeUtf8)
{
	EXPECT_EQ(namesWhere(shown, [](const std::string& it) { return validText(it) != it; }), Names{});
}

TEST_P(EveryText, HasAPlaceForAValueWhereOneIsPutIn)
{
	const Names takingAValue = {
		"ASK_CUU_SAT", "ASK_OTHER_SERVER", "BUY_ASK",       "COINLOCKNEED",   "COINNEED",
		"COIN_BUY",    "COIN_BUY_CLAN",    "COIN_LOCK_BUY", "COIN_LOCK_SALE", "CONFIRMSALEITEM",
		"GOLDNEED",    "GOLD_BUY",         "INVITECLAN",    "INVITE_TO_CBT",  "LEVELNEXT",
		"LEVELNOW",    "SALE_ASK",         "TEST_END",      "YOU_LOST",       "YOU_WIN",
	};
	// This too works both ways: a lost # would swallow the value, and a new one would be shown to
	// the player as it is.
	EXPECT_EQ(namesWhere(shown, [](const std::string& it) { return it.find('#') != std::string::npos; }),
			  takingAValue);
}

// Two entries without a comma between them become one.
TEST_P(EveryText, IsAnEntryOfItsOwn)
{
	// C++ joins string literals that stand side by side, so a forgotten comma makes a list one
	// shorter without an error. The expected lengths are the language's own and the common ones
	// together.
	std::map<std::string, int> expected = GetParam().ownLengths;
	for (const auto& [length, names] : lengthsInBoth) {
		std::istringstream in(names);
		for (std::string name; in >> name;)
			expected[name] = length;
	}
	for (const auto& [name, length] : expected)
		EXPECT_EQ(shown.lengths.at(name), length) << name;
}

TEST_F(Texts, EveryLanguageButVietnameseIsEnglishForTheWorld)
{
	mResources::loadLanguage(mResources::Lang_CAM);
	EXPECT_EQ(mResources::CLOSE, "Close");
	// The id that was asked for is kept, although the words are English.
	EXPECT_EQ(mResources::languageID, 2);
	EXPECT_TRUE(GameMidlet::isWorldver);

	mResources::loadLanguage(mResources::Lang_VI);
	EXPECT_EQ(mResources::CLOSE, "Đóng");
	EXPECT_FALSE(GameMidlet::isWorldver);
}

TEST_F(Texts, AListThatWasKeptKeepsItsLanguage)
{
	mResources::loadLanguage(mResources::Lang_VI);
	// A copy is taken on purpose: loading another language must not write into entries that
	// somebody still holds.
	const auto kept = mResources::FRIENDS;
	mResources::loadLanguage(mResources::Lang_EN);
	EXPECT_EQ(kept[0], "Bạn bè");
	EXPECT_EQ(mResources::FRIENDS[0], "Friends");
}

TEST_F(Texts, AValueIsPutInAtEachPlace)
{
	EXPECT_EQ(mResources::replace("# xu, # yên", "150"), "150 xu, 150 yên");
	// The value holds a # itself, which must not be replaced again.
	EXPECT_EQ(mResources::replace("#", "#1"), "#1");
}
