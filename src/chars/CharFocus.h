#pragma once

#include "core/Ref.h"

/** What a character has an eye on: one thing at a time. */
namespace vestarn {

class Char;
class Mob;

/** The nearest target, unless the player has chosen one that is still in view. */
void searchFocus(Char& me);

/** The next thing in view. */
void focusNext(Char& me);

/** The nearest monster in view, however far. */
void focusNearestMob(Char& me);

/** Whom a blow hits whose target has fallen: the one in focus, else the nearest monster, or none. */
Ref<Shared> nextInReach(const Char& me);

void deFocusNPC(Char& c);
Ref<Shared> inFocus(const Char& c); // or none

/** No longer once it has got its last blow, though it still staggers. */
bool isAlive(const Mob& mob);

/** The monster fights for its side of a faction war. */
bool isAllyOf(const Char& c, const Mob& mob);
bool isCharInScreen(const Char& c);

} // namespace vestarn
