#pragma once

#include "practice/Accounts.h"
#include "practice/Company.h"
#include "practice/Connection.h"
#include "practice/FrameLog.h"
#include "practice/Ground.h"
#include "practice/Kept.h"
#include "practice/Mischief.h"
#include "practice/Pictures.h"
#include "practice/Schedule.h"

#include <any>
#include <chrono>
#include <functional>
#include <random>
#include <typeindex>
#include <unordered_map>

namespace practice {

struct Session;
struct Place;

/** Somebody who stands in the world: a client's character, or one that the world moves by itself. */
struct Figure {
	int id = 0;
	Hero* hero = nullptr;
	Session* session = nullptr; ///< nullptr for those the world moves
	Place* place = nullptr;
	int x = 0, y = 0;
	int skill = 0;
	int foe = 0; ///< the figure that struck it last

	struct State {
		Ms until = 0;
		int power = 0;
		Ms due = 0; ///< when it does next what it does
	};
	std::map<int, State> states{}; ///< by their numbers
	int pkMode = 0;
	int strongerPercent = 0; ///< by a skill on itself
	int party = 0;
	int clanPages = 0;         ///< that its client has asked for, a bit each
	std::vector<int> arrows{}; ///< of the captcha, still to be entered
	std::int64_t arrowsToldAt = 0;
	int duelWith = 0, pursues = 0; ///< figures
	std::map<int, Ms> ready{};     ///< from when each skill can be used again
	Ms countedUntil = 0;           ///< of the time that it has played

	/** What an NPC has asked, and what comes of the answer. */
	struct Question {
		int npc = -1;
		std::function<void(std::size_t answer)> then{};
	} question{};

	bool dead() const { return hero->hp <= 0; }
};

struct Beast {
	const MonsterRow* row;
	int x, y;
	int hp, rank;
	int angryAt = 0;  ///< figure that it fights
	Ms heldUntil = 0; ///< frozen or blown about
};

struct Fallen {
	int id;
	Stack stack;
	int x, y;
};

/** One zone of a map, with everything on it. */
struct Place {
	const MapRow* map;
	const Ground* ground;
	int zone;
	std::vector<Beast> beasts;
	std::vector<Fallen> fallen;
	std::vector<Figure*> figures;

	// On the last floor of a cave.
	std::set<std::string> fighters{}; ///< since it was full of monsters
	Ms leftAt = 0;                    ///< by the last one who was there
};

/** A client, from its first byte to the end of its line. */
struct Session {
	std::shared_ptr<Connection> line;
	bool keyed = false;
	int zoom = 2;
	bool isPhone = false;
	Account* account = nullptr;
	bool locked = false; ///< until the protection code is given
	Figure* figure = nullptr;
	std::map<int, Ms> lastDue{}; ///< of the answers that are still under way, by those that keep their order
};

/** What somebody may ask of somebody else. */
enum class Wish { Trade, Party, JoinParty, Clan, JoinClan, Duel };

/** One side of a trade. The offer is fixed once it is locked. */
struct Deal {
	int with = 0; ///< figure
	enum Stage { Open, Locked, Accepted } stage = Open;
	int coins = 0;
	std::vector<std::pair<std::size_t, Stack>> offer{}; ///< cells of the own bag, and what lay there
};

/** The whole world, on one thread. */
class Realm {
public:
	struct Options {
		std::filesystem::path pictures = "world";
		std::filesystem::path keep{};
		unsigned seed = 1;
		int residents = 3;           ///< figures that the world moves by itself, at most as many as it has
		bool followsRealTime = true; ///< else it begins at noon: days end at the same time in each run
	};

	explicit Realm(const Options& options);

	void welcome(asio::ip::tcp::socket socket);
	void closeAll();

	void send(Session& session, Out message);
	void tell(const Figure& figure, Out message);
	/** To all who stand there, but one. */
	void tellAll(const Place& place, const Out& message, const Figure* except = nullptr);

	/** Puts a hero into the world; it stands nowhere until enter(). */
	Figure& appear(Hero& hero, Session* session, bool isShadow = false);
	void vanish(Figure& figure);
	/** Its character leaves the world, too. */
	void leaveAccount(Session& session);
	Figure* figure(int id);
	Figure* figureNamed(std::string_view name);
	const std::unordered_map<int, std::unique_ptr<Figure>>& allFigures() const { return figures_; }
	const std::map<int, std::unique_ptr<Session>>& allSessions() const { return sessions_; }

	/** nullptr when there is no such map or zone. */
	Place* place(int map, int zone);

