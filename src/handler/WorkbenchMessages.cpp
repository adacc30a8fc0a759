/*
 * Applies the answers to workbench requests to the player's purse and bag. Each handler reads its
 * message field by field and claims the pending question through answeredBy, which also ends the
 * player's wait. The question remembers the subject, materials, gem and bench, so a handler can
 * change things that the message does not name. Reads must stay in the order of the message, since
 * each one moves the reader on. workbenchRows gives out the table that pairs commands with
 * handlers.
 */
#include <algorithm>

#include "chars/CharItems.h"
#include "core/Text.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "gamescreen/Info.h"
#include "handler/Messages.h"
#include "itempanels/Bag.h"
#include "itempanels/Bench.h"
#include "itempanels/ItemInfo.h"
#include "itempanels/UnderWay.h"
#include "shell/Dialogs.h"
#include "shell/mFont.h"

/** What the workbench has made. The things lie in the bag all the time: only what was used up leaves it. */
namespace vestarn {

namespace {

// The message carries new totals, not differences, so they replace the old amounts. Moves the
// reader on by three ints.
void readPurse(myReader& in)
{
	CharItems& mine = OwnChar::items();
	mine.luong = in.readInt();
	mine.xu = in.readInt();
	mine.yen = in.readInt();
}

/** What was asked for, and the player waits no longer. None for an answer that nobody waits for. */
Ref<Question> answeredBy(int command, const Ref<Item>& thing = nullptr)
{
	const Ref<Question> question = UnderWay::take(command, thing);
	// The wait ends only if a question was found, so a stray answer leaves it as it is.
	if (question)
		Dialogs::endWait();
	return question;
}

void useUpMaterials(const Question& question)
{
	if (question.craft.materials)
		std::ranges::for_each(question.craft.materials, Bag::drop);
}

/** On the bench that has made it, while that is open. */
void celebrate(const Question& question, int effect)
{
	if (const Ref<Bench> bench = question.bench.get())
		bench->celebrate(effect);
}

Item& itemInCell(int cell) { return *OwnChar::items().bag[cell]; }

// The level is the new total, not a step to add. The item is locked from then on, whatever it was
// before.
void takeLevel(Item& item, int level)
{
	item.isLock = true;
	item.upgrade = level;
	item.clearExpire();
}

void equipmentIsUpgraded(Message& msg)
{
	enum Result { success = 1, gemIsSet = 5, gemIsLost = 6 };
	auto& in = msg.reader();
	const int result = in.readByte();
	// Read before the question is claimed, so the purse is right even when nobody waits for the
	// answer.
	readPurse(in);
	const Ref<Question> question = answeredBy(Cmd::UPGRADE);
	if (!question)
		return;
	const Craft& craft = question->craft;
	useUpMaterials(*question);
	// The gem is spent in both gem results; the other results leave it in the bag.
	if (result == gemIsSet || result == gemIsLost)
		Bag::drop(craft.gem);

	// The level is taken after a failure too. With result 0 and level 7 the item ends locked at 7,
	// no effect plays, and the line is TYPEUPGRADE[1] with 7, in red.
	takeLevel(*craft.subject, in.readByte());
	const bool isGood = result == success || result == gemIsSet;
	if (isGood)
		celebrate(*question, Bench::upgradeEffect);
	const std::string& name = craft.subject->template_->name;
	const int level = craft.subject->upgrade;
	const std::string line = result == success     ? text(mResources::TYPEUPGRADE[0], level)
							 : result == gemIsSet  ? text(mResources::TYPEKHAMNGOC[0], ": ", name)
							 : result == gemIsLost ? text(mResources::TYPEKHAMNGOC[1], ": ", name)
												   : text(mResources::TYPEUPGRADE[1], level);
	InfoMe::addInfo(line, 20, isGood ? mFont::tahoma_7_white : mFont::tahoma_7_red);
}

// The crystals enter the bag even without a question, because the message names their cells. Only
// the change to the equipment and the effect need one.
void equipmentIsSplit(Message& msg)
{
	auto& in = msg.reader();
	const Ref<Question> question = answeredBy(Cmd::SPLIT);
	const Ref<Item> equipment = question ? question->craft.subject : nullptr;
	std::string line = mResources::SPLIT_ITEM_NAME;
	// Counts down so that the last crystal is known: with 3 of them, left is 3, 2, 1 and a comma
	// follows the first two names.
	for (int left = in.readUnsignedByte(); left > 0; left--) {
		const int cell = in.readUnsignedByte();
		const auto crystal = make<Item>();
		crystal->typeUI = Item::UI_BAG;
		crystal->indexUI = cell;
		crystal->template_ = ItemTemplates::orUnknown(in.readShort());
		crystal->expires = -1;
		// Crystals inherit the lock of the equipment they came from; without a question they are
		// unlocked.
		crystal->isLock = equipment && equipment->isLock;
		line += crystal->template_->name + (left > 1 ? ", " : "");
		OwnChar::items().bag[cell] = crystal;
	}
	countBag();
	InfoMe::addInfo(line);
	if (!question)
		return;
	equipment->upgrade = 0;
	equipment->clearExpire();
	celebrate(*question, Bench::splitEffect);
}

void gemIsWorked(Message& msg)
{
	enum Result { usedUp = 0, grown = 1, cut = 2, removed = 3 };
	auto& in = msg.reader();
	const int result = in.readByte();
	readPurse(in);
	const Ref<Question> question = answeredBy(Cmd::NGOCKHAM);
	// Checked after the question is claimed, so an unknown result still ends the wait but changes
	// no item.
	if (!question || result < usedUp || result > removed)
		return;
	const Ref<Item>& subject = question->craft.subject;
	useUpMaterials(*question);
	// Here the gem itself is gone, so there is nothing left to change or celebrate.
	if (result == usedUp)
		return Bag::drop(subject);
	// Only this result is followed by a level byte.
	if (result == grown)
		takeLevel(*subject, in.readByte());
	subject->clearExpire(); // its options are others now
	celebrate(*question, Bench::upgradeEffect);
}

void thingsAreHandedOver(Message& msg)
{
	// Only result 0 closes the bench; after another result it stays open.
	const int result = msg.reader().readByte(); // the bag's own messages tell what is gone
	const Ref<Question> question = answeredBy(Cmd::GIAODO);
	if (const Ref<Bench> bench = question ? question->bench.get() : nullptr; bench && result == 0)
		bench->close();
}

void optionsAreTransferred(Message& msg)
{
	auto& in = msg.reader();
	Item& item = itemInCell(in.readUnsignedByte());
	item.upgrade = in.readByte();
	forgetDetails(item);
	// The item came from the message, so the question is claimed just to end the wait.
	answeredBy(Cmd::DOI_OPTION);
}

void levelsAreConverted(Message& msg)
{
	auto& in = msg.reader();
	if (const Ref<Question> question = answeredBy(Cmd::CONVERT_UPGRADE))
		if (const Ref<Bench> bench = question->bench.get())
			bench->close();
	// Two pairs of cell and level follow, one for each item. They are applied even if no question
	// was pending.
	for (int i = 0; i < 2; i++) {
		Item& item = itemInCell(in.readUnsignedByte());
		takeLevel(item, in.readByte());
	}
	Info::addInfo(mResources::CONVERT_OK, 20, mFont::tahoma_7b_yellow);
}

void crystalsMelt(Message& msg, bool isCoin)
{
	auto& in = msg.reader();
	CharItems& mine = OwnChar::items();
	const bool isBetter = in.readByte() == 1;
	const auto crystal = make<Item>();
	crystal->typeUI = Item::UI_BAG;
	crystal->indexUI = in.readUnsignedByte();
	const int id = in.readShort();
	crystal->template_ = ItemTemplates::orUnknown(id);
	crystal->isLock = in.readBoolean();
	crystal->isExpires = in.readBoolean();
	const std::string& name = crystal->template_->name;
	// A reference into the bag: assigning to it below replaces what lies there.
	Ref<Item>& cell = mine.bag[crystal->indexUI];
	// Must come before the cell is overwritten, as the item still in it helps to find the
	// question.
	const Ref<Question> question = answeredBy(isCoin ? Cmd::UPPEARL : Cmd::UPPEARL_LOCK, cell);
	if (question)
		useUpMaterials(*question);
	cell = crystal;
	countBag();
	(isCoin ? mine.xu : mine.yen) = in.readInt();
	// The xu total is optional after yen: it is read only if a whole int of 4 bytes is left, else
	// the old amount stays.
	if (!isCoin && in.available() >= 4)
		mine.xu = in.readInt();

	if (const Ref<Bench> bench = question ? question->bench.get() : nullptr)
		bench->receive(crystal);
	if (isBetter) {
		if (question)
			celebrate(*question, Bench::upgradeEffect);
		InfoMe::addInfo(text(mResources::UPGRADE_SUCCESS, " ", name));
	} else {
		// On failure the id is that of the crystal received, and the one missed is the next id:
		// with id 5 the line names 6 as the goal and 5 as the result.
		InfoMe::addInfo(text(mResources::UPGRADE, " ", ItemTemplates::orUnknown(id + 1)->name, " ",
							 mResources::UPGRADE_FAIL, " ", name),
						20, mFont::tahoma_7_red);
	}
}

void crystalsMeltForCoins(Message& msg) { crystalsMelt(msg, true); }
void crystalsMeltForKin(Message& msg) { crystalsMelt(msg, false); }

// Conversion arrives as a second command under NOT_MAP, yet its question is claimed by
// CONVERT_UPGRADE alone.
constexpr MessageRow rows[] = {
	{Cmd::UPGRADE, equipmentIsUpgraded},
	{Cmd::SPLIT, equipmentIsSplit},
	{Cmd::NGOCKHAM, gemIsWorked},
	{Cmd::GIAODO, thingsAreHandedOver},
	{Cmd::DOI_OPTION, optionsAreTransferred},
	{Cmd::NOT_MAP, Cmd::CONVERT_UPGRADE, levelsAreConverted},
	{Cmd::UPPEARL, crystalsMeltForCoins},
	{Cmd::UPPEARL_LOCK, crystalsMeltForKin},
};

} // namespace

// The table lasts as long as the program, so the span stays valid.
std::span<const MessageRow> workbenchRows() { return rows; }

} // namespace vestarn
