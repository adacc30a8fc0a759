#include "front/ChatTextField.h"

#include "data/mResources.h"
#include "front/TField.h"
#include "host/Device.h"
#include "shell/Canvas.h"
#include "shell/Input.h"
#include "shell/Main.h"
#include "shell/mGraphics.h"
#include "shell/mScreen.h"
#include "shell/mSystem.h"

namespace vestarn {

namespace {

constexpr int mostLetters = 40;
constexpr int pauseBetweenLines = 1000;
constexpr int aboveKeyboard = 96; // of a phone: it covers the lower half

enum Action { say = 8000, erase, sayAndClose };

} // namespace

ChatTextField& ChatTextField::gI()
{
	if (!instance)
		instance = make<ChatTextField>();
	return *instance;
}

void ChatTextField::created()
{
	const int y = GameCanvas::h - mScreen::cmdH;
	tfChat = make<TField>(16, 0, GameCanvas::w - 32, mScreen::ITEM_HEIGHT + 2);
	tfChat->setMaxTextLenght(mostLetters);
	tfChat->showSubTextField = false;
	if (!Main::isPC)
		left = make<Command>(mResources::CHAT, self(this), say, Parameter(), 1, y + 1);
	right = make<Command>(mResources::DELETE, self(this), erase, Parameter(), GameCanvas::w - 72, y - 2);
	cmdFireChat = make<Command>(mResources::CHAT, self(this), sayAndClose, Parameter(), 1, y + 1);
	cmdChat = make<Command>();
	cmdChat->actionChat = [this](const std::string& text) {
		if (const auto receiver = parentScreen.get())
			receiver->onChatFromMe(text, to);
		empty();
	};
}

void ChatTextField::empty()
{
	tfChat->setText("");
	right->caption = mResources::CLOSE;
}

/** Everything but the receiver: the game screen stays the one that it named last. */
void ChatTextField::open(const std::string& newTo, bool isNowPublic)
{
	to = newTo;
	isPublic = isNowPublic;
	tfChat->title_Null = to;
	empty();
	if (!GameCanvas::currentDialog)
		isShow = true;
	tfChat->setFocus(isShow);
}

void ChatTextField::startChat(const Weak<IChatable>& receiver, const std::string& newTo)
{
	parentScreen = receiver;
	open(newTo, false);
	if (!isShow || Main::isPC)
		return;
	isShow = false; // the line belongs to the keyboard on the screen
	tfChat->y = aboveKeyboard;
	GameCanvas::clearKeyPressed();
	ipKeyboard::openKeyBoard("chat", ipKeyboard::TEXT, "", cmdChat);
}

void ChatTextField::startChat(int, const Weak<IChatable>& receiver, const std::string& newTo)
{
	parentScreen = receiver;
	open(newTo, false);
}

void ChatTextField::startChatPC(const Weak<IChatable>&, const std::string& newTo, bool isNowPublic)
{
	GameCanvas::clearKeyHold();
	GameCanvas::clearKeyPressed();
	open(newTo, isNowPublic);
}

void ChatTextField::keyPressed(int keyCode)
{
	if (!isShow)
		return;
	tfChat->keyPressed(keyCode);
	right->caption = Main::isPC || tfChat->text.empty() ? mResources::CLOSE : mResources::DELETE;
}

void ChatTextField::close()
{
	empty();
	tfChat->setFocus(false);
	isShow = false;
}

bool ChatTextField::isTypedOnScreen() const
{
	return !Main::isPC && tfChat->isFocused() && host::isScreenKeyboardOpen();
}

void ChatTextField::update()
{
	if (isTypedOnScreen())
		tfChat->update();
	else if (!Main::isPC)
		tfChat->setFocus(false);
	if (!isShow)
		return;
	if (Main::isPC) {
		tfChat->update();
		tfChat->setFocus(true);
	}
	if (tfChat->justReturnFromTextBox) {
		tfChat->justReturnFromTextBox = false;
		parentScreen->onChatFromMe(tfChat->text, to);
		empty();
	}
}

void ChatTextField::paint(mGraphics& g)
{
	g.setClip(0, -200, GameCanvas::w, GameCanvas::h + 200);
	if (isShow || isTypedOnScreen())
		tfChat->paint(g);
}

/** False when the last line was said just before: the text stays where it is. */
bool ChatTextField::send()
{
	const std::int64_t now = mSystem::currentTimeMillis();
	const auto receiver = parentScreen.get();
	if (!receiver || now - lastChatTime < pauseBetweenLines)
		return false;
	lastChatTime = now;
	receiver->onChatFromMe(tfChat->text, to);
	empty();
	return true;
}

void ChatTextField::perform(int idAction, const Parameter&)
{
	switch (idAction) {
	case say: send(); break;
	case sayAndClose:
		if (!send() && parentScreen.get())
			break;
		tfChat->setFocus(false);
		if (isPublic)
			right->performAction();
		break;
	case erase:
		if (!Main::isPC)
			tfChat->clear();
		if (!Main::isPC && !tfChat->text.empty())
			break;
		close();
		if (const auto receiver = parentScreen.get())
			receiver->onCancelChat();
		break;
	}
}

} // namespace vestarn
