/*
 * Reads and builds records with the reader and writer of messages. Calls are passed straight on,
 * so the end of the data is met as in `myReader`: a single byte reads 0 there, a wider number
 * throws.
 */
#pragma once

#include <string>
#include <utility>

#include "net/Message.h"

namespace vestarn {

/** Reads a record. `read` gives 0 past the end, not -1, and `readFully` pads with 0. */
class DataInputStream {
public:
	explicit DataInputStream(Bytes data) : r_(std::move(data)) {}

	std::int8_t readByte() { return r_.readByte(); }
	int readUnsignedByte() { return r_.readUnsignedByte(); }
	int read() { return r_.readUnsignedByte(); }
	std::int16_t readShort() { return r_.readShort(); }
	int readUnsignedShort() { return r_.readUnsignedShort(); }
	std::int32_t readInt() { return r_.readInt(); }
	std::int64_t readLong() { return r_.readLong(); }
	bool readBoolean() { return r_.readBoolean(); }
	std::string readUTF() { return r_.readUTF(); }
	int read(std::span<std::uint8_t> data) { return r_.read(data); }
	// Goes to `read` of the reader, because its `readFully` would leave the row untouched when too
	// few bytes are left.
	int readFully(std::span<std::uint8_t> data) { return r_.read(data); }
	int available() const { return r_.available(); }

private:
	myReader r_;
};

/** Builds a record. */
class DataOutputStream : public myWriter {
public:
	Bytes toByteArray() const { return getData(); }
};

} // namespace vestarn
