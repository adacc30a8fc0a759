#include "autoplay/Reunion.h"

#include <algorithm>
#include <vector>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Auto.h"
#include "autoplay/Code.h"
#include "autoplay/tasks/Buff.h"
#include "core/Time.h"
#include "net/Service.h"
#include "panels/PanelLists.h"

namespace vestarn::Reunion {

namespace {

/** Of the last party: when one of them has lost the line, the next one leads the rest. */
During<std::vector<std::string>> leaders{thisCharacter};

} // namespace

bool isWantedWith(const std::string& inviter)
{
	return std::ranges::count(leaders, inviter) > 0 && (AdvancedAuto::followLeader || Code::task.as<Buff>());
}

void partyChanges(const MyVector<Ref<Party>>& before)
{
	const MyVector<Ref<Party>>& now = GameScr::vParty;
	if (now.isEmpty())
		return;
	const Party& leader = *now.firstElement();
	const bool isSmaller = now.size() < std::max(2, before.size());
	const bool isMine = GameScr::leadsParty();
	if (!isMine && !before.isEmpty() && before.firstElement()->charId == leader.charId)
		return;
	if (!isSmaller)
		forget(); // else the last one has gone, and this is the next in the row
	if (!isMine)
		leaders.push_back(leader.name);
}

void leaveParty()
{
	forget();
	Service::gI().outParty();
}

void forget() { leaders.clear(); }

} // namespace vestarn::Reunion
