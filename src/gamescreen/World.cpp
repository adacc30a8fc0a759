/*
 * Looks up what is on the map: characters by comparing ids one by one, with null when nobody
 * matches. characterById tries the own character first, as vCharInMap lacks it.
 */
#include "gamescreen/World.h"

#include "chars/Char.h"

namespace vestarn::GameScr {

Ref<Char> findCharInMap(int charId)
{
	for (const auto& each : vCharInMap)
		if (each->charID == charId)
			return each;
	return nullptr;
}

Ref<Char> characterById(int charId)
{
	const auto& me = Char::getMyChar();
	return charId == me->charID ? me : findCharInMap(charId);
}

Ref<BuNhin> findBuNhinInMap(int index) { return vBuNhin.elementAt(index); }

} // namespace vestarn::GameScr
