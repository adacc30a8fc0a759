#pragma once

#include <concepts>
#include <functional>
#include <string>
#include <utility>

#include "core/Array.h"
#include "core/Ref.h"

namespace vestarn {

class mGraphics;
struct Card;

/** A soft key, a menu entry, a button: a caption and what it does. */
class Command {
public:
	Command() = default;
	explicit Command(std::string caption);
	Command(std::string caption, std::function<void()> act);

	/** Does it with its owner; nothing once that is gone: menus and dialogs outlive the screen behind them.
	 */
	template <class Owner, class Act>
	requires std::invocable<Act, Owner&> Command(std::string caption, Owner* owner, Act act)
		: Command(std::move(caption), [owner = Weak<Owner>(self(owner)), act = std::move(act)] {
			  if (const auto me = owner.get())
				  std::invoke(act, *me);
		  })
	{}

	void performAction();

	/** A place of its own, of the upper left corner of a key with a short caption. */
	void setpos(int x, int y);
	bool isPosCmd() const { return y > 0; }

	/** The key that is painted; nothing is painted or clicked without a caption. */
	Card card() const;
	bool isTouched() const;
	bool isClicked() const;
	void updatePointer();
	void paint(mGraphics& g) const;

	std::string caption;
	Array<std::string> subCaption; // in lines, for a menu
	std::function<bool()> blinks;  // in a menu: there is news
	std::function<void()> act;
	int x = 0, y = 0;

private:
	Card reach() const;
};

} // namespace vestarn
