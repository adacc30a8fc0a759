/*
 * Asks the player for a number or for texts and sends the answer to the server.
 */
#include "itempanels/ItemQuestions.h"

#include "chars/CharItems.h"
#include "core/Numbers.h"
#include "data/Item.h"
#include "front/Questions.h"
#include "itempanels/Bag.h"
#include "net/Service.h"
#include "shell/Canvas.h"

namespace vestarn::ItemQuestions {

void askForSplit(int cell)
{
	// Holds the stack itself, not the cell number, since the bag may change while the player
	// types.
	const auto split = [stack = OwnChar::items().bag[cell]](const std::string& typed) {
		if (!Bag::has(stack))
			return;
		const auto count = numberIn(typed);
		// At least one must stay behind: from a stack of 10, 1 to 9 can be split off.
		if (!count || *count < 1 || stack->quantity <= *count)
			GameCanvas::startOKDlg(mResources::INVALID_NUMSPLIT);
		else
			Service::gI().inputNumSplit(stack->indexUI, *count);
	};
	Questions::ask(mResources::INPUT_NUMSPLIT, {.kind = TField::INPUT_TYPE_NUMERIC}, split, mResources::OK);
}

void askForGreeting(int type)
{
	Questions::askTwo(
		"Chúc tết", {.title = "Đến"}, {.title = "Lời chúc"},
		[type](const std::string& to, const std::string& wish) {
			Service::gI().sendGreeting(to, wish, type);
		},
		"Gửi");
}

} // namespace vestarn::ItemQuestions
