#pragma once

#include "panels/GridPanel.h"

namespace vestarn {

class Item;
class Message;

/** The zones of this map, each with how many are there, and the way to another one. */
class ZonePanel : public GridPanel {
public:
	struct Zone : Shared {
		int id = 0, players = 0, teams = 0;
	};

	/** A change made with an item uses it up. */
	ZonePanel(MyVector<Ref<Zone>> zones, Ref<Item> item);
	void created();
	void paint(mGraphics& g) const override;
	SoftKeys softKeys() override;

protected:
	Card place() const override;
	Array<std::string> titles() const override;
	MyVector<Grid> grids() const override;
	void paintCell(mGraphics& g, const Card& cell, int index) const override;
	Ref<Shared> at(int index) const override { return zones_.elementAt(index); }

private:
	void change();

	const MyVector<Ref<Zone>> zones_;
	const Ref<Item> item_;
};

namespace GameScr {

/** What the server tells of the zones. */
void openUIZone(Message& msg);

} // namespace GameScr
} // namespace vestarn
