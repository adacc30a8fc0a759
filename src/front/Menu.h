#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "core/Array.h"
#include "core/Containers.h"
#include "core/Ref.h"
#include "front/Fling.h"

namespace vestarn {

class Command;
class mGraphics;

/** The popup menu: a strip of square entries that rises from the bottom edge. */
class Menu : public Shared {
public:
	/** Does nothing while it is open or for an empty list. */
	void startAt(const MyVector<Ref<Command>>& menuItems, int pos);
	void startAutoAt(const MyVector<Ref<Command>>& menuItems, int pos);
	void startWithoutCloseButton(const MyVector<Ref<Command>>& menuItems, int pos);

	/** One whose entries buy, sell or pay without a question. */
	void startToSpend(const MyVector<Ref<Command>>& menuItems, int pos);

	/** For a menu that opens again after a choice: shows the entry where it was. */
	void comeBackTo(int entry);

	/** The player has opened it and may be about to choose: who acts alone neither travels nor talks then. */
	bool isInUse() const;

	void updateMenu();
	void updateMenuKey();
	void paintMenu(mGraphics& g);
	bool isScrolling() const;
	void performSelect();
	void doCloseMenu();

	bool showMenu = false;
	bool isOfNpc = false;         // somebody in the game asks; the player has not opened it
	bool isTalk = false;          // the player has asked somebody in the game
	std::function<bool()> isMoot; // it closes once nothing that it offers makes sense
	MyVector<Ref<Command>> menuItems;
	int menuSelectedItem = -1;
	int menuX = 0, menuY = 0;
	int menuW = 60, menuH = 60;
	int w = 0; // of the strip, as far as it can be touched
	bool disableClose = false;
	bool spends = false;    // at once
	Array<bool> isNotClose; // entries that leave the menu open

private:
	void rise();
	void updateChoice();
	void chooseAfter(int steps);
	void moveTo(int entry);
	void updatePointer();
	void closeWithoutChoice();
	void paintEntry(mGraphics& g, int entry) const;

	Array<int> menuTemY_; // where each entry's top is now
	Fling scroll_;
	int tDelay_ = 0;
	int waitToPerform_ = 0; // steps until the highlighted entry is chosen
	bool isClose_ = false;
	bool isChosen_ = false; // it closes for a choice
	std::int64_t timeStart_ = 0;
	std::int64_t usedAt_ = 0; // by a key, a finger or whoever opened it
};

} // namespace vestarn
