#pragma once

#include <string>

#include "front/LoginScr.h"
#include "shell/Canvas.h"
#include "support/Player.h"

/** What a player types to go on with another account, or with the same under a name of its own. */
namespace vestarn {

/** On the start page; then "Chơi tiếp" plays with it. A guest who may be lost is given up. */
inline void typesAccount(Player& lan, const std::string& user, const std::string& password)
{
	lan.clicks("Đổi tài khoản").waits();
	if (lan.reads("chưa được xác thực"))
		lan.clicks("Tiếp tục").waits();
	lan.types(user).presses(host::keyTab).types(password).clicks("OK").waits();
}

/** Whoever plays as a guest, where the question in the game leads. */
inline void registersGuest(Player& lan, const std::string& user, const std::string& password)
{
	GameCanvas::loginScr->switchToMe(true);
	lan.waits();
	lan.types(user).presses(host::keyTab).types(password).presses(host::keyTab).types(password);
	lan.clicks("OK").clicks("Tiếp tục");
	EXPECT_TRUE(lan.waitsForText("Đăng ký thành công"));
	lan.clicks("OK").waits();
}

} // namespace vestarn
