/*
 * Turns messages into bytes and back. Out appends fields to a payload, and In takes them off the
 * front in the same order, throwing TooShort when they run out. frameOf and takeFrame add and
 * remove the header with command and length, while Scrambler changes bytes in place with a
 * repeating key.
 */
#include "practice/Wire.h"

namespace practice {

namespace {

constexpr std::size_t largestShortPayload = 65535;

// Writes the highest byte first and drops what doesn't fit: 258 in two bytes is 1, 2, and 300 in
// one byte is 44. Number must be at least width bytes wide, or the shift would exceed it.
template <typename Number>
void append(Bytes& bytes, Number value, int width)
{
	for (int shift = (width - 1) * 8; shift >= 0; shift -= 8)
		bytes.push_back(static_cast<std::uint8_t>(value >> shift));
}

Space spaceOf(std::int8_t command)
{
	for (const Space space : {Space::NotLogin, Space::NotMap, Space::Sub})
		if (envelopeOf(space) == command)
			return space;
	return Space::Main;
}

} // namespace

Out& Out::b(int value)
{
	append(payload_, value, 1);
	return *this;
}

Out& Out::s(int value)
{
	append(payload_, value, 2);
	return *this;
}

Out& Out::i(std::int64_t value)
{
	append(payload_, value, 4);
	return *this;
}

Out& Out::l(std::int64_t value)
{
	append(payload_, value, 8);
	return *this;
}

Out& Out::U(std::string_view text)
{
	// The length is written in two bytes, so longer text is cut to what they can name.
	text = text.substr(0, largestShortPayload);
	s(static_cast<int>(text.size()));
	payload_.insert(payload_.end(), text.begin(), text.end());
	return *this;
}

Out& Out::raw(std::span<const std::uint8_t> bytes)
{
	payload_.insert(payload_.end(), bytes.begin(), bytes.end());
	return *this;
}

Out& Out::block(std::span<const std::uint8_t> bytes)
{
	return i(static_cast<std::int64_t>(bytes.size())).raw(bytes);
}

std::span<const std::uint8_t> In::take(std::size_t count)
{
	// Checked before anything is taken, so a failed read leaves the rest as it was.
	if (count > rest_.size())
		throw TooShort();
	const auto taken = rest_.first(count);
	rest_ = rest_.subspan(count);
	return taken;
}

std::uint64_t In::number(std::size_t width)
{
	std::uint64_t value = 0;
	for (const std::uint8_t byte : take(width))
		value = value << 8 | byte;
	return value;
}

std::string In::U()
{
	const auto bytes = take(us());
	return {bytes.begin(), bytes.end()};
}

Bytes In::block()
{
	const std::int32_t length = i();
	if (length < 0)
		throw TooShort();
	const auto bytes = take(static_cast<std::size_t>(length));
	return {bytes.begin(), bytes.end()};
}

Scrambler::Scrambler(Bytes sentKey) : key_(std::move(sentKey))
{
	// Each byte is mixed with its predecessor as already changed: 1, 2, 3 becomes 1, 3, 0.
	for (std::size_t at = 1; at < key_.size(); ++at)
		key_[at] ^= key_[at - 1];
}

// The position carries over between calls, so a stream may come in pieces, but its bytes must pass
// once and in order. Applying the same key from the same position again restores them.
void Scrambler::apply(std::span<std::uint8_t> bytes)
{
	if (key_.empty())
		return;
	for (std::uint8_t& byte : bytes) {
		byte ^= key_[position_];
		position_ = (position_ + 1) % key_.size();
	}
}

// Returns nothing and leaves the buffer alone until a whole frame is there; a length of 5 needs 8
// bytes. Further frames stay in the buffer for the next call.
std::optional<Frame> takeFrame(Bytes& plain)
{
	constexpr std::size_t header = 3;
	if (plain.size() < header)
		return {};
	const std::size_t length = static_cast<std::size_t>(plain[1]) << 8 | plain[2];
	if (plain.size() < header + length)
		return {};

	Frame frame{{Space::Main, static_cast<std::int8_t>(plain[0])}, {}};
	auto begin = plain.begin() + header;
	const auto end = begin + static_cast<std::ptrdiff_t>(length);
	const Space space = spaceOf(frame.code.value);
	// In an envelope the first byte after the header is the real code, so it is kept out of the
	// payload.
	if (space != Space::Main && length > 0)
		frame.code = {space, static_cast<std::int8_t>(*begin++)};
	frame.payload.assign(begin, end);
	plain.erase(plain.begin(), end);
	return frame;
}

Bytes frameOf(const Out& message, std::optional<std::int32_t> falseLength)
{
	const bool enveloped = message.code().space != Space::Main;
	const std::int8_t command = enveloped ? envelopeOf(message.code().space) : message.code().value;
	// The code inside an envelope counts towards the length: a payload of 65535 bytes then makes
	// 65536 and needs the long header.
	const std::size_t length = message.payload().size() + (enveloped ? 1 : 0);
	// A false length changes only the number in the header; the bytes that follow stay complete.
	const std::int64_t named = falseLength ? *falseLength : static_cast<std::int64_t>(length);

	Bytes frame;
	frame.reserve(length + 6);
	if (length > largestShortPayload || named > static_cast<std::int64_t>(largestShortPayload) || named < 0) {
		append(frame, code::FULL_SIZE.value, 1);
		append(frame, command, 1);
		append(frame, named, 4);
	} else {
		append(frame, command, 1);
		append(frame, named, 2);
	}
	if (enveloped)
		append(frame, message.code().value, 1);
	frame.insert(frame.end(), message.payload().begin(), message.payload().end());
	return frame;
}

} // namespace practice
