#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "features/FeatureScr.h"

namespace vestarn {

struct NothingOfItsOwn {};

/**
 * A page of a screen that has several: a row in the table `pages` of that screen. What a row leaves out is as
 * on a screen with one page.
 */
template <class Screen, class Own = NothingOfItsOwn>
struct PageOf {
	const char* name;              // on its tab
	const char* keyHere = nullptr; // of the page before, which leads to this one
	const char* empty = nullptr;   // in place of a list without rows

	int (*rowCount)(const Screen& me) = nullptr;                  // sizeOf<&Me::rows_>
	std::int64_t (*rowId)(const Screen& me, int index) = nullptr; // idIn<&Me::rows_>
	void (Screen::*paintRow)(mGraphics& g, const Card& row, int index) const = nullptr;
	int (Screen::*columns)() const = nullptr;
	int pitch = 0, rowHeight = 0;

	SoftKeys (Screen::*keys)() = nullptr; // for the selected row
	Own own{};                            // what only the pages of that screen differ in
};

template <auto list, class Screen>
int sizeOf(const Screen& me)
{
	return (me.*list).size();
}

template <auto list, class Screen>
std::int64_t idIn(const Screen& me, int index)
{
	return (me.*list).elementAt(index).id;
}

template <class Page, std::size_t count>
MyVector<std::string> tabsOf(const Page (&pages)[count])
{
	MyVector<std::string> tabs;
	for (const Page& page : pages)
		tabs.addElement(page.name);
	return tabs;
}

/** A screen that looks up in its table what the page says. */
template <class Screen, class Base = FeatureScr>
class Paged : public Base {
public:
	using Page = PageOf<Screen>;

protected:
	using Me = Screen;
	using Base::Base;

	const auto& page() const { return Screen::pages[this->tab]; }

	/** On pages without a left key of their own; here it leads to the next page. */
	virtual Ref<Command> leftKey()
	{
		const char* caption = Screen::pages[this->tabAfter()].keyHere;
		return caption ? this->nextTab(caption) : nullptr;
	}

	SoftKeys keys() override
	{
		SoftKeys keys = page().keys ? std::invoke(page().keys, me()) : SoftKeys{};
		if (!keys.left)
			keys.left = leftKey();
		return keys;
	}

	std::string emptyText() const override { return page().empty ? page().empty : Base::emptyText(); }
	int rowCount() const override { return page().rowCount ? page().rowCount(me()) : 0; }
	std::int64_t rowId(int index) const override { return page().rowId ? page().rowId(me(), index) : index; }
	int columns() const override { return page().columns ? std::invoke(page().columns, me()) : 1; }
	int rowHeight() const override { return page().rowHeight ? page().rowHeight : Base::rowHeight(); }
	int rowTop(int index) const override
	{
		return page().pitch ? index / columns() * page().pitch : Base::rowTop(index);
	}
	void paintRow(mGraphics& g, const Card& row, int index) const override
	{
		std::invoke(page().paintRow, me(), g, row, index);
	}

private:
	Screen& me() { return static_cast<Screen&>(*this); }
	const Screen& me() const { return static_cast<const Screen&>(*this); }
};

} // namespace vestarn
