/*
 * Turns fingers, and on a PC some keys, into actions on the map, and paints the buttons for them.
 * updateKeyTouchControl() asks the buttons in a fixed order; each tells whether it took the tap,
 * and a tap that none took goes to doFocusbyTouch(). On the way they note the button under the
 * finger in mScreen::keyTouch, from which the painting functions choose the pressed look. Places
 * come from TouchLayout and Shortcuts, so what is painted and what is touched agree.
 */
#include "gamescreen/Touch.h"

#include <algorithm>
#include <utility>

#include "autoplay/ManualAuto.h"
#include "chars/Char.h"
#include "chars/CharFocus.h"
#include "chars/OwnChar.h"
#include "core/Text.h"
#include "data/mResources.h"
#include "front/ChatManager.h"
#include "front/ChatTextField.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Captcha.h"
#include "gamescreen/Combat.h"
#include "gamescreen/GamePad.h"
#include "gamescreen/Images.h"
#include "gamescreen/Screen.h"
#include "gamescreen/Shortcuts.h"
#include "gamescreen/StatusHud.h"
#include "gamescreen/TouchLayout.h"
#include "host/Device.h"
#include "panels/PanelState.h"
#include "shell/Canvas.h"
#include "shell/Card.h"
#include "shell/Image.h"
#include "shell/InFront.h"
#include "shell/Input.h"
#include "shell/Pale.h"
#include "shell/Sound.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"
#include "shell/mScreen.h"
#include "world/MiniMap.h"
#include "world/TileMap.h"

