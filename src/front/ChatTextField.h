#pragma once

#include <cstdint>
#include <string>

#include "core/Ref.h"

namespace vestarn {

class Command;
class TField;
class mGraphics;
struct SoftKeys;

/** Takes what the player says. */
struct IChatable {
	virtual ~IChatable() = default;
	virtual void onChatFromMe(const std::string& text, const std::string& to) = 0;
	virtual void onCancelChat() = 0;
};

/**
 * The line in which the player chats. On a phone the keyboard on the screen writes it. It rests while a
 * dialog is open: what is typed then belongs to the dialog. It stays until the player has done with it,
 * through death and into the next map.
 */
class ChatTextField : public Shared {
public:
	static ChatTextField& gI();

	void created();

	/** On a phone, with the keyboard on the screen. */
	void startChat(const Weak<IChatable>& parentScreen, const std::string& to);

	/** With a key of an attached keyboard. */
	void startChat(int firstCharacter, const Weak<IChatable>& parentScreen, const std::string& to);

	/** The receiver stays the one that the game screen has named. */
	void startChatPC(const Weak<IChatable>& parentScreen, const std::string& to, bool endsWhenSent);
	void keyPressed(int keyCode);

	/** Closes the line, and keeps what stands in it for the next time. */
	void putAside();
	void close();
	void update();
	void paint(mGraphics& g);

	/** Somebody writes, with keys or on the screen. */
	bool isOpen() const { return isShow || isOnScreen_; }

	/** The keys of the open line as they are now. */
	SoftKeys softKeys();

	Ref<TField> tfChat;
	bool isShow = false; // and typed into with keys
	Weak<IChatable> parentScreen;
	std::int64_t lastChatTime = 0;
	Ref<Command> cmdFireChat; // of the fire key
	std::string to;
	bool endsWhenSent = false;

	static inline Ref<ChatTextField> instance;

private:
	void open(const std::string& to, bool endsWhenSent);
	void paintRoom(mGraphics& g) const;
	void updateOnScreen(bool hasRested);
	void say();
	bool send();
	void sendAndClose();
	void erase();
	void cancel();

	bool isOnScreen_ = false; // written by the keyboard on the screen
	int lastStep_ = 0;        // without a rest
};

} // namespace vestarn
