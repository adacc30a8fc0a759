/*
 * Turns payload bytes into numbers and texts and back. Wider numbers share one loop for each
 * direction, `readNumber` and `writeNumber`, and the methods around them only choose the width and
 * cast to the right sign. The place in the data moves forward only, and `isCut_` stays set once a
 * read has found too little.
 */
#include "net/Message.h"

#include <algorithm>

#include "core/Errors.h"
#include "core/Text.h"

namespace vestarn {

namespace {

constexpr int longestText = 0xFFFF;

} // namespace

myReader::myReader(Bytes data) : buffer_(make<const Bytes>(std::move(data))) {}

std::int8_t myReader::readSByte() { return static_cast<std::int8_t>(readUnsignedByte()); }

int myReader::readUnsignedByte()
{
	isCut_ |= posRead_ >= length();
	return posRead_ < length() ? (*buffer_)[posRead_++] : 0;
}

// The byte is signed here: 1 to 127 are true, while 0 and 128 to 255 are false.
bool myReader::readBool() { return readSByte() > 0; }

std::int16_t myReader::readShort() { return static_cast<std::int16_t>(readNumber(2)); }

int myReader::readUnsignedShort() { return static_cast<int>(readNumber(2)); }

std::int32_t myReader::readInt() { return static_cast<std::int32_t>(readNumber(4)); }

std::int64_t myReader::readLong() { return static_cast<std::int64_t>(readNumber(8)); }

std::uint64_t myReader::readNumber(int width)
{
	if (available() < width) {
		// The odd bytes are given up, so a caller that catches the throw finds nothing left rather
		// than half a number.
		posRead_ = length();
		throw EndOfData();
	}
	std::uint64_t value = 0;
	// The bytes 0xFF and 0xFE make 65,534, which `readShort` casts to -2.
	for (int i = 0; i < width; i++)
		value = value << 8 | (*buffer_)[posRead_++];
	return value;
}

std::string myReader::readUTF()
{
	Bytes letters(readShort()); // a negative length throws
	// A text that is cut short is filled up with 0 and marks the reader as cut.
	read(letters);
	return validText(
		{reinterpret_cast<const char*>(letters.begin()), static_cast<std::size_t>(letters.length())});
}

int myReader::read(std::span<std::uint8_t> data)
{
	const int count = std::min<int>(available(), data.size());
	// `copy_n` returns where it stopped, and the zeros begin there. With 3 bytes left and a row of
	// 5, three are copied, two are 0 and the result is still 5.
	std::ranges::fill(std::copy_n(buffer_->begin() + posRead_, count, data.begin()), data.end(), 0);
	posRead_ += count;
	isCut_ |= count < static_cast<int>(data.size());
	return static_cast<int>(data.size());
}

void myReader::readFully(std::span<std::uint8_t> data)
{
	// With too few bytes left neither the row nor the place changes, and nothing is marked as cut.
	if (available() >= static_cast<int>(data.size()))
		read(data);
}

int myReader::available() const { return length() - posRead_; }

int myReader::length() const { return buffer_->length(); }

void myWriter::writeNumber(std::uint64_t value, int width)
{
	// The highest byte goes first: 300 in two bytes is 300 >> 8 = 1, then 44. Higher bits are
	// dropped, so -2 as a short becomes 0xFF, 0xFE.
	while (width-- > 0)
		buffer_.push_back(static_cast<std::uint8_t>(value >> 8 * width));
}

void myWriter::writeByte(int value) { writeNumber(value, 1); }

void myWriter::writeBoolean(bool value) { writeNumber(value, 1); }

void myWriter::writeShort(int value) { writeNumber(value, 2); }

void myWriter::writeInt(std::int32_t value) { writeNumber(value, 4); }

void myWriter::writeLong(std::int64_t value) { writeNumber(value, 8); }

void myWriter::writeUTF(std::string_view text)
{
	const std::string letters = validText(text);
	// Measured after `validText`, as these are the bytes that get written.
	if (letters.size() > longestText)
		outOfRange(letters.size(), longestText);
	writeNumber(letters.size(), 2);
	buffer_.insert(buffer_.end(), letters.begin(), letters.end());
}

void myWriter::write(const Bytes& data)
{
	buffer_.insert(buffer_.end(), data.begin(), data.begin() + data.length());
}

Bytes myWriter::getData() const { return buffer_.empty() ? Bytes() : Bytes(std::span(buffer_)); }

Message::Message(int command) : command(static_cast<std::int8_t>(command)) {}
Message::Message(std::int8_t command, Bytes data) : command(command), dis_(std::move(data)) {}

} // namespace vestarn
