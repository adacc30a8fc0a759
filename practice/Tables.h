#pragma once

#include <algorithm>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

/** The world's data. Each table is a file of rows in data/; an entry's id is the first column. */
namespace practice {

enum Gender { Woman = 0, Man = 1, Anyone = 2 };

enum ItemType {
	Hat = 0,
	Weapon = 1,
	Shirt = 2,
	Necklace = 3,
	Gloves = 4,
	Ring = 5,
	Trousers = 6,
	Pendant = 7,
	Shoes = 8,
	Charm = 9,
	Pet = 10,
	Mask = 11,
	HpPotion = 16,
	MpPotion = 17,
	Food = 18,
	Money = 19,
	Meat = 21,
	QuestThing = 25, ///< clients throw them away when a quest ends
	Crystal = 26,
	Thing = 27,
	Protection = 28,
	Mount = 33,
	Gem = 34
};

struct ItemRow {
	int id;
	ItemType type;
	Gender gender;
	std::string_view name, description;
	int level, icon, part;
	bool stacks;
	int price;  ///< in coins; half of it when sold
	int option; ///< the option that power belongs to, -1 none
	int power;  ///< attack of a weapon, health of clothes, what a potion heals
};

struct ClassRow {
	int id;
	std::string_view name;
	int master; ///< NPC that teaches it
};

enum SkillType { Passive = 0, Attack = 1, Buff = 2, Revive = 4 };

struct SkillRow {
	int id, classId;
	std::string_view name;
	SkillType type;
	int icon;
	std::string_view description;
	int firstLevel, levels; ///< the character level for the first skill level, and how many there are
	int mana, coolDown, reach, targets, power;
	int strike; ///< how it looks: a row of data/strikes.inc
	int effect; ///< what bursts on the target, an entry of the effect table
};

enum MonsterMove { Stands = 0, Walks = 1, Hops = 2, Crawls = 3, Flies = 4 };

struct MonsterRow {
	int id;
	MonsterMove move;
	std::string_view name;
	int level, hp, range, speed, damage, experience;
	int drop, dropPercent; ///< an item, and how often it falls; else money or nothing
	int rank = 0;          ///< above 0 it carries a title
	bool boss = false;     ///< drawn from one sheet, with a sequence for each attack
};

/** How a kind of monster fights. */
struct TemperRow {
	int monster;
	int reach;          ///< how far it goes for somebody, or throws
	int wary;           ///< who comes so near is attacked, 0 for the peaceful
	int pause;          ///< from one blow to the next, in ms
	int effect;         ///< what bursts on whom it strikes, -1 for a bite or a dart
	int state, percent; ///< what a blow may leave behind, and how often; -1 nothing
};

/** One of the ten levels of what can be earned. */
struct LookRow {
	int level;
	std::string_view title, beast;
	int follower, columns, width, height; ///< the monster that shows the beast, and how its pictures lie
	std::string_view bloodline;
};

struct NpcRow {
	int id;
	std::string_view name;
	int head, body, legs;
	std::string_view greeting;
};

enum MenuAction {
	OpenPanel,
	OpenZones,
	Travel,
	JoinClass,
	GoToSchool,
	OpenAuction,
	TellNews,
	OfferClasses,
	Chat,
	TaskOrder,
	GloryOrder,
	LostSword, ///< the first weapon, for those who have none left
	SavePlace, ///< the village to come home to
	TellRules, ///< of duels
	OpenSanctum,
	Caves, ///< the first choice is the reward, the others lead there
	OpenFeature
};

struct MenuRow {
	int npc;
	std::string_view caption; ///< choices behind the entry follow it, parted by ">"
	MenuAction action;
	int panel;
};

enum MapKind { Village, Field };

struct MapRow {
	int id;
	std::string_view name;
	MapKind kind;
	int tileSet, background, zones;
	bool knownToClients;     ///< else they ask for the ground
	std::string_view ground; ///< rows of letters, see data/maps.inc
};

enum Look { Meadow, Mountains, Woods, Shore, Cave };

/** A map on the ground of another one. */
struct RoadRow {
	int id;
	std::string_view name;
	int like;       ///< the map whose people and monsters it shares
	int exits[4]{}; ///< where they lead; 0 for none
	Look look = Meadow;
};

struct CaveRow {
	int id; ///< of the map that is its last floor
	int floors;
};

struct ExitRow {
	int map, toMap;
	bool atRight;
	int row = 0; ///< it stands on the first ground from here down
};

enum PlaceKind { Person, Monster, Scenery };

struct PlaceRow {
	int map;
	PlaceKind kind;
	int id, column;
	int row = 0; ///< it stands on the first ground from here down
};

enum Goal {
	TalkTo,
	Kill,
	Collect,
	Reach,
	Rise,
	Meet, ///< by the entry for a chat, which the NPC always has
	Answer,
	Wear,
	Buy,
	Use,
	Lesson,    ///< as many questions as questions.inc has for the step
	Read,      ///< the book of the own class
	Learn,     ///< a point for a skill
	Spread,    ///< points for potential
	Befriend,  ///< so many, also before
	Improve,   ///< wear something with a level: 1 a weapon, 2 an adornment, 3 clothes
	Challenge, ///< monsters on a ground that only a person, or a thing, leads to
	Escort,    ///< a person along the map, to the left
	Turn,      ///< a card
	Deliver,   ///< an order of the day: 0 a usual one, 1 for a beast
	Win        ///< all floors of a dungeon
};

/** In place of a person whom clients mark, and of the map. */
enum { ownHead = -1, nobody = -2 };

struct QuestStepRow {
	int quest;
	Goal goal;
	int target, count; ///< NPC, monster, item, map or level
	int npc, map;      ///< where the quest sends the player
	std::string_view name;
	std::string_view answer{}; ///< of whoever is spoken to; else they greet
};

struct QuestRow {
	int id, giver, map;
	std::string_view name, description, thanks;
	int experience, coins, item;
};

struct ShopRow {
	int panel, item;
};

struct QuestionRow {
	int quest, step;
	std::string_view text, answers; ///< parted by ">"
	int right;
};

/** A player whom the world moves by itself, between two columns of a map. */
struct ResidentRow {
	std::string_view name;
	int gender, head, classId, level, weapon, shirt, trousers, map, from, to;
	int pet = -1;
};

/** What such a player has on sale. */
struct StandRow {
	std::string_view seller;
	int item, quantity, price;
};

struct PartRow {
	int id, type; ///< 0 head, 1 body, 2 legs, 3 weapon
	bool standingOnly;
};

struct StrikeRow {
	int id, standing, flying, poses, effect, ahead, up, arrow;
};

struct EffectSetRow {
	int id, frames, height;
};

struct EffectRow {
	int id, set, height, hold;
};

struct StateRow {
	int id, type;
	std::string_view name;
	int icon;
	int mark = -1; ///< an effect set that hovers over whoever has it
};

struct OptionRow {
	int id;
	std::string_view name;
	int type;
};

std::span<const ItemRow> itemRows();
std::span<const ClassRow> classRows();
std::span<const SkillRow> skillRows();
std::span<const MonsterRow> monsterRows();
std::span<const TemperRow> temperRows();
std::span<const ResidentRow> fighterRows();
std::span<const NpcRow> npcRows();
std::span<const MenuRow> menuRows();
std::span<const MapRow> mapRows(); ///< those with a ground of their own
std::span<const MapRow> worldMaps();
std::span<const CaveRow> caveRows();
std::span<const ExitRow> exitRows();
std::span<const PlaceRow> placeRows();
std::span<const QuestRow> questRows();
std::span<const QuestStepRow> questStepRows();
std::span<const QuestionRow> questionRows();
std::span<const ShopRow> shopRows();
std::span<const ResidentRow> residentRows();
std::span<const StandRow> standRows();
std::span<const std::string_view> sayings();
std::span<const PartRow> partRows();
std::span<const StrikeRow> strikeRows();
std::span<const EffectSetRow> effectSetRows();
std::span<const EffectRow> effectRows();
std::span<const StateRow> stateRows();
std::span<const OptionRow> optionRows();

/** The row with an id, or nullptr. */
template <typename Row>
const Row* rowOf(std::span<const Row> rows, int id)
{
	for (const Row& row : rows)
		if (row.id == id)
			return &row;
	return nullptr;
}

inline const ItemRow* item(int id) { return rowOf(itemRows(), id); }
inline const SkillRow* skill(int id) { return rowOf(skillRows(), id); }
inline const MonsterRow* monster(int id) { return rowOf(monsterRows(), id); }
inline const NpcRow* npc(int id) { return rowOf(npcRows(), id); }
inline const MapRow* map(int id) { return rowOf(worldMaps(), id); }
inline const QuestRow* quest(int id) { return rowOf(questRows(), id); }

/** A learned skill is one level of a skill: its id on the wire holds both. */
constexpr int skillLevelId(int skillId, int level) { return skillId * 20 + level; }
constexpr int skillOfLevelId(int id) { return id / 20; }
constexpr int levelOfLevelId(int id) { return id % 20; }

/** The plain blow stays free, however well it is learned. */
constexpr int manaFor(const SkillRow& skill, int level)
{
	return skill.mana == 0 ? 0 : skill.mana + std::max(0, level - 1);
}

/** A menu entry's caption and the choices behind it. */
std::vector<std::string_view> textsOf(std::string_view caption);

/** Experience from one level to the next, and the level that a total makes. */
constexpr int highestLevel = 100;
std::int64_t experienceOfLevel(int level);
int levelOf(std::int64_t experience);

} // namespace practice
