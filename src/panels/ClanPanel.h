#pragma once

#include "itempanels/ItemPanel.h"

namespace vestarn {

struct Clan_ThanThu;

/** The own clan: what is known of it, its members, storage, log and guardian beasts. */
class ClanPanel : public ItemPanel {
public:
	enum Page { info, members, storage, statistics, guardians };

	explicit ClanPanel(int opened) { page = opened; }
	void created();
	void update() override;
	void updateKeys() override;
	void advance() override;
	void paint(mGraphics& g) const override;
	SoftKeys softKeys() override;

	/** They are asked for again once they are to be seen. */
	void forgetMembers();

protected:
	Array<std::string> titles() const override;
	void pageChanged() override;
	const Array<Ref<Item>>& items() const override;
	Ref<Command> actionKey() override;
	Card place() const override;
	MyVector<Grid> grids() const override;
	void paintCell(mGraphics& g, const Card& cell, int index) const override;
	Ref<Shared> at(int index) const override;

private:
	/** Rows below the title that are no cells: the marks of the storage above the text, or the beasts. */
	static constexpr int marksRow = 0;
	int textRow() const { return page == info ? 1 : 0; }

	void ask(bool isBack);
	bool isStorage() const;
	SoftKeys infoKeys();
	SoftKeys memberKeys();

	// ClanPages.cpp
	Card marksPlace() const;
	Card textPlace() const;
	Card stripPlace() const;
	MyVector<TextBox::Line> lines() const;
	void updateTextKeys();
	void updateGuardianKeys();
	void awaitHatching();
	Ref<Clan_ThanThu> guardian() const;
	void paintMarks(mGraphics& g) const;
	void paintText(mGraphics& g) const;
	void paintGuardians(mGraphics& g) const;

	TextBox text_;
	int before_ = 0; // the page that was open before
	bool hasAskedForMembers_ = false;
	int guardian_ = 0;
	int hatchTicks_ = 0; // steps until the server is asked for one that has hatched
};

} // namespace vestarn
