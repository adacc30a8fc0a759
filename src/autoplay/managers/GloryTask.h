#pragma once

#include <optional>
#include <string>

namespace vestarn {

/** What the server's texts tell of the glory task. */
struct GloryTask {
	enum Kind { elites, leaders, arena, players, yen, upgrade };

	struct Progress {
		int done, goal;
		bool operator==(const Progress&) const = default;
	};

	Kind kind{};
	Progress progress{};
	std::string equipment; // must be worn for it

	bool isFinished() const { return progress.goal >= 1 && progress.done >= progress.goal; }

	/** None when the text is about something else: only a deed with its count belongs to an order. */
	static std::optional<GloryTask> toldIn(const std::string& text);
};

} // namespace vestarn
