#pragma once

#include "practice/Bonuses.h"
#include "practice/Realm.h"

/** What a client may send, family by family, and what one family asks of another. */
namespace practice {

/** Before there is a character in the world. */
struct DoorRow {
	Code code;
	void (*handle)(Realm&, Session&, In&);
};

/** With a character that stands somewhere. */
struct PlayRow {
	Code code;
	void (*handle)(Realm&, Figure&, In&);
};

std::span<const DoorRow> doorRows();
std::span<const DoorRow> dataRows();
std::span<const PlayRow> travelRows();
std::span<const PlayRow> fightRows();
std::span<const PlayRow> growthRows();
std::span<const PlayRow> belongingRows();
std::span<const PlayRow> mountRows();
std::span<const PlayRow> lookRows();
std::span<const PlayRow> marketRows();
std::span<const PlayRow> tradeRows();
std::span<const PlayRow> auctionRows();
std::span<const PlayRow> peopleRows();
std::span<const PlayRow> talkRows();
std::span<const PlayRow> companyRows();
std::span<const PlayRow> craftRows();
std::span<const PlayRow> gemRows();
std::span<const PlayRow> protectionRows();
std::span<const PlayRow> clanRows();
std::span<const PlayRow> duelRows();
std::span<const PlayRow> luckRows();
std::span<const PlayRow> featureRows();
/** A feature screen, as if the client had asked for it. False when nothing stands behind that message. */
bool showFeature(Realm& realm, Figure& figure, Code code);
std::span<const PlayRow> dailyRouteRows();
std::span<const PlayRow> unopenedRows();

/** A line at the edge of the player's screen. */
void notice(Realm& realm, const Figure& figure, std::string_view text);
/** A box that the player closes; it also ends the client's please-wait box. */
void dialog(Realm& realm, const Figure& figure, std::string_view text);

/** Whether somebody still waits for it, and near enough; else it is said. */
bool isAwaited(Realm& realm, Wish wish, const Figure* by, const Figure& of);

/** The disk may be full. */
void tellWhetherKept(Realm& realm, const Figure& figure);

/** An NPC speaks to the player. */
void say(Realm& realm, const Figure& figure, int npc, std::string_view text);
/** With answers to choose from; the next thing that the player says to them is one. */
void askPlayer(Realm& realm, Figure& figure, int npc, std::string_view text,
			   const std::vector<std::string_view>& answers, std::function<void(std::size_t answer)> then);

// Records that several messages carry.
void writeCells(Out& out, const Cells& cells, bool (*hasLevel)(const ItemRow&) = hasUpgrade);
void writeWorn(Out& out, const Hero& hero);
void writeSecondSet(Out& out, const Hero& hero);
void writeNoFashion(Out& out);
void writeOther(Out& out, const Figure& figure);
Out ownCharacter(const Figure& figure);

// The four tables and their versions.
const Out& dataTable();
const Out& mapTable();
const Out& skillTable();
const Out& itemTable();
int versionOf(const Out& table);

/** The picture of a part in one of its poses. */
int pictureOf(int part, int image);

/** Adds how the parts of a figure look on a mount. */
Out writeRiders(Out out);

// Travel.
/** The village that a character comes home to. */
struct Home {
	static constexpr auto name = "home";
	void each(auto& kept) { kept(map); }

