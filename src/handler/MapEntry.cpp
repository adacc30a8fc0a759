#include "handler/MapEntry.h"

#include <algorithm>
#include <deque>
#include <optional>
#include <vector>

#include "autoplay/Code.h"
#include "autoplay/travel/MapRoute.h"
#include "chars/Char.h"
#include "chars/CharSent.h"
#include "chars/OwnChar.h"
#include "core/Clock.h"
#include "core/Guard.h"
#include "core/Time.h"
#include "data/WorldRecords.h"
#include "data/mResources.h"
#include "front/Dialog.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "handler/Messages.h"
#include "host/Device.h"
#include "itempanels/UnderWay.h"
#include "net/Service.h"
#include "panels/PanelLists.h"
#include "panels/PanelState.h"
#include "shell/Canvas.h"
#include "shell/Input.h"
#include "shell/ServerLine.h"
#include "world/Background.h"
#include "world/MapObjects.h"
#include "world/Mob.h"
#include "world/Npc.h"
#include "world/TileMap.h"

/** From one map to the next: the old one is cleared, the new one read and built. */
namespace vestarn {

namespace {

struct News {
	MessageFunction function;
	Message message;
};

struct AwaitedMap {
	Message entry;
	std::vector<News> news; // of what stands there, since the entry was written
	std::size_t bytes = 0;
};

/**
 * For each grid that the server was asked for, the map that waits for it, or none when that map was left
 * meanwhile. A grid names no map: they come in the order in which they were asked for.
 */
During<std::deque<std::optional<AwaitedMap>>> messWait{thisLogin};

struct Visit {
	int map = 0;
};
During<Visit> last{thisCharacter};

void dropWaitingMap()
{
	for (auto& waiting : messWait)
		waiting.reset();
}

template <class Read>
void readEach(myReader& in, Read readEntry)
{
	const int count = in.readByte();
	for (int i = 0; i < count; i++)
		readEntry(i);
}

/** The player has the character again, also when the map could not be read: it must go on somehow. */
void letGo()
{
	GameCanvas::isLoading = OwnChar::ischangingMap = false;
	ServerLine::awaitAnswer(nullptr);
}

template <class Work>
bool tryEntry(Work work)
{
	if (guard("map entry", work))
		return true;
	Dialogs::endWait(); // the wait box of phones
	letGo();
	return false;
}

void readHeader(myReader& in)
{
	TileMap::visits++;
	TileMap::mapID = in.readUnsignedByte();
	TileMap::tileID = in.readByte();
	TileMap::bgID = in.readByte();
	TileMap::typeMap = in.readByte();
	TileMap::mapName = in.readUTF();
	TileMap::zoneID = in.readByte();
}

void readOwnPlace(myReader& in)
{
	Char& me = *Char::getMyChar();
	const int x = in.readShort();
	me.putAt(x, in.readShort());
	if (me.mobMe) {
		me.mobMe->x = me.cx;
		me.mobMe->y = me.cy - 40;
	}
}

void readExit(myReader& in)
{
	// In braces the fields are read from left to right.
	const Waypoint exit{in.readShort(), in.readShort(), in.readShort(), in.readShort()};
	TileMap::exits.addElement(make<Waypoint>(exit));
}

void readDecoy(myReader& in)
{
	const std::string name = in.readUTF();
	const int x = in.readShort(), y = in.readShort();
	GameScr::vBuNhin.addElement(make<BuNhin>(name, x, y));
}

void readNpc(myReader& in, int index)
{
	const int status = in.readByte();
	const int x = in.readShort(), y = in.readShort();
	GameScr::vNpc.addElement(make<Npc>(index, status, x, y, in.readByte()));
}

void readGroundItem(myReader& in)
{
	const int id = in.readShort(), templateId = in.readShort();
	const int x = in.readShort(), y = in.readShort();
	for (const auto& item : GameScr::vItemMap)
		if (item->itemMapID == id)
			return;
	GameScr::vItemMap.addElement(make<ItemMap>(id, templateId, x, y));
}

/** A name of its own and cells to stand on: older servers send neither. */
void readTail(myReader& in)
{
	if (in.available() > 1)
		TileMap::mapName = in.readUTF();

	TileMap::locationStand.clear();
	for (int left = in.readUnsignedByte(); left > 0 && in.available() > 1; left--) {
		const int column = in.readUnsignedByte(), row = in.readUnsignedByte();
		TileMap::locationStand.insert(row * TileMap::tmw + column);
	}
}

void buildMap(myReader& in)
{
	readOwnPlace(in);
	readEach(in, [&](int) { readExit(in); });
	readEach(in, [&](int index) { readMonster(in, index, index, false); });
	readEach(in, [&](int) { readDecoy(in); });
	readEach(in, [&](int index) { readNpc(in, index); });
	readEach(in, [&](int) { readGroundItem(in); });
	GameScr::loadCamera(false);
	readTail(in);
	TileMap::loadMap(TileMap::tileID);

	Char& me = *Char::getMyChar();
	me.sent->hasLeftExit = true;
	me.statusMe = Char::A_FALL;
	Background::loadBG(TileMap::bgID);
	GameCanvas::letGoOfKeys();
	TileMap::isHidden = TileMap::isTravelling && TileMap::destination != TileMap::mapID;
	if (!TileMap::isHidden)
		showMap();
	letGo();
}

/** The grid is there: the rest of the map message fills it. */
void loadInfoMap(Message& msg)
{
	tryEntry([&] { buildMap(msg.reader()); });
	TileMap::mapEntered.pulse();

	constexpr int shorterWait = 5000;
	const bool isSameMap = last.map == TileMap::mapID;
	Code::changedZoneAt = Clock::steady() - (isSameMap ? 0 : shorterWait);
	last.map = TileMap::mapID;
}

void readGrid(myReader& in)
{
	const int width = in.readUnsignedByte(), height = in.readUnsignedByte();
	Bytes cells(in.available());
	in.readFully(cells);
	TileMap::setGrid(width, height, cells);
}

bool loadGrid()
{
	try {
		TileMap::loadMapFromResource(TileMap::mapID);
		return true;
	} catch (const std::exception&) {
		return false;
	}
}

} // namespace

void readMonster(myReader& in, int mobId, int place, bool leavesWhenDead)
{
	const Mob::Arrival arrival{
		.mobId = mobId,
		.states = {.isDisable = in.readBoolean(),
				   .isDontMove = in.readBoolean(),
				   .isFire = in.readBoolean(),
				   .isIce = in.readBoolean(),
				   .isWind = in.readBoolean()},
		.templateId = in.readUnsignedShort(),
		.sys = in.readByte(),
		.hp = in.readLong(),
		.level = in.readUnsignedShort(),
		.maxHp = in.readLong(),
		.x = in.readShort(),
		.y = in.readShort(),
		.status = in.readByte(),
		.levelBoss = in.readByte(),
		.isBoss = in.readBoolean(),
		.removeWhenDie = leavesWhenDead,
	};
	const auto kind = GameScr::entry(Mob::arrMobTemplate, arrival.templateId);
	if (!kind) {
		Log::once(Log::Level::warning, text("Skip invalid map mob template: ", arrival.templateId));
		return;
	}
	const auto mob = make<Mob>(arrival);
	if (kind->type != Mob::TYPE_DUNG) {
		// Those that start at one place don't walk as one.
		mob->x += 10 - place % 20;
		mob->dir = place % 3 == 0 ? -1 : 1;
	}
	GameScr::vMob.addElement(mob);
}

void showMap()
{
	TileMap::isHidden = false;
	GameScr::gI().covered = nullptr; // a new map takes the place of any screen, also below words
	GameScr::gI().switchToMe();
	InfoDlg::hide();
	InfoDlg::show(TileMap::mapName, text(mResources::ZONE, " ", TileMap::zoneID), 30);
	Party::refreshAll();
	Dialogs::endWait();
	GameScr::loadGameScr();
}

bool isKeptForMap(MessageFunction function, const Message& msg)
{
	if (messWait.empty() || !messWait.back())
		return false;
	constexpr std::size_t mostBytes = 4 << 20; // a flood ends
	AwaitedMap& map = *messWait.back();
	News news{function, msg};
	map.bytes += sizeof(News) + news.message.reader().length();
	if (map.bytes < mostBytes)
		map.news.push_back(std::move(news));
	return true;
}

namespace {

void mapClears(Message&)
{
	dropWaitingMap();
	UnderWay::useIsAnswered();
	OwnChar::ischangingMap = true;
	ServerLine::awaitAnswer(ServerLine::giveUp);
	if (!host::isPC())
		GameCanvas::startWaitDlgIpad(mResources::PLEASEWAIT, true);

	GameScr::leaveMap();
	if (GameScr::vParty.size() < 2)
		GameScr::vParty.removeAllElements();
	GameScr::closeAllButLine();
	GameScr::gI().center = nullptr;
}

void mapInfo(Message& msg)
{
	dropWaitingMap();
	GameCanvas::isLoading = true;
	const GameScr::Stay stay = GameScr::stay; // may have been told before its map
	const Background::Flash flash = Background::flash;
	GameScr::leaveMap();
	GameScr::stay = stay;
	Background::flash = flash;
	TileMap::exits.removeAllElements();

	if (!tryEntry([&] { readHeader(msg.reader()); }))
		return;

	if (!loadGrid()) {
		Log::message("load map from server: ", TileMap::mapID);
		Service::gI().requestMaptemplate(TileMap::mapID);
		messWait.push_back(AwaitedMap{std::move(msg), {}});
		ServerLine::awaitAnswer(ServerLine::giveUp);
		return;
	}
	loadInfoMap(msg);
}

void mapGrid(Message& msg)
{
	if (messWait.empty())
		return;
	std::optional<AwaitedMap> map = std::move(messWait.front());
	messWait.pop_front();
	if (!map)
		return;

	if (!guard("map grid", [&] { readGrid(msg.reader()); }))
		return ServerLine::giveUp();
	loadInfoMap(map->entry);
	for (News& news : map->news)
		guard("news of the map", [&] { news.function(news.message); });
}

void mapBackground(Message& msg)
{
	TileMap::bgID = msg.reader().readByte();
	Background::loadBG(TileMap::bgID);
}

constexpr MessageRow rows[] = {
	{Cmd::MAP_CLEAR, mapClears},
	{Cmd::MAP_INFO, mapInfo},
	{Cmd::NOT_MAP, Cmd::REQUEST_MAPTEMPLATE, mapGrid},
	{Cmd::NOT_MAP, Cmd::CHANGE_BG_ID, mapBackground},
};

} // namespace

std::span<const MessageRow> mapEntryRows() { return rows; }

} // namespace vestarn
