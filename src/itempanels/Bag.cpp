#include "itempanels/Bag.h"

#include <utility>

#include "chars/Char.h"
#include "core/Numbers.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/Dialog.h"
#include "front/Menu.h"
#include "front/TField.h"
#include "net/Service.h"
#include "shell/Canvas.h"

namespace vestarn::Bag {

namespace {

void sell(const Ref<Item>& item, int quantity)
{
	if (has(item))
		Service::gI().saleItem(item->indexUI, quantity);
}

void sellAfterQuestion(const Ref<Item>& item, int quantity)
{
	if (quantity > item->quantity)
		return GameCanvas::startOKDlg(mResources::NOT_ENOUGH_QUANTITY);
	const auto yes = [=] {
		GameCanvas::endDlg();
		sell(item, quantity);
	};
	GameCanvas::startYesNoDlg(mResources::CONFIRMSALEITEM, make<Command>(mResources::YES, yes),
							  GameCanvas::no());
}

void openSaleMenu(const Ref<Item>& item)
{
	const auto several = [=] { askQuantity([=](int quantity) { sellAfterQuestion(item, quantity); }); };
	GameCanvas::menu->startAt({make<Command>(mResources::SALE, [=] { sell(item, 1); }),
							   make<Command>(mResources::SALES, several),
							   make<Command>(mResources::SALEALL, [=] { sell(item, item->quantity); })},
							  3);
}

} // namespace

bool has(const Ref<Item>& item)
{
	const auto& bag = Char::getMyChar()->arrItemBag;
	return item && bag.has(item->indexUI) && bag[item->indexUI] == item;
}

Ref<Command> saleKey(const Ref<Item>& item)
{
	return make<Command>(mResources::SALE, [=] {
		if (item->quantity > 1)
			openSaleMenu(item);
		else
			sellAfterQuestion(item, 1);
	});
}

Ref<Command> sortKey()
{
	return make<Command>(mResources::SORT, [] { Service::gI().bagSort(); });
}

void askQuantity(std::function<void(int)> act)
{
	constexpr int mostDigits = 4; // it travels in two bytes
	const auto take = [act = std::move(act)] {
		const std::string typed = GameCanvas::inputDlg->tfInput->getText();
		GameCanvas::endDlg();
		if (typed.empty())
			GameCanvas::startOKDlg(mResources::NOT_INPUT_QUANTITY);
		else if (const int quantity = parseNumber(typed); quantity > 0)
			act(quantity);
	};
	GameCanvas::inputDlg->show(mResources::INPUT_QUANTITY, make<Command>(mResources::ACCEPT, take),
							   TField::INPUT_TYPE_NUMERIC);
	GameCanvas::inputDlg->tfInput->setMaxTextLenght(mostDigits);
}

} // namespace vestarn::Bag
