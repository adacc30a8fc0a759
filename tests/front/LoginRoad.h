#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "front/LoginScr.h"
#include "front/SelectServerScr.h"
#include "practice/World.h"
#include "support/Accounts.h"
#include "support/EarlierRun.h"

namespace vestarn {

inline constexpr const char* password = "Sesam4711";

struct LoginRoad : testing::Test {
	LoginRoad()
	{
		world.start();
		host::settings().serverPort = world.port();
	}

	/** All runs share the folder for records. */
	void opens(Player& lan) const
	{
		host::settings().data = home.path / "data";
		lan.starts().waits(8);
	}

	/** The world hears it, but can't be asked, only told something `meanwhile`. */
	template <class Play>
	void earlierRun(
		Play play, const std::function<void()>& meanwhile = [] {})
	{
		world.stop();
		const auto run = [&] {
			Player lan;
			opens(lan);
			play(lan);
			lan.ends();
		};
		vestarn::earlierRun(run, [&] {
			world.start();
			meanwhile();
		});
	}

	/** As an earlier client has left it. */
	template <class Write>
	void earlierRecords(Write write)
	{
		earlierRun([&](Player&) { write(); });
	}

	/** Its file, in any of the ways in which it may have been written. */
	std::vector<std::string> filesThatHold(const std::string& secret) const
	{
		std::string hexadecimal;
		for (const unsigned char letter : secret)
			for (const int digit : {letter >> 4, letter & 15})
				hexadecimal += "0123456789ABCDEF"[digit];
		std::vector<std::string> found;
		for (const auto& entry : std::filesystem::recursive_directory_iterator(home.path)) {
			if (!entry.is_regular_file())
				continue;
			const std::string name = std::filesystem::relative(entry.path(), home.path);
			const std::string content = home.read(name);
			if (content.find(secret) != std::string::npos || content.find(hexadecimal) != std::string::npos)
				found.push_back(name);
		}
		return found;
	}

	void registers(Player& lan, const std::string& user)
	{
		lan.clicks("Đổi tài khoản");
		GameCanvas::loginScr->actRegister();
		lan.waits();
		lan.types(user).presses(host::keyTab).types(password).presses(host::keyTab).types(password);
		lan.presses(host::keyTab).types("lan@example.org");
		lan.clicks("OK").clicks("Đồng ý");
		EXPECT_TRUE(lan.waitsForText("Đăng ký thành công"));
		lan.clicks("OK").clicks("Hủy");
	}

	static void takesFromFile(Player& lan, const char* file)
	{
		lan.clicks("Tài khoản").waits(20);
		lan.clicks("World").waits(40);
		lan.clicks(file).waits(40);
	}

	practice::World world{{.residents = 0}};
	const Folder home;
};

/** The world has let the player in: there is a character to choose or to create. */
inline bool isIn()
{
	const auto& screen = GameCanvas::currentScreen;
	return screen != GameCanvas::selectsvScr && screen != GameCanvas::loginScr && !GameCanvas::currentDialog;
}

} // namespace vestarn
