/*
 * Declares the drawing that screens share. Paint objects hold no data of their own: the look
 * follows from the arguments, the zoom and the loaded pictures.
 */
#pragma once

#include <string>

#include "core/Array.h"
#include "core/Ref.h"

namespace vestarn {

class Image;
class mGraphics;
struct Card;

/** The look that all screens share. */
class Paint {
public:
	static constexpr int COLORBACKGROUND = 0x642200;
	static constexpr int COLORLIGHT = 0x923200;
	static constexpr int COLORDARK = 0x3C1400;
	static constexpr int COLORBORDER = 0xE84F00;
	static constexpr int COLORFOCUS = 0xFFFFFF;

	static inline int hTab = 24;

	void paintFrame(int x, int y, int w, int h, mGraphics& g) const;
	// The area given is the inner one: the border reaches 2 pixels beyond it, and the ornament of
	// the zoomed style starts 7 above y.
	void paintFrameBorder(int x, int y, int w, int h, mGraphics& g) const;
	void paintFrameInside(int x, int y, int w, int h, mGraphics& g) const;
	void paintFrameInsideSelected(int x, int y, int w, int h, mGraphics& g) const;

	/** One key with its caption, wider than usual where the caption needs it. */
	void paintKey(mGraphics& g, const std::string& caption, bool isFocused, const Card& card) const;
	// Ask this before laying out a card, since paintKey fills card.w and never widens it.
	static int keyWidth(const std::string& caption);

	void paintInputTf(mGraphics& g, bool isz, int x, int y, int w, int h, int xText, int yText,
					  const std::string& text) const;
	// Unlike paintInputTf, this leaves the clip alone.
	void paintInputTf_new(mGraphics& g, bool isz, int x, int y, int w, int h, int xText, int yText,
						  const std::string& text) const;
	void paintInputDlg(mGraphics& g, int x, int y, int w, int h, const Array<std::string>& str) const;
};

} // namespace vestarn
