/*
 * Routes a message from the server to the function that handles it. onMessage looks at the
 * command: three of them are envelopes, whose next byte names the real command, and the others are
 * looked up under envelope 0. rowFor finds the row, and handle runs its function unless the row
 * belongs to the map and isKeptForMap takes the message instead.
 */
#include "handler/Controller.h"

#include <map>
#include <string_view>
#include <utility>

#include "core/Log.h"
#include "handler/MapEntry.h"
#include "handler/Messages.h"
#include "shell/Canvas.h"
#include "shell/Image.h"

namespace vestarn {

namespace {

/** None for what the client ignores. */
const MessageRow* rowFor(std::int8_t envelope, std::int8_t command)
{
	static const auto rows = [] {
		std::map<std::pair<int, int>, MessageRow> byCode;
		// emplace keeps the first row when two share a code; a later one is ignored.
		for (const MessageRow& row : messageRows())
			byCode.emplace(std::pair{row.envelope, row.command}, row);
		return byCode;
	}();
	const auto row = rows.find({envelope, command});
	return row == rows.end() ? nullptr : &row->second;
}

void handle(std::int8_t envelope, std::string_view space, std::int8_t command, Message& msg)
{
	const MessageRow* row = rowFor(envelope, command);
	if (!row)
		Log::debug("No use for ", space, " ", int{command});
	else if (!row->isOfMap || !isKeptForMap(row->function, msg))
		row->function(msg);
}

/** A message whose first byte names it within a command space of its own. */
void openEnvelope(std::string_view space, Message& msg)
{
	const std::int8_t command = msg.reader().readByte();
	// Failures inside an envelope end here, with the inner command in the log. The byte above is
	// read outside, so an empty envelope is reported by onMessage.
	try {
		handle(msg.command, space, command, msg);
	} catch (const std::exception& failure) {
		Log::debug(space, " ", int{command}, " ended early: ", failure.what());
	}
}

} // namespace

Controller& Controller::gI()
{
	static Controller me;
	return me;
}

void Controller::onMessage(Message& msg)
{
	try {
		switch (msg.command) {
		case Cmd::SUB_COMMAND: openEnvelope("SUB_COMMAND", msg); break;
		case Cmd::NOT_MAP: openEnvelope("NOT_MAP", msg); break;
		case Cmd::NOT_LOGIN: openEnvelope("NOT_LOGIN", msg); break;
		default: handle(0, "command", msg.command, msg);
		}
	} catch (const std::exception& failure) {
		Log::seldom(Log::Level::error, text("loi tai cmd ", int{msg.command}, " ly do >> ", failure.what()));
	}
}

void Controller::onConnectionFail() { GameCanvas::isConnectFail = true; }
void Controller::onDisconnected() { GameCanvas::isDisconnected = true; }
void Controller::onConnectOK() { Log::debug("Connect ok"); }

Ref<Image> Controller::createImage(const Bytes& arr)
{
	Ref<Image> image;
	try {
		image = Image::createImage(arr, 0, arr.length());
	} catch (const std::exception&) {
	}
	// Both a thrown error and an empty result end here, and the caller gets null.
	if (!image)
		Log::seldom(Log::Level::error, "loi tao hinh tai createImage cua controler");
	return image;
}

} // namespace vestarn
