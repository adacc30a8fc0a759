#include "handler/Controller.h"

#include "core/Log.h"
#include "shell/Canvas.h"

namespace vestarn {

Controller& Controller::gI()
{
	static Controller me;
	return me;
}

void Controller::onMessage(Message& msg) {}
void Controller::onConnectionFail() { GameCanvas::isConnectFail = true; }
void Controller::onDisconnected() { GameCanvas::isDisconnected = true; }
void Controller::onConnectOK() { Log::debug("Connect ok"); }

Ref<Image> Controller::createImage(const Bytes& arr) { return Image::createImage(arr, 0, arr.length()); }

} // namespace vestarn
