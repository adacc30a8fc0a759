/*
 * Asks clan members for words, amounts and names, and sends the answers to the server. Each
 * question returns at once, and the function given to it runs when the answer comes, so whatever
 * may have changed meanwhile is looked up there. Answers that cannot be used are dropped or met
 * with a message.
 */
#include "panels/ClanQuestions.h"
#include "chars/CharItems.h"
#include "chars/OwnChar.h"

#include <algorithm>

#include "core/Numbers.h"
#include "data/Item.h"
#include "data/SocialRecords.h"
#include "front/Questions.h"
#include "gamescreen/Info.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/mFont.h"

namespace vestarn::ClanQuestions {

using Questions::ask;

void askForClanNotice()
{
	ask(mResources::INPUT_CLAN_TEXT, {.limit = 180}, [](const std::string& notice) {
		if (!notice.empty())
			Service::gI().changeClanAlert(notice);
	});
}

void askForClanContribution()
{
	ask(mResources::INPUT_CLAN_CONTRIBUTE, {.kind = TField::INPUT_TYPE_NUMERIC},
		[](const std::string& typed) {
			const auto coins = numberIn(typed);
			if (!coins)
				return;
			// The purse is read when the answer comes. With 500 xu an answer of 500 is sent, while
			// 501 or a negative amount brings the message; what is no number ends silently above.
			if (*coins < 0 || OwnChar::items().xu < *coins)
				InfoMe::addInfo(mResources::NOT_ENOUGH_XU, 20, mFont::tahoma_7_yellow);
			else
				Service::gI().inputCoinClan(*coins);
		});
}

void askForClanWithdrawal()
{
	ask(mResources::INPUT_CLAN_MONEY, {}, [](const std::string& typed) {
		const auto coins = numberIn(typed);
		if (coins && *coins >= 1)
			Service::gI().outputCoinClan(*coins);
	});
}

namespace {

/** Where the same thing lies now: the storage may have come anew. Its own cell first, or -1. */
int cellInStorage(const Item& thing)
{
	// A storage that came anew holds new objects, so kind and quantity are compared instead of
	// identity. Empty cells are passed over.
	const auto isSame = [&](const Ref<Item>& other) {
		return other && other->template_ == thing.template_ && other->quantity == thing.quantity;
	};
	const Array<Ref<Item>> none(0);
	const auto& items = OwnChar::clan && OwnChar::clan->items ? OwnChar::clan->items : none;
	// Looking at its own cell first matters with equal stacks: if cells 2 and 7 hold the same and
	// the thing came from 7, the answer is 7.
	if (items.has(thing.indexUI) && isSame(items[thing.indexUI]))
		return thing.indexUI;
	const auto found = std::ranges::find_if(items, isSame);
	return found == items.end() ? -1 : static_cast<int>(found - items.begin());
}

} // namespace

void askForReceiver(const Ref<Item>& thing)
{
	const auto give = [thing](const std::string& name) {
		// The cell is looked up after the name was typed, since the thing may have moved or gone
		// by then.
		const int cell = cellInStorage(*thing);
		if (name.empty())
			GameCanvas::startOKDlg(mResources::INVALID_NUM);
		else if (cell < 0)
			GameCanvas::startOKDlg(mResources::NOT_ENOUGH_QUANTITY);
		else
			Service::gI().sendClanItem(cell, name);
	};
	ask(mResources::INPUT_MEM_NAME, {}, give, mResources::OK);
}

} // namespace vestarn::ClanQuestions
