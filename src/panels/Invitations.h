#pragma once

#include <string>

#include "core/Ref.h"

namespace vestarn {

class Char;

/** What other players ask for, each question with what its answers send. */
namespace Invitations {

void askToJoinParty(const std::string& inviter, int inviterId);
void askToTakeIntoParty(const std::string& applicant);

void askToTrade(const std::string& inviter, int inviterId);

enum class Duel { friendly, arena, clan };
void askToFight(const Ref<Char>& challenger, Duel kind);

void askToJoinClan(const Ref<Char>& inviter, const std::string& clan);
void askToTakeIntoClan(const Ref<Char>& applicant);
void askToJoinClanBattle(const std::string& inviter);

} // namespace Invitations
} // namespace vestarn
