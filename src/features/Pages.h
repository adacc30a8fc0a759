#pragma once

#include <string>

#include "core/Containers.h"

namespace vestarn {

/** The tabs of a screen whose pages stand in a table, a row with a `name` for each. */
template <class Page, std::size_t count>
MyVector<std::string> tabsOf(const Page (&pages)[count])
{
	MyVector<std::string> tabs;
	for (const Page& page : pages)
		tabs.addElement(page.name);
	return tabs;
}

} // namespace vestarn
