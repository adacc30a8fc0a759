/*
 * Connects the host to the game. The host asks window() for the size and client() for the one
 * Game, then calls start(), step(), input(), paint() and quit() on it. Input goes to GameCanvas,
 * which acts on it in the next step; server messages are taken after an input and before a
 * picture, out of one allowance of time that paint() renews.
 */
#include "shell/Main.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "autoplay/Code.h"
#include "autoplay/Settings.h"
#include "core/Clock.h"
#include "core/Guard.h"
#include "core/Script.h"
#include "data/RMS.h"
#include "data/mResources.h"
#include "front/SelectServerScr.h"
#include "front/TField.h"
#include "gamescreen/Glide.h"
#include "gamescreen/Info.h"
#include "host/Device.h"
#include "host/OwnFiles.h"
#include "host/Settings.h"
#include "host/Store.h"
#include "net/Session.h"
#include "shell/Canvas.h"
#include "shell/GameMidlet.h"
#include "shell/InFront.h"
#include "shell/Input.h"
#include "shell/Sound.h"
#include "shell/SplashScr.h"
#include "shell/Steps.h"
#include "world/MiniMap.h"
#include "world/TileMap.h"

namespace vestarn {

namespace {

/** What a phone's picture is drawn at: its screen, made smaller until it fits 1280 × 720. */
host::ScreenSize phoneSize()
{
	// The longer side becomes the width, however the phone is held. A screen of 1080 × 2400 has
	// the scales 0.533 and 0.667; the smaller one gives 1280 × 576. The 1.0 keeps small screens
	// from being enlarged.
	const auto [shorter, longer] =
		std::minmax({static_cast<float>(host::physicalWidth()), static_cast<float>(host::physicalHeight())});
	const float scale = std::min({1280 / longer, 720 / shorter, 1.0f});
	return {static_cast<int>(std::nearbyint(longer * scale)),
			static_cast<int>(std::nearbyint(shorter * scale))};
}

/** On a PC the player chooses between two windows. */
host::ScreenSize pictureSize()
{
	// Both window() and setLogicalSize() ask here, so the window and the logical size agree.
	// Main::level must be set before, which window() does.
	if (!host::isPC())
		return phoneSize();
	return Main::level == 1 ? host::ScreenSize{480, 320} : host::ScreenSize{1024, 600};
}

void setLogicalSize()
{
	ScaleGUI::initScaleGUI();
	const auto [w, h] = pictureSize();
	ScaleGUI::WIDTH = w;
	ScaleGUI::HEIGHT = h;
}

/** All that exists before the first step. Each line needs what stands above it. */
const struct {
	const char* name;
	void (*make)();
} startUp[] = {
	{"device", [] { Main::IMEI = host::deviceId(); }},
	{"logical size", setLogicalSize},
	{"first values of the canvas", GameCanvas::initialise},
	{"application", GameMidlet::create},
	{"canvas", GameCanvas::create},
	{"auto-play settings", Settings::readAll},
	{"tile tables", MiniMap::loadTileMapArr},
	{"splash screen", [] { SplashScr::gI()->switchToMe(); }},
	{"sound", Sound::init},
};

void checkInput(const host::Event& event)
{
	// Screens reckon in logical units: pixel 301 at zoom 2 is 150.
	const int x = event.x / mGraphics::zoomLevel;
	const int y = event.y / mGraphics::zoomLevel;
	const int code = MyKeyMap::map(event.key);
	switch (event.kind) {
	case host::Event::pointerDown: return GameCanvas::pointerPressed(x, y, event.finger);
	case host::Event::pointerHeld: return GameCanvas::pointerDragged(x, y, event.finger);
	case host::Event::pointerUp: return GameCanvas::pointerReleased(x, y, event.finger);
	case host::Event::pointersLost: return GameCanvas::pointersLost();
	case host::Event::keyDown:
		if (code != 0)
			GameCanvas::keyPressed(code);
		return;
	case host::Event::keyUp:
		if (code != 0)
			GameCanvas::keyReleased(code);
		return;
	case host::Event::text: return GameCanvas::textTyped(event.typed);
	// Adds up, since several turns of the wheel may come before step() sets it back to 0.
	case host::Event::wheel: GameCanvas::wheel += event.y; return;
	}
}

constexpr std::int64_t shareOfMessages = 100; // milliseconds of each turn, whatever the player does in it
std::int64_t timeForMessages = shareOfMessages;

/** What has come from the server is handled between the steps, never inside one. */
void takeMessages()
{
	const std::int64_t begin = Clock::steady();
	guard("messages", [] { Session_ME::update(timeForMessages); });
	// Inputs that spend 30 and 50 milliseconds leave 20 for the call in paint(). A slow message
	// can push the rest below 0.
	timeForMessages -= Clock::steady() - begin;
}

// A state that the player must hear of. The count of steps runs while it lasts, and isTold keeps
// the notice from coming twice; both start again when it has passed.
struct Trouble {
	bool (*isThere)();
	const std::string& (*notice)();
	bool (*mayPass)(); // by itself, in a moment
	void (*tellEnd)();
	int steps = 0;
	bool isTold = false;
};

constexpr auto never = [] { return false; };
constexpr auto always = [] { return true; };

const std::string& whyRecordsWait()
{
	// A lock is looked for first. Without one, a folder that takes files leaves the disk to blame,
	// else the folder itself is.
	if (host::store::isLocked())
		return mResources::RECORDS_LOCKED;
	return host::takesFiles(host::dataFolder()) ? mResources::DISK_REFUSES : mResources::FOLDER_REFUSES;
}

Trouble troubles[] = {
	{host::store::wasDamaged, []() -> const std::string& { return mResources::RECORDS_DAMAGED; }, never,
	 [] {}},
	{SelectServerScr::isGuestAtRisk, []() -> const std::string& { return mResources::GUEST_AT_RISK; }, always,
	 [] {}},
	{[] { return !host::store::isKept(); }, whyRecordsWait, host::store::isLocked,
	 [] { InfoMe::addInfo(mResources::RECORDS_WRITTEN); }},
};

/** Each once for as long as it lasts, as soon as the player reads nothing else. */
void tellOfRecords()
{
	constexpr int aMoment = 2000 / stepLength;
	// Bound by reference, so that the count and the mark outlive this step.
	for (auto& [isThere, notice, mayPass, tellEnd, steps, isTold] : troubles) {
		if (!isThere()) {
			steps = 0;
			// The end is told only to a player who has heard of the beginning.
			if (std::exchange(isTold, false))
				tellEnd();
			continue;
		}
		steps++;
		// Asked anew for each trouble: once the dialog of one notice is in front, the next waits
		// until it is closed.
		const bool isBusy =
			InFront::top() == InFront::dialog || GameCanvas::currentScreen == SplashScr::instance;
		// What may pass by itself is told after about 2 seconds; with steps of 20 milliseconds
		// that is the 101st. If mayPass() turns false earlier, the notice comes at once.
		if (!isTold && !isBusy && (steps > aMoment || !mayPass())) {
			isTold = true;
			GameCanvas::startOKDlg(notice());
		}
	}
}

class Game : public host::Client {
public:
	void start() override
	{
		if (Main::started)
			return;
		// Set before the rows run, so that a second call does nothing even if one of them fails.
		Main::started = true;
		for (const auto& [name, make] : startUp)
			guard(name, make);
	}

