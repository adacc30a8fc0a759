/*
 * Lets the player change to another zone of the map. doOpenUIZone() keeps the item and asks the
 * server; openUIZone() reads the reply, stores the number of players per zone and opens the panel,
 * unless the reply was awaited for a task. Zones stand in the order of their ids, so a cell's
 * index is also its zone's id, and change() sends the chosen one.
 */
#include "panels/ZonePanel.h"

#include <algorithm>
#include <utility>

#include "autoplay/ManualAuto.h"
#include "chars/CharItems.h"
#include "core/Clock.h"
#include "core/Guard.h"
#include "core/Text.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/Dialog.h"
#include "gamescreen/Info.h"
#include "gamescreen/Screen.h"
#include "host/Device.h"
#include "net/Message.h"
#include "net/Service.h"
#include "panels/PanelState.h"
#include "panels/ServerMenus.h"
#include "shell/SmallImage.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"
#include "world/TileMap.h"

namespace vestarn {

namespace {

constexpr int columns = 6, cellSize = 28;
constexpr int full = 20, crowded = 15; // players

int visibleRows() { return host::isPC() ? 5 : 4; }

// Tested from the top down: 20 players give red, 15 to 19 yellow, fewer white.
const Ref<mFont>& fontFor(int players)
{
	return players >= full      ? mFont::tahoma_7b_red
		   : players >= crowded ? mFont::tahoma_7b_yellow
								: mFont::tahoma_7b_white;
}

} // namespace

ZonePanel::ZonePanel(MyVector<Ref<Zone>> zones, Ref<Item> item)
	: zones_(std::move(zones)), item_(std::move(item))
{}

void ZonePanel::created()
{
	update();
	// The cell index equals the zone id, so this selects the current zone; a negative id falls
	// back to the first cell.
	goTo(std::max(0, TileMap::zoneID));
}

// One row less where visibleRows() is 4: the height is then 200 - 28 = 172.
Card ZonePanel::place() const { return Panels::popup(175, 200 - (host::isPC() ? 0 : cellSize)); }
Array<std::string> ZonePanel::titles() const { return {mResources::ZONE}; }

MyVector<Grid> ZonePanel::grids() const
{
	const Card frame = place();
	return {{.place = frame.part(3, 33, columns * cellSize + 1, visibleRows() * cellSize + 1),
			 .count = zones_.size(),
			 .columns = columns,
			 .size = cellSize}};
}

void ZonePanel::paintCell(mGraphics& g, const Card& cell, int index) const
{
	constexpr int frame = 154;
	const Zone& zone = *zones_.elementAt(index);
	SmallImage::drawSmallImage(g, frame, cell.x + cell.w / 2, cell.y + cell.h / 2, mGraphics::TRANS_NONE,
							   mGraphics::CENTRED);
	cell.centre(g, fontFor(zone.players), cell.h / 2 - 8, text(zone.id));
	g.setColor(index == selected ? 0xFFFFFF : 0xBB6611);
	g.drawRect(cell.x, cell.y, cell.w, cell.h);
}

void ZonePanel::paint(mGraphics& g) const
{
	GridPanel::paint(g);
	Grid free = grids().firstElement();
	// Empty frames fill the visible rows: with 8 zones and 5 rows of 6, cells 8 to 29 are drawn.
	// With 30 zones or more the loop does nothing.
	free.count = visibleRows() * columns;
	g.setColor(0xBB6611);
	for (int cell = zones_.size(); cell < free.count; cell++)
		g.drawRect(free.at(cell).x, free.at(cell).y, cellSize, cellSize);

	const Card frame = place();
	frame.centre(g, mFont::tahoma_7_yellow, frame.h - 25, TileMap::mapName);
	if (const Ref<Zone> zone = chosen<Zone>())
		frame.centre(
			g, mFont::tahoma_7_white, frame.h - 13,
			text(mResources::POPULATION, ": ", zone->players, ", ", mResources::PARTY, ": ", zone->teams));
}

SoftKeys ZonePanel::softKeys()
{
	return {.left = make<Command>(mResources::SELECT, this, &ZonePanel::change),
			.center = make<Command>("", this, &ZonePanel::change), // for the fire key
			.right = closeKey()};
}

void ZonePanel::change()
{
	const Ref<Zone> zone = chosen<Zone>();
	if (!zone)
		return;
	if (zone->id == TileMap::zoneID)
		return InfoMe::addInfo(mResources::ZONE_HERE);
	// The item may have been used up or moved since the panel opened. Its index is sent just when
	// the very same object still lies in that slot, otherwise -1.
	const bool isInBag = item_ && OwnChar::items().bag[item_->indexUI] == item_;
	Service::gI().requestChangeZone(zone->id, isInBag ? item_->indexUI : -1);
}

namespace GameScr {

namespace {

MyVector<Ref<ZonePanel::Zone>> readZones(myReader& in)
{
	MyVector<Ref<ZonePanel::Zone>> zones;
	const int count = in.readByte();
	// The reply carries no ids: the position is the id, so the third pair of numbers belongs to
	// zone 2. A count of zero or less gives an empty list.
	for (int id = 0; count > 0 && id < count; id++) {
		const auto zone = make<ZonePanel::Zone>();
		zone->id = id;
		zone->players = in.readByte();
		zone->teams = in.readByte();
		zones.addElement(zone);
	}
	return zones;
}

} // namespace

void openUIZone(Message& msg)
{
	InfoDlg::hide();
	constexpr std::int64_t patience = 5'000;
	// The exchange resets the time, so one request accounts for one reply. Asked at 12'000 and
	// answered at 13'500, it is for the task, as 1'500 is below 5'000; the next reply opens the
	// panel.
	const bool isForTask = Clock::steady() - std::exchange(zonesAskedAt, 0) < patience;
	guard("zones", [&] {
		const auto known = readZones(msg.reader());
		// Taken before the test for an empty list, so that the item does not linger and end up
		// with a later reply.
		const auto item = std::exchange(gI().zoneItem, nullptr);
		if (known.isEmpty())
			return;
		zones = Array<int>(known.size());
		for (const auto& zone : known)
			zones[zone->id] = zone->players;
		if (isForTask)
			return;
		ServerMenus::endWish();
		makeRoom();
		Panels::openOver<ZonePanel>(known, item);
	});
	// Outside the lambda, whose early returns do not skip it: whoever waits is told even when no
	// panel opens.
	zonesTold.pulse();
}

void doOpenUIZone(const Ref<Item>& item)
{
	resetButton();
	// The reply says nothing of the item, so it waits here until openUIZone() takes it.
	gI().zoneItem = item;
	Service::gI().openUIZone();
}

} // namespace GameScr
} // namespace vestarn
