/*
 * Builds the menus and questions for items in the player's bag and sends the requests that follow
 * from them. The commands hold the item, not its cell, because the bag can change while a menu or
 * dialog is open. The functions that send a cell number here check has() right before, and only
 * then is indexUI known to point at that item. Sending changes nothing in the bag; drop() is what
 * empties a cell.
 */
#include "itempanels/Bag.h"

#include <algorithm>
#include <utility>

#include "chars/Char.h"
#include "chars/CharItems.h"
#include "core/Numbers.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/Dialog.h"
#include "front/Menu.h"
#include "front/Questions.h"
#include "gamescreen/Info.h"
#include "itempanels/ItemQuestions.h"
#include "itempanels/UnderWay.h"
#include "net/Service.h"
#include "panels/PanelState.h"
#include "panels/ServerMenus.h"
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
	// askQuantity lets through up to 9999 whatever the size of the stack, so the limit is checked
	// here.
	if (quantity > item->quantity)
		return GameCanvas::startOKDlg(mResources::NOT_ENOUGH_QUANTITY);
	const auto yes = [=] {
		GameCanvas::endDlg();
		sell(item, quantity);
	};
	GameCanvas::startYesNoDlg(mResources::replace(mResources::CONFIRMSALEITEM, item->fullName()),
							  make<Command>(mResources::YES, yes), GameCanvas::no());
}

void openSaleMenu(const Ref<Item>& item)
{
	// Only this way leads through a number and a question; the entries for one and for all sell at
	// once. "All" reads the quantity when it is chosen, not when the menu opens.
	const auto several = [=] { askQuantity([=](int quantity) { sellAfterQuestion(item, quantity); }); };
	GameCanvas::menu->startToSpend({make<Command>(mResources::SALE, [=] { sell(item, 1); }),
									make<Command>(mResources::SALES, several),
									make<Command>(mResources::SALEALL, [=] { sell(item, item->quantity); })},
								   3);
}

void startSale(const Ref<Item>& item)
{
	if (item->quantity > 1)
		openSaleMenu(item);
	else
		sellAfterQuestion(item, 1);
}

void sendUse(const Ref<Item>& item)
{
	if (has(item))
		Service::gI().useItem(item->indexUI);
}

/** The scrolls that lead to a school, a village or another zone. */
void openTravelMenu(const Ref<Item>& item)
{
	// Rows of mResources::TELEPORT: 0 to 2 are the schools, 3 the villages and 4 the zones. The
	// first text in a row is its caption.
	constexpr int schools = 3, villages = 3, zones = 4;
	const auto go = [=](int place) {
		return [=] {
			if (has(item))
				Service::gI().useItemChangeMap(item->indexUI, place);
		};
	};
	const auto& places = mResources::TELEPORT;
	const auto openVillages = [=] {
		MyVector<Ref<Command>> entries;
		// Starts at 1 to pass over the caption. The places go on counting after the schools, so
		// the first village is sent as 3 + 1 - 1 = 3 and the second as 4.
		for (int i = 1; i < mResources::TELEPORT[villages].length(); i++)
			entries.addElement(make<Command>(mResources::TELEPORT[villages][i], go(schools + i - 1)));
		GameCanvas::menu->startAt(entries, 3);
	};
	MyVector<Ref<Command>> entries;
	for (int i = 0; i < schools; i++)
		entries.addElement(make<Command>(places[i][0], go(i)));
	entries.addElement(make<Command>(places[villages][0], openVillages));
	entries.addElement(make<Command>(places[zones][0], [=] { GameScr::doOpenUIZone(item); }));
	GameCanvas::menu->startAt(entries, 3);
}

void use(const Ref<Item>& item)
{
	constexpr int anyGender = 2;
	const Char& me = *Char::getMyChar();
	const ItemTemplate& kind = *item->template_;
	// Gender and level are checked before anything is asked or sent, so a refused item costs no
	// request.
	if (kind.gender != anyGender && kind.gender != me.cgender)
		return GameCanvas::startOKDlg(mResources::BODY_ERROR);
	if (me.clevel < kind.level)
		return GameCanvas::startOKDlg(mResources::LEVEL_ENOUGH);
	if (item->isTypeBody() || item->isTypeMounts()) {
		// What is locked already goes out at once; anything else to wear or ride needs a yes
		// first.
		if (item->isLock)
			return sendUse(item);
		return GameCanvas::startYesNoDlg(mResources::LOCKITEM, [=] { sendUse(item); });
	}
	switch (kind.id) {
	case 35:
	case 37: return openTravelMenu(item);
	case 514: return ItemQuestions::askForGreeting(0);
	case 515: return ItemQuestions::askForGreeting(1);
	}
	if (!isOneOf(kind.type, {Item::TYPE_HP, Item::TYPE_MP, Item::TYPE_EAT})) // what one takes in a fight
		ServerMenus::awaitPage();
	sendUse(item);
}

