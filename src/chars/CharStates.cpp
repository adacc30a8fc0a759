#include "chars/Char.h"

namespace vestarn {

void Char::update() {}

void Char::startDie(int toX, int toY) {}
void Char::waitToDie(int toX, int toY) {}
void Char::liveFromDead() {}
void Char::doInjure(std::int64_t HPShow, std::int64_t MPShow, bool isBoss, int idBoss) {}
bool Char::doUsePotion(int type) { return {}; }
void Char::playSound(const Ref<SkillPaint>& skillPaint) const {}
void Char::updateCharInBridge() {}

} // namespace vestarn
