/*
 * Fills the rows for parties, clan members and the clan's beast, and keeps party members tied to
 * their characters. Each party entry holds its character weakly, so refreshAll, refresh and clear
 * renew or drop that link in the shared GameScr::vParty, and companions reads it. The clan log is
 * cut into lines, then into fields, and put together again with the words of the loaded language.
 */
#include "data/SocialRecords.h"

#include "chars/Char.h"
#include "core/Clock.h"
#include "core/Guard.h"
#include "core/Numbers.h"
#include "data/mResources.h"
#include "gamescreen/World.h"
#include "panels/PanelLists.h"
#include "shell/MarroUtil.h"
#include "shell/Res.h"

namespace vestarn {

namespace {

/** How the log shows a kind of entry: the font, and the text after the name. */
struct LogKind {
	const char* font;
	int activity;
};

constexpr LogKind logKinds[] = {{"c0", 1}, {"c1", 2}, {"c2", 3}, {"c1", 4}, {"c1", 5}, {"c2", 6}};

// The fields are a name, a kind, an amount and a last text. Kind 0 gives font c0, the name,
// CLAN_ACTIVITY[1], the amount, CLAN_ACTIVITY[0] and the last text; a kind outside the table gives
// the bare name.
std::string logLine(const std::string& entry)
{
	const Array<std::string> fields = Res::split(entry, ",");
	const int kind = parseNumber(fields[1]);
	if (kind < 0 || kind >= std::ssize(logKinds))
		return fields[0];
	const auto& [font, activity] = logKinds[kind];
	return text(font, fields[0], " ", mResources::CLAN_ACTIVITY[activity], " ",
				MarroUtil::numberToString(fields[2]), " ", mResources::CLAN_ACTIVITY[0], " ", fields[3]);
}

} // namespace

int classIcon(int classId)
{
	constexpr int icons[] = {647, 1182, 1181, 643, 645, 676, 1119};
	return classId >= 0 && classId < std::ssize(icons) ? icons[classId] : 0;
}

Party::Party(int classId, int level, std::string name, int size)
	: level(level), iconId(static_cast<std::int16_t>(classIcon(classId))), name(std::move(name)), size(size)
{}

Party::Party(int charId, int classId, std::string name, bool isLock)
	: charId(charId), iconId(static_cast<std::int16_t>(classIcon(classId))), name(std::move(name)),
	  isLock(isLock), character(GameScr::characterById(charId))
{}

// The player's own entry keeps its link; every other one is overwritten with the result of the
// search.
void Party::refreshAll()
{
	for (const auto& member : GameScr::vParty)
		if (member->charId != Char::getMyChar()->charID)
			member->character = GameScr::findCharInMap(member->charId);
}

// Stops at the first entry with this id; a character from outside the party changes nothing.
void Party::refresh(const Ref<Char>& cc)
{
	for (const auto& member : GameScr::vParty)
		if (member->charId == cc->charID) {
			member->character = cc;
			return;
		}
}

void Party::clear(int charId)
{
	for (const auto& member : GameScr::vParty)
		if (member->charId == charId) {
			member->character = nullptr;
			return;
		}
}

// A member whose link is empty is passed over, so the result can be shorter than the party.
MyVector<Ref<Char>> Party::companions()
{
	MyVector<Ref<Char>> here;
	for (const auto& member : GameScr::vParty)
		if (const Ref<Char> c = member->character.get(); c && c != Char::getMyChar())
			here.addElement(c);
	return here;
}

Member::Member(int classId, int level, int type, std::string name, int pointClan, bool isOnline)
	: iconId(classIcon(classId)), level(level), type(type), name(std::move(name)), isOnline(isOnline),
	  pointClan(pointClan)
{}

void Clan::writeLog(const std::string& data)
{
	log.clear();
	for (const auto& line : Res::split(data, "\n")) {
		// Trimmed first, so that a line of blanks counts as empty and doesn't reach logLine, which
		// reads a second field at once.
		const std::string entry = trim(line);
		if (!entry.empty())
			guard("clan log", [&] { log += logLine(entry) + "\n"; });
	}
}

Clan_ThanThu::Clan_ThanThu(std::string name, int stars, int idIconItem, int idThanThu, int time_aptrung,
						   std::string str_trungno, MyVector<std::string> vecInfo, int curExp, int maxExp)
	: name(std::move(name)), stars(static_cast<std::int8_t>(stars)),
	  idIconItem(static_cast<std::int16_t>(idIconItem)), idThanThu(static_cast<std::int16_t>(idThanThu)),
	  time_aptrung(time_aptrung), str_trungno(std::move(str_trungno)), vecInfo(std::move(vecInfo)),
	  curExp(curExp), maxExp(maxExp), timeStartThanThu(Clock::steady())
{}

} // namespace vestarn
