/*
 * Shows an NPC, either as one picture or put together from head, legs and body, with its name and
 * a mark for the player's quest. The mark lives in effects->news: update fills it when it is
 * empty, advance moves its frame on, paintQuestMark draws it, and clearEffTask empties it so that
 * update can choose again. An NPC whose cTypePk is not 0 is painted and stepped by Char instead.
 */
#include "world/Npc.h"

#include <algorithm>

#include "chars/CharEffects.h"
#include "chars/CharInfo.h"
#include "chars/CharParts.h"
#include "core/Text.h"
#include "data/PaintRecords.h"
#include "data/WorldRecords.h"
#include "gamescreen/Camera.h"
#include "gamescreen/StatusHud.h"
#include "gamescreen/World.h"
#include "panels/PanelState.h"
#include "panels/QuestTargets.h"
#include "shell/Canvas.h"
#include "shell/SmallImage.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"
#include "world/TileMap.h"

namespace vestarn {

namespace {

constexpr int questWaits = 57, questEnds = 62; // effects

/** The head of the player's school, or -1 without one. */
int schoolHead(const Char& c)
{
	const int element = c.nClass ? c.getSys() : 0;
	// The heads follow one another in Npc::Id, so their order there matters: element 2 gives
	// CHU_NHIEM_THUY.
	return element == 0 ? -1 : Npc::CHU_NHIEM_HOA + element - 1;
}

bool isAtLastStep(const Task& task) { return task.index + 1 == task.subNames.length(); }

/** The mark over an NPC for the player's quest, 0 for none. */
int questMark(const NpcTemplate& npc)
{
	const Char& me = *Char::getMyChar();
	const bool isLastStep = me.taskMaint && isAtLastStep(*me.taskMaint);
	// For these two quests the head of the player's own school counts, not the usual target. A
	// player without a school falls through to the usual target.
	const bool isOfSchool = (me.ctaskId == 9 || me.ctaskId == 10) && schoolHead(me) >= 0;
	if (isOfSchool) {
		// The head stays unmarked while a quest is under way, until its last step.
		if (npc.npcTemplateId != schoolHead(me) || (me.taskMaint && !isLastStep))
			return 0;
	} else if (npc.npcTemplateId != static_cast<std::int8_t>(QuestTargets::getTaskNpcId()))
		return 0;
	return isLastStep ? questEnds : questWaits;
}

/** The NPCs that are one picture; 0 for all others. */
int singlePicture(int templateId)
{
	switch (templateId) {
	case Npc::KHU_VUC: return 1060;
	case Npc::TRU_CO_QUAN: return 1224;
	case 31: return 1291;
	default: return 0;
	}
}

} // namespace

Npc::Npc(int npcId, int status, int cx, int cy, int templateId)
	: template_(GameScr::entry(arrNpcTemplate, templateId)), npcId(npcId)
{
	this->cx = cx;
	this->cy = cy;
	statusMe = template_ ? status : int{A_HIDE};
}

void Npc::update()
{
	// A mark already there is not replaced, even if the quest has moved on; news has to be emptied
	// first, as clearEffTask does.
	if (!effects->news.effect && template_)
		if (const int mark = questMark(*template_))
			effects->news = {.effect = GameScr::entry(GameScr::effectPaints, mark), .frame = 0};
	Char::update();
}

bool Npc::hasQuestMark() const { return template_ && questMark(*template_) != 0; }

void Npc::paint(mGraphics& g)
{
	if (!isPaint() || statusMe == A_HIDE)
		return;
	if (cTypePk != 0)
		return Char::paint(g);
	if (!template_)
		return;
	const bool hasFocus = Char::getMyChar()->npcFocus == this;
	// These return early: they get neither name nor quest mark, just the arrow when in focus.
	if (const int picture = singlePicture(template_->npcTemplateId)) {
		if (hasFocus)
			SmallImage::drawSmallImage(g, GameScr::focusArrow, cx, cy - ch - 1, 0, mGraphics::ON_FEET);
		SmallImage::drawSmallImage(g, picture, cx, cy, 0, mGraphics::ON_FEET);
		if (template_->npcTemplateId == KHU_VUC)
			mFont::tahoma_7_white->drawString(g, text(TileMap::zoneID), cx + 1,
											  cy - mFont::tahoma_7->getHeight() - 14, mFont::CENTER);
		return;
	}
	const DefaultParts usual = defaultParts(cgender);
	// A negative id means the NPC has no such part. The usual part for its gender is handed over
	// as the substitute.
	const auto paintOwn = [&](int id, int usualId, BodyPart kind) {
		if (id >= 0)
			paintPart(g, getSafeCharacterPart(id, usualId), kind, cf, cx, cy, cdir);
	};
	paintOwn(template_->headId, usual.head, BodyPart::head);
	paintOwn(template_->legId, usual.legs, BodyPart::legs);
	paintOwn(template_->bodyId, usual.body, BodyPart::body);
	paintQuestMark(g);
	paintLabel(g, hasFocus);
}

void Npc::paintQuestMark(mGraphics& g) const
{
	const auto& [effect, frame, shown] = effects->news;
	// clearEffTask leaves frame -1, which has no entry, so nothing is drawn.
	if (!effect || !effect->arrEfInfo.has(frame))
		return;
	const EffectInfoPaint& mark = effect->arrEfInfo[frame];
	constexpr int half = 8;
	// The HUD is asked in screen coordinates, hence the view is taken off here and added again
	// below. With icons down to 30 and view.y 100, a mark meant for 120 moves down to 30 + 8 + 100
	// = 138.
	const int x = cx + mark.dx, left = x - half - GameScr::view.x;
	const int seen =
		StatusHud::bottomOfHud(left, left + 2 * half) + half + GameScr::view.y; // below the icons
	SmallImage::drawSmallImage(g, mark.idImg, x, std::max(cy + mark.dy, seen), 0, mGraphics::CENTRED);
}

void Npc::paintLabel(mGraphics& g, bool hasFocus) const
{
	// Without focus the template id follows the name, as in "name[13]". With focus the label sits
	// four pixels higher to leave room for the arrow.
	const std::string label =
		hasFocus ? template_->name : text(template_->name, "[", template_->npcTemplateId, "]");
	mFont::tahoma_7_yellow->drawString(g, label, cx,
									   cy - ch - mFont::tahoma_7->getHeight() - (hasFocus ? 7 : 3),
									   mFont::CENTER, mFont::tahoma_7_grey);
	if (hasFocus)
		SmallImage::drawSmallImage(g, GameScr::focusArrow, cx, cy - ch - 2, 0, mGraphics::ON_FEET);
}

void Npc::advance()
{
	if (cTypePk != 0)
		return Char::advance();
	auto& [effect, frame, shown] = effects->news;
	const bool isMarked = isPaint() && statusMe != A_HIDE && effect && effect->arrEfInfo;
	// The frame moves on even ticks, and only while the NPC can be seen; after the last entry it
	// returns to 0.
	if (isMarked && GameCanvas::gameTick % 2 == 0 && ++frame >= effect->arrEfInfo.length())
		frame = 0;
}

void Npc::hide()
{
	chatPopup = nullptr;
	statusMe = A_HIDE;
}

void Npc::clearEffTask()
{
	// Places in the list can be empty. Frame -1 goes with having no effect; update sets 0 along
	// with a new one.
	for (const Ref<Npc>& npc : GameScr::vNpc)
		if (npc) {
			npc->effects->news.effect = nullptr;
			npc->effects->news.frame = -1;
		}
}

} // namespace vestarn
