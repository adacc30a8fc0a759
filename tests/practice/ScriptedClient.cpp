/*
 * Speaks the protocol over a blocking socket to the local machine, for tests that play a client.
 * Bytes from the line are unscrambled as they arrive and wait in the inbox until a whole message
 * can be cut off its front; what is sent is scrambled on its way out. The handshake must come
 * first, since it brings the key for both directions. On top of this stand the searches for a
 * message of one kind and the fixed talk that leads from login to a map.
 */
#include "practice/ScriptedClient.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {

constexpr int patience = 3000;

// The highest byte goes first and higher bits than the width holds are dropped: 300 in four bytes
// is 0, 0, 1, 44. A negative value keeps its two's complement, so -30 in one byte is 0xE2.
std::string bigEndian(std::int64_t value, int width)
{
	std::string bytes;
	while (width-- > 0)
		bytes += static_cast<char>(value >> width * 8);
	return bytes;
}

} // namespace

std::string b(int value) { return bigEndian(value, 1); }
std::string s(int value) { return bigEndian(value, 2); }
std::string i(int value) { return bigEndian(value, 4); }
// The length counts bytes, not letters, so an accented letter adds more than one in UTF-8.
std::string U(const std::string& text) { return s(static_cast<int>(text.size())) + text; }

// Only the first byte carries the sign: 0xFF 0x85 gives -1 * 256 + 133 = -123. A field past the
// end fails the test, gives 0 and leaves the position where it was.
std::int64_t ScriptedClient::Message::number(int width)
{
	if (at + static_cast<std::size_t>(width) > payload.size()) {
		ADD_FAILURE() << "message " << command << "/" << sub << " ends before its fields";
		return 0;
	}
	std::int64_t value = static_cast<std::int8_t>(payload[at]);
	for (int byte = 1; byte < width; ++byte)
		value = value * 256 + payload[at + static_cast<std::size_t>(byte)];
	at += static_cast<std::size_t>(width);
	return value;
}

std::string ScriptedClient::Message::text()
{
	const auto length = static_cast<std::size_t>(number(2));
	std::string text;
	for (std::size_t byte = 0; byte < length; ++byte)
		text += static_cast<char>(number(1));
	return text;
}

