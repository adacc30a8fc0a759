/*
 * Turns keys into actions, step by step, in `updateKey`. An open panel takes the keys for itself;
 * otherwise touch, soft keys, typed characters, potions and movement get their turn in that order.
 * Presses are used up by whoever takes them or cleared at the end, while held keys go on acting in
 * the next step. The character's `statusMe` selects the function that moves it. The early returns
 * decide who may still see a press, so the order of the calls matters.
 */
#include <algorithm>
#include <string_view>
#include <utility>

#include "chars/Char.h"
#include "chars/OwnChar.h"
#include "data/mResources.h"
#include "features/QuickHud.h"
#include "front/ChatTextField.h"
#include "front/TField.h"
#include "gamescreen/Captcha.h"
#include "gamescreen/Combat.h"
#include "gamescreen/Screen.h"
#include "gamescreen/Shortcuts.h"
#include "gamescreen/Touch.h"
#include "host/Device.h"
#include "panels/AlertPanel.h"
#include "panels/Panel.h"
#include "shell/Canvas.h"
#include "shell/InFront.h"
#include "shell/Input.h"
#include "shell/Sound.h"

namespace vestarn::GameScr {

namespace {

using GameCanvas::keyHold;
using GameCanvas::keyPressedz;
using enum GameCanvas::LogicalKey;

void clearKeys()
{
	GameCanvas::clearKeyHold();
	GameCanvas::clearKeyPressed();
}

/** Pressed since it was last asked for. */
bool takes(int key) { return std::exchange(keyPressedz[key], false); }

bool takeFire()
{
	const bool isFired = keyPressedz[fireKey] || keyPressedz[spaceKey];
	// Both are cleared, so fire and space pressed together make one shot.
	if (isFired)
		keyPressedz[fireKey] = keyPressedz[spaceKey] = false;
	return isFired;
}

bool holdsUp() { return keyHold[Key::NUM2] || keyHold[upArrow]; }
bool holdsLeft() { return keyHold[Key::NUM4] || keyHold[leftArrow]; }
bool holdsRight() { return keyHold[Key::NUM6] || keyHold[rightArrow]; }
bool holdsUpLeft() { return keyHold[Key::NUM1]; }
bool holdsUpRight() { return keyHold[Key::NUM3]; }

// --- walking, by what the character does ---

bool isBound(const Char& me) { return me.isFastened() || Combat::staysPut() || me.isBlinking; }

/** Up, and up to a side, start a jump. Keeps the speed of a run when it goes straight up. */
bool startJump(Char& me, bool keepsSpeed)
{
	// Straight up wins over the keys for up and to a side.
	const int side = holdsUp() ? 0 : holdsUpLeft() ? -1 : holdsUpRight() ? 1 : 0;
	if (!holdsUp() && side == 0)
		return false;
	if (side != 0)
		me.cdir = side;
	// A running character jumps even when it is bound. A standing one then stays, but the caller
	// still gets true and does not let it run.
	if (!isBound(me) || keepsSpeed)
		setCharJump(side == 0 && keepsSpeed ? me.cvx : side * 4);
	return true;
}

/** To a side: turns first, then goes at that speed. False when it only turned. */
bool turnOrGo(Char& me, int side, int speed)
{
	if (me.cdir != side) {
		me.cdir = side;
		return false;
	}
	me.cvx = side * speed;
	return true;
}

void steer(Char& me, bool isLeft, bool isRight, int speed)
{
	// Left wins when both sides are held.
	if (isLeft)
		turnOrGo(me, -1, speed);
	else if (isRight)
		turnOrGo(me, 1, speed);
}

void startRunning(Char& me, int side)
{
	if (me.cdir != side)
		me.cdir = side;
	else if (!isBound(me) && turnOrGo(me, side, me.getSpeed()))
		me.statusMe = Char::A_RUN;
}

void stand(Char& me)
{
	if (takeFire())
		Combat::doFire(false);
	else if (startJump(me, false))
		return;
	else if (holdsLeft())
		startRunning(me, -1);
	else if (holdsRight())
		startRunning(me, 1);
}

void run(Char& me)
{
	if (takeFire())
		Combat::doFire(false);
	else if (!startJump(me, true))
		steer(me, holdsLeft(), holdsRight(), me.getSpeed());
}

void jump(Char& me)
{
	if (takeFire())
		return Combat::doFire(false);
	steer(me, holdsLeft() || holdsUpLeft(), holdsRight() || holdsUpRight(), me.getSpeed());
	const bool isAgain = holdsUp() || holdsUpLeft() || holdsUpRight();
	// One second jump for each jump, and not before the rise has slowed to -3; negative is
	// upwards. Since the keys are tested as held, keeping up pressed is enough to get it.
	if (isAgain && !me.hasJumpedAgain && me.cvy >= -3) {
		me.hasJumpedAgain = true;
		me.cvy = -7;
	}
}

void fall(Char& me)
{
	if (takeFire())
		Combat::doFire(false);
	// Fire has been taken by now. Clearing the other presses means that `changeSkill`, later in
	// the same step, finds none.
	if (keyPressedz[2] || keyHold[upArrow])
		GameCanvas::clearKeyPressed();
	steer(me, holdsLeft(), holdsRight(), me.getSpeed());
}

bool jumpOutOfWater(Char& me)
{
	// Only straight up leaves the water, not the keys for up and to a side.
	if (!holdsUp())
		return false;
	me.cvy = Char::jumpSpeed;
	me.statusMe = Char::A_JUMP;
	me.hasJumpedAgain = false;
	return true;
}

void walkOnWater(Char& me)
{
	if (takeFire())
		Combat::doFire(false);
	else if (!jumpOutOfWater(me))
		steer(me, holdsLeft(), holdsRight(), 5);
}

void dive(Char& me)
{
	if (takeFire())
		Combat::doFire(false);
	else
		jumpOutOfWater(me);
}

void strike(Char& me)
{
	// A press of the fire key during a blow is dropped, so it does not start another one
	// afterwards.
	keyPressedz[fireKey] = false;
	steer(me, holdsLeft(), holdsRight(), me.cspeed - 2);
}

void moveByKeys(Char& me)
{
	// In any other state the keys do not move the character.
	switch (me.statusMe) {
	case Char::A_STAND: return stand(me);
	case Char::A_RUN: return run(me);
	case Char::A_JUMP: return jump(me);
	case Char::A_FALL: return fall(me);
	case Char::A_WATERRUN: return walkOnWater(me);
	case Char::A_WATERDOWN: return dive(me);
	case Char::A_ATTK: return strike(me);
	}
}

// --- soft keys and the chat line ---

bool isWriting() { return InFront::top() == InFront::chatLine; }

/** True when a line was sent, or the chat closed, and the step ends. */
bool updateSoftKeys(const Screen& screen)
{
	// Asked before `act()`, which may close the chat line.
	const bool isChatting = isWriting();
	// While speech is in front, space is passed on as the fire key, before the soft keys look at
	// it.
	if (InFront::top() == InFront::speech && takes(spaceKey))
		keyPressedz[fireKey] = true;
	if (!SoftKeys::now().act() || !isChatting || !host::isPC())
		return false;
	clearKeys();
	return true;
}

// --- potions, skills, typed characters ---

void drinkPotions()
{
	const bool isOther = GameCanvas::isChangMapKey;
	const struct {
		int key;
		void (*drink)();
	} potions[] = {{host::isPC() ? (isOther ? 30 : 6) : starKey, Combat::doUseHP},
				   {host::isPC() ? (isOther ? 31 : 7) : hashKey, Combat::doUseMP}};
	for (const auto& [key, drink] : potions)
		if (takes(key)) {
			Sound::click();
			drink();
		}
}

void changeSkill()
{
	if (host::isPC()) {
		if (keyPressedz[GameCanvas::isChangMapKey ? 2 : skillKey])
			Shortcuts::doChangeSkill();
	} else if (keyPressedz[8] && GameCanvas::keyAsciiPress != '8') {
		keyPressedz[8] = false;
		Shortcuts::doChangeSkill();
	}
}

void useKeySkill(int slot)
{
	if (const Ref<Skill> skill = Shortcuts::keySkill[slot]; skill && !OwnChar::isLockKey())
		Combat::doUseSkill(skill, true, true);
}

void takeTypedOnPc(Screen& screen, int typed)
{
	if (typed != (GameCanvas::isChangMapKey ? '1' : '0'))
		return;
	Sound::click();
	ChatTextField::gI().startChatPC(self(&screen), mResources::PUBLICCHAT[0], true);
}

void takeTypedOnPhone(Screen& screen, int typed)
{
	const std::string_view slots = TField::isQwerty ? "qwe" : "789";
	// The position in the row is the slot: "w" on a full keyboard gives 1, and "9" gives 2 where
	// the number pad moves.
	const std::size_t slot = slots.find(static_cast<char>(typed));
	const bool movesByNumbers = GameCanvas::isMoveNumberPad;
	// Otherwise a typed character begins a chat line with itself. Where numbers move the
	// character, only "0" opens the line, and it opens empty.
	if (slot != std::string_view::npos && (TField::isQwerty || movesByNumbers))
		useKeySkill(static_cast<int>(slot));
	else if (TField::isQwerty || !movesByNumbers)
		ChatTextField::gI().startChat(typed, self(&screen), mResources::PUBLICCHAT[0]);
	else if (typed == '0')
		ChatTextField::gI().startChat(self(&screen), mResources::PUBLICCHAT[0]);
}

void takeTyped(Screen& screen)
{
	// Taken out at once, so that one typed character acts once.
	const int typed = std::exchange(GameCanvas::keyAsciiPress, 0);
	if (typed == 0)
		return;
	if (host::isPC())
		takeTypedOnPc(screen, typed);
	else
		takeTypedOnPhone(screen, typed);
}

void updateTouch()
{
	// A touch on a soft key must not also reach the map.
	if (isWriting() || SoftKeys::now().isTouched())
		return;
	Touch::doViewMessagebyTouch();
	Touch::updateKeyTouchControl();
}

/** Nobody has asked for words: whoever fights by itself goes on. */
bool isOnlyTold()
{
	return std::ranges::all_of(Panels::all(),
							   [](const Ref<Panel>& panel) { return bool(panel.as<AlertPanel>()); });
}

/** Any key ends the walk to a place that was tapped. */
void endTappedWalk(Char& me)
{
	// Has to come before potions and movement, which use up presses.
	if (me.currentMovePoint && std::ranges::find(keyPressedz, true) != keyPressedz.end())
		me.currentMovePoint = nullptr;
}

} // namespace

void setCharJump(int cvx)
{
	Char& me = *Char::getMyChar();
	me.cvy = Char::jumpSpeed;
	me.cvx = cvx;
	me.statusMe = Char::A_JUMP;
	// Makes the second jump available again.
	me.hasJumpedAgain = false;
}

void Screen::keyPress(int keyCode)
{
	if (InFront::top() == InFront::panel)
		Panels::keyPress(keyCode);
	if (isWriting()) {
		ChatTextField::gI().keyPressed(keyCode);
		GameCanvas::keyAsciiPress = 0; // it is written, and means nothing else
	}
}

void Screen::updateKey()
{
	// The first that takes the input ends the step, and those after it are not asked.
	if (Touch::updateMobileChatButton() || MarroQuickHud::updateInput() || InFront::top() == InFront::wait)
		return;
	if (Panels::isOpen()) {
		if (isOnlyTold())
			Combat::checkAuto();
		updateSoftKeys(*this);
		if (isWriting())
			keyPressedz.fill(false); // they write: only the pointer serves the panel
		Panels::updateKeys();
		// Held keys are cleared too, so the character does not walk on behind a panel.
		return clearKeys();
	}
	updateTouch();
	Combat::checkAuto();
	Touch::showCharList();
	if (updateSoftKeys(*this))
		return;

	const Ref<Char> me = Char::getMyChar();
	endTappedWalk(*me);
	if (isWriting())
		return GameCanvas::clearKeyPressed();
	if (!InFront::isFree(InFront::speech))
		return;
	takeTyped(*this); // who lies dead may write
	if (OwnChar::isLockKey())
		return;
	drinkPotions();
	// Returns without clearing the presses, so they are still there when the skill has ended.
	if (me->skillPaint)
		return;
	// The captcha takes the keys in place of movement.
	if (me->isCaptcha)
		Captcha::updateKeys();
	else
		moveByKeys(*me);
	changeSkill();
	GameCanvas::clearKeyPressed();
}

} // namespace vestarn::GameScr
