#include "front/SelectServerScr.h"

#include "data/RMS.h"
#include "data/mResources.h"
#include "front/Menu.h"
#include "net/Session.h"
#include "shell/Canvas.h"
#include "shell/GameMidlet.h"

namespace vestarn {

void SelectServerScr::loadIP()
{
	const int stored = loadIndexServer();
	loadInfoIp(GameMidlet::ipList.has(stored) ? stored : GameMidlet::GetWorldIndex());
}

void SelectServerScr::loadInfoIp(int index)
{
	if (Session_ME::connected())
		Session_ME::gI().close();
	ipSelect = index;
	saveIndexServer(index);
	GameMidlet::IP = GameMidlet::ipList[index];
	GameMidlet::PORT = GameMidlet::portList[index];
	GameMidlet::serverLogin = GameMidlet::serverLoginList[index];
	mResources::loadLanguage(mResources::Lang_VI);
	GameCanvas::menu->menuSelectedItem = GameMidlet::serverST[index];
	GameCanvas::connect();
}

int SelectServerScr::loadIndexServer() { return RMS::loadRMSInt("indServer"); }
void SelectServerScr::saveIndexServer(int index) { RMS::saveRMSInt("indServer", index); }

} // namespace vestarn
