#pragma once

#include <cstdint>

#include "core/Errors.h"
#include "core/Ref.h"

namespace vestarn {

class mGraphics;
struct Part;

/** In the order of the frame table's columns. */
enum class BodyPart { head, legs, body, weapon };

/** What somebody wears for whom the server names no part, or one that does not exist. */
struct DefaultParts {
	std::int16_t head, legs, body, weapon;
};
constexpr DefaultParts defaultParts(int gender)
{
	return gender == 0 ? DefaultParts{27, 9, 10, 15} : DefaultParts{2, 0, 1, 15};
}

/**
 * For each frame of the body, where head, legs, body and weapon go: image of the part, x, y upwards, from the
 * feet. The frame may come from the server: one outside the table throws.
 */
struct BodyFrames {
	static constexpr int count = 30;
	static constexpr int fashionBlock = count; ///< of pictures, one for each frame of the body
	using Frame = int[4][3];

	/** Frames that a state asks for by itself. */
	enum Pose { rising = 7, falling = 12, hurt = 21, turning = 23 };

	static bool has(int frame) { return frame >= 0 && frame < count; }
	const Frame& operator[](int frame) const
	{
		if (!has(frame))
			outOfRange(frame, count);
		return rows[frame];
	}

	Frame rows[count];
};

/** One part of a figure whose feet stand at (x, y); nothing when it has no image for the frame. */
void paintPart(mGraphics& g, const Ref<Part>& part, BodyPart kind, int frame, int x, int y, int cdir = 1);

/** A picture of somebody who rides, and how far the mount moves it. */
struct RiderPicture {
	int id = 0;
	int dx = 0, dy = 0;
};

} // namespace vestarn
