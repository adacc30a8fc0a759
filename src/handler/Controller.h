#pragma once

#include "core/Array.h"
#include "core/Ref.h"
#include "net/Session.h"
#include "shell/Image.h"

namespace vestarn {

/** Handles every message from the server. */
class Controller : public IMessageHandler {
public:
	static Controller& gI();

	void onMessage(Message& msg) override;
	void onConnectionFail() override;
	void onDisconnected() override;
	void onConnectOK() override;

	/** None when the bytes are no picture. */
	static Ref<Image> createImage(const Bytes& arr);
};

} // namespace vestarn