	int map = 22;
};
void enter(Realm& realm, Figure& figure, Place& place, int x, int y);
void leave(Realm& realm, Figure& figure);
// Whoever lies dead rises there.
void goHome(Realm& realm, Figure& figure);
void goTo(Realm& realm, Figure& figure, int map);
void showZones(Realm& realm, const Figure& figure);

// Fight.
constexpr Ms blowArrives = 800; ///< a client shows the attack first
void hurt(Realm& realm, Figure& figure, int damage);
/** The experience for a monster. Who is far above it learns little from it. */
std::int64_t lessonOf(const MonsterRow& row, const Hero& hero);
/** In hundredths of a percent. */
int criticalChance(const Hero& hero);
/** Whether the skill can be used again. */
bool isRested(const Realm& realm, const Figure& figure, const SkillRow& used);
void populate(Realm& realm, Place& place);
void sendHealth(Realm& realm, const Figure& figure);

// Beasts.
void beastStrikesBack(Realm& realm, Place& place, std::size_t index);
/** Those of the elements leave more than a wound on a beast. */
void touchWithElement(Realm& realm, const Figure& figure, std::size_t index);

// Caves.
/** On the last floor the hero takes part in what comes of it. */
void fightInCave(const Figure& figure);
/** Monsters of the last floor stay dead while somebody is there. With the last one the cave is won. */
bool fallsInCave(Realm& realm, Place& place);
void leaveCave(Realm& realm, Hero& hero, Place& place);
void rewardForCaves(Realm& realm, Figure& figure, int npc);
/** Whoever was away when a cave was won. */
void remindOfCaves(Realm& realm, const Figure& figure);

// Effects on the map.
enum MapEffect { spikes };
void sendMapEffect(Realm& realm, Figure& figure, In& in);

// States.
constexpr int fed = 0;
/** For a while; one who has it already has it for longer. */
void putState(Realm& realm, Figure& figure, int state, Ms lasts, int power);
/** Whoever was away has as much left as before. */
void goOnEating(Realm& realm, Figure& figure);

// Fighters.
Hero heroOf(const ResidentRow& row);
/** Players who hunt on their maps while somebody is there to see it. */
void wakeFighters(Realm& realm);
/** The one of a class comes to somebody's side, or against it. */
Figure& callFighter(Realm& realm, Figure& to, int classId, bool isAgainst, bool isShadow = false);
/** Each has a shadow, which the daily route sends after people. Clients know it by an id below zero. */
std::string fighterName(const Realm& realm, int classId, bool isShadow);
/** A player may have had the name first. */
std::string freeName(const Realm& realm, std::string name);

// Growth.
void gainExperience(Realm& realm, Figure& figure, std::int64_t amount);
void joinClass(Realm& realm, Figure& figure, int classId);
/** All of its class that its level allows. */
void learnSkills(Hero& hero);
/** The client's copy of speed and limits, which many answers begin with. */
void writeLimits(Out& out, const Hero& hero);
/** After an honour that changes them. */
void sendSkills(Realm& realm, const Figure& figure);

// Belongings. A gift that finds no room stays where it is.
bool give(Realm& realm, Figure& figure, const Stack& stack);
void take(Realm& realm, Figure& figure, int cell, int quantity);
void sendMoney(Realm& realm, const Figure& figure);

/** With the price where the shop's own answer has no place for it. */
std::string describe(const ItemRow& row);
/** Its element and what it gives, with which the details of wearables, mounts and gems end. */
void writeOptions(Out& out, const Stack& stack);

/** A trade that is under way ends, and nothing has changed hands. */
void endTrade(Realm& realm, const Figure& figure);

/** One of the pages of what players sell each other. */
void showAuction(Realm& realm, const Figure& figure, int page);
/** What a player whom the world moves has on sale. */
void stockStand(Hero& hero);
/** After a restart, when the world may have more on sale itself. */
void numberOffers(Realm& realm);
int secondsLeft(const Realm& realm, const Offer& offer);
/** The own goods come back for nothing; false when the bag has no room. */
bool takeBack(Realm& realm, Figure& figure, int offer);

// Mounts.
bool isMount(const ItemRow& item);
void mount(Realm& realm, Figure& figure, int cell);
Out mountsOf(const Figure& figure);
/** What follows the owner, or that nothing does. */
void showPet(Realm& realm, const Figure& owner, const Figure& to);

// Looks.
std::span<const LookRow> allLooks();
/** A layer, or "all" of them; false when there is none of that name. */
bool changeLook(Realm& realm, Figure& figure, std::string_view layer, int level);
void showLooks(Realm& realm, const Figure& whose, const Figure& to);
/** Its realm, its rank and its VIP level, which stand beside the own health. */
void tellRank(Realm& realm, const Figure& figure);
void gainFame(Realm& realm, Figure& figure, int fame);
/** Puts an item on the beast, in place of what is there. */
void dressBeast(Realm& realm, Figure& figure, int item, int slot);
/** The tailed beast of somebody helps against a monster of the map. */
void beastHelps(Realm& realm, Figure& figure, int target);
Out followerSheet(const LookRow& look, const Bytes& picture);

// Quests.
/** nullptr when the quest has not been taken. */
const QuestStepRow* currentStep(const Hero& hero);
/** Some quests are the business of the hero's own school. */
int personFor(const Hero& hero, int npc);
/** What the quest adds on top of the NPC's own menu; empty when it has nothing to do with them. */
std::string questCaption(const Hero& hero, int npc);
/** Who has work next, for whoever ends what they say with it: clients show only in which village that is. */
std::string callTo(const Hero& hero, int speaker);
/** Whoever has not talked to anybody yet reads again and again how that is done. */
void greetNewcomer(Realm& realm, const Figure& figure);
void talkAboutQuest(Realm& realm, Figure& figure, int npc);
/** For clients that choose without the menu; false when there is nothing to take or to answer. */
bool takeQuest(Realm& realm, Figure& figure, int npc, std::size_t entry);
/** Whoever gave the quest gives what it needs again: the bag was full, or it is lost. */
void renewWhatIsNeeded(Realm& realm, Figure& figure, int npc);
void sendQuest(Realm& realm, const Figure& figure);
/** Of the quest that the hero has come to. */
void beginStep(Realm& realm, Figure& figure, int step);
/** The quests before that one are behind the hero. */
void passQuests(Realm& realm, Figure& figure, int next);
/** Takes an order, gives it up, hands it in, or goes where it is to be carried out. */
void handleOrder(Realm& realm, Figure& figure, int npc, int kind, std::size_t option);
void handleGlory(Realm& realm, Figure& figure, int npc, std::size_t option);
void sendOrder(Realm& realm, const Figure& figure, int kind);
struct OrderCount {
	int left, aDay;
};
/** How many more can be handed in today. */
OrderCount ordersLeft(const Realm& realm, Hero& hero, int kind);
// A monster, or the fighter of a class, has fallen that an order, or the daily route, may ask for.
void orderProgress(Realm& realm, Figure& figure, const Beast& beast);
void routeProgress(const Figure& figure, int fallen, bool isFighter = false);
/** The hero may have come closer to a goal. */
void questProgress(Realm& realm, Figure& figure, Goal goal, int target);

/** True when the step of the quest asks for the use of what lies in the cell. */
bool useForQuest(Realm& realm, Figure& figure, int cell);
/** Whoever is escorted comes along, unless they are left behind. */
void leadOn(Realm& realm, Figure& figure);
/** Whether the step of the quest collects it where the hero stands. */
bool isWantedForQuest(const Figure& figure, int item);

/** Whoever has a code begins behind it. */
void sendProtection(Realm& realm, Figure& figure);
/** The figure stands still until the player has entered the arrows. */
void startCaptcha(Realm& realm, Figure& figure);

// Company.
void leaveParty(Realm& realm, Figure& figure);
/** Clients forget a party of one with the next map. */
void leaveLoneParty(Realm& realm, Figure& figure);
/** Also one whom the world moves; nullptr when there is nobody of that name. */
Hero* heroNamed(Realm& realm, std::string_view name);

// Clans.
/** Those whom the world moves have one to join. */
void foundOldClan(Realm& realm);
/** After a restart: who belongs to one, and what it has taught them. */
void gatherClans(Realm& realm);
/** Each member knows what the clan has learned. */
void teachClan(Realm& realm, const Clan& clan);
void foundClan(Realm& realm, Figure& figure, const std::string& name);
/** nullptr without one. */
Clan* clanOf(Realm& realm, const Hero& hero);
bool leadsClan(const Hero& hero);
/** From its own coins, if somebody asks who may spend them; else it is said why not. */
bool clanPays(Realm& realm, const Figure& figure, int price);
const Stack* clanStack(Realm& realm, const Hero& hero, std::size_t cell);

// Duels and pursuits.
/** Whether the blow has ended a duel, which nobody dies of. */
bool endsDuel(Realm& realm, Figure& winner, Figure& loser, int damage);
void leaveDuel(Realm& realm, Figure& figure);
/** Its own one and those of it: they last as long as both live and stand on one map. */
void endPursuits(Realm& realm, const Figure& figure);
/** Killers are remembered. */
void rememberKiller(Realm& realm, Figure& killer, const Figure& killed);

/** What the last visit to the sanctum has brought, and the chests that wait. */
void reviewSanctum(Realm& realm, const Figure& figure);

/** What the elder of the village has to tell: see data/menus.inc. */
void tellNews(Realm& realm, Figure& figure, int news);

/** Tells all about the player of a name. */
void inspect(Realm& realm, Figure& figure, In& in);

// Those that the world moves.
void wakeResidents(Realm& realm, int count);
void gatherVisitors(Realm& realm);

} // namespace practice
