#pragma once

#include "itempanels/HubSlots.h"

namespace vestarn {

/** What somebody wears, around the figure: one of two sets of sixteen things. */
class EquipmentPage : public HubSlots {
public:
	using HubSlots::HubSlots;

	SoftKeys softKeys() override;

protected:
	static void switchSet();

	const Array<Ref<Item>>& items() const override;
	Ref<Shared> at(int slot) const override;
	Ref<Command> actionKey() override;
	Card infoPlace() const override;
	std::span<const Ways> ways() const override;
	Card slotPlace(int slot) const override;
	Array<std::string> caption(int slot) const override;
	void paintBehind(mGraphics& g) const override;
};

} // namespace vestarn
