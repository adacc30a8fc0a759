#include "chars/Char.h"
#include "core/Text.h"
#include "data/mResources.h"
#include "gamescreen/Info.h"
#include "handler/Messages.h"
#include "itempanels/Bench.h"
#include "panels/PanelState.h"
#include "shell/ServerLine.h"

/** What the workbench has made. The things lie in the bag all the time: only what was used up leaves it. */
namespace vestarn {

namespace {

void readPurse(myReader& in)
{
	Char& me = *Char::getMyChar();
	me.luong = in.readInt();
	me.xu = in.readInt();
	me.yen = in.readInt();
}

void celebrate(int effect)
{
	if (const Ref<Bench> bench = Panels::find<Bench>())
		bench->celebrate(effect);
}

Item& itemInCell(int cell) { return *Char::getMyChar()->arrItemBag[cell]; }

void takeLevel(Item& item, int level)
{
	item.isLock = true;
	item.upgrade = level;
	item.clearExpire();
}

} // namespace

void equipmentIsUpgraded(Message& msg)
{
	enum Result { success = 1, gemIsSet = 5, gemIsLost = 6 };
	auto& in = msg.reader();
	const int result = in.readByte();
	readPurse(in);
	Craft craft = GameScr::takeCraft();
	craft.useUpMaterials();
	if (result == gemIsSet || result == gemIsLost)
		craft.useUpGem();
	GameCanvas::endWait();

	takeLevel(*craft.subject, in.readByte());
	const int level = craft.subject->upgrade;
	const bool isGood = result == success || result == gemIsSet;
	if (isGood)
		celebrate(Bench::upgradeEffect);
	const std::string line = result == success     ? text(mResources::TYPEUPGRADE[0], level)
							 : result == gemIsSet  ? text(mResources::TYPEKHAMNGOC[0], " ", level)
							 : result == gemIsLost ? text(mResources::TYPEKHAMNGOC[1], " ", level)
												   : text(mResources::TYPEUPGRADE[1], level);
	InfoMe::addInfo(line, 20, isGood ? mFont::tahoma_7_white : mFont::tahoma_7_red);
}

void equipmentIsSplit(Message& msg)
{
	auto& in = msg.reader();
	const Ref<Item> equipment = GameScr::takeCraft().subject;
	std::string line = mResources::SPLIT_ITEM_NAME;
	for (int left = in.readUnsignedByte(); left > 0; left--) {
		const int cell = in.readUnsignedByte();
		const auto crystal = make<Item>();
		crystal->typeUI = Item::UI_BAG;
		crystal->indexUI = cell;
		crystal->template_ = ItemTemplates::get(in.readShort());
		crystal->expires = -1;
		crystal->quantity = 1;
		crystal->isLock = equipment && equipment->isLock;
		line += crystal->template_->name + (left > 1 ? ", " : "");
		Char::getMyChar()->arrItemBag[cell] = crystal;
	}
	Char::countBag();
	GameCanvas::endWait();
	if (equipment) {
		equipment->upgrade = 0;
		equipment->clearExpire();
	}
	InfoMe::addInfo(line);
	celebrate(Bench::splitEffect);
}

void gemIsWorked(Message& msg)
{
	enum Result { usedUp = 0, grown = 1, cut = 2, removed = 3 };
	auto& in = msg.reader();
	const int result = in.readByte();
	readPurse(in);
	Craft craft = GameScr::takeCraft();
	GameCanvas::endWait();
	if (result < usedUp || result > removed)
		return;
	craft.useUpMaterials();
	if (result == usedUp) {
		if (!craft.gem)
			craft.gem = craft.subject;
		return craft.useUpGem();
	}
	if (!craft.subject)
		return;
	if (result == grown)
		takeLevel(*craft.subject, in.readByte());
	craft.subject->clearExpire(); // its options are others now
	celebrate(Bench::upgradeEffect);
}

void thingsAreHandedOver(Message& msg)
{
	const int result = msg.reader().readByte();
	GameScr::takeCraft(); // the bag's own messages tell what is gone
	GameCanvas::endWait();
	if (result == 0)
		GameScr::resetButton();
}

void optionsAreTransferred(Message& msg)
{
	auto& in = msg.reader();
	Item& item = itemInCell(in.readUnsignedByte());
	item.upgrade = in.readByte();
	item.expires = item.askedAt = 0; // its details are asked for again
	GameScr::takeCraft();
	GameCanvas::endWait();
}

void levelsAreConverted(Message& msg)
{
	auto& in = msg.reader();
	GameScr::resetButton();
	for (int i = 0; i < 2; i++) {
		Item& item = itemInCell(in.readUnsignedByte());
		takeLevel(item, in.readByte());
	}
	Info::addInfo(mResources::CONVERT_OK, 20, mFont::tahoma_7b_yellow);
}

void crystalsMeltForCoins(Message& msg) { Char::getMyChar()->crystalCollect(msg, true); }
void crystalsMeltForKin(Message& msg) { Char::getMyChar()->crystalCollect(msg, false); }

void Char::crystalCollect(Message& msg, bool isCoin)
{
	auto& in = msg.reader();
	const bool isBetter = in.readByte() == 1;
	const auto crystal = make<Item>();
	crystal->typeUI = Item::UI_BAG;
	crystal->indexUI = in.readUnsignedByte();
	const int id = in.readShort();
	crystal->template_ = ItemTemplates::get(id);
	crystal->isLock = in.readBoolean();
	crystal->isExpires = in.readBoolean();
	crystal->quantity = 1;
	const std::string& name = crystal->template_->name;
	Ref<Item>& cell = arrItemBag[crystal->indexUI];
	GameScr::takeCraft().useUpMaterials();
	cell = crystal;
	countBag();
	GameCanvas::endWait();
	(isCoin ? xu : yen) = in.readInt();
	if (!isCoin && in.available() >= 4)
		xu = in.readInt();

	if (const Ref<Bench> bench = Panels::find<Bench>())
		bench->receive(crystal);
	if (isBetter) {
		celebrate(Bench::upgradeEffect);
		InfoMe::addInfo(text(mResources::UPGRADE_SUCCESS, " ", name));
	} else {
		InfoMe::addInfo(text(mResources::UPGRADE, " ", ItemTemplates::get(id + 1)->name, " ",
							 mResources::UPGRADE_FAIL, " ", name),
						20, mFont::tahoma_7_red);
	}
}

} // namespace vestarn
