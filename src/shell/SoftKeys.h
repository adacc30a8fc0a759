#pragma once

#include "core/Ref.h"

namespace vestarn {

class Command;
class mGraphics;

/** The keys along the bottom edge of the screen. Any may be none. */
struct SoftKeys {
	/** Where they stand; a command with a place of its own keeps that. */
	enum Row {
		atEdges,
		inMiddle,  // closer together, where there is room for it
		belowText, // side by side
	};

	Ref<Command> left{}, center{}, right{};
	Row row = atEdges;

	/** Those of whoever has the input: a dialog, a page of speech, the chat line, else the screen. */
	static SoftKeys now();

	/** Does what was pressed or clicked, which nobody else sees then. False when there was none of it. */
	bool act() const;

	/** The pointer is on one of them. */
	bool isTouched() const;
	void paint(mGraphics& g) const;
};

} // namespace vestarn
