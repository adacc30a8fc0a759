/*
 * Builds the menus for clan affairs, ranks, members and stored things, and decides by the
 * character's rank what several of them offer. An entry leads to a server request, a question, a
 * further menu or a changed setting. Unlocking storage, raising the clan's level and leaving the
 * clan pass through a yes/no dialog first. Commands run later than the menu is built, so they
 * carry copies of names, cells and callbacks instead of references to the caller's data.
 */
#include "panels/ClanMenus.h"
#include "chars/OwnChar.h"

#include "chars/Char.h"
#include "core/Text.h"
#include "data/Item.h"
#include "data/RMS.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "net/Service.h"
#include "panels/ClanQuestions.h"
#include "panels/MemberMenu.h"
#include "panels/PanelLists.h"
#include "panels/PanelState.h"
#include "shell/Canvas.h"
#include "shell/MarroUtil.h"
#include "world/TileMap.h"

namespace vestarn::ClanMenus {

namespace {

constexpr int position = 3;

// The rank is fixed here and the name arrives when the entry is chosen, so the same helper serves
// both giving a rank and clearing it.
MemberMenu::Act givesRank(int rank)
{
	return [rank](const std::string& name) { Service::gI().changeClanType(name, rank); };
}

/** Everybody may ask to join, or nobody. It is remembered for the character. */
void switchApplications()
{
	GameScr::isViewClanInvite = !GameScr::isViewClanInvite;
	// The character's name begins the key, so characters with different names on one device keep
	// separate settings.
	RMS::saveRMSInt(Char::getMyChar()->cName + "vci", GameScr::isViewClanInvite ? 1 : 0);
}

void openAppointment(const std::string& name)
{
	MemberMenu(name, isMember)
		.offer(mResources::CLANS[1], givesRank(Clan::TYPE_TOCPHO))
		.offer(mResources::CLANS[2], givesRank(Clan::TYPE_TRUONGLAO))
		.open(position);
}

void openWarInvitation(const std::string& name)
{
	MemberMenu(name, isMember)
		.offer(mResources::INVITE_THIS_PERSON,
			   [](const auto& who) { Service::gI().inviteClanBattlefield(who); })
		.add(make<Command>(mResources::INVITE_ALL, [] { Service::gI().inviteClanBattlefieldAll(); }))
		.open(0);
}

void offerInvitation(MemberMenu& menu)
{
	// On these two maps the entry opens a further menu, for this member or for all. On other maps
	// the member is invited at once through inviteClanDun.
	constexpr int warCamps[] = {98, 104};
	if (std::ranges::count(warCamps, TileMap::mapID) > 0)
		menu.offer(mResources::CLAN_MENU[7], openWarInvitation);
	else
		menu.offer(mResources::CLAN_MENU[6], [](const auto& name) { Service::gI().inviteClanDun(name); });
}

void offerExpulsion(MemberMenu& menu)
{
	menu.offer(mResources::FIRED_CLAN, mResources::MOVE_OUT_CLAN,
			   [](const auto& name) { Service::gI().moveOutClan(name); });
}

void openSettings(const std::function<void()>& showAnew)
{
	GameCanvas::menu->startAt({make<Command>(GameScr::onlineCaption(),
											 [=] {
												 GameScr::switchOnline();
												 showAnew();
											 }),
							   make<Command>(mResources::CLAN_SORTTYPE,
											 [=] {
												 GameScr::isSortClanByPointWeek =
													 !GameScr::isSortClanByPointWeek;
												 // Sorting comes after the flag has changed and
												 // before showAnew, so the callback finds the list in
												 // its new order.
												 GameScr::sortClan();
												 showAnew();
											 })},
							  0);
}

/** Out of the fund that all have filled. */
Ref<Command> spends(const std::string& caption, const std::string& price, void (Service::*request)())
{
	// The request is a pointer to a Service method, which lets one helper serve every price. It is
	// sent only from the dialog's yes.
	return make<Command>(caption, [=] {
		GameCanvas::startYesNoDlg(text(caption, price, ": ", mResources::ASK_CLAN_FUND),
								  [=] { (Service::gI().*request)(); });
	});
}

void askToLeave()
{
	GameCanvas::startYesNoDlg(mResources::MOVE_OUT_CLAN1, [] { Service::gI().outClan(); });
}

} // namespace

bool isMember(const std::string& name) { return GameScr::rowOf(GameScr::vClan, name) >= 0; }

void openAffairs(bool isStorageMeant)
{
	const int rank = Char::getMyChar()->ctypeClan;
	if (rank < Clan::TYPE_TOCPHO)
		return;
	const auto& captions = mResources::CLAN_MENU;
	MyVector<Ref<Command>> entries;
	if (isStorageMeant)
		entries.addElement(spends(captions[8], "", &Service::unlockClanItem));
	entries.addElement(make<Command>(captions[2], ClanQuestions::askForClanNotice));
	// As long as no clan is known the fee shown is 0, which avoids reading through an empty
	// reference.
	const int fee = OwnChar::clan ? OwnChar::clan->coinUp : 0;
	const std::string price = text(" (", MarroUtil::numberToString(fee), " ", mResources::XU, ")");
	entries.addElement(spends(captions[5], price, &Service::clanUpLevel));
	if (rank == Clan::TYPE_TOCTRUONG)
		entries.addElement(make<Command>(captions[4], ClanQuestions::askForClanWithdrawal));
	// The caption names the state that choosing leads to: while isViewClanInvite is set, it ends
	// in OFF.
	entries.addElement(make<Command>(
		text(mResources::CHAR_ORDER[10], ": ", GameScr::isViewClanInvite ? mResources::OFF : mResources::ON),
		switchApplications));
	GameCanvas::menu->startAt(entries, position);
}

void openRanks(const Member& member, const std::function<void()>& showAnew)
{
	const Char& me = *Char::getMyChar();
	const bool isMaster = me.ctypeClan == Clan::TYPE_TOCTRUONG;
	// Nobody stands over a TYPE_TOCTRUONG or over himself; for the others the character needs at
	// least TYPE_TOCPHO.
	const bool isOverMember =
		member.type < Clan::TYPE_TOCTRUONG && member.name != me.cName && me.ctypeClan >= Clan::TYPE_TOCPHO;
	MemberMenu menu(member.name, isMember);
	// A member who already has TYPE_TRUONGLAO or more must lose that rank before being given
	// another: the master is offered either the clearing or the appointment, not both.
	if (isOverMember && isMaster && member.type >= Clan::TYPE_TRUONGLAO)
		menu.offer(mResources::CLEAR_TYPE_CLAN, mResources::CLEAR_CLAN_TYPE, givesRank(Clan::TYPE_NORMAL));
	else if (isOverMember && isMaster)
		menu.offer(mResources::SET_TYPE_CLAN, openAppointment);
	// The master finds the invitation before the expulsion. Others who may expel find it after,
	// which is why the same call stands on both sides.
	if (isOverMember && isMaster)
		offerInvitation(menu);
	if (isOverMember)
		offerExpulsion(menu);
	if (isOverMember && !isMaster)
		offerInvitation(menu);
	menu.add(make<Command>(mResources::CONFIG, [showAnew] { openSettings(showAnew); }));
	if (!isMaster)
		menu.add(make<Command>(mResources::CLAN_MENU[1], askToLeave));
	menu.open(position);
}

void openMember(const std::string& name)
{
	MemberMenu(name, isMember)
		.offerInfo()
		.offerChat(mResources::CHAT)
		.offerParty()
		.offerWay()
		.offerFriendship()
		.open(position);
}

void openItem(const Ref<Item>& item)
{
	constexpr int clanCard = 281;
	const int cell = item->indexUI;
	const auto use = [=] {
		// The storage may be replaced while the menu is open, and the request names nothing but a
		// cell. The cell must therefore still hold this very object, or nothing is sent.
		if (OwnChar::clan && OwnChar::clan->items.has(cell) && OwnChar::clan->items[cell] == item)
			Service::gI().useClanItem(cell);
	};
	const auto entry =
		item->template_->id == clanCard
			? make<Command>(mResources::USE, use)
			: make<Command>(mResources::CLAN_BOX, [=] { ClanQuestions::askForReceiver(item); });
	GameCanvas::menu->startAt({entry}, 0);
}

} // namespace vestarn::ClanMenus
