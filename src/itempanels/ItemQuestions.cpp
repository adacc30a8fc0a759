#include "itempanels/ItemQuestions.h"

#include "chars/Char.h"
#include "core/Numbers.h"
#include "data/Item.h"
#include "front/Questions.h"
#include "itempanels/Bag.h"
#include "itempanels/Workbench.h"
#include "net/Service.h"
#include "panels/LuckyDraw.h"
#include "shell/Canvas.h"

namespace vestarn::GameScr {

void askForSplit(int cell)
{
	const auto split = [stack = Char::getMyChar()->arrItemBag[cell]](const std::string& typed) {
		if (!Bag::has(stack))
			return;
		const auto count = numberIn(typed);
		if (!count || *count < 1 || stack->quantity <= *count)
			GameCanvas::startOKDlg(mResources::INVALID_NUMSPLIT);
		else
			Service::gI().inputNumSplit(stack->indexUI, *count);
	};
	GameCanvas::ask(mResources::INPUT_NUMSPLIT, {.kind = TField::INPUT_TYPE_NUMERIC}, split, mResources::OK);
}

void askForGreeting(int type)
{
	GameCanvas::askTwo(
		"Chúc tết", {.title = "Đến"}, {.title = "Lời chúc"},
		[type](const std::string& to, const std::string& wish) {
			Service::gI().sendGreeting(to, wish, type);
		},
		"Gửi");
}

void askForStake()
{
	const auto stake = [](const std::string& typed) { Service::gI().luckyDraw(100, typed, typeLucky_Draw); };
	GameCanvas::ask(mResources::Lucky_draw, {.kind = TField::INPUT_TYPE_NUMERIC}, stake,
					mResources::Join_Now);
}

} // namespace vestarn::GameScr
