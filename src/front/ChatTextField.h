#pragma once

#include <cstdint>
#include <string>

#include "core/Ref.h"
#include "front/Command.h"

namespace vestarn {

class TField;

/** Takes what the player says. */
struct IChatable {
	virtual ~IChatable() = default;
	virtual void onChatFromMe(const std::string& text, const std::string& to) = 0;
	virtual void onCancelChat() = 0;
};

/** The line in which the player chats. */
class ChatTextField : public Shared, public IActionListener {
public:
	static ChatTextField& gI();

	void created();

	void startChat(const Weak<IChatable>& parentScreen, const std::string& to);
	void startChat(int firstCharacter, const Weak<IChatable>& parentScreen, const std::string& to);
	void startChatPC(const Weak<IChatable>& parentScreen, const std::string& to, bool isPublic);
	void keyPressed(int keyCode);
	void close();
	void update();
	void paint(mGraphics& g);
	void perform(int idAction, const Parameter& p) override;

	Ref<TField> tfChat;
	bool isShow = false;
	Weak<IChatable> parentScreen;
	std::int64_t lastChatTime = 0;
	Ref<Command> left, right, center, cmdChat, cmdFireChat;
	std::string to;
	bool isPublic = false;

	static inline Ref<ChatTextField> instance;

private:
	void open(const std::string& to, bool isPublic);
	void empty();
	bool send();
	bool isTypedOnScreen() const;
};

} // namespace vestarn
