/*
 * Runs the one chat line: it opens for a named recipient, lets a text field collect the letters
 * and hands finished lines to a weakly held receiver. Typing with keys sets isShow, the keyboard
 * on the screen sets isOnScreen_, and the code here never leaves both set. The ways of starting a
 * chat meet in open(). Text leaves through say(), the field's own done action, or through send(),
 * which the keys use; both stamp lastChatTime, but only send() checks it.
 */
#include "front/ChatTextField.h"

#include <utility>

#include "core/Clock.h"
#include "core/Text.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/TField.h"
#include "host/Device.h"
#include "shell/Canvas.h"
#include "shell/InFront.h"
#include "shell/Input.h"
#include "shell/Main.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"
#include "shell/mScreen.h"

namespace vestarn {

namespace {

constexpr int mostLetters = 40;
constexpr int pauseBetweenLines = 1000;
constexpr int aboveKeyboard = 96; // of a phone: it covers the lower half
constexpr int aboveSoftKeys = 35;

bool isBehindDialog() { return InFront::top() == InFront::dialog; }

} // namespace

ChatTextField& ChatTextField::gI()
{
	if (!instance)
		instance = make<ChatTextField>();
	return *instance;
}

void ChatTextField::created()
{
	tfChat = make<TField>(16, 0, GameCanvas::w - 32, mScreen::ITEM_HEIGHT + 2);
	tfChat->setMaxTextLenght(mostLetters);
	tfChat->name = "chat";
	tfChat->cmdDoneAction = make<Command>("", this, &ChatTextField::say);
	cmdFireChat = make<Command>(mResources::CHAT, this, &ChatTextField::sendAndClose);
}

/** Not over a dialog. What was put aside goes on, for the same receiver. */
void ChatTextField::open(const std::string& newTo, bool endsThen)
{
	// Drops both flags first, so that opening starts from the same state each time. The text
	// survives this and is emptied only when the recipient differs.
	putAside();
	if (std::exchange(to, newTo) != newTo)
		tfChat->setText("");
	endsWhenSent = endsThen;
	tfChat->title_Null = to;
	tfChat->y = GameCanvas::h - tfChat->height - aboveSoftKeys;
	isShow = !isBehindDialog();
	GameCanvas::forgetPresses();
	tfChat->setFocus(isShow);
}

void ChatTextField::startChat(const Weak<IChatable>& receiver, const std::string& newTo)
{
	parentScreen = receiver;
	open(newTo, false);
	// Under a dialog open() has left isShow false, and the keyboard must stay away. Otherwise a
	// phone trades isShow for isOnScreen_, after which keyPressed() ignores key codes.
	if (!isShow || host::isPC())
		return;
	isShow = false;
	isOnScreen_ = true;
	tfChat->y = aboveKeyboard;
	tfChat->setFocusWithKb(true);
}

void ChatTextField::startChat(int, const Weak<IChatable>& receiver, const std::string& newTo)
{
	parentScreen = receiver;
	open(newTo, false);
}

void ChatTextField::startChatPC(const Weak<IChatable>&, const std::string& newTo, bool endsThen)
{
	GameCanvas::clearKeyHold();
	open(newTo, endsThen);
}

void ChatTextField::keyPressed(int keyCode)
{
	if (isShow)
		tfChat->keyPressed(keyCode);
}

void ChatTextField::putAside()
{
	isShow = isOnScreen_ = false;
	tfChat->setFocusWithKb(false);
}

void ChatTextField::close()
{
	putAside();
	tfChat->setText("");
}

void ChatTextField::update()
{
	if (isBehindDialog())
		return tfChat->setFocus(false);
	// A dialog makes update() return before this line, so lastStep_ grows stale: last step 50,
	// next step 80 gives 30, a rest. Steps in a row give 1.
	const bool hasRested = Main::updateCount - std::exchange(lastStep_, Main::updateCount) > 1;
	if (isOnScreen_)
		return updateOnScreen(hasRested);
	if (!isShow)
		return;
	tfChat->update();
	tfChat->setFocus(true);
}

/** The line goes with the keyboard: a tap beside it closes both. */
void ChatTextField::updateOnScreen(bool hasRested)
{
	tfChat->update();
	// The field's update may have run say() and closed the line, so the flag is read again. A
	// keyboard missing after a rest is brought back; one that vanishes between steps in a row puts
	// the line aside.
	if (!isOnScreen_ || tfChat->hasKeyboard())
		return;
	if (hasRested)
		tfChat->setFocusWithKb(true);
	else
		putAside();
}

void ChatTextField::paint(mGraphics& g)
{
	// Set even when nothing is painted below. A height of h + 200 from -200 ends at the lower edge
	// of the screen.
	g.setClip(0, -200, GameCanvas::w, GameCanvas::h + 200);
	if ((!isShow && !isOnScreen_) || isBehindDialog())
		return;
	tfChat->paint(g);
	paintRoom(g);
}

/** How many letters there are, towards the end of the line: behind it nothing is taken any more. */
void ChatTextField::paintRoom(mGraphics& g) const
{
	constexpr int soon = 10, height = 13;
	const int written = letterCount(tfChat->text), most = tfChat->getMaxTextLength();
	// With room for 40 letters nothing shows up to 29, white figures from 30 to 39, red ones at
	// 40.
	if (written < most - soon)
		return;
	const auto& font = written < most ? mFont::tahoma_7_white : mFont::tahoma_7_red;
	const std::string count = text(written, "/", most);
	const int width = font->getWidth(count) + 6, right = tfChat->x + tfChat->width;
	g.setColor(0x000001, 0.8f);
	g.fillRect(right - width, tfChat->y - height, width, height);
	font->drawString(g, count, right - 3, tfChat->y - height, mFont::RIGHT);
}

SoftKeys ChatTextField::softKeys()
{
	const int y = GameCanvas::h - mScreen::cmdH;
	const bool erases = !host::isPC() && !tfChat->text.empty();
	SoftKeys keys{.center = cmdFireChat,
				  .right = erases ? make<Command>(mResources::DELETE, this, &ChatTextField::erase)
								  : make<Command>(mResources::CLOSE, this, &ChatTextField::cancel)};
	keys.right->setpos(GameCanvas::w - 72, y - 2);
	if (!host::isPC()) {
		keys.left = make<Command>(mResources::CHAT, this, &ChatTextField::send);
		keys.left->setpos(1, y + 1);
	}
	return keys;
}

void ChatTextField::say()
{
	// Copied because close() empties the field. Closing comes before the call, so a receiver that
	// opens the line again is not undone.
	const std::string said = tfChat->text;
	lastChatTime = Clock::steady();
	close();
	if (const auto receiver = parentScreen.get())
		receiver->onChatFromMe(said, to);
}

/** False when the last line was said just before: the text stays where it is. */
bool ChatTextField::send()
{
	const std::int64_t now = Clock::steady();
	const auto receiver = parentScreen.get();
	// After a line at 5000 a try at 5600 is refused, one at 6000 goes through. A receiver that is
	// gone also gives false.
	if (!receiver || now - lastChatTime < pauseBetweenLines)
		return false;
	lastChatTime = now;
	receiver->onChatFromMe(tfChat->text, to);
	tfChat->setText("");
	return true;
}

void ChatTextField::sendAndClose()
{
	// Without a receiver nothing can be sent, yet a line that ends when sent still closes; a line
	// refused for haste stays open.
	if ((send() || !parentScreen) && endsWhenSent)
		cancel();
}

void ChatTextField::erase()
{
	tfChat->clear();
	if (tfChat->text.empty())
		cancel();
}

void ChatTextField::cancel()
{
	close();
	if (const auto receiver = parentScreen.get())
		receiver->onCancelChat();
}

} // namespace vestarn
