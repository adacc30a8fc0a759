/*
 * Builds the data, map, skill and item tables and answers requests for them and for pictures,
 * effects and ground. Each table is made on first use from the row lists, stamped with a version
 * drawn from its own bytes, and kept for the rest of the run. The records carry few labels, so the
 * order of writing and the counts in front are what a client reads by. Gaps in the rows are filled
 * with made-up entries to keep positions and numbers in step.
 */
#include "practice/Crafts.h"
#include "practice/Play.h"

#include <algorithm>

/** The four tables that a client downloads once and keeps until their version changes. */
namespace practice {

namespace {

// Every number below these counts is sent, known or not. Maps, monsters, items and options go out
// without their number, so the position in the list is the number; rows at or beyond the count are
// left out.
constexpr int effectCount = 200, monsterCount = 256, mapCount = 160, itemCount = 630, optionCount = 130;
// Just below 3000, where pictureOf begins, so it can't be mistaken for the picture of a part.
constexpr int noPicture = 2999;

/** For each image of a part: where the client's figure table puts it in the pose that it was drawn for. */
struct Offset {
	// The pair 0, 0 marks an image that has no picture, so no real pose may use it.
	int x, y;
};
constexpr Offset headPoses[] = {{-10, 32}, {-10, 33}, {-8, 32},  {-12, 34},
								{-13, 26}, {-13, 25}, {-12, 26}, {-13, 25}};
constexpr Offset bodyPoses[] = {{0, 0},   {-11, 15}, {-9, 16},  {-11, 16}, {-8, 16},  {-10, 17},
								{-8, 16}, {-10, 21}, {-14, 27}, {0, 0},    {-10, 17}, {-8, 15},
								{-8, 14}, {-12, 15}, {-15, 18}, {-13, 19}, {-7, 22},  {-11, 18}};
constexpr Offset legPoses[] = {{0, 0},    {-7, 7}, {-10, 11}, {-11, 9}, {-9, 9},
							   {-11, 11}, {-9, 9}, {-5, 15},  {-4, 13}, {-11, 8}};
constexpr Offset weaponPoses[] = {{0, 0}, {-9, 45}};

/** Where the pictures were cut out of the figure, from its feet: PICTURES.md draws by the same places. */
Offset canvasOf(int type, std::size_t image)
{
	switch (type) {
	case 0: return image < 4 ? Offset{-16, -42} : Offset{-16, -30};
	case 1: return {-18, -26};
	case 2: return {-16, -18};
	default: return {-24, -48};
	}
}

std::span<const Offset> posesOf(int type)
{
	switch (type) {
	case 0: return headPoses;
	case 1: return bodyPoses;
	case 2: return legPoses;
	default: return weaponPoses;
	}
}

Bytes partRecord()
{
	Out out(code::UPDATE_DATA);
	out.s(static_cast<int>(partRows().size()));
	for (const PartRow& part : partRows()) {
		out.b(part.type);
		// The number of images isn't sent: the client has to know it from the type. The lengths of
		// the pose lists, 8, 18, 10 and 2, are therefore part of the format.
		const auto poses = posesOf(part.type);
		for (std::size_t image = 0; image < poses.size(); ++image) {
			// A part drawn only standing repeats one picture for all its images. For a head that
			// is image 0; for the other types it is 1, because their image 0 is the empty one.
			const std::size_t drawn = part.standingOnly ? (part.type == 0 ? 0 : 1) : image;
			const Offset pose = poses[drawn], canvas = canvasOf(part.type, drawn);
			const bool empty = pose.x == 0 && pose.y == 0;
			out.s(empty ? noPicture : pictureOf(part.id, static_cast<int>(drawn)));
			// The offset that brings the cut-out picture back to its place on the figure. Head
			// image 0 gives -16 + 10 = -6 across and -42 + 32 = -10 down.
			out.b(empty ? 0 : canvas.x - pose.x).b(empty ? 0 : canvas.y + pose.y);
		}
	}
	return out.payload();
}

Bytes arrowRecord()
{
	constexpr int arrows = 6;
	Out out(code::UPDATE_DATA);
	out.s(arrows);
	for (int arrow = 0; arrow < arrows; ++arrow)
		out.s(arrow).s(6800 + arrow * 3).s(6801 + arrow * 3).s(6802 + arrow * 3);
	return out.payload();
}

Bytes effectRecord()
{
	constexpr int burstSets[] = {0, 6, 7, 8, 14, 15};
	Out out(code::UPDATE_DATA);
	out.s(effectCount);
	for (int id = 0; id < effectCount; ++id) {
		// Effects without a row take one of six sets by their number: effect 8 has remainder 2 and
		// so set 7.
		const EffectRow* named = rowOf(effectRows(), id);
		const EffectRow effect = named ? *named : EffectRow{id, burstSets[id % 6], 20, 2};
		// Every set named by an effect, burstSets included, needs a row here, as the result is
		// used without a test.
		const int frames = rowOf(effectSetRows(), effect.set)->frames;
		out.s(id).b(frames * effect.hold);
		// Holding a frame means repeating it: three frames held for 2 steps give the pictures 0,
		// 0, 1, 1, 2, 2, counted from 6000 + set * 10.
		for (int step = 0; step < frames * effect.hold; ++step)
			out.s(6000 + effect.set * 10 + step / effect.hold).b(0).b(-effect.height);
	}
	return out.payload();
}

/** Eight steps: the blow lands on the sixth, or a thing flies off on the fourth and lands by itself. */
void writeStrike(Out& out, const StrikeRow& strike, int firstPose)
{
	constexpr int steps = 8, starts = 3;
	out.b(steps);
	for (int step = 0; step < steps; ++step) {
		// Spreads the poses evenly over the eight steps: four poses appear as 0, 0, 1, 1, 2, 2, 3,
		// 3, counted from firstPose.
		out.b(firstPose + step * strike.poses / steps);
		// Steps count from 0, so 3 is the fourth. The effect is sent one higher than its number,
		// which leaves 0 to say that there is none.
		if (step == starts && strike.effect > 0)
			out.s(strike.effect + 1).s(strike.ahead).s(-strike.up);
		else
			out.s(0).s(0).s(0);
		// Each step has one byte and twelve numbers, used or not. Leaving some out would shift all
		// that follows.
		out.s(0).s(0).s(0).s(0).s(0).s(0);
		if (step == starts)
			out.s(strike.arrow).s(0).s(-strike.up);
		else
			out.s(0).s(0).s(0);
	}
}

Bytes skillPaintRecord()
{
	Out out(code::UPDATE_DATA);
	out.s(static_cast<int>(skillRows().size()));
	for (const SkillRow& skill : skillRows()) {
		const StrikeRow& strike = *rowOf(strikeRows(), skill.strike);
		out.s(skill.id).s(skill.effect + 1).b(1);
		// The same strike is written twice, first with the poses for standing and then with those
		// for the air.
		writeStrike(out, strike, strike.standing);
		writeStrike(out, strike, strike.flying);
	}
	return out.payload();
}

/** Clients find them by their number, so there is an empty place for each that is missing. */
void writeQuests(Out& out)
{
	// Takes the highest number from the last row, so the quests must be sorted by number.
	const int count = questRows().back().id + 1;
	out.b(count);
	for (int id = 0; id < count; ++id) {
		const QuestRow* row = quest(id);
		if (!row) {
			out.b(0);
			continue;
		}
		// The giver counts as the first entry, before the steps: a quest with two steps sends 3
		// and then three pairs of person and map.
		out.b(1 + static_cast<int>(std::ranges::count(questStepRows(), id, &QuestStepRow::quest)));
		out.b(row->giver).b(row->map);
		for (const QuestStepRow& step : questStepRows())
			if (step.quest == id)
				out.b(step.npc).b(step.map);
	}
}

/** A list of a count and that many numbers, each made from its place in the list. */
template <typename Value>
void writeList(Out& out, int count, Value value)
{
	out.b(count);
	// Full integers are needed: the worth of crystal 11 is already 4194304.
	for (int at = 0; at < count; ++at)
		out.i(value(at));
}

void writeUpgrades(Out& out)
{
	// The lists have no names, so their order alone tells the client which kind each belongs to.
	constexpr Wearable kinds[] = {Wearable::Clothes, Wearable::Adornment, Wearable::Weapon};
	writeList(out, crystalKinds, crystalWorth);
	for (const Wearable kind : kinds)
		writeList(out, upgradeLevels, [=](int level) { return crystalsNeeded(kind, level); });
	writeList(out, crystalKinds, crystalPrice);
	for (const Wearable kind : kinds)
		writeList(out, upgradeLevels, [=](int level) { return upgradePrice(kind, level); });
	writeList(out, upgradeLevels, goldForCare);
	writeList(out, upgradeLevels, bestChance);
}

// The table must begin with a spare byte of 0, which this replaces. As the version comes from the
// contents, changed rows give a new one without anybody counting it up, except for the rare case
// that two contents share one of the 255 values.
Out withVersion(Out table)
{
	// The 32-bit FNV-1a sum, whose unsigned product is meant to wrap. A sum of 254 gives version
	// 255 and a sum of 255 gives 1.
	std::uint32_t sum = 2166136261u;
	for (const std::uint8_t byte : table.payload())
		sum = (sum ^ byte) * 16777619u;
	// A client without tables holds version 0.
	table.payload().front() = static_cast<std::uint8_t>(1 + sum % 255);
	return table;
}

Out makeDataTable()
{
	Out out(code::UPDATE_DATA);
	// The leading 0 keeps the place that withVersion fills.
	out.b(0).block(arrowRecord()).block(effectRecord());
	out.block(Out(code::UPDATE_DATA).s(0).payload()); // no icon sheets: each icon is asked for by itself
	out.block(partRecord()).block(skillPaintRecord());
	writeQuests(out);
	out.s(highestLevel);
	for (int level = 0; level < highestLevel; ++level)
		out.l(experienceOfLevel(level));
	writeUpgrades(out);
	out.b(static_cast<int>(stateRows().size()));
	for (const StateRow& state : stateRows())
		out.b(state.id).b(state.type).U(state.name).s(state.icon);
	return withVersion(std::move(out));
}

/** An entry with choices behind it is sent as a row of several texts. */
void writeMenuEntry(Out& out, std::string_view caption)
{
	const auto texts = textsOf(caption);
	out.b(static_cast<int>(texts.size()));
	for (const std::string_view text : texts)
		out.U(text);
}

Out makeMapTable()
{
	Out out(code::UPDATE_MAP);
	out.b(0).b(mapCount);
	for (int id = 0; id < mapCount; ++id)
		out.U(map(id) ? std::string(map(id)->name) : "Miền xa " + std::to_string(id));
	out.b(static_cast<int>(npcRows().size()));
	for (const NpcRow& npc : npcRows()) {
		out.U(npc.name).s(npc.head).s(npc.body).s(npc.legs);
		// Counts by the same condition as the loop below; if the two differed, the client would
		// read on at the wrong place.
		out.b(static_cast<int>(std::ranges::count(menuRows(), npc.id, &MenuRow::npc)));
		for (const MenuRow& entry : menuRows())
			if (entry.npc == npc.id)
				writeMenuEntry(out, entry.caption);
	}
	out.s(monsterCount);
	for (int id = 0; id < monsterCount; ++id) {
		const MonsterRow* known = monster(id);
		const MonsterRow row = known ? *known : MonsterRow{id, Walks, "Quái lạ", 1, 100, 50, 2, 0, 0, -1, 0};
		out.b(row.move).U(row.name).l(row.hp).b(row.range).b(row.speed);
	}
	return withVersion(std::move(out));
}

/** What is thrown or shot also finds somebody on a ledge, or in the air. */
int heightOf(const SkillRow& skill)
{
	constexpr int fromAfar = 100, blade = 40, throwing = 90;
	// A reach of exactly 100 already counts as from afar.
	return skill.reach >= fromAfar ? throwing : blade;
}

// These are places in the list of three texts at the head of the skill table: attack, healing,
// greatest health. Both have to change together.
enum SkillOption { Power, Healing, Health };

void writeSkill(Out& out, const SkillRow& skill)
{
	const int option = skill.type == Passive ? Health : skill.id == 29 ? Healing : Power;
	out.b(skill.id)
		.U(skill.name)
		.b(skill.levels)
		.b(skill.type)
		.s(skill.icon)
		.U(skill.description)
		.b(skill.levels + 1);
	for (int level = 0; level <= skill.levels; ++level) { // at 0 it waits for its first point
		// Levels 0 and 1 share the starting values. Level 3 is raised by 2, so it asks for a
		// character 6 levels higher and has 20 more power.
		const int raised = std::max(0, level - 1);
		out.s(skillLevelId(skill.id, level)).b(level).b(skill.firstLevel + raised * 3);
		out.s(manaFor(skill, level)).i(skill.coolDown).s(skill.reach).s(heightOf(skill)).b(skill.targets);
		// A skill with power sends its option at level 0 too, with the value 0, while one without
		// power sends an empty list.
		if (skill.power == 0)
			out.b(0);
		else
			out.b(1).s(level == 0 ? 0 : skill.power + raised * 10).b(option);
	}
}

Out makeSkillTable()
{
	Out out(code::UPDATE_SKILL);
	out.b(0).b(3).U("Tấn công #%").U("Hồi phục #% HP").U("HP tối đa +#%");
	out.b(static_cast<int>(classRows().size()));
	for (const ClassRow& row : classRows()) {
		out.U(row.name).b(static_cast<int>(std::ranges::count(skillRows(), row.id, &SkillRow::classId)));
		for (const SkillRow& skill : skillRows())
			if (skill.classId == row.id)
				writeSkill(out, skill);
	}
	return withVersion(std::move(out));
}

Out makeItemTable()
{
	Out out(code::UPDATE_ITEM);
	out.b(0).b(optionCount);
	for (int id = 0; id < optionCount; ++id) {
		const OptionRow* option = rowOf(optionRows(), id);
		out.U(option ? std::string(option->name) : "Thuộc tính " + std::to_string(id) + ": #")
			.b(option ? option->type : 0);
	}
	out.s(itemCount);
	for (int id = 0; id < itemCount; ++id) {
		const ItemRow* known = item(id);
		const ItemRow row =
			known ? *known : ItemRow{id,    Meat, Anyone, "Vật lạ", "Chẳng ai biết dùng làm gì.", 1, 5599, -1,
									 false, 1,    -1,     0};
		out.b(row.type)
			.b(row.gender)
			.U(row.name)
			.U(known ? describe(*known) : std::string(row.description))
			.b(row.level)
			.s(row.icon)
			.s(row.part)
			.z(row.stacks);
	}
	return withVersion(std::move(out));
}

// The request carries nothing that these four read: the whole table is sent each time.
void sendData(Realm& realm, Session& session, In&) { realm.send(session, dataTable()); }
void sendMap(Realm& realm, Session& session, In&) { realm.send(session, mapTable()); }
void sendSkill(Realm& realm, Session& session, In&) { realm.send(session, skillTable()); }
void sendItem(Realm& realm, Session& session, In&) { realm.send(session, itemTable()); }

void sendIcon(Realm& realm, Session& session, In& in)
{
	const int id = in.i();
	const Bytes& picture = realm.pictures.icon(id, session.zoom);
	Out out(code::REQUEST_ICON);
	out.i(id);
	// Announces 2147483647 bytes and then sends just the picture, to show how a client deals with
	// a size that isn't true.
	if (realm.mischief.hugeIcons)
		out.i(0x7fffffff).raw(picture);
	else
		out.block(picture);
	realm.send(session, std::move(out));
}

/** Bosses have one sheet, two by three pictures: resting, stepping, beating; throwing, thrown, hurt. */
void writeBoss(Out& out)
{
	constexpr int width = 80, height = 64, columns = 3, pictures = 6;
	// Turns the client's frame numbers into pictures of the sheet. The sequences below name
	// frames, not pictures: 9, 9, 2, 3 shows the pictures 0, 0, 2, 2, and 4, 4, 5, 6 shows 3, 3,
	// 3, 4.
	constexpr int shown[] = {0, 1, 2, 2, 3, 3,
							 4, 4, 1, 0, 5}; // the client shows the last one when it is hurt
	const auto sequence = [&](std::initializer_list<int> frames) {
		out.b(static_cast<int>(frames.size()));
		for (const int frame : frames)
			out.b(frame);
	};
	out.z(true);
	sequence({0, 1}); // moving
	out.b(2);
	sequence({9, 9, 2, 3}); // the fourth frame strikes, the seventh throws
	sequence({4, 4, 5, 6});
	out.i(1).b(pictures);
	// Cuts the sheet row by row: picture 4 is in the second column of the second row, at 80, 64.
	for (int picture = 0; picture < pictures; ++picture)
		out.b(picture).b(picture % columns * width).b(picture / columns * height).b(width).b(height);
	out.s(std::size(shown));
	for (const int picture : shown)
		out.b(1).s(-width / 2).s(1 - height).b(picture);
}

void sendMonster(Realm& realm, Session& session, In& in)
{
	constexpr int pictures = 4;
	const int id = in.s();
	// Followers are asked for by the same message as monsters, so their numbers are looked up
	// first and get a sheet of their own.
	if (const auto look = std::ranges::find(allLooks(), id, &LookRow::follower); look != allLooks().end())
		return realm.send(session, followerSheet(*look, realm.pictures.monster(id, 0, session.zoom)));
	Out out(code::REQUEST_NPCTEMPLATE);
	out.s(id).b(0).b(pictures);
	for (int number = 0; number < pictures; ++number)
		out.block(realm.pictures.monster(id, number, session.zoom));
	// A monster that isn't a boss, or isn't known, ends here with a false and a 0 in place of the
	// boss's frames.
	if (const MonsterRow* row = monster(id); row && row->boss)
		writeBoss(out);
	else
		out.z(false).i(0);
	realm.send(session, std::move(out));
}

/** An effect that hovers over somebody: one picture of its set, which bobs. */
Bytes hovering(std::span<const std::uint8_t> png, int zoom)
{
	// PNG keeps width and height in four bytes each, highest first, at 16 and 20. Reading just the
	// last byte works for pictures up to 255 wide and high, and the file must have at least 24
	// bytes.
	constexpr int widthAt = 19, heightAt = 23; // low bytes in the head of a PNG file
	// Clients place things in unzoomed units: a picture 60 wide at zoom 2 counts as 30.
	const int width = png[widthAt] / zoom, height = png[heightAt] / zoom;
	Out out(code::GET_EFFECT);
	out.b(1).b(0).b(0).b(0).b(width).b(height);
	constexpr int rises[] = {0, 1, 2, 1}, stepsEach = 3;
	out.s(std::size(rises));
	for (const int rise : rises)
		out.b(1).s(-width / 2).s(-height - rise).b(0).b(0).b(0);
	out.b(static_cast<int>(std::size(rises)) * stepsEach);
	// Four frames for three steps each: 0, 0, 0, 1, 1, 1 and so on, twelve in all, as announced
	// above.
	for (int step = 0; step < static_cast<int>(std::size(rises)) * stepsEach; ++step)
		out.s(step / stepsEach);
	constexpr int unused = 1 + 3 + 3; // a byte, three empty lists, three more bytes
	out.raw(Bytes(unused));
	return out.payload();
}

void sendEffect(Realm& realm, Session& session, In& in)
{
	enum Kind { Picture = 1, Frames = 2 };
	const int kind = in.b(), id = in.s();
	const bool isKnown = rowOf(effectSetRows(), id) != nullptr;
	// The third picture of the set, by the same numbering as in effectRecord. For an unknown set
	// the number is -1, and the frames below stay empty instead of being measured from that
	// picture.
	const Bytes& picture = realm.pictures.icon(isKnown ? 6000 + id * 10 + 2 : -1, session.zoom);
	Out out(code::GET_EFFECT);
	out.b(kind).s(id);
	if (kind == Picture)
		return realm.send(session, std::move(out.block(picture)));
	const Bytes frames = isKnown ? hovering(picture, session.zoom) : Bytes();
	// A kind that is neither of the two gets no answer.
	if (kind == Frames)
		realm.send(session, std::move(out.s(static_cast<int>(frames.size())).raw(frames)));
}

void sendGround(Realm& realm, Session& session, In& in)
{
	// Read as unsigned because map numbers go up to 159, more than a signed byte holds. The ground
	// is taken from zone 0, and an unknown map gets no answer.
	if (const Place* place = realm.place(in.ub(), 0))
		realm.send(session, Out(code::REQUEST_MAPTEMPLATE)
								.b(place->ground->columns())
								.b(place->ground->height())
								.raw(place->ground->tiles()));
}

// These handlers receive a session and no figure, so they can't rely on a character.
constexpr DoorRow rows[] = {
	{code::UPDATE_DATA, sendData},           {code::UPDATE_MAP, sendMap},
	{code::UPDATE_SKILL, sendSkill},         {code::UPDATE_ITEM, sendItem},
	{code::REQUEST_ICON, sendIcon},          {code::REQUEST_NPCTEMPLATE, sendMonster},
	{code::REQUEST_MAPTEMPLATE, sendGround}, {code::GET_EFFECT, sendEffect},
};

} // namespace

const Out& dataTable()
{
	// Made on the first call and then shared, so the version stays the same for the whole run and
	// the reference stays valid.
	static const Out table = makeDataTable();
	return table;
}

const Out& mapTable()
{
	static const Out table = makeMapTable();
	return table;
}

const Out& skillTable()
{
	static const Out table = makeSkillTable();
	return table;
}

const Out& itemTable()
{
	static const Out table = makeItemTable();
	return table;
}

// Each part has room for 20 pictures, enough for the 18 of a body: part 2, image 5 is 3045. Parts
// from 150 on would run into the effects at 6000.
int pictureOf(int part, int image) { return 3000 + part * 20 + image; }

// Holds only for tables that went through withVersion, which puts the version in the first byte.
int versionOf(const Out& table) { return table.payload().front(); }

std::span<const DoorRow> dataRows() { return rows; }

} // namespace practice
