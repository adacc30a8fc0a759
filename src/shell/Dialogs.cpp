#include "shell/Dialogs.h"

#include <algorithm>
#include <utility>

#include "front/Dialog.h"
#include "shell/Canvas.h"
#include "shell/Input.h"

namespace vestarn::Dialogs {

using namespace GameCanvas;

namespace {

constexpr int most = 10; // a flood ends

MyVector<Ref<Dialog>> unread; // behind `currentDialog`
Ref<MsgDlg> lineBox;          // behind all of them
Weak<Dialog> answered;

bool isInFront(const Ref<Dialog>& dialog) { return dialog && currentDialog == dialog; }

/** Nobody reads what is open. */
bool isFrontFree() { return !currentDialog || isInFront(lineBox) || isInFront(answered.get()); }

void bringForward(const Ref<Dialog>& dialog)
{
	currentDialog = nullptr; // else the presses would be for that one
	forgetPresses();
	currentDialog = dialog;
	dialog->comesForward();
}

bool saysTheSame(const Dialog& one, const Dialog& other) { return std::ranges::equal(one.info, other.info); }

bool isKnown(const Dialog& dialog)
{
	return saysTheSame(*currentDialog, dialog) ||
		   std::ranges::any_of(unread, [&](const auto& each) { return saysTheSame(*each, dialog); });
}

/** It tells, and asks for nothing. */
bool isNotice(const Ref<Dialog>& dialog)
{
	return dialog && dialog != lineBox && dialog.as<MsgDlg>() && !dialog->left && !dialog->right;
}

} // namespace

void open(const Ref<Dialog>& dialog)
{
	if (isFrontFree())
		bringForward(dialog);
	else if (!isKnown(*dialog) && unread.size() < most - 1)
		unread.addElement(dialog);
}

bool isRead() { return currentDialog && !isInFront(answered.get()); }

void answer(const Ref<Dialog>& dialog)
{
	answered = dialog;
	dialog->softKeys().act();
	answered = nullptr;
}

void leaveFor(void (*open)())
{
	answered = currentDialog;
	open();
	answered = nullptr;
}

void openBehind(const Ref<MsgDlg>& box)
{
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
	if (isInFront(lineBox))
		currentDialog = nullptr;
	lineBox = nullptr;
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
		next->isOfOthers = false; // who has answered one reads, and fights no more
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
	unread = notices;
	if (!isNotice(currentDialog))
		currentDialog = nullptr;
	update();
}

} // namespace vestarn::Dialogs

namespace vestarn {

void GameCanvas::endDlg()
{
	using namespace Dialogs;
	if (isInFront(lineBox))
		lineBox = nullptr;
	currentDialog = nullptr;
}

} // namespace vestarn
