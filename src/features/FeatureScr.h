#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "core/Containers.h"
#include "core/Length.h"
#include "core/Ref.h"
#include "net/Message.h"
#include "shell/Card.h"
#include "shell/Pause.h"
#include "shell/mScreen.h"

namespace vestarn {

/**
 * A screen that the server fills: a framed panel over the world with tabs, a list and soft keys. Each one
 * says what it asks for, reads the answer and paints its rows; the rest is the same for all. It knows three
 * states: it waits for an answer, it has one, or it has none and offers to ask again.
 */
class FeatureScr : public mScreen {
public:
	/** What the left and right keys do. */
	enum Sideways { turnTabs, turnTabsAround, moveChoice };

	/** How they differ. Lengths are logical pixels, places are below the panel's top. */
	struct Look {
		std::string title{}; // in a bar along the top; without one the tabs stand there
		MyVector<std::string> tabs{};
		std::string loading{}, failure{}; // while it waits, and when an answer can't be read
		std::string empty{};              // in place of a list without rows
		std::string retry = "Thử lại";    // the key after a failure; none where another one does it

		int w = 780, h = 540;                // at most
		int freeWidth = 10, freeHeight = 34; // of the canvas, around the panel
		int y = 5;
		int inside = 0x0B1623, titleBar = 0x163E5B;
		int tabHeight = 24;
		int chosenTab = 0x1B6078, chosenTabBorder = 0x5ED5E8;
		Sideways sideways = turnTabs;

		int listTop = 0, listBottom = 0; // what is above and below the list
		int pitch = 48, rowHeight = 44;
		int dragStep = 48;         // a finger moves the list by a row for so many pixels
		bool isChoiceKept = false; // the list never leaves the selected row: wheel and finger move that one
		bool isReadFirst = false;  // pressed on, its requests wait until half a second has passed without
		bool comesForward = true;  // also opened by others whom the player has asked for something
	};

	void open();

	/** A message for this screen. Kinds that it does not know are dropped. */
	virtual void receive(int kind, myReader& in);

	void switchToMe() override;
	void update() override;
	void updateKey() override;
	void paint(mGraphics& g) override;
	SoftKeys softKeys() final;
	void stopWaiting() override;

protected:
	explicit FeatureScr(Look look) : look_(std::move(look)) {}

	// --- What each screen says ---

	/** Sends the request for what the screen shows. */
	virtual void ask() = 0;
	virtual void readAnswer(myReader& in) = 0;

	/** What stands around the list. */
	virtual void paintAround(mGraphics& g, const Card& panel) const {}

	/** Of the tab. */
	virtual int rowCount() const { return 0; }

	/** What a row is about. That stays selected wherever it moves to, until the player has used it up. */
	virtual std::int64_t rowId(int index) const { return index; }
	virtual void paintRow(mGraphics& g, const Card& row, int index) const {}

	/** What can be done with what is selected, left and centre. Only answers. */
	virtual SoftKeys keys() { return {}; }

	// --- What only some of them say ---

	/** A left key for all times: also while it waits, and after a failure. */
	virtual Ref<Command> constantKey() { return {}; }

	virtual void opened() { showTab(0); }
	virtual void tabChosen(int index) { showTab(index); }
	virtual std::string loadingText() const { return look_.loading; }
	virtual std::string emptyText() const { return look_.empty; }
	virtual int columns() const { return 1; }
	virtual int rowHeight() const { return look_.rowHeight; }

	/** The rows can be selected; else the keys move the list itself. */
	virtual bool hasChoice() const { return rowCount() > 0; }

	/** A click that is on no tab; true when it was meant for something around the list. */
	virtual bool clickAround(const Card& panel) { return false; }
	virtual Card tabAt(int index) const;

	/** In pixels, from the top of the list. */
	virtual int rowTop(int index) const { return index / columns() * look_.pitch; }
	virtual int contentHeight() const { return rowTop(rowCount() + columns() - 1); }

	/** What is behind or between the rows and moves with them. */
	virtual void paintContent(mGraphics& g, const Card& content) const {}

