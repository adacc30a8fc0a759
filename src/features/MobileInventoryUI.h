#pragma once

#include <string>

#include "front/Command.h"
#include "itempanels/HubBag.h"
#include "itempanels/HubCompanions.h"
#include "itempanels/HubEquipment.h"

/**
 * The own character's pages with things, as phones show them: cells for thumbs, and a tap on a thing tells
 * all about it and offers what can be done with it.
 */
namespace vestarn::MobileInventoryUI {

template <class Page>
class Things : public Page {
public:
	using Page::Page;

	SoftKeys softKeys() override
	{
		const Ref<Item> item = this->template chosen<Item>();
		return {.left = pageKey(),
				.center = item ? make<Command>("", this, &Things::clicked) : nullptr,
				.right = this->closeKey()};
	}

protected:
	/** For the whole page, whatever is selected. */
	virtual Ref<Command> pageKey() = 0;

	bool tellsBeside() const override { return false; }
	void clicked() override { this->openDetails(); }
	Ref<Command> actionKey() override
	{
		return make<Command>("Bỏ ra hành trang",
							 [item = this->template chosen<Item>()] { Hub::takeOff(item); });
	}
};

class Bag : public Things<BagPage> {
public:
	using Things::Things;

protected:
	Ref<Command> pageKey() override;
	Ref<Command> actionKey() override;
	MyVector<Grid> grids() const override;
	void paintCell(mGraphics& g, const Card& cell, int index) const override;
	void paintFooter(mGraphics& g, const Card& frame) const override;
};

/** Two columns of slots at each side of the figure. */
class Equipment : public Things<EquipmentPage> {
public:
	using Things::Things;

protected:
	Ref<Command> pageKey() override;
	std::span<const Ways> ways() const override;
	Card slotPlace(int slot) const override;
	Card slotReach(int slot) const override;
	void paintBehind(mGraphics& g) const override;
	void paintSlot(mGraphics& g, int slot) const override;
};

/** Two slots at each side of the companion, and below it how strong it is. */
template <class Page>
class Companion : public Things<Page> {
public:
	using Things<Page>::Things;

protected:
	Card slotPlace(int slot) const override;
	void paintBehind(mGraphics& g) const override;
	void paintCell(mGraphics& g, const Card& cell, int index) const override;
	void paintCompanion(mGraphics& g, const Card& box) const override;
};

class Mounts : public Companion<MountPage> {
public:
	using Companion::Companion;

protected:
	Ref<Command> pageKey() override { return nullptr; }
};

class Beast : public Companion<BeastPage> {
public:
	using Companion::Companion;

protected:
	Ref<Command> pageKey() override { return Hub::beastKey(tab.view); }
};

/** What is left of the day's tasks and caves, once the server has told. */
std::string dailyText();
std::string dungeonText();

} // namespace vestarn::MobileInventoryUI
