#pragma once

#include <cstdint>
#include <vector>

#include "host/Sdl.h"

namespace vestarn::host {

/**
 * How a texture shows its picture: mirrored first, then turned clockwise. The renderers turn slowly or not to
 * the pixel, so a picture has a texture for each pose that it was painted in.
 */
struct Pose {
	bool isMirrored = false;
	int quarterTurns = 0; // 0 to 3
};

/** Plain pixels, and once it has been painted textures of them. */
class Picture {
public:
	Picture(int w, int h) : w(w), h(h), pixels(static_cast<std::size_t>(w) * h) {}

	/** None when it can't be made. Main thread only. */
	SDL_Texture* texture(Pose pose = {}) const;

	/** Where the texture of a pose has an area of the picture. */
	Area placeIn(Pose pose, const Area& area) const;

	/** After its pixels have changed. Any thread. */
	void forgetTextures() { isChanged_ = true; }

	/** As the textures show it: far quicker to draw in software. */
	bool isOpaque() const { return isOpaque_; }

	const int w, h;
	std::vector<std::uint32_t> pixels; // 0xAARRGGBB, row by row

private:
	Texture makeTexture(Pose pose) const;

	mutable Texture textures_[2][4];
	mutable bool isChanged_ = true;
	mutable bool isOpaque_ = false;
};

} // namespace vestarn::host
