#pragma once

#include <cstdint>
#include <span>

#include "core/Ref.h"
#include "shell/Image.h"

/**
 * The six guardians of the great skills, one for each class, and how they move. Their time line is 900 ms
 * long and runs at half speed.
 */
namespace vestarn::Guardians {

constexpr int first = 100, count = 6; // ids of their skills
constexpr int shownFor = 1'800;       // milliseconds

/** Of the time line. */
constexpr int ageAt(std::int64_t elapsed) { return elapsed <= 0 ? 0 : static_cast<int>(elapsed / 2); }

/** The picture for a moment of the time line. */
int frameAt(int guardian, int age);

/** Where it stands from its caster's feet; x counts forward. */
struct Place {
	int x, y;
};
Place placeAt(int guardian, int age);

/** None while it is not loaded. */
const Ref<Image>& picture(int guardian, int frame);

/** Loads a few pictures that are still missing, in the order in which they show. */
void load(int guardian);

} // namespace vestarn::Guardians
