#include "shell/mScreen.h"

#include <algorithm>

#include "front/ChatPopup.h"
#include "front/ChatTextField.h"
#include "front/Dialog.h"
#include "front/Menu.h"
#include "shell/Canvas.h"
#include "shell/Input.h"
#include "shell/Paint.h"
#include "shell/Sound.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

using enum GameCanvas::LogicalKey;

enum SoftKey { leftKey, centreKey, rightKey }; // as `keyTouch` names them

/** The pointer is on the soft key's place on the bottom edge; a long caption makes that wider. */
bool touches(SoftKey key, const Ref<Command>& cmd)
{
	const int width = std::max(mScreen::cmdW, Paint::keyWidth(cmd->caption));
	const int gap = GameCanvas::w - width;
	const int x = key == leftKey ? 0 : key == centreKey ? gap / 2 : gap;
	if (!GameCanvas::isPointerHoldIn(x, GameCanvas::h - mScreen::cmdH - 5, width, mScreen::cmdH + 10))
		return false;
	if (GameCanvas::isPointerDown)
		mScreen::keyTouch = key;
	return true;
}

bool isClickedInDialog(const Dialog& dialog, const Ref<Command>& cmd)
{
	if (dialog.center && touches(centreKey, dialog.center) && cmd == dialog.center && GameCanvas::isClicked())
		return true;
	if (dialog.left && touches(leftKey, dialog.left) && cmd == dialog.left && GameCanvas::isClicked())
		return true;
	return dialog.right && touches(rightKey, dialog.right) &&
		   (cmd == dialog.right || cmd == ChatTextField::gI().right) && GameCanvas::isClicked();
}

bool isClickedOnScreen(const mScreen& screen, const Ref<Command>& cmd)
{
	if (cmd == screen.left && touches(leftKey, cmd))
		return GameCanvas::isClicked();
	if (cmd == screen.right && touches(rightKey, cmd))
		return GameCanvas::isClicked();
	return (cmd == screen.center || ChatPopup::currentMultilineChatPopup) && touches(centreKey, cmd) &&
		   GameCanvas::isClicked();
}

/** The logical key was pressed, or the command touched: uses either up. */
bool takes(int logicalKey, const Ref<Command>& command)
{
	if (!GameCanvas::keyPressedz[logicalKey] && !mScreen::getCmdPointerLast(command))
		return false;
	GameCanvas::keyPressedz[logicalKey] = false;
	GameCanvas::isPointerJustRelease = false;
	mScreen::keyTouch = -1;
	Sound::click();
	return true;
}

/** The screen may drop the command while it acts. */
void performIfAny(const Ref<Command> command)
{
	if (command)
		command->performAction();
}

} // namespace

void mScreen::switchToMe()
{
	GameCanvas::clearKeyPressed();
	GameCanvas::clearKeyHold();
	if (const Ref<mScreen> last = GameCanvas::currentScreen; last && last != this)
		last->unLoad();
	GameCanvas::currentScreen = self(this);
}

void mScreen::updateKey()
{
	const Ref<mScreen> current = GameCanvas::currentScreen;
	if (takes(fireKey, current->center))
		performIfAny(center);
	if (takes(leftSoftKey, current->left))
		performIfAny(ChatTextField::gI().isShow ? ChatTextField::gI().left : left);
	if (takes(rightSoftKey, current->right))
		performIfAny(ChatTextField::gI().isShow ? ChatTextField::gI().right : right);
}

void mScreen::paint(mGraphics& g)
{
	g.translate(-g.getTranslateX(), -g.getTranslateY());
	g.setClip(0, 0, GameCanvas::w, GameCanvas::h + 1);
	const auto& painter = *GameCanvas::paintz;
	const auto& chat = ChatTextField::gI();
	if (const auto& page = ChatPopup::currentMultilineChatPopup)
		painter.paintCmdBar(g, nullptr, page->cmdNextLine, nullptr);
	else if (chat.isShow && !GameCanvas::currentDialog)
		painter.paintCmdBar(g, chat.left, chat.center, chat.right);
	else if (!GameCanvas::currentDialog && !GameCanvas::menu->showMenu)
		painter.paintCmdBar(g, left, center, right);
}

void mScreen::showSoftKeys()
{
	const SoftKeys now = softKeys();
	const auto show = [](Ref<Command>& place, const Ref<Command>& key) {
		if (place && key && place->caption == key->caption)
			key->isFocus = place->isFocus;
		place = key;
	};
	show(left, now.left);
	show(center, now.center);
	show(right, now.right);
}

void mScreen::initPos() { cmdH = GameCanvas::isTouch ? 22 : 24; }

void mScreen::placeSoftKeys(const Ref<Command>& left, const Ref<Command>& center, const Ref<Command>& right)
{
	constexpr int leastWidth = 320;
	if (!GameCanvas::isTouch || GameCanvas::w < leastWidth)
		return;
	const struct {
		const Ref<Command>& key;
		int fromMiddle;
	} places[] = {{left, -160}, {center, -35}, {right, 88}};
	for (const auto& [key, fromMiddle] : places)
		if (key)
			key->setpos(GameCanvas::w / 2 + fromMiddle, GameCanvas::h - softKeyBar);
}

bool mScreen::getCmdPointerLast(const Ref<Command>& cmd)
{
	if (!cmd)
		return false;
	if (cmd->x != 0 && cmd->y != 0)
		return cmd->input();
	if (GameCanvas::currentDialog)
		return isClickedInDialog(*GameCanvas::currentDialog, cmd);
	return isClickedOnScreen(*GameCanvas::currentScreen, cmd);
}

} // namespace vestarn
