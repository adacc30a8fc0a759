#pragma once

#include "itempanels/HubPage.h"
#include "itempanels/ItemPanel.h"

namespace vestarn {

/** The own bag among the pages about the own character. */
class BagPage : public HubPage<ItemPanel> {
public:
	using HubPage::HubPage;

protected:
	const Array<Ref<Item>>& items() const override;
	MyVector<Grid> grids() const override;
	Card infoPlace() const override;
	Ref<Command> actionKey() override;
};

} // namespace vestarn
