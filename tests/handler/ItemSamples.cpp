/*
 * Lists sample messages about possessions and dealings, each with a payload and, where the effect
 * can be seen, a check on the game state. Two helpers build them: sample for any envelope, and sub
 * for those inside SUB_COMMAND. The checks read global state, namely the own character, the open
 * panels and the auction. Within trade the order matters, since the offer and its details need the
 * panel that an earlier message opens.
 */
#include "chars/Char.h"
#include "chars/CharItems.h"
#include "data/Item.h"
#include "gamescreen/World.h"
#include "handler/Fields.h"
#include "handler/Samples.h"
#include "itempanels/Auction.h"
#include "itempanels/ItemInfo.h"
#include "itempanels/TradePanel.h"

/** Money, the cells of bag and box, trade and the auction. */
namespace vestarn::samples {

namespace {

Char& me() { return *Char::getMyChar(); }

// Without a check of its own a sample counts as understood, so it then shows no more than that the
// message can be handled. The functions are moved into the sample, which owns them from then on.
Sample sample(
	std::string_view name, std::int8_t command, std::function<void(Fields&)> write,
	std::function<bool()> isUnderstood = [] { return true; }, int space = 0)
{
	return {.name = name,
			.space = space,
			.command = command,
			.write =
				[write = std::move(write)](myWriter& out) {
					Fields fields(out);
					write(fields);
				},
			.isUnderstood = std::move(isUnderstood)};
}

Sample sub(
	std::string_view name, std::int8_t command, std::function<void(Fields&)> write,
	std::function<bool()> isUnderstood = [] { return true; })
{
	return sample(name, command, std::move(write), std::move(isUnderstood), Cmd::SUB_COMMAND);
}

const auto five = [](Fields& fields) { fields.i(5); };
const auto nothing = [](Fields&) {};

// Needs an open TradePanel, as the result of find is dereferenced untested. It reads cell 0, the
// one the partner's offer fills.
Ref<Item> offered() { return Panels::find<TradePanel>()->offered(0); }

} // namespace

std::vector<Sample> purse()
{
	return {
		sample("yen", Cmd::ME_UP_COIN_LOCK, five, [] { return GameScr::gI().yenTemp == 5; }),
		sample("yen for coins", Cmd::ME_CHANGE_COIN, five),
		sample("coins", Cmd::ME_UP_COIN_BAG, five),
		sub("gold", Cmd::ME_LOAD_GOLD, five, [] { return me().items->luong == 5; }),
		sub("more gold", Cmd::ME_UP_GOLD, five),
		sub("coins into the box", Cmd::BOX_COIN_IN, five),
		sub("coins out of it", Cmd::BOX_COIN_OUT, five),
		sub(
			"larger bag", Cmd::UPDATE_BAG_COUNT,
			[](Fields& fields) {
				// 255 is the largest count a byte can hold, and it would become -1 if read as
				// signed. The second byte names the cell that must be empty afterwards, here 2.
				fields.b({255, 2});
			},
			[] { return me().items->bag.length() == 255 && !me().items->bag[2]; }),
		sub("sorted bag", Cmd::BAG_SORT, nothing),
		sample(
			"box", Cmd::OPEN_UI_BOX,
			[](Fields& fields) {
				// 70 is the money in the box and 3 the number of cells. Cell 0 is -1, so empty;
				// cell 1 holds template 0 with upgrade 6; the closing -1 leaves cell 2 empty.
				fields.i(70).b(3).s({-1, 0}).b({1, 6, 0}).s({4, -1});
			},
			[] {
				return me().items->xuInBox == 70 && me().items->box[1]->upgrade == 6 && !me().items->box[2];
			}),
		sub("sorted box", Cmd::BOX_SORT, nothing),
		sub(
			"empty cell of the box", Cmd::ITEM_BOX_CLEAR, [](Fields& fields) { fields.b(2); },
			[] { return !me().items->box[2]; }),
		sub(
			"empty slot of the body", Cmd::ITEM_BODY_CLEAR, [](Fields& fields) { fields.b(0); },
			[] { return !me().items->body[0]; }),
	};
}

std::vector<Sample> trade()
{
	constexpr int otherId = 900;
	return {
		sample(
			"invitation", Cmd::TRADE_INVITE,
			[](Fields& fields) {
				// The inviter has to be on the map before the message arrives. He is added only if
				// absent, so playing the sample again makes no second 900.
				if (!GameScr::findCharInMap(otherId)) {
					GameScr::vCharInMap.addElement(make<Char>());
					GameScr::vCharInMap.lastElement()->charID = otherId;
				}
				fields.i(otherId);
			},
			isDialogOpen),
		sample(
			"trade", Cmd::OPEN_UI_TRADE, [](Fields& fields) { fields.U("minh"); },
			[] { return static_cast<bool>(Panels::find<TradePanel>()); }),
		sample(
			"partner's offer", Cmd::TRADE_LOCK_ITEM,
			[](Fields& fields) {
				fields.i(500).b(1).s(0).b({7, 0}).s(3);
			},
			[] { return offered()->upgrade == 7 && offered()->quantity == 3; }),
		sample(
			"details of it", Cmd::REQUEST_ITEM_INFO,
			[](Fields& fields) {
				if (Panels::find<TradePanel>() && offered()) { // else the answer is dropped
					// Forgetting comes first, so that the item counts as unknown again and the
					// question is really asked, also when this sample is repeated.
					forgetDetails(*offered());
					askWhenUnknown(*offered());
				}
				fields.b({Item::UI_TRADE, 0}).l(-1).i(40).b(2);
			},
			[] { return offered()->saleCoinLock == 40 && offered()->sys == 2; }),
		sample("partner accepts", Cmd::TRADE_ACCEPT, nothing),
		sample(
			"end of the trade", Cmd::TRADE_OK, [](Fields& fields) { fields.i(10'500); },
			[] { return me().items->xu == 10'500 && !Panels::isOpen(); }),
		sample("trade is off", Cmd::TRADE_CANCEL, nothing, [] { return !Panels::isOpen(); }),
		sample(
			"on sale", Cmd::SEND_ITEM_TO_AUCTION, [](Fields& fields) { fields.b(0).i(9000); },
			[] { return me().items->xu == 9000 && !me().items->bag[0]; }),
		sample(
			"auction", Cmd::LOAD_ITEM_AUCTION,
			[](Fields& fields) {
				// The offer has id 7, by which the check finds it. 40'000 is beyond a signed short
				// and would come out as -25'536 if read as one.
				fields.b(2).i({1, 7, 3600}).s(40'000).U("minh").i(500).s(0);
			},
			[] { return Auction::item(7)->quantity == 40'000; }),
		sample(
			"details of an offer", Cmd::VIEW_ITEM_AUCTION,
			[](Fields& fields) {
				fields.i({7, 100}).b({3, 1});
			},
			[] { return Auction::item(7)->upgrade == 3; }),
	};
}

} // namespace vestarn::samples
