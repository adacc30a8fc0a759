/*
 * Fills a character's page from the server's answer to a look at somebody. characterIsInspected
 * finds or makes the character, keeps it in GameScr::currentCharViewInfo, and lets the readers
 * below take identity, fight values, achievements, equipment and advanced values in turn. They
 * share one reader, so each must consume exactly its own part. inspectedLimits later adds limits
 * to the same character, so it needs that one to be set.
 */
#include "chars/Char.h"
#include "chars/CharDetails.h"
#include "chars/CharItems.h"
#include "chars/CharLooks.h"
#include "data/Item.h"
#include "gamescreen/World.h"
#include "handler/CharacterRecords.h"
#include "handler/Messages.h"
#include "itempanels/Hub.h"

/** What the server tells of a character that the player looks at. */
namespace vestarn {

namespace {

void readIdentity(Char& c, myReader& in)
{
	c.cName = in.readUTF();
	c.looks->head = in.readShort();
	c.cgender = in.readByte();
	c.nClass = GameScr::classes[in.readByte()];
	c.cPk = in.readByte();
}

void readFight(Char& c, myReader& in)
{
	CharDetails& details = *c.details;
	// The order in the braces is the order in the message, here and in the loops below; moving a
	// name moves a value to another field. These four are 64 bits wide, the resistances 32.
	for (std::int64_t* const value : {&c.cHP, &c.cMaxHP, &c.cMP, &c.cMaxMP})
		*value = in.readLong();
	c.cspeed = in.readByte();
	for (int* const resistance : {&details.cResFire, &details.cResIce, &details.cResWind})
		*resistance = in.readInt();
	details.cdame = in.readLong();
	details.cdameDown = in.readLong();
	for (int* const value : {&details.cExactly, &details.cMiss, &details.cFatal, &details.cReactDame,
							 &details.sysUp, &details.sysDown})
		*value = in.readInt();
	c.clevel = in.readUnsignedShort();
}

void readAchievements(Char& c, myReader& in)
{
	CharDetails& details = *c.details;
	// Must be read though it is not kept, or what follows would shift by two bytes.
	in.readShort(); // the first of the points, which follow
	c.cClanName = in.readUTF();
	// The clan byte is in the message just when there is a clan name; reading it for an empty one
	// would shift the points.
	if (!c.cClanName.empty())
		c.ctypeClan = in.readByte();
	for (int* const points :
		 {&details.pointUydanh, &details.pointNon, &details.pointAo, &details.pointGangtay,
		  &details.pointQuan, &details.pointGiay, &details.pointVukhi, &details.pointLien, &details.pointNhan,
		  &details.pointNgocboi, &details.pointPhu})
		*points = in.readShort();
	for (int* const count : {&details.countFinishDay, &details.bossRuns, &details.dungeonRuns,
							 &details.limitTiemnangso, &details.limitKynangso})
		*count = in.readByte();
}

/** Older servers leave it out; some leave out its last values. */
void readAdvanced(CharDetails& details, myReader& in)
{
	// Two longs and fifteen ints make 76 bytes. With 68 the longs and thirteen ints are there, so
	// chakraMpPercent and chakraExpPercent may be missing; with fewer, nothing is read.
	constexpr int leastBytes = 68;
	if (in.available() < leastBytes)
		return;
	details.damageMin = in.readLong();
	details.basicAttack = in.readLong();
	for (int* const value :
		 {&details.fatalDamage, &details.fatalDamagePercent, &details.bloodlineAccuracyPercent,
		  &details.bloodlineDodgePercent, &details.bloodlineCriticalDamagePercent,
		  &details.bloodlineChakraPercent, &details.titleFireResistBps, &details.titleIceResistBps,
		  &details.titleWindResistBps, &details.titleAllResistBps, &details.titleHpRecoveryBps,
		  &details.titleDamageReductionBps, &details.chakraHpPercent, &details.chakraMpPercent,
		  &details.chakraExpPercent})
		*value = in.readInt();
}

/** A thing that was known already stays the same one, with all that was told of it. */
void keepKnown(Array<Ref<Item>>& worn, const Array<Ref<Item>>& before)
{
	for (int slot = 0; slot < worn.length(); slot++) {
		const Ref<Item> now = worn[slot], known = before.has(slot) ? before[slot] : nullptr;
		// Same template and same upgrade count as the same thing. A sword upgraded from 4 to 5 is
		// therefore the new item, without the old details. The old array may be shorter, hence the
		// test with has.
		if (now && known && known->template_ == now->template_ && known->upgrade == now->upgrade)
			worn[slot] = known;
	}
}

/** Another player's page opens at once. One who is on the map changes there too. */
void characterIsInspected(Message& msg)
{
	auto& in = msg.reader();
	const int id = in.readInt();
	// A reference to the global itself, so the assignments below change what the page shows.
	Ref<Char>& shown = GameScr::currentCharViewInfo;
	shown = GameScr::characterById(id);
	if (!shown)
		shown = make<Char>();
	// The own character keeps its id and status, and the page is not opened for it here.
	if (shown != Char::getMyChar()) {
		shown->charID = id;
		shown->statusMe = Char::A_STAND;
		Hub::openAsked();
	}
	const Ref<Char> c = shown;
	readIdentity(*c, in);
	readFight(*c, in);
	readAchievements(*c, in);
	// Must be taken before the equipment is read, since keepKnown compares the old things with the
	// new.
	const Array<Ref<Item>> before = c->items->body;
	readEquipment(*c, in, EmptySlot::anyNegative);
	readSecondEquipment(*c, in, EmptySlot::anyNegative);
	keepKnown(c->items->body, before);
	// Comes last because it judges by the bytes left whether its part is there.
	readAdvanced(*c->details, in);
}

void inspectedLimits(Message& msg)
{
	auto& in = msg.reader();
	CharDetails& details = *GameScr::currentCharViewInfo->details;
	details.pointTinhTu = in.readInt();
	details.limitPhongLoi = in.readByte();
	details.limitBangHoa = in.readByte();
}

constexpr MessageRow rows[] = {
	{Cmd::VIEW_INFO, characterIsInspected},
	{Cmd::VIEW_INFO1, inspectedLimits},
};

} // namespace

std::span<const MessageRow> inspectionRows() { return rows; }

} // namespace vestarn
