/*
 * Turns a released tap into the player's target. Monsters are tried first, then NPCs, characters
 * and items, and the first hit ends the search, so where things overlap the earlier kind wins.
 */
#include "autoplay/Hands.h"
#include "chars/Char.h"
#include "chars/CharFocus.h"
#include "chars/OwnChar.h"
#include "gamescreen/Touch.h"
#include "gamescreen/World.h"
#include "shell/Input.h"
#include "world/MapObjects.h"
#include "world/Mob.h"
#include "world/Npc.h"
#include "world/TileMap.h"

namespace vestarn::Touch {

using namespace GameScr;

namespace {

bool isTapped(int x, int y, int w, int h)
{
	return GameCanvas::isPointerInGame(x, y, w, h) && GameCanvas::isPointerJustRelease;
}

// cx and cy mark the middle of the feet, so the box reaches half the width to each side and the
// full height up.
bool isTapped(const Char& c) { return isTapped(c.cx - c.cw / 2, c.cy - c.ch, c.cw, c.ch); }

// Comes before each new choice, so that the four kinds of target exclude one another.
void dropTarget(Char& me)
{
	deFocusNPC(me);
	me.mobFocus = nullptr;
	me.charFocus = nullptr;
	me.itemFocus = nullptr;
}

bool targetMonster(Char& me)
{
	for (const auto& mob : vMob)
		if (mob->isPaint() && isTapped(mob->x - mob->w / 2, mob->y - mob->h, mob->w, mob->h)) {
			dropTarget(me);
			me.mobFocus = mob;
			return true;
		}
	return false;
}

bool targetNpc(Char& me)
{
	for (const auto& npc : vNpc)
		if (npc->isPaint() && isTapped(*npc)) {
			dropTarget(me);
			me.npcFocus = npc;
			return true;
		}
	return false;
}

/** True when the search ends. */
bool targetCharacter(Char& me)
{
	for (const auto& other : vCharInMap) {
		if (!other->isPaint() || other->isNhanban)
			continue;
		// One visible character ends the search here, so the items, which come later, aren't tried
		// either.
		if (TileMap::mapID == TileMap::duelMap && me.cTypePk == Char::PK_NORMAL)
			return true;
		if (isTapped(*other)) {
			dropTarget(me);
			me.charFocus = other;
			OwnChar::isManualFocus = true;
			return true;
		}
	}
	return false;
}

void targetItem(Char& me)
{
	for (const auto& item : vItemMap)
		if (isTapped(item->x - ItemMap::sizeItem / 2, item->y - ItemMap::sizeItem, ItemMap::sizeItem,
					 ItemMap::sizeItem)) {
			dropTarget(me);
			me.itemFocus = item;
			OwnChar::isManualFocus = true;
			return;
		}
}

} // namespace

void doFocusbyTouch()
{
	if (!GameCanvas::isPointerClick)
		return;
	const Ref<Char> me = Char::getMyChar();
	// The flag is set here for monsters and NPCs; the other two searches set it themselves, since
	// targetCharacter may return true without a target.
	if (targetMonster(*me) || targetNpc(*me))
		OwnChar::isManualFocus = true;
	else if (!targetCharacter(*me))
		targetItem(*me);
	if (GameCanvas::isPointerJustRelease && inFocus(*me) && !me->mobFocus)
		Hands::playerActs(); // a monster can be fought by anybody
}

} // namespace vestarn::Touch
