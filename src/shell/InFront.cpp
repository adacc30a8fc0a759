/*
 * Answers what lies in front by walking one table from front to back and taking the first row that
 * is open. A row's softKeys() is called only after its isOpen() has said yes, which is why the
 * dialog's row can use its pointer unchecked.
 */
#include "shell/InFront.h"

#include <algorithm>

#include "chars/Char.h"
#include "front/ChatPopup.h"
#include "front/ChatTextField.h"
#include "front/Dialog.h"
#include "front/Menu.h"
#include "panels/Panel.h"
#include "shell/Canvas.h"
#include "shell/mScreen.h"

namespace vestarn::InFront {

namespace {

/** Who lies dead is asked for the way on first. */
bool speaksToTheLiving()
{
	return ChatPopup::currentMultilineChatPopup && !(Char::myChar && Char::myChar->isDying());
}

// The rows run opposite to Layer and must match it, since isSeen() and isFree() compare the enum's
// values.
const struct Row {
	Layer layer;
	bool (*isOpen)();
	SoftKeys (*softKeys)();
} layers[] = {
	{dialog, [] { return bool(GameCanvas::currentDialog); },
	 [] { return GameCanvas::currentDialog->softKeys(); }},
	{menu, [] { return GameCanvas::menu->showMenu; }, [] { return SoftKeys{}; }},
	{screen, [] { return GameCanvas::currentScreen && !GameCanvas::currentScreen->isStage(); },
	 [] { return GameCanvas::currentScreen->softKeys(); }},
	{wait, [] { return InfoDlg::isLock; }, [] { return SoftKeys{}; }},
	{chatLine, [] { return ChatTextField::gI().isShow; }, [] { return ChatTextField::gI().softKeys(); }},
	{panel, Panels::isOpen, [] { return GameCanvas::currentScreen->softKeys(); }},
	{speech, speaksToTheLiving, [] { return ChatPopup::currentMultilineChatPopup->softKeys(); }},
	{map, [] { return true; },
	 [] { return GameCanvas::currentScreen ? GameCanvas::currentScreen->softKeys() : SoftKeys{}; }},
};

const auto& first()
{
	// The row of the map is open at all times, so the search finds one.
	return *std::ranges::find_if(layers, [](const auto& each) { return each.isOpen(); });
}

const auto& firstSeen()
{
	// While only a wait lies over the map, top() is wait but this gives map: the keys are held,
	// yet the map is seen and its soft keys stay.
	return *std::ranges::find_if(layers,
								 [](const auto& each) { return each.layer != wait && each.isOpen(); });
}

} // namespace

Layer top() { return first().layer; }
bool isOpen(Layer layer) { return std::ranges::find(layers, layer, &Row::layer)->isOpen(); }
bool isSeen(Layer layer) { return firstSeen().layer <= layer; }
SoftKeys softKeys() { return firstSeen().softKeys(); }

} // namespace vestarn::InFront
