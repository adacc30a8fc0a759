/*
 * Looks for the device's position at intervals and keeps it as texts. start begins the watch, and
 * update, called again and again, does nothing until the next look is due.
 */
#include "shell/DeviceServices.h"

#include <iomanip>
#include <utility>

#include "core/Clock.h"
#include "core/Log.h"
#include "host/Device.h"

namespace vestarn {

namespace GPS {

namespace {

constexpr float accuracy = 1, updateDistance = 1; // metres
constexpr std::int64_t startPause = 1000, trackPause = 5000;
constexpr int mostStartLooks = 20;
constexpr int coordinateDigits = 8;

bool isWatching = false;
int startLooks = 0;
std::int64_t nextLook = 0;

void lookAgainIn(std::int64_t pause) { nextLook = Clock::steady() + pause; }

bool keepLocation()
{
	const auto location = host::lastLocation();
	if (!location || host::locationState() != host::LocationState::running)
		return false;
	// Eight digits in all, not after the point: 123.456789 becomes 123.45679.
	Latitude = text(std::setprecision(coordinateDigits), location->latitude);
	Longitude = text(std::setprecision(coordinateDigits), location->longitude);
	return true;
}

} // namespace

void start()
{
	if (host::locationState() == host::LocationState::notEnabled)
		return;
	host::startLocation(accuracy, updateDistance);
	isWatching = true;
	startLooks = 0;
	lookAgainIn(0);
}

void update()
{
	if (!isWatching || Clock::steady() < nextLook)
		return;
	// Once a position is known, a failed look keeps the old one and the watch goes on every five
	// seconds.
	if (keepLocation() || !Latitude.empty())
		return lookAgainIn(trackPause);
	// While the service is starting, twenty looks a second apart may fail; the twenty-first ends
	// the watch. In any other state the first failure ends it.
	isWatching = host::locationState() == host::LocationState::starting && startLooks++ < mostStartLooks;
	lookAgainIn(startPause);
}

} // namespace GPS

int SMS::send(const std::string&, const std::string&) { return -1; }

} // namespace vestarn
