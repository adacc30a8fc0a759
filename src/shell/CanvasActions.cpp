#include "shell/CanvasActions.h"

#include <algorithm>
#include <optional>

#include "chars/Char.h"
#include "core/Numbers.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "front/ChatPopup.h"
#include "front/Dialog.h"
#include "front/LanguageScr.h"
#include "front/LoginScr.h"
#include "front/Menu.h"
#include "front/SelectServerScr.h"
#include "front/TField.h"
#include "gamescreen/Info.h"
#include "itempanels/Workbench.h"
#include "net/Service.h"
#include "panels/AlertPanel.h"
#include "panels/LuckyDraw.h"
#include "panels/PanelState.h"
#include "shell/Canvas.h"
#include "shell/GameMidlet.h"
#include "shell/MarroUtil.h"
#include "shell/mFont.h"
#include "world/Npc.h"

namespace vestarn::GameCanvas {

namespace {

const std::string& typedText() { return inputDlg->tfInput->getText(); }
const std::string& firstText() { return input2Dlg->tfInput->getText(); }
const std::string& secondText() { return input2Dlg->tfInput2->getText(); }

/** None when it is no number. Says nothing of the text: it may be a secret. */
std::optional<int> numberIn(const std::string& written)
{
	try {
		return parseNumber(written);
	} catch (const BadNumber&) {
		return std::nullopt;
	}
}

void notice(const std::string& line) { InfoMe::addInfo(line, 20, mFont::tahoma_7_yellow); }

// The application.

void chooseLanguage(const Parameter&)
{
	endDlg();
	languageScr->switchToMe();
}

void openPage(const Parameter& p)
{
	currentDialog = nullptr;
	MarroUtil::downloadGame(p.text());
}

void dropDialog(const Parameter&) { currentDialog = nullptr; }

void sendMessageToPort(const Parameter& p)
{
	const auto& [port, syntax] = p.address();
	MarroUtil::sendMsDK(syntax, port);
	currentDialog = nullptr;
}

void chooseServer(const Parameter&)
{
	endDlg();
	LoginScr::isAutoLogin = false;
	selectsvScr->switchToMe();
}

void leaveApplication(const Parameter&) { GameMidlet::exit(); }

void askBeforeLosingGuest(const Parameter&)
{
	startYesNoDlg(mResources::NEW_ACC_ARLET, command(mResources::COUNTINUE, CanvasAction::chooseLanguage),
				  no());
}

/** Says one text of the table. */
template <const std::string& line>
void say(const Parameter&)
{
	startOKDlg(line);
}

// Invitations.

/** Closes the box and answers with the number that came with the question. */
template <auto request>
void answerNumber(const Parameter& p)
{
	endDlg();
	(Service::gI().*request)(p.number());
}

template <auto request>
void answerCharacter(const Parameter& p)
{
	endDlg();
	(Service::gI().*request)(p.object<Char>()->charID);
}

template <auto request>
void answerItems(const Parameter& p)
{
	endDlg();
	(Service::gI().*request)(p.items());
}

void refuseParty(const Parameter& p)
{
	Service::gI().addPartyCancel(p.number());
	endDlg();
}

void acceptIntoParty(const Parameter& p)
{
	endDlg();
	Service::gI().acceptPleaseParty(p.text());
}

void refuseTrade(const Parameter&)
{
	endDlg();
	Service::gI().cancelInviteTrade();
}

void upgradeItem(const Parameter&) { GameScr::doUpgrade(); }

void joinClanBattle(const Parameter&) { Service::gI().acceptClanBattlefield(); }

// Menus of NPCs.

Ref<Npc> focusedNpc() { return Char::getMyChar()->npcFocus.get(); }

/** An NPC whose menu was used falls silent. */
void silence(const Ref<Npc>& npc) { ChatPopup::addChatPopup("", 1, npc); }

void chooseMenuRow(const Parameter&)
{
	const Ref<Npc> npc = focusedNpc();
	Service::gI().menu(npc ? npc->template_->npcTemplateId : 0, menu->menuSelectedItem, 0);
}

void chooseMenuById(const Parameter& p)
{
	Service::gI().menuId(p.number());
	GameScr::doCloseAlert();
}

void chooseRowAndSilence(const Parameter&)
{
	silence(focusedNpc());
	Service::gI().menu(focusedNpc()->template_->npcTemplateId, menu->menuSelectedItem, 0);
}

/** The first text is the row's own caption, the others are its second level. */
void openSecondLevel(const Parameter& p)
{
	if (!focusedNpc())
		return;
	const auto& texts = p.texts();
	if (texts.length() < 2)
		return chooseRowAndSilence({});
	MyVector<Ref<Command>> rows;
	for (int i = 1; i < texts.length(); i++)
		rows.addElement(command(texts[i], CanvasAction::chooseInSecondLevel, menu->menuSelectedItem));
	menu->startAt(rows, 3);
}

void chooseInSecondLevel(const Parameter& p)
{
	silence(focusedNpc());
	Service::gI().menu(focusedNpc()->template_->npcTemplateId, p.number(), menu->menuSelectedItem);
}

// What the player has typed.

template <int type>
void sendGreeting(const Parameter&)
{
	Service::gI().ChucTet(firstText(), secondText(), type);
	endDlg();
}

void stakeInLuckyDraw(const Parameter&)
{
	Service::gI().luckyDraw(100, typedText(), GameScr::typeLucky_Draw);
	endDlg();
}

void sendCard(const Parameter&)
{
	Service::gI().sendCardInfo(firstText(), secondText());
	endDlg();
}

void answerTextBox(const Parameter& p)
{
	Service::gI().textBoxId(p.number(), typedText());
	endDlg();
}

void answerCaptcha(const Parameter& p)
{
	Service::gI().SendCapcha(p.number(), typedText());
	testCapcha = nullptr;
	endDlg();
}

void changeName(const Parameter& p)
{
	if (typedText().empty())
		return;
	Service::gI().changeName(typedText(), p.number());
	startWaitDlg();
}

void changeClanNotice(const Parameter&)
{
	endDlg();
	if (!typedText().empty())
		Service::gI().changeClanAlert(typedText());
}

void payIntoClan(const Parameter&)
{
	endDlg();
	const auto coins = numberIn(typedText());
	if (!coins)
		return;
	if (*coins < 0 || Char::getMyChar()->xu < *coins)
		notice(mResources::NOT_ENOUGH_XU);
	else
		Service::gI().inputCoinClan(*coins);
}

void takeFromClan(const Parameter&)
{
	endDlg();
	const auto coins = numberIn(typedText());
	if (coins && *coins >= 1)
		Service::gI().outputCoinClan(*coins);
}

void giveClanItem(const Parameter& p)
{
	endDlg();
	if (typedText().empty())
		startOKDlg(mResources::INVALID_NUM);
	else
		Service::gI().sendClanItem(p.number(), typedText());
}

void splitItem(const Parameter& p)
{
	const int slot = parseNumber(p.text());
	const auto count = numberIn(typedText());
	currentDialog = nullptr;
	if (!count || *count < 1 || Char::getMyChar()->arrItemBag[slot]->quantity <= *count)
		startOKDlg(mResources::INVALID_NUMSPLIT);
	else
		Service::gI().inputNumSplit(slot, *count);
}

// The code that protects an account: six digits, the first of them no 0.

constexpr int codeLength = 6;
constexpr int leastCode = 100'000;

/** Why it can't be a code, or nothing. */
std::optional<std::string> faultOf(const std::string& code)
{
	const auto number = numberIn(code);
	if (letterCount(code) < codeLength)
		return mResources::ALERT_PRIVATE_PASS_1;
	if (!number)
		return mResources::ALERT_PRIVATE_PASS_2;
	if (*number < leastCode)
		return mResources::ALERT_PRIVATE_PASS_3;
	return std::nullopt;
}

void askForCode(const Parameter&)
{
	inputDlg->tfInput->setMaxTextLenght(codeLength);
	inputDlg->show(mResources::INPUT_PRIVATE_PASS, command(mResources::ACCEPT, CanvasAction::protectAccount),
				   TField::INPUT_TYPE_NUMERIC_PASSWORD);
}

void protectAccount(const Parameter&)
{
	endDlg();
	if (const auto fault = faultOf(typedText()))
		startOKDlg(*fault);
	else
		Service::gI().activeAccProtect(parseNumber(typedText()));
}

void unlockAccount(const Parameter&)
{
	endDlg();
	if (const auto code = numberIn(trim(typedText())))
		Service::gI().openLockAccProtect(*code);
}

void changeCode(const Parameter&)
{
	endDlg();
	const std::string old = trim(firstText()), chosen = trim(secondText());
	for (const auto& code : {old, chosen})
		if (const auto fault = faultOf(code))
			return startOKDlg(*fault);
	Service::gI().updateActive(parseNumber(old), parseNumber(chosen));
}

void askBeforeUnprotecting(const Parameter&)
{
	endDlg();
	if (numberIn(typedText()))
		startYesNoDlg(mResources::CANCEL_PROTECT, CanvasAction::unprotectAccount, typedText(),
					  CanvasAction::closeDialog, {});
	else
		notice(mResources::ALERT_PRIVATE_PASS_4);
}

void unprotectAccount(const Parameter& p)
{
	endDlg();
	if (const auto code = numberIn(p.text()))
		Service::gI().clearAccProtect(*code);
}

const struct {
	int id;
	void (*act)(const Parameter& p);
} actions[] = {
	{CanvasAction::chooseLanguage, chooseLanguage},
	{CanvasAction::openPage, openPage},
	{CanvasAction::closeDialog, dropDialog},
	{CanvasAction::sendMessageToPort, sendMessageToPort},
	{CanvasAction::chooseServer, chooseServer},
	{CanvasAction::endClient, leaveApplication},
	{CanvasAction::askBeforeLosingGuest, askBeforeLosingGuest},
	{CanvasAction::messageSent, say<mResources::SENTMSG>},
	{CanvasAction::messageNotSent, say<mResources::NOSENDMSG>},
	{CanvasAction::requestedMessageSent, say<mResources::SENT_SUCCESS1>},
	{CanvasAction::requestedMessageNotSent, say<mResources::NOT_SENT_SUCCESS>},
	{CanvasAction::messageToPortSent, say<mResources::SENT_SUCCESS2>},
	{CanvasAction::messageToPortNotSent, say<mResources::SENT_UNSUCCESS>},

	{CanvasAction::joinParty, answerNumber<&Service::addPartyAccept>},
	{CanvasAction::refuseParty, refuseParty},
	{CanvasAction::takeIntoParty, acceptIntoParty},
	{CanvasAction::confirm, answerNumber<&Service::sendUIConfirmID>},
	{CanvasAction::trade, answerNumber<&Service::acceptInviteTrade>},
	{CanvasAction::refuseTrade, refuseTrade},
	{CanvasAction::fight, answerCharacter<&Service::acceptInviteTest>},
	{CanvasAction::combineCrystals, answerItems<&Service::crystalCollect>},
	{CanvasAction::combineCrystalsLocked, answerItems<&Service::crystalCollectLock>},
	{CanvasAction::upgradeItem, upgradeItem},
	{CanvasAction::joinClan, answerNumber<&Service::acceptInviteClan>},
	{CanvasAction::takeIntoClan, answerNumber<&Service::acceptPleaseClan>},
	{CanvasAction::fightInArena, answerCharacter<&Service::acceptInviteTestDun>},
	{CanvasAction::fightForClan, answerCharacter<&Service::acceptInviteTestGT>},
	{CanvasAction::joinClanBattle, joinClanBattle},

	{CanvasAction::chooseMenuRow, chooseMenuRow},
	{CanvasAction::chooseMenuById, chooseMenuById},
	{CanvasAction::openSecondLevel, openSecondLevel},
	{CanvasAction::chooseInSecondLevel, chooseInSecondLevel},
	{CanvasAction::chooseRowAndSilence, chooseRowAndSilence},

	{CanvasAction::sendGreeting, sendGreeting<0>},
	{CanvasAction::sendOtherGreeting, sendGreeting<1>},
	{CanvasAction::stakeInLuckyDraw, stakeInLuckyDraw},
	{CanvasAction::sendCard, sendCard},
	{CanvasAction::answerTextBox, answerTextBox},
	{CanvasAction::changeName, changeName},
	{CanvasAction::changeClanNotice, changeClanNotice},
	{CanvasAction::payIntoClan, payIntoClan},
	{CanvasAction::takeFromClan, takeFromClan},
	{CanvasAction::splitItem, splitItem},
	{CanvasAction::giveClanItem, giveClanItem},
	{CanvasAction::answerCaptcha, answerCaptcha},

	{CanvasAction::askForCode, askForCode},
	{CanvasAction::protectAccount, protectAccount},
	{CanvasAction::unlockAccount, unlockAccount},
	{CanvasAction::changeCode, changeCode},
	{CanvasAction::askBeforeUnprotecting, askBeforeUnprotecting},
	{CanvasAction::unprotectAccount, unprotectAccount},
};

} // namespace

void Canvas::perform(int idAction, const Parameter& p)
{
	for (const auto& [id, act] : actions)
		if (id == idAction)
			return act(p);
}

} // namespace vestarn::GameCanvas
