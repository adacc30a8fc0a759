#pragma once

#include "shell/mScreen.h"

namespace vestarn {

/** The first screen to play from: the account and the server. */
class SelectServerScr : public mScreen {
public:
	/** Takes the server of the last time, else the first of the player's world. */
	static void loadIP();
	static void loadInfoIp(int index);
	static int loadIndexServer();
	static void saveIndexServer(int index);

	static inline int ipSelect = 0;
};

} // namespace vestarn
