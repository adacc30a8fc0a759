#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <optional>
#include <string>
#include <string_view>
#include <thread>
#include <utility>

#include "core/Clock.h"
#include "host/Folder.h"
#include "host/Host.h"
#include "host/Settings.h"
#include "shell/Canvas.h"
#include "shell/Main.h"
#include "shell/Steps.h"
#include "shell/mScreen.h"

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
		Clock::stop();
		host::settings().resources.clear(); // those beside the program
	}
	~Player() { ends(); }
	Player(const Player&) = delete;
	Player& operator=(const Player&) = delete;

	/** Settings may be changed, and records written, before. */
	Player& starts()
	{
		host::open(Main::client(), Main::window());
		isOpen_ = true;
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
			Clock::turn(stepLength);
			runs = host::turn();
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

	/** The last picture shows it, whole or as a part of a line. */
	bool reads(std::string_view text) const { return find(text).has_value(); }

	Player& presses(int key)
	{
		host::push({.kind = host::Event::keyDown, .key = key});
		waits();
		host::push({.kind = host::Event::keyUp, .key = key});
		waits();
		return *this;
	}

	Player& types(const std::string& text)
	{
		host::push({.kind = host::Event::text, .typed = text});
		waits();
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

private:
	void push(host::Event::Kind kind, int x, int y)
	{
		host::push({.kind = kind, .x = x * mGraphics::zoomLevel, .y = y * mGraphics::zoomLevel});
	}

	static std::optional<host::ShownText> find(std::string_view text)
	{
		const auto& shown = host::shownTexts();
		const auto found = std::ranges::find_if(shown, [&](const auto& each) {
			return each.text.find(text) != std::string::npos && each.visibleW > 0 && each.visibleH > 0;
		});
		return found == shown.end() ? std::nullopt : std::optional(*found);
	}

	const Folder folder_; // of its own, for records
	bool isOpen_ = false;
};

} // namespace vestarn
