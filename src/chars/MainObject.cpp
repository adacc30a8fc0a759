/*
 * Keeps the effects on a character or monster and draws them in two passes, bottom and top.
 * addDataeff holds one for each number, and updateDataEff drops those that ask for it, or all of
 * them once the object is dead.
 */
#include "chars/MainObject.h"

#include "chars/Char.h"
#include "chars/DataSkillEff.h"
#include "core/Clock.h"
#include "core/Guard.h"
#include "shell/mGraphics.h"
#include "world/Mob.h"

namespace vestarn {

void MainObject::addDataeff(int id, std::int64_t timelive, int miliSecondWait, bool isHead)
{
	for (const auto& effect : vecEFfect)
		if (effect->idEff == id) {
			// The field holds the moment of the end, while setTypeEff gets the duration as it
			// came. The old isHead stays.
			effect->timelive = Clock::steady() + timelive;
			effect->miliSecondWait = miliSecondWait;
			effect->setTypeEff(timelive);
			return;
		}
	vecEFfect.addElement(make<DataSkillEff>(id, timelive, miliSecondWait, isHead));
}

void MainObject::updateDataEff(Kind kind, int statusMe)
{
	guardEach("data effect", vecEFfect, [&](DataSkillEff& effect) {
		effect.update();
		if (effect.wantDestroy)
			vecEFfect.removeElement(&effect);
	});
	// Characters and monsters have their own state numbers, so the kind decides which one means
	// dead.
	if (statusMe == (kind == character ? int{Char::A_DEAD} : int{Mob::MA_INHELL}))
		removeAllEff();
}

void MainObject::paintBottomDataEff(mGraphics& g, int x, int y, int dy) const
{
	guardEach("data effect", vecEFfect, [&](const DataSkillEff& effect) {
		effect.paintBottomEff(g, x, effect.isHead ? y + dy + 4 : y);
	});
}

void MainObject::paintTopDataEff(mGraphics& g, int x, int y, int dy) const
{
	guardEach("data effect", vecEFfect,
			  [&](const DataSkillEff& effect) { effect.paintTopEff(g, x, effect.isHead ? y + dy + 4 : y); });
}

int MainObject::elementColour(int element)
{
	switch (element) {
	case 1: return 0xFF0000;
	case 2: return 0x0080FF;
	case 3: return 0x719563;
	default: return 0x8B8B8B;
	}
}

// The order matters: white ground, coloured part over it, black frame last. The filled width is
// not limited here, so callers keep it between 0 and the full width.
void MainObject::paintBar(mGraphics& g, int x, int y, int width, int height, int filled, int colour)
{
	g.setColor(0xFFFFFF); // an edge around the dark one: a full bar shows before trees, too
	g.drawRect(x - 1, y - 1, width + 2, height + 2);
	g.fillRect(x, y, width, height);
	g.setColor(colour);
	g.fillRect(x, y, filled, height);
	g.setColor(0);
	g.drawRect(x, y, width, height);
}

void MainObject::removeAllEff() { vecEFfect.removeAllElements(); }

} // namespace vestarn
