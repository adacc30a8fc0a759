/*
 * Keeps this client in touch with others on the machine: it tells them regularly how it is, and
 * carries out the orders they have left for it. Each update also sees to reconnecting, remembers
 * the character's name and advises once about lost connections. Orders are short texts, a name and
 * perhaps a number behind a bar, which `sendCommand` leaves in the folder and `executeCommand`
 * looks up in the table.
 */
#include "autoplay/managers/MultiClientAutomation.h"

#include <algorithm>

#include "autoplay/Code.h"
#include "autoplay/Lists.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/managers/ClientFolder.h"
#include "autoplay/managers/Reconnect.h"
#include "chars/Char.h"
#include "chars/CharItems.h"
#include "core/Clock.h"
#include "core/Guard.h"
#include "core/Time.h"
#include "front/SelectServerScr.h"
#include "host/Device.h"
#include "net/Session.h"
#include "shell/Canvas.h"
#include "world/TileMap.h"

namespace vestarn::MultiClientAutomation {

namespace {

// At 0 the next turn is due at once.
std::int64_t lastHeartbeatAt = 0, lastCommandAt = 0;
bool isAnnounced = false, wasLoggedIn = false;

using Clock::takeTurn;

/** None until it has entered the world, also on the way back there. */
Ref<Char> playedCharacter()
{
	const Ref<Char> me = Char::myChar;
	return me && me->charID > 0 && !me->cName.empty() ? me : nullptr;
}

void writeHeartbeat()
{
	const Ref<Char> me = playedCharacter();
	// Until a character is in the world, the remembered name stands in for it, with level and xu
	// at 0. The account is told only while logged in.
	ClientFolder::tell({.pid = currentPid(),
						.character = me ? me->cName : lastCharacterName.get(),
						.account = Session_ME::isLoggedIn ? SelectServerScr::uname : "",
						.mapId = TileMap::mapID,
						.zoneId = TileMap::zoneID,
						.level = me ? me->clevel : 0,
						.xu = me ? me->items->xu : 0,
						.heartbeat = Clock::wall()});
}

void rememberCharacter()
{
	const Ref<Char> me = playedCharacter();
	// The setting is written only when the name has changed, not on each update.
	if (me && me->cName != lastCharacterName.get())
		lastCharacterName = me->cName;
}

struct Advice {
	std::int64_t since = 0;
};
During<Advice> advice{thisLogin};

/** Who starts a task may go to bed, and a lost line would end the night. */
void adviseOnce()
{
	if (!Code::task || autoReconnect || isToldOfReconnect)
		return;
	// Set before the advice is shown, so it comes once; `since` starts the time in which
	// `reconnectAdvice` returns it.
	isToldOfReconnect = true;
	advice.since = Clock::steady();
}

// Names must be in upper case, as `executeCommand` turns orders into it. An order without a number
// passes 0, so PICK or VXMM alone switches off.
const struct {
	std::string_view name;
	void (*run)(int argument);
} commands[] = {
	{"TS", [](int kind) { Code::massacre(kind, -1); }},
	{"STOP", [](int) { Code::stopAll(); }},
	{"MAP", Code::goToMap},
	{"PICK", [](int isOn) { GameScr::picksFromAfar = isOn == 1; }},
	{"VXMM", [](int isOn) { vxmmEnabled = isOn == 1; }},
};

} // namespace

void update()
{
	constexpr int betweenHeartbeats = 2'000, betweenOrders = 400;
	Reconnect::update();
	rememberCharacter();
	adviseOnce();
	// Runs once, and before the first heartbeat, because it also removes files under this client's
	// own number.
	if (!std::exchange(isAnnounced, true))
		ClientFolder::clearUp();
	// `exchange` hands back the state of the last update, so the two differ only right after a
	// login or a loss.
	if (std::exchange(wasLoggedIn, Session_ME::isLoggedIn) != Session_ME::isLoggedIn)
		lastHeartbeatAt = 0; // the others know at once
	if (takeTurn(lastHeartbeatAt, betweenHeartbeats))
		writeHeartbeat();
	// All waiting orders are taken at once and run one by one in the order they were left.
	if (takeTurn(lastCommandAt, betweenOrders))
		for (const std::string& order : ClientFolder::takeOrders(currentPid()))
			guard("order of another client", [&] { executeCommand(order); });
}

std::string reconnectAdvice()
{
	constexpr std::int64_t toRead = 30'000;
	// Empty once 30 seconds have passed, or as soon as reconnecting is switched on.
	if (autoReconnect || Clock::steady() - advice.since >= toRead)
		return "";
	return text("mất kết nối là dừng, trừ khi bật: MenuAuto > ", host::isPC() ? "Cửa sổ khác & Bot" : "Bot",
				" > Tự kết nối lại");
}

int currentPid()
{
	static const int pid = host::processId();
	return pid;
}

std::vector<RemoteClientInfo> listClients() { return ClientFolder::all(); }

void sendCommand(int targetPid, const std::string& command)
{
	// 0 means every client with a fresh heartbeat, this one included, as its own state file is
	// among them.
	if (targetPid != 0)
		return ClientFolder::leaveOrder(targetPid, command);
	for (const RemoteClientInfo& client : listClients())
		ClientFolder::leaveOrder(client.pid, command);
}

void executeCommand(const std::string& command)
{
	constexpr int longestName = 20;
	// An order map|72 gives the name MAP and the argument 72; without a bar the whole text is the
	// name.
	const std::size_t bar = command.find('|');
	const std::string name = upperCase(trim(command.substr(0, bar)));
	if (name.empty())
		return;
	const int argument = bar == std::string::npos ? 0 : numberIn(command.substr(bar + 1)).value_or(0);
	const auto known = std::ranges::find(commands, name, [](const auto& each) { return each.name; });
	if (known != std::end(commands))
		known->run(argument);
	// An unknown name runs nothing but is still shown, cut to 20 letters.
	if (Char::myChar)
		Code::say("Lệnh điều phối: " + lettersOf(name, 0, longestName));
}

void launchClone()
{
	// An empty reason means that the start went well.
	if (const std::string reason = host::startAnotherClient(); !reason.empty())
		GameCanvas::startOKDlg("Không mở được client mới: " + reason);
}

// Goes round, so `takesItems` has to be the highest mode.
void nextStorageMode() { storageMode = (storageMode + 1) % (takesItems + 1); }

const char* storageName()
{
	// Indexed by the mode, in the same order.
	constexpr const char* names[] = {"Tắt", "Cất theo ID", "Lấy theo ID"};
	return names[storageMode];
}

} // namespace vestarn::MultiClientAutomation