	/** What one family of requests remembers of a character, beside what it is. */
	template <class Memory>
	Memory& memory(const Figure& figure)
	{
		Hero& owner = *figure.hero;
		Remembered& place = remembered<Memory>(owner);
		place.keep = [&place, &owner] {
			Kept now;
			now(place.day, *std::any_cast<Memory>(&place.value));
			owner.memories[Memory::name] = now.line();
		};
		if (figure.session)
			changedMemories_.insert(&place);
		return *std::any_cast<Memory>(&place.value);
	}
	/** To look at; the character may be away. */
	template <class Memory>
	const Memory& memory(const Hero& owner)
	{
		return *std::any_cast<Memory>(&remembered<Memory>(owner).value);
	}

	/** Days since 1970 where the world runs; they also pass when its clock is turned by hand. */
	std::int64_t today() const { return (began_ + schedule.now()) / day; }
	/** Of those that begin on Mondays. */
	static std::int64_t weekOf(std::int64_t day) { return (day + 3) / 7; }
	int secondsLeftToday() const { return static_cast<int>((day - (began_ + schedule.now()) % day) / 1000); }
	/** The time in the manner of std::put_time, or that of another day. */
	std::string written(const char* format, std::int64_t daysFromNow = 0) const;

	/** The other one may agree to it for a while. */
	void ask(Wish wish, const Figure& by, const Figure& of);
	/** Whether it was asked; that counts once. */
	bool wasAsked(Wish wish, const Figure& by, const Figure& of);
	/** All who have asked it, and ask no longer. */
	std::vector<Figure*> refuse(Wish wish, const Figure& of);

	/** Whatever a hero does each day begins anew on the first call of a day. */
	void beginDay(Hero& hero) const;
	/** Adds what has passed since to the time that it has played. */
	void countTime(Figure& figure);
	/** Time passes. What it has brought, and what players have done, is kept each second. */
	void advance(Ms span);
	/** Keeps what has changed. Players are told when the disk refuses it, and when it takes it again; whoever
	 * comes meanwhile is told at the door. */
	void save();
	/** Whether the disk has taken all of it. */
	bool isKept() const { return isKept_; }
	/** Keeps all, once everybody has left. False when something is lost. */
	bool end();

	int roll(int from, int to) { return std::uniform_int_distribution(from, to)(dice_); }
	int newThing() { return nextThing_ = nextThing_ % 30000 + 1; }

	Schedule schedule;
	Accounts accounts;
	Pictures pictures;
	FrameLog log;
	Mischief mischief;
	std::map<int, Party> parties;
	int lastParty = 0;
	std::optional<bool> luck;  ///< of every craft, when somebody has decided it
	std::map<int, Deal> deals; ///< by figure
	std::map<std::string, Clan> clans;
	LuckyDraw luckyDraw;
	std::vector<Sale> sales;                      ///< of the auction, the newest last
	std::vector<std::unique_ptr<Hero>> residents; ///< of the figures that the world moves

private:
	static constexpr Ms day = 24 * 3600 * 1000;

	void makePlaces();
	void remember();
	void gatherChanges();
	bool makeRoom();
	void received(Session& session, const Frame& frame);
	void answer(Session& session, const Frame& frame);
	void sendKey(Session& session);
	void sendLate(Session& session, Code code, Bytes frame);
	void closed(int id);

	struct Remembered {
		std::any value;
		std::int64_t day = 0; ///< when it was asked for last
		std::function<void()> keep;
	};
	template <class Memory>
	Remembered& remembered(const Hero& owner)
	{
		Remembered& place = memories_[{owner.name, typeid(Memory)}];
		if (!place.value.has_value()) {
			Memory memory;
			const auto line = owner.memories.find(Memory::name);
			Kept kept(line == owner.memories.end() ? "" : line->second);
			kept(place.day, memory);
			place.value = std::move(memory);
		}
		if (const std::int64_t before = std::exchange(place.day, today()); before != today())
			if constexpr (requires(Memory & memory) { memory.newDay(before, today()); })
				std::any_cast<Memory>(&place.value)->newDay(before, today());
		return place;
	}
	std::map<std::pair<std::string, std::type_index>, Remembered> memories_;
	std::set<Remembered*> changedMemories_; ///< perhaps
	bool isKept_ = true;
	Ms savedAt_ = 0;
	struct Asked {
		Wish wish;
		int by, of;
		Ms until;
	};
	std::vector<Asked> asked_;
	Ms began_; ///< by the clock on the wall
	std::mt19937 dice_;
	std::map<int, Ground> grounds_;
	std::vector<std::unique_ptr<Place>> places_;
	std::unordered_map<int, std::unique_ptr<Figure>> figures_;
	std::map<int, std::unique_ptr<Session>> sessions_;
	int nextLine_ = 0, nextFigure_ = 0, nextThing_ = 0;
};

} // namespace practice
