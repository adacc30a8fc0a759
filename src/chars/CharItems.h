#pragma once

#include "core/Array.h"
#include "core/Ref.h"

/** What a character has, and how it moves between the bag, the body, the mount and the box of the own one. */
namespace vestarn {

class Char;
class Item;
class Message;

struct CharItems {
	int xu = 0, xuInBox = 0; // coins
	int yen = 0;
	int luong = 0;
	Array<Ref<Item>> bag, box; // missing until the server has told their size
	Array<Ref<Item>> body;
	Array<Ref<Item>> mounts = Array<Ref<Item>>(5);
	Array<Ref<Item>> bijuu = Array<Ref<Item>>(5);
	int bijuuTemplateId = 0;
	bool bijuuBoss = false;
};

namespace OwnChar {
CharItems& items();
}

/** Wears or mounts what lies there. */
void useItem(Char& me, int cell);

// As the server says.
void itemBodyToBag(Char& me, Message& msg);
void itemMonToBag(Char& me, Message& msg);
void itemBagToBox(Char& me, Message& msg);
void itemBoxToBag(Char& me, Message& msg);
void bagSort(Char& me);
void boxSort(Char& me);

/** No quest any more, nor its things. */
void clearTask(Char& me);

/** Potions and spin turns at hand always follow from the bag: after each change of it. */
void countBag();

/** The figure shows what is worn. */
void wearPart(Char& c, int slot);

/** Which hidden options the own equipment gives: they need partners, or the own element. */
void updateKickOption();
void kickOption(Item& item, int maxKick);

} // namespace vestarn
