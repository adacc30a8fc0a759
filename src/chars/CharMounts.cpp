#include "chars/Char.h"

namespace vestarn {

bool Char::isHaveWolf() const { return {}; }
bool Char::isHaveMoto() const { return {}; }
bool Char::isHaveNewMount() const { return {}; }
bool Char::isoldHorse() const { return {}; }
Ref<Item> Char::getValidMountItem() const { return {}; }
bool Char::isImportedAnimatedPet(int templateId) { return {}; }
void Char::GetNewMount() {}
void Char::updNewMount() {}
void Char::paintBehindNewMount(mGraphics& g) const {}
void Char::paintNewMount(mGraphics& g, const Ref<Part>& pW, const Ref<Part>& ph, std::span<const int> idCoat,
						 const Ref<DataSkillEff>& partMatna) const
{}
void Char::paintOldMount(mGraphics& g, const Ref<Part>& weapon) const {}
void Char::advanceOldMount() {}
void Char::startCoatEffect(int x, int y) {}
void Char::updateFramecharByhorse() {}
int Char::getFrameHores() const { return {}; }
int Char::getDyHorse() const { return {}; }
void Char::updateEffwolfMove() {}
void Char::updateEffmotoMove() {}
void Char::updateEffectWolf() {}
void Char::updateMobMe() {}
void Char::updateMobVithu() {}

} // namespace vestarn
