/*
 * Builds the menus of the game screen and carries out the short actions behind them. Nearly each
 * entry pairs a caption from mResources with a function, and offer() shows them all in the same
 * way. Actions that reach the server go through Service; those with consequences, such as leaving
 * or reviving, stand behind a yes-no question first.
 */
#include "panels/GameMenu.h"

#include <algorithm>
#include <cstdlib>

#include "autoplay/Code.h"
#include "autoplay/travel/Movement.h"
#include "chars/Char.h"
#include "chars/CharItems.h"
#include "data/Item.h"
#include "data/WorldRecords.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/LoginScr.h"
#include "front/Menu.h"
#include "gamescreen/Info.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "net/Service.h"
#include "panels/AccountProtection.h"
#include "panels/AutoSettings.h"
#include "panels/LuckyDraw.h"
#include "panels/PanelState.h"
#include "panels/QuestPanel.h"
#include "panels/SocialMenus.h"
#include "shell/Canvas.h"
#include "shell/ServerLine.h"
#include "shell/Timer.h"
#include "world/Npc.h"

namespace vestarn::GameMenu {

using namespace GameScr;

namespace {

void offer(const MyVector<Ref<Command>>& entries) { GameCanvas::menu->startAt(entries, 3); }

// The caption is a position in PKS and the mode is what the server gets; the two are separate
// numbers, as actsubMenuOrder shows by pairing caption 3 with PK_DOSAT.
Ref<Command> pkMode(int caption, int mode)
{
	return make<Command>(mResources::PKS[caption], [mode] { Service::gI().changePk(mode); });
}

// The first matching one in vNpc, or null where the map has none. An Npc may lack a template,
// hence the test before its id is read.
Ref<Npc> zoneKeeper()
{
	for (const auto& npc : vNpc)
		if (npc->template_ && npc->template_->npcTemplateId == Npc::KHU_VUC)
			return npc;
	return nullptr;
}

void actsubMenuOrder()
{
	offer({pkMode(0, Char::PK_NORMAL), pkMode(1, Char::PK_NHOM), pkMode(3, Char::PK_DOSAT)});
}

// The waiting dialog can't be cancelled, as the connection is cut right after it; the login screen
// follows by timer.
void leave()
{
	GameCanvas::startWaitDlgWithoutCancel();
	ServerLine::disconnect();
	Timer::setTimer(GameCanvas::resetToLoginScr, 1000);
}

// Slots of the bag may be empty. A card of level 40 counts from clevel 40 on; one above the
// player's level is passed over.
bool hasVanBienLenh()
{
	constexpr int card = 279;
	const Char& me = *Char::getMyChar();
	return std::ranges::any_of(me.items->bag, [&](const Ref<Item>& item) {
		return item && item->template_->id == card && item->template_->level <= me.clevel;
	});
}

/** The caption names the price. */
void askToRevive()
{
	GameCanvas::startYesNoDlg(mResources::DIES[3] + '?', [] {
		if (gI().isDead()) // nobody has helped meanwhile
			Service::gI().wakeUpFromDead();
	});
}

} // namespace

// The first entry has a caption and no action. The other two send a request, the last one only
// after askToRevive has had its yes.
void actDead()
{
	const auto& captions = mResources::DIES;
	offer({make<Command>(captions[1]), // stays and watches
		   make<Command>(captions[2], [] { Service::gI().returnTownFromDead(); }),
		   make<Command>(captions[3], askToRevive)});
	GameCanvas::menu->isMoot = [] { return !GameScr::gI().isDead(); }; // somebody else has revived the player
}

void openOverview()
{
	const auto& captions = mResources::SYNTHESIS;
	offer({make<Command>(captions[0], doShowMap), make<Command>(captions[1], doShowTaskUI),
		   make<Command>(captions[2], SocialMenus::domenuClan),
		   make<Command>(mResources::Lucky_draw, LuckyDraw::domenuLucky_Draw),
		   make<Command>(mResources::CONFIG, [] { GameCanvas::loginScr->domenuConfig(); })});
}

void openTools()
{
	const auto& captions = mResources::ACTIONS;
	offer({make<Command>(captions[6], domenuPrivateLock),
		   make<Command>(captions[3], SocialMenus::doShowTeamUI),
		   make<Command>(captions[1], SocialMenus::doShowFriendUI),
		   make<Command>(captions[2], SocialMenus::doShowEnemiesUI),
		   make<Command>(captions[0], actsubMenuOrder),
		   make<Command>(captions[7], [] { Panels::open<AutoSettingsPanel>(); })});
}

void domenuPrivateLock()
{
	using namespace AccountProtection;
	// These follow the values of typeActive, 0 to 2, so their order matters.
	enum { off, locked, unlocked };
	if (typeActive == off)
		return offer({make<Command>(mResources::ENABLE, enable)});
	MyVector<Ref<Command>> entries;
	// Unlocking is offered only while locked; cancelling and changing the code are there in both
	// active states.
	if (typeActive == locked)
		entries.addElement(make<Command>(mResources::UNLOCK, unlock));
	entries.addElement(make<Command>(mResources::CANCEL_PRIVATE_PROTECT, cancel));
	entries.addElement(make<Command>(mResources::CHANGE_PRIVATE_PASS, changeCode));
	offer(entries);
}

void askToLeave() { GameCanvas::startYesNoDlg(mResources::DOYOUWANTEXIT2, leave); }

void askForZones()
{
	constexpr int nearEnough = 22;
	const Char& me = *Char::getMyChar();
	const Ref<Npc> keeper = zoneKeeper();
	if (!keeper) // asked for elsewhere, the zones cost a life
		return InfoMe::addInfo(mResources::NO_ONE);
	// The axes are tested apart: 22 away is still near, 23 on either one moves the player. The
	// move precedes the request, so that the zones are asked for from beside the stone.
	if (std::abs(keeper->cx - me.cx) > nearEnough || std::abs(keeper->cy - me.cy) > nearEnough)
		Travel::moveAtOnce(keeper->cx, keeper->cy);
	Service::gI().openUIZone();
}

// The name is sent as the answer to a question that was not put. Without a fitting card nothing is
// sent, and a dialog says so.
void goToPlayer(const std::string& name)
{
	constexpr int question = 1; // that the server would have asked
	if (hasVanBienLenh())
		Service::gI().textBoxId(question, name);
	else
		GameCanvas::startOKDlg(mResources::ALERT_MOVETO);
}

void goHomeByDying()
{
	Code::say("Tự sát");
	Code::die();
}

void askToRegister()
{
	// The dialog is closed before the login screen takes over, so that it doesn't stay open on top
	// of it.
	const auto goOn = make<Command>(mResources::COUNTINUE, [] {
		GameCanvas::endDlg();
		GameCanvas::loginScr->switchToMe(true);
	});
	GameCanvas::startYesNoDlg(mResources::noti_reg, goOn, GameCanvas::no());
}

} // namespace vestarn::GameMenu
