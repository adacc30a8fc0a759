#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>

namespace vestarn::host {

/**
 * One TCP connection. Every call but `close` blocks and throws a Failure when the connection fails or ends;
 * `close` may come from any thread and ends the others at once.
 */
class Socket {
public:
	Socket();
	~Socket();

	void connect(const std::string& host, int port, int milliseconds, int receiveBuffer);

	/** Fills the whole span. */
	void read(std::span<std::uint8_t> bytes);

	/** At least one byte, at most the span; gives how many. */
	std::size_t readSome(std::span<std::uint8_t> bytes);
	void write(std::span<const std::uint8_t> bytes);
	void close();

private:
	struct State;
	std::unique_ptr<State> state_;
};

} // namespace vestarn::host
