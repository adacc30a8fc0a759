/*
 * Decodes the four tables of game data and decides at login which of them must be fetched.
 * dataVersions notes the versions that the server announces; isHere then keeps a table that is in
 * memory or decodes its stored record, and when neither will do the table is requested.
 * tableArrives decodes an answer, stores its raw bytes and version, and marks the table ready.
 * After either step tellWhenReady checks whether all four are ready and then sends clientOk, once
 * per login. The create functions read a whole table into local variables before they replace the
 * shared ones, with the version last.
 */
#include "handler/DataTables.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "chars/CharPartInfo.h"
#include "chars/Effect.h"
#include "chars/Skill.h"
#include "core/Guard.h"
#include "data/ItemRecords.h"
#include "data/PaintRecords.h"
#include "data/RMS.h"
#include "data/SkillRecords.h"
#include "data/WorldRecords.h"
#include "gamescreen/GameTables.h"
#include "gamescreen/World.h"
#include "handler/Lists.h"
#include "handler/Messages.h"
#include "net/Message.h"
#include "net/Service.h"
#include "net/Session.h"
#include "shell/Canvas.h"
#include "shell/ServerLine.h"
#include "shell/mFont.h"
#include "world/Mob.h"
#include "world/Npc.h"
#include "world/TileMap.h"

namespace vestarn {

namespace {

Bytes readBytes(myReader& in, int announced)
{
	// The announced length is checked against what is left in the message before memory is taken
	// for it.
	Bytes data(checkedLength(announced, in.available()));
	in.readFully(data);
	return data;
}

Array<std::string> readTexts(myReader& in, int announced)
{
	return readList<std::string>(in, announced, [&](int) { return in.readUTF(); });
}

Array<int> readNumbers(myReader& in)
{
	return readList<int>(in, in.readByte(), [&](int) { return in.readInt(); });
}

Ref<EffectTemplate> readStatusEffect(myReader& in)
{
	auto effect = make<EffectTemplate>();
	effect->id = in.readByte();
	effect->type = in.readByte();
	effect->name = in.readUTF();
	effect->iconId = in.readShort();
	return effect;
}

Ref<NpcTemplate> readNpc(myReader& in, int id)
{
	auto npc = make<NpcTemplate>();
	// The id is not sent. It is the place in the list, as for monsters and items.
	npc->npcTemplateId = id;
	npc->name = in.readUTF();
	npc->headId = in.readShort();
	npc->bodyId = in.readShort();
	npc->legId = in.readShort();
	npc->menu =
		readList<Array<std::string>>(in, in.readByte(), [&](int) { return readTexts(in, in.readByte()); });
	return npc;
}

Ref<MobTemplate> readMonster(myReader& in, int id)
{
	auto monster = make<MobTemplate>();
	monster->mobTemplateId = static_cast<std::int16_t>(id);
	monster->type = in.readByte();
	monster->name = in.readUTF();
	monster->hp = in.readLong();
	monster->rangeMove = in.readByte();
	monster->speed = in.readByte();
	return monster;
}

/** Reads a skill with its levels; the levels belong to `levels`. */
struct SkillReader {
	Ref<SkillTemplate> readSkill(int classId)
	{
		// Descriptions are broken into lines of 150 on larger screens, else of 100. A screen of
		// 240 by 320 gives 150; one of height 208 gives 100, since the test is strict.
		const bool isWide = GameCanvas::w != 128 && GameCanvas::h > 208;
		auto skill = make<SkillTemplate>();
		skill->classId = classId;
		skill->id = in.readByte();
		skill->name = in.readUTF();
		skill->maxPoint = in.readByte();
		skill->type = in.readByte();
		skill->iconId = in.readShort();
		skill->description = mFont::tahoma_7_white->splitFontArray(in.readUTF(), isWide ? 150 : 100);
		// The template holds its levels by weak references only, so `levels` keeps them alive
		// until createSkill hands them to Skills.
		skill->skills = readList<Weak<Skill>>(in, in.readByte(), [&](int) {
			levels.push_back(readLevel());
			levels.back()->template_ = skill;
			return levels.back();
		});
		return skill;
	}

