#pragma once

#include <cstdint>
#include <string>

#include "core/Array.h"

namespace vestarn {

/** Whole-number maths on a scale of 1024, and small helpers. */
namespace Res {

int fixangle(int angle);
int sin(int angle);
int cos(int angle);
int atan(int ratio);

/** The direction of a vector in degrees: 0 is right, 90 straight down. */
int angle(int dx, int dy);

/** May differ from the exact root by one. */
int sqrt(std::int64_t number);
int distance(int x1, int y1, int x2, int y2);

/** One step toward a target, so many sixteenths of the way. `rest` carries what is left of a pixel. */
void follow(int& place, int target, int& rest, int sixteenths = 4);

void seed(unsigned from);
int random(int a, int b);
int random(int a);

Array<std::string> split(const std::string& original, const std::string& separator);
std::string getTimeCountDown(std::int64_t timeStart, std::int64_t milisecondCount);

} // namespace Res

} // namespace vestarn