	// --- What they build on ---

	void showTab(int index);

	/** And brings it into view. */
	void select(int index);

	std::string tabName() const { return look_.tabs.elementAt(tab); }

	int tabCount() const { return look_.tabs.size(); }

	/** After the last one comes the first. */
	int tabAfter() const { return (tab + 1) % tabCount(); }
	Ref<Command> nextTab(const std::string& caption);

	/** Sends something that the server answers by new contents. Nothing else can be sent until then. */
	Ref<Command> request(const std::string& caption, std::function<void()> send);

	/** The same for what can't be undone: the player is asked first. */
	Ref<Command> requestAfter(const std::string& question, const std::string& caption,
							  std::function<void()> send);

	/** Sends something that leaves the contents as they are. */
	Ref<Command> order(const std::string& caption, std::function<void()> send);

	/** Forgets what it knows and asks for it. */
	void askAnew();

	/** An answer is on its way; without one, what it knows shows again after a while. */
	void beginWait();

	/** Reads one answer; the player is told when that fails. */
	bool read(myReader& in, const std::function<void()>& readFields);

	/** A count of two bytes, then so many rows. */
	template <class Row, class Read>
	static MyVector<Row> readRows(myReader& in, Read readRow)
	{
		return readRows<Row>(in, in.readUnsignedShort(), readRow);
	}
	template <class Row, class Read>
	static MyVector<Row> readRows(myReader& in, int count, Read readRow)
	{
		MyVector<Row> rows;
		checkedLength(count, in.available());
		for (int i = 0; i < count; i++)
			rows.addElement(readRow());
		return rows;
	}

	template <class Row, class Test>
	static MyVector<Row> rowsWhere(const MyVector<Row>& rows, Test test)
	{
		MyVector<Row> found;
		for (const Row& row : rows)
			if (test(row))
				found.addElement(row);
		return found;
	}

	/** There is an answer, and no other one is on its way. */
	bool isShowing() const { return hasAnswer_ && !isWaiting_; }

	/** The background of a row. */
	static void paintBox(mGraphics& g, const Card& row, bool isSelected);

	Card panel() const;
	Card list() const;
	Card rowAt(int index) const;

	static constexpr int none = -1;
	int tab = 0;
	int selected = 0; // or none

private:
	int listUnit() const { return look_.dragStep == 1 ? 1 : look_.pitch; }
	int notch() const { return listUnit() == 1 ? 24 : 1; } // of the wheel, and a press of a key
	int visible() const;
	int scrollLimit() const;
	void scrollBy(int units);
	void selectNext(int by);
	bool follow(std::int64_t chosen);
	void keepInside();
	void turnTab(int step);
	void turnTo(int index);
	bool isFree() const { return !isWaiting_ && pause_.isOver(); }
	bool isOverdue() const;     // an answer
	bool isInterrupted() const; // words have come before it
	bool isOpen() const;
	void pressesKeys();
	bool takeDrag();
	bool takeClick();
	const Ref<mFont>& onPage(const Ref<mFont>& usual) const; // or a dark one, on a light page
	void paintTabs(mGraphics& g) const;
	void paintList(mGraphics& g) const;

	const Look look_;
	int scroll_ = 0; // rows, or pixels where a finger moves the list by single ones
	bool isWaiting_ = false;
	bool hasAnswer_ = false;
	std::int64_t askedAt_ = 0;
	Pause pause_;
	int placeOfLast_ = 0;  // of the selected row that has gone
	int tabBefore_ = none; // it had an answer
	Weak<mScreen> before_; // from which it was opened

	struct {
		bool isDown = false, hasMoved = false;
		int startY = 0, lastY = 0, rest = 0;
	} finger_;
};

/** The one screen of a kind: made when somebody opens it or the server speaks of it. */
template <class Screen, class Base = FeatureScr>
class OnlyFeatureScr : public Base {
public:
	static Screen& gI()
	{
		static const Ref<Screen> instance = make<Screen>();
		return *instance;
	}

protected:
	using Base::Base;
};

} // namespace vestarn
