#pragma once

#include <cstdint>
#include <optional>

#include "panels/TextBox.h"

namespace vestarn {

class Item;

/** What is known of an item, as the player reads it. */
MyVector<TextBox::Line> linesAbout(const Item& item);

/** What one of its options says, or none without it. */
std::optional<int> paramOf(const Item& item, int optionId);

/** What the player wears in the place of this one, or none. */
Ref<Item> wornInPlaceOf(const Ref<Item>& item);

/** That in a box. What is missing is asked for, and again when no answer comes. */
class ItemInfo {
public:
	/** In each step, with what is worn in its place, or that alone; neither: asks the player to choose. */
	void show(const Ref<Item>& item, const Card& place, const Ref<Item>& worn = nullptr,
			  bool isAtNextLevel = false);
	void updateKeys() { text_.updateKeys(); }
	void moveBy(int lines) { text_.moveBy(lines); }
	void paint(mGraphics& g) const;

private:
	Ref<Item> item_, worn_;
	Card place_;
	TextBox text_;
};

/** The server has told its details: what it does, what it costs and how long it lasts. */
bool isKnown(const Item& item);

/** It has become another thing: its details are asked for again. */
void forgetDetails(Item& item);

/** What the server has not told of it yet. */
void askWhenUnknown(Item& item);

/** What its details were asked for by that place, the first of them; once, and none when nobody has asked. */
Ref<Item> askedAbout(int typeUI, int index);

/** In place of a type: what somebody wears whom the player looks at. */
constexpr int wornByOther = -1;

/** Time to ask again for what was asked for then. */
bool takeTurn(std::int64_t& askedAt);

} // namespace vestarn