ScriptedClient::ScriptedClient(int port) : line_(socket(AF_INET, SOCK_STREAM, 0))
{
	sockaddr_in address{};
	address.sin_family = AF_INET;
	address.sin_port = htons(static_cast<std::uint16_t>(port));
	address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
	EXPECT_EQ(connect(line_, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
}

ScriptedClient::~ScriptedClient() { close(line_); }

// Makes sure that at least count bytes wait in the inbox; more may come along. False means
// silence, an error or a closed line, and what has arrived stays for the next call. Each byte is
// unscrambled once, here, so the key's position follows the bytes received and not the messages
// read.
bool ScriptedClient::fill(std::size_t count, int milliseconds)
{
	while (inbox_.size() < count) {
		pollfd waiting{line_, POLLIN, 0};
		std::uint8_t chunk[65536];
		if (poll(&waiting, 1, milliseconds) < 1)
			return false;
		const auto came = recv(line_, chunk, sizeof chunk, 0);
		if (came <= 0)
			return false;
		for (std::ptrdiff_t at = 0; at < came; ++at)
			inbox_.push_back(key_.empty() ? chunk[at] : chunk[at] ^ key_[readAt_++ % key_.size()]);
	}
	return true;
}

bool ScriptedClient::shakeHands()
{
	sendRaw({'\xE5', 0, 0});
	if (!fill(3, patience) || !fill(3 + inbox_[2], patience))
		return false;
	// Kept before the inbox is cleared, as it came: there is no key yet to unscramble it with.
	lastPlainFrame = inbox_;
	const std::size_t count = inbox_.size() > 3 ? inbox_[3] : 0;
	if (count == 0 || inbox_.size() < 4 + count)
		return false;
	key_.assign(inbox_.begin() + 4, inbox_.begin() + 4 + static_cast<std::ptrdiff_t>(count));
	inbox_.clear();
	// Each byte is sent mixed with the one before it, already restored: 5, 3, 6 becomes 5, 6, 0.
	// Going from the front is what makes this work.
	for (std::size_t at = 1; at < key_.size(); ++at)
		key_[at] ^= key_[at - 1];
	return true;
}

// The position in the key runs on from message to message, apart from the one for reading.
// Whatever is sent must pass here once and in order, or the two sides fall out of step.
std::vector<std::uint8_t> ScriptedClient::scramble(const std::string& plain)
{
	std::vector<std::uint8_t> bytes(plain.begin(), plain.end());
	for (std::uint8_t& byte : bytes)
		if (!key_.empty())
			byte ^= key_[writeAt_++ % key_.size()];
	return bytes;
}

void ScriptedClient::sendRaw(const std::string& bytes)
{
	const auto scrambled = scramble(bytes);
	::send(line_, scrambled.data(), scrambled.size(), MSG_NOSIGNAL);
}

void ScriptedClient::send(int command, const std::string& payload)
{
	sendRaw(b(command) + s(static_cast<int>(payload.size())) + payload);
}

void ScriptedClient::sendSub(int envelope, int sub, const std::string& payload)
{
	send(envelope, b(sub) + payload);
}

// A first byte of 0xE0 announces a long message: the command follows it, then four bytes of length
// instead of two. Nothing is taken from the inbox before the message is whole, so a call that runs
// out of time loses no bytes.
std::optional<ScriptedClient::Message> ScriptedClient::next(int milliseconds)
{
	if (!fill(3, milliseconds))
		return {};
	const bool large = inbox_[0] == 0xE0;
	const std::size_t header = large ? 6 : 3;
	if (!fill(header, milliseconds))
		return {};
	std::size_t length = 0;
	for (std::size_t at = large ? 2 : 1; at < header; ++at)
		length = length * 256 + inbox_[at];
	if (!fill(header + length, milliseconds))
		return {};
	const auto begin = inbox_.begin() + static_cast<std::ptrdiff_t>(header),
			   end = begin + static_cast<std::ptrdiff_t>(length);
	Message message{static_cast<std::int8_t>(inbox_[large ? 1 : 0]), 0, {begin, end}, 0};
	inbox_.erase(inbox_.begin(), end);
	// Reading the sub moves the position past it, so callers start at the first field behind it.
	if (message.command >= -30 && message.command <= -28)
		message.sub = static_cast<int>(message.number(1));
	return message;
}

// The time is for each wait on the line, not for the whole search, so messages of other kinds
// start it anew. They are dropped and cannot be asked for later.
std::optional<ScriptedClient::Message> ScriptedClient::within(int milliseconds, int command, int sub)
{
	while (auto message = next(milliseconds))
		if (message->command == command && message->sub == sub)
			return message;
	return {};
}

// After a failure the caller gets an empty message and the test runs on; reading a field from it
// fails once more.
ScriptedClient::Message ScriptedClient::expect(int command, int sub)
{
	const auto message = within(patience, command, sub);
	EXPECT_TRUE(message) << "no message " << command << "/" << sub;
	return message.value_or(Message{});
}

// Reads off what is left first. Then 0 from recv means that the other side has closed, while an
// open, silent line gives -1.
bool ScriptedClient::lineEnded()
{
	while (next(patience)) {
	}
	std::uint8_t byte;
	return recv(line_, &byte, 1, MSG_DONTWAIT) == 0;
}

ScriptedClient::Message ScriptedClient::logIn(const std::string& name, const std::string& password)
{
	EXPECT_TRUE(shakeHands());
	sendSub(-29, -125,
			b(4) + b(2) + b(0) + i(640) + i(400) + b(1) + b(0) + U("a test") + i(0) + b(0) + b(0) + i(0) +
				U(""));
	sendSub(-29, -127,
			U(name.empty() ? "-1" : name) + U(password) + U("2.1.8") + U("") + U("") + U("12345") + b(0));
	expect(-28, -123);
	for (const int table : {-122, -121, -120, -119}) {
		sendSub(-28, table);
		expect(-28, table);
	}
	sendSub(-28, -101);
	return expect(-28, -126);
}

ScriptedClient::Message ScriptedClient::enterWorld(const std::string& heroName, const std::string& account,
												   const std::string& password)
{
	// The first byte of the list decides: a character is made only when it is 0, and the new list
	// is awaited before one is chosen.
	if (Message heroes = logIn(account, password); heroes.number(1) == 0) {
		sendSub(-28, -125, U(heroName) + b(1) + b(23));
		expect(-28, -126);
	}
	sendSub(-28, -126, U(heroName));
	id = static_cast<int>(expect(-30, -127).number(4));
	expect(-16);
	return expect(-18);
}
