/*
 * Decides which dialog the player sees. open shows one at once if the front is free and queues it
 * otherwise; update brings the next forward when the front is empty, and the box about the line
 * after the queue. The dialog being answered counts as free, so what its answer opens takes its
 * place.
 */
#include "shell/Dialogs.h"

#include <algorithm>
#include <utility>

#include "front/Dialog.h"
#include "shell/Canvas.h"
#include "shell/Input.h"
#include "shell/Presses.h"

namespace vestarn::Dialogs {

using namespace GameCanvas;

namespace {

constexpr int most = 10; // a flood ends

MyVector<Ref<Dialog>> unread; // behind `currentDialog`
Ref<MsgDlg> lineBox;          // behind all of them
// Set while an answer runs. Being weak, it does not keep a closed dialog alive.
Weak<Dialog> answered;

bool isInFront(const Ref<Dialog>& dialog) { return dialog && currentDialog == dialog; }

/** Nobody reads what is open. */
bool isFrontFree() { return !currentDialog || isInFront(lineBox) || isInFront(answered.get()); }

/** Whatever was pressed for it is for nobody behind it. */
void closeFront()
{
	currentDialog = nullptr;
	forgetPresses();
}

void bringForward(const Ref<Dialog>& dialog)
{
	closeFront();
	currentDialog = dialog;
	dialog->comesForward();
}

bool saysTheSame(const Dialog& one, const Dialog& other) { return std::ranges::equal(one.info, other.info); }

bool isKnown(const Dialog& dialog)
{
	return saysTheSame(*currentDialog, dialog) ||
		   std::ranges::any_of(unread, [&](const auto& each) { return saysTheSame(*each, dialog); });
}

/** About the game, not about the line. */
bool isNotice(const Ref<Dialog>& dialog) { return dialog && dialog != lineBox && dialog->isNotice(); }

} // namespace

void open(const Ref<Dialog>& dialog)
{
	if (isFrontFree())
		bringForward(dialog);
	else if (!isKnown(*dialog) && unread.size() < most - 1)
		unread.addElement(dialog);
}

bool isRead() { return currentDialog && !isInFront(answered.get()); }

void answer(const std::function<void()>& act)
{
	answered = currentDialog;
	act();
	answered = nullptr;
}

void askFirst(const std::function<void()>& ask)
{
	const Ref<Dialog> before = currentDialog;
	answer(ask);
	// If nothing was opened, the one in front is still the same and is not queued a second time.
	// The box about the line needs no place here, as update brings it back by itself.
	if (before && before != lineBox && !saysTheSame(*before, *currentDialog))
		unread.insertElementAt(before, 0);
}

void openBehind(const Ref<MsgDlg>& box)
{
	// Asked before lineBox changes: the old box in front counts as free, but would no longer be
	// recognised afterwards.
	const bool shows = isFrontFree();
	lineBox = box;
	if (shows)
		bringForward(box);
}

bool isWaiting() { return lineBox && lineBox->isWait; }

void endWait()
{
	if (!isWaiting())
		return;
	const bool shows = isInFront(lineBox);
	lineBox = nullptr;
	if (shows)
		closeFront();
}

void update()
{
	answered = nullptr; // its key may have failed
	if (lineBox && lineBox->timeShow > 0 && --lineBox->timeShow == 0)
		endWait();
	if (currentDialog)
		return;
	if (const Ref<Dialog> next = unread.elementAt(0)) {
		unread.removeElementAt(0);
		if (!Presses::isBusy())
			next->isOfOthers = false; // who has answered one reads
		bringForward(next);
	} else if (lineBox) {
		bringForward(lineBox);
	}
}

void endQuestions()
{
	endWait();
	MyVector<Ref<Dialog>> notices;
	for (const auto& each : std::exchange(unread, {}))
		if (isNotice(each))
			notices.addElement(each);
	// The kept notices must be back in the queue before update below, which shows the first of
	// them at once.
	unread = notices;
	// A box about the line that does not wait is closed here too, but stays in lineBox and returns
	// after the notices.
	if (!isNotice(currentDialog))
		closeFront();
	update();
}

} // namespace vestarn::Dialogs

namespace vestarn {

void GameCanvas::endDlg()
{
	using namespace Dialogs;
	// Forgotten as well as closed, or the next update would bring it forward again.
	if (isInFront(lineBox))
		lineBox = nullptr;
	closeFront();
}

} // namespace vestarn
