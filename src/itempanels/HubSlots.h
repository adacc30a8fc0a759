#pragma once

#include <span>

#include "itempanels/HubPage.h"
#include "itempanels/ItemPanel.h"

namespace vestarn {

/** Things that somebody wears, each in a slot of its own place, and what is known of the selected one. */
class HubSlots : public HubPage<ItemPanel> {
public:
	using HubPage::HubPage;

	void updateKeys() override;

protected:
	/** Where each key leads from a slot; `titleRow` is above all. */
	struct Ways {
		int up, down, left, right;
	};

	virtual std::span<const Ways> ways() const = 0; // one for each slot
	virtual Card slotPlace(int slot) const = 0;
	virtual Card slotReach(int slot) const { return slotPlace(slot); } // where a tap means it

	/** Of an empty slot: a word or two, or none. */
	virtual Array<std::string> caption(int slot) const = 0;

	/** Behind the slots. */
	virtual void paintBehind(mGraphics& g) const = 0;
	virtual void paintSlot(mGraphics& g, int slot) const;

	MyVector<Grid> grids() const override { return {}; }
	void paintFooter(mGraphics& g, const Card& frame) const override;

private:
	int slots() const { return static_cast<int>(ways().size()); }
	void touchSlots();
	void moveByKeys();
};

} // namespace vestarn
