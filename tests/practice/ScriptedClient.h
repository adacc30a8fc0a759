#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

/** A client of a few lines, with its own codec: what it reads and writes comes from the protocol alone. */
class ScriptedClient {
public:
	struct Message {
		int command = 0;
		int sub = 0; ///< behind an envelope (-30 to -28)
		std::vector<std::uint8_t> payload;
		std::size_t at = 0;

		std::int64_t number(int width); ///< signed, high byte first
		std::string text();
		void skip(std::size_t bytes) { at += bytes; }
		bool ended() const { return at == payload.size(); }
	};

	explicit ScriptedClient(int port);
	~ScriptedClient();

	/** Asks for the key and takes it; false when none that can be used comes. */
	bool shakeHands();
	/** From the key to the character list; an empty name plays as a new guest. */
	Message logIn(const std::string& name = "", const std::string& password = "");
	/** The whole road: logs in, makes a character when there is none of the name, and stands on a map. */
	Message enterWorld(const std::string& heroName, const std::string& account = "",
					   const std::string& password = "");

	void send(int command, const std::string& payload = "");
	void sendSub(int envelope, int sub, const std::string& payload = "");
	void sendRaw(const std::string& bytes);

	/** The next message of a kind; others before it are passed over. Fails the test when none comes. */
	Message expect(int command, int sub = 0);
	/** The next of a kind within some time, if any. */
	std::optional<Message> within(int milliseconds, int command, int sub = 0);
	bool lineEnded();

	int id = 0; ///< of the own character, once in the world
	std::vector<std::uint8_t> lastPlainFrame;

private:
	std::optional<Message> next(int milliseconds);
	bool fill(std::size_t count, int milliseconds);
	std::vector<std::uint8_t> scramble(const std::string& plain);

	int line_;
	std::vector<std::uint8_t> key_, inbox_;
	std::size_t readAt_ = 0, writeAt_ = 0;
};

/** Fields of a payload. */
std::string b(int value);
std::string s(int value);
std::string i(int value);
std::string U(const std::string& text);
