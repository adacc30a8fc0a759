/*
 * Plays the card game step by step: travels to map 72, talks to the NPC there until the cards are
 * open, then turns one card after another. Each call decides from the panel and the map what comes
 * next, so only the talk is kept between calls. No result means that it goes on; a text ends it
 * and gives the reason.
 */
#include "autoplay/managers/Cards.h"

#include "autoplay/Code.h"
#include "autoplay/Patience.h"
#include "autoplay/managers/AutoActivityManager.h"
#include "autoplay/managers/Managers.h"
#include "autoplay/managers/PanelWork.h"
#include "autoplay/travel/Movement.h"
#include "chars/Char.h"
#include "gamescreen/Screen.h"
#include "itempanels/Bag.h"
#include "panels/Panel.h"
#include "shell/Res.h"
#include "shell/Steps.h"
#include "world/Npc.h"
#include "world/TileMap.h"

namespace vestarn {

namespace {

/** One card, and a look at what lay there. */
std::optional<std::string> turn(Script& script)
{
	constexpr int pause = 900, look = 1'300, cards = 9;
	// Stands before the count of turns, so the last card is also shown and covered before the end
	// is told.
	if (PanelWork::areCardsTurned()) {
		script.sleep(look);
		PanelWork::coverCards();
	} else if (GameScr::gI().spinsLeft <= 0) {
		Panels::closeOwn(); // the player has not asked for them
		return "Auto Lật Hình đã hết lượt và tự dừng.";
	} else if (!Managers::awaitsAnswer() &&
			   Patience::allows(Bag::isFull() ? "chỗ trống trong hành trang" : "Rakkii",
								text(GameScr::gI().spinsLeft))) {
		PanelWork::turnCard(Res::random(0, cards));
	}
	script.sleep(pause);
	return std::nullopt;
}

} // namespace

std::optional<std::string> Cards::play(Script& script, const std::function<void(int map)>& travel)
{
	constexpr int leastLevel = 20, ookaza = 72;
	if (Char::getMyChar()->clevel < leastLevel)
		return "Auto Lật Hình cần nhân vật từ cấp 20.";
	// Open cards go before the map, so no talk or journey starts while they are there.
	if (PanelWork::areCardsOpen())
		return turn(script);
	if (TileMap::mapID == ookaza)
		return ask(script);
	travel(ookaza);
	return std::nullopt;
}

std::optional<std::string> Cards::ask(Script& script)
{
	constexpr int rakkii = 30, entry = 0, option = 0;
	constexpr int patience = 5'000;
	const Ref<Npc> npc = Travel::findNpc(rakkii);
	if (!npc) {
		if (Patience::allows("Rakkii"))
			Code::say("Chưa tìm thấy NPC Rakkii trên map 72.");
	} else if (!AutoActivityManager::hasNpcMenu(npc, entry, option)) {
		// The option is chosen by its place, so a menu that doesn't fit ends the game instead of
		// being answered.
		return "Auto Lật Hình đã dừng: menu NPC Rakkii không còn khớp dữ liệu server.";
	} else if (talk_.say(script, npc, NpcWords::entry(entry, option))) {
		// Waits for the cards in short steps, for 5 seconds at most, and goes on as soon as they
		// open.
		for (int waited = 0; waited < patience && !PanelWork::areCardsOpen(); waited += stepLength)
			script.sleep(stepLength);
	} else {
		script.sleep(stepLength);
	}
	return std::nullopt;
}

} // namespace vestarn
