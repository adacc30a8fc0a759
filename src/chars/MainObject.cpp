#include "chars/MainObject.h"

#include "chars/Char.h"
#include "chars/DataSkillEff.h"
#include "core/Guard.h"
#include "shell/mSystem.h"
#include "world/Mob.h"

namespace vestarn {

void MainObject::addDataeff(int id, std::int64_t timelive, int miliSecondWait, bool isHead)
{
	for (const auto& effect : vecEFfect)
		if (effect->idEff == id) {
			effect->timelive = mSystem::currentTimeMillis() + timelive;
			effect->miliSecondWait = miliSecondWait;
			effect->setTypeEff(timelive);
			return;
		}
	vecEFfect.addElement(make<DataSkillEff>(id, timelive, miliSecondWait, isHead));
}

void MainObject::updateDataEff(int type, int statusMe)
{
	guardEach("data effect", vecEFfect, [&](DataSkillEff& effect) {
		effect.update();
		if (effect.wantDetroy)
			vecEFfect.removeElement(&effect);
	});
	constexpr int character = 0;
	if (statusMe == (type == character ? int{Char::A_DEAD} : int{Mob::MA_INHELL}))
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

void MainObject::removeAllEff() { vecEFfect.removeAllElements(); }

} // namespace vestarn
