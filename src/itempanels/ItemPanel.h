#pragma once

#include "itempanels/ItemInfo.h"
#include "panels/GridPanel.h"

namespace vestarn {

/** A grid of items, with the money below and what is known of the selected one beside it. */
class ItemPanel : public GridPanel {
public:
	void created();
	void paint(mGraphics& g) const override;
	void updateKeys() override;
	void advance() override;
	SoftKeys softKeys() override;

	/** How many there are, in the corner of the cell: a dark ground keeps them readable on pale things. */
	static void paintCount(mGraphics& g, const Card& cell, const Item& item);

protected:
	/** Each lies in the cell of its own index. Missing until the server has told. */
	virtual const Array<Ref<Item>>& items() const = 0;

	/** The key for what is selected, or none. */
	virtual Ref<Command> actionKey() { return nullptr; }

	/** It is told what the selected one would be after an upgrade. */
	virtual bool tellsNextLevel(const Ref<Item>&) const { return false; }

	/** There is room beside the cells to tell what is known of the selected one. Else a key tells it. */
	virtual bool tellsBeside() const;
	virtual Card infoPlace() const;
	void openDetails();

	/** Below the cells; usually the money. */
	virtual void paintFooter(mGraphics& g, const Card& frame) const;
	virtual int emptyColor(int index) const { return 0x001919; }

	Card place() const override;
	MyVector<Grid> grids() const override;
	void paintCell(mGraphics& g, const Card& cell, int index) const override;
	Ref<Shared> at(int index) const override;

	static void paintIcon(mGraphics& g, const Card& cell, int id);
	static void paintMoney(mGraphics& g, const Card& frame, int coins);

private:
	ItemInfo info_, worn_;
	bool hasWorn_ = false; // beside the panel; without room there it is told below the other one
};

} // namespace vestarn
