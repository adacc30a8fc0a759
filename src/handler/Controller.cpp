#include "handler/Controller.h"

#include <string_view>

#include "core/Log.h"
#include "handler/MapEntry.h"
#include "handler/Tables.h"
#include "net/Cmd.h"
#include "shell/Canvas.h"

namespace vestarn {

namespace {

void handle(const MessageTable& table, std::string_view space, int command, Message& msg)
{
	const MessageRow& row = table.find(static_cast<std::int8_t>(command));
	if (!row.function)
		Log::debug("No use for ", space, " ", command);
	else if (!row.isOfMap || !isKeptForMap(row.function, msg))
		row.function(msg);
}

/** A message whose first byte names it within a command space of its own. */
void openEnvelope(const MessageTable& table, std::string_view space, Message& msg)
{
	const int command = msg.reader().readByte();
	try {
		handle(table, space, command, msg);
	} catch (const std::exception& failure) {
		Log::debug(space, " ", command, " ended early: ", failure.what());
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
		case Cmd::SUB_COMMAND: openEnvelope(subCommandTable, "SUB_COMMAND", msg); break;
		case Cmd::NOT_MAP: openEnvelope(notMapTable, "NOT_MAP", msg); break;
		case Cmd::NOT_LOGIN: openEnvelope(notLoginTable, "NOT_LOGIN", msg); break;
		default: handle(mainTable, "command", msg.command, msg);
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
	if (!image)
		Log::seldom(Log::Level::error, "loi tao hinh tai createImage cua controler");
	return image;
}

} // namespace vestarn