	Ref<Skill> readLevel()
	{
		auto level = make<Skill>();
		level->skillId = in.readShort();
		level->point = in.readByte();
		level->level = in.readUnsignedByte();
		level->manaUse = in.readShort();
		level->coolDown = in.readInt();
		level->dx = in.readShort();
		level->dy = in.readShort();
		level->maxFight = in.readByte();
		// Each option is a value followed by the index of its bonus, so the list of bonuses must
		// be decoded before any skill.
		level->options = readList<SkillOption>(in, in.readByte(), [&](int) {
			const int param = in.readShort();
			return SkillOption{param, bonuses[in.readByte()]};
		});
		return level;
	}

	myReader& in;
	const Array<Ref<SkillOptionTemplate>>& bonuses;
	std::vector<Ref<Skill>> levels{};
};

Ref<ItemTemplate> readItem(myReader& in, int id)
{
	auto item = make<ItemTemplate>();
	item->id = static_cast<std::int16_t>(id);
	item->type = in.readByte();
	item->gender = in.readByte();
	item->name = in.readUTF();
	item->description = in.readUTF();
	item->level = in.readUnsignedByte();
	item->iconID = in.readShort();
	item->part = in.readShort();
	item->isUpToUp = in.readBool();
	return item;
}

} // namespace

void createData(myReader& in)
{
	const std::int8_t version = in.readByte();

	std::pair<const char*, Bytes> paintRecords[] = {
		{"kx_arrow", {}}, {"kx_effect", {}}, {"kx_image", {}}, {"kx_part", {}}, {"kx_skill", {}}};
	for (auto& [name, data] : paintRecords)
		data = readBytes(in, in.readInt());

	const int quests = checkedLength(in.readByte(), in.available());
	Array<Array<std::int8_t>> npcs(quests), maps(quests);
	for (int quest = 0; quest < quests; quest++) {
		// A step takes two bytes, so 10 bytes left allow at most 5 steps. That stops a damaged
		// count before memory is taken for it.
		const int steps = checkedLength(in.readByte(), in.available() / 2);
		npcs[quest] = maps[quest] = Array<std::int8_t>(steps);
		for (int step = 0; step < steps; step++) {
			npcs[quest][step] = in.readByte();
			maps[quest][step] = in.readByte();
		}
	}
	auto exps = readList<std::int64_t>(in, in.readUnsignedShort(), [&](int) { return in.readLong(); });

	// Each target is paired with a local array. The numbers are read into the locals, in this
	// order, and moved over below once the rest has been read too.
	std::pair<Array<int>*, Array<int>> upgrades[] = {
		{&GameScr::crystals, {}},     {&GameScr::upClothe, {}},       {&GameScr::upAdorn, {}},
		{&GameScr::upWeapon, {}},     {&GameScr::coinUpCrystals, {}}, {&GameScr::coinUpClothes, {}},
		{&GameScr::coinUpAdorns, {}}, {&GameScr::coinUpWeapons, {}},  {&GameScr::goldUps, {}},
		{&GameScr::maxPercents, {}}};
	for (auto& [table, numbers] : upgrades)
		numbers = readNumbers(in);
	auto effects =
		readList<Ref<EffectTemplate>>(in, in.readByte(), [&](int) { return readStatusEffect(in); });

	// Nothing is read from here on. A message that ends too soon has thrown above, with the old
	// tables and records untouched.
	for (const auto& [name, data] : paintRecords)
		RMS::saveRMS(name, data);
	GameScr::tasks = std::move(npcs);
	GameScr::mapTasks = std::move(maps);
	GameScr::exps = std::move(exps);
	for (auto& [table, numbers] : upgrades)
		*table = std::move(numbers);
	Effect::effTemplates = std::move(effects);
	GameScr::vcData = version;
}

void createMap(myReader& in)
{
	const std::int8_t version = in.readByte();
	auto names = readTexts(in, in.readUnsignedByte());
	auto npcs = readList<Ref<NpcTemplate>>(in, in.readByte(), [&](int id) { return readNpc(in, id); });
	auto monsters =
		readList<Ref<MobTemplate>>(in, in.readUnsignedShort(), [&](int id) { return readMonster(in, id); });

	TileMap::mapNames = std::move(names);
	Npc::arrNpcTemplate = std::move(npcs);
	Mob::arrMobTemplate = std::move(monsters);
	GameScr::vcMap = version;
}

void createSkill(myReader& in)
{
	const std::int8_t version = in.readByte();
	const auto bonuses = readList<Ref<SkillOptionTemplate>>(in, in.readByte(), [&](int id) {
		return make<SkillOptionTemplate>(SkillOptionTemplate{.id = id, .name = in.readUTF()});
	});
	SkillReader reader{in, bonuses};
	auto classes = readList<Ref<NClass>>(in, in.readUnsignedByte(), [&](int id) {
		auto nClass = make<NClass>();
		nClass->classId = id;
		nClass->name = in.readUTF();
		nClass->skillTemplates =
			readList<Ref<SkillTemplate>>(in, in.readByte(), [&](int) { return reader.readSkill(id); });
		return nClass;
	});

	// Registered only now, when all classes have been read, so a damaged table adds no levels.
	for (const auto& level : reader.levels)
		Skills::add(level);
	GameScr::classes = std::move(classes);
	GameScr::vcSkill = version;
}

void createItem(myReader& in)
{
	const std::int8_t version = in.readByte();
	auto bonuses = readList<Ref<ItemOptionTemplate>>(in, in.readUnsignedByte(), [&](int id) {
		auto bonus = make<ItemOptionTemplate>();
		bonus->id = id;
		bonus->name = in.readUTF();
		bonus->type = in.readByte();
		return bonus;
	});
	// A negative count becomes an empty list: -1 gives 0.
	const int count = in.readShort();
	auto items =
		readList<Ref<ItemTemplate>>(in, std::max(count, 0), [&](int id) { return readItem(in, id); });

	ItemTemplates::itemTemplates.clear();
	for (const auto& item : items)
		ItemTemplates::add(item);
	GameScr::iOptionTemplates = std::move(bonuses);
	GameScr::vcItem = version;
}

namespace {

struct DataTable {
	const char* record;
	const char* versionRecord;
	// Both versions are references to those in GameScr: when createData sets vcData, `held` of the
	// first table changes with it.
	const std::int8_t& held;
	std::int8_t& announced;
	void (*decode)(myReader&);
	void (Service::*request)();
	bool isReady = false; // decoded since the login, in the version that the server announced
};

// The order is part of the protocol: dataVersions reads one version byte per table in it, and the
// four handlers below pick their table by index.
constinit DataTable dataTables[] = {
	{"data", "dataVersion", GameScr::vcData, GameScr::vsData, createData, &Service::updateData},
	{"map", "mapVersion", GameScr::vcMap, GameScr::vsMap, createMap, &Service::updateMap},
	{"skill", "skillVersion", GameScr::vcSkill, GameScr::vsSkill, createSkill, &Service::updateSkill},
	{"item", "itemVersion", GameScr::vcItem, GameScr::vsItem, createItem, &Service::updateItem},
};

bool isServerTold = false; // that the client is ready, since the login

/** The player may have cleared the records since. */
bool readStored(const DataTable& table)
{
	// Decoding has a side effect that isHere relies on: it sets `held` to the version inside the
	// record.
	Bytes stored = RMS::loadRMS(table.record);
	return stored && guard(table.record, [&] {
			   myReader in(std::move(stored));
			   table.decode(in);
		   });
}

/** Who plays keeps the objects of a table that is announced again. */
bool isHere(const DataTable& table)
{
	// A different version is asked for without a look at the record. With 5 held and 5 announced,
	// a table not yet ready is decoded from its record; if that turns out to be version 4, `held`
	// becomes 4, the second comparison fails and the table is requested. readStored must therefore
	// come before that comparison.
	if (table.held != table.announced)
		return false;
	// The record may hold another version than the one noted beside it.
	return (table.isReady && Session_ME::isLoggedIn) || (readStored(table) && table.held == table.announced);
}

void awaitRestOfLogin()
{
	if (!Session_ME::isLoggedIn)
		ServerLine::awaitAnswer(ServerLine::giveUp);
}

/** The server goes on with the login once it knows that all its data is here. */
void tellWhenReady()
{
	if (!std::ranges::all_of(dataTables, &DataTable::isReady))
		return;
	PaintRecords::readEffect();
	PaintRecords::readArrow();
	PaintRecords::readSkill();
	// clientOk goes out once; dataVersions clears the flag for the next login.
	if (!std::exchange(isServerTold, true))
		Service::gI().clientOk();
}

void tableArrives(DataTable& table, Message& msg)
{
	constexpr int largest = 4 << 20; // each stays in memory, and grows there
	// A copy, so that decoding moves only this reader. The message's own one still stands at the
	// start of the table, and its bytes are stored as they came.
	myReader in = msg.reader();
	checkedLength(in.available(), largest);
	Log::debug("GET ", table.record, " ", in.available(), " bytes");
	table.decode(in);
	// Stored only after decoding has worked; a damaged table throws before it can replace a good
	// record.
	RMS::saveRMS(table.record, readBytes(msg.reader(), msg.reader().available()));
	RMS::saveRMS(table.versionRecord, Bytes{static_cast<std::uint8_t>(table.held)});
	// The version inside the table decides. When it is not the announced one, the table is in use
	// but not ready, and clientOk waits.
	table.isReady = table.held == table.announced;
	if (!table.isReady)
		Log::warning("the table ", table.record, " has come in another version than announced");
	awaitRestOfLogin();
	tellWhenReady();
}

/** The first message after a login. */
void dataVersions(Message& msg)
{
	isServerTold = false;
	for (DataTable& table : dataTables)
		table.announced = msg.reader().readByte();
	for (DataTable& table : dataTables) {
		table.isReady = isHere(table);
		if (!table.isReady)
			(Service::gI().*table.request)();
	}
	awaitRestOfLogin();
	// When nothing had to be requested, no table will arrive to trigger this, so it is called here
	// as well.
	tellWhenReady();
	CharPartInfo::doSetInfo(msg);
}

void dataTable(Message& msg) { tableArrives(dataTables[0], msg); }
void mapTable(Message& msg) { tableArrives(dataTables[1], msg); }
void skillTable(Message& msg) { tableArrives(dataTables[2], msg); }
void itemTable(Message& msg) { tableArrives(dataTables[3], msg); }

void forgetTables(Message&) { RMS::clearRMS(); }

constexpr MessageRow rows[] = {
	{Cmd::NOT_MAP, Cmd::UPDATE_VERSION, dataVersions}, {Cmd::NOT_MAP, Cmd::UPDATE_DATA, dataTable},
	{Cmd::NOT_MAP, Cmd::UPDATE_MAP, mapTable},         {Cmd::NOT_MAP, Cmd::UPDATE_SKILL, skillTable},
	{Cmd::NOT_MAP, Cmd::UPDATE_ITEM, itemTable},       {Cmd::NOT_LOGIN, Cmd::CLEAR_RMS, forgetTables},
};

} // namespace

std::span<const MessageRow> dataTableRows() { return rows; }

} // namespace vestarn
