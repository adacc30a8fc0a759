/*
 * Does trigonometry, roots and smooth movement in whole numbers, from a table of sines for a
 * quarter turn, and adds random numbers, splitting and countdown texts. Angles are in degrees, and
 * sines, cosines and tangents are scaled by 1024. The random functions share one generator, so
 * seed() affects all later draws.
 */
#include "shell/Res.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "core/Clock.h"
#include "core/Text.h"
#include "shell/MarroUtil.h"
#include "shell/MyRandom.h"
#include "shell/mFont.h"

namespace vestarn {

namespace {

constexpr int quarter = 90;

/** 1024 times the sine of 0 to 90 degrees. */
constexpr std::array<int, quarter + 1> sines{
	0,    18,   36,   54,   71,   89,   107,  125,  143,  160,  178,  195, 213, 230, 248,  265,
	282,  299,  316,  333,  350,  367,  384,  400,  416,  433,  449,  465, 481, 496, 512,  527,
	543,  558,  573,  587,  602,  616,  630,  644,  658,  672,  685,  698, 711, 724, 737,  749,
	761,  773,  784,  796,  807,  818,  828,  839,  849,  859,  868,  878, 887, 896, 904,  912,
	920,  928,  935,  943,  949,  956,  962,  968,  974,  979,  984,  989, 994, 998, 1002, 1005,
	1008, 1011, 1014, 1016, 1018, 1020, 1022, 1023, 1023, 1024, 1024,
};

constexpr int steepest = INT32_MAX; // the tangent of 90 degrees

// Has to rise from entry to entry, because atan() searches it by halves. 90 degrees is set apart,
// as its cosine of 0 can't be a divisor.
constexpr auto tangents = [] {
	std::array<int, quarter + 1> result{};
	for (int i = 0; i < quarter; i++)
		result[i] = sines[i] * 1024 / sines[quarter - i];
	result[quarter] = steepest;
	return result;
}();

MyRandom& randomSource()
{
	static MyRandom source;
	return source;
}

} // namespace

namespace Res {

// Corrects by a single turn, so only -360 to 719 end up within 0 to 359.
int fixangle(int angle)
{
	if (angle >= 360)
		return angle - 360;
	return angle < 0 ? angle + 360 : angle;
}

int sin(int angle)
{
	angle = (angle % 360 + 360) % 360;
	const int inHalf = angle % 180;
	// The second quarter mirrors the first, and the lower half only changes the sign: 120 reads
	// the entry for 60, and 210 gives -512 from the entry for 30.
	const int sine = sines[std::min(inHalf, 180 - inHalf)];
	return angle < 180 ? sine : -sine;
}

int cos(int angle) { return sin(angle + quarter); }

// Rounds up to the first degree whose tangent reaches the ratio: 1024 gives 45, 1025 gives 46. A
// negative ratio gives 0.
int atan(int ratio) { return static_cast<int>(std::ranges::lower_bound(tangents, ratio) - tangents.begin()); }

int angle(int dx, int dy)
{
	// No division by 0; a vector without any length counts as 270.
	if (dx == 0)
		return dy > 0 ? 90 : 270;
	const std::int64_t ratio = std::abs(std::int64_t{dy} * 1024 / dx);
	const int steepness = atan(static_cast<int>(std::min<std::int64_t>(ratio, steepest)));
	if (dx > 0)
		return dy >= 0 ? steepness : 360 - steepness;
	return dy >= 0 ? 180 - steepness : 180 + steepness;
}

int sqrt(std::int64_t number)
{
	if (number < 1)
		return 0;
	std::int64_t last = 0;
	// Rounded up, so that 1 starts at 1 and not at 0, by which the loop would divide. For 100 the
	// steps are 50, 26, 14, 10, 10.
	std::int64_t root = number / 2 + number % 2;
	do {
		last = root;
		root = number / (2 * last) + last / 2;
	} while (std::abs(last - root) > 1);
	return static_cast<int>(root);
}

int distance(int x1, int y1, int x2, int y2)
{
	const std::int64_t dx = std::int64_t{x1} - x2;
	const std::int64_t dy = std::int64_t{y1} - y2;
	return sqrt(dx * dx + dy * dy);
}

void follow(int& place, int target, int& rest, int sixteenths)
{
	// From 0 to 10 by 4 sixteenths, rest becomes 40: 2 pixels and 8 left over. The caller has to
	// keep rest between steps, or the last few pixels would never be covered.
	rest += (target - place) * sixteenths;
	place += rest >> 4;
	rest &= 15;
}

void seed(unsigned from) { randomSource().seed(from); }

int random(int a, int b) { return randomSource().nextInt(a, b); }

int random(int a) { return randomSource().nextInt(a); }

Array<std::string> split(const std::string& original, const std::string& separator)
{
	return mFont::splitStringSv(original, separator);
}

std::string getTimeCountDown(std::int64_t timeStart, std::int64_t milisecondCount)
{
	using MarroUtil::twoDigits;
	// The start has to come from Clock::steady() too, in milliseconds. Parts of a second are
	// dropped, so the text is already empty during the last one.
	const std::int64_t seconds = (timeStart + milisecondCount - Clock::steady()) / 1000;
	const std::int64_t minutes = seconds / 60;
	const std::int64_t hours = minutes / 60;
	const std::int64_t days = hours / 24;
	const auto rest = [](std::int64_t number, const char* unit) {
		return number == 0 ? std::string() : twoDigits(number) + unit;
	};
	if (seconds <= 0)
		return "";
	if (minutes == 0)
		return twoDigits(seconds) + "s";
	if (hours == 0)
		return text(minutes, "m", twoDigits(seconds % 60), "s");
	// A smaller unit of 0 is left out: 7200 seconds read 2h, 7500 read 2h05m.
	if (days == 0)
		return text(hours, "h", rest(minutes % 60, "m"));
	return text(days, "d", rest(hours % 24, "h"));
}

} // namespace Res

} // namespace vestarn
