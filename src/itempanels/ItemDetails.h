#pragma once

#include <functional>

#include "itempanels/ItemInfo.h"
#include "panels/Panel.h"

namespace vestarn {

/**
 * What is known of an item, over a panel that has no room for it, and a key that does what the panel offers.
 * It closes once the item has left its place.
 */
class ItemDetails : public Panel {
public:
	ItemDetails(Ref<Item> item, Ref<Command> action, std::function<bool()> isThere, bool isAtNextLevel);

	void created() { advance(); }
	void update() override;
	void updateKeys() override;
	void advance() override;
	void paint(mGraphics& g) const override;
	SoftKeys softKeys() override;

private:
	void act();

	const Ref<Item> item_;
	const Ref<Command> action_;
	const std::function<bool()> isThere_;
	const bool isAtNextLevel_;
	ItemInfo info_, worn_;
	bool hasWorn_ = false; // beside it
};

} // namespace vestarn
