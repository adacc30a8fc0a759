/*
 * Formats numbers and durations as short texts, reads byte arrays from messages, replaces text and
 * hands a download to the platform. Nothing is kept between calls, and the thin overloads only
 * convert their argument for the one that does the work.
 */
#include "shell/MarroUtil.h"

#include <cstdlib>

#include "core/Guard.h"
#include "core/Length.h"
#include "data/mResources.h"
#include "net/Message.h"
#include "shell/Canvas.h"
#include "shell/GameMidlet.h"
#include "shell/Res.h"

namespace vestarn::MarroUtil {

std::string numberToString(const std::string& number)
{
	std::string grouped = number;
	const int first = number.starts_with('-') ? 1 : 0;
	// From the right, so that a point put in doesn't shift the places still to come. As the sign
	// isn't counted, -123 stays whole and -1234 becomes -1.234.
	for (int at = static_cast<int>(number.size()) - 3; at > first; at -= 3)
		grouped.insert(at, 1, '.');
	return grouped;
}

std::string numberToString(std::int64_t number) { return numberToString(text(number)); }

std::string decimal(int value, int places)
{
	int whole = 1;
	for (int i = 0; i < places; i++)
		whole *= 10;
	// The added power of ten keeps zeros in front: 105 with two places gives 100 + 5, then "05"
	// without the first digit, and so 1.05.
	std::string digits = text(whole + std::abs(value % whole)).substr(1);
	digits.erase(digits.find_last_not_of('0') + 1);
	// -50 with two places divides to 0, which has lost the sign.
	const char* const sign = value < 0 && value / whole == 0 ? "-" : "";
	return text(sign, value / whole, digits.empty() ? "" : ".", digits);
}

std::string twoDigits(std::int64_t number) { return text(number < 10 ? "0" : "", number); }

std::string getTime(std::int64_t seconds)
{
	constexpr std::int64_t minute = 60, hour = 60 * minute, day = 24 * hour;
	if (seconds <= minute)
		return "00:" + twoDigits(seconds);
	if (seconds < hour + minute)
		return text(twoDigits(seconds / minute), ":", twoDigits(seconds % minute));
	if (seconds < day + hour)
		return text(seconds / hour, "h", seconds / minute % 60, "'");
	return text(seconds / day, "d", seconds / hour % 24, "h");
}

Bytes readByteArray(myReader& in)
{
	Bytes data;
	guard("bytes of a message", [&] {
		Bytes read(checkedLength(in.readInt(), in.length()));
		in.read(read);
		// Handed over only after the whole read, so one that throws half way leaves data
		// untouched.
		data = std::move(read);
	});
	return data;
}

Bytes readByteArray(Message& msg) { return readByteArray(msg.reader()); }

std::string replace(const std::string& text, const std::string& searched, const std::string& replacement)
{
	std::string result;
	const auto pieces = Res::split(text, searched);
	for (int i = 0; i < pieces.length(); i++)
		result += (i > 0 ? replacement : "") + pieces[i];
	return result;
}

void downloadGame(const std::string& url)
{
	if (!GameMidlet::platformRequest(url))
		return GameCanvas::startOKDlg(mResources::LINK_NOT_OPENED);
	GameCanvas::endDlg();
	GameMidlet::notifyDestroyed();
}

} // namespace vestarn::MarroUtil
