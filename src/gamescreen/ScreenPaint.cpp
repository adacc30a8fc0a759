/*
 * Draws one frame of the game screen: first the map in map pixels, then the interface over it in
 * screen pixels. Two tables hold the layers, and Screen::paint goes through both in order, so the
 * place of a row decides what covers what. Before each layer the translation is reset, and each
 * runs in a guard of its own under the name in its row. Characters, monsters and items go through
 * Glide::paint together with their map position, while NPCs, eggs and souls paint themselves
 * directly.
 */
#include <cstdlib>
#include <vector>

#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "chars/CharOverhead.h"
#include "chars/Effect2.h"
#include "chars/MobSoul.h"
#include "chars/OwnChar.h"
#include "chars/SkillPictures.h"
#include "core/Guard.h"
#include "data/mResources.h"
#include "features/QuickHud.h"
#include "features/renderers/Level150SkillEffectRenderer.h"
#include "front/ChatPopup.h"
#include "front/ChatTextField.h"
#include "front/Menu.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Captcha.h"
#include "gamescreen/Glide.h"
#include "gamescreen/Info.h"
#include "gamescreen/MapEffects.h"
#include "gamescreen/Screen.h"
#include "gamescreen/Shortcuts.h"
#include "gamescreen/StatusHud.h"
#include "gamescreen/Touch.h"
#include "gamescreen/TouchLayout.h"
#include "gamescreen/World.h"
#include "host/Device.h"
#include "host/Drawing.h"
#include "panels/Panel.h"
#include "panels/PanelLists.h"
#include "panels/PanelState.h"
#include "panels/QuestTargets.h"
#include "shell/Canvas.h"
#include "shell/InFront.h"
#include "shell/ServerLine.h"
#include "shell/SmallImage.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"
#include "world/Ambience.h"
#include "world/Background.h"
#include "world/Dust.h"
#include "world/MapObjects.h"
#include "world/MiniMap.h"
#include "world/Mob.h"
#include "world/Npc.h"
#include "world/TileMap.h"

