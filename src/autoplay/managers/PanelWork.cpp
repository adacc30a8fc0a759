/*
 * Passes the managers' wishes on to the panel that is open, or to the server for work on a bench.
 * Trade calls look the window up anew, and apart from `tradePartner` and `isTradeComplete` they
 * use it without a check, so a trade must be open before they are called.
 */
#include "autoplay/managers/PanelWork.h"

#include <algorithm>

#include "autoplay/managers/MultiClientAutomation.h"
#include "itempanels/Box.h"
#include "itempanels/CrystalBench.h"
#include "itempanels/GemBench.h"
#include "itempanels/SplitBench.h"
#include "itempanels/TradePanel.h"
#include "itempanels/UpgradeBench.h"
#include "net/Service.h"
#include "panels/LuckySpin.h"

namespace vestarn {

namespace {

// `accept` replaces it, so `isTradeComplete` speaks of the latest accepted trade and is false
// before the first.
Ref<TradePanel> accepted; // also after it has closed

template <class Kind>
bool isOpen()
{
	return bool(Panels::find<Kind>());
}

} // namespace

bool PanelWork::isBoxOpen() { return Box::isOpen(); }

// The cards

bool PanelWork::areCardsOpen() { return isOpen<LuckySpinPanel>(); }
bool PanelWork::areCardsTurned() { return bool(LuckySpin::arrItemSprin); }
void PanelWork::turnCard(int card) { LuckySpin::flip(card); }
void PanelWork::coverCards() { LuckySpin::startOver(); }

// The trade

std::string PanelWork::tradePartner()
{
	const auto trade = Panels::find<TradePanel>();
	return trade ? trade->partner() : "";
}

std::int64_t PanelWork::partnerActedAt() { return Panels::find<TradePanel>()->partnerActedAt(); }
void PanelWork::endTrade() { Panels::find<TradePanel>()->close(); }

bool PanelWork::mayOffer() { return Panels::find<TradePanel>()->mayOffer(); }
bool PanelWork::mayAccept() { return Panels::find<TradePanel>()->mayAccept(); }

void PanelWork::accept()
{
	accepted = Panels::find<TradePanel>();
	accepted->accept();
}

bool PanelWork::isTradeComplete() { return accepted && accepted->isComplete(); }

void PanelWork::offer(const MyVector<Ref<Item>>& items)
{
	// One lookup serves all items and the lock, which comes last because it ends the offering. An
	// empty list still locks, with nothing in it.
	const auto trade = Panels::find<TradePanel>();
	for (const Ref<Item>& item : items)
		trade->offer(item);
	trade->lock();
}

// The workbench

bool PanelWork::isBenchOpen(int mode)
{
	switch (mode) {
	case MultiClientAutomation::feedsGem: return isOpen<GemBench>() || isOpen<InlayBench>();
	case MultiClientAutomation::movesOptions: return isOpen<TransferBench>();
	case MultiClientAutomation::refines: return isOpen<RefineBench>();
	case MultiClientAutomation::upgrades: return isOpen<UpgradeBench>();
	default: return false;
	}
}

void PanelWork::begin(int mode, const Ref<Item>& target, const MyVector<Ref<Item>>& materials, bool isForGold)
{
	// The service takes an `Array`, so the list is copied into one of exactly its length.
	Array<Ref<Item>> used(materials.size());
	std::ranges::copy(materials, used.begin());
	Service& service = Service::gI();
	switch (mode) {
	case MultiClientAutomation::feedsGem: return service.ngockham(Service::LUYENNGOC, nullptr, target, used);
	case MultiClientAutomation::movesOptions: return service.dichchuyen(target, used);
	case MultiClientAutomation::refines: return service.tinhluyen(target, used);
	// Whatever is none of the three modes above ends here, `noWorkflow` too, so the caller must
	// pass a real mode. Only this call uses `isForGold`.
	default: service.upgradeItem(target, used, isForGold);
	}
}

} // namespace vestarn
