/*
 * Sends the requests for chat, parties, friends and clans. The methods keep no state and wait for
 * nothing: each passes a command and its fields to request, subCommand or notMap. The sender goes
 * with the command and not with the topic, so neighbours can differ: outParty uses request and
 * createParty uses subCommand. Single fields come from aText, anInt and aByte, and the messages
 * with two fields have their own writer.
 */
#include "net/Request.h"
#include "net/Service.h"

namespace vestarn {

using namespace requests;

void Service::chat(const std::string& text) { request(Cmd::CHAT_MAP, aText(text)); }

void Service::chatParty(const std::string& text) { request(Cmd::CHAT_PARTY, aText(text)); }

void Service::chatGlobal(const std::string& text) { request(Cmd::CHAT_SERVER, aText(text)); }

void Service::chatPrivate(const std::string& to, const std::string& text)
{
	// The recipient is written first and the text second; both are strings, so a swap would go
	// unnoticed by the compiler.
	request(Cmd::CHAT_PRIVATE, [&](myWriter& out) {
		out.writeUTF(to);
		out.writeUTF(text);
	});
}

void Service::chatClan(const std::string& text) { request(Cmd::CHAT_CLAN, aText(text)); }

void Service::sendGreeting(const std::string& to, const std::string& loichuc, int type)
{
	// Shares its command with chatGlobal but adds a byte after the text. The recipient has no
	// field of its own and is joined to the greeting: "A" and "hello" are sent as "A hello".
	request(Cmd::CHAT_SERVER, [&](myWriter& out) {
		out.writeUTF(to + " " + loichuc);
		out.writeByte(type);
	});
}

void Service::adminChat(const std::string& text) { notMap(Cmd::CHAT_ADMIN, aText(text)); }

void Service::addParty(const std::string& name) { request(Cmd::PARTY_INVITE, aText(name)); }

// The invitation above names a player by text, while accepting and cancelling take the int id.
void Service::addPartyAccept(int charId) { request(Cmd::PARTY_ACCEPT, anInt(charId)); }

void Service::addPartyCancel(int charId) { request(Cmd::PARTY_CANCEL, anInt(charId)); }

void Service::outParty() { request(Cmd::PARTY_OUT); }

void Service::createParty() { subCommand(Cmd::CREATE_PARTY); }

void Service::changeTeamLeader(int index) { subCommand(Cmd::CHANGE_TEAMLEADER, aByte(index)); }

void Service::moveMember(int index) { subCommand(Cmd::MOVE_MEMBER, aByte(index)); }

// The flag is sent as a byte, 1 to lock and 0 to unlock.
void Service::lockParty(bool isLock) { subCommand(Cmd::LOCK_PARTY, aByte(isLock)); }

void Service::openFindParty() { subCommand(Cmd::FIND_PARTY); }

void Service::pleaseInputParty(const std::string& str) { request(Cmd::PLEASE_INPUT_PARTY, aText(str)); }

void Service::acceptPleaseParty(const std::string& str) { request(Cmd::ACCEPT_PLEASE_PARTY, aText(str)); }

void Service::addFriend(const std::string& name) { request(Cmd::FRIEND_INVITE, aText(name)); }

void Service::requestFriend() { subCommand(Cmd::REQUEST_FRIEND); }

// Goes out as a sub-command, unlike addFriend, though both carry just the name.
void Service::removeFriend(const std::string& name) { subCommand(Cmd::FRIEND_REMOVE, aText(name)); }

void Service::requestEnemies() { subCommand(Cmd::REQUEST_ENEMIES); }

void Service::viewInfo(const std::string& cName) { request(Cmd::VIEW_INFO, aText(cName)); }

// This and the three requests after it carry no fields; the command alone says which part of the
// clan's data is wanted.
void Service::requestClanInfo() { notMap(Cmd::REQUEST_CLAN_INFO); }

void Service::requestClanMember() { notMap(Cmd::REQUEST_CLAN_MEMBER); }

void Service::requestClanItem() { notMap(Cmd::REQUEST_CLAN_ITEM); }

void Service::requestClanLog() { notMap(Cmd::REQUEST_CLAN_LOG); }

void Service::clanInvite(int charId) { subCommand(Cmd::CLAN_INVITE, anInt(charId)); }

// The reply has the same layout as the invitation, a single int, so only the command tells them
// apart. The same holds for clanPlease and acceptPleaseClan.
void Service::acceptInviteClan(int playerMapId) { subCommand(Cmd::CLAN_ACCEPT_INVITE, anInt(playerMapId)); }

void Service::clanPlease(int charId) { subCommand(Cmd::CLAN_PLEASE, anInt(charId)); }

void Service::acceptPleaseClan(int playerMapId) { subCommand(Cmd::CLAN_ACCEPT_PLEASE, anInt(playerMapId)); }

void Service::changeClanType(const std::string& name, int type)
{
	notMap(Cmd::CLAN_CHANGE_TYPE, [&](myWriter& out) {
		out.writeUTF(name);
		out.writeByte(type);
	});
}

void Service::changeClanAlert(const std::string& str) { notMap(Cmd::CLAN_CHANGE_ALERT, aText(str)); }

void Service::inputCoinClan(int coin) { notMap(Cmd::INPUT_COIN_CLAN, anInt(coin)); }

// The direction lies in the command and not in the sign of coin, which is written unchanged as in
// inputCoinClan.
void Service::outputCoinClan(int coin) { notMap(Cmd::OUTPUT_COIN_CLAN, anInt(coin)); }

void Service::moveOutClan(const std::string& name) { notMap(Cmd::CLAN_MOVEOUT_MEM, aText(name)); }

void Service::outClan() { notMap(Cmd::CLAN_OUT); }

void Service::clanUpLevel() { notMap(Cmd::CLAN_UP_LEVEL); }

void Service::inviteClanDun(const std::string& name) { notMap(Cmd::INVITE_CLANDUN, aText(name)); }

void Service::inviteClanBattlefield(const std::string& name) { notMap(Cmd::MOI_GTC, aText(name)); }

// Has a command of its own and no name, so it is not inviteClanBattlefield with an empty text.
void Service::inviteClanBattlefieldAll() { notMap(Cmd::MOI_TATCA_GTC); }

void Service::acceptClanBattlefield() { notMap(Cmd::GO_GTCHIEN); }

void Service::unlockClanItem() { notMap(Cmd::OPEN_CLAN_ITEM); }

void Service::sendClanItem(int item, const std::string& name)
{
	// The item byte comes before the name, the opposite order to changeClanType, so the two
	// writers cannot be shared.
	notMap(Cmd::CLAN_SEND_ITEM, [&](myWriter& out) {
		out.writeByte(item);
		out.writeUTF(name);
	});
}

void Service::useClanItem(int item) { notMap(Cmd::CLAN_USE_ITEM, aByte(item)); }

} // namespace vestarn
