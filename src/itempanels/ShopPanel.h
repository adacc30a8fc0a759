#pragma once

#include "itempanels/ItemPanel.h"

namespace vestarn {

/** All shops: what differs is a row of a table. */
class ShopPanel : public ItemPanel {
public:
	struct Shop;

	/** The number is among `Item::UI_...`. */
	static bool isShop(int typeUI);

	explicit ShopPanel(int typeUI, std::string title = "");
	void update() override;

protected:
	Array<std::string> titles() const override;
	const Array<Ref<Item>>& items() const override;
	void pageChanged() override;
	Ref<Command> actionKey() override;

private:
	/** Whose goods the page shows; the bag's are the player's own. */
	int shownType() const;

	const Shop& shop_;
	std::int64_t askedAt_ = 0;
};

} // namespace vestarn
