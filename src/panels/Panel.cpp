/*
 * Keeps the stack of open windows and passes the game's steps to it. The list lives in the game
 * screen, and its last element is the top panel: updating, advancing and painting run through the
 * whole list, while keys and letters go to the top one alone. add() makes sure the game screen is
 * in front before it appends a panel, and close() takes one out and tidies up the input.
 */
#include "panels/Panel.h"

#include <algorithm>

#include "core/Guard.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "front/TField.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Screen.h"
#include "handler/CharacterRecords.h"
#include "shell/Canvas.h"
#include "shell/Dialogs.h"
#include "shell/InFront.h"
#include "shell/Input.h"
#include "shell/Presses.h"
#include "shell/mGraphics.h"
#include "shell/mScreen.h"

namespace vestarn {

void Panel::close()
{
	// Holds a reference for the rest of the call, since taking the panel out of the list may drop
	// the last other one.
	const Ref<Panel> me = self(this);
	// Closing a panel that is no longer listed does nothing, so closed() does not run a second
	// time.
	if (!Panels::all().contains(this))
		return;
	GameScr::gI().panels.removeElement(this);
	guard("close a panel", [&] { closed(); });
	if (!Dialogs::isRead())
		Presses::forget(); // the second click of a double one is for no panel below
	if (!Panels::isOpen())
		GameScr::gI().center = nullptr; // the fire key strikes again
}

Ref<Command> Panel::closeKey() { return make<Command>(mResources::CLOSE, this, &Panel::close); }

namespace Panels {

namespace {

using namespace GameCanvas;

Ref<TField> topField()
{
	const Ref<Panel> panel = top();
	return panel ? panel->field() : nullptr;
}

/** While somebody types, letters are no keys; up and down lead out of the field. */
bool leaveFieldOrType(const Ref<TField>& field)
{
	if (!field || !field->isFocused())
		return false;
	// Still answers true, so the arrow that leaves the field does not also move the panel's cursor
	// in the same step.
	if (keyPressedz[upArrow] || keyPressedz[downArrow])
		field->setFocus(false);
	return true;
}

} // namespace

const MyVector<Ref<Panel>>& all()
{
	static const MyVector<Ref<Panel>> none;
	// Before there is a game screen, callers get an empty list and need no check of their own.
	return GameScr::instance ? GameScr::instance->panels : none;
}

Ref<Panel> top() { return all().elementAt(all().size() - 1); }

void add(const Ref<Panel>& panel)
{
	if (InFront::isOpen(InFront::screen)) { // nothing opens unseen
		if (!hasOwnCharacter())
			return; // there is no game yet to open it in
		GameScr::gI().switchToMe();
	}
	if (!panel->isShared()) // else the player goes on with the menu
		GameCanvas::menu->showMenu = false;
	GameScr::gI().panels.addElement(panel);
	forgetPresses();
}

void closeOwn()
{
	// Goes through a snapshot, because close() removes elements from the list itself. The top
	// panel closes first.
	for (const auto& panel : std::views::reverse(all().snapshot()))
		if (!panel->isShared())
			panel->close();
}

bool hold(const Ref<Item>& item)
{
	return std::ranges::any_of(all(), [&](const auto& panel) { return panel->slots().has(item); });
}

void update()
{
	guardEach("update a panel", all(), [](Panel& panel) { panel.update(); });
	// Only the top panel's field is updated, and only while no other layer lies in front of the
	// panels.
	if (const Ref<TField> field = topField(); field && InFront::top() == InFront::panel)
		field->update();
}

void updateKeys()
{
	if (const Ref<Panel> panel = top(); panel && !leaveFieldOrType(panel->field()))
		panel->updateKeys();
}

void keyPress(int keyCode)
{
	if (const Ref<TField> field = topField(); field && field->isFocused())
		field->keyPressed(keyCode);
}

void advance()
{
	guardEach("advance a panel", all(), [](Panel& panel) { panel.advance(); });
}

void paint(mGraphics& g)
{
	guardEach("paint a panel", all(), [&](const Panel& panel) {
		const mGraphics::Kept kept(g);
		panel.paint(g);
		if (const Ref<TField> field = panel.field())
			field->paint(g);
	});
}

Card popup(int w, int h, bool isWide)
{
	if (isWide && !isNarrow())
		w = 310;
	// On a screen and view 240 high, a popup of 200 starts at 120 - 100 - 10 = 10.
	const int y = GameScr::view.h / 2 - h / 2 - (GameCanvas::h <= 250 ? 10 : 0);
	// Upper limit for the top edge. At exactly 208, a popup of 200 would start at -6 and is moved
	// down to 10; lower screens let it reach up to -10.
	const int highest = GameCanvas::h > 208 ? 0 : GameCanvas::h == 208 ? 10 : -10;
	return {GameScr::view.w / 2 - w / 2, std::max(y, highest), w, h};
}

Card onWholePhone()
{
	constexpr int notices = 21, keys = 32, side = 6, least = 150;
	const int width = std::max(175, GameCanvas::w - 2 * side);
	// A phone of 240 by 320 gives 228 by 267 at x = 6. The least sizes win on small screens, even
	// if the panel then reaches into the space for the keys.
	return {(GameCanvas::w - width) / 2, notices, width, std::max(least, GameCanvas::h - notices - keys)};
}

bool isNarrow() { return isTouchControlSmallScreen; }

} // namespace Panels
} // namespace vestarn
