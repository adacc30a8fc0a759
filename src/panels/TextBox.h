#pragma once

#include <string>

#include "core/Array.h"
#include "core/Containers.h"
#include "front/Scroll.h"
#include "shell/Card.h"

namespace vestarn {

/** Lines of text, each in its own colour, that scroll in a rectangle. */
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
	void scrollToEnd() { scroll_.moveTo(lines_.size() * lineHeight); }
	void scrollToTop() { scroll_.clear(); }
	void paint(mGraphics& g) const;

private:
	MyVector<Line> lines_;
	Scroll scroll_;
};

} // namespace vestarn
