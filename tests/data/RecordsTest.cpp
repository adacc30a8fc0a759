/*
 * Builds the small records of skills, quests, monsters, parties and clans by hand and checks what
 * they make of their input. The skill and world tests look at number formats, lookup by number and
 * the refusal of input that doesn't fit. The social tests also use shared state: the own
 * character, the characters on the map and the party list are static, so the party test sets them
 * before it looks at the rows.
 */
#include <gtest/gtest.h>

#include "chars/Char.h"
#include "chars/Skill.h"
#include "data/SkillRecords.h"
#include "data/SocialRecords.h"
#include "data/WorldRecords.h"
#include "data/mResources.h"
#include "gamescreen/World.h"
#include "panels/PanelLists.h"
#include "shell/Image.h"
#include "shell/mFont.h"
#include "support/Paper.h"

namespace vestarn {
namespace {

// Makes an option with a template of its own, so that a case needs only the id, the value and the
// text with its # places.
std::string shownOption(int id, int param, const std::string& name)
{
	SkillOption option;
	option.param = param;
	option.optionTemplate = make<SkillOptionTemplate>(SkillOptionTemplate{.id = id, .name = name});
	return option.getOptionString();
}

TEST(SkillRecords, AnOptionShowsItsValue)
{
	// Under id 63 the value is shown as it is, while 62, 64 and 70 show it divided by 1000: 250
	// becomes 0.25. Zeros at the end are dropped, and 123456.789 is rounded to eight digits,
	// 123456.79.
	const struct {
		int id, param;
		const char *name, *expected;
	} cases[] = {
		{63, 250, "# damage, # more", "250 damage, 250 more"},
		{63, 250, "Wakes the dead", "Wakes the dead"},
		{62, 250, "for # s", "for 0.25 s"},
		{64, 1500, "for # s", "for 1.5 s"},
		{70, 2000, "for # s", "for 2 s"},
		{62, -1500, "#", "-1.5"},
		{62, -5, "#", "-0.005"},
		{62, 0, "#", "0"},
		{62, 123'456'789, "#", "123456.79"},
		{62, 2'000'000'000, "#", "2000000"},
	};
	for (const auto& row : cases)
		EXPECT_EQ(shownOption(row.id, row.param, row.name), row.expected) << row.id << " " << row.param;
}

TEST(SkillRecords, EachLevelIsFoundByItsNumber)
{
	const auto first = make<Skill>(), second = make<Skill>();
	// Both skills get the same number, so the one added last must replace the first.
	first->skillId = second->skillId = -3;
	Skills::add(first);
	Skills::add(second);
	EXPECT_TRUE(Skills::get(-3) == second);
	// 0xFFFD is 65533, which is -3 as a signed 16-bit number, so both spellings must lead to the
	// same skill.
	EXPECT_TRUE(Skills::get(0xFFFD) == second);
	EXPECT_FALSE(Skills::get(3));
}

TEST(WorldRecords, AQuestTakesHintsThatFitItsSteps)
{
	const Paper paper(200, 200);
	const std::string longText =
		"A wolf has eaten the mayor's hat and nobody in the village dares to fetch it";
	Task task(3, 1, longText, longText, {"Find the wolf", "Take the hat"}, {5, -1}, 2);
	EXPECT_GT(task.names.length(), 1);
	for (const auto& line : task.details)
		EXPECT_LE(mFont::tahoma_7->getWidth(line), 155) << line;

	// The quest has two steps, so each array of hints needs two entries.
	const Array<std::int16_t> none{-1, -1}, two{7, 8}, one{7};
	const auto hasHints = [&](int level, const auto& mobs, const Array<std::int8_t>& bosses,
							  const auto& items) {
		return task.levelRequire == level && task.targetMobIds == mobs && task.targetBossLevels == bosses &&
			   task.targetItemIds == items;
	};
	EXPECT_TRUE(hasHints(-1, none, {0, 0}, none));
	// In each of these three calls one array has the wrong length: one monster, one boss level, no
	// items. The call is then refused as a whole, so even the level stays -1.
	task.setAutoMetadata(20, one, {1, 2}, two);
	task.setAutoMetadata(20, two, {1}, two);
	task.setAutoMetadata(20, two, {1, 2}, {});
	EXPECT_TRUE(hasHints(-1, none, {0, 0}, none));
	task.setAutoMetadata(20, two, {1, 2}, none);
	EXPECT_TRUE(hasHints(20, two, {1, 2}, none));
}

TEST(WorldRecords, AWildFrameOfAMonsterIsRefused)
{
	MobTemplate wolf;
	// Without any frames even frame 0 is out of range.
	EXPECT_THROW(wolf.getImgInfo(0), OutOfRange);
	wolf.imginfo = Array<ImageInfo>(3);
	EXPECT_EQ(&wolf.getImgInfo(2), &wolf.imginfo[2]);
	// The number is cut to a byte before the range is checked: 258 - 256 = 2. 255 stays 255 and is
	// refused, as there are three frames.
	EXPECT_EQ(&wolf.getImgInfo(256 + 2), &wolf.imginfo[2]);
	for (const int frame : {3, 255})
		EXPECT_THROW(wolf.getImgInfo(frame), OutOfRange) << frame;
}

TEST(SocialRecords, EachSchoolHasItsIcon)
{
	const int icons[] = {647, 1182, 1181, 643, 645, 676, 1119, 0};
	// The range goes one past the schools on both sides: -1 and 7 must both give icon 0.
	for (int classId = -1; classId < 8; classId++) {
		const int expected = classId < 0 ? 0 : icons[classId];
		// The type of the last argument picks the constructor: with a number the class comes
		// first, with a bool it comes second, after the id.
		EXPECT_EQ(Party(classId, 10, "lan", 3).iconId, expected) << classId;
		EXPECT_EQ(Party(5, classId, "lan", false).iconId, expected) << classId;
		EXPECT_EQ(Member(classId, 10, 0, "lan", 0, true).iconId, expected) << classId;
	}
}

TEST(SocialRecords, PartyMembersAreFoundAgainOnEachMap)
{
	const auto person = [](int id) {
		auto c = make<Char>();
		c->charID = id;
		return c;
	};
	const auto& me = Char::getMyChar();
	me->charID = 1;
	const auto lan = person(2), an = person(3);
	GameScr::vCharInMap = {lan};
	// Id 2 is there twice and id 3 is not on the map, so the rows start as me, lan, nobody, lan.
	for (const int id : {1, 2, 3, 2})
		GameScr::vParty.addElement(make<Party>(id, 1, "somebody", false));
	const auto shows = [](std::initializer_list<Ref<Char>> expected) {
		int row = 0;
		for (const auto& c : expected)
			if (!(GameScr::vParty.elementAt(row++)->character == c))
				return false;
		return true;
	};
	EXPECT_TRUE(shows({me, lan, nullptr, lan}));
	// A refresh fills the row with that id, and clear(2) empties only the first of the two rows
	// with id 2. Id 9 has no row, so both calls with it change nothing.
	Party::refresh(an);
	Party::refresh(person(9));
	Party::clear(2);
	Party::clear(9);
	EXPECT_TRUE(shows({me, nullptr, an, lan}));
	// The rows are looked up anew among the characters on the map, so lan comes back and an, who
	// was never put there, is dropped.
	Party::refreshAll();
	EXPECT_TRUE(shows({me, lan, nullptr, lan}));
}

TEST(SocialRecords, TheClanLogIsWrittenOutLineByLine)
{
	const Folder folder;
	mResources::loadLanguage(mResources::Lang_EN);
	// A line is name, kind, amount and time. An unknown kind leaves the bare name, while a missing
	// field or a kind that is no number drops the line. In the last case only Lan's line survives,
	// without the spaces before it.
	const std::pair<const char*, const char*> cases[] = {
		{"An,0,5000,9h", "c0An Establish clan, budget has 5.000 Coins at 9h\n"},
		{"An,1,5000,9h", "c1An expulsion, budget decrease 5.000 Coins at 9h\n"},
		{"An,2,1234567,9h", "c2An clan contribution, budget increase 1.234.567 Coins at 9h\n"},
		{"An,3,50,9h", "c1An withdraw clan budget, budget decrease 50 Coins at 9h\n"},
		{"An,4,50,9h", "c1An Fee for maintain clan, budget decrease 50 Coins at 9h\n"},
		{"An,5,50,9h", "c2An upgrade clan, budget decrease 50 Coins at 9h\n"},
		{"An,9", "An\n"},
		{"An,-1,1,1", "An\n"},
		{"An", ""},
		{"An,two,50,9h", ""},
		{"An,2,50", ""},
		{" \n\r\n", ""},
		{"An,2\n  Lan,7,,\r\n\nAn,x", "Lan\n"},
	};
	Clan clan;
	for (const auto& [data, shown] : cases) {
		// The same clan is used throughout, so a log must replace the one before and not be added
		// to it.
		clan.writeLog(data);
		EXPECT_EQ(clan.log, shown) << data;
	}
}

} // namespace
} // namespace vestarn
