/*
 * Stands in for a real client: the host's callbacks append words to a diary, and a hook runs after
 * the words for a step or a paint, so a test sees what was called and in which order. The host
 * stays open from construction to destruction, and picture drives it by a turn.
 */
#pragma once

#include <gtest/gtest.h>

#include <cstdlib>
#include <functional>
#include <string>

#include "core/Clock.h"
#include "core/Text.h"
#include "host/Drawing.h"
#include "host/Host.h"
#include "support/Folder.h"

namespace vestarn::host {

/** A client that writes down what the host asks of it and paints what a test wants. Time stands still. */
class ScriptedClient : public Client {
public:
	static constexpr int stepLength = 40;

	ScriptedClient()
	{
		// SDL looks at these variables when it starts, so they must be set before open; no screen
		// is needed then.
		setenv("SDL_VIDEODRIVER", "dummy", 1);
		setenv("SDL_RENDER_DRIVER", "software", 1);
		Clock::stop();
		open(*this, {.title = "test", .w = 100, .h = 60, .isFullScreen = false, .stepLength = stepLength});
	}
	~ScriptedClient() override
	{
		close();
		Clock::run();
	}

	/** The picture that the host has after one more turn. */
	PictureRef picture(std::function<void()> painter)
	{
		// The painter stays in place for later turns, so what it captures must live on.
		onPaint = std::move(painter);
		turn();
		EXPECT_TRUE(savePicture(folder.path / "picture.png"));
		const std::string file = folder.read("picture.png");
		return decodePicture({reinterpret_cast<const std::uint8_t*>(file.data()), file.size()});
	}

	/** What was written since the last time. */
	std::string takeDiary() { return std::exchange(diary_, ""); }

	std::function<void()> onPaint = [] {};
	std::function<void()> onStep = [] {};
	const Folder folder;

private:
	void note(const std::string& what) { diary_ += (diary_.empty() ? "" : " ") + what; }

	void start() override { note("start"); }
	void step() override
	{
		note("step");
		onStep();
	}
	void input(const Event& event) override
	{
		// Indexed by event.kind, so the order must match Event. A first finger's press reads
		// "down:10,20#1"; finger 0 gets no suffix.
		static constexpr const char* kinds[] = {"down",  "held", "up",     "lost",
												"wheel", "key",  "let-go", "text"};
		const bool isPointer = event.kind <= Event::pointersLost;
		const std::string finger = event.finger ? text("#", event.finger) : "";
		const std::string place = text(event.x, ",", event.y, finger);
		const std::string key =
			event.key < keyReturn ? std::string(1, static_cast<char>(event.key)) : text(event.key);
		note(text(kinds[event.kind], ":",
				  isPointer                    ? place
				  : event.kind == Event::wheel ? text(event.y)
				  : event.key                  ? key
											   : event.typed));
	}
	void paint(double) override
	{
		note("paint");
		onPaint();
	}
	void quit() override { note("quit"); }

	std::string diary_;
};

} // namespace vestarn::host
