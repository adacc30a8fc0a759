#include <algorithm>

#include "chars/Char.h"
#include "data/Item.h"
#include "itempanels/UnderWay.h"
#include "net/Request.h"
#include "net/Service.h"

namespace vestarn {

using namespace requests;

namespace {

constexpr int mostPlayers = 255; // that one count byte can tell

void effect(int kind, int id)
{
	request(Cmd::GET_EFFECT, [&](myWriter& out) {
		out.writeByte(kind);
		out.writeShort(id);
	});
}

} // namespace

void Service::charMove(int xSend, int ySend)
{
	if (xSend == sentX_ && ySend == sentY_)
		return; // the server knows
	sentX_ = xSend;
	sentY_ = ySend;
	request(Cmd::PLAYER_MOVE, [&](myWriter& out) {
		out.writeShort(xSend);
		out.writeShort(ySend);
	});
}

void Service::requestChangeMap()
{
	ServerLine::expectNews();
	request(Cmd::MAP_CHANGE);
}

void Service::requestChangeZone(int zoneId, int indexUI)
{
	const auto change = [=](int cell) {
		request(Cmd::ZONE_CHANGE, [&](myWriter& out) {
			out.writeByte(zoneId);
			out.writeByte(cell);
		});
	};
	if (indexUI < 0)
		change(indexUI);
	else
		UnderWay::ask(Cmd::ZONE_CHANGE, Item::UI_BAG, indexUI, change);
}

void Service::openUIZone() { request(Cmd::OPEN_UI_ZONE); }

void Service::adminMove(int mapId) { subCommand(Cmd::ADMIN_MOVE, aByte(mapId)); }

void Service::requestIcon(int id) { notMap(Cmd::REQUEST_ICON, anInt(id)); }

void Service::requestModTemplate(int modTemplateId)
{
	notMap(Cmd::REQUEST_NPCTEMPLATE, aShort(modTemplateId));
}

void Service::requestMaptemplate(int maptemplateId)
{
	notMap(Cmd::REQUEST_MAPTEMPLATE, aByte(maptemplateId));
}

void Service::requestPlayerInfo(const MyVector<Ref<Char>>& chars)
{
	int next = 0;
	do {
		const int end = std::min(chars.size(), next + mostPlayers);
		request(Cmd::REQUEST_PLAYERS, [&](myWriter& out) {
			out.writeByte(end - next);
			for (int i = next; i < end; i++)
				out.writeInt(chars.elementAt(i)->charID);
		});
		next = end;
	} while (next < chars.size());
}

void Service::request_imgEffAuto(int type, int id)
{
	notMap(Cmd::REQUEST_IMAGE, [&](myWriter& out) {
		out.writeByte(type);
		out.writeByte(id);
	});
}

void Service::doGetImgIcon(int id) { effect(1, id); }

void Service::doGetByteData(int id) { effect(2, id); }

void Service::updateData() { notMap(Cmd::UPDATE_DATA); }

void Service::updateMap() { notMap(Cmd::UPDATE_MAP); }

void Service::updateSkill() { notMap(Cmd::UPDATE_SKILL); }

void Service::updateItem() { notMap(Cmd::UPDATE_ITEM); }

void Service::clientOk() { notMap(Cmd::CLIENT_OK); }

void Service::saveRms(const std::string& key, const Bytes& data, int type)
{
	subCommand(Cmd::SAVE_RMS, [&](myWriter& out) {
		out.writeUTF(key);
		out.writeInt(data.length());
		out.write(data);
		out.writeByte(type);
	});
}

void Service::loadRMS(const std::string& key) { subCommand(Cmd::LOAD_RMS, aText(key)); }

void Service::openMenu(int npcId)
{
	ServerLine::expectNews();
	request(Cmd::OPEN_UI_MENU, aShort(npcId));
}

void Service::menu(int npcId, int menuId, int optionId)
{
	ServerLine::expectNews();
	request(Cmd::MENU, [&](myWriter& out) {
		out.writeByte(0);
		out.writeByte(npcId);
		out.writeByte(menuId);
		out.writeByte(optionId);
	});
}

void Service::menuId(int menuId) { request(Cmd::OPEN_MENU_ID, aShort(menuId)); }

void Service::textBoxId(int menuId, const std::string& str)
{
	request(Cmd::OPEN_TEXT_BOX_ID, [&](myWriter& out) {
		out.writeShort(menuId);
		out.writeUTF(str);
	});
}

void Service::sendUIConfirmID(int id) { request(Cmd::OPEN_UI_CONFIRM_ID, aByte(id)); }

void Service::getTask(int npcTemplateId, int menuId, int optionId)
{
	request(Cmd::TASK_GET, [&](myWriter& out) {
		out.writeByte(npcTemplateId);
		out.writeByte(menuId);
		if (optionId >= 0)
			out.writeByte(optionId);
	});
}

} // namespace vestarn
