#pragma once

#include <string>

#include "core/Ref.h"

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
void update();
} // namespace SMS

struct HTTPHandler {
	virtual ~HTTPHandler() = default;
	virtual void onGetText(const std::string& s) = 0;
};

/** One page at a time; nothing here can fetch one, so each comes back empty. */
namespace Net {
void connectHTTP(const std::string& link, const Weak<HTTPHandler>& h);
void update();
} // namespace Net

} // namespace vestarn
