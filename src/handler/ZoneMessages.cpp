#include "autoplay/ManualAuto.h"
#include "front/Dialog.h"
#include "handler/Messages.h"

namespace vestarn {

/** How many players are in each zone of this map, and how many teams. */
void zonesArrive(Message& msg)
{
	auto& in = msg.reader();
	InfoDlg::hide();
	Array<int> players(in.readUnsignedByte());
	for (int& count : players) {
		count = in.readUnsignedByte();
		in.readUnsignedByte();
	}
	GameScr::zones = players;
	GameScr::HuyZone();
}

} // namespace vestarn
