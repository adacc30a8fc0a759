/*
 * Raises equipment with crystals on one bench and sets gems into it on the other. In both, take()
 * sorts a chosen item into its cell or refuses it, lines() shows help or the price and chance, and
 * begin() checks level and money. From there the shared base goes through up to two questions,
 * about wasted stones and about equipment that isn't locked, before the bench's own send() makes
 * the request. Prices and needs are looked up by level in tables that may have no entry for it.
 */
#include "itempanels/UpgradeBench.h"

#include "chars/CharItems.h"
#include "core/Text.h"
#include "front/Command.h"
#include "gamescreen/GameTables.h"
#include "gamescreen/Info.h"
#include "itempanels/Stones.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/SmallImage.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

// Both kinds of coins pay together: 3000 xu and 2500 yen cover a price of 5000. The sum is made in
// 64 bits, as two large ints could overflow.
std::int64_t purse() { return std::int64_t{OwnChar::items().xu} + OwnChar::items().yen; }

void tellPoor(const std::string& what) { InfoMe::addInfo(what, 15, mFont::tahoma_7_red); }

TextBox::Line chanceLine(int percent)
{
	return {mFont::tahoma_7_yellow, text(mResources::PERCENT, ": ", percent, "%")};
}

} // namespace

// Either item may be null, and then its level is left out; the arrow is drawn anyway.
void paintRise(mGraphics& g, const Card& frame, const Ref<Item>& from, const Ref<Item>& to)
{
	constexpr int arrow = 942;
	const auto& font = mFont::tahoma_7_yellow;
	if (from)
		frame.right(g, font, frame.w - 40, 40, text("(+", from->upgrade, ")"));
	if (to)
		frame.left(g, font, 138, 40, text("(+", to->upgrade, ")"));
	SmallImage::drawSmallImage(g, arrow, frame.x + 88, frame.y + 47, mGraphics::TRANS_NONE,
							   mGraphics::CENTRED);
}

SoftKeys CrystalFedBench::softKeys()
{
	SoftKeys keys = Bench::softKeys();
	// With the title selected, the centre key does the same as the left one, without a label of
	// its own.
	if (page == benchPage && isTitleSelected() && keys.left)
		keys.center = make<Command>("", keys.left->act);
	return keys;
}

// False means that the item is neither a crystal nor a protection, and the caller has to deal with
// it. A new protection takes the cell of one that lies there already instead of filling a second
// cell.
bool CrystalFedBench::takeStone(const Ref<Item>& item)
{
	const bool isProtection = item->template_->type == Item::TYPE_PROTECT;
	if (!isProtection && !item->isTypeCrystal())
		return false;
	for (int cell = plan_.large; isProtection && cell < slots_.count(); cell++)
		if (const Ref<Item> there = slots_.at(cell); there && there->template_->type == Item::TYPE_PROTECT) {
			slots_.put(cell, item);
			return true;
		}
	putSmall(item);
	return true;
}

void CrystalFedBench::sendAfterQuestions(int percent)
{
	// Exactly 250 percent passes without a question; 251 asks first. A yes leads on to
	// askToLock(), so both questions can come one after the other.
	if (percent > Stones::wastefulPercent)
		ask(mResources::PERCENT_BIG, &CrystalFedBench::askToLock);
	else
		askToLock();
}

void CrystalFedBench::askToLock()
{
	if (equipment() && !equipment()->isLock)
		ask(mResources::CONFIRMUPGRADE, &CrystalFedBench::send);
	else
		send();
}

// Upgrade

void UpgradeBench::update()
{
	const Ref<Item> item = large();
	// The preview is made anew only when it no longer fits: for an item at +4 it must be the same
	// template at +5 with the same expiry. Without the level test, an item that has just risen
	// would keep its old preview.
	const bool isUpToDate = item && preview_ && preview_->template_ == item->template_ &&
							preview_->upgrade == item->upgrade + 1 && preview_->expires == item->expires;
	if (!item || item->isUpMax())
		preview_ = nullptr;
	else if (!isUpToDate)
		preview_ = item->viewNext(item->upgrade + 1);
	Bench::update();
}

Ref<Item> UpgradeBench::shown(int cell) const { return cell == previewCell ? preview_ : Bench::shown(cell); }

void UpgradeBench::take(const Ref<Item>& item)
{
	constexpr int leastLevel = 10;
	// What isn't worn can only be a stone here. Equipment must be of level 10 or more and of a
	// type up to TYPE_PHU, and not yet at its highest upgrade.
	if (!item->isTypeBody()) {
		if (!takeStone(item))
			refuse(mResources::ONLY_UPGRADE);
	} else if (item->template_->level < leastLevel || item->template_->type > Item::TYPE_PHU) {
		refuse(mResources::BODY_NOTUPGRADE);
	} else if (item->isUpMax()) {
		refuse(mResources::BODY_MAXUPGRADE);
	} else {
		slots_.put(0, item);
	}
}

