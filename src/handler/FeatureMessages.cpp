/*
 * Takes messages about titles, treasures, bloodlines and other features, and either hands them to
 * a feature screen or writes them to a character's decorations. Except for PRIVATE_AUTO, which
 * goes straight to PrivateDailyAuto::readPlan, a handler reads a kind byte first and chooses by
 * it. Handlers for a character read the fields into locals, ask isWhole, and then store them
 * together. Where the screen takes over, the reader stands just behind the kind byte.
 */
#include <algorithm>

#include "autoplay/PrivateDailyAuto.h"
#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "features/AkatsukiRaidScr.h"
#include "features/BijuuRaidScr.h"
#include "features/BloodlineScr.h"
#include "features/ClanProgressionScr.h"
#include "features/GemInscriptionScr.h"
#include "features/GemSanctumScr.h"
#include "features/MarroAchievementScr.h"
#include "features/MarroCraftingScr.h"
#include "features/MarroEquipmentCollectionScr.h"
#include "features/MarroJourneyScr.h"
#include "features/MarroMarketScr.h"
#include "features/MarroProgressionScr.h"
#include "features/MarroQuizScr.h"
#include "features/MarroSeasonScr.h"
#include "features/MarroUtilityCenterScr.h"
#include "features/TitleScr.h"
#include "features/TreasureScr.h"
#include "gamescreen/World.h"
#include "handler/Messages.h"
#include "world/Mob.h"

