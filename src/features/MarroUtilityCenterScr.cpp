/*
 * Asks the server for the contents of the open tab, reads its answers and builds the keys that
 * send the player's actions. A chosen tab sets wanted_ and asks anew; receive then sorts the
 * answer by kind into the summary, the mails, a wheel or the seal shop, while a wheel's result
 * only opens a dialog. Keys that act on a selected row check first that the row is there. The
 * summary's counters are also copied into static fields for use outside this screen.
 */
#include "features/MarroUtilityCenterScr.h"

#include <algorithm>
#include <utility>

#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "core/Guard.h"
#include "core/Text.h"
#include "features/BijuuRaidScr.h"
#include "front/Command.h"
#include "gamescreen/Screen.h"
#include "net/Service.h"
#include "shell/Canvas.h"

namespace vestarn {

void MarroUtilityCenterScr::ask() { Service::gI().requestMarroUtilityCenter(wanted_, wheelType_, 0); }

/** The page stays the one that was left, but what another character was told is nobody else's business. */
void MarroUtilityCenterScr::opened()
{
	const int me = Char::getMyChar()->charID;
	// exchange stores the present id and returns the former one, so a change of character, or the
	// first opening with -1, leads to page 0.
	showTab(std::exchange(owner_, me) == me ? tab : 0);
	wanted_ = summary;
}

void MarroUtilityCenterScr::tabChosen(int index)
{
	showTab(index);
	wanted_ = page().own.asks;
	askAnew();
}

// --- What the server tells ---

void MarroUtilityCenterScr::receive(int kind, myReader& in)
{
	switch (kind) {
	case 0: FeatureScr::receive(kind, in); break;
	case 1: read(in, [&] { readMails(in); }); break;
	case 2: read(in, [&] { readWheel(in); }); break;
	case 3: guard("the wheel's result", [&] { readWheelResult(in); }); break;
	case 4: read(in, [&] { readBossShop(in); }); break;
	}
}

void MarroUtilityCenterScr::readAnswer(myReader& in)
{
	dayLogin_ = in.readInt();
	timeOnline_ = in.readInt();
	dailyLeft_ = in.readInt();
	dailyMax_ = in.readInt();
	dungeonsLeft_ = in.readInt();
	vipLevel_ = in.readUnsignedByte();
	vipName_ = CharDecorations::canonicalVipName(vipLevel_, in.readUTF());
	in.readInt(); // unread mails
	bossSeals_ = in.readLong();
	// Two loops, because the message holds the tickets of both wheels and then the spins of both.
	for (auto& wheel : wheels_)
		wheel.tickets = in.readInt();
	for (auto& wheel : wheels_)
		wheel.spins = in.readInt();
	freeNormal_ = in.readBoolean();

	// The id is stored with the counters so that their readers can tell whose numbers these are.
	SummaryPlayerId = Char::getMyChar()->charID;
	DailyRemaining = dailyLeft_;
	DailyLimit = dailyMax_;
	DungeonRemaining = dungeonsLeft_;
}

void MarroUtilityCenterScr::readMails(myReader& in)
{
	mails_ = readRows<MailData>(in, [&] {
		return MailData{in.readLong(), in.readUTF(),     in.readUTF(), in.readUTF(),
						in.readUTF(),  in.readBoolean(), in.readUTF(), in.readUTF()};
	});
}

void MarroUtilityCenterScr::readWheel(myReader& in)
{
	// Any byte but 0 becomes 1, which keeps the type a valid index into the two wheels_.
	wheelType_ = in.readUnsignedByte() != 0;
	wheels_[wheelType_].tickets = in.readInt();
	wheels_[wheelType_].spins = in.readInt();
	// The flag is read for either wheel to keep the stream in step, but only the normal wheel may
	// change freeNormal_.
	if (const bool isFree = in.readBoolean(); wheelType_ == 0)
		freeNormal_ = isFree;
	wheelAllowed_ = in.readBoolean();
	wheelRewards_ = readRows<RewardData>(in, [&] {
		return RewardData{in.readInt(), in.readUTF(), in.readUTF(), in.readInt(), 0};
	});
}

void MarroUtilityCenterScr::readWheelResult(myReader& in)
{
	in.readUnsignedByte(); // the wheel
	const std::string first = in.readUTF(), second = in.readUTF();
	const bool wasFree = in.readBoolean();
	GameCanvas::startOKDlg(
		text("Chúc mừng!\n", first, "\n", second, wasFree ? "\nLượt quay miễn phí hôm nay" : ""));
}

void MarroUtilityCenterScr::readBossShop(myReader& in)
{
	bossSeals_ = in.readLong();
	bossRewards_ = readRows<RewardData>(in, [&] {
		// In this message the price comes before the reward, unlike in the struct, so the reward
		// is filled in afterwards.
		RewardData row{in.readInt(), in.readUTF(), "", 0, in.readLong()};
		row.reward = in.readUTF();
		return row;
	});
}

// --- What the player can do ---

Ref<Command> MarroUtilityCenterScr::sends(const std::string& caption, Action action, std::int64_t id)
{
	// The id is passed twice: narrowed to int and, last, in full, since mail ids have 64 bits.
	return request(caption,
				   [=] { Service::gI().requestMarroUtilityCenter(action, static_cast<int>(id), id); });
}

SoftKeys MarroUtilityCenterScr::activityKeys()
{
	return {make<Command>("Đại chiến", [] { BijuuRaidScr::gI().open(); }), sends("Làm mới", summary)};
}

SoftKeys MarroUtilityCenterScr::auctionKeys()
{
	return {.center = make<Command>("Vào chợ", [] {
				GameScr::gI().switchToMe();
				Service::gI().requestMarroUtilityCenter(enterMarket, 0, 0);
			})};
}

SoftKeys MarroUtilityCenterScr::mailKeys()
{
	// Claiming all needs no selection, so this key is there even when no mail is chosen.
	SoftKeys keys{.left = sends("Nhận tất cả", claimAllMails)};
	if (mails_.has(selected) && !mails_.elementAt(selected).claimed)
		keys.center = sends("Nhận thư", claimMail, mails_.elementAt(selected).id);
	return keys;
}

SoftKeys MarroUtilityCenterScr::sealsKeys()
{
	if (!bossRewards_.has(selected))
		return {};
	return {.center = sends("Đổi quà", buyForSeals, bossRewards_.elementAt(selected).id)};
}

SoftKeys MarroUtilityCenterScr::wheelKeys()
{
	// 1 - wheelType_ is the other wheel, 1 for 0 and 0 for 1, and the caption names that one.
	return {sends(wheelType_ ? "Quay thường" : "Quay VIP", showWheel, 1 - wheelType_),
			order("Quay", [type = wheelType_] { Service::gI().requestMarroUtilityCenter(spin, type, 0); })};
}

} // namespace vestarn
