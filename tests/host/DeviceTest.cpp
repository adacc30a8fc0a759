/*
 * Checks what the host offers beyond drawing: opening web pages, an identifier that lasts, and
 * text entry by keys. The page test puts a script of its own in place of xdg-open and reads back
 * what it was given.
 */
#include "host/Device.h"

#include <gtest/gtest.h>

#include "host/Host.h"
#include "support/EarlierRun.h"
#include "support/Folder.h"
#include "support/Soon.h"

namespace vestarn::host {
namespace {

TEST(Device, OnlyWebPagesReachTheBrowserAndAsOneWord)
{
	const Folder folder;
	// Writes each argument followed by a bar, so an address that had been split into words would
	// show more than one.
	const auto opener = folder.write("xdg-open", "#!/bin/sh\nprintf '%s|' \"$@\" >>\"${0%/*}/opened\"\n");
	std::filesystem::permissions(opener, std::filesystem::perms::owner_all);
	setenv("PATH", (folder.path.string() + ":/usr/bin:/bin").c_str(), 1);

	for (const char* address : {"", "file:///etc/passwd", "javascript:alert(1)", "--help", "https:/x",
								"httpx://a", " http://a", "http://a\nb", "http://a\x7F"})
		EXPECT_FALSE(openWebPage(address)) << address;

	const std::string page = "HTTPS://example.org/a b;touch x?c=$(id)&d='\"";
	EXPECT_TRUE(openWebPage(page));
	// The opener runs on its own, so its file may appear only after openWebPage has returned.
	soon([&] { return folder.read("opened").ends_with('|'); });
	EXPECT_EQ(folder.read("opened"), page + "|");

	std::filesystem::remove(opener);
	setenv("PATH", folder.path.c_str(), 1);
	EXPECT_FALSE(openWebPage(page)) << "nothing there that opens pages";
}

TEST(Device, KeepsItsIdentifierOverRestarts)
{
	const Folder folder;
	earlierRun([&] { folder.write("id", deviceId()); });
	EXPECT_EQ(folder.read("id").size(), 32u);
	EXPECT_EQ(deviceId(), folder.read("id"));
}

TEST(Device, KeysTakeThePlaceOfAScreenKeyboard)
{
	const auto press = [](int key) { return feedScreenKeyboard({.kind = Event::keyDown, .key = key}); };
	EXPECT_FALSE(press('a')) << "the game's while no keyboard is open";

	openScreenKeyboard("lá", "Name", KeyboardKind::text);
	EXPECT_TRUE(press(keyBackspace));
	// The key is taken but adds no letter; letters come as text events. So "lá" becomes "l" by the
	// backspace and "lửa" by "ửa".
	EXPECT_TRUE(press('a'));
	EXPECT_TRUE(feedScreenKeyboard({.kind = Event::text, .typed = "ửa"}));
	EXPECT_FALSE(feedScreenKeyboard({.kind = Event::pointerDown}));
	EXPECT_EQ(takeScreenKeyboardText(), std::nullopt);
	EXPECT_TRUE(press(keyReturn));
	EXPECT_FALSE(isScreenKeyboardOpen());
	EXPECT_EQ(takeScreenKeyboardText(), "lửa");
	// A text can be taken once.
	EXPECT_EQ(takeScreenKeyboardText(), std::nullopt);

	openScreenKeyboard("", "Name", KeyboardKind::text);
	// With nothing left to delete the key is still taken, so it does not reach the game.
	EXPECT_TRUE(press(keyBackspace));
	EXPECT_TRUE(press(keyEscape));
	EXPECT_FALSE(isScreenKeyboardOpen());
	EXPECT_EQ(takeScreenKeyboardText(), std::nullopt);
}

} // namespace
} // namespace vestarn::host
