#pragma once

#include <concepts>
#include <functional>
#include <string>
#include <utility>
#include <variant>

#include "core/Array.h"
#include "core/Ref.h"

namespace vestarn {

class Item;
class mGraphics;
struct Card;

/** What a command hands to its listener. Asking for another kind than it holds throws. */
class Parameter {
public:
	/** A port and a text. */
	using Address = std::pair<int, std::string>;

	Parameter() = default;
	Parameter(std::int64_t number) : value_(number) {}
	Parameter(int number) : value_(std::int64_t{number}) {}
	Parameter(std::string text) : value_(std::move(text)) {}
	Parameter(const char* text) : value_(std::string(text)) {}
	Parameter(Array<std::string> texts) : value_(std::move(texts)) {}
	Parameter(Array<Ref<Item>> items) : value_(std::move(items)) {}
	Parameter(Address address) : value_(std::move(address)) {}
	template <class T>
	requires std::convertible_to<T*, Shared*> Parameter(const Ref<T>& object) : value_(Ref<Shared>(object)) {}

	bool isNone() const { return std::holds_alternative<std::monostate>(value_); }

	template <class Kind>
	bool is() const
	{
		return std::holds_alternative<Kind>(value_);
	}

	int number() const { return static_cast<int>(get<std::int64_t>()); }
	const std::string& text() const { return get<std::string>(); }
	const Array<std::string>& texts() const { return get<Array<std::string>>(); }
	const Array<Ref<Item>>& items() const { return get<Array<Ref<Item>>>(); }
	const Address& address() const { return get<Address>(); }

	/** The object as one of a kind; throws when it is none of it. */
	template <class T>
	Ref<T> object() const
	{
		Ref<T> found = get<Ref<Shared>>().template as<T>();
		*found;
		return found;
	}

private:
	template <class Kind>
	const Kind& get() const
	{
		if (!is<Kind>())
			throw MissingObject("a parameter of another kind");
		return std::get<Kind>(value_);
	}

	std::variant<std::monostate, std::int64_t, std::string, Array<std::string>, Array<Ref<Item>>, Address,
				 Ref<Shared>>
		value_;
};

struct IActionListener {
	virtual ~IActionListener() = default;
	virtual void perform(int idAction, const Parameter& p) = 0;
};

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

	Command(std::string caption, Weak<IActionListener> listener, int action, Parameter p = {});
	Command(std::string caption, Weak<IActionListener> listener, int action, Parameter p, int x, int y);

	void performAction();

	/** What the on-screen keyboard has taken. */
	void perform(const std::string& str);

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
	std::function<void(const std::string&)> actionChat;
	std::function<void()> act;
	int x = 0, y = 0;

private:
	Card reach() const;
};

} // namespace vestarn
