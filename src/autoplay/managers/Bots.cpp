/*
 * Runs four jobs for the logged-in character: bets on the wheel, one armed trade, moving listed
 * items between bag and box, and repeated tries on one bench item. Each job checks its settings
 * and its own timer, takes at most one step per call and keeps what it must remember in `now`. The
 * trade comes first, and box and workbench rest while a trade partner is there. The arm functions
 * check the settings and raise the flags that the updates act on; the updates lower them when a
 * job is over.
 */
#include "autoplay/managers/Bots.h"

#include <algorithm>
#include <functional>

#include "autoplay/Code.h"
#include "autoplay/Lists.h"
#include "autoplay/Patience.h"
#include "autoplay/managers/AutoActivityManager.h"
#include "autoplay/managers/Managers.h"
#include "autoplay/managers/MultiClientAutomation.h"
#include "autoplay/managers/PanelWork.h"
#include "chars/Char.h"
#include "chars/CharItems.h"
#include "core/Clock.h"
#include "core/Guard.h"
#include "core/Time.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "front/Dialog.h"
#include "gamescreen/World.h"
#include "itempanels/ItemInfo.h"
#include "itempanels/SplitBench.h"
#include "net/Service.h"
#include "net/Session.h"
#include "shell/Canvas.h"
#include "shell/Input.h"
#include "shell/Res.h"

