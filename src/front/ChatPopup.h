#pragma once

#include <string>

#include "chars/Effect2.h"
#include "core/Array.h"
#include "core/Ref.h"
#include "shell/SoftKeys.h"

namespace vestarn {

class Char;

/** A speech bubble, and one page of what an NPC says. It lives only while its speaker points to it. */
class ChatPopup : public Effect2 {
public:
	static Ref<ChatPopup> addChatPopup(const std::string& chat, int howLong, const Ref<Char>& c);

	/** Page by page, with a key for the next one. */
	static void addChatPopupMultiLine(const std::string& chat, int howLong, const Ref<Char>& c);

	void update() override;
	void paint(mGraphics& g) override;
	Ref<Char> followed() const override { return speaker.get(); }
	void follow(const Char& speaker);

	/** Of the page that is open: on to the next one. */
	SoftKeys softKeys();

	static inline During<Ref<ChatPopup>> currentMultilineChatPopup{thisMap};

	int sayWidth = 100;
	int delay = 0;  // steps left
	int sayRun = 7; // how far it has still to rise
	Array<std::string> says;
	int cx = 0, cy = 0, ch = 0;
	Weak<Char> speaker;
	int currentLine = 0;
	Array<std::string> lines; // all pages

private:
	void turnPage();
	void fallSilent();
};

} // namespace vestarn
