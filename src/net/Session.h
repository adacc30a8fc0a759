#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "core/Ref.h"
#include "net/Message.h"

namespace vestarn {

/**
 * Receives the events of the session. The first runs on the main thread, the others on a thread of the
 * session.
 */
struct IMessageHandler {
	virtual ~IMessageHandler() = default;
	virtual void onMessage(Message& msg) = 0;
	virtual void onConnectionFail() = 0;
	virtual void onDisconnected() = 0;
	virtual void onConnectOK() = 0;
};

struct ISession {
	virtual ~ISession() = default;
	virtual bool isConnected() = 0;
	virtual void setHandler(IMessageHandler& handler) = 0;
	virtual void connect(const std::string& host, int port) = 0;
	virtual void sendMessage(Message message) = 0;
	virtual void close() = 0;
};

/** The one connection to the chosen server. */
namespace Session_ME {

ISession& gI();

/** An attempt is running or the connection stands. */
bool connected();
bool connecting();

/** A part of a message has come and the rest is on its way. */
bool receiving();

/** The server has let the player in. Ends with the connection. */
inline bool isLoggedIn = false;

/** A guest's login or a registration awaits the account's name and password. Ends with the connection. */
inline bool isAccountAwaited = false;

/** Of the login that is under way: what is remembered only once the server lets it in. Ends like that one. */
inline std::function<void()> whenLoggedIn;

/** What still waits to be sent is not wanted any more. */
void forgetRequests();

/** Main thread: hands over what has come in, the oldest first, for so many milliseconds at most. */
void update(std::int64_t longest = 100);

/** What went over the current connection, to compare with what the other end knows of it. */
struct Progress {
	bool isUnderWay = false; // it connects, or has requests to send
	int sent = 0, received = 0;
	bool isOver = true; // and the handler was told, or will be after the last words
};
Progress progress();

/** Traffic so far, as the login screen shows it. */
std::string strRecvByteCount();

} // namespace Session_ME
} // namespace vestarn
