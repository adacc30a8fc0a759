/*
 * Replaces the scenery of the map with what the message brings. decorations clears the old
 * objects, then reads the pictures into TileMap::itemMap by kind. After them readLayer fills the
 * three layers in the order behind, between, front, each object with its place and kind.
 */
#include "features/InventoryBijuuPacket.h"
#include "gamescreen/World.h"
#include "handler/Controller.h"
#include "handler/Messages.h"
#include "shell/MarroUtil.h"
#include "world/MapObjects.h"
#include "world/Mob.h"
#include "world/TileMap.h"

namespace vestarn {

namespace {

void readLayer(myReader& in, MyVector<Ref<ItemTree>>& layer)
{
	for (int left = in.readUnsignedByte(); left > 0; left--) {
		const int kind = in.readUnsignedByte(), column = in.readUnsignedByte(), row = in.readUnsignedByte();
		layer.addElement(make<ItemTree>(column, row, kind));
	}
}

/** Trees, houses and the like; the same command also carries the tailed beasts that somebody keeps. */
void decorations(Message& msg)
{
	auto& in = msg.reader();
	const int pictures = in.readByte();
	// -1 marks the other use of the command and is tested before anything is cleared, so the
	// scenery stays.
	if (pictures == -1)
		return InventoryBijuuPacket::handle(msg);

	const auto layers = {&GameScr::vItemTreeBehind, &GameScr::vItemTreeBetween, &GameScr::vItemTreeFront};
	Mob::vEggMonster.removeAllElements();
	TileMap::itemMap.clear();
	for (auto* layer : layers)
		layer->removeAllElements();

	for (int i = 0; i < pictures; i++) {
		const int kind = in.readShort();
		// A picture that cannot be made is put in as null, and the rest still load.
		TileMap::itemMap.put(kind, Controller::createImage(MarroUtil::readByteArray(in)));
	}
	for (auto* layer : layers)
		readLayer(in, *layer);
}

constexpr MessageRow rows[] = {
	{Cmd::MAP_ITEM, decorations},
};

} // namespace

std::span<const MessageRow> decorationRows() { return rows; }

} // namespace vestarn