namespace vestarn {

using namespace MultiClientAutomation;

namespace {

/** When each last did something, and what is under way. */
struct Runtime {
	std::int64_t betAt = 0, nextBet = 15'000;
	std::int64_t tradeOpenedAt = 0;
	std::int64_t storedAt = 0;
	std::int64_t workedAt = 0;
	int attempts = 0;
	bool awaitsEnd = false; // has accepted the trade
};
During<Runtime> now{thisLogin};

std::int64_t time() { return Clock::steady(); }

using Clock::takeTurn;

using Filter = std::function<bool(const Item&)>;

/** In the order of the bag. */
MyVector<Ref<Item>> inBag(int most, const Filter& suits)
{
	// The template is tested before `suits` is called, so a filter may read `template_` without a
	// test of its own.
	MyVector<Ref<Item>> items;
	for (const Ref<Item>& item : OwnChar::items().bag)
		if (items.size() < most && item && item->template_ && suits(*item))
			items.addElement(item);
	return items;
}

bool isListed(const Item& item, const Setting<std::string>& ids)
{
	return item.template_ && containsNumber(ids.get(), item.template_->id);
}

// --- the wheel ---

constexpr struct {
	// Bounds of the stake in xu, indexed by `vxmmType`, which must therefore be 0 or 1.
	int least, most;
} stakes[] = {{10'000, 1'000'000}, {10'000'000, 50'000'000}};

void updateVxmm()
{
	constexpr int leastPause = 12'000, morePause = 14'000, wheel = 100;
	if (!vxmmEnabled || time() - now.betAt < now.nextBet)
		return;
	const auto& table = stakes[vxmmType];
	// The player's range is fitted into that of the table, and its upper end also to the xu at
	// hand. For type 0 with a range of 5'000 to 2'000'000 and 300'000 xu, low is 10'000 and high
	// is 300'000. With less xu than low, high falls below low and no bet is made.
	const int low = std::max(table.least, vxmmMin.get());
	const int high = std::min({table.most, std::max(low, vxmmMax.get()), OwnChar::items().xu});
	if (high < low)
		return;
	Service::gI().luckyDraw(wheel, text(low + Res::random(0, high - low + 1)), vxmmType);
	now.betAt = time();
	now.nextBet = leastPause + Res::random(0, morePause);
}

// --- one trade ---

MyVector<Ref<Item>> goods()
{
	// Gathered anew on each call, so that the check before arming and the later offer each see the
	// bag as it is at that moment.
	return inBag(tradeMaxSlots,
				 [](const Item& item) { return !item.isLock && isListed(item, tradeItemIds); });
}

/** The partner may still go back on it, or have no room. */
void watchForEnd()
{
	// A trade has ended, well or not, once the panel names no partner any more; only
	// `isTradeComplete` tells the two apart.
	if (!now.awaitsEnd || !PanelWork::tradePartner().empty())
		return;
	now.awaitsEnd = false;
	Code::sayEnd(PanelWork::isTradeComplete() ? "Giao dịch một lần đã hoàn tất."
											  : "Giao dịch một lần không thành.");
}

/** Names may differ in nothing but their case: only the very same one is meant. */
void invitePartner()
{
	// Patience is asked last, so only for a character on this map whose name matches. The return
	// ends the search at that one.
	for (const Ref<Char>& other : GameScr::vCharInMap)
		if (other && other->cName == tradeTarget.get() && Patience::allows(other->cName + " giao dịch"))
			return Service::gI().tradeInvite(other->charID);
}

/** It has come about without the player, who doesn't use it either. */
bool isPartnerAsleep()
{
	constexpr int patience = 60'000;
	// The later of the two times counts: an act of the partner or a press by the player each puts
	// off the end by a full 60 seconds.
	return time() - std::max(PanelWork::partnerActedAt(), GameCanvas::lastTimePress) >= patience;
}

void endTrade(const std::string& partner)
{
	// With `awaitsEnd` lowered as well, `watchForEnd` doesn't report the same trade a second time.
	tradeArmed = now.awaitsEnd = false;
	PanelWork::endTrade();
	Code::sayEnd("Đã hủy giao dịch: " + partner + " không trả lời.");
}

// Works out from the panel on each call how far the trade is: it invites while nobody is there,
// offers once the named partner has been there for 1.5 seconds and accepts after 8. `tradeArmed`
// holds until the acceptance, then `awaitsEnd` takes over until the panel closes.
void updateTrade()
{
	constexpr int beforeOffer = 1'500, beforeAccept = 8'000;
	watchForEnd();
	const std::string partner = PanelWork::tradePartner();
	const bool isOn = tradeArmed && !tradeTarget.get().empty();
	// After the acceptance `tradeArmed` is already false, so `awaitsEnd` must count here too.
	// Otherwise a partner who never answers would keep the trade open, and with it hold back box
	// and workbench.
	if (!partner.empty() && (now.awaitsEnd || (isOn && partner == tradeTarget.get())) && isPartnerAsleep())
		return endTrade(partner);
	if (!isOn || partner != tradeTarget.get()) {
		// With no partner, or with another one, the pauses start from the beginning when the right
		// one comes; 0 stands for not open.
		now.tradeOpenedAt = 0;
		if (isOn && partner.empty())
			invitePartner();
		return;
	}
	if (now.tradeOpenedAt == 0)
		now.tradeOpenedAt = time();
	// Both pauses count from the opening: a trade first seen at 100'000 is offered from 101'500
	// and accepted from 108'000, if the panel allows it by then.
	const std::int64_t open = time() - now.tradeOpenedAt;
	if (PanelWork::mayOffer() && open >= beforeOffer) {
		const auto items = goods();
		// The listed items may have left the bag since the trade was armed.
		if (items.isEmpty()) {
			tradeArmed = false;
			return Code::sayEnd("Đã hủy giao dịch: không còn vật phẩm đúng ID.");
		}
		PanelWork::offer(items);
	} else if (PanelWork::mayAccept() && open >= beforeAccept) {
		PanelWork::accept();
		now.awaitsEnd = true;
		// The player has confirmed a single trade, so no new invitation may go out once this one
		// closes.
		tradeArmed = false;
	}
}

// --- the box ---

void updateStorage()
{
	constexpr int pause = 1'500;
	// `takeTurn` stands last, so it is asked only when nothing else is in the way.
	if (storageMode == noStorage || !PanelWork::isBoxOpen() || storageItemIds.get().empty() ||
		Managers::isRefused() || !takeTurn(now.storedAt, pause))
		return;
	const Char& me = *Char::getMyChar();
	const bool takes = storageMode == takesItems;
	const auto& from = takes ? me.items->box : me.items->bag;
	// One item per turn, the first that fits. Locked items may come out of the box but are not put
	// into it.
	const auto item = std::ranges::find_if(from, [&](const Ref<Item>& each) {
		return each && (takes || !each->isLock) && isListed(*each, storageItemIds);
	});
	// The second text is made of direction, slot and quantity, so it repeats as long as a move has
	// had no effect.
	if (item == from.end() ||
		!Patience::allows("rương", text(takes, (*item)->indexUI, ' ', (*item)->quantity)))
		return;
	if (takes)
		Service::gI().itemBoxToBag((*item)->indexUI);
	else
		Service::gI().itemBagToBox((*item)->indexUI);
}

// --- one item on the workbench ---

constexpr int transferStone = 454, transferStonesNeeded = 20;

/** What its bench takes, of what the player has listed. */
MyVector<Ref<Item>> materialsFor(const Ref<Item>& target)
{
	constexpr int upgradeCells = 18, cells = 24;
	// Compares the object, not the id: another item of the same kind may serve as material, the
	// target itself may not.
	const auto isOther = [&](const Item& item) {
		return &item != target.get() && isListed(item, workflowMaterialIds);
	};
	switch (workflowMode) {
	case feedsGem:
		return inBag(cells, [&](const Item& item) {
			// Here the id of the target is ruled out too, so a second gem of its kind is not used
			// up.
			return !item.isLock && item.isTypeNgocKham() && isOther(item) &&
				   item.template_->id != workflowTargetId;
		});
	// The player's list plays no part here: only unlocked transfer stones count, and no more than
	// one transfer needs.
	case movesOptions:
		return inBag(transferStonesNeeded,
					 [](const Item& item) { return !item.isLock && item.template_->id == transferStone; });
	case refines: {
		const auto need = RefineBench::needOf(*target).value_or(RefineBench::Need{});
		return inBag(need.count,
					 [&](const Item& item) { return !item.isLock && item.template_->id == need.essence; });
	}
	default:
		// Unlike in the cases above, locked items count as well.
		return inBag(upgradeCells, [&](const Item& item) {
			return isOther(item) && isOneOf(item.template_->type, {Item::TYPE_CRYSTAL, Item::TYPE_PROTECT});
		});
	}
}

/** As its bench has it. */
bool isUpgradable(const Item& item)
{
	constexpr int leastLevel = 10;
	return item.isTypeBody() && item.template_->type <= Item::TYPE_PHU && item.template_->level >= leastLevel;
}

/** Why it must not go on, or nothing. */
std::string obstacle(const Ref<Item>& target)
{
	// The order matters: the checks further down read the target, so a missing one must be caught
	// first.
	if (!target)
		return "Không tìm thấy vật phẩm mục tiêu.";
	if (workflowMode == upgrades && !isUpgradable(*target))
		return "ID mục tiêu không phải trang bị có thể nâng cấp.";
	// With a goal of +8, an item at +7 goes on and one at +8 stops.
	if (workflowMode == upgrades && (target->isUpMax() || target->upgrade >= workflowUpgradeTarget))
		return text("Trang bị đã đạt mốc +", workflowUpgradeTarget, ".");
	const auto need = RefineBench::needOf(*target);
	if (workflowMode == refines && !need)
		return mResources::CAN_NOT_TINHLUYEN;
	const int found = materialsFor(target).size();
	// `need` is read in refining mode only, where a missing one has already led to a return above.
	if (found == 0 || (workflowMode == refines && found < need->count))
		return "Không tìm thấy nguyên liệu.";
	if (workflowMode == movesOptions && found < transferStonesNeeded)
		return "Dịch chuyển cần đủ 20 chuyển tinh thạch.";
	return "";
}

// Makes one try at a time on the bench that belongs to the mode. While that bench is closed or an
// answer is awaited it merely waits and stays armed; an obstacle or the limit of tries disarms it.
void updateWorkflow()
{
	constexpr int pause = 4'000;
	// The time is only compared here and set further down, so a call that returns before the work
	// begins doesn't cost a pause.
	if (!workflowArmed || workflowMode == noWorkflow || !PanelWork::isBenchOpen(workflowMode) ||
		Managers::awaitsAnswer() || time() - now.workedAt < pause)
		return;
	const Ref<Item> target = AutoActivityManager::findBagItem(workflowTargetId);
	if (workflowMode == refines && target && !isKnown(*target))
		return askWhenUnknown(*target); // how far it is
	// Checked before each try, as the one before may have used up material or raised the item to
	// its goal.
	if (const std::string why = obstacle(target); !why.empty())
		return stopWorkflow(why);
	now.workedAt = time();
	PanelWork::begin(workflowMode, target, materialsFor(target), workflowUpgradeGold);
	// Tries are counted, whether they succeed or not. With a limit of 3, the third one is still
	// begun and the work is disarmed right after it.
	if (++now.attempts < workflowMaxAttempts)
		return;
	workflowArmed = false;
	Code::sayEnd(text("Quy trình đã đạt giới hạn ", workflowMaxAttempts, " lần và tự dừng."));
}

} // namespace

void Bots::update()
{
	if (!Session_ME::isLoggedIn || !Char::myChar || Char::myChar->charID <= 0)
		return;
	guard("wheel", updateVxmm);
	guard("one trade", updateTrade);
	// Any open trade counts, also one that was not armed here, so neither job below moves an item
	// meanwhile.
	if (!PanelWork::tradePartner().empty())
		return;
	guard("box", updateStorage);
	guard("workbench", updateWorkflow);
}

// Leaves the first reason it finds in `error`; an empty `error` is what makes the result true.
bool MultiClientAutomation::validateTrade(std::string& error)
{
	error.clear();
	if (tradeTarget.get().empty())
		error = "Chưa đặt tên người nhận.";
	else if (tradeItemIds.get().empty())
		error = "Chưa đặt ID vật phẩm.";
	else if (goods().isEmpty())
		error = "Không tìm thấy vật phẩm không khóa đúng ID trong hành trang.";
	return error.empty();
}

void MultiClientAutomation::armTrade()
{
	std::string error;
	if (!validateTrade(error))
		return GameCanvas::startOKDlg(error);
	tradeArmed = true;
	// If the partner's trade is already open, the pauses before offer and acceptance still run in
	// full from now.
	now.tradeOpenedAt = 0;
	Code::say("Đã xác nhận giao dịch một lần → " + tradeTarget.get());
}

bool MultiClientAutomation::shouldAutoAcceptTrade(const std::string& name)
{
	// Without the test for an empty name, such a name would match a target that is not set.
	return tradeArmed && !name.empty() && name == tradeTarget.get();
}

void MultiClientAutomation::armWorkflow()
{
	if (workflowMode == noWorkflow || workflowTargetId < 0 || workflowMaterialIds.get().empty())
		return GameCanvas::startOKDlg("Hãy chọn chế độ, ID mục tiêu và ID nguyên liệu trước.");
	// Each confirmation by the player grants the full number of tries again.
	now.attempts = 0;
	workflowArmed = true;
	Code::say(text("Đã xác nhận quy trình · tối đa ", workflowMaxAttempts, " lần"));
}

void MultiClientAutomation::stopWorkflow(const std::string& reason)
{
	workflowArmed = false;
	Code::sayEnd("Đã dừng quy trình: " + reason);
}

void MultiClientAutomation::nextWorkflowMode()
{
	// What the player confirmed was meant for the old mode, so the new one has to be confirmed
	// again.
	workflowArmed = false;
	now.attempts = 0;
	// Goes round, from `upgrades` back to 0, and so relies on `upgrades` being the highest mode.
	workflowMode = (workflowMode + 1) % (upgrades + 1);
}

const char* MultiClientAutomation::workflowName()
{
	// Indexed by the mode, so the order must follow the numbers of the modes.
	constexpr const char* names[] = {"Tắt", "Luyện/khảm ngọc", "Dịch chuyển", "Tinh luyện", "Auto Đập Đồ"};
	return names[workflowMode];
}

} // namespace vestarn
