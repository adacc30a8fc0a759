#include "chars/Char.h"

namespace vestarn {

void Char::useItem(int indexUI) {}
void Char::itemBodyToBag(Message& msg) {}
void Char::itemMonToBag(Message& msg) {}
void Char::itemBagToBox(Message& msg) {}
void Char::itemBoxToBag(Message& msg) {}
void Char::crystalCollect(Message& msg, bool isCoin) {}
void Char::bagSort() {}
void Char::boxSort() {}
void Char::clearTask() {}

} // namespace vestarn
