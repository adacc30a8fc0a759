/*
 * Painters ask here for a kind of monster by its template id, and an id whose pictures are absent
 * goes into a set. Each step empties that set and turns what it held into requests to the server,
 * at least five seconds apart for the same id, so a paint itself sends nothing.
 */
#include "features/renderers/BeastKinds.h"

#include <cstdint>
#include <map>
#include <set>
#include <utility>

#include "core/Clock.h"
#include "data/WorldRecords.h"
#include "gamescreen/World.h"
#include "net/Service.h"
#include "net/Session.h"
#include "world/Mob.h"

namespace vestarn::BeastKinds {

namespace {

std::set<int> missed;
std::map<int, std::int64_t> askAgainAt;

} // namespace

bool isDrawable(const Ref<MobTemplate>& kind)
{
	return kind && !isMissing(*kind) && kind->frameBoss && kind->frameBoss.has(0) && kind->imginfo;
}

bool isMissing(const MobTemplate& kind) { return !kind.imgs || !kind.imgs.has(0) || !kind.imgs[0]; }

Ref<MobTemplate> wanted(int templateId)
{
	const Ref<MobTemplate>& kind = GameScr::entry(Mob::arrMobTemplate, templateId);
	if (kind && isMissing(*kind))
		missed.insert(templateId);
	return kind;
}

void advance()
{
	constexpr std::int64_t pause = 5'000;
	const std::int64_t now = Clock::steady();
	for (const int templateId : std::exchange(missed, {})) {
		const Ref<MobTemplate>& kind = GameScr::entry(Mob::arrMobTemplate, templateId);
		// The entry is made before the checks, with time 0, so isNew is true only when an id gets
		// here for the first time.
		const auto [askAgain, isNew] = askAgainAt.try_emplace(templateId, 0);
		if (!kind || !isMissing(*kind) || !Session_ME::connected() || now < askAgain->second)
			continue;
		askAgain->second = now + pause;
		if (isNew && kind->imgs)
			continue; // a monster of that kind has just asked
		// An empty array still counts as missing, so the kind can be asked for again until a first
		// picture is there.
		kind->imgs = Array<Ref<Image>>(0);
		Service::gI().requestModTemplate(templateId);
	}
}

} // namespace vestarn::BeastKinds
