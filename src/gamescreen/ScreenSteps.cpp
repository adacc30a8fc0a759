/*
 * Moves the game screen on. Screen::update runs a table of named steps in a fixed order, each in
 * its own guard, over the shared lists of what is on the map. Screen::advance then has its own
 * round over monsters, decoys, NPCs and characters, and ends with the panels and the layout that
 * painting uses. The steps also share the current screen, instance, which may vanish halfway, so
 * it is tested before each of them.
 */
#include <algorithm>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Hands.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/managers/AdvancedAutoExtras.h"
#include "autoplay/managers/AutoFeatureManager.h"
#include "chars/Char.h"
#include "chars/CharParts.h"
#include "chars/Effect2.h"
#include "chars/EffectAuto.h"
#include "chars/MobSoul.h"
#include "core/Clock.h"
#include "core/Guard.h"
#include "features/QuickHud.h"
#include "front/ChatTextField.h"
#include "front/RegisterScr.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Combat.h"
#include "gamescreen/GameTables.h"
#include "gamescreen/Glide.h"
#include "gamescreen/Info.h"
#include "gamescreen/MapEffects.h"
#include "gamescreen/Screen.h"
#include "gamescreen/Touch.h"
#include "gamescreen/World.h"
#include "host/Device.h"
#include "net/Service.h"
#include "panels/Panel.h"
#include "shell/Canvas.h"
#include "shell/InFront.h"
#include "shell/Main.h"
#include "shell/SmallImage.h"
#include "world/Ambience.h"
#include "world/Background.h"
#include "world/Dust.h"
#include "world/MapMusic.h"
#include "world/MapObjects.h"
#include "world/MiniMap.h"
#include "world/Mob.h"
#include "world/Npc.h"
#include "world/TileMap.h"

