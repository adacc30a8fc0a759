#include "net/Request.h"
#include "net/Service.h"
#include "panels/PanelState.h"

namespace vestarn {

using namespace requests;

namespace {

/** Names somebody. */
void nameBehind(int envelope, int sub, const std::string& name)
{
	request(envelope, sub, [&](myWriter& out) { out.writeUTF(name); });
}

void idBehind(int envelope, int sub, int id)
{
	request(envelope, sub, [&](myWriter& out) { out.writeInt(id); });
}

void partyRow(int sub, int index)
{
	subCommand(sub, [&](myWriter& out) { out.writeByte(index); });
}

} // namespace

void Service::chat(const std::string& text) { withText(Cmd::CHAT_MAP, text); }

void Service::chatParty(const std::string& text) { withText(Cmd::CHAT_PARTY, text); }

void Service::chatGlobal(const std::string& text) { withText(Cmd::CHAT_SERVER, text); }

void Service::chatPrivate(const std::string& to, const std::string& text)
{
	request(Cmd::CHAT_PRIVATE, [&](myWriter& out) {
		out.writeUTF(to);
		out.writeUTF(text);
	});
}

void Service::chatClan(const std::string& text) { withText(Cmd::CHAT_CLAN, text); }

void Service::ChucTet(const std::string& to, const std::string& loichuc, int type)
{
	request(Cmd::CHAT_SERVER, [&](myWriter& out) {
		out.writeUTF(to + " " + loichuc);
		out.writeByte(type);
	});
}

void Service::adminChat(const std::string& text) { nameBehind(Cmd::NOT_MAP, Cmd::CHAT_ADMIN, text); }

void Service::addParty(const std::string& name) { withText(Cmd::PARTY_INVITE, name); }

void Service::addPartyAccept(int charId) { withId(Cmd::PARTY_ACCEPT, charId); }

void Service::addPartyCancel(int charId) { withId(Cmd::PARTY_CANCEL, charId); }

void Service::outParty() { request(Cmd::PARTY_OUT); }

void Service::createParty() { subCommand(Cmd::CREATE_PARTY); }

void Service::changeTeamLeader(int index) { partyRow(Cmd::CHANGE_TEAMLEADER, index); }

void Service::moveMember(int index) { partyRow(Cmd::MOVE_MEMBER, index); }

void Service::lockParty(bool isLock)
{
	subCommand(Cmd::LOCK_PARTY, [&](myWriter& out) { out.writeBoolean(isLock); });
}

void Service::openFindParty() { subCommand(Cmd::FIND_PARTY); }

void Service::pleaseInputParty(const std::string& str) { withText(Cmd::PLEASE_INPUT_PARTY, str); }

void Service::acceptPleaseParty(const std::string& str) { withText(Cmd::ACCEPT_PLEASE_PARTY, str); }

void Service::addFriend(const std::string& name) { withText(Cmd::FRIEND_INVITE, name); }

void Service::requestFriend() { subCommand(Cmd::REQUEST_FRIEND); }

void Service::removeFriend(const std::string& name)
{
	nameBehind(Cmd::SUB_COMMAND, Cmd::FRIEND_REMOVE, name);
}

void Service::requestEnemies() { subCommand(Cmd::REQUEST_ENEMIES); }

void Service::viewInfo(const std::string& cName) { withText(Cmd::VIEW_INFO, cName); }

void Service::requestClanInfo() { notMap(Cmd::REQUEST_CLAN_INFO); }

void Service::requestClanMember() { notMap(Cmd::REQUEST_CLAN_MEMBER); }

void Service::requestClanItem() { notMap(Cmd::REQUEST_CLAN_ITEM); }

void Service::requestClanLog() { notMap(Cmd::REQUEST_CLAN_LOG); }

void Service::clanInvite(int charId) { idBehind(Cmd::SUB_COMMAND, Cmd::CLAN_INVITE, charId); }

void Service::acceptInviteClan(int playerMapId)
{
	idBehind(Cmd::SUB_COMMAND, Cmd::CLAN_ACCEPT_INVITE, playerMapId);
}

void Service::clanPlease(int charId) { idBehind(Cmd::SUB_COMMAND, Cmd::CLAN_PLEASE, charId); }

void Service::acceptPleaseClan(int playerMapId)
{
	idBehind(Cmd::SUB_COMMAND, Cmd::CLAN_ACCEPT_PLEASE, playerMapId);
}

void Service::changeClanType(const std::string& name, int type)
{
	notMap(Cmd::CLAN_CHANGE_TYPE, [&](myWriter& out) {
		out.writeUTF(name);
		out.writeByte(type);
	});
}

void Service::changeClanAlert(const std::string& str)
{
	nameBehind(Cmd::NOT_MAP, Cmd::CLAN_CHANGE_ALERT, str);
}

void Service::inputCoinClan(int coin) { idBehind(Cmd::NOT_MAP, Cmd::INPUT_COIN_CLAN, coin); }

void Service::outputCoinClan(int coin) { idBehind(Cmd::NOT_MAP, Cmd::OUTPUT_COIN_CLAN, coin); }

void Service::moveOutClan(const std::string& name) { nameBehind(Cmd::NOT_MAP, Cmd::CLAN_MOVEOUT_MEM, name); }

void Service::outClan() { notMap(Cmd::CLAN_OUT); }

void Service::clanUpLevel() { notMap(Cmd::CLAN_UP_LEVEL); }

void Service::inviteClanDun(const std::string& name) { nameBehind(Cmd::NOT_MAP, Cmd::INVITE_CLANDUN, name); }

void Service::inviteClanBattlefield(const std::string& name) { nameBehind(Cmd::NOT_MAP, Cmd::MOI_GTC, name); }

void Service::inviteClanBattlefieldAll() { notMap(Cmd::MOI_TATCA_GTC); }

void Service::acceptClanBattlefield() { notMap(Cmd::GO_GTCHIEN); }

void Service::unlockClanItem() { notMap(Cmd::OPEN_CLAN_ITEM); }

void Service::sendClanItem(const std::string& name)
{
	notMap(Cmd::CLAN_SEND_ITEM, [&](myWriter& out) {
		out.writeByte(GameScr::indexSelect);
		out.writeUTF(name);
	});
}

void Service::useClanItem()
{
	notMap(Cmd::CLAN_USE_ITEM, [&](myWriter& out) { out.writeByte(GameScr::indexSelect); });
}

} // namespace vestarn