	void step() override
	{
		GameCanvas::update();
		// After the update, so that screens can read the notches, and those nobody took do not
		// move a list later.
		GameCanvas::wheel = 0;
		guard("records", Main::doClearRMS);
		guard("notices", tellOfRecords);
		Script::step();
		Main::updateCount++;
		guard("keyboard of the field", TField::switchKeyboard);
		guard("auto-play", Code::update);
	}

	void input(const host::Event& event) override
	{
		guard("input", [&] { checkInput(event); });
		takeMessages();
	}

	void paint(double sinceStep) override
	{
		Glide::shown = sinceStep;
		// Before the drawing, so that the picture already shows what the messages changed.
		takeMessages();
		timeForMessages = shareOfMessages;
		GameCanvas::paint(Main::g);
		Main::g.reset();
	}

	void quit() override
	{
		Code::task = nullptr;
		Log::warning("APP QUIT");
		GameCanvas::bRun = false;
		guard("close the session", [] { Session_ME::gI().close(); });
		guard("stop the auto-play", Code::suspend);
		Script::quit();
	}
};

} // namespace

namespace Main {

host::Window window()
{
	const bool isPhone = !host::isPC();
	// Comes before pictureSize(), which reads it. On a phone it is 0 and the record is not read.
	level = !isPhone && RMS::loadRMSInt("levelScreenKN") == 1; // the player has chosen the small window
	const auto [w, h] = pictureSize();
	return {.title = "vestarn", .w = w, .h = h, .isFullScreen = isPhone, .stepLength = stepLength};
}

host::Client& client()
{
	// Made at the first call and kept until the program ends; callers share it and do not own it.
	static Game game;
	return game;
}

void exit()
{
	if (host::isPC())
		host::askToQuit();
}

// Clears the records and pictures of a PC when the zoom differs from the one noted at the last
// run. It is called in every step and waits until the store can be read; from then on it returns
// at once.
void doClearRMS()
{
	static bool isDone = false;
	if (isDone || !host::isPC() || !host::store::isReadable())
		return;
	isDone = true;
	if (RMS::loadRMSInt("lastZoomlevel") == mGraphics::zoomLevel)
		return;
	RMS::clearRMS();
	RMS::clearPictures();
	// Written last, or the clearing could take it away and the next start would clear again.
	RMS::saveRMSInt("lastZoomlevel", mGraphics::zoomLevel);
}

} // namespace Main
} // namespace vestarn
