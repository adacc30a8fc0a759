#pragma once

#include "panels/ListPanel.h"

namespace vestarn {

struct Friend;

/** People whom the server remembers for the player. Those who are away can be left out. */
class AcquaintancePanel : public ListPanel {
protected:
	virtual const MyVector<Ref<Friend>>& people() const = 0;

	MyVector<Ref<Shared>> entries() const override;
	MyVector<Grid> grids() const override;
	void paintCell(mGraphics& g, const Card& cell, int index) const override;
	Ref<Command> onlineEntry();
};

class FriendPanel : public AcquaintancePanel {
public:
	SoftKeys softKeys() override;

protected:
	Array<std::string> titles() const override;
	const std::string& emptyText() const override;
	const MyVector<Ref<Friend>>& people() const override;

private:
	void openMenu();
};

/** Those who have killed the player. */
class EnemyPanel : public AcquaintancePanel {
public:
	SoftKeys softKeys() override;

protected:
	Array<std::string> titles() const override;
	const std::string& emptyText() const override;
	const MyVector<Ref<Friend>>& people() const override;

private:
	void openMenu();
};

} // namespace vestarn
