#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/Array.h"
#include "core/Ref.h"

namespace vestarn {

/**
 * Reads bytes, high byte first. A single byte past the end reads 0, wider values throw there: optional tails
 * and lists without a count rely on both. A copy remembers the place: the bytes are one for all of them.
 */
class myReader {
public:
	myReader() = default;
	explicit myReader(Bytes data);

	std::int8_t readSByte();
	std::int8_t readByte() { return readSByte(); }
	int readUnsignedByte();
	bool readBool();
	bool readBoolean() { return readBool(); }
	std::int16_t readShort();
	int readUnsignedShort();
	std::int32_t readInt();
	std::int64_t readLong();

	/** A text after its 2-byte length. */
	std::string readUTF();

	/** Fills the whole row, with 0 past the end. */
	int read(std::span<std::uint8_t> data);

	/** Fills the row only when as many bytes are left. */
	void readFully(std::span<std::uint8_t> data);

	int available() const;

	/** Something was read past the end: the sender has meant more. */
	bool isCut() const { return isCut_; }
	int length() const;

private:
	std::uint64_t readNumber(int width);

	Ref<const Bytes> buffer_;
	int posRead_ = 0;
	bool isCut_ = false;
};

/** Writes bytes, high byte first, and grows as needed. */
class myWriter {
public:
	void writeByte(int value);
	void writeBoolean(bool value);
	void writeShort(int value);
	void writeInt(std::int32_t value);
	void writeLong(std::int64_t value);

	/** Throws above 65,535 bytes, which its length can't tell. */
	void writeUTF(std::string_view text);

	/** The bytes alone; a missing array throws. */
	void write(const Bytes& data);

	/** Missing when nothing was written. */
	Bytes getData() const;
	int size() const { return static_cast<int>(buffer_.size()); }

private:
	void writeNumber(std::uint64_t value, int width);

	std::vector<std::uint8_t> buffer_;
};

/** One message: a signed command and its payload, either to be written or to be read. */
class Message {
public:
	explicit Message(int command = 0);
	Message(std::int8_t command, Bytes data);

	myReader& reader() { return dis_; }
	myWriter& writer() { return dos_; }
	Bytes getData() const { return dos_.getData(); }

	std::int8_t command;

private:
	myReader dis_;
	myWriter dos_;
};

} // namespace vestarn
