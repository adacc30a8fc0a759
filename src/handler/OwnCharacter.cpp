/*
 * Rebuilds the whole own character from one long message: identity, stats, skills, money, bag,
 * equipment and looks, in that order. The first load after a choice also sets up the wait for the
 * map and loads the images, then takes the same path as any later refresh. The bag is the hard
 * part, because its items may or may not carry a level byte; a trial reading of what follows it
 * helps to settle that. The wardrobe comes last because it may be missing.
 */
#include <utility>

#include "chars/Char.h"
#include "chars/CharItems.h"
#include "chars/CharLooks.h"
#include "chars/CharPoints.h"
#include "core/Log.h"
#include "core/Numbers.h"
#include "core/Time.h"
#include "data/Item.h"
#include "data/RMS.h"
#include "data/SkillRecords.h"
#include "gamescreen/GameTables.h"
#include "gamescreen/Images.h"
#include "gamescreen/Shortcuts.h"
#include "gamescreen/World.h"
#include "handler/CharacterRecords.h"
#include "handler/Messages.h"
#include "handler/Things.h"
#include "panels/PanelState.h"
#include "shell/ServerLine.h"

/** The own character as a whole: after it was chosen, and whenever the server wants it told anew. */
namespace vestarn {

namespace {

// The id from the latest full message; it starts at 0, before any character has been read.
int lastPlayed = 0;

void readIdentity(Char& me, myReader& in)
{
	me.charID = in.readInt();
	// std::exchange stores the new id and returns the former one. A refresh of character 12 gives
	// 12 against 12 and ends nothing, while going from 12 to 15 ends what belonged to 12.
	if (std::exchange(lastPlayed, me.charID) != me.charID)
		thisCharacter.end();
	me.cClanName = in.readUTF();
	if (!me.cClanName.empty())
		me.ctypeClan = in.readByte();
	me.ctaskId = in.readByte();
	me.cgender = in.readByte();
	me.looks->head = in.readShort();
	me.cspeed = in.readByte();
	me.cName = in.readUTF();
	me.cPk = in.readByte();
	me.cTypePk = in.readByte();
}

void readStats(Char& me, myReader& in)
{
	// The maximum comes before the current value here, the reverse of the messages about other
	// characters.
	me.cMaxHP = in.readLong();
	me.cHP = in.readLong();
	me.cMaxMP = in.readLong();
	me.cMP = in.readLong();
	me.cEXP = in.readLong();
	GameScr::setLevel_Exp(me.cEXP, true);
	me.cExpDown = in.readLong();
	me.eff5BuffHp = in.readShort();
	me.eff5BuffMp = in.readShort();
	me.nClass = GameScr::classes[in.readByte()];
	me.points->ofPotential = in.readInt();
	for (int& points : me.points->potential)
		points = in.readInt();
	me.points->ofSkills = in.readInt();
}

void readSkills(Char& me, myReader& in)
{
	// Both lists are emptied first, since the message names every skill and learnSkill would
	// otherwise add to the old ones. Sorting waits until all are in.
	me.vSkill.removeAllElements();
	me.vSkillFight.removeAllElements();
	for (int left = in.readUnsignedByte(); left > 0; left--) {
		const int id = in.readShort();
		if (const auto skill = Skills::get(id))
			learnSkill(skill);
		else
			Log::once(Log::Level::warning, text("a skill that the tables lack: ", id));
	}
	Shortcuts::sortSkill();
}

Ref<Item> readBagItem(myReader& in, int cell, bool maybeHasLevel)
{
	const int id = in.readShort();
	// An empty cell is just the -1, with no further fields.
	if (id == -1)
		return nullptr;
	const auto item = make<Item>();
	item->template_ = ItemTemplates::orUnknown(id);
	item->typeUI = Item::UI_BAG;
	item->indexUI = cell;
	item->isLock = in.readBoolean();
	// The level byte is sent for gear, mounts and gems, and for other items only if maybeHasLevel
	// says so. The template must be set before this, as the item's type decides it.
	if (item->isTypeBody() || item->isTypeMounts() || item->isTypeNgocKham() || maybeHasLevel)
		item->upgrade = in.readByte();
	item->isExpires = in.readBoolean();
	item->quantity = pieces(in.readUnsignedShort());
	return item;
}

/** What the character wears, what it is, and perhaps its wardrobe. */
bool isRestOfCharacter(myReader in)
{
	// A trial run over what should follow the bag, on a copy of the reader since it is passed by
	// value. The shortest rest that passes is 42 bytes: 16 empty slots of 2, 2 flags and 4 parts
	// of 2.
	constexpr int slots = 16, flags = 2, parts = 4;
	const auto skipWorn = [&] {
		if (in.readShort() != -1)
			in.readShort(); // level and element
	};
	for (int slot = 0; slot < slots; slot++)
		skipWorn();
	// Any value but 0 or 1 shows that the bag was read with the wrong item layout.
	for (int flag = 0; flag < flags; flag++)
		if (!isOneOf(in.readByte(), {0, 1}))
			return false;
	for (int part = 0; part < parts; part++)
		in.readShort();
	for (int layer = 0; layer < fashionLayers && in.available() > 0; layer++)
		in.readShort();
	for (int slot = 0; slot < slots && in.available() > 0; slot++)
		skipWorn();
	// Bytes left over mean a wrong layout as well.
	return in.available() == 0;
}

void readBag(Char& me, myReader& in)
{
	me.items->bag = readThings(in, in.readUnsignedByte(), readBagItem, isRestOfCharacter);
	countBag();
}

/** Both may be missing; half a row of fashion counts as none. */
void readWardrobe(Char& me, myReader& in)
{
	// Each fashion layer is a short, hence two bytes for each.
	if (in.available() < 2 * fashionLayers)
		return;
	readFashion(me, in);
	readSecondEquipment(me, in);
}

void ownCharacterAgain(Message& msg)
{
	auto& in = msg.reader();
	Char& me = *Char::getMyChar();
	GameScr::currentCharViewInfo = Char::getMyChar();

	readIdentity(me, in);
	readStats(me, in);
	readSkills(me, in);
	me.items->xu = in.readInt();
	me.items->yen = in.readInt();
	me.items->luong = in.readInt();
	readBag(me, in);
	readEquipment(me, in);
	me.isHuman = in.readBoolean();
	me.isNhanban = in.readBoolean();
	readPartOverrides(me, in);
	me.statusMe = Char::A_FALL;
	readWardrobe(me, in);

	constexpr int off = 0; // a character without the record takes them
	// The key holds the character's name, so this has to come after readIdentity.
	GameScr::isViewClanInvite = RMS::loadRMSInt(me.cName + "vci") != off;
	Shortcuts::loadSkillShortcut();
}

void ownCharacter(Message& msg)
{
	ServerLine::awaitAnswer(ServerLine::giveUp); // the map comes next
	Images::loadImg();
	ownCharacterAgain(msg);
}

constexpr MessageRow rows[] = {
	{Cmd::SUB_COMMAND, Cmd::UPDATE_INFO_ME, ownCharacterAgain},
	{Cmd::SUB_COMMAND, Cmd::ME_LOAD_ALL, ownCharacter},
};

} // namespace

std::span<const MessageRow> ownCharacterRows() { return rows; }

} // namespace vestarn
