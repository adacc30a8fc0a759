/*
 * Builds sample messages about the player's own character and another one on the map, each with a
 * check that it was understood. Many fields carry different numbers, so a reader that slips by one
 * field ends up with a wrong value in a check. change() and look() write the head common to their
 * messages and hand the character to the check. otherCharacters() is a sequence: the arrival makes
 * character 900, the samples after it need him on the map, and the departure takes him away.
 */
#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "chars/CharDetails.h"
#include "chars/CharItems.h"
#include "chars/CharLooks.h"
#include "chars/CharPoints.h"
#include "chars/Effect.h"
#include "data/Item.h"
#include "data/SkillRecords.h"
#include "gamescreen/World.h"
#include "handler/Fields.h"
#include "handler/Samples.h"

namespace vestarn::samples {

namespace {

constexpr int otherId = 900, none = -1;

// Call it only between arrival and departure, as the search must find somebody. The list of the
// map keeps the character alive once the temporary result is gone.
Char& other() { return *GameScr::findCharInMap(otherId); }

// The order and width of the fields are the format: one too many or too few shifts all that
// follow. isOwnCharacter() therefore reads back values from the beginning, the middle and the end.
void writeOwnCharacter(myWriter& out)
{
	Fields fields(out);
	fields.i(77).U("Hội Gió").b({2, 3, 0}).s(2).b(5).U("lan").b({0, 1});
	// In the last group the 5 stands before the four potentials 1, 2, 3 and 4, so potential[3] is
	// 4.
	fields.l({200, 150, 80, 70, 150, 0}).s({0, 0}).b(0).i({5, 1, 2, 3, 4, 6});
	fields.b(1).s(402);                                           // a skill
	fields.i({1000, 2000, 30});                                   // money
	// Three slots. For an empty one nothing follows the none, so the first and the last take a
	// single number each. The thing between them has upgrade 9 and quantity 7 and is expected in
	// bag[1].
	fields.b(3).s(none).s(0).b({1, 9, 0}).s(7).s(none);           // the bag
	// Sixteen entries start here, and only the first is a thing. It is expected in body[1], so the
	// slot is not simply the place in the message.
	fields.s(0).b({4, 1}).s({-1, -1, -1, -1, -1, -1, -1, -1});    // what it wears
	fields.s({-1, -1, -1, -1, -1, -1, -1}).b({1, 0});             //
	// Of the four parts only the third is set, which gives the body 6. The tenth value of the
	// fashion, 10, is the one found in ID_Bien_Hinh.
	fields.s({-1, -1, 6, -1}).s({1, 2, 3, 4, 5, 6, 7, 8, 9, 10}); // parts, then fashion
	// A second set of sixteen, kept behind the first: its only thing, with upgrade 2, is expected
	// in body[17], which is 16 + 1.
	fields.s(0).b({2, 0});
	for (int slot = 1; slot < 16; slot++)
		fields.s(none);
}

bool isOwnCharacter()
{
	const Char& me = *Char::getMyChar();
	return me.cName == "lan" && me.ctypeClan == 2 && me.cHP == 150 && me.points->potential[3] == 4 &&
		   me.myskill == Skills::get(402) && me.items->luong == 30 && me.items->bag[1]->upgrade == 9 &&
		   me.items->bag[1]->quantity == 7 && me.items->body[1]->upgrade == 4 && me.isHuman &&
		   me.looks->body == 6 && me.looks->ID_Bien_Hinh == 10 && me.items->body[17]->upgrade == 2;
}

/** Another player, whose last advanced values are missing. */
void writeInspection(myWriter& out)
{
	Fields fields(out);
	fields.i(otherId).U("Mây").s(2).b({1, 0, 3}).l({90, 100, 40, 50}).b(5).i({1, 2, 3}).l({700, 8});
	fields.i({4, 5, 6, 7, 8, 9}).s({33, 1}).U("Hội Gió").b(2).s({10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20});
	// The -2 leaves its slot empty just as none does, and the thing after it is expected in
	// body[1]. With the thirty entries below this makes 32 slots.
	fields.b({1, 2, 3, 4, 5}).s(-2).s(0).b({4, 1}); // nothing worn, then a thing
	for (int slot = 2; slot < 32; slot++)
		fields.s(none);
	// The thirteenth number is chakraHpPercent. The payload ends there, so the reader has to
	// notice the end and leave chakraMpPercent at 0.
	fields.l({600, 500}).i({1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13});
}

bool isInspected()
{
	const Char& c = other();
	return GameScr::currentCharViewInfo == &c && c.cName == "Mây" && c.details->cdame == 700 &&
		   c.details->sysDown == 9 && c.clevel == 33 && c.details->pointUydanh == 10 &&
		   c.details->pointPhu == 20 && c.details->limitKynangso == 5 && c.items->body[1]->upgrade == 4 &&
		   c.details->basicAttack == 500 && c.details->chakraHpPercent == 13 &&
		   c.details->chakraMpPercent == 0;
}

void writeRecord(myWriter& out)
{
	Fields fields(out);
	fields.i(otherId).U("").b({0, 3, 0, 1}).s(26).U("minh").l({90, 100}).s(12);
	// A weapon of none has to become 15, while the body 4 is taken as it is. The 1 after the parts
	// is the template of mobMe, and 240 is the x of the character.
	fields.s({none, 4, none}).b(1).s({240, 120, 5, 6});
	// The 30'000 must arrive as a timeLength of 30, so it is divided by 1000 on the way.
	fields.b(1).b(0).i({1000, 30'000}).s(50); // an effect
	// In this second set of parts none changes nothing: the body stays 4 from above, while the 8
	// becomes the leg. The seventh value of the last group is ID_HORSE.
	fields.b({1, 0}).s({none, none, none, 8}).s({1, 2, 3, 4, 5, 6, 7, 8, 9, 10});
}

bool isRecord()
{
	const Char& c = other();
	return c.cName == "minh" && c.cMaxHP == 100 && c.looks->weapon == 15 && c.looks->body == 4 &&
		   c.looks->leg == 8 && c.mobMe->templateId == 1 && c.cx == 240 && c.vEff.size() == 1 &&
		   c.vEff.firstElement()->timeLength == 30 && c.looks->ID_HORSE == 7;
}

// The id goes first, then write adds the rest. Both functions are moved into the lambdas because
// the sample outlives this call, and the character is looked up only when the check runs.
Sample change(std::string_view name, std::int8_t command, std::function<void(Fields&)> write,
			  std::function<bool(const Char&)> isApplied)
{
	return {.name = name,
			.space = Cmd::SUB_COMMAND,
			.command = command,
			.write =
				[write = std::move(write)](myWriter& out) {
					Fields fields(out);
					write(fields.i(otherId));
				},
			.isUnderstood = [isApplied = std::move(isApplied)] { return isApplied(other()); }};
}

/** What somebody has earned. */
Sample look(std::string_view name, std::int8_t command, std::function<void(Fields&)> write,
			std::function<bool(const Char&)> isApplied)
{
	// With this in the first byte, the id of one character follows and then what he has.
	constexpr int ofCharacter = 1;
	return {.name = name,
			.space = Cmd::NOT_MAP,
			.command = command,
			.write =
				[write = std::move(write)](myWriter& out) {
					Fields fields(out);
					write(fields.b(ofCharacter).i(otherId));
				},
			.isUnderstood = [isApplied = std::move(isApplied)] { return isApplied(other()); }};
}

// part picks the field to check, so one helper serves commands that differ only in what they
// dress. The 80 must become the hit points, the 2 eff5BuffMp and the 33 the part itself.
Sample dressing(std::string_view name, std::int8_t command, std::int16_t CharLooks::*part)
{
	return change(
		name, command,
		[](Fields& fields) {
			fields.l({80, 95}).s({1, 2, 33});
		},
		[part](const Char& c) { return c.cHP == 80 && c.eff5BuffMp == 2 && (*c.looks).*part == 33; });
}

// Like dressing(), but the two buffs are absent from the payload. The numbers differ from those
// there, so values left by an earlier sample would not satisfy the check.
Sample covering(std::string_view name, std::int8_t command, std::int16_t CharLooks::*part)
{
	return change(
		name, command,
		[](Fields& fields) {
			fields.l({81, 96}).s(34);
		},
		[part](const Char& c) { return c.cMaxHP == 96 && (*c.looks).*part == 34; });
}

} // namespace

// Both commands carry the same format, so they share one writer and one check.
std::vector<Sample> ownCharacter()
{
	return {
		{.name = "own character",
		 .space = Cmd::SUB_COMMAND,
		 .command = Cmd::ME_LOAD_ALL,
		 .write = writeOwnCharacter,
		 .isUnderstood = isOwnCharacter},
		{.name = "own character again",
		 .space = Cmd::SUB_COMMAND,
		 .command = Cmd::UPDATE_INFO_ME,
		 .write = writeOwnCharacter,
		 .isUnderstood = isOwnCharacter},
	};
}

// Keep the arrival first and the departure last, since other() finds nobody outside of them.
std::vector<Sample> otherCharacters()
{
	return {
		{.name = "arrival", .command = Cmd::PLAYER_ADD, .write = writeRecord, .isUnderstood = isRecord},
		{.name = "record", .command = Cmd::UPDATE_INFO_CHAR, .write = writeRecord, .isUnderstood = isRecord},
		{.name = "record anew",
		 .space = Cmd::SUB_COMMAND,
		 .command = Cmd::PLAYER_LOAD_ALL,
		 .write = writeRecord,
		 .isUnderstood = isRecord},
		{.name = "inspection",
		 .command = Cmd::VIEW_INFO,
		 .write = writeInspection,
		 .isUnderstood = isInspected},
		{.name = "move",
		 .command = Cmd::PLAYER_MOVE,
		 .write =
			 [](myWriter& out) {
				 Fields(out).i(otherId).s({300, 96});
			 },
		 .isUnderstood = [] { return other().cxMoveLast == 300 && other().cyMoveLast == 96; }},
		{.name = "places",
		 .command = Cmd::REQUEST_PLAYERS,
		 .write =
			 [](myWriter& out) {
				 // The reader must consume the coordinates and hit points of 901 as well, or it
				 // would take 250 and 44 from the wrong place.
				 Fields(out).b(2).i(901).s({1, 2}).l(3).i(otherId).s({250, 72}).l(44); // the first is unknown
			 },
		 .isUnderstood = [] { return other().cx == 250 && other().cHP == 44; }},
		{.name = "leap",
		 .command = Cmd::MOVE_FAST,
		 .write =
			 [](myWriter& out) {
				 // The id after the coordinates is the player's own, who has to land at the same x
				 // of 400.
				 Fields(out).i(otherId).s({400, 48}).i(Char::getMyChar()->charID);
			 },
		 .isUnderstood =
			 [] {
				 return other().moveFast == Array<std::int16_t>{0, 400, 48} && Char::getMyChar()->cx == 400;
			 }},
		change(
			"level", Cmd::PLAYER_LOAD_LEVEL,
			[](Fields& fields) {
				// 40'000 is above 32'767, so the level must be read unsigned; as a signed number
				// it would be -25'536.
				fields.l({70, 110}).s(40'000);
			},
			[](const Char& c) { return c.cMaxHP == 110 && c.clevel == 40'000; }),
		change(
			"hit points", Cmd::PLAYER_LOAD_HP, [](Fields& fields) { fields.l(69); },
			[](const Char& c) { return c.cHP == 69; }),
		change(
			"hit points and maximum", Cmd::PLAYER_LOAD_INFO,
			[](Fields& fields) {
				fields.l({68, 120});
			},
			[](const Char& c) { return c.cHP == 68 && c.cMaxHP == 120; }),
		change(
			"buffs", Cmd::PLAYER_LOAD_BODY,
			[](Fields& fields) {
				fields.l({67, 121}).s({9, 8});
			},
			[](const Char& c) { return c.cMaxHP == 121 && c.eff5BuffMp == 8; }),
		dressing("weapon", Cmd::PLAYER_LOAD_VUKHI, &CharLooks::weapon),
		dressing("shirt", Cmd::PLAYER_LOAD_AO, &CharLooks::body),
		dressing("trousers", Cmd::PLAYER_LOAD_QUAN, &CharLooks::leg),
		dressing("mask", Cmd::PLAYER_LOAD_MAT_NA, &CharLooks::head),
		covering("cloak", Cmd::PLAYER_LOAD_AO_CHOANG, &CharLooks::coat),
		covering("gloves", Cmd::PLAYER_LOAD_GIA_TOC, &CharLooks::glove),
		change(
			"PK mode", Cmd::UPDATE_TYPE_PK, [](Fields& fields) { fields.b(3); },
			[](const Char& c) { return c.cTypePk == 3; }),
		look(
			"title", Cmd::PLAYER_TITLE, [](Fields& fields) { fields.b(3).U("Kage").b(2); },
			[](const Char& c) {
				return c.decorations->titleLevel == 3 && c.decorations->titleName == "Kage" &&
					   c.decorations->titleStyle == 2;
			}),
		look(
			"tailed beast", Cmd::PLAYER_TREASURE, [](Fields& fields) { fields.b(9); },
			[](const Char& c) { return c.decorations->treasureLevel == 9; }),
		look(
			"bloodline", Cmd::PLAYER_BLOODLINE,
			[](Fields& fields) {
				fields.b({4, 5}).i({0xFF, 0xFF00});
			},
			[](const Char& c) {
				return c.decorations->bloodlineElement == 5 &&
					   c.decorations->bloodlineSecondaryColor == 0xFF00;
			}),
		look(
			"progression", Cmd::PLAYER_PROGRESSION,
			[](Fields& fields) {
				fields.b({6, 7}).U("Danh tiếng").b(2).U("VIP 2");
			},
			[](const Char& c) {
				return c.decorations->chakraRealmLevel == 6 &&
					   c.decorations->reputationRankName == "Danh tiếng";
			}),
		look(
			"equipment aura", Cmd::MARRO_EQUIPMENT_COLLECTION,
			[](Fields& fields) {
				fields.b({1, 5, 6}).i(0xFF);
			},
			[](const Char& c) {
				return c.decorations->equipmentEffectEnabled && c.decorations->equipmentEffectStyle == 6;
			}),
		look(
			"gem seals", Cmd::GEM_INSCRIPTION, [](Fields& fields) { fields.b(200).i(0xFF).U("Ấn"); },
			[](const Char& c) {
				// 200 does not fit a signed byte, where it would be -56, so the count must be read
				// unsigned.
				return c.decorations->gemInscriptionCount == 200 && c.decorations->gemInscriptionName == "Ấn";
			}),
		{.name = "death",
		 .command = Cmd::PLAYER_DIE,
		 .write =
			 [](myWriter& out) {
				 Fields(out).i(otherId).b(4).s({260, 90});
			 },
		 .isUnderstood = [] { return other().cPk == 4; }},
		change(
			"revival", Cmd::PLAYER_LOAD_LIVE,
			[](Fields& fields) {
				fields.l({100, 100}).s({220, 96});
			},
			[](const Char& c) { return c.statusMe == Char::A_STAND && c.cx == 220; }),
		{.name = "departure",
		 .command = Cmd::PLAYER_REMOVE,
		 .write = [](myWriter& out) { Fields(out).i(otherId); },
		 .isUnderstood = [] { return !GameScr::findCharInMap(otherId); }},
	};
}

} // namespace vestarn::samples
