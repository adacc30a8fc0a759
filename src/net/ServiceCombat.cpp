/*
 * Sends the player's fighting actions: skill choice, attacks, buffs, point raises, revival and
 * match invitations. Most methods are a single call that pairs a command with one field or none.
 * The exception is sendPlayerAttack, which picks its command by which target lists are filled and
 * uses the two writers below for the ids. Both attack methods call ServerLine::expectNews before
 * their request.
 */
#include "chars/Char.h"
#include "net/Request.h"
#include "net/Service.h"
#include "world/Mob.h"

namespace vestarn {

using namespace requests;

namespace {

// One byte for each monster and no count. Entries are dereferenced directly, so the list must hold
// no null.
void writeMonsters(myWriter& out, const MyVector<Ref<Mob>>& monsters)
{
	for (const auto& monster : monsters)
		out.writeByte(monster->mobId);
}

// A null player is written as -1 and not skipped, so there are as many ints as entries.
void writePlayers(myWriter& out, const MyVector<Ref<Char>>& players)
{
	for (const auto& player : players)
		out.writeInt(player ? player->charID : -1);
}

} // namespace

void Service::selectSkill(int skillTemplateId) { request(Cmd::SKILL_SELECT, aShort(skillTemplateId)); }

void Service::sendPlayerAttack(const MyVector<Ref<Mob>>& vMob, const MyVector<Ref<Char>>& vChar, int type)
{
	constexpr int monsterFocus = 1, playerFocus = 2;
	// Nothing is sent or expected without a type or a target.
	if (type == 0 || (vMob.isEmpty() && vChar.isEmpty()))
		return;
	ServerLine::expectNews();
	// With one list empty, the other alone decides the command; type matters only when both are
	// filled. Two monsters and one player with type 2 send PLAYER_ATTACK_P_N with the byte 2, two
	// monster bytes and one player int.
	if (vChar.isEmpty())
		request(Cmd::PLAYER_ATTACK_NPC, [&](myWriter& out) { writeMonsters(out, vMob); });
	else if (vMob.isEmpty())
		request(Cmd::PLAYER_ATTACK_PLAYER, [&](myWriter& out) { writePlayers(out, vChar); });
	else if (type == monsterFocus || type == playerFocus)
		request(type == monsterFocus ? Cmd::PLAYER_ATTACK_N_P : Cmd::PLAYER_ATTACK_P_N, [&](myWriter& out) {
			// The count marks where the monster bytes end and the player ints begin. The messages
			// with a single kind of target need none.
			out.writeByte(vMob.size());
			writeMonsters(out, vMob);
			writePlayers(out, vChar);
		});
}

void Service::sendAttackMobFast(int idMonter)
{
	ServerLine::expectNews();
	request(Cmd::AUTO_ATTACK_MOVE, aByte(idMonter));
}

void Service::sendUseSkillMyBuff() { request(Cmd::USE_SKILL_MY_BUFF, aByte(Char::getMyChar()->cdir)); }

void Service::buffLive(int charId) { subCommand(Cmd::BUFF_LIVE, anInt(charId)); }

void Service::upPotential(int index, int point)
{
	subCommand(Cmd::POTENTIAL_UP, [&](myWriter& out) {
		out.writeByte(index);
		out.writeShort(point);
	});
}

void Service::upSkill(int skillTemplateId, int point)
{
	// The widths are the reverse of those in upPotential: here the first field is the short and
	// point is the byte.
	subCommand(Cmd::SKILL_UP, [&](myWriter& out) {
		out.writeShort(skillTemplateId);
		out.writeByte(point);
	});
}

void Service::returnTownFromDead() { request(Cmd::ME_BACK); }

void Service::wakeUpFromDead() { request(Cmd::ME_LIVE); }

void Service::testInvite(int charId) { request(Cmd::TEST_INVITE, anInt(charId)); }

void Service::acceptInviteTest(int playerMapId) { request(Cmd::TEST_INVITE_ACCEPT, anInt(playerMapId)); }

void Service::acceptInviteTestDun(int playerMapId) { request(Cmd::TEST_DUN_INVITE, anInt(playerMapId)); }

void Service::acceptInviteTestGT(int playerMapId) { request(Cmd::TEST_GT_INVITE, anInt(playerMapId)); }

void Service::addCuuSat(int charId) { request(Cmd::ADD_CUU_SAT, anInt(charId)); }

void Service::changePk(int typePk) { subCommand(Cmd::CHANGE_TYPE_PK, aByte(typePk)); }

void Service::requestMatchInfo(int zoneid) { request(Cmd::TEST_DUN_LIST, aByte(zoneid)); }

void Service::requestRanked(int index, const std::string& name)
{
	request(Cmd::RANKED_MATCH, [&](myWriter& out) {
		out.writeByte(index);
		out.writeUTF(name);
	});
}

void Service::rewardPB() { notMap(Cmd::REWARD_PB); }

void Service::rewardCT() { notMap(Cmd::REWARD_CT); }

} // namespace vestarn
