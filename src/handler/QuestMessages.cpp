/*
 * Follows the main quest, held in taskMaint, and the list of orders beside it, from their start
 * through their progress to their end. A start message describes the quest in full; moving to the
 * next step carries no data and is counted on the client. Each change is passed on as needed: a
 * mark over the own character, a pulse of Task::changed for the main quest, and
 * Code::ordersHaveChanged for the auto-play.
 */
#include "autoplay/Code.h"
#include "chars/Char.h"
#include "chars/CharItems.h"
#include "data/WorldRecords.h"
#include "handler/Messages.h"
#include "shell/Canvas.h"
#include "world/Npc.h"

/** The main quest of the own character, and the daily and event quests beside it. */
namespace vestarn {

namespace {

constexpr int news = 21, allDone = 61; // marks over the own character

Char& me() { return *Char::getMyChar(); }

/** A short message leaves the rest of them uncounted. */
Array<std::int16_t> readAmounts(myReader& in, int steps)
{
	// Filled with -1 beforehand, so steps without an amount can be told from those with 0. Three
	// steps with only four bytes left give two amounts and a -1.
	auto amounts = Task::newFilledArray(steps, -1);
	for (int i = 0; i < steps && in.available() >= 2; i++)
		amounts[i] = in.readShort();
	return amounts;
}

/** What the steps are after, for the auto-play; many servers leave it out. */
void readHints(myReader& in, Task& task)
{
	const int steps = task.subNames.length();
	// The order of the tests matters: the middle one consumes the marker byte, and the last
	// measures what remains after it. Needed are 2 bytes for the level and 5 for each step, so 17
	// for three steps. Nothing is stored unless all of it is there.
	if (in.available() < 3 || in.readUnsignedByte() != 1 || in.available() < 5 * steps + 2)
		return;
	const int requiredLevel = in.readShort();
	Array<std::int16_t> monsters(steps), items(steps);
	Array<std::int8_t> bossLevels(steps);
	for (int i = 0; i < steps; i++) {
		monsters[i] = in.readShort();
		bossLevels[i] = in.readByte();
		items[i] = in.readShort();
	}
	task.setAutoMetadata(requiredLevel, monsters, bossLevels, items);
}

Ref<TaskOrder> orderOf(int kind)
{
	// At most one order of a kind is expected, as the first match is taken; null means there is
	// none.
	for (const auto& order : me().taskOrders)
		if (order->taskId == kind)
			return order;
	return nullptr;
}

void questBegins(Message& msg)
{
	GameCanvas::taskTick = 150;
	auto& in = msg.reader();
	const int id = in.readShort(), step = in.readByte();
	const std::string name = in.readUTF(), details = in.readUTF();
	Array<std::string> steps(in.readByte());
	for (auto& each : steps)
		each = in.readUTF();
	// -1 stands for a count that the message left out.
	const int count = in.available() >= 2 ? in.readShort() : -1;
	const auto amounts = readAmounts(in, steps.length());
	const auto quest = make<Task>(id, step, name, details, steps, amounts, count);
	readHints(in, *quest);

	me().taskMaint = quest;
	me().callEffTask(news);
	if (me().npcFocus)
		Npc::clearEffTask();
	else
		Task::changed.pulse();
}

void questGoesOn(Message&)
{
	GameCanvas::taskTick = 100;
	Task& quest = *me().taskMaint;
	quest.index++;
	// The count belongs to a single step, so it starts again at 0.
	quest.count = 0;
	if (const Ref<Npc> npc = me().npcFocus.get(); npc && quest.index >= 2)
		npc->chatPopup = nullptr;
	// The last step already gets the mark for all done: with three steps, index 1 still shows news
	// and index 2 shows allDone.
	me().callEffTask(quest.index >= quest.subNames.length() - 1 ? allDone : news);
	Npc::clearEffTask();
	Task::changed.pulse();
	Code::ordersHaveChanged();
}

void questEnds(Message&)
{
	// Only finishing moves the character on to the next quest number; dropping a quest leaves it
	// as it was.
	me().ctaskId++;
	clearTask(me());
	Task::changed.pulse();
	Code::ordersHaveChanged();
}

void questIsDropped(Message&) { clearTask(me()); }

void orderBegins(Message& msg)
{
	auto& in = msg.reader();
	const auto order = make<TaskOrder>();
	order->taskId = in.readByte();
	order->count = in.readInt();
	order->maxCount = in.readInt();
	order->name = in.readUTF();
	order->description = in.readUTF();
	order->killId = in.readUnsignedByte();
	order->mapId = in.readUnsignedByte();
	me().taskOrders.addElement(order);
	Code::ordersHaveChanged();
	me().callEffTask(news);
}

void orderGoesOn(Message& msg)
{
	const Ref<TaskOrder> order = orderOf(msg.reader().readByte());
	// An update for an order that is not in the list is ignored, and its count stays unread.
	if (!order)
		return;
	order->count = msg.reader().readInt();
	// The mark appears just when the maximum is met; the order stays in the list until the server
	// clears it.
	if (order->count == order->maxCount)
		me().callEffTask(allDone);
}

void orderEnds(Message& msg)
{
	me().taskOrders.removeElement(orderOf(msg.reader().readByte()));
	Code::ordersHaveChanged();
	me().callEffTask(news);
}

constexpr MessageRow rows[] = {
	{Cmd::TASK_GET, questBegins},       {Cmd::TASK_NEXT, questGoesOn},
	{Cmd::TASK_FINISH, questEnds},      {Cmd::NOT_MAP, Cmd::CLEAR_TASK, questIsDropped},
	{Cmd::GET_TASK_ORDER, orderBegins}, {Cmd::GET_TASK_UPDATE, orderGoesOn},
	{Cmd::CLEAR_TASK_ORDER, orderEnds},
};

} // namespace

std::span<const MessageRow> questRows() { return rows; }

} // namespace vestarn
