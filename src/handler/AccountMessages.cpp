/*
 * Handles what the server says about accounts and their characters: the list after a login, new or
 * renamed accounts, refusals, and requests to show a form. The handlers take their fields from the
 * message in the order in which they were sent and change state shared through classes such as
 * Session_ME and SelectCharScr. characterList is the centre: it marks the login as done, fills the
 * slots, and then either enters the world or shows the choice. accountRows gives out the table
 * that ties commands to handlers.
 */
#include <utility>

#include "autoplay/Settings.h"
#include "autoplay/managers/MultiClientAutomation.h"
#include "chars/Char.h"
#include "chars/CharInfo.h"
#include "core/Log.h"
#include "data/RMS.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/CreateCharScr.h"
#include "front/Dialog.h"
#include "front/LoginScr.h"
#include "front/Questions.h"
#include "front/SelectCharScr.h"
#include "front/SelectServerScr.h"
#include "gamescreen/Screen.h"
#include "handler/CharacterRecords.h"
#include "handler/Messages.h"
#include "handler/Notices.h"
#include "net/Service.h"
#include "net/Session.h"
#include "panels/PanelState.h"
#include "shell/Canvas.h"
#include "shell/Dialogs.h"
#include "shell/GameMidlet.h"
#include "shell/MarroUtil.h"
#include "shell/SmallImage.h"

