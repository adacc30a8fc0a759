#pragma once

#include "itempanels/HubSlots.h"

namespace vestarn {

/** Four things around a companion, which is the fifth one, and how strong it is. */
class CompanionPage : public HubSlots {
public:
	using HubSlots::HubSlots;

protected:
	static constexpr int companionSlot = 4;

	Card infoPlace() const override;
	std::span<const Ways> ways() const override;
	Card slotPlace(int slot) const override;
	void paintBehind(mGraphics& g) const override;
	void paintSlot(mGraphics& g, int slot) const override;
	Ref<Command> actionKey() override;

	/** What stands there without a companion. */
	virtual const std::string& noName() const = 0;
	virtual void paintCompanion(mGraphics& g, const Card& box) const = 0;
	virtual void paintValues(mGraphics& g, const Card& rows) const = 0;

	Ref<Item> companion() const;
	void paintName(mGraphics& g, const Card& panel) const; // along its top, with stars
	static constexpr int rowHeight = 15;
};

/** Wolves, motorbikes and whatever else is ridden. */
class MountPage : public CompanionPage {
public:
	using CompanionPage::CompanionPage;

protected:
	const Array<Ref<Item>>& items() const override;
	Array<std::string> caption(int slot) const override;
	const std::string& noName() const override { return mResources::MON_NAME; }
	void paintCompanion(mGraphics& g, const Card& box) const override;
	void paintValues(mGraphics& g, const Card& rows) const override;
};

class BeastPage : public CompanionPage {
public:
	using CompanionPage::CompanionPage;

	SoftKeys softKeys() override;

protected:
	const Array<Ref<Item>>& items() const override;
	Array<std::string> caption(int slot) const override;
	const std::string& noName() const override;
	void paintCompanion(mGraphics& g, const Card& box) const override;
	void paintValues(mGraphics& g, const Card& rows) const override;
};

} // namespace vestarn
