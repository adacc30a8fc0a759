#pragma once

#include <string>

#include "core/Array.h"
#include "core/Ref.h"

namespace vestarn {

class Char;
class Item;
class Message;
class mGraphics;
class myReader;

/** What the server tells of the tailed beast that somebody keeps: its five pieces of gear, or itself. */
struct InventoryBijuuPacket {
	enum Kind { gear, beast };

	/** Throws, and says why, when the message makes no sense. */
	static InventoryBijuuPacket read(myReader& reader);

	/** Reads the message and gives its character what it tells; a bad one changes nothing. */
	static void handle(Message& message);

	/** The value of an item's option; 0 without it. */
	static int stat(const Ref<Item>& item, int optionId);

	int Action = gear;
	int PlayerId = 0;
	int MobTemplateId = 0; // 0 takes the beast away
	bool Boss = false;
	Array<Ref<Item>> Equipment;
};

namespace InventoryBijuuPreview {

/** The beast fitted into a box. False when there was nothing to draw. */
bool paint(mGraphics& g, const Ref<Char>& player, int x, int y, int width, int height);

} // namespace InventoryBijuuPreview
} // namespace vestarn
