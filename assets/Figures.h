#pragma once

#include "Output.h"

/**
 * Figures are drawn from one skeleton for each pose and cut into parts that the client puts together again.
 * All places are relative to the point between the feet, looking right: x forward, y down.
 */
namespace art {

/** The bones of the trunk and arms; elbows follow by themselves. The near arm lies in front of the trunk. */
struct BodyPose {
	int image;
	Point neck, hips, nearHand, farHand;
};

/** The bones of the legs; knees follow by themselves. */
struct LegPose {
	int image;
	Point hips, nearFoot, farFoot;
};

enum class Mood { Friendly, Determined, Hurt };

/** Where the middle of the head lies, and how far the hair is blown back (0 to 1). */
struct HeadPose {
	int image;
	Point middle;
	Mood mood;
	double wind;
};

inline Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }

/** The knee or elbow of a limb that is `length` long when stretched; `side` is 1 to bend forward, -1 back. */
Point jointBetween(Point from, Point to, double length, int side);

/** The same material in the shade: limbs behind the trunk. */
constexpr Material shaded(const Material& m) { return {m.edge, m.dark, m.dark, m.mid}; }

void drawHead(Painter& p, int part, Mood mood, double wind); // its middle at (0, 0)
void drawBody(Painter& p, int part, const BodyPose& pose);
void drawLegs(Painter& p, int part, const LegPose& pose);
void drawWeapon(Painter& p, int part);
void drawRolledUp(Painter& p, int headPart); // a somersault around (0, 0)

// A hat lies over any head.
void drawHat(Painter& p);
void drawRolledUpHat(Painter& p);

} // namespace art
