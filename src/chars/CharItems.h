#pragma once

/** Items on their way between the bag, the body, the mount and the box of the own character. */
namespace vestarn {

class Char;
class Item;
class Message;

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
void updateKickOption(Char& me);
void kickOption(Item& item, int maxKick);

} // namespace vestarn
