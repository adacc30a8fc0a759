#pragma once

#include <ranges>
#include <utility>

#include "core/Containers.h"
#include "core/Ref.h"
#include "itempanels/Slots.h"
#include "shell/Card.h"
#include "shell/mScreen.h"

namespace vestarn {

class TField;

/**
 * A window over the map. It owns its cursor, slots and keys, and is gone once it closes or the login ends.
 * The one on top has all the input: nobody walks, fights or taps the map behind it.
 */
class Panel : public Shared {
public:
	void close();

	virtual void paint(mGraphics& g) const = 0;

	/** Before the keys of each step: what it shows may have changed since. */
	virtual void update() {}
	virtual void updateKeys() {}

	/** After them. */
	virtual void advance() {}

	/** For what is selected. Asked for last in each step: only answers. */
	virtual SoftKeys softKeys() { return {.right = closeKey()}; }

	/** Where the player can type. The frame updates and paints it, and hands it taps and letters. */
	virtual Ref<TField> field() const { return nullptr; }

	const Slots& slots() const { return slots_; }

	/** Somebody else waits there, or has words to be read: whatever opens lies over it. */
	virtual bool isShared() const { return false; }

protected:
	/** The last thing, also when another one takes its place; not when the login ends. */
	virtual void closed() {}

	Ref<Command> closeKey();

	Slots slots_;
};

/** The open ones, painted first to last. */
namespace Panels {

const MyVector<Ref<Panel>>& all();
Ref<Panel> top();
inline bool isOpen() { return !all().isEmpty(); }
void add(const Ref<Panel>& panel);
void closeOwn(); // all but the shared ones

/** Over what is open, which has the keys again afterwards. */
template <class T, class... Arguments>
Ref<T> openOver(Arguments&&... arguments)
{
	const Ref<T> panel = make<T>(std::forward<Arguments>(arguments)...);
	add(panel);
	return panel;
}

/** In place of what is open, or over what is shared. */
template <class T, class... Arguments>
Ref<T> open(Arguments&&... arguments)
{
	closeOwn();
	return openOver<T>(std::forward<Arguments>(arguments)...);
}

/** The open one of a kind, or none. Of several it is the top one. */
template <class T>
Ref<T> find()
{
	for (const auto& panel : std::views::reverse(all()))
		if (const Ref<T> found = panel.template as<T>())
			return found;
	return nullptr;
}

/** One of them works on the item: its cell in the bag looks empty. */
bool hold(const Ref<Item>& item);

// What the game screen does for them in each step, and in each picture.
void update();
void updateKeys();
void keyPress(int keyCode);
void advance();
void paint(mGraphics& g);

// What panels are made of.

/** In the middle of the game; a wide one takes the width that there is. */
Card popup(int w, int h, bool isWide = false);

/** All that there is between the line for notices and the keys. */
Card onWholePhone();

/** There is no room beside a grid: what is known of its items lies over it. */
bool isNarrow();

} // namespace Panels
} // namespace vestarn
