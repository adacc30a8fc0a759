#pragma once

#include "shell/SoftKeys.h"

namespace vestarn {

/** Base of every screen: three soft keys along the bottom edge, and the operations that the canvas calls. */
class mScreen : public Shared {
public:
	/** Makes this the current screen. Overriding screens prepare themselves, then call this one. */
	virtual void switchToMe();
	virtual void unLoad() {}
	virtual void keyPress(int keyCode) {}
	virtual void update() {}
	virtual void updateKey();
	virtual void paint(mGraphics& g);

	/**
	 * The last thing of each step: what a picture shows but may not change itself, such as frame counters.
	 */
	virtual void advance() {}

	/** The keys as they are now: only answers. Asked for whenever they are painted or used. */
	virtual SoftKeys softKeys() { return {left, center, right}; }

	/** The server has answered otherwise than the screen expects. */
	virtual void stopWaiting() {}

	/** One plays there: panels, speech and the chat line lie over it, not behind. */
	virtual bool isStage() const { return false; }

	static void initPos();

	static inline int ITEM_HEIGHT = 0;
	static inline int cmdW = 0;
	static inline int cmdH = 22;
	static constexpr int softKeyBar = 26; // height along the bottom edge that buttons take
	static inline int keyTouch = -1;      // the touch control under the pointer, -1 for none

	Ref<Command> left, center, right;
};

} // namespace vestarn
