#include "world/MapObjects.h"

#include "chars/Char.h"
#include "chars/DataSkillEff.h"
#include "world/MapObjects.h"
#include "world/Mob.h"

namespace vestarn {

ItemMap::ItemMap(int itemMapID, int itemTemplateID, int x, int y, int xEnd, int yEnd)
	: itemMapID(itemMapID), x(x), y(y), xEnd(xEnd), yEnd(yEnd), status(0)
{}
ItemMap::ItemMap(int itemMapID, int itemTemplateID, int x, int y)
	: ItemMap(itemMapID, itemTemplateID, x, y, x, y)
{}
BuNhin::BuNhin(std::string name, int x, int y) : x(x), y(y), name(std::move(name)) {}
EggMonters::EggMonters(int x, int y, Weak<Mob> owner) : x(x), y(y), owner(std::move(owner)) {}
ItemTree::ItemTree(int x, int y, int idTree) : idTree(idTree), xTree(x), yTree(y) {}
Lanterns::Lanterns(int x, int y) : x(x), y(y), yStart(y) {}

void ItemMap::setPoint(int xEnd, int yEnd) {}
void ItemMap::update() {}
void ItemMap::paint(mGraphics& g) const {}
bool ItemMap::isNoMyItem() const { return {}; }
void BuNhin::doInjure() {}
bool BuNhin::isPaint() const { return {}; }
void BuNhin::paint(mGraphics& g) const {}
void BuNhin::advance() {}
bool EggMonters::isPaint() const { return {}; }
void EggMonters::update() {}
void EggMonters::paint(mGraphics& g) const {}
void ItemTree::paint(mGraphics& g) const {}
void Lanterns::update() {}
void Lanterns::paint(mGraphics& g) const {}

} // namespace vestarn
