#pragma once

#include <optional>
#include <string_view>

#include "core/Ref.h"
#include "host/Drawing.h"

namespace vestarn {

class Image;

/** The logical size of the screen before the zoom. */
namespace ScaleGUI {
inline float WIDTH = 0;
inline float HEIGHT = 0;
void initScaleGUI();
} // namespace ScaleGUI

/** How a region is turned and mirrored; also the names of `mGraphics`. */
struct Sprite {
	static constexpr int TRANS_NONE = 0;
	static constexpr int TRANS_MIRROR_ROT180 = 1;
	static constexpr int TRANS_MIRROR = 2;
	static constexpr int TRANS_ROT180 = 3;
	static constexpr int TRANS_MIRROR_ROT270 = 4;
	static constexpr int TRANS_ROT90 = 5;
	static constexpr int TRANS_ROT270 = 6;
	static constexpr int TRANS_MIRROR_ROT90 = 7;

	/** For a picture that looks to the right: mirrored for whoever looks to the left. */
	static constexpr int facing(int dir) { return dir == 1 ? TRANS_NONE : TRANS_MIRROR; }
};

/** The one drawing surface. Callers work in logical pixels; each is `zoomLevel` screen pixels wide. */
class mGraphics : public Sprite {
public:
	static constexpr int HCENTER = 1;
	static constexpr int VCENTER = 2;
	static constexpr int LEFT = 4;
	static constexpr int RIGHT = 8;
	static constexpr int TOP = 16;
	static constexpr int BOTTOM = 32;
	static constexpr int CENTRED = HCENTER | VCENTER;
	static constexpr int ON_FEET = HCENTER | BOTTOM;

	static inline int zoomLevel = 1;

	void translate(int tx, int ty);

	/** The same by single pixels of the screen. */
	void shift(int pixelsX, int pixelsY);
	int getTranslateX() const;
	int getTranslateY() const;

	/** Replaces the clip in force; moves with the translation. */
	void setClip(int x, int y, int w, int h);
	void reset();

	/** 0xRRGGBB */
	void setColor(int rgb);
	void setColor(int rgb, float alpha);

	void fillRect(int x, int y, int w, int h);
	void drawRect(int x, int y, int w, int h);
	void drawRoundRect(int x, int y, int w, int h, int arcWidth, int arcHeight);
	void fillRoundRect(int x, int y, int w, int h, int arcWidth, int arcHeight);
	void drawLine(int x1, int y1, int x2, int y2);

	/** (x, y) is the corner of the square around the circle. */
	void fillCircle(int x, int y, int diameter);
	void drawCircle(int x, int y, int diameter, int thickness);

	void drawRegion(const Ref<Image>& image, int x0, int y0, int w0, int h0, int transform, int x, int y,
					int anchor);
	void drawImage(const Ref<Image>& image, int x, int y, int anchor = LEFT | TOP);

	/** Does not mind the clip. */
	void drawImageScale(const Ref<Image>& image, int x, int y, int w, int h, int tranform);
	void drawRegionScale(const Ref<Image>& image, int sourceX, int sourceY, int sourceW, int sourceH,
						 int transform, int x, int y, int width, int height, int anchor, int alpha);

	void drawString(std::string_view s, int x, int y, host::Font& font, host::Anchor anchor,
					const host::Colour& colour);

	/**
	 * Puts colour, translation and clip back when a block ends: a painter that fails may leave anything
	 * behind.
	 */
	class Kept;

private:
	struct State {
		host::Colour colour{};
		int translateX = 0, translateY = 0; // screen pixels, as all here
		std::optional<host::Area> clip;
		int clipTX = 0, clipTY = 0; // the translation when the clip was set
	};

	host::Area onScreen(int x, int y, int w, int h) const;

	/** The clip's place on the screen: it moves with the translation it was set under while there is one. */
	host::Area placed(host::Area clip) const;
	std::optional<host::Area> clipOnScreen() const;
	host::Area cutToClip(const host::Area& region, int transform) const;

	/** Thickness 0 fills it. */
	void circle(int x, int y, int diameter, int thickness);

	State now_;
};

class mGraphics::Kept {
public:
	explicit Kept(mGraphics& g) : g_(g), state_(g.now_) {}
	~Kept() { g_.now_ = state_; }
	Kept(const Kept&) = delete;
	Kept& operator=(const Kept&) = delete;

private:
	mGraphics& g_;
	const State state_;
};

} // namespace vestarn
