#pragma once

/** Potions and buffs that the own character uses by itself, and what effects do to any. */
namespace vestarn {

class Char;

void useByItself(Char& c);
void feelEffects(Char& c);

} // namespace vestarn
