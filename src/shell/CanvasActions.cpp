/*
 * Turns the numbers of CanvasAction into deeds, both for commands and for boxes with an OK; a
 * number that is not in the list does nothing.
 */
#include "shell/CanvasActions.h"

#include "data/mResources.h"
#include "front/LanguageScr.h"
#include "shell/Canvas.h"
#include "shell/GameMidlet.h"

namespace vestarn::GameCanvas {

namespace {

void chooseArea()
{
	// This command goes into the question as it is, without the wrapper that closes the box, so it
	// must close it itself.
	endDlg();
	languageScr->switchToMe();
}

void perform(int action)
{
	switch (action) {
	case CanvasAction::closeDialog: return endDlg();
	case CanvasAction::chooseServer: return openServerChoice();
	case CanvasAction::endClient: return GameMidlet::exit();
	case CanvasAction::askBeforeLosingGuest:
		return startYesNoDlg(mResources::NEW_ACC_ARLET, make<Command>(mResources::COUNTINUE, chooseArea),
							 no());
	default: return;
	}
}

} // namespace

Ref<Command> command(const std::string& caption, int action)
{
	return make<Command>(caption, [action] { perform(action); });
}

void startOK(const std::string& info, int action, const Parameter&)
{
	startOK(info, [action] { perform(action); });
}

} // namespace vestarn::GameCanvas
