#pragma once

#include <functional>
#include <optional>
#include <string>

#include "autoplay/tasks/NpcTalk.h"

namespace vestarn {

/** Turns cards over at Rakkii's in the fishing village, as long as there are turns left. */
class Cards {
public:
	/** A step of it; `travel` leads to a map. Once it is over, the player reads why. */
	std::optional<std::string> play(Script& script, const std::function<void(int map)>& travel);

private:
	std::optional<std::string> ask(Script& script);

	NpcTalk talk_;
};

} // namespace vestarn
