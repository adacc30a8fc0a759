/*
 * Opens a box with one or two text fields and hands the typed text to a callback. Each call makes
 * a fresh dialog, so no old text, limit or kind carries over.
 */
#include "front/Questions.h"

#include "front/Command.h"
#include "front/Dialog.h"
#include "shell/Canvas.h"

namespace vestarn::Questions {

using namespace GameCanvas;

void ask(const std::string& question, const Blank& blank, std::function<void(const std::string&)> take,
		 const std::string& button)
{
	inputDlg = make<InputDlg>();
	// Holds its own Ref to the field, so the text can still be read once the dialog is gone.
	// Closing comes first so that a box opened by `take` stays open.
	const auto answer = [take = std::move(take), field = inputDlg->tfInput] {
		endDlg();
		take(field->getText());
	};
	inputDlg->tfInput->setMaxTextLenght(blank.limit);
	inputDlg->show(question, make<Command>(button, answer), blank.kind);
}

void askTwo(const std::string& question, const Blank& first, const Blank& second,
			std::function<void(const std::string&, const std::string&)> take, const std::string& button)
{
	input2Dlg = make<Input2Dlg>();
	Input2Dlg& dialog = *input2Dlg;
	const auto answer = [take = std::move(take), one = dialog.tfInput, two = dialog.tfInput2] {
		endDlg();
		take(one->getText(), two->getText());
	};
	dialog.setTitle(first.title, second.title);
	dialog.tfInput->setMaxTextLenght(first.limit);
	dialog.tfInput2->setMaxTextLenght(second.limit);
	// The close command drops the answers without calling `take`.
	dialog.show(question, make<Command>(mResources::CLOSE, endDlg), make<Command>(button, answer), first.kind,
				second.kind);
}

} // namespace vestarn::Questions
