#pragma once

#include <cstdint>
#include <string>

#include "core/Array.h"

namespace vestarn {

class Message;
class myReader;

/** Helpers that many screens share. */
namespace MarroUtil {

/** Digits in groups of three: 7.654.321. */
std::string numberToString(const std::string& number);
std::string numberToString(std::int64_t number);

/** A number without its last `places` digits, which follow a point unless they are 0: 150 is 1.5. */
std::string decimal(int value, int places);

/** With a 0 in front when it is below 10. */
std::string twoDigits(std::int64_t number);

/** A number of seconds as a short text. */
std::string getTime(std::int64_t seconds);

/**
 * A 4-byte length, then that many bytes. Missing when the length is negative or larger than the whole
 * payload.
 */
Bytes readByteArray(Message& msg);
Bytes readByteArray(myReader& in);

std::string replace(const std::string& text, const std::string& searched, const std::string& replacement);

void downloadGame(const std::string& url);

} // namespace MarroUtil
} // namespace vestarn
