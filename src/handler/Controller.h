#pragma once

#include "core/Array.h"
#include "core/Ref.h"
#include "net/Session.h"

namespace vestarn {

class Image;

/** Handles every message from the server; what each one does stands in the rows of handler/Messages.h. */
class Controller : public IMessageHandler {
public:
	static Controller& gI();

	/** Never throws: a message that fails keeps what it has changed, and the next one is handled as usual. */
	void onMessage(Message& msg) override;

	// On threads of the session: they only raise flags, on which the canvas acts in its next step.
	void onConnectionFail() override;
	void onDisconnected() override;
	void onConnectOK() override;

	/** The game data knows that kind of monster; its pictures may still be missing. */
	static bool isValidMobTemplate(int templateId);

	/** Monsters from here on have frames that turn and overlap. */
	static constexpr int ID_NEWMOB = 236;

	/** None when the bytes are no picture. */
	static Ref<Image> createImage(const Bytes& arr);
};

} // namespace vestarn
