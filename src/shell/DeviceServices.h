#pragma once

#include <string>

namespace vestarn {

/** The device's last position as texts; both empty until it is known. */
namespace GPS {
inline std::string Latitude, Longitude;
void start();
void update();
} // namespace GPS

/** Text messages: nothing here can send them, so each ends with -1. */
namespace SMS {
int send(const std::string& content, const std::string& to);
} // namespace SMS

} // namespace vestarn