namespace vestarn::Touch {

using namespace GameScr;
using namespace Shortcuts;
using namespace TouchLayout;

namespace {

using GameCanvas::isClicked;
using GameCanvas::useUpClick;

/** What `mScreen::keyTouch` says of the button under the finger. */
enum Held { heldFire = 5, heldHp = 10, heldMp, heldTarget = 13, heldChat = 15 };

constexpr int button = 34;
constexpr int fireButtonSize = 54;
// A touch 19 pixels beside the centre still counts, as 19 * 19 = 361; one 20 beside it does not.
constexpr int roundButton = 362; // the square of a round button's radius

bool isInRoundButton(const Position& touch, int x, int y)
{
	const int dx = touch.x - x, dy = touch.y - y;
	return dx * dx + dy * dy < roundButton;
}

bool isInSquare(const Position& touch, int x, int y, int size)
{
	// Both edges belong to the square, so a size of 29 covers 30 pixels.
	return touch.x >= x && touch.x <= x + size && touch.y >= y && touch.y <= y + size;
}

Card square(int x, int y) { return {x, y, button, button}; }

/** Where the press began. */
Position firstTouch() { return {GameCanvas::pxLast, GameCanvas::pyLast}; }

/** The controls give way to whatever covers the map. */
bool isNotPaintTouchControl()
{
	// Death by itself hides the controls in the large layout only.
	const bool isDead = gI().isDead() && GameCanvas::isTouchControlLargeScreen;
	return !GameCanvas::isTouch || OwnChar::ischangingMap || isDead || !InFront::isSeen(InFront::map);
}

/** Not under a panel or the line that one types into. */
bool hasGrindingButton()
{
	// Asked by painting and by touching alike, so a button that is not shown takes no taps.
	return (host::isPC() || GameCanvas::isTouchControl) && InFront::isSeen(InFront::map) && !gI().isDead() &&
		   !gI().hideInterface;
}

// --- buttons: each tells whether it took the tap ---

bool touchMiniMap()
{
	using namespace TileMap;
	if (gI().hideInterface ||
		!Card{MiniMap::posMiniMapX, MiniMap::posMiniMapY, MiniMap::wMiniMap, MiniMap::hMiniMap}.isClicked())
		return false;
	doShowMap();
	return true;
}

void openChat()
{
	const auto screen = self(&gI());
	if (host::isPC())
		ChatTextField::gI().startChatPC(screen, mResources::PUBLICCHAT[0], true);
	else
		ChatTextField::gI().startChat(screen, mResources::PUBLICCHAT[0]);
}

bool touchChat()
{
	if (!square(chatButton.x, chatButton.y).isTouched())
		return false;
	// Noted while the finger still rests there; the chat opens only once the press has become a
	// click.
	mScreen::keyTouch = heldChat;
	if (!isClicked())
		return false;
	Sound::click();
	openChat();
	useUpClick();
	return true;
}

void holdArrow()
{
	// Needs a thumb on the screen, which steer() checks. Steering starts afresh at each call, so a
	// key does not stay held after the thumb has slid to another arrow.
	GameCanvas::stopSteering();
	for (const auto& [card, key] : arrows()) {
		if (!card.holds(GameCanvas::thumb->now))
			continue;
		GameCanvas::keyHold[key] = true;
		Combat::resetAuto();
		// Otherwise the walk to an earlier goal would go on against the arrow.
		Char::getMyChar()->currentMovePoint = nullptr; // by hand from here
	}
}

void steer()
{
	if (GameCanvas::thumb && !Char::getMyChar()->isCaptcha)
		isTouchKey ? holdArrow() : GamePad::update();
}

/** By another finger than the thumb: it means nothing else. */
bool touchArrows()
{
	return isTouchKey &&
		   std::ranges::any_of(arrows(), [](const auto& each) { return each.card.isClicked(); });
}

bool touchFire()
{
	const bool isTouched = Card{fireButton.x, fireButton.y, fireButtonSize, fireButtonSize}.isTouched();
	// Written at every call, also with false, so that lifting the finger or sliding off the button
	// ends the hold.
	GameCanvas::keyHold[GameCanvas::fireKey] = isTouched && GameCanvas::isPointerDown;
	if (!isTouched)
		return false;
	mScreen::keyTouch = heldFire;
	// The single press comes with the release, and only then does the button report the tap as
	// taken.
	if (GameCanvas::isPointerJustRelease)
		GameCanvas::keyPressedz[GameCanvas::fireKey] = true;
	return GameCanvas::isPointerJustRelease;
}

// A resting finger changes only the look of the button; act runs when the click is complete. The
// click is then cleared so that it serves one button.
bool touchButton(int x, int y, Held held, void (*act)())
{
	if (!square(x, y).isTouched())
		return false;
	mScreen::keyTouch = held;
	if (!isClicked())
		return false;
	act();
	Sound::click();
	GameCanvas::isPointerClick = false;
	return true;
}

void takeNextTarget() { focusNext(*Char::getMyChar()); }

bool touchPotionsAndTarget()
{
	if (!StatusHud::isPcLevelSmall())
		return false;
	// The dead cannot drink but may still choose a target. The first button that takes the tap
	// ends the search.
	const bool isPotion = !gI().isDead() && (touchButton(mpButton.x, mpButton.y, heldMp, Combat::doUseMP) ||
											 touchButton(hpButton.x, hpButton.y, heldHp, Combat::doUseHP));
	return isPotion ||
		   (!host::isPC() && touchButton(targetButton.x, targetButton.y, heldTarget, takeNextTarget));
}

/** They stand in a ring around the fire button of a phone, else in a row or a column. */
bool isOnSkillSlot(const Position& touch, int slot)
{
	const int x = skillRow.x + slotX[slot], y = slotY[slot];
	const bool isRing = !host::isPC() && GameCanvas::isTouchControl && !GameCanvas::isTouchControlSmallScreen;
	// The round areas are wider than the slots: about 19 pixels around a point 12 right of and 12
	// below the corner.
	return isRing ? isInRoundButton(touch, x + 12, y + 12) : isInSquare(touch, x, y, 29);
}

/** The slot under the finger, or -1. */
int skillSlotAt(const Position& touch)
{
	// slotX is empty until the slots are placed; then no slot is found. Where areas overlap, the
	// lower number wins.
	for (int i = 0; slotX && i < slotX.length(); i++)
		if (isOnSkillSlot(touch, i))
			return i;
	return -1;
}

void useOnScreenSkill(int slot)
{
	// An empty slot does nothing, yet touchSkills() has selected it and uses up the tap.
	if (const Ref<Skill> skill = onScreenSkill[slot])
		Combat::doUseSkill(skill, false, true);
}

bool touchSkills()
{
	// What counts is where the press began, not where the finger was lifted.
	const int slot = isClicked() ? skillSlotAt(firstTouch()) : -1;
	// With fewer than two skills the slots take no taps, and the tap may serve as a choice of
	// target.
	if (slot == -1 || Char::getMyChar()->vSkill.size() < 2)
		return false;
	gI().selectedIndexSkill = slot;
	useOnScreenSkill(slot);
	useUpClick();
	return true;
}

void useSkillKeys()
{
	// One row for each state of isChangMapKey, one column for each of the five slots. A longer
	// onScreenSkill would need more columns.
	constexpr int keys[2][5] = {{1, 2, 3, 4, 27}, {6, 7, 8, 9, 0}};
	if (!host::isPC())
		return;
	// Reading a key also clears it, so one press uses the skill once.
	for (int slot = 0; slot < onScreenSkill.length(); slot++)
		if (std::exchange(GameCanvas::keyPressedz[keys[GameCanvas::isChangMapKey][slot]], false))
			useOnScreenSkill(slot);
}

/** The new-message line that was tapped: 0 private, 1 party or clan; -1 none. */
int messageType()
{
	const Screen& screen = gI();
	for (int i = 0; i < screen.messageMarkers.length(); i++)
		if (const auto& marker = screen.messageMarkers[i];
			marker && Card{marker->x, marker->y, 100, 12}.isClicked())
			return i;
	return -1;
}

// --- painting ---

void paintArrowButton(mGraphics& g, int x, int y, int arrowX, int arrowY, int transform, int key)
{
	// The pressed face is laid over the plain one. It follows keyHold, which holdArrow() sets, and
	// not keyTouch.
	const auto face = [&](const Ref<Image>& ground, const Ref<Image>& arrow) {
		g.drawImage(ground, x, y);
		g.drawRegion(arrow, 0, 0, getImageWidth(arrow), getImageHeight(arrow), transform, x + arrowX,
					 y + arrowY, mGraphics::CENTRED);
	};
	face(Images::imgButton, Images::imgArrow);
	if (GameCanvas::keyHold[key])
		face(Images::imgButton2, Images::imgArrow2);
}

void paintButton(mGraphics& g, int x, int y, Held held)
{
	g.drawImage(Images::imgButton, x, y);
	if (mScreen::keyTouch == held)
		g.drawImage(Images::imgButton2, x, y);
}

void paintMovement(mGraphics& g)
{
	// A captcha brings up the arrows even where the player steers with the pad.
	if (isTouchKey || Char::getMyChar()->isCaptcha) {
		paintArrowButton(g, leftButton.x, leftButton.y, 15, 16, mGraphics::TRANS_MIRROR, 4);
		paintArrowButton(g, rightButton.x, rightButton.y, 17, 16, mGraphics::TRANS_NONE, 6);
		paintArrowButton(g, upButton.x, upButton.y, 17, 14, mGraphics::TRANS_MIRROR_ROT90, 2);
	} else {
		GamePad::paint(g);
	}
	if (Char::getMyChar()->ctaskId > 1) {
		// It needs a name: a temporary would be gone before the pictures below are drawn.
		const Pale pale(StatusHud::hidesMe(square(targetButton.x, targetButton.y)));
		paintButton(g, targetButton.x, targetButton.y, heldTarget);
		g.drawImage(Images::imgFocus, targetButton.x + 16, targetButton.y + 16, mGraphics::CENTRED);
	}
	const Pale pale(StatusHud::hidesMe({fireButton.x, fireButton.y, fireButtonSize, fireButtonSize}));
	g.drawImage(mScreen::keyTouch == heldFire ? Images::imgRight2 : Images::imgRight, fireButton.x,
				fireButton.y);
}

void paintPotion(mGraphics& g, int x, int y, Held held, const Ref<Image>& potion, int count, const char* key)
{
	const Pale pale(StatusHud::hidesMe(square(x, y)));
	paintButton(g, x, y, held);
	g.drawImage(potion, x + 17, y + 15, mGraphics::CENTRED);
	if (host::isPC()) {
		const mFont& font = *mFont::numberb_white;
		font.drawString(g, key, x + getImageWidth(Images::imgButton) / 2, hpButton.y - 1 - font.getHeight(),
						mFont::LEFT);
	}
	mFont::number_white->drawString(g, text(count), x + 30, y + 22, mFont::RIGHT);
}

void paintChatButton(mGraphics& g)
{
	if (ChatTextField::gI().isShow)
		return;
	g.drawImage(Images::imgChat, chatButton.x + 17, chatButton.y + 17, mGraphics::CENTRED);
	if (!host::isPC() || isNotPaintTouchControl())
		return;
	const mFont& font = *mFont::numberb_white;
	// The digit tells which row of keys useSkillKeys() reads at the moment.
	font.drawString(g, GameCanvas::isChangMapKey ? "1" : "0", chatButton.x + 17,
					chatButton.y - getImageHeight(Images::imgChat) / 2 - font.getHeight() + 16, mFont::LEFT);
}

void paintPlainGrindingButton(mGraphics& g, int x, int y)
{
	g.setColor(0x2A1707, 0.96f);
	// The circle is given by its corner and diameter, hence the 16 taken off to centre it on x and
	// y.
	g.fillCircle(x - 16, y - 16, 32);
	g.setColor(0xE8AE32);
	g.drawCircle(x - 16, y - 16, 32, 2);
	mFont::tahoma_7b_yellow->drawString(g, "TREO", x, y - 4, mFont::CENTER, mFont::tahoma_7_grey);
}

} // namespace

void updateKeyTouchControl()
{
	// Forgotten at every call, so a button looks pressed only as long as a finger is found on it.
	mScreen::keyTouch = -1;
	bool isUsed = touchMiniMap();
	steer(); // also while somebody speaks
	if (!InFront::isFree(InFront::map))
		return;
	// Ends the round at once: neither other buttons nor the skill keys are looked at after this
	// tap.
	if (touchGrindingButton())
		return;
	isUsed |= touchChat();
	// During a captcha fire and arrows are not asked, but potions, target and skills below still
	// are.
	if (Char::getMyChar()->isCaptcha) {
		if (!host::isPC()) // the keys serve there
			Captcha::updateTouch();
	} else {
		if (host::isPC() && isNotPaintTouchControl())
			return;
		isUsed |= !host::isPC() && (touchFire() || touchArrows());
	}
	// Unlike ||, |= calls the function even when isUsed is already true. So a button that acts has
	// to use up its click, or a later one could act on it as well.
	isUsed |= touchPotionsAndTarget();
	isUsed |= touchSkills();
	useSkillKeys();
	if (!isUsed)
		doFocusbyTouch();
}

bool touchGrindingButton()
{
	const Position middle = grindingButton();
	if (!hasGrindingButton() || !isClicked() || !isInRoundButton(firstTouch(), middle.x, middle.y))
		return false;
	Sound::click();
	FreeMobTreoAuto::toggle();
	useUpClick();
	return true;
}

void showCharList()
{
	// A long press on the target button opens the list, while a short tap there takes the next
	// target. On a PC the right soft key is held instead.
	const bool isHeld = host::isPC() ? GameCanvas::keyHold[GameCanvas::rightSoftKey]
									 : GameCanvas::isTouch && GameCanvas::isPointerDown &&
										   GameCanvas::isPointerClick &&
										   square(targetButton.x, targetButton.y).isTouched();
	if (isHeld && GameCanvas::isHoldPress())
		doShowCharInMap();
}

bool updateMobileChatButton()
{
	// 7 pixels more on each side than the button of 34, which makes 48 and is easier to hit.
	if (host::isPC() || !GameCanvas::isTouch || !InFront::isFree(InFront::map) ||
		!Card{chatButton.x - 7, chatButton.y - 7, 48, 48}.isClicked())
		return false;
	Sound::click();
	openChat();
	mScreen::keyTouch = -1;
	useUpClick();
	return true;
}

void doViewMessagebyTouch()
{
	const int type = messageType();
	if (type == -1)
		return;
	ChatManager& chat = ChatManager::gI();
	if (type == 0) {
		// With nobody waiting nothing opens, and the marker stays.
		if (chat.waitList.isEmpty())
			return;
		chat.switchToTab(chat.postWaitPerson());
	} else if (ChatManager::isMessagePt) {
		chat.currentTabIndex = 1;
	} else if (ChatManager::isMessageClan) {
		chat.currentTabIndex = 3;
	}
	openUIChatTab();
	// Only the marker that was tapped goes. If neither the party nor the clan flag is set, the
	// chat opens at the tab it was on.
	gI().messageMarkers[type].reset();
}

void paintTouchControl(mGraphics& g)
{
	if (!GameCanvas::isTouch || !GameCanvas::isTouchControl || !InFront::isSeen(InFront::map))
		return;
	paintChatButton(g);
	// On a PC the rest gives way to what covers the map; the chat button has been painted by then.
	if (host::isPC() && isNotPaintTouchControl())
		return;
	if (!host::isPC())
		paintMovement(g);
	if (!StatusHud::isPcLevelSmall() || gI().isDead()) // their key stands there
		return;
	const bool isOther = GameCanvas::isChangMapKey;
	paintPotion(g, hpButton.x, hpButton.y, heldHp, Images::imgHpp, hpPotion, isOther ? "-" : "6");
	paintPotion(g, mpButton.x, mpButton.y, heldMp, Images::imgMpp, mpPotion, isOther ? "+" : "7");
}

void paintFreeTreoButton(mGraphics& g)
{
	// Loaded once, with the zoom level of the first call. Only two sizes are asked for: zoom 3
	// takes x2.
	static const Ref<Image> icon =
		Image::createImage(text("MarroHud/treo_auto_icon_x", mGraphics::zoomLevel < 2 ? 1 : 2));
	if (!hasGrindingButton())
		return;
	const int x = grindingButton().x, y = grindingButton().y;
	const Pale pale(StatusHud::hidesMe({x - 16, y - 16, 32, 32}));
	if (!icon)
		return paintPlainGrindingButton(g, x, y);
	// A green ring, 1 pixel outside the icon, tells that the automatic fighting is on.
	if (FreeMobTreoAuto::isOn()) {
		g.setColor(0x7CFF69, 0.95f);
		g.drawCircle(x - getImageWidth(icon) / 2 - 1, y - getImageWidth(icon) / 2 - 1,
					 getImageWidth(icon) + 2, 1);
	}
	g.drawImage(icon, x, y, mGraphics::CENTRED);
}

} // namespace vestarn::Touch
