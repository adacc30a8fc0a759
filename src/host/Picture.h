#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "core/Array.h"
#include "host/PictureFile.h"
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

/**
 * Plain pixels, and once it has been painted textures of them. All pictures share one budget of memory: those
 * with a source give theirs back when nobody has looked at them for longest, and decode themselves again.
 * When that isn't enough, those whose source is in memory are lost.
 */
class Picture {
public:
	/** Where the encoded bytes come from once more. */
	struct Source {
		std::function<Bytes()> read;
		bool isOurs = false;   // of the client's resources: shows whatever else takes the memory
		std::int64_t held = 0; // bytes of memory
	};

	Picture(int w, int h) : Picture({w, h, std::vector<std::uint32_t>(static_cast<std::size_t>(w) * h)}, {})
	{}
	Picture(Pixels pixels, Source source);
	~Picture();
	Picture(const Picture&) = delete;
	Picture& operator=(const Picture&) = delete;

	const std::vector<std::uint32_t>& colours() const;
	void setColour(int x, int y, std::uint32_t colour);

	/** None when it can't be made, or when all that shows leaves no memory for it. Main thread only. */
	SDL_Texture* texture(Pose pose = {}) const;

	/** Where the texture of a pose has an area of the picture. */
	Area placeIn(Pose pose, const Area& area) const;

	/** As the textures show it: far quicker to draw in software. */
	bool isOpaque() const { return isOpaque_; }

	bool isLost() const { return isLost_; }

	/** Another picture on the screen begins. */
	static void beginPaint() { paint_++; }

	const int w, h;

private:
	static bool makeRoom(std::int64_t bytes);

	std::int64_t layer() const { return std::int64_t{w} * h * 4; }
	bool isIdle() const { return paint_ - lastUse_ > 1; }
	void weigh() const;
	void drop() const;
	void lose() const;
	void dropTextures() const;
	Texture makeTexture(Pose pose) const;

	static inline std::atomic<int> paint_{0};

	mutable Source source_;
	mutable std::vector<std::uint32_t> colours_; // none while they are dropped
	mutable Texture textures_[2][4];
	mutable bool isChanged_ = true;
	mutable bool isOpaque_ = false;
	mutable bool isLost_ = false;
	mutable int lastUse_ = paint_;
	mutable std::int64_t bytes_ = 0; // as they count in the budget
};

} // namespace vestarn::host
