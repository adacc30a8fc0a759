/*
 * Four benches that split, refine, transfer and convert equipment. In each, take() sorts an
 * offered item into a slot or refuses it, and begin() starts the request to the server, which does
 * the work. Splitting and converting ask for confirmation first, and their send() tests the slots
 * again afterwards. These two also foresee the result: update() works it out anew when the items
 * have changed, and shown() puts it into the cells.
 */
#include "itempanels/SplitBench.h"

#include <algorithm>

#include "core/Numbers.h"
#include "core/Text.h"
#include "gamescreen/GameTables.h"
#include "host/Device.h"
#include "itempanels/Bag.h"
#include "itempanels/Stones.h"
#include "itempanels/UpgradeBench.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/MarroUtil.h"
#include "shell/mFont.h"

namespace vestarn {

// Split

void SplitBench::update()
{
	// The level is compared too, because the same item may come back with another upgrade.
	if (const Ref<Item> item = large(); item != seen_ || (item && item->upgrade != level_))
		foresee();
	Bench::update();
}

/** The most valuable ones first, as many as there is room for. */
void SplitBench::foresee()
{
	seen_ = large();
	crystals_.removeAllElements();
	if (!seen_)
		return;
	level_ = seen_->upgrade;
	// Half of what was spent, rounded down.
	std::int64_t rest = Stones::spentOn(*seen_) / 2;
	// Goes down through the ids, so the most valuable come first as long as worth rises with the
	// id. With worths of 1, 4, 16 and 64, a rest of 100 gives 64, 16, 16 and 4, if there are cells
	// for four.
	for (int id = GameScr::crystals ? GameScr::crystals.length() - 1 : -1; id >= 0; id--) {
		const int worth = GameScr::crystals[id];
		// An entry worth 0 is skipped; it would never lessen the rest and would fill the remaining
		// cells.
		for (; worth > 0 && rest >= worth && crystals_.size() < plan_.small; rest -= worth) {
			const auto crystal = make<Item>();
			crystal->template_ = ItemTemplates::get(id);
			crystal->typeUI = Item::UI_BAG;
			// These are only for show: -1 is no cell of the bag.
			crystal->indexUI = -1;
			crystal->expires = -1;
			crystal->isLock = seen_->isLock;
			crystals_.addElement(crystal);
		}
	}
}

Ref<Item> SplitBench::shown(int cell) const
{
	// The large cells are numbered first: with one of them, cell 3 shows crystal 2.
	return cell < plan_.large ? Bench::shown(cell) : crystals_.elementAt(cell - plan_.large);
}

void SplitBench::take(const Ref<Item>& item)
{
	if (item->isTypeBody() && item->upgrade > 0)
		slots_.put(0, item);
	else
		refuse(mResources::ONLY_BODY);
}

void SplitBench::begin()
{
	if (!large())
		return;
	if (large()->upgrade == 0)
		return refuse(mResources::NOT_UPGRADE);
	// Counts a cell for each foreseen crystal, without regard to stacks already in the bag.
	if (Bag::freeCells() < crystals_.size())
		return refuse(mResources::BAG_FULL);
	ask(mResources::CONFIRMSPLIT, &SplitBench::send);
}

void SplitBench::send()
{
	// The item may have left the bag while the question was open.
	if (!isReady())
		return;
	Service::gI().splitItem(large());
}

// Refine

namespace {

constexpr int refinement = 85; // option
// Also the base for the essences: adding the stone column, 1 to 3, gives the ids 455 to 457 that
// isEssence() knows.
constexpr int transferStone = 454;

bool isEssence(const Item& item) { return isOneOf(item.template_->id, {455, 456, 457}); }

/** From each level to the next; the last column is an entry of `TUTINH`. */
constexpr struct {
	// The row is the present level, so an item at level 0 reads the first one.
	int chance, kin, stones, stone;
} refinements[] = {
	{60, 150'000, 3, 1},   {45, 247'500, 5, 1},   {34, 408'375, 9, 1},
	{26, 673'819, 4, 2},   {20, 1'111'801, 7, 2}, {15, 2'056'832, 10, 2},
	{11, 4'010'822, 5, 3}, {8, 7'420'021, 7, 3},  {6, 12'243'035, 9, 3},
};
// Nine rows serve levels 0 to 8; at level 9 there is no next step.
constexpr int highestRefinement = std::size(refinements);

} // namespace

std::optional<RefineBench::Need> RefineBench::needOf(const Item& item)
{
	// An item without the option becomes -1 and so falls out with those at the top. At level 3 the
	// row says 4 stones of column 2, which gives 4 of item 456.
	const int level = paramOf(item, refinement).value_or(-1);
	if (level < 0 || level >= highestRefinement)
		return std::nullopt;
	return Need{.count = refinements[level].stones, .essence = transferStone + refinements[level].stone};
}

/** One whose details are still under way is taken: it shows what it is once they arrive. */
void RefineBench::take(const Ref<Item>& item)
{
	if (isEssence(*item))
		putSmall(item);
	else if ((!item->isTypeBody() && !item->isTypeMounts()) ||
			 (isKnown(*item) && !paramOf(*item, refinement)))
		refuse(mResources::CAN_NOT_TINHLUYEN);
	else if (paramOf(*item, refinement).value_or(0) >= highestRefinement)
		GameCanvas::startOKDlg(mResources::MAX_TINHLUYEN);
	else
		slots_.put(0, item);
}

MyVector<TextBox::Line> RefineBench::lines() const
{
	const Ref<Item> item = large();
	// Nothing is said until the details are there, or an item not yet told of would be called
	// unfit.
	if (!item || !isKnown(*item))
		return {};
	const int level = paramOf(*item, refinement).value_or(-1);
	if (level < 0)
		return {{mFont::tahoma_7_red, mResources::CAN_NOT_TINHLUYEN}};
	if (level >= highestRefinement)
		return {{mFont::tahoma_7_red, mResources::MAX_TINHLUYEN}};
	const auto& [chance, kin, stones, stone] = refinements[level];
	// Names the level to be reached: an item at 0 reads level 1, 60%, 150'000 yen and 3 stones.
	return {{mFont::tahoma_7_yellow,
			 text(mResources::LEVEL_TINHLUYEN, ": ", level + 1, "  ", mResources::PERCENT1, chance, "%)")},
			{mFont::tahoma_7_yellow, text(mResources::NEED, ": ", MarroUtil::numberToString(kin), " ",
										  mResources::YEN, ", ", stones, " ", mResources::TUTINH[stone])}};
}

void RefineBench::begin()
{
	if (!large())
		return;
	Service::gI().tinhluyen(large(), small());
}

// Transfer

void TransferBench::take(const Ref<Item>& item)
{
	// Equipment counts from upgrade 12 on; lower items get the message, unless they are the stone
	// itself.
	constexpr int stonesNeeded = 20, leastUpgrade = 12;
	if (item->template_->id == transferStone)
		putSmall(item, stonesNeeded);
	else if (item->upgrade >= leastUpgrade)
		slots_.put(0, item);
	else
		GameCanvas::startOKDlg(mResources::CAN_NOT_DICHCHUYEN);
}

void TransferBench::begin()
{
	if (!large())
		return;
	Service::gI().dichchuyen(large(), small());
}

// Convert

void ConvertBench::take(const Ref<Item>& item)
{
	// The item's own level decides its side: an upgraded piece gives, one at 0 receives. A second
	// upgraded piece therefore replaces the first.
	if (item->isTypeBody())
		slots_.put(item->upgrade > 0 ? from : to, item);
	else if (isOneOf(item->template_->id, {269, 270, 271}))
		slots_.put(stone, item);
	else
		refuse(mResources::ONLY_CONVERT);
}

/** The level goes to the same kind of equipment, which must not be a lesser one. */
bool ConvertBench::isFitting() const
{
	// Equal template levels fit: from 40 to 40 or 50 works, from 50 to 40 does not.
	return large(from) && large(to) && large(from)->template_->type == large(to)->template_->type &&
		   large(from)->template_->level <= large(to)->template_->level;
}

void ConvertBench::update()
{
	const Ref<Item> item = large(to);
	// The giver's level when the two fit, else the receiver's own, so the preview follows when the
	// giver is put in or taken out.
	const int level = isFitting() ? large(from)->upgrade : item ? item->upgrade : 0;
	// The preview is a separate object, so it is compared by its values. This saves making a new
	// one in each update.
	const bool isUpToDate = item && preview_ && preview_->template_ == item->template_ &&
							preview_->upgrade == level && preview_->expires == item->expires;
	if (!item)
		preview_ = nullptr;
	else if (!isUpToDate)
		preview_ = isFitting() ? item->viewNext(level) : item->clone();
	Bench::update();
}

// Only the picture is replaced; large(to) still gives the real item, whose index send() needs.
Ref<Item> ConvertBench::shown(int cell) const { return cell == to ? preview_ : Bench::shown(cell); }

MyVector<TextBox::Line> ConvertBench::lines() const
{
	const auto& words = mResources::UPGRADE_CONDITION;
	if (host::isPC())
		return {help("- " + words[0]), help("- " + words[1]), help("- " + words[2])};
	return {help("- " + words[0] + " " + words[1]), help("- " + words[2])};
}

void ConvertBench::begin() { ask(mResources::CONFIRMCONVERT, &ConvertBench::send); }

void ConvertBench::send()
{
	// All three slots must still be filled, as each is dereferenced here.
	if (isReady())
		Service::gI().doConvertUpgrade(large(from)->indexUI, large(to)->indexUI, slots_.at(stone)->indexUI);
}

void ConvertBench::paintAround(mGraphics& g, const Card& frame) const
{
	paintRise(g, frame, large(from), preview_);
}

} // namespace vestarn
