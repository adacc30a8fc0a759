#pragma once

#include <cstdint>
#include <string>
#include <utility>

#include "core/Array.h"
#include "core/Containers.h"
#include "core/Ref.h"

namespace vestarn {

class Char;
class Item;

/** The icon of a school; 0 for any other number. */
int classIcon(int classId);

/** A member of the player's party, or a party in a list. */
struct Party : Shared {
	Party(int classId, int level, std::string name, int size);
	Party(int charId, int classId, std::string name, bool isLock);

	/** Finds the members' characters on the map again. */
	static void refreshAll();
	static void refresh(const Ref<Char>& cc);
	static void clear(int charId);

	/** The own party's members on this map, without the player. */
	static MyVector<Ref<Char>> companions();

	int charId = 0;
	int level = 0;
	std::int16_t iconId = 0;
	std::string name;
	bool isLock = false;
	Weak<Char> character;
	int size = 0;
};

/** A clan member. */
struct Member : Shared {
	Member(int classId, int level, int type, std::string name, int pointClan, bool isOnline);

	int iconId = 0;
	int level;
	int type; // one of Clan::TYPE_...
	std::string name;
	bool isOnline;
	int pointClan;
	int pointClanWeek = 0;
};

class Clan {
public:
	static constexpr int TYPE_NORMAL = 0, TYPE_UUTU = 1, TYPE_TRUONGLAO = 2, TYPE_TOCPHO = 3,
						 TYPE_TOCTRUONG = 4;

	/** Makes the shown log from the server's. */
	void writeLog(const std::string& data);

	std::string name, main_name, assist_name;
	std::string reg_date, log, alert;
	int exp = 0, expNext = 0, level = 0, itemLevel = 0, icon = 0;
	int coin = 0, freeCoin = 0, coinUp = 0, total = 0, use_card = 0, openDun = 0;
	MyVector<Ref<Member>> members;
	Array<Ref<Item>> items;
};

/** The clan's guardian beast. */
struct Clan_ThanThu : Shared {
	Clan_ThanThu(std::string name, int stars, int idIconItem, int idThanThu, int time_aptrung,
				 std::string str_trungno, MyVector<std::string> vecInfo, int curExp, int maxExp);

	std::string name;
	std::int8_t stars;
	std::int16_t idIconItem, idThanThu;
	int time_aptrung;
	std::string str_trungno;
	MyVector<std::string> vecInfo;
	int curExp, maxExp;
	std::int64_t timeStartThanThu;
};

struct Friend : Shared {
	enum Type { added = 0, mutual = 3, waiting = 4 }; // the last one waits for the player's answer

	Friend(std::string name, int type) : friendName(std::move(name)), type(static_cast<std::int8_t>(type)) {}

	std::string friendName;
	std::int8_t type;
};

/** A row of a ranking. */
struct Ranked : Shared {
	int id = 0;
	std::string name;
	int ranked = 0;
	std::string place;
};

/** A row of the list of arena matches. */
struct DunItem : Shared {
	int id = 0; // the match's zone
	std::string name1, name2;
};

} // namespace vestarn
