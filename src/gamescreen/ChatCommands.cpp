#include <cstdlib>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Code.h"
#include "autoplay/travel/Movement.h"
#include "chars/Char.h"
#include "core/Numbers.h"
#include "core/Script.h"
#include "core/Text.h"
#include "data/mResources.h"
#include "front/ChatManager.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "host/Device.h"
#include "net/Service.h"
#include "panels/ChatPanel.h"
#include "panels/PanelLists.h"
#include "shell/Canvas.h"

/** What the player types into the chat line: a few commands, else words for one of the channels. */
namespace vestarn::GameScr {

namespace {

/** Until the own character falls, or the login ends. */
void strikeMyself()
{
	static Weak<Script> running;
	constexpr int pause = 1000;
	if (running)
		return;
	running = Script::start("strike myself", [](Script& script) {
		while (Char::getMyChar()->cHP > 0) {
			Service::gI().sendPlayerAttack({}, AdvancedAuto::allowedTargets({Char::getMyChar()}), -1);
			script.sleep(pause);
		}
	});
}

/** To the one with that number among those who are here. */
void goToNumber(const std::string& number)
{
	constexpr int nearEnough = 22;
	const Ref<Char> other = vCharInMap.elementAt(numberIn(number).value_or(-1));
	if (!other)
		return;
	Code::say("Goto: " + other->cName);
	Char& me = *Char::getMyChar();
	if (std::abs(me.cx - other->cx) <= nearEnough && std::abs(me.cy - other->cy) <= nearEnough)
		return;
	Travel::moveAtOnce(other->cx, other->cy);
	me.charFocus = other;
}

/** True when the line says nothing to others. */
bool runCommand(std::string line)
{
	const std::string goTo = "gt ";
	if (line.find("killme") != std::string::npos) {
		Code::say("Đánh bản thân");
		strikeMyself();
		return true;
	}
	if (line.find(goTo) == std::string::npos)
		return false;
	for (std::size_t at; (at = line.find(goTo)) != std::string::npos;)
		line.erase(at, goTo.size());
	goToNumber(line);
	return true;
}

void tellInBook(const std::string& notice) { ChatManager::gI().getCurrentChatTab()->addInfo(notice); }

void say(const std::string& line, const std::string& to)
{
	Service& service = Service::gI();
	const std::string& myName = Char::getMyChar()->cName;
	if (to == mResources::PUBLICCHAT[0]) {
		if (!Code::runCommand(line))
			service.chat(line);
	} else if (to == mResources::PARTYCHAT[0]) {
		vParty.isEmpty() ? tellInBook(mResources::NOT_IN_PARTY) : service.chatParty(line);
	} else if (to == mResources::GLOBALCHAT[0]) {
		service.chatGlobal(line);
	} else if (to == mResources::CLANCHAT[0]) {
		Char::getMyChar()->cClanName.empty() ? tellInBook(mResources::NOT_IN_CLAN) : service.chatClan(line);
	} else {
		ChatManager::gI().addChat(to, myName, line);
		service.chatPrivate(to, line);
	}
}

} // namespace

void Screen::onChatFromMe(const std::string& text, const std::string& to)
{
	const bool isMine = runCommand(text);
	if (text == "angiaodien")
		hideInterface = !hideInterface;
	const bool isOnKeypad = Panels::find<ChatPanel>() && !GameCanvas::isTouch;
	if (!host::isPC() && !isOnKeypad)
		ChatTextField::gI().isShow = false;
	if (!isMine && !text.empty())
		say(text, to);
}

/** On a phone the chat book closes with the line. */
void Screen::onCancelChat()
{
	const Ref<ChatPanel> book = Panels::find<ChatPanel>();
	if (book && !host::isPC())
		book->close();
}

} // namespace vestarn::GameScr
