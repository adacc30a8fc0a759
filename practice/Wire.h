#pragma once

#include "practice/Codes.h"

#include <cstdint>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace practice {

using Bytes = std::vector<std::uint8_t>;

/** A message to a client. The field writers are named after the types in data/codes.inc. */
class Out {
public:
	explicit Out(Code code) : code_(code) {}

	Out& b(int value);
	Out& z(bool value) { return b(value ? 1 : 0); }
	Out& s(int value);
	Out& i(std::int64_t value);
	Out& l(std::int64_t value);
	Out& U(std::string_view text);
	/** As they are, without a length. */
	Out& raw(std::span<const std::uint8_t> bytes);
	/** Behind an i length. */
	Out& block(std::span<const std::uint8_t> bytes);

	Code code() const { return code_; }
	const Bytes& payload() const { return payload_; }
	Bytes& payload() { return payload_; }

private:
	Code code_;
	Bytes payload_;
};

/** A client's message ended before its fields did. */
struct TooShort : std::runtime_error {
	TooShort() : std::runtime_error("the message ends too early") {}
};

/** Reads the fields of a client's message; reading past the end throws TooShort. */
class In {
public:
	explicit In(std::span<const std::uint8_t> bytes) : rest_(bytes) {}

	std::int8_t b() { return static_cast<std::int8_t>(ub()); }
	std::uint8_t ub() { return take(1)[0]; }
	bool z() { return b() > 0; }
	std::int16_t s() { return static_cast<std::int16_t>(number(2)); }
	std::uint16_t us() { return static_cast<std::uint16_t>(number(2)); }
	std::int32_t i() { return static_cast<std::int32_t>(number(4)); }
	std::int64_t l() { return static_cast<std::int64_t>(number(8)); }
	std::string U();
	Bytes block();

	std::size_t left() const { return rest_.size(); }

private:
	std::span<const std::uint8_t> take(std::size_t count);
	std::uint64_t number(std::size_t width);

	std::span<const std::uint8_t> rest_;
};

/** The rolling key of one direction. */
class Scrambler {
public:
	Scrambler() = default;
	/** Takes the key as it is sent; both sides chain it. */
	explicit Scrambler(Bytes sentKey);
	void apply(std::span<std::uint8_t> bytes);

private:
	Bytes key_;
	std::size_t position_ = 0;
};

/** What a client sent, with the envelope taken off. */
struct Frame {
	Code code;
	Bytes payload;
};

/** Takes the first whole frame out of plain bytes, if there is one. */
std::optional<Frame> takeFrame(Bytes& plain);

/** The frame of a message, in the large form when it needs it. A false length replaces the true one. */
Bytes frameOf(const Out& message, std::optional<std::int32_t> falseLength = {});

} // namespace practice