void throwAway(const Ref<Item>& item)
{
	if (item->isLock)
		return InfoMe::addInfo(mResources::ITEM_LOCK);
	GameCanvas::startYesNoDlg(mResources::REMOVEVP, [=] {
		if (has(item))
			Service::gI().throwItem(item->indexUI);
	});
}

void showKind(const ItemTemplate& kind)
{
	GameCanvas::startOKDlg(text("type: ", kind.type, " id: ", kind.id));
}

void openItemMenu(const Ref<Item>& item)
{
	MyVector<Ref<Command>> entries;
	// Wraps each action in has(), so an entry chosen after the item has left its cell does
	// nothing.
	const auto offer = [&](const std::string& caption, void (*act)(const Ref<Item>&)) {
		entries.addElement(make<Command>(caption, [=] {
			if (has(item))
				act(item);
		}));
	};
	offer(mResources::USE, use);
	offer(mResources::SALE, startSale);
	offer(mResources::VIEW, [](const Ref<Item>& shown) { showKind(*shown->template_); });
	offer(mResources::THROW, throwAway);
	if (item->quantity > 1)
		offer(mResources::SPLIT, [](const Ref<Item>& stack) { ItemQuestions::askForSplit(stack->indexUI); });
	entries.addElement(sortKey());
	GameCanvas::menu->startAt(entries, 3);
}

} // namespace

bool has(const Ref<Item>& item)
{
	const auto& bag = OwnChar::items().bag;
	// Compares the item itself and not its kind: another one of the same kind in that cell does
	// not count. Null is ruled out first and the index checked before the cell is read.
	return item && bag.has(item->indexUI) && bag[item->indexUI] == item;
}

int freeCells()
{
	const auto isEmpty = [](const Ref<Item>& cell) { return !cell; };
	return static_cast<int>(std::ranges::count_if(OwnChar::items().bag, isEmpty));
}

// A bag that is still missing has no free cells either, and would pass for full without the first
// test.
bool isFull() { return OwnChar::items().bag && freeCells() == 0; }

void drop(const Ref<Item>& item)
{
	if (has(item)) {
		// Comes while the item is still in its cell. If something else lies there by now, the cell
		// is left alone, but the bag is counted in either case.
		UnderWay::isTold(item);
		OwnChar::items().bag[item->indexUI] = nullptr;
	}
	countBag();
}

Ref<Command> saleKey(const Ref<Item>& item)
{
	return make<Command>(mResources::SALE, [=] { startSale(item); });
}

Ref<Command> selectKey(const Ref<Item>& item)
{
	return make<Command>(mResources::SELECT, [=] { openItemMenu(item); });
}

Ref<Command> sortKey()
{
	return make<Command>(mResources::SORT, [] { Service::gI().bagSort(); });
}

void askQuantity(std::function<void(int)> act)
{
	// Four digits end at 9999, whereas five could reach 99999, more than two bytes hold.
	constexpr int mostDigits = 4; // it travels in two bytes
	const auto take = [act = std::move(act)](const std::string& typed) {
		if (trim(typed).empty())
			GameCanvas::startOKDlg(mResources::NOT_INPUT_QUANTITY);
		else if (const auto quantity = numberIn(typed); quantity && *quantity > 0)
			act(*quantity);
	};
	Questions::ask(mResources::INPUT_QUANTITY, {.kind = TField::INPUT_TYPE_NUMERIC, .limit = mostDigits},
				   take);
}

void askCoins(std::function<int()> owned, const std::string& notEnough, std::function<void(int)> act)
{
	constexpr int mostDigits = 10;
	const auto take = [=](const std::string& typed) {
		// Ten digits reach 9,999,999,999, which is too much for an int, so this is read in 64
		// bits. The cast below is sound because the number is by then no larger than owned(),
		// which is an int. That is called on answering, so coins spent in the meantime are taken
		// into account.
		const auto coins = numberIn<std::int64_t>(typed);
		if (!coins || *coins <= 0)
			return;
		if (*coins > owned())
			GameCanvas::startOKDlg(notEnough);
		else
			act(static_cast<int>(*coins));
	};
	Questions::ask(mResources::INPUT_COIN, {.kind = TField::INPUT_TYPE_NUMERIC, .limit = mostDigits}, take);
}

} // namespace vestarn::Bag
