/*
 * Checks the byte format of messages in both directions: the writer's output against literal
 * bytes, and the readers on whole, short and damaged input. It also fixes where the message reader
 * and the plain data streams differ once the data run out.
 */
#include <gtest/gtest.h>

#include "core/Errors.h"
#include "net/DataStream.h"
#include "net/Message.h"

namespace vestarn {
namespace {

TEST(Codec, WritesEveryKindOfFieldHighByteFirst)
{
	Message message(228);
	// The command is a signed byte: 228 - 256 = -28.
	EXPECT_EQ(message.command, -28);
	EXPECT_FALSE(message.getData());

	auto& out = message.writer();
	out.writeByte(-2);
	out.writeBoolean(true);
	out.writeShort(40'000);
	out.writeInt(-2);
	out.writeLong(0x0102030405060708);
	out.writeUTF("é");
	out.writeUTF("");
	out.write(Bytes{7, 8});
	// 40'000 is 0x9C40. A text has its length in bytes before it, so "é" is 0, 2, 0xC3, 0xA9,
	// while raw bytes get no length.
	const Bytes expected{0xFE, 1, 0x9C, 0x40, 0xFF, 0xFF, 0xFF, 0xFE, 1, 2, 3, 4,
						 5,    6, 7,    8,    0,    2,    0xC3, 0xA9, 0, 0, 7, 8};
	EXPECT_EQ(message.getData(), expected);

	Message received(-28, message.getData());
	auto& in = received.reader();
	EXPECT_EQ(in.readByte(), -2);
	EXPECT_TRUE(in.readBoolean());
	// The same two bytes read as signed: 40'000 - 65'536.
	EXPECT_EQ(myReader(in).readShort(), -25'536) << "a copy reads on without the other one";
	EXPECT_EQ(in.readUnsignedShort(), 40'000);
	EXPECT_EQ(in.readInt(), -2);
	EXPECT_EQ(in.readLong(), 0x0102030405060708);
	EXPECT_EQ(in.readUTF(), "é");
	EXPECT_EQ(in.readUTF(), "");
	EXPECT_EQ(in.available(), 2);
}

TEST(Codec, PastTheEndSingleBytesAreZeroAndWiderValuesThrow)
{
	myReader in(Bytes{0x80, 1, 2});
	EXPECT_FALSE(in.readBoolean());
	Bytes four{9, 9, 9, 9};
	// Two bytes are left for four places: this call changes neither the target nor the position,
	// whereas read() below fills up with zeros.
	in.readFully(four);
	EXPECT_EQ(four, (Bytes{9, 9, 9, 9}));
	EXPECT_EQ(in.available(), 2);
	EXPECT_EQ(in.read(four), 4);
	EXPECT_EQ(four, (Bytes{1, 2, 0, 0}));

	EXPECT_EQ(in.readByte(), 0);
	EXPECT_EQ(in.readUnsignedByte(), 0);
	EXPECT_EQ(in.available(), 0);
	EXPECT_THROW(in.readShort(), EndOfData);
	EXPECT_THROW(in.readUTF(), EndOfData);
	EXPECT_THROW(myReader().readByte(), MissingObject);
}

TEST(Codec, DamagedTextsStayHarmless)
{
	// The missing two bytes become zeros. The length is given to the string because a literal
	// would end at the first zero.
	EXPECT_EQ(myReader(Bytes{0, 3, 'a'}).readUTF(), std::string("a\0\0", 3));
	EXPECT_EQ(myReader(Bytes{0, 2, 0xC3, 'a'}).readUTF(), "\uFFFDa");
	// The length is read as signed, so 0x8000 is negative.
	EXPECT_THROW(myReader(Bytes{0x80, 0, 'a'}).readUTF(), OutOfRange);

	myWriter out;
	out.writeUTF(std::string(65'535, 'a'));
	EXPECT_THROW(out.writeUTF(std::string(65'536, 'a')), OutOfRange);
	// 2 bytes of length and 65'535 of text; the refused text has left nothing behind.
	EXPECT_EQ(out.size(), 65'537);
	EXPECT_THROW(out.write(Bytes()), MissingObject);
}

TEST(Codec, StreamsPadWithZero)
{
	DataInputStream in(Bytes{0xFF, 5});
	EXPECT_EQ(in.read(), 255);
	Bytes row(2);
	// Unlike the message reader, this one fills what it can and pads the rest.
	in.readFully(row);
	EXPECT_EQ(row, (Bytes{5, 0}));
	EXPECT_EQ(in.read(), 0);
	EXPECT_FALSE(DataOutputStream().toByteArray());
}

} // namespace
} // namespace vestarn
