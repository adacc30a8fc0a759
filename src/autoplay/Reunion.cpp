#include "autoplay/Reunion.h"

#include <algorithm>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Auto.h"
#include "autoplay/Code.h"
#include "autoplay/tasks/Buff.h"
#include "chars/Char.h"
#include "core/Time.h"
#include "net/Service.h"
#include "panels/PanelLists.h"

namespace vestarn::Reunion {

namespace {

During<std::string> lastLeader{thisCharacter};

} // namespace

bool isWantedWith(const std::string& inviter)
{
	return !inviter.empty() && inviter == lastLeader && (AdvancedAuto::followLeader || Code::task.as<Buff>());
}

void partyChanges(const MyVector<Ref<Party>>& before)
{
	const MyVector<Ref<Party>>& now = GameScr::vParty;
	if (now.isEmpty())
		return;
	const Party& leader = *now.firstElement();
	const bool isSmaller = now.size() < std::max(2, before.size());
	if (leader.charId != Char::getMyChar()->charID) {
		if (before.isEmpty() || before.firstElement()->charId != leader.charId)
			lastLeader = leader.name;
	} else if (!isSmaller) {
		forget(); // else the leader has gone, and the next one in the row is the player
	}
}

void leaveParty()
{
	forget();
	Service::gI().outParty();
}

void forget() { lastLeader = ""; }

} // namespace vestarn::Reunion