// Only careful work costs gold. The item is read without a test, here and in percent(), so lines()
// and begin() return early when there is none.
int UpgradeBench::gold() const { return isCareful() ? Stones::entry(GameScr::goldUps, large()->upgrade) : 0; }

int UpgradeBench::percent() const
{
	return Stones::percent(Stones::worth(small()), Stones::nextUpgrade(*large()).needed);
}

MyVector<TextBox::Line> UpgradeBench::lines() const
{
	const Ref<Item> item = large();
	const auto& words = mResources::HELPUPGRADE;
	if (!item)
		return {help(words[0]), help(words[1]), help(words[2])};
	if (item->isUpMax())
		return {{mFont::tahoma_7_yellow, words[3]}};
	return {price(mResources::COINLOCKNEED, Stones::nextUpgrade(*item).coins, purse()),
			price(mResources::GOLDNEED, gold(), OwnChar::items().luong),
			chanceLine(Stones::chance(percent(), item->upgrade, isCareful()))};
}

void UpgradeBench::begin()
{
	const Ref<Item> item = large();
	if (!item)
		return;
	// Tested before any price is looked up, since there is no next level to pay for.
	if (item->isUpMax() || item->upgrade < 0)
		return GameCanvas::startOKDlg("Trang bị đã đạt hoặc vượt giới hạn cường hóa thông thường.");
	if (purse() < Stones::nextUpgrade(*item).coins)
		return tellPoor(mResources::NOT_ENOUGH_COIN_UPGRADE);
	if (OwnChar::items().luong < gold())
		return tellPoor(mResources::NOT_ENOUGH_GOLD_UPGRADE);
	sendAfterQuestions(percent());
}

void UpgradeBench::send()
{
	// Tested once more, because the bench may have changed while the questions were open.
	if (!isReady())
		return;
	Service::gI().upgradeItem(large(), small(), isCareful());
}

void UpgradeBench::paintAround(mGraphics& g, const Card& frame) const
{
	paintRise(g, frame, large(), preview_);
}

// Inlay

void InlayBench::take(const Ref<Item>& item)
{
	if (item->isTypeNgocKham())
		slots_.put(gemCell, item);
	else if (item->isTypeBody())
		slots_.put(equipmentCell, item);
	else if (!takeStone(item))
		refuse(mResources::ONLY_UPGRADE);
}

MyVector<TextBox::Line> InlayBench::lines() const
{
	constexpr int priceOption = 123;
	if (!gem() || !equipment()) {
		MyVector<TextBox::Line> lines;
		for (const std::string& line : mResources::HELPKHAMNGOC)
			lines.addElement(help(line));
		return lines;
	}
	// The level of the gem, not of the equipment, chooses the entry.
	const int level = gem()->upgrade, needed = Stones::entry(GameScr::upWeapon, level);
	// An entry the table doesn't have comes back as 0, so this catches a short table as well as an
	// empty entry, before a chance is worked out.
	if (needed < 1 || !GameScr::maxPercents.has(level))
		return {{mFont::tahoma_7_yellow, "Cấp trang bị chưa có cấu hình khảm."}};
	const int percent = Stones::percent(Stones::worth(small()), needed);
	return {price(mResources::COINLOCKNEED, paramOf(*gem(), priceOption).value_or(0), purse()),
			chanceLine(Stones::chance(percent, level, false))};
}

void InlayBench::begin()
{
	if (!gem())
		return;
	const int level = gem()->upgrade, needed = Stones::entry(GameScr::upWeapon, level);
	// The has() test also guards the direct index into coinUpWeapons below, which doesn't go
	// through Stones::entry().
	if (needed < 1 || !GameScr::coinUpWeapons.has(level))
		return GameCanvas::startOKDlg("Chưa có cấu hình khảm ngọc cho cấp trang bị này.");
	if (purse() < GameScr::coinUpWeapons[level])
		return tellPoor(mResources::NOT_ENOUGH_COIN_UPGRADE);
	sendAfterQuestions(Stones::percent(Stones::worth(small()), needed));
}

void InlayBench::send()
{
	if (!isReady())
		return;
	Service::gI().ngockham(Service::KHAMNGOC, equipment(), gem(), small());
}

void InlayBench::paintAround(mGraphics& g, const Card& frame) const
{
	// Centred in a width of 176, the sign stands at 88, where paintRise() puts its arrow.
	frame.part(0, 0, 176, 0).centre(g, mFont::tahoma_7b_yellow, 40, "+");
}

} // namespace vestarn
