#pragma once

#include <SDL2/SDL_events.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <ctime>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <thread>
#include <utility>

#include "core/Clock.h"
#include "core/Text.h"
#include "host/Device.h"
#include "host/Host.h"
#include "host/Secrets.h"
#include "host/Settings.h"
#include "shell/Canvas.h"
#include "shell/Main.h"
#include "shell/Res.h"
#include "shell/Steps.h"
#include "shell/mScreen.h"
#include "support/Folder.h"
#include "support/PracticeWorld.h"
#include "support/Readable.h"
#include "support/ReferencePicture.h"
#include "support/Soon.h"

namespace vestarn {

/**
 * Somebody who plays the whole client: presses keys, clicks what the screen says, and reads it. There is no
 * display, and time stands still but for the steps that the player asks for.
 */
class Player {
public:
	Player()
	{
		setenv("SDL_VIDEODRIVER", "offscreen", 1);
		setenv("SDL_RENDER_DRIVER", "software", 1);
		setenv("SDL_AUDIODRIVER", "dummy", 1);
		setenv("SDL_NO_SIGNAL_HANDLERS", "1", 1); // whoever ends a test ends all of it, not the client alone
		Clock::stop();
		host::settings().resources.clear(); // those beside the program
		constexpr int nobody = 0;
		if (host::settings().serverPort == host::Settings{}.serverPort) // a game may run there
			host::settings().serverPort = nobody;
	}

	/**
	 * Plays in a world whose clock is turned with the own one: the same things happen in each run, at noon.
	 * Such a player also complains of every picture with a text that can't be read.
	 */
	explicit Player(PracticeWorld& world) : Player()
	{
		world_ = &world;
		setenv("TZ", "UTC", 1);
		tzset();
		constexpr std::int64_t hour = 3'600'000, day = 24 * hour;
		Clock::turn(day + 12 * hour - Clock::steady() % day);
	}

	/** Records stay there for the next run. */
	Player& keepsRecordsIn(const std::filesystem::path& folder)
	{
		host::settings().data = folder;
		return *this;
	}

	/** For worlds that say what nobody could show. */
	Player& takesAnyPicture()
	{
		isStrict_ = false;
		return *this;
	}
	~Player() { ends(); }
	Player(const Player&) = delete;
	Player& operator=(const Player&) = delete;

	/** Settings may be changed, and records written, before. */
	Player& starts()
	{
		if (world_)
			Res::seed(1);
		host::open(Main::client(), Main::window());
		isOpen_ = true;
		waitsForSecrets();
		return *this;
	}

	void ends()
	{
		if (std::exchange(isOpen_, false))
			host::close();
	}

	/** False once the client has ended. */
	bool waits(int steps = 1)
	{
		bool runs = true;
		for (int i = 0; i < steps && runs; i++) {
			if (world_)
				world_->turns(stepLength);
			else
				Clock::turn(stepLength);
			runs = host::turn();
			if (world_)
				world_->goOn();
			if (world_ && runs && isStrict_)
				looks();
		}
		return runs;
	}

	/** Lets the threads of the session work in between. False when it does not come about in ten seconds. */
	template <class Condition>
	bool waitsFor(Condition condition)
	{
		using namespace std::chrono_literals;
		const auto end = std::chrono::steady_clock::now() + 10s;
		while (std::chrono::steady_clock::now() < end) {
			if (condition())
				return true;
			waits();
			std::this_thread::sleep_for(1ms);
		}
		return condition();
	}

	bool waitsForText(std::string_view text)
	{
		return waitsFor([&] { return reads(text); });
	}

	/** The last picture is the one kept under the name. */
	void sees(const std::string& picture) const { ReferencePicture(picture).compare(); }

	/** The last picture shows it, whole or as a part of a line. */
	bool reads(std::string_view text) const { return find(text).has_value(); }

	/** Where it reads it. */
	static std::optional<host::ShownText> find(std::string_view text)
	{
		const auto& shown = host::shownTexts();
		const auto found = std::ranges::find_if(shown, [&](const auto& each) {
			return each.text.find(text) != std::string::npos && each.visibleW > 0 && each.visibleH > 0;
		});
		return found == shown.end() ? std::nullopt : std::optional(*found);
	}

	Player& presses(int key)
	{
		host::push({.kind = host::Event::keyDown, .key = key});
		waits();
		host::push({.kind = host::Event::keyUp, .key = key});
		waits();
		return *this;
	}

	/** For so many steps. */
	Player& holds(int key, int steps)
	{
		host::push({.kind = host::Event::keyDown, .key = key});
		waits(steps);
		host::push({.kind = host::Event::keyUp, .key = key});
		waits();
		return *this;
	}

