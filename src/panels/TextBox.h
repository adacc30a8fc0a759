#pragma once

#include <string>

#include "core/Array.h"
#include "core/Containers.h"
#include "front/Scroll.h"
#include "shell/Card.h"

namespace vestarn {

/** Lines of text, each in its own colour, that scroll in a rectangle. One of them can be marked. */
class TextBox {
public:
	struct Line {
		Ref<mFont> font;
		std::string text;
		Array<int> icons{}; // in place of a text
	};

	static constexpr int lineHeight = 12;

	/** In each step. Lines that are too long are wrapped. */
	void show(const MyVector<Line>& lines, const Card& place);

	void updateKeys();
	bool isAtTop() const { return scroll_.cmy <= 0; }
	void moveBy(int lines) { scroll_.moveBy(lines * lineHeight); }
	void scrollToTop() { scroll_.clear(); }
	void paint(mGraphics& g) const;

	/** At its right edge, while there are more lines than show. */
	void paintBar(mGraphics& g) const;

	/** In place of updateKeys(): the mark goes so many lines on, around the ends, or where a tap puts it. */
	void updateMark(int down);
	void markLast();

	/** The marked one among the lines that were given, or -1. */
	int marked() const;

private:
	struct Shown {
		Line line;
		int given; // whose part it is
	};

	void mark(int line);

	MyVector<Shown> lines_;
	Scroll scroll_;
	int mark_ = -1;
};

} // namespace vestarn
