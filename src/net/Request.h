#pragma once

#include "core/Guard.h"
#include "net/Cmd.h"
#include "net/Session.h"
#include "shell/Canvas.h"
#include "shell/Dialogs.h"
#include "shell/ServerLine.h"

/**
 * How a request is built: a command, then its fields in order. One that can't be built is dropped and logged.
 */
namespace vestarn::requests {

// The fields of most requests: none, or one.

inline void nothing(myWriter&) {}

inline auto aByte(int value)
{
	return [=](myWriter& out) { out.writeByte(value); };
}

inline auto aShort(int value)
{
	return [=](myWriter& out) { out.writeShort(value); };
}

inline auto anInt(int value)
{
	return [=](myWriter& out) { out.writeInt(value); };
}

inline auto aText(const std::string& text)
{
	return [&text](myWriter& out) { out.writeUTF(text); };
}

template <class Fields>
bool request(int command, Fields fields)
{
	return guard("request", [&] {
		Message message(command);
		fields(message.writer());
		Session_ME::gI().sendMessage(std::move(message));
	});
}

inline bool request(int command) { return request(command, nothing); }

/** Behind one of the envelopes `Cmd::NOT_LOGIN`, `NOT_MAP` and `SUB_COMMAND`. */
template <class Fields>
bool request(int envelope, int sub, Fields fields)
{
	return request(envelope, [&](myWriter& out) {
		out.writeByte(sub);
		fields(out);
	});
}

template <class Fields>
void notLogin(int sub, Fields fields)
{
	request(Cmd::NOT_LOGIN, sub, fields);
}

template <class Fields>
void notMap(int sub, Fields fields)
{
	request(Cmd::NOT_MAP, sub, fields);
}
inline void notMap(int sub) { notMap(sub, nothing); }

template <class Fields>
void subCommand(int sub, Fields fields)
{
	request(Cmd::SUB_COMMAND, sub, fields);
}
inline void subCommand(int sub) { subCommand(sub, nothing); }

/** The player waits behind a box; it closes again without an answer and when the request can't be built. */
template <class Fields>
void awaited(int command, Fields fields)
{
	GameCanvas::startWaitDlgWithoutCancel();
	if (request(command, fields))
		ServerLine::awaitAnswer(Dialogs::endWait);
	else
		Dialogs::endWait();
}

} // namespace vestarn::requests
