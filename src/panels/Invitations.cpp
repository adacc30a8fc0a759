/*
 * Turns requests of other players into questions on the screen. Each function joins the name and a
 * text, and hands over what a yes sends and, for most, what a no sends. The answers come later, so
 * they carry copies of ids and names and not the Char.
 */
#include "panels/Invitations.h"

#include "chars/Char.h"
#include "data/mResources.h"
#include "net/Service.h"
#include "shell/Canvas.h"

namespace vestarn::Invitations {

using GameCanvas::startQuestionOfOthers;

void askToJoinParty(const std::string& inviter, int inviterId)
{
	startQuestionOfOthers(
		inviter + " " + mResources::INVITEPARTY, [=] { Service::gI().addPartyAccept(inviterId); },
		[=] { Service::gI().addPartyCancel(inviterId); });
}

// No answer for a refusal is given here, and the applicant is accepted by name instead of by id.
void askToTakeIntoParty(const std::string& applicant)
{
	startQuestionOfOthers(applicant + " " + mResources::PLEASE_PARTY,
						  [=] { Service::gI().acceptPleaseParty(applicant); });
}

namespace {

/** Of a trade; the server takes it for clans as well. */
void refuse() { Service::gI().cancelInviteTrade(); }

} // namespace

void askToTrade(const std::string& inviter, int inviterId)
{
	startQuestionOfOthers(
		inviter + " " + mResources::INVITETRADE, [=] { Service::gI().acceptInviteTrade(inviterId); }, refuse);
}

void askToFight(const Ref<Char>& challenger, Duel kind)
{
	// The rows stand in the order of Duel, whose value is the index: arena is 1 and gets
	// acceptInviteTestDun. A new kind needs its row at the same place.
	const struct {
		const std::string& question;
		void (Service::*accept)(int playerMapId);
	} duels[] = {
		{mResources::INVITETEST, &Service::acceptInviteTest},
		{mResources::INVITETESTDUN, &Service::acceptInviteTestDun},
		{mResources::INVITETESTGT, &Service::acceptInviteTestGT},
	};
	const auto& duel = duels[static_cast<int>(kind)];
	startQuestionOfOthers(challenger->cName + " " + duel.question,
						  [id = challenger->charID, accept = duel.accept] { (Service::gI().*accept)(id); });
}

void askToJoinClan(const Ref<Char>& inviter, const std::string& clan)
{
	startQuestionOfOthers(
		inviter->cName + " " + mResources::replace(mResources::INVITECLAN, clan),
		[id = inviter->charID] { Service::gI().acceptInviteClan(id); }, refuse);
}

void askToTakeIntoClan(const Ref<Char>& applicant)
{
	startQuestionOfOthers(
		applicant->cName + " " + mResources::PLEASECLAN,
		[id = applicant->charID] { Service::gI().acceptPleaseClan(id); }, refuse);
}

// The name goes into the text itself, not in front of it.
void askToJoinClanBattle(const std::string& inviter)
{
	startQuestionOfOthers(mResources::replace(mResources::INVITE_TO_CBT, inviter),
						  [] { Service::gI().acceptClanBattlefield(); });
}

} // namespace vestarn::Invitations
