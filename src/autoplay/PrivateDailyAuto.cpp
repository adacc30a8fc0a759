/*
 * The plan lives on the server, and this code keeps the client in step with it. updateRuntime asks
 * at intervals, readPlan takes in each answer, and follow starts or drops the DailyRoute task to
 * match. wantRun is the player's wish, while running also needs the server's consent.
 * pendingAction holds one request that goes before the usual questions, or -1, and character stays
 * 0 until an answer has been accepted.
 */
#include "autoplay/PrivateDailyAuto.h"

#include "autoplay/Auto.h"
#include "autoplay/Code.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/PrivateDailyPanel.h"
#include "autoplay/managers/Managers.h"
#include "autoplay/tasks/DailyRoute.h"
#include "chars/Char.h"
#include "core/Clock.h"
#include "core/Guard.h"
#include "core/Numbers.h"
#include "core/Time.h"
#include "gamescreen/Screen.h"
#include "net/Message.h"
#include "net/Service.h"
#include "net/Session.h"
#include "shell/InFront.h"
#include "shell/ServerLine.h"
#include "world/Mob.h"
#include "world/TileMap.h"

namespace vestarn::PrivateDailyAuto {

const std::string names[groupCount] = {
	"Quà ngày",
	"NV mỗi ngày",
	"Danh vọng",
	"Tà Thú",
	"Luyện cấp / săn quái",
	"Chính tuyến",
	"Hang động",
	"Vượt Ải đơn",
	"Zizudo",
	"Bí Cảnh Ngọc",
	"Raid Vĩ Thú",
	"Akatsuki",
	"Thất thú ải",
	"Boss bản đồ / sự kiện",
	"Map Vĩ Thú theo giờ",
	"Chiến trường",
	"Lôi đài / thi đấu",
	"Hoạt động gia tộc",
	"Sự kiện / câu cá",
	"Hành trình / mùa giải / thành tựu",
};

namespace {

constexpr int version = 7;

std::int64_t lastRequest = 0;
struct Plan {
	bool isInterrupted = false; // by a lost line: the server may still have it
};
During<Plan> plan{thisCharacter};

void ask(int action)
{
	lastRequest = Clock::steady();
	// A good answer sets character and reset clears it, so news is expected only from a server
	// that has answered before.
	const bool hasAnswered = character != 0; // some servers know no such route
	if (hasAnswered && Code::task)
		ServerLine::expectNews(); // a task may wait without a word
	Service::gI().privateAuto(action, queuedSelection, queuedSolo);
}

void dropTask()
{
	// A task of another kind is left alone.
	if (ownsWorker())
		Code::dropTask();
}

/** What only counts once the whole answer has been read. */
struct Answer {
	int action = 0, character = 0;
	bool isRunning = false, showsPanel = false;
	int phase = 0, targetMap = 0, targetMob = 0, npcX = 0, npcY = 0;
	int count = 0, total = 0, remaining = 0;
	std::string status;
};

/** False when it is none that this client understands. */
bool read(myReader& in, Answer& answer)
{
	if (in.readUnsignedByte() != version)
		return false;
	answer.action = in.readUnsignedByte();
	// Values without a use are read all the same, since each read moves on to the next field.
	in.readBool();
	in.readInt();
	answer.character = in.readInt();
	answer.isRunning = in.readBool();
	in.readUnsignedShort();
	answer.showsPanel = in.readBool();
	answer.phase = in.readUnsignedByte();
	answer.targetMap = in.readInt();
	answer.targetMob = in.readInt();
	answer.npcX = in.readShort();
	answer.npcY = in.readShort();
	answer.count = in.readInt();
	answer.total = in.readInt();
	answer.remaining = in.readInt();
	group = in.readUnsignedByte();
	targetZone = in.readShort();
	mobInstance = in.readInt();
	in.readUnsignedByte();
	supported = in.readInt();
	// Checked before the texts: with another number of groups, everything after them would be read
	// from the wrong place.
	if (in.readUnsignedByte() != groupCount)
		return false;
	for (auto& report : reports)
		report = in.readUTF();
	answer.status = in.readUTF();
	activeSelection = in.readInt();
	activeSolo = in.readBool();
	canResume = in.readBool();
	// An answer about another character counts as not understood, and readPlan then resets.
	return Char::myChar && answer.character == Char::myChar->charID;
}

void take(const Answer& answer)
{
	character = answer.character;
	phase = answer.phase;
	targetMap = answer.targetMap;
	targetMob = answer.targetMob;
	npcX = answer.npcX;
	npcY = answer.npcY;
	count = answer.count;
	total = answer.total;
	remaining = answer.remaining;
	status = answer.status;
}

/** After a lost line: as the player left it. */
void goOn(const Answer& answer)
{
	if (!plan.isInterrupted || (!answer.isRunning && !canResume))
		return;
	plan.isInterrupted = false;
	wantRun = true;
	selection = activeSelection;
	allowSoloRaid = activeSolo;
	// The server has stopped the plan but can take it up again, so the next request asks for that.
	if (!answer.isRunning)
		pendingAction = resumePlan;
}

/** The server decides whether there is a plan, the player whether it runs. */
void follow(const Answer& answer)
{
	goOn(answer);
	if (answer.action == resumePlan && answer.isRunning) {
		selection = activeSelection;
		allowSoloRaid = activeSolo;
	}
	// After the player has stopped, a late answer that still says running does not start the route
	// again.
	running = answer.isRunning && wantRun;
	// A mere question about the status ends nothing. Nor does an answer while a request is
	// waiting, as when goOn has just asked to resume.
	if (!answer.isRunning && answer.action != askStatus && pendingAction < 0) {
		dropTask();
		// The wish is cleared as it is read, so the end is told once.
		if (std::exchange(wantRun, false))
			Code::sayEnd("Auto riêng: " + status);
	}
	if (running && !ownsWorker())
		Code::start(make<DailyRoute>());
	if (answer.showsPanel)
		showPanel();
}

/** Its phase is about this place. */
bool isHere() { return TileMap::mapID == targetMap && TileMap::zoneID == targetZone; }

} // namespace

void readPlan(Message& msg)
{
	Answer answer;
	bool isGood = false;
	// If reading breaks off, isGood stays false and the answer is treated like one that is not
	// understood.
	guard("daily route", [&] { isGood = read(msg.reader(), answer); });
	if (!isGood)
		return reset();
	take(answer);
	follow(answer);
}

void reset()
{
	running = wantRun = allowSoloRaid = canResume = false;
	pendingAction = -1;
	character = 0;
	selection = 31;
	closePanel();
	dropTask();
}

void lineIsCut()
{
	// This runs in each step without a line, and the reset below clears wantRun. Only by adding to
	// the old value does the first call's finding last until the line is back.
	plan.isInterrupted |= wantRun;
	reset();
}

void updateRuntime()
{
	constexpr std::int64_t leastPause = 1'200, usualPause = 2'500;
	const Ref<Char> me = Char::myChar;
	if (!Session_ME::connected())
		return lineIsCut();
	// Another character has taken over, so what is known of the plan no longer holds.
	if (!me || (character != 0 && character != me->charID))
		return reset();
	const std::int64_t pause = Clock::steady() - lastRequest;
	// While a request waits for its 1.2 seconds, the usual question is not sent, as it would start
	// the pause afresh.
	if (pendingAction >= 0) {
		if (pause >= leastPause)
			ask(std::exchange(pendingAction, -1));
		return;
	}
	if (pause >= usualPause && me->charID > 0 && GameScr::instance && !InFront::isOpen(InFront::screen))
		ask(wantRun ? askProgress : askStatus);
}

void takeControl()
{
	// Otherwise the next answer could bring back the plan that a lost line had interrupted.
	plan.isInterrupted = false;
	Managers::letGo();
	Code::dropTask();
	GameScr::isFightingByItself = false;
}

void stop(int action)
{
	pendingAction = -1;
	// The wish goes first, so that no answer under way can start the route again. The request
	// itself is sent at once, without the pause that updateRuntime keeps.
	running = wantRun = false;
	dropTask();
	ask(action);
	status = action == pausePlan ? "Đã tạm dừng" : "Đã dừng";
}

void pauseTravel(const std::string& reason)
{
	stop(pausePlan);
	// Set after stop, which writes a status of its own.
	status = reason;
	Code::sayEnd(reason);
}

void otherAutoStarted()
{
	plan.isInterrupted = false;
	if (wantRun || running)
		stop(stopPlan);
}

// running can outlast a change of character until updateRuntime notices, hence the comparison.
bool isRunning() { return running && Char::myChar && Char::myChar->charID == character; }
bool ownsWorker() { return Code::task && Code::task->isDailyRoute(); }

bool allowsZizudoTarget(const Char& target)
{
	// Only the one target that the server has named, and only in the map and zone it named.
	if (!isRunning() || !ownsWorker() || target.charID != mobInstance || !isHere())
		return false;
	// The sign of the id decides which phase and which groups apply; an id of 0 goes with the
	// players.
	return target.charID < 0 ? phase == againstHunter && isOneOf(group, {8, 11})
							 : phase == againstPlayer && isOneOf(group, {15, 16, 17});
}

bool allowsInstanceBoss(const Mob& mob)
{
	return isRunning() && mob.mobId == mobInstance && isOneOf(group, {6, 7, 9, 10, 11, 12, 13, 14, 17});
}

} // namespace vestarn::PrivateDailyAuto