namespace vestarn::GameScr {

namespace {

constexpr int exitArrow = 1213, questArrow = 992;
constexpr int crowd = 20; // only so many are drawn where players duel, the others show their names

void paintTrees(mGraphics& g, const MyVector<Ref<ItemTree>>& trees)
{
	guardEach("paint a tree", trees, [&](const ItemTree& tree) { tree.paint(g); });
}

// The trees behind must come before the tiles and those between after them, or the tiles would
// cover the wrong ones. Low graphics leave out both lists, but not the front trees, which
// paintFront draws in either case.
void paintGround(mGraphics& g)
{
	if (!GameCanvas::lowGraphic)
		paintTrees(g, vItemTreeBehind);
	TileMap::paintTilemap(g);
	if (!GameCanvas::lowGraphic)
		paintTrees(g, vItemTreeBetween);
}

// The own character comes last, so its apparition lies over those of the others.
void paintApparitions(mGraphics& g)
{
	const auto paint = [&](const Char& each) {
		Glide::paint(g, each, each.cx, each.cy, [&] { paintApparition(each, g); });
	};
	guardEach("paint an apparition", vCharInMap, paint);
	paint(*Char::getMyChar());
}

void paintMonsters(mGraphics& g)
{
	guardEach("paint a monster", vMob,
			  [&](const Mob& each) { Glide::paint(g, each, each.x, each.y, [&] { each.paint(g); }); });
	guardEach("paint an egg", Mob::vEggMonster, [&](const EggMonters& each) { each.paint(g); });
	guardEach("paint a decoy", vBuNhin, [&](const BuNhin& each) { each.paint(g); });
}

void paintNpcs(mGraphics& g)
{
	guardEach("paint an NPC", vNpc, [&](Npc& each) { each.paint(g); });
}

void paintWaypointArrow(mGraphics& g)
{
	// The step moveExitArrows counts this from 0 to 3 and round again, so each arrow drifts by up
	// to three pixels and jumps back.
	const int r = instance->runArrow;
	const auto arrow = [&](int x, int y, int transform) {
		SmallImage::drawSmallImage(g, exitArrow, x, y, transform, mGraphics::CENTRED);
	};
	for (const auto& exit : TileMap::exits) {
		const int middleX = exit->minX + (exit->maxX - exit->minX) / 2;
		// An exit that touches neither the top of the map nor its last row of tiles is one at the
		// side. It gets an arrow only if it lies wholly in one half: on a map 1000 pixels wide, an
		// exit from 480 to 520 reaches over the middle at 500 and gets none.
		if (exit->minY != 0 && exit->maxY < TileMap::pxh - TileMap::size) {
			const int y = exit->maxY - (GameCanvas::isTouch ? 32 : 12);
			if (exit->maxX <= TileMap::pxw / 2)
				arrow(exit->maxX + r + 12, y, mGraphics::TRANS_MIRROR);
			else if (exit->minX >= TileMap::pxw / 2)
				arrow(exit->minX - r - 12, y, mGraphics::TRANS_NONE);
		} else if (exit->maxY <= TileMap::pxh / 2) {
			// By touch the arrow stands one exit height and ten pixels below the exit, otherwise
			// in its middle. For an exit from 0 to 24 that is 2 * 24 - 0 + 10 = 58 against 12,
			// plus the drift in both cases.
			arrow(middleX,
				  GameCanvas::isTouch ? r + 2 * exit->maxY - exit->minY + 10
									  : r + exit->minY + (exit->maxY - exit->minY) / 2,
				  mGraphics::TRANS_ROT270);
		} else if (exit->minY >= TileMap::pxh / 2) {
			// Exits at the bottom: the arrow stays above the upper edge of the exit, and the drift
			// moves it further up.
			arrow(middleX, exit->minY - r - 12, mGraphics::TRANS_MIRROR_ROT270);
		}
	}
}

void paintChar(mGraphics& g, Char& c)
{
	Glide::paint(g, c, c.cx, c.cy, [&] { c.paint(g); });
}

void paintOthers(mGraphics& g)
{
	int painted = 0;
	guardEach("paint a character", vCharInMap, [&](Char& each) {
		// The count rises only on the duel map, as the first test ends the condition elsewhere.
		// The twentieth character still finds 19 here and is drawn whole; the twenty-first finds
		// 20 and shows only what is overhead. Who is drawn therefore depends on the order of the
		// list.
		if (TileMap::mapID == TileMap::duelMap && painted++ >= crowd)
			Glide::paint(g, each, each.cx, each.cy, [&] { paintCharName_HP_MP_Overhead(each, g); });
		else
			paintChar(g, each);
	});
	// A second pass, so that the names of the party lie over all characters of the first one.
	guardEach("paint a party member's name", Party::companions(), [&](const Char& each) {
		Glide::paint(g, each, each.cx, each.cy, [&] { paintNameInSameParty(each, g); });
	});
}

void paintMe(mGraphics& g)
{
	const Ref<Char> me = Char::getMyChar();
	paintChar(g, *me);
	Captcha::paint(g);
}

void paintItems(mGraphics& g)
{
	guardEach("paint an item", vItemMap,
			  [&](const ItemMap& each) { Glide::paint(g, each, each.x, each.y, [&] { each.paint(g); }); });
	guardEach("paint a soul", vMobSoul, [&](const MobSoul& each) { each.paint(g); });
}

// An effect that follows a character is painted inside the glide of that character, with the
// character's position, so that both shift by the same amount. Without this the effect would come
// loose from whom it belongs to.
void paintEffect(mGraphics& g, Effect2& effect)
{
	if (const Ref<Char> followed = effect.followed())
		Glide::paint(g, *followed, followed->cx, followed->cy, [&] { effect.paint(g); });
	else
		effect.paint(g);
}

void paintFront(mGraphics& g)
{
	TileMap::paintOutTilemap(g);
	guardEach("paint an effect", Effect2::vEffect2, [&](Effect2& each) { paintEffect(g, each); });
	paintTrees(g, vItemTreeFront);
}

void paintAmbience(mGraphics& g)
{
	Background::paintFog(g);
	// The fog shows at every level of graphics, the animated effects only at the full one.
	if (Background::isFullGraphics())
		guardEach("paint the ambience", Effect2::vAnimateEffect, [&](Effect2& each) { each.paint(g); });
}

/** What stands on the map, from back to front, in map pixels. */
const struct {
	const char* name;
	void (*paint)(mGraphics& g);
} worldLayers[] = {
	{"paint the ground", paintGround},
	{"paint the apparitions", paintApparitions}, // larger than all who fight before them
	{"paint the monsters", paintMonsters},
	{"paint the NPCs", paintNpcs},
	{"paint the exits", paintWaypointArrow},
	{"paint the dust", Dust::paintDust},
	{"paint the characters", paintOthers},
	{"paint the lanterns", MapEffects::paintLanterns},
	{"paint the splashes", MapEffects::paintSplash},
	{"paint the own character", paintMe},
	{"paint the fly texts", MapEffects::paintFlyText}, // one's own wounds, too, before one's hair
	{"paint the items", paintItems},
	{"paint the front", paintFront},
	{"paint the ambience", paintAmbience},
};

// Finds the NPC by its template and by horizontal distance alone. At equal distance the earlier
// one in the list stays: from x = 100, NPCs at 60 and 140 are both 40 away, and the second is not
// nearer. Empty if the quest names no NPC (-1) or none on this map fits.
Ref<Npc> nearestTaskNpc()
{
	const int templateId = QuestTargets::getTaskNpcId();
	const int x = Char::getMyChar()->cx;
	Ref<Npc> nearest;
	for (const auto& npc : vNpc)
		if (templateId != -1 && npc->template_ && npc->template_->npcTemplateId == templateId &&
			(!nearest || std::abs(npc->cx - x) < std::abs(nearest->cx - x)))
			nearest = npc;
	return nearest;
}

/** Blinks at the edge behind which the quest's next NPC stands. */
void paintArrowPointToNPC(mGraphics& g)
{
	// Of every ten ticks the arrow is left out in the first five and may show in the last five.
	const Ref<Npc> npc = nearestTaskNpc();
	if (!npc || npc->statusMe == Char::A_HIDE || GameCanvas::gameTick % 10 < 5)
		return;
	const bool isSeen = npc->cx > view.x - 40 && npc->cx < view.x - 40 + view.w && npc->cy > view.y &&
						npc->cy < view.y + view.h;
	if (isSeen)
		return;
	// The greater distance chooses the edge, and a tie goes to the sides. With dx = 300 and dy =
	// -120 the arrow stands at the right edge; with dx = 50 and dy = -120 it stands at the top.
	const int dx = npc->cx - Char::getMyChar()->cx, dy = npc->cy - Char::getMyChar()->cy;
	const int middleY = view.h / 2 + (GameCanvas::isTouch ? 10 : 30);
	const auto arrow = [&](int x, int y, int transform) {
		SmallImage::drawSmallImage(g, questArrow, x, y, transform, mGraphics::CENTRED);
	};
	if (std::abs(dx) >= std::abs(dy))
		dx > 0 ? arrow(view.w - 10, middleY, mGraphics::TRANS_NONE)
			   : arrow(10, middleY, mGraphics::TRANS_ROT180);
	else
		dy < 0 ? arrow(view.w / 2, 10, mGraphics::TRANS_ROT270)
			   : arrow(view.w / 2, view.h - 10, mGraphics::TRANS_ROT90);
}

/** A panel of a small phone would cut its numbers. */
void paintInfoBar(mGraphics& g)
{
	if (GameCanvas::isTouch && !(TouchLayout::isSmallPhone() && Panels::isOpen()))
		StatusHud::paintMarroStatusHud(g);
}

/** Its name and health, or its name alone while it is on another map. Returns how high it is. */
int paintMember(mGraphics& g, const Party& member, int y)
{
	const int right = GameCanvas::w;
	SmallImage::drawSmallImage(g, member.iconId, right - 7, y + 9, mGraphics::TRANS_NONE, mGraphics::CENTRED);
	const Ref<Char> here = member.character.get();
	if (!here) {
		mFont::tahoma_7_green->drawString(g, member.name, right - 14, y + 3, mFont::RIGHT,
										  mFont::tahoma_7_grey);
		return 16;
	}
	mFont::tahoma_7_white->drawString(g, text(member.name, "(", here->clevel, ")"), right - 14, y,
									  mFont::RIGHT, mFont::tahoma_7_grey);
	paintHp(*here, g, right - 41, y + 12);
	return 18;
}

/** The party, at the right edge. A phone shows the others, and counts those who would lie under a button. */
void paintFoodEffect(mGraphics& g)
{
	// An open panel takes the place of the list, and a screen up to 128 pixels wide has no room
	// for it.
	if (vParty.isEmpty() || GameCanvas::w <= 128 || Panels::isOpen())
		return;
	int y = GameCanvas::isTouch && GameCanvas::isTouchControl ? Info::height + 45 : 5;
	if (GameCanvas::isTouchControlSmallScreen && Char::getMyChar()->vSkillFight.size() >= 5)
		y += 25;
	// The taller of the two heights that paintMember returns, so the room worked out below
	// suffices even if everyone is on this map.
	constexpr int row = 18, longName = 110;
	if (host::isPC())
		y = std::max(y, StatusHud::bottomOfHud(GameCanvas::w - longName, GameCanvas::w));
	// A copy, so that taking the own character out below leaves vParty as it is.
	std::vector<Ref<Party>> members = vParty.snapshot();
	if (!host::isPC())
		std::erase_if(members,
					  [](const auto& member) { return member->character.get() == Char::getMyChar(); });
	const int count = static_cast<int>(members.size());
	// If not all fit, one row is given up for the line that counts the rest. On a phone with the
	// target button at 200 and y = 60, the room is (201 - 60) / 18 = 7 rows: of nine members six
	// are shown, then "+3".
	const int room = ((host::isPC() ? GameCanvas::h : TouchLayout::targetButton.y + 1) - y) / row;
	const int shown = count <= room ? count : room - 1;
	for (int i = 0; i < shown; i++)
		y += paintMember(g, *members[i], y);
	if (shown < count)
		mFont::tahoma_7_white->drawString(g, text("+", count - shown), GameCanvas::w - 14, y, mFont::RIGHT,
										  mFont::tahoma_7_grey);
}

void paintSoftKeys(mGraphics& g) { instance->mScreen::paint(g); }

/** Texts may rise above the upper edge. */
void resetTranslate(mGraphics& g)
{
	// translate adds to what is already set, so the negative of the current values leads back to
	// zero. The clip begins 200 pixels higher and is 200 taller, so its lower edge still lies at
	// the height of the screen.
	g.translate(-g.getTranslateX(), -g.getTranslateY());
	g.setClip(0, -200, GameCanvas::w, GameCanvas::h + 200);
}

/** From here on in map pixels. */
void goToMap(mGraphics& g, const Glide::Camera& camera)
{
	// This also adds to the current translation, so callers must come with it reset. paintWorld
	// does that for each layer; paintSpeech relies on the reset that Screen::paint makes before
	// it.
	g.translate((TileMap::hasBareSides() ? -40 : 0) - view.x, -view.y);
	g.shift(camera.rest.x, camera.rest.y);
}

/** Whoever speaks behind notes or buttons is read first: those stay longer. */
void paintSpeech(mGraphics& g)
{
	if (Panels::isOpen() || MarroQuickHud::isOpen())
		return;
	const mGraphics::Kept kept(g);
	const Glide::Camera camera;
	goToMap(g, camera);
	host::labelMap(true);
	// paintFront has already painted these popups together with the other effects. They are
	// painted once more here, over the panels and controls that may have covered them.
	guardEach("paint speech", Effect2::vEffect2, [&](Effect2& each) {
		if (dynamic_cast<ChatPopup*>(&each))
			paintEffect(g, each);
	});
	host::labelMap(false);
}

/** What lies over the map, in screen pixels. */
const struct {
	const char* name;
	void (*paint)(mGraphics& g);
	bool isForCaptcha; // shows while the arrows of the captcha are asked for
} screenLayers[] = {
	{"paint the status", paintInfoBar, true},
	{"paint the left notes", StatusHud::paintDebugInfo, false},
	{"paint the party", paintFoodEffect, false},
	{"paint the small map", MiniMap::paintMiniMap, false},
	{"paint the skills", Shortcuts::paintSelectedSkill, false},
	{"paint the grinding button", Touch::paintFreeTreoButton, false},
	{"paint the panels", Panels::paint, true}, // one that is open has the keys
	{"paint the soft keys", paintSoftKeys, true},
	{"paint the touch controls", Touch::paintTouchControl, true},
	{"paint what is said", paintSpeech, false},
	{"paint the notices", Info::paint, true},
	{"paint the chat line", [](mGraphics& g) { ChatTextField::gI().paint(g); }, true},
	{"paint the own notices", InfoMe::paint, true},
	{"paint the quick buttons", MarroQuickHud::paint, true},
};

void paintWorld(mGraphics& g)
{
	// One camera for the whole pass, so that all layers are shifted by the same rest and do not
	// come apart.
	const Glide::Camera camera;
	guard("paint the background", [&] { Background::paintBGGameScr(g); });
	// On only while the map is painted. A return before the call that ends it would leave it on
	// for the interface too.
	host::labelMap(true);
	for (const auto& [name, paintLayer] : worldLayers) {
		// Whatever a layer does to translation or clip must not reach the next one, so each starts
		// again from zero and goes to the map by itself.
		const mGraphics::Kept kept(g);
		resetTranslate(g);
		goToMap(g, camera);
		guard(name, [&] { paintLayer(g); });
	}
	host::labelMap(false);
}

} // namespace

// Screen::advance calls this last, so painting finds the places already set. It needs a great
// skill on the own character, as that is read without a test.
void Screen::layOut()
{
	// Whoever has a great skill of this level cannot keep the interface hidden, as this turns it
	// on again at each call.
	if (Level150SkillEffectRenderer::isLevel150(Char::getMyChar()->greatSkill->templateId))
		hideInterface = false;
	if (GameCanvas::isTouch)
		Shortcuts::isPaintSelectSkill = true;
	StatusHud::loadInforBar();
	Shortcuts::placeSkillRow();
	StatusHud::placeLeftNotes();
}

void Screen::paint(mGraphics& g)
{
	// During a change of map nothing of the map or the interface is touched, only the loading
	// picture is drawn.
	if (OwnChar::ischangingMap)
		return ServerLine::paintLoading(g);
	paintWorld(g);
	resetTranslate(g);
	// Comes before the test for a hidden interface, so the arrow shows even then, and the
	// interface is painted over it.
	guard("point to the quest's NPC", [&] { paintArrowPointToNPC(g); });
	if (hideInterface && InFront::isFree(InFront::map)) // what has the keys shows
		return;
	const bool isCaptcha = Char::getMyChar()->isCaptcha;
	for (const auto& layer : screenLayers) {
		resetTranslate(g);
		// While a captcha is open, only the marked rows are painted: the small map and the party
		// vanish, the status and the notices stay.
		if (layer.isForCaptcha || !isCaptcha)
			guard(layer.name, [&] { layer.paint(g); });
	}
}

} // namespace vestarn::GameScr