namespace vestarn {

namespace {

using Slots = SelectCharScr;

// The parts come as head, weapon, body, legs, and readFashion takes its layers from the same
// reader. One field too few or too many would spoil every later slot.
void readCharacter(myReader& in, int slot)
{
	Slots::gender[slot] = in.readByte();
	Slots::name[slot] = in.readUTF();
	Slots::phai[slot] = in.readUTF();
	Slots::level[slot] = in.readUnsignedShort();
	for (auto* part : {&Slots::parthead, &Slots::partWp, &Slots::partbody, &Slots::partleg})
		(*part)[slot] = in.readShort();
	readFashion(*Slots::previewChars[slot], in);
}

/** Who wears nothing is shown in the plain clothes; a missing head stays missing. */
void dress(int slot)
{
	const DefaultParts plain = defaultParts(Slots::gender[slot]);
	const auto wear = [slot](Array<int>& parts, int usual) {
		if (parts[slot] == -1)
			parts[slot] = usual;
	};
	wear(Slots::partWp, plain.weapon);
	wear(Slots::partbody, plain.body);
	wear(Slots::partleg, plain.legs);
}

/** The character of the last time, when the player wants to go on with it by itself. */
MaybeText characterToResume()
{
	const std::string& last = MultiClientAutomation::lastCharacterName;
	if (!MultiClientAutomation::autoReconnect || last.empty())
		return std::nullopt;
	// The first such name is only a reserve: with "kai" in a slot before "Kai" and "Kai" as the
	// last name, the loop goes on to the exact one.
	MaybeText like; // names may differ in nothing but their case
	for (const MaybeText& name : Slots::name) {
		if (name == last)
			return name;
		if (name && !like && lowerCase(*name) == lowerCase(last))
			like = name;
	}
	return like;
}

void characterList(Message& msg)
{
	const int count = msg.reader().readByte();
	LoginScr::isLoggingIn = false;
	Session_ME::isLoggedIn = true;
	// The action is taken out before it runs, so it can't run a second time at the next login.
	if (const auto act = std::exchange(Session_ME::whenLoggedIn, {}))
		act();
	SelectCharScr::gI()->initSelectChar();
	// A count above SLOTS is cut, so the arrays aren't overrun; a negative one reads nothing.
	for (int slot = 0; slot < std::min(count, Slots::SLOTS); slot++) {
		readCharacter(msg.reader(), slot);
		dress(slot);
	}
	CreateCharScr::gI()->takeMade();

	if (const MaybeText name = characterToResume())
		SelectCharScr::enterWorldAs(*name);
	else
		SelectCharScr::gI()->switchToMe();
	Dialogs::endWait();
}

/**
 * The server has made an account for a guest, or given one a name. Unasked it would replace the account to go
 * on with, and so cost its characters.
 */
void accountConfirmed(Message& msg)
{
	const std::string user = msg.reader().readUTF();
	const std::string password = msg.reader().readUTF();
	// Clearing the flag while testing it lets one request accept just one answer.
	if (!std::exchange(Session_ME::isAccountAwaited, false))
		return Log::warning("an account that nobody has asked for");
	if (SelectServerScr::isGuest(user)) {
		SelectServerScr::keepAccount(user, password);
	} else {
		if (Session_ME::isLoggedIn)
			Settings::accountIsRenamed(GameMidlet::IP, user);
		SelectServerScr::keepRegistered(user, password);
	}
	if (GameCanvas::currentScreen == GameCanvas::loginScr)
		LoginScr::gI()->registered();
}

void identityCheck(Message& msg)
{
	const int change = msg.reader().readByte();
	if (change == 0 || change == 1) {
		// 0 turns isKiemduyet_info on and 1 turns it off; neither touches the stored value.
		GameCanvas::isKiemduyet_info = change == 0;
		return;
	}
	GameCanvas::isKiemduyet = change == 2;
	// Stored the other way round, 0 for true and 1 for false, so whoever loads it has to turn it
	// back.
	RMS::saveRMSInt("isKiemduyet", GameCanvas::isKiemduyet ? 0 : 1);
}

void renameCharacter(Message& msg)
{
	GameCanvas::isLoading = false;
	Dialogs::endWait();
	const int id = msg.reader().readInt();
	const auto form = GameCanvas::inputDlg = make<InputDlg>();
	// The closure runs after this handler has returned, so it holds the id and the field by value
	// and nothing of msg.
	const auto rename = [id, field = form->tfInput] {
		const std::string name = field->getText();
		if (name.empty())
			return; // there is no way around it
		Service::gI().changeName(name, id);
		GameCanvas::startWaitDlg();
	};
	form->show(mResources::NAME_CHANGE, make<Command>("OK", rename), TField::INPUT_TYPE_ANY);
}

void topUpCard(Message& msg)
{
	Questions::askTwo(
		msg.reader().readUTF(), {.title = mResources::SERI_NUM},
		{.title = mResources::CARD_CODE, .kind = TField::INPUT_TYPE_NUMERIC},
		[](const std::string& number, const std::string& code) { Service::gI().sendCardInfo(number, code); },
		mResources::CHARGE);
}

void accountRefused(Message& msg)
{
	Dialogs::endWait();
	GameScr::makeRoom();
	tellPlayer(msg.reader().readUTF(), 20);
}

void protectionState(Message& msg)
{
	GameScr::typeActive = msg.reader().readByte();
	Log::debug("load Me Active: ", GameScr::typeActive);
}

void iconArrives(Message& msg)
{
	// Read in a statement of its own: C++ doesn't fix the order in which arguments are evaluated,
	// and the id has to leave the reader before the bytes.
	const int id = msg.reader().readInt();
	SmallImage::receiveImage(id, MarroUtil::readByteArray(msg));
}

/** Empty texts go out unless the player lets the device tell where it is. */
void devicePosition(Message&) { Service::gI().sendGPS(); }

void shortMessage(Message& msg)
{
	const std::string number = msg.reader().readUTF();
	const std::string content = msg.reader().readUTF();
	GameMidlet::sendSMSRe(content, "sms://" + number, GameCanvas::says(mResources::SENT_SUCCESS1),
						  GameCanvas::says(mResources::NOT_SENT_SUCCESS));
}

// A row names a command, or a group such as NOT_MAP and a command within it, and then the handler.
constexpr MessageRow rows[] = {
	{Cmd::NOT_MAP, Cmd::SELECT_PLAYER, characterList},
	{Cmd::COMFIRM_ACCOUNT, accountConfirmed},
	{Cmd::info_kiemduyet, identityCheck},
	{Cmd::NOT_MAP, Cmd::CHANGE_NAME, renameCharacter},
	{Cmd::NOT_MAP, Cmd::INPUT_CARD, topUpCard},
	{Cmd::NOT_MAP, Cmd::NOT_USEACC, accountRefused},
	{Cmd::NOT_MAP, Cmd::ME_LOAD_ACTIVE, protectionState},
	{Cmd::NOT_MAP, Cmd::REQUEST_ICON, iconArrives},
	{Cmd::NOT_MAP, Cmd::GPS, devicePosition},
	{Cmd::NOT_LOGIN, Cmd::SEND_SMS, shortMessage},
};

} // namespace

// The span points into rows, which lives as long as the program, so it may be kept.
std::span<const MessageRow> accountRows() { return rows; }

} // namespace vestarn
