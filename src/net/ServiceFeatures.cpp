/*
 * Sends the requests of a group of feature screens. Apart from removeInventoryBijuu and
 * privateAuto, the methods go through feature, which writes the action as a byte and then runs a
 * tail that adds what that action carries. Where a tail has no branch for an action, the byte goes
 * out alone and the other arguments are dropped. Only recycling in requestMarroCrafting passes
 * through UnderWay, because it names a cell of the bag.
 */
#include "data/Item.h"
#include "itempanels/UnderWay.h"
#include "net/Request.h"
#include "net/Service.h"

namespace vestarn {

using namespace requests;

namespace {

constexpr int bijuuSlots = 5;

/** A screen asks: an action, then what only some actions carry. */
template <class Tail>
void feature(int sub, int action, Tail tail)
{
	// The tail writes into the same message after the action, so its fields must follow that
	// order.
	notMap(sub, [&](myWriter& out) {
		out.writeByte(action);
		tail(out);
	});
}

// An overload and not a default argument, because Tail could not be deduced from a default.
void feature(int sub, int action) { feature(sub, action, nothing); }

} // namespace

void Service::requestMarroProgression() { feature(Cmd::PLAYER_PROGRESSION, 0); }

// The flag itself becomes the action: false sends 0 and true sends 1.
void Service::requestPlayerTitle(bool upgrade) { feature(Cmd::PLAYER_TITLE, upgrade); }

void Service::requestPlayerTreasure(bool upgrade) { feature(Cmd::PLAYER_TREASURE, upgrade); }

void Service::requestPlayerBloodline(bool upgrade) { feature(Cmd::PLAYER_BLOODLINE, upgrade); }

void Service::requestMarroUtilityCenter(int action, int value, std::int64_t id)
{
	// The action fixes both the source and the width of the extra field. Action 9 with value 300
	// writes the byte 9 and the int 300, while action 4 ignores value and writes id as a long.
	feature(Cmd::MARRO_UTILITY_CENTER, action, [&](myWriter& out) {
		if (action == 6 || action == 7)
			out.writeByte(value);
		else if (action == 4)
			out.writeLong(id);
		else if (action == 9)
			out.writeInt(value);
	});
}

void Service::requestBijuuRaid(int action) { feature(Cmd::BIJUU_RAID, action); }

void Service::requestAkatsukiRaid(int action) { feature(Cmd::AKATSUKI_RAID, action); }

void Service::requestGemInscription() { feature(Cmd::GEM_INSCRIPTION, 0); }

void Service::requestGemSanctum(int action, int value)
{
	feature(Cmd::GEM_SANCTUM, action, [&](myWriter& out) {
		if (action == 3)
			out.writeShort(value);
	});
}

void Service::requestMarroAchievement(int action, int achievementId)
{
	// Action 0 goes out alone; other actions carry the id.
	feature(Cmd::MARRO_ACHIEVEMENT, action, [&](myWriter& out) {
		if (action != 0)
			out.writeInt(achievementId);
	});
}

void Service::requestMarroJourney(int action, int milestoneId)
{
	feature(Cmd::MARRO_JOURNEY, action, [&](myWriter& out) {
		if (action != 0)
			out.writeInt(milestoneId);
	});
}

void Service::requestMarroCrafting(int action, int value)
{
	constexpr int craft = 1, recycle = 2;
	// Captures by value so that it can outlive this call inside UnderWay. For craft the field is
	// value as an int; for recycle it is the cell that UnderWay supplies, as a byte.
	const auto send = [=](int field) {
		feature(Cmd::MARRO_CRAFTING, action, [&](myWriter& out) {
			if (action == craft)
				out.writeInt(field);
			else if (action == recycle)
				out.writeByte(field);
		});
	};
	if (action == recycle)
		UnderWay::ask(Cmd::MARRO_CRAFTING, Item::UI_BAG, value, send);
	else
		send(value);
}

void Service::requestClanProgression(int action, int value)
{
	feature(Cmd::CLAN_PROGRESSION, action, [&](myWriter& out) {
		if (action == 1)
			out.writeInt(value);
	});
}

void Service::requestMarroMarket(int action, int value)
{
	feature(Cmd::MARRO_MARKET, action, [&](myWriter& out) {
		if (action == 2)
			out.writeInt(value);
	});
}

void Service::requestMarroSeason(int action, int value)
{
	feature(Cmd::MARRO_SEASON, action, [&](myWriter& out) {
		if (action == 1)
			out.writeInt(value);
	});
}

void Service::requestMarroQuiz(int action, int question, int option)
{
	feature(Cmd::MARRO_QUIZ, action, [&](myWriter& out) {
		if (action != 1)
			return;
		out.writeByte(question);
		out.writeByte(option);
	});
}

void Service::requestMarroEquipmentCollection(int action)
{
	feature(Cmd::MARRO_EQUIPMENT_COLLECTION, action);
}

void Service::removeInventoryBijuu(int index)
{
	// Slots run from 0 to 4, and an index outside them is ignored without a message.
	if (index < 0 || index >= bijuuSlots)
		return;
	request(Cmd::MAP_ITEM, [&](myWriter& out) {
		out.writeByte(0);
		out.writeByte(index);
	});
}

void Service::privateAuto(int action, int groups, bool isSolo)
{
	constexpr int start = 1;
	constexpr int withExtras = 0x40000;
	notMap(Cmd::PRIVATE_AUTO, [&](myWriter& out) {
		out.writeByte(7);
		out.writeByte(action);
		if (action != start)
			return;
		out.writeInt(groups);
		// The bit is tested before the choice is made: groups 0x40001 gives 10 and groups 1 gives
		// 0. The bit also stays in the groups written above.
		out.writeByte(groups & withExtras ? 10 : 0);
		out.writeBoolean(isSolo);
	});
}

} // namespace vestarn
