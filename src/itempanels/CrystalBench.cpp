/*
 * Runs two benches, one melting crystals into a higher one and one refining essences. For both,
 * the small cells are the whole state: counts, result, price and readiness are worked out from
 * them anew at each call, so nothing has to be kept in step when a cell changes. Things are
 * checked when they are taken from the bag and again in begin, which refuses with a message or
 * sends the cells to the server.
 */
#include "itempanels/CrystalBench.h"

#include <algorithm>

#include "chars/CharItems.h"
#include "core/Numbers.h"
#include "core/Text.h"
#include "gamescreen/GameTables.h"
#include "itempanels/Stones.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/mFont.h"

namespace vestarn {

// Crystals are the templates from 0 on, by their level.
constexpr int level11 = 10, level12 = 11;
constexpr int commonEssence = 455, rareEssence = 456, highEssence = 457;

void CrystalBench::take(const Ref<Item>& item)
{
	if (item->isTypeCrystal())
		putSmall(item);
	else
		refuse(mResources::ONLY_CRYSTAL);
}

int CrystalBench::count() const
{
	return static_cast<int>(std::ranges::count_if(small(), [](const auto& item) { return bool(item); }));
}

bool CrystalBench::hasOne(bool isLocked) const
{
	return std::ranges::any_of(small(), [=](const auto& item) { return item && item->isLock == isLocked; });
}

/** The first crystal that is worth as much as all of them, or the best there is. */
int CrystalBench::result() const
{
	// The loop relies on a table that rises with the level. With values 1, 4, 16 and a worth of 5,
	// below ends at 1 and the result is 2; a worth of exactly 4 gives 1, as the comparison is
	// strict. A worth of 20 would give 3 and is held at 2. Without a table the result is 0.
	const std::int64_t worth = Stones::worth(small());
	const auto& table = GameScr::crystals;
	const int known = table ? table.length() : 0;
	int below = -1;
	for (int crystal = 0; crystal < known; crystal++)
		if (table[crystal] < worth)
			below = crystal;
	return std::clamp(below + 1, 0, std::max(0, known - 1));
}

MyVector<TextBox::Line> CrystalBench::lines() const
{
	const auto& words = mResources::HELPCRYSTAL;
	if (!isReady()) {
		if (isForCoins())
			return {help(words[1]), help(words[2])};
		return {help(words[0]), help(words[1]), help(words[2])};
	}
	const CharItems& mine = OwnChar::items();
	const int crystal = result(), coins = Stones::entry(GameScr::coinUpCrystals, crystal);
	const int percent = Stones::percent(Stones::worth(small()), Stones::entry(GameScr::crystals, crystal));
	// Paying with both kinds of money makes the result locked in any case; for coins, a single
	// locked crystal is enough.
	const bool isLocked = !isForCoins() || hasOne(true);
	return {{mFont::tahoma_7_yellow,
			 text(mResources::CRYSTALOUT, " ", crystal + 1, isLocked ? " " + mResources::LOCK : "")},
			isForCoins() ? price(mResources::COINNEED, coins, mine.xu)
						 : price(mResources::COINLOCKNEED, coins, std::int64_t{mine.xu} + mine.yen),
			{mFont::tahoma_7_yellow, text(mResources::PERCENT, ": ", percent, "%")}};
}

void CrystalBench::begin()
{
	const auto isHighest = [](const auto& item) { return item && item->template_->id == level12; };
	const CharItems& mine = OwnChar::items();
	// Widened before adding, so that two large sums cannot overflow an int.
	const std::int64_t purse = isForCoins() ? mine.xu : std::int64_t{mine.xu} + mine.yen;
	if (std::ranges::any_of(small(), isHighest))
		refuse(mResources::UP_MAX);
	else if (!isReady())
		refuse(mResources::NOT_ENOUGH_UPPEARL);
	else if (purse < Stones::entry(GameScr::coinUpCrystals, result()))
		refuse(mResources::NOT_ENOUGH_COIN_UPPEARL);
	else if (hasOne(isForCoins())) // what comes out is locked, unlike some of them
		ask(mResources::CONFIRMUPPEARL, &CrystalBench::send);
	else
		send();
}

void CrystalBench::send()
{
	// This also runs as the answer to a question, and the cells may have changed while it was
	// open.
	if (!isReady())
		return;
	if (isForCoins())
		Service::gI().crystalCollect(small());
	else
		Service::gI().crystalCollectLock(small());
}

// Essences

EssenceBench::Content EssenceBench::content() const
{
	// Without a crystal its template stays -1, so comparisons with level11 and level12 fail as
	// they should.
	Content content;
	for (const Ref<Item>& item : small()) {
		if (!item)
			continue;
		content.common += item->template_->id == commonEssence;
		content.rare += item->template_->id == rareEssence;
		if (item->isTypeCrystal()) {
			content.crystals++;
			content.crystal = item->template_->id;
		}
	}
	return content;
}

void EssenceBench::take(const Ref<Item>& item)
{
	const int kind = item->template_->id;
	if (!item->isTypeCrystal() && !isOneOf(kind, {commonEssence, rareEssence}))
		return refuse(kind == highEssence ? mResources::ONLY_LUYENTHACH1 : mResources::ONLY_LUYENTHACH2);
	if (item->isTypeCrystal() && kind < level11)
		return GameCanvas::startOKDlg(mResources::ONLY_LUYENTHACH5);
	if (item->isTypeCrystal())
		slots_.put(crystalCell, item);
	else
		putEssence(item);
}

// The two kinds of essence may not be mixed. The limit counts what lies there already: without a
// crystal the ninth still goes in and the tenth is refused, with one the third goes in and the
// fourth is refused.
void EssenceBench::putEssence(const Ref<Item>& item)
{
	const auto [common, rare, crystals, crystal] = content();
	const int others = item->template_->id == commonEssence ? rare : common;
	if (others > 0)
		GameCanvas::startOKDlg(mResources::ONLY_LUYENTHACH6);
	else if (common + rare > (crystals > 0 ? 2 : 8))
		GameCanvas::startOKDlg(mResources::MAX_LUYENTHACH1);
	else
		putSmall(item);
}

bool EssenceBench::isReady() const
{
	const auto [common, rare, crystals, crystal] = content();
	if (common > 8 || rare > 8)
		return true;
	return crystals == 1 && ((crystal >= level11 && common > 2) || (crystal > level11 && rare > 2));
}

void EssenceBench::begin()
{
	const auto [common, rare, crystals, crystal] = content();
	const bool isWithCrystal = crystal >= level11;
	if (crystals > 1)
		return GameCanvas::startOKDlg(mResources::ONLY_LUYENTHACH3);
	// A crystal can be added after the essences, when putEssence no longer has a say: nine
	// essences and then a crystal are stopped here, as 9 is more than 3.
	if (std::max(common, rare) > (isWithCrystal ? 3 : 9))
		return GameCanvas::startOKDlg(mResources::MAX_LUYENTHACH1);
	if (common + rare < 3)
		return GameCanvas::startOKDlg(mResources::NOT_ENOUGH_LUYENTHACH1);
	if ((crystal == level11 && rare == 3) || (crystal == level12 && common == 3))
		return GameCanvas::startOKDlg(mResources::ONLY_LUYENTHACH4);
	Service::gI().luyenthach(small());
}

MyVector<TextBox::Line> EssenceBench::lines() const
{
	const auto& words = mResources::LUYEN_THACH; // one sentence
	return {{mFont::tahoma_7_white, text(words[0], " ", words[1], " ", words[2])}};
}

} // namespace vestarn