	/** Until the screen shows the text; false when it has not after a minute. */
	bool holdsUntil(int key, std::string_view text)
	{
		host::push({.kind = host::Event::keyDown, .key = key});
		for (int steps = 60'000 / stepLength; steps > 0 && !reads(text); steps--)
			waits();
		host::push({.kind = host::Event::keyUp, .key = key});
		waits();
		return reads(text);
	}

	Player& types(const std::string& text)
	{
		host::push({.kind = host::Event::text, .typed = text});
		waits();
		return *this;
	}

	/** On a phone the field's own keyboard comes up for it. */
	Player& writes(std::string_view field, const std::string& text)
	{
		clicks(field).types(text);
		return host::isPC() ? *this : presses(host::keyReturn);
	}

	/** From the first picture into the world, as a guest with a new character. */
	Player& entersAs(const std::string& name)
	{
		starts().waits(8);
		clicks("Chơi mới").waits(20);
		writes("Tên nhân vật", name).clicks("Tạo mới").waits(5);
		clicks(name).waits(20);
		return *this;
	}

	/** Logical pixels, as the screens use them. */
	Player& touches(int x, int y)
	{
		push(host::Event::pointerDown, x, y);
		waits();
		return *this;
	}
	Player& drags(int x, int y)
	{
		push(host::Event::pointerHeld, x, y);
		waits();
		return *this;
	}
	Player& lets_go(int x, int y)
	{
		push(host::Event::pointerUp, x, y);
		waits();
		return *this;
	}
	Player& clicks(int x, int y) { return touches(x, y).lets_go(x, y); }

	/** So quickly that no step sees the finger. */
	Player& taps(int x, int y)
	{
		push(host::Event::pointerDown, x, y);
		push(host::Event::pointerUp, x, y);
		waits();
		return *this;
	}

	/** One of several fingers, as the system tells of it, for the next step. Logical pixels as well. */
	Player& finger(int which, SDL_EventType kind, int x, int y)
	{
		const auto share = [](int place, int size) {
			return (static_cast<float>(place * mGraphics::zoomLevel) + 0.5f) / static_cast<float>(size);
		};
		SDL_Event event{};
		event.type = kind;
		event.tfinger.windowID = 1;
		event.tfinger.fingerId = which;
		event.tfinger.x = share(x, ScaleGUI::WIDTH);
		event.tfinger.y = share(y, ScaleGUI::HEIGHT);
		SDL_PushEvent(&event);
		return *this;
	}

	/** What the screen says there. */
	Player& clicks(std::string_view text)
	{
		const auto place = find(text);
		if (!place) {
			ADD_FAILURE() << "the screen does not show: " << text;
			return *this;
		}
		return clicks((place->x + place->w / 2) / mGraphics::zoomLevel,
					  (place->y + place->h / 2) / mGraphics::zoomLevel);
	}

	/** As people do who are used to files. */
	Player& doubleClicks(std::string_view text)
	{
		const auto place = find(text);
		clicks(text).waits(2);
		if (place)
			clicks((place->x + place->w / 2) / mGraphics::zoomLevel,
				   (place->y + place->h / 2) / mGraphics::zoomLevel);
		return *this;
	}

private:
	/** What slides by may leave the screen: a fault stands still. Each is told once, with its picture. */
	void looks()
	{
		auto faults = Readable(ScaleGUI::WIDTH, ScaleGUI::HEIGHT).faults(host::shownTexts());
		for (const auto& fault : faults) {
			if (!lastFaults_.contains(fault) || !told_.insert(fault).second)
				continue;
			const auto* const test = testing::UnitTest::GetInstance()->current_test_info();
			const auto picture = text(test ? test->name() : "picture", "-unreadable-", told_.size(), ".png");
			host::savePicture(picture);
			ADD_FAILURE() << fault << ", see " << picture;
		}
		lastFaults_ = {faults.begin(), faults.end()};
	}

	/** A thread reads whether there was a guest, while steps take no time. A key ring may stay silent. */
	static void waitsForSecrets()
	{
		const char* const keyRing = std::getenv("VESTARN_KEY_RING");
		if (keyRing && std::string_view(keyRing) == "off")
			soon([] { return host::secrets::isRead("account"); });
	}

	void push(host::Event::Kind kind, int x, int y)
	{
		host::push({.kind = kind, .x = x * mGraphics::zoomLevel, .y = y * mGraphics::zoomLevel});
	}

	const Folder folder_; // of its own, for records
	PracticeWorld* world_ = nullptr;
	std::set<std::string> lastFaults_, told_;
	bool isStrict_ = true;
	bool isOpen_ = false;
};

} // namespace vestarn