/** What feature screens show on characters. Fields for somebody who is not here are dropped. */
namespace vestarn {

namespace {

// The values 0, 1 and 2 are those of the kind byte in the message, so their order here must stay.
enum Kind { screen, state, event };

Ref<Char> characterIn(myReader& in) { return GameScr::characterById(in.readInt()); }

/** Somebody is here, and the message told all of it: half a change would show. */
bool isWhole(const Ref<Char>& c, const myReader& in) { return c && !in.isCut(); }

/** Its middle, however small or large it is. */
int middleOf(const Mob& mob) { return mob.y + std::clamp(mob.h / 4 + 6, 16, 22); }

// Sets the target's health and starts the attack picture. The reads follow the order of the
// message, and the target is looked up after the last of them.
void treasureStrikes(myReader& in)
{
	const Ref<Char> attacker = characterIn(in);
	const int level = in.readByte();
	const bool isMonster = in.readUnsignedByte() == 0;
	const int targetId = in.readInt();
	const std::int64_t hp = in.readLong();
	// The place from the message serves when the target is not here; a target that is found
	// replaces it with its own.
	int x = in.readShort(), y = in.readShort();
	const std::int64_t damage = in.readLong();
	if (isMonster) {
		if (const Ref<Mob> mob = Mob::byId(targetId)) {
			mob->hp = hp;
			// middleOf adds a quarter of the height and 6, held between 16 and 22: a height of 20
			// gives 11 and so 16, 60 gives 21, and 100 gives 31 and so 22.
			x = mob->x, y = middleOf(*mob);
		}
	} else if (const Ref<Char> target = GameScr::characterById(targetId)) {
		target->cHP = hp;
		x = target->cx, y = target->cy;
	}
	// Tested last, so that the target's health changes even when the attacker is not here.
	if (attacker)
		startTreasureAttack(*attacker, level, x, y, damage);
}

/** Whose every kind goes to its screen. */
template <typename Screen>
void toScreen(Message& msg)
{
	// The kind is taken in a statement of its own, so it is surely read before the screen reads on
	// from the same reader.
	const int kind = msg.reader().readUnsignedByte();
	Screen::gI().receive(kind, msg.reader());
}

void playerTitle(Message& msg)
{
	auto& in = msg.reader();
	const int kind = in.readUnsignedByte();
	if (kind == screen)
		return TitleScr::gI().receive(kind, in);
	if (kind != state)
		return;
	const Ref<Char> c = characterIn(in);
	const std::int8_t level = in.readByte();
	const std::string name = in.readUTF();
	const std::int8_t style = in.readByte();
	// Asked after the last read, since a message may be cut at a later field. Nothing has been
	// stored up to here, so the old title stays whole.
	if (!isWhole(c, in))
		return;
	c->decorations->titleLevel = level;
	c->decorations->titleName = name;
	c->decorations->titleStyle = style;
}

void playerTreasure(Message& msg)
{
	auto& in = msg.reader();
	const int kind = in.readUnsignedByte();
	if (kind == screen)
		return TreasureScr::gI().receive(kind, in);
	// A strike names an attacker and a target, not one character with a level, so it has a reader
	// of its own.
	if (kind == event)
		return treasureStrikes(in);
	if (kind != state)
		return;
	const Ref<Char> c = characterIn(in);
	const std::int8_t level = in.readByte();
	if (isWhole(c, in))
		c->decorations->treasureLevel = level;
}

void playerBloodline(Message& msg)
{
	auto& in = msg.reader();
	const int kind = in.readUnsignedByte();
	if (kind == screen)
		return BloodlineScr::gI().receive(kind, in);
	// State and event carry the same fields and go on together; 3 and above are dropped.
	if (kind > event)
		return;
	const Ref<Char> c = characterIn(in);
	const std::int8_t level = in.readByte(), element = in.readByte();
	const int primary = in.readInt(), secondary = in.readInt();
	if (!isWhole(c, in))
		return;
	c->decorations->bloodlineLevel = level;
	c->decorations->bloodlineElement = element;
	c->decorations->bloodlinePrimaryColor = primary;
	c->decorations->bloodlineSecondaryColor = secondary;
	// The awakening starts after the new level, element and colours are in place.
	if (kind == event)
		startBloodlineAwaken(*c, level, element, primary, secondary);
}

void playerProgression(Message& msg)
{
	auto& in = msg.reader();
	const int kind = in.readUnsignedByte();
	if (kind == screen)
		return MarroProgressionScr::gI().receive(kind, in);
	// An event is dropped here as well: progression has a screen and a state, and no action to
	// show.
	if (kind != state)
		return;
	const Ref<Char> c = characterIn(in);
	const std::int8_t chakra = in.readByte(), reputation = in.readByte();
	const std::string reputationName = in.readUTF();
	const int vipLevel = in.readByte();
	const std::string vipName = in.readUTF();
	if (!isWhole(c, in))
		return;
	c->decorations->chakraRealmLevel = chakra;
	c->decorations->reputationRankLevel = reputation;
	c->decorations->reputationRankName = reputationName;
	// Level and name of the VIP rank go in together through applyPermanentVip, not as plain fields
	// like those above.
	c->decorations->applyPermanentVip(vipLevel, vipName);
}

void playerInscription(Message& msg)
{
	auto& in = msg.reader();
	const int kind = in.readUnsignedByte();
	// The other way round from the handlers above: whatever is not a state, an event or an unknown
	// kind too, goes to the screen.
	if (kind != state)
		return GemInscriptionScr::gI().receive(kind, in);
	const Ref<Char> c = characterIn(in);
	const int count = in.readUnsignedByte(), color = in.readInt();
	const std::string name = in.readUTF();
	if (!isWhole(c, in))
		return;
	c->decorations->gemInscriptionCount = count;
	c->decorations->gemInscriptionColor = color;
	c->decorations->gemInscriptionName = name;
}

// Each row names two commands, NOT_MAP and the one under it. Features whose every kind belongs to
// their screen need no handler of their own and use toScreen.
constexpr MessageRow rows[] = {
	{Cmd::NOT_MAP, Cmd::PLAYER_TITLE, playerTitle},
	{Cmd::NOT_MAP, Cmd::PLAYER_TREASURE, playerTreasure},
	{Cmd::NOT_MAP, Cmd::PLAYER_BLOODLINE, playerBloodline},
	{Cmd::NOT_MAP, Cmd::PLAYER_PROGRESSION, playerProgression},
	{Cmd::NOT_MAP, Cmd::GEM_INSCRIPTION, playerInscription},
	{Cmd::NOT_MAP, Cmd::MARRO_UTILITY_CENTER, toScreen<MarroUtilityCenterScr>},
	{Cmd::NOT_MAP, Cmd::BIJUU_RAID, toScreen<BijuuRaidScr>},
	{Cmd::NOT_MAP, Cmd::MARRO_EQUIPMENT_COLLECTION, toScreen<MarroEquipmentCollectionScr>},
	{Cmd::NOT_MAP, Cmd::GEM_SANCTUM, toScreen<GemSanctumScr>},
	{Cmd::NOT_MAP, Cmd::MARRO_ACHIEVEMENT, toScreen<MarroAchievementScr>},
	{Cmd::NOT_MAP, Cmd::MARRO_JOURNEY, toScreen<MarroJourneyScr>},
	{Cmd::NOT_MAP, Cmd::MARRO_CRAFTING, toScreen<MarroCraftingScr>},
	{Cmd::NOT_MAP, Cmd::CLAN_PROGRESSION, toScreen<ClanProgressionScr>},
	{Cmd::NOT_MAP, Cmd::MARRO_MARKET, toScreen<MarroMarketScr>},
	{Cmd::NOT_MAP, Cmd::MARRO_SEASON, toScreen<MarroSeasonScr>},
	{Cmd::NOT_MAP, Cmd::AKATSUKI_RAID, toScreen<AkatsukiRaidScr>},
	{Cmd::NOT_MAP, Cmd::MARRO_QUIZ, toScreen<MarroQuizScr>},
	{Cmd::NOT_MAP, Cmd::PRIVATE_AUTO, PrivateDailyAuto::readPlan},
};

} // namespace

// The span points into the constant table, which lasts as long as the program, so a caller may
// keep it.
std::span<const MessageRow> featureRows() { return rows; }

} // namespace vestarn
