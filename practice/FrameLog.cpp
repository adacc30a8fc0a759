/*
 * Decodes incoming frames into named text fields and keeps the newest of them for whoever asks.
 * add() finds the layout by the frame's code, decodes the payload without holding the lock, then
 * stores the result under lock_ and wakes the waiters. received(), waitFor() and forget() take the
 * same lock, so other threads can call them while frames arrive.
 */
#include "practice/FrameLog.h"

#include <algorithm>
#include <sstream>

namespace practice {

namespace {

constexpr std::size_t longestValue = 1000;

std::string numbers(std::span<const std::uint8_t> bytes)
{
	std::string text;
	for (const std::uint8_t byte : bytes)
		text += (text.empty() ? "" : " ") + std::to_string(byte);
	return text;
}

std::string readField(In& in, std::string_view type)
{
	if (type == "U")
		return in.U();
	if (type == "B")
		return numbers(in.block());
	// The count stands in front of the values, so reads of 2, 7 and 9 give "7 9".
	if (type == "M") {
		Bytes bytes(in.ub());
		std::ranges::generate(bytes, [&] { return in.ub(); });
		return numbers(bytes);
	}
	if (type == "b")
		return std::to_string(in.b());
	if (type == "ub")
		return std::to_string(in.ub());
	if (type == "z")
		return in.z() ? "true" : "false";
	if (type == "s")
		return std::to_string(in.s());
	if (type == "us")
		return std::to_string(in.us());
	if (type == "i")
		return std::to_string(in.i());
	return std::to_string(in.l());
}

std::string readAll(In& in, std::string_view type)
{
	std::string all;
	while (in.left() > 0)
		all += (all.empty() ? "" : " ") + readField(in, type);
	return all;
}

using Fields = std::vector<std::pair<std::string, std::string>>;

/** Layout is a row's text in data/codes.inc. What the payload does not reach is left out. */
Fields decode(std::string_view layout, const Bytes& payload)
{
	Fields fields;
	In in(payload);
	std::istringstream words{std::string(layout)};
	try {
		for (std::string word; words >> word;) {
			// A word is name:type with an optional mark. "pin:U!" is read like any other field, so
			// that the next one starts in the right place, but is kept as "***". A '*' repeats the
			// type until the payload is used up. Without a colon, npos + 1 wraps to 0 and the
			// whole word serves as both name and type.
			const bool secret = word.back() == '!', repeated = word.back() == '*';
			if (secret || repeated)
				word.pop_back();
			const std::size_t colon = word.find(':');
			const std::string type = word.substr(colon + 1);
			const std::string value =
				(repeated ? readAll(in, type) : readField(in, type)).substr(0, longestValue);
			fields.emplace_back(word.substr(0, colon), secret ? "***" : value);
		}
	} catch (const TooShort&) {
	}
	return fields;
}

} // namespace

std::string Received::operator[](std::string_view field) const
{
	const auto found =
		std::ranges::find(fields, field, [](const auto& pair) { return std::string_view(pair.first); });
	return found == fields.end() ? "" : found->second;
}

std::string Received::text() const
{
	std::string line = std::to_string(time) + " ms  client " + std::to_string(client) + "  " + name;
	for (const auto& [field, value] : fields)
		line += "  " + field + "=" + value;
	return line;
}

void FrameLog::add(Ms time, int client, const Frame& frame)
{
	const CodeRow* row = findCode(frame.code);
	Received received{time, client, {}, {}};
	received.name = row ? std::string(row->name) : "UNKNOWN " + std::to_string(frame.code.value);
	if (row)
		received.fields = decode(row->fields, frame.payload);
	{
		// The lock is released at the end of this block, before the notification, so a woken
		// waiter can take it at once.
		const std::scoped_lock hold(lock_);
		frames_.push_back(std::move(received));
		if (frames_.size() > mostFrames)
			frames_.pop_front();
	}
	arrived_.notify_all();
}

std::vector<Received> FrameLog::received(std::string_view name) const
{
	const std::scoped_lock hold(lock_);
	std::vector<Received> found;
	std::ranges::copy_if(frames_, std::back_inserter(found),
						 [&](const Received& frame) { return name.empty() || frame.name == name; });
	return found;
}

bool FrameLog::waitFor(std::string_view name, std::chrono::milliseconds patience, std::size_t count) const
{
	std::unique_lock hold(lock_);
	// This is also tested before sleeping, so frames that are already here count. The empty name
	// is no wildcard here, unlike in received(), and frames dropped beyond mostFrames no longer
	// count.
	return arrived_.wait_for(hold, patience, [&] {
		return static_cast<std::size_t>(std::ranges::count(frames_, name, &Received::name)) >= count;
	});
}

void FrameLog::forget()
{
	const std::scoped_lock hold(lock_);
	frames_.clear();
}

} // namespace practice
