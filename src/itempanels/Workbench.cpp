/*
 * Finds the bench that belongs to a number and opens it. Each row of the table holds both the
 * layout of a bench and the function that opens its class, so `open` needs no case of its own for
 * a new one.
 */
#include "itempanels/Workbench.h"

#include <algorithm>

#include "data/Item.h"
#include "itempanels/CrystalBench.h"
#include "itempanels/GemBench.h"
#include "itempanels/SplitBench.h"
#include "itempanels/UpgradeBench.h"

namespace vestarn {

namespace {

// Gives every kind of bench a function of the same signature, which a row can name in its last
// column.
template <class Kind>
void open(const Bench::Plan& plan)
{
	Panels::open<Kind>(plan);
}

// Two rows may share a class, since the bench is handed its row: `UpgradeBench` tells the upgrade
// for gold from the plain one by `typeUI`.
const Bench::Plan plans[] = {
	// number, titles, large and small cells, always a menu
	{Item::UI_UPGRADE, mResources::TITLEUPGRADE, 2, 18, true, open<UpgradeBench>},
	{Item::UI_UPGRADE_GOLD, mResources::TITLEUPGRADE, 2, 18, true, open<UpgradeBench>},
	{Item::UI_UPPEARL, mResources::TITLEUPPEARL, 0, 24, false, open<CrystalBench>},
	{Item::UI_UPPEARL_LOCK, mResources::TITLEUPPEARL, 0, 24, false, open<CrystalBench>},
	{Item::UI_LUYEN_THACH, mResources::TITLELUYENTHACH, 0, 24, false, open<EssenceBench>},
	{Item::UI_SPLIT, mResources::TITLESPLIT, 1, 24, false, open<SplitBench>},
	{Item::UI_TINH_LUYEN_AO, mResources::TITLELUYENAO, 1, 24, false, open<RefineBench>},
	{Item::UI_TINH_LUYEN_THU, mResources::TITLELUYENTHU, 1, 24, false, open<TransferBench>},
	{Item::UI_CONVERT, mResources::TITLECONVERT, 2, 18, true, open<ConvertBench>},
	{Item::UI_LUYEN_NGOC, mResources::TITLELUYENNGOC, 1, 24, false, open<GemBench>},
	{Item::UI_KHAM_NGOC, mResources::TITLEKHAMNGOC, 2, 18, true, open<InlayBench>},
	{Item::UI_GOT_NGOC, mResources::TITLEGOTNGOC, 1, 0, false, open<GemCutBench>},
	{Item::UI_THAO_NGOC, mResources::TITLETHAONGOC, 1, 0, false, open<GemCutBench>},
	{Item::UI_GIAO_DO, mResources::TITLEGIAODO, 0, 18, false, open<HandOverBench>},
};

} // namespace

// A number without a row opens nothing.
void Workbench::open(int typeUI)
{
	if (const auto plan = std::ranges::find(plans, typeUI, &Bench::Plan::typeUI); plan != std::end(plans))
		plan->open(*plan);
}

} // namespace vestarn