namespace vestarn::GameScr {

namespace {

constexpr std::int64_t awayTime = 10'000; // milliseconds out of sight after which a place is asked for again
constexpr std::int64_t miniMapTime = 2'000;

// New entries are added at the end, so the last thousand are the newest. With 1,003 entries the
// copy starts at index 3 and the three oldest are dropped; up to 1,000 the list is left untouched.
template <class T>
void keepNewest(MyVector<Ref<T>>& list)
{
	constexpr int most = 1'000;
	if (list.size() <= most)
		return;
	MyVector<Ref<T>> newest;
	for (int i = list.size() - most; i < list.size(); i++)
		newest.addElement(list.elementAt(i));
	list = newest;
}

/** A server may put anything on the map, again and again. */
void endFloods()
{
	// As the first step, this limits the lists before the later steps of the same tick walk
	// through them.
	keepNewest(vCharInMap);
	keepNewest(vMob);
	keepNewest(vItemMap);
	keepNewest(vMobSoul);
	keepNewest(vBuNhin);
	keepNewest(Effect2::vEffect2);
}

/** Ends the game shortly before a new level, for players who want to keep theirs. */
void keepLevel()
{
	const Char& me = *Char::getMyChar();
	// The test for more than zero keeps the division from failing, and the one before it keeps the
	// level inside the table. The division drops the remainder: with 1,000 points for the level,
	// 979 give 97 and the game goes on, 980 give 98 and it ends.
	if (keepsLevel && exps.has(me.clevel) && exps[me.clevel] > 0 && me.cExpR * 100 / exps[me.clevel] >= 98)
		Main::exit();
}

void fightByItself()
{
	const bool isHunting = AutoFeatureManager::autoPkNegative;
	const bool onlyPlayers = AdvancedAuto::pkPlayersOnly || isHunting;
	// The schedule holds back only fights against players; fighting monsters goes on at any hour.
	const bool rests = onlyPlayers && !AdvancedAutoExtras::scheduleAllowsAuto();
	// Hunting starts fights even if isFightingByItself is off. Either way it strikes only on every
	// twentieth tick, and only while the hands belong to the player and not to some other part of
	// the auto-play.
	if ((isFightingByItself || isHunting) && !rests && Hands::owner() == Hands::player &&
		GameCanvas::gameTick % 20 == 0)
		strikeByItself(onlyPlayers);
}

void moveExitArrows() { instance->runArrow = (instance->runArrow + 1) % 4; }

void forgetPartEffects()
{
	if (GameCanvas::gameTick % 200 == 0)
		forgetUnusedParts();
}

void updateChat() { ChatTextField::gI().update(); }

/** Asks where those are that were out of sight for long, all of them at once. */
void askForPlaces()
{
	const std::int64_t now = Clock::steady();
	MyVector<Ref<Char>> back;
	for (const auto& each : vCharInMap.snapshot()) {
		if (!each->isPaint()) {
			each->lastUpdateTime = now;
			each->isPositionDirty = true;
		} else if (each->isPositionDirty && now - each->lastUpdateTime > awayTime &&
				   now - instance->positionSentAt > awayTime) {
			// Cleared once asked for, so the same character is not asked for again until the first
			// branch marks it anew.
			each->isPositionDirty = false;
			each->lastUpdateTime = now;
			back.addElement(each);
		}
	}
	if (back.isEmpty())
		return;
	Service::gI().requestPlayerInfo(back);
	// Set only after the loop, so that all who are due fit into the same request. The next one
	// then waits more than ten seconds, whoever becomes due in the meantime.
	instance->positionSentAt = now;
}

void updateOthers()
{
	guardEach("update a character", vCharInMap, [](Char& each) { each.update(); });
	if (GameCanvas::isGPRS)
		askForPlaces();
}

void updateMe()
{
	const Ref<Char> me = Char::getMyChar();
	me->update();
}

void updateMonsters()
{
	guardEach("update a monster", vMob, [](Mob& each) { each.update(); });
}

void updateNpcs()
{
	guardEach("update an NPC", vNpc, [](Npc& each) { each.update(); });
}

void updateItems()
{
	guardEach("update an item", vItemMap, [](ItemMap& each) { each.update(); });
	guardEach("update a soul", vMobSoul, [](MobSoul& each) { each.update(); });
}

void updateMiniMap()
{
	static std::int64_t last = 0;
	const std::int64_t now = Clock::steady();
	// A map that fits whole into the small map has nothing to scroll, so it needs no renewal. Both
	// sides must be strictly smaller: with 2 pixels per tile and a width of 120, 59 tiles fit,
	// while 60 make exactly 120 and do not count as whole.
	const bool isWhole = TileMap::tmw * MiniMap::sizeMiniMap < MiniMap::wMiniMap &&
						 TileMap::tmh * MiniMap::sizeMiniMap < MiniMap::hMiniMap;
	if (!isWhole && now - last > miniMapTime) {
		last = now;
		MiniMap::updateMiniMap();
	}
}

void updateEffects()
{
	for (const auto* list : {&Effect2::vEffect2, &Effect2::vAnimateEffect})
		guardEach("update an effect", *list, [](Effect2& each) { each.update(); });
}

void updateEggs()
{
	guardEach("update an egg", Mob::vEggMonster, [](EggMonters& egg) {
		egg.update();
		// Removal may drop the last reference to the egg, so nothing may use it after this line.
		if (egg.isHatched())
			Mob::vEggMonster.removeElement(&egg);
	});
}

void updateViewedChar()
{
	// The own character was already updated by its own step and would otherwise move twice in a
	// tick.
	if (currentCharViewInfo && currentCharViewInfo->charID != Char::getMyChar()->charID)
		currentCharViewInfo->update();
}

void openIdentityForm()
{
	if (GameCanvas::isKiemduyet_info)
		GameCanvas::regScr->switchToMe();
}

/** In this order; a failing one never stops the ones after it. */
const struct {
	const char* name;
	void (*run)();
} steps[] = {
	{"floods", endFloods},
	{"keep the level", keepLevel},
	{"fight by itself", fightByItself},
	{"pick up from afar", pickFromAfar},
	{"exit arrows", moveExitArrows},
	{"camera", updateCamera},
	{"panels", Panels::update},
	{"forget effects of parts", forgetPartEffects},
	{"chat line", updateChat},
	{"place of the small map", MiniMap::updateCmMiniMap},
	{"flash", Background::updateBallEffect},
	{"music", MapMusic::updateMusic},
	{"other characters", updateOthers},
	{"own character", updateMe},
	{"monsters", updateMonsters},
	{"NPCs", updateNpcs},
	{"dust", Dust::updateDust},
	{"fly texts", MapEffects::updateFlyText},
	{"lanterns", MapEffects::updateLanterns},
	{"splashes", MapEffects::updateSplash},
	{"background", Background::updateBG},
	{"items", updateItems},
	{"small map", updateMiniMap},
	{"effects", updateEffects},
	{"eggs", updateEggs},
	{"unused icons", SmallImage::checkTimeUseImg},
	{"target", Combat::autoFocus},
	{"notices", Info::update},
	{"own notices", InfoMe::update},
	{"viewed character", updateViewedChar},
	{"unused effect pictures", EffectAuto::checkTimeUseImg},
	{"unused effects", EffectAuto::checkTimeUseData},
	{"identity form", openIdentityForm},
};

} // namespace

void Screen::update()
{
	// Must come before the steps, so that it sees where everything stood before this tick moves
	// it.
	Glide::remember();
	guard("skill of the auto-play", sendQueuedAttack);
	if (InFront::top() == InFront::dialog)
		guard("fight on behind a question", Combat::checkAuto);
	// On a PC a touch that the grinding button takes ends the update here: none of the steps runs
	// in this tick.
	if (host::isPC() && Touch::touchGrindingButton())
		return;
	// Keeps the screen alive until the loop ends, even if a step clears instance. The remaining
	// steps are then skipped, since some of them, such as the one for the exit arrows, use
	// instance without a test.
	const Ref<Screen> open = instance; // a step may drop it
	for (const auto& [name, run] : steps)
		if (instance)
			guard(name, run);
}

void Screen::advance()
{
	guardEach("show a monster", vMob, [](Mob& each) { each.advance(); });
	guardEach("show a decoy", vBuNhin, [](BuNhin& each) { each.advance(); });
	guardEach("show an NPC", vNpc, [](Npc& each) { each.advance(); });
	guardEach("show a character", vCharInMap, [](Char& each) { each.advance(); });
	// Held by a Ref during the call, so that the character outlasts it even if another takes its
	// place meanwhile.
	guard("show the own character", [] { Ref<Char>(Char::getMyChar())->advance(); });
	Panels::advance();
	layOut();
}

} // namespace vestarn::GameScr
