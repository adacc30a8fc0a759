/*
 * Turns one typed line into an act upon the practice Realm and answers with a text. obey parts the
 * line into words, looks the first one up in the commands table and hands the rest to that row's
 * function. clientIn and figureIn take the "@" word out of the list, so that what remains can be
 * read by position. Some commands act at once on a session or its Figure, others leave a setting
 * in realm.mischief or realm.luck. A word that doesn't fit throws Misunderstood, which obey turns
 * into an answer that begins with "error: ".
 */
#include "practice/Control.h"

#include "practice/Play.h"

#include <algorithm>
#include <charconv>
#include <sstream>

namespace practice {

namespace {

/** What was typed makes no sense; the text goes back to who typed it. */
struct Misunderstood : std::runtime_error {
	using std::runtime_error::runtime_error;
};

using Words = std::vector<std::string>;

/** Parts a line at its blanks; quotes hold a text together, and \\ takes the next letter as it is. */
Words wordsOf(std::string_view line)
{
	Words words;
	bool quoted = false, inWord = false;
	for (std::size_t at = 0; at < line.size(); ++at) {
		// A blank parts words only outside quotes; a quote that is never closed therefore holds
		// everything up to the end of the line.
		if (!quoted && std::string_view(" \t\r\n").find(line[at]) != std::string_view::npos) {
			inWord = false;
			continue;
		}
		// The first letter after a blank opens a new word, and a quote counts as such a letter, so
		// that "" gives an empty word instead of none.
		if (!std::exchange(inWord, true))
			words.emplace_back();
		// The quotes themselves are dropped and may stand in the middle of a word: U:"Xin chào"
		// becomes the single word U:Xin chào. After a backslash the next letter is taken here and
		// skipped by the loop, so it neither parts words nor toggles the quotes. A backslash at
		// the very end of the line stands for itself.
		if (line[at] == '"')
			quoted = !quoted;
		else
			words.back() += line[at] == '\\' && at + 1 < line.size() ? line[++at] : line[at];
	}
	return words;
}

// Takes the whole text or nothing: "12" gives 12, while "12a", "+5", an empty text and a number
// too large for 64 bits all throw.
std::int64_t numberOf(std::string_view text)
{
	std::int64_t number = 0;
	const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
	if (error != std::errc() || end != text.data() + text.size())
		throw Misunderstood("not a number: " + std::string(text));
	return number;
}

/** One that makes sense where it is asked for. */
int numberIn(std::string_view text, int from, int to)
{
	// Compared while still 64 bits wide, so that a huge number is refused before the cast could
	// wrap it into the range.
	const std::int64_t number = numberOf(text);
	if (number < from || number > to)
		throw Misunderstood(std::string(text) + " is not between " + std::to_string(from) + " and " +
							std::to_string(to));
	return static_cast<int>(number);
}

// The reference points into words and is good only until that word is erased or moved; takeCode
// copies its word for this reason.
const std::string& wordAt(const Words& words, std::size_t at)
{
	if (at >= words.size())
		throw Misunderstood("something is missing");
	return words[at];
}

/** "@3" names a client; without it the newest one is meant. */
Session& clientIn(Realm& realm, Words& words)
{
	const auto& sessions = realm.allSessions();
	if (sessions.empty())
		throw Misunderstood("no client is connected");
	// The "@" word may stand anywhere in the list; the first one found counts.
	const auto name =
		std::ranges::find_if(words, [](const std::string& word) { return word.starts_with('@'); });
	if (name == words.end())
		return *sessions.rbegin()->second;
	// The number has to be read before the erase, since name points at the word that goes. The
	// erase then closes the gap: "go 5 @3" leaves just "5" for the command.
	const auto session = sessions.find(static_cast<int>(numberOf(std::string_view(*name).substr(1))));
	words.erase(name);
	if (session == sessions.end())
		throw Misunderstood("no such client");
	return *session->second;
}

// For commands that need somebody in the world: a client that is connected but has no figure yet
// is refused here, so callers may use the reference without a check.
Figure& figureIn(Realm& realm, Words& words)
{
	Session& session = clientIn(realm, words);
	if (!session.figure)
		throw Misunderstood("the client has no character in the world yet");
	return *session.figure;
}

/** Two digits of a byte each: 0a1bff. */
Bytes bytesIn(std::string_view digits)
{
	// Half the digits, rounded down, so the loop never reads past the end even when their number
	// is odd: "0a1" fills one byte and is refused below, "0a1bff" gives 10, 27 and 255.
	Bytes bytes(digits.size() / 2);
	for (std::size_t at = 0; at < bytes.size(); ++at) {
		const char* pair = digits.data() + 2 * at;
		// The end pointer alone is proof enough: it stands behind the pair only if both were
		// digits of base 16, and two of them always fit into a byte.
		if (std::from_chars(pair, pair + 2, bytes[at], 16).ptr != pair + 2)
			throw Misunderstood("not bytes in pairs of digits: " + std::string(digits));
	}
	if (digits.size() % 2 != 0)
		throw Misunderstood("not bytes in pairs of digits: " + std::string(digits));
	return bytes;
}

// Appends one field to the message. Order matters to whoever reads it, so send calls this word by
// word as typed.
void writeField(Out& out, std::string_view word)
{
	// Only the first colon parts type from value; a text may hold more of them, as U:12:30 writes
	// "12:30".
	const std::size_t colon = word.find(':');
	if (colon == std::string_view::npos)
		throw Misunderstood("a field is type:value, not " + std::string(word));
	const std::string_view type = word.substr(0, colon), value = word.substr(colon + 1);
	// Types that differ only in how the reader takes them share a branch: z:1, ub:1 and b:1 are
	// written by the same call.
	if (type == "U")
		out.U(value);
	else if (type == "b" || type == "ub" || type == "z")
		out.b(static_cast<int>(numberOf(value)));
	else if (type == "s" || type == "us")
		out.s(static_cast<int>(numberOf(value)));
	else if (type == "i")
		out.i(numberOf(value));
	else if (type == "l")
		out.l(numberOf(value));
	else if (type == "x")
		out.raw(bytesIn(value));
	else
		throw Misunderstood("no such type: " + std::string(type));
}

/** Either a name, or a space and a number. */
Code takeCode(Words& words)
{
	// A copy, because the erase on the next line would leave a reference pointing at another word.
	const std::string first = wordAt(words, 0);
	words.erase(words.begin());
	if (const CodeRow* row = findCode(first))
		return row->code;
	struct Row {
		std::string_view name;
		Space space;
	};
	constexpr Row spaces[] = {
		{"main", Space::Main}, {"notlogin", Space::NotLogin}, {"notmap", Space::NotMap}, {"sub", Space::Sub}};
	const auto row = std::ranges::find(spaces, first, &Row::name);
	if (row == std::end(spaces))
		throw Misunderstood("no such message: " + first);
	// The space has been erased, so the number is now the first word. The cast keeps the low eight
	// bits: "main 230" and "main -26" name the same message.
	const auto value = static_cast<std::int8_t>(numberOf(wordAt(words, 0)));
	words.erase(words.begin());
	return {row->space, value};
}

// The client is taken out first, then the code, so that only fields are left for the loop. The
// message goes out after the last field has been written; a field that makes no sense throws
// before that, and the client gets nothing.
std::string send(Realm& realm, Words words)
{
	Session& session = clientIn(realm, words);
	Out out(takeCode(words));
	for (const std::string& word : words)
		writeField(out, word);
	realm.send(session, std::move(out));
	return "sent to client " + std::to_string(session.line->id);
}

std::string clients(Realm& realm, Words)
{
	std::string text;
	for (const auto& [id, session] : realm.allSessions()) {
		text += "@" + std::to_string(id);
		// A client that has no figure yet is still listed, by its number alone.
		if (const Figure* figure = session->figure)
			text += "  " + figure->hero->name + "  map " + std::to_string(figure->place->map->id) + "  x " +
					std::to_string(figure->x) + "  y " + std::to_string(figure->y) + "  HP " +
					std::to_string(figure->hero->hp);
		text += "\n";
	}
	return text.empty() ? "nobody" : text;
}

std::string received(Realm& realm, Words words)
{
	std::string text;
	for (const Received& frame : realm.log.received(words.empty() ? "" : words[0]))
		text += frame.text() + "\n";
	return text.empty() ? "nothing" : text;
}

/** The fields are those that clients send; what the server sends is found in its code. */
std::string codes(Realm&, Words words)
{
	// Indexed by the value of Space, so these names must stand in the order of that enum; they are
	// the same words that takeCode understands.
	constexpr std::string_view spaces[] = {"main", "notlogin", "notmap", "sub"};
	std::string text;
	for (const CodeRow& row : allCodes())
		if (words.empty() || row.name.find(words[0]) != std::string_view::npos)
			text += std::string(row.name) + "  " +
					std::string(spaces[static_cast<std::size_t>(row.code.space)]) + " " +
					std::to_string(row.code.value) + "  " + std::string(row.fields) + "\n";
	return text.empty() ? "no such message" : text;
}

std::string forget(Realm& realm, Words)
{
	realm.log.forget();
	return "forgotten";
}

std::string advance(Realm& realm, Words words)
{
	// A day at most. Unlike numberIn, the clamp doesn't refuse: -5 lets no time pass, and
	// 100000000 passes 86400000 ms.
	constexpr Ms longest = 24 * 3600 * 1000;
	realm.advance(std::clamp<Ms>(numberOf(wordAt(words, 0)), 0, longest));
	return std::to_string(realm.schedule.now()) + " ms";
}

std::string cut(Realm& realm, Words words)
{
	// The maximum comes before the cast, as a negative number would turn into an enormous unsigned
	// one; -1 cuts at 0.
	realm.mischief.cutAfter = static_cast<std::size_t>(std::max<std::int64_t>(0, numberOf(wordAt(words, 0))));
	return "the next answer ends early";
}

std::string falseLength(Realm& realm, Words words)
{
	realm.mischief.falseLength = static_cast<std::int32_t>(numberOf(wordAt(words, 0)));
	return "the next answer names a false length";
}

std::string drop(Realm& realm, Words words)
{
	// Without a number the line of a connected client is closed at once. With one nobody is
	// touched now; the time is kept in mischief for the next connection.
	if (words.empty() || words[0].starts_with('@')) {
		clientIn(realm, words).line->close();
		return "dropped";
	}
	realm.mischief.dropAfter = numberOf(words[0]);
	return "the next connection ends after " + words[0] + " ms";
}

std::string key(Realm& realm, Words words)
{
	struct Row {
		std::string_view name;
		Mischief::Key key;
	};
	constexpr Row kinds[] = {{"good", Mischief::Key::Good},
							 {"missing", Mischief::Key::Missing},
							 {"empty", Mischief::Key::Empty},
							 {"negative", Mischief::Key::Negative},
							 {"cut", Mischief::Key::Cut}};
	const std::string& first = wordAt(words, 0);
	if (const auto kind = std::ranges::find(kinds, first, &Row::name); kind != std::end(kinds)) {
		realm.mischief.key = kind->key;
		// A kind named by word does away with fixed numbers from an earlier command.
		realm.mischief.fixedKey.clear();
		return "key: " + first;
	}
	// Gathered apart and stored only when every number has passed, so a wrong one leaves the
	// former key in place. "key 1 2 3 4" gives four bytes; the kind chosen before is not changed.
	Bytes fixed;
	for (const std::string& word : words)
		fixed.push_back(static_cast<std::uint8_t>(numberIn(word, 0, 255)));
	if (fixed.size() > 127)
		throw Misunderstood("a key has 127 numbers at most");
	realm.mischief.fixedKey = std::move(fixed);
	return "key fixed";
}

// A switch that is left out means on: "silent" and "silent on" do the same, and a word other than
// on or off is refused.
bool isOn(const Words& words, std::size_t at)
{
	if (at >= words.size() || words[at] == "on")
		return true;
	if (words[at] != "off")
		throw Misunderstood("on or off, not " + words[at]);
	return false;
}

std::string silent(Realm& realm, Words words)
{
	realm.mischief.silent = isOn(words, 0);
	return realm.mischief.silent ? "silent" : "answering";
}

std::string late(Realm& realm, Words words)
{
	constexpr int longest = 60000;
	auto& late = realm.mischief.late;
	late.least = numberIn(wordAt(words, 0), 0, longest);
	// With one number both bounds are equal, so "late 200" means exactly 200 ms.
	late.most = words.size() > 1 ? numberIn(words[1], 0, longest) : late.least;
	// Set anew each time: a third word, whichever it is, turns it on, and "late 0" clears it
	// together with both bounds.
	late.isOutOfStep = words.size() > 2;
	return "answers are " + std::to_string(late.least) + " to " + std::to_string(late.most) + " ms late";
}

// One code is held at a time; naming another replaces it.
std::string withhold(Realm& realm, Words words)
{
	if (wordAt(words, 0) == "off")
		realm.mischief.withheld.reset();
	else
		realm.mischief.withheld = takeCode(words);
	return realm.mischief.withheld ? "withheld" : "sent again";
}

std::string refuse(Realm& realm, Words words)
{
	const std::string& text = wordAt(words, 0);
	realm.mischief.refusal = text == "off" ? "" : text;
	return realm.mischief.refusal.empty() ? "logins welcome" : "logins refused";
}

std::string bad(Realm& realm, Words words)
{
	// The reference stays good although clientIn erases a word below: this one matched a name
	// without "@", so the erased word stands behind it. Icons, monsters and people are switches
	// that last until "off"; command and ground send a single message each.
	const std::string& what = wordAt(words, 0);
	if (what == "icons")
		realm.mischief.hugeIcons = isOn(words, 1);
	else if (what == "monsters")
		realm.mischief.strangeMonsters = isOn(words, 1);
	else if (what == "people")
		realm.mischief.strangePeople = isOn(words, 1);
	else if (what == "command")
		realm.send(clientIn(realm, words), Out({Space::Main, 127}).i(1).U("?"));
	else if (what == "ground")
		realm.send(clientIn(realm, words), Out(code::REQUEST_MAPTEMPLATE).b(2).b(2).b(1).b(1).b(1).b(1));
	else
		throw Misunderstood("icons, monsters, people, command or ground");
	return what;
}

std::string school(Realm& realm, Words words)
{
	Figure& figure = figureIn(realm, words);
	figure.hero->classId = numberIn(wordAt(words, 0), 1, 6);
	// Skills of class 0 belong to no school and are kept; all others go, even when the class stays
	// the same, and learnSkills then fills up for the new classId.
	std::erase_if(figure.hero->skills, [](const auto& each) { return skill(each.first)->classId != 0; });
	// These records hold skill ids. Those that the hero has just lost are overwritten with 0xFF
	// before new skills are learnt, so no slot names a skill of the former class.
	for (const char* slots : {"KSkill", "OSkill"})
		std::ranges::replace_if(
			figure.hero->records[slots], [&](int id) { return !figure.hero->skills.contains(id); }, 0xFF);
	learnSkills(*figure.hero);
	joinClass(realm, figure, figure.hero->classId);
	return std::to_string(figure.hero->skills.size()) + " skills";
}

std::string fighter(Realm& realm, Words words)
{
	Figure& figure = figureIn(realm, words);
	const int classId = numberIn(wordAt(words, 0), 1, 6);
	const bool isAgainst = words.size() > 1;
	if (isAgainst && words[1] != "against")
		throw Misunderstood("against or nothing, not " + words[1]);
	return callFighter(realm, figure, classId, isAgainst).hero->name;
}

std::string state(Realm& realm, Words words)
{
	Figure& figure = figureIn(realm, words);
	// The bound comes from the table itself, so a row added to the states can be used at once, and
	// rowOf below gets an id within the number of rows.
	const int id = numberIn(wordAt(words, 0), 0, static_cast<int>(stateRows().size()) - 1);
	const int seconds = words.size() > 1 ? numberIn(words[1], 1, 3600) : 5;
	putState(realm, figure, id, seconds * 1000, 5);
	return std::string(rowOf(stateRows(), id)->name);
}

std::string slay(Realm& realm, Words words)
{
	Figure* figure = realm.figureNamed(wordAt(words, 0));
	if (!figure || !figure->place)
		throw Misunderstood("nobody of that name");
	// Exactly the health that is left, so the blow takes the same path as any other damage instead
	// of setting hp to 0.
	hurt(realm, *figure, figure->hero->hp);
	return figure->hero->name;
}

std::string gift(Realm& realm, Words words)
{
	Figure& figure = figureIn(realm, words);
	const int id = static_cast<int>(numberOf(wordAt(words, 0)));
	const int quantity = words.size() > 1 ? numberIn(words[1], 1, 30000) : 1;
	const int upgrade = words.size() > 2 ? numberIn(words[2], 0, 16) : 0;
	if (!item(id))
		throw Misunderstood("no such item");
	// What stacks is given in one call with the full quantity, anything else piece by piece: three
	// swords are three calls with quantity 1. When the room runs out midway, the pieces given
	// before stay in the bag.
	const bool stacks = item(id)->stacks;
	for (int piece = 0; piece < (stacks ? 1 : quantity); ++piece)
		if (!give(realm, figure, {id, stacks ? quantity : 1, upgrade}))
			throw Misunderstood("no room");
	return std::string(item(id)->name);
}

std::string belongings(Realm& realm, Words words)
{
	const Hero& hero = *figureIn(realm, words).hero;
	std::ostringstream text;
	const auto list = [&](const char* where, const auto& cells) {
		int cell = 0;
		for (const Stack& stack : cells) {
			if (!stack.empty())
				text << where << " " << cell << ": " << stack.item << " x" << stack.quantity << " +"
					 << stack.upgrade << (stack.locked ? " locked" : "") << "\n";
			// Empty cells are counted though not shown, so the printed number is the real index of
			// the cell.
			++cell;
		}
	};
	list("bag", hero.bag);
	list("box", hero.box);
	list("worn", hero.worn);
	text << "xu " << hero.xu << " yen " << hero.yen << " luong " << hero.luong << " box " << hero.xuInBox;
	return text.str();
}

std::string luck(Realm& realm, Words words)
{
	const std::string& kind = wordAt(words, 0);
	if (kind != "good" && kind != "bad" && kind != "off")
		throw Misunderstood("good, bad or off");
	// Three cases in one optional: true for good, false for bad, and no value for off.
	realm.luck = kind == "off" ? std::optional<bool>() : kind == "good";
	return "luck: " + kind;
}

std::string experience(Realm& realm, Words words)
{
	Figure& figure = figureIn(realm, words);
	gainExperience(realm, figure, numberIn(wordAt(words, 0), 0, 1000000000));
	return "level " + std::to_string(figure.hero->level());
}

std::string deeds(Realm& realm, Words words)
{
	Figure& figure = figureIn(realm, words);
	// Each monster counts as one of level 10 for blood: "deeds 50" adds 50 to the three counts of
	// kills and 500 to blood. The largest number, 1000000, adds 10000000, far within an int.
	constexpr int most = 1000000, levelOfEach = 10;
	const int kills = numberIn(wordAt(words, 0), 0, most);
	figure.hero->deeds.kills += kills;
	figure.hero->deeds.killsToday += kills;
	figure.hero->deeds.killsThisWeek += kills;
	figure.hero->deeds.blood += levelOfEach * kills;
	figure.hero->deeds.leaders += words.size() > 1 ? numberIn(words[1], 0, most) : 0;
	return std::to_string(figure.hero->deeds.kills) + " monsters";
}

std::string inlay(Realm& realm, Words words)
{
	Figure& figure = figureIn(realm, words);
	Stack& worn =
		figure.hero->worn.at(static_cast<std::size_t>(numberIn(wordAt(words, 0), 0, wornSlots - 1)));
	const int gem = numberIn(wordAt(words, 1), 0, 30000), level = numberIn(wordAt(words, 2), 0, 10);
	// All is checked before the stack is changed. item(gem) is null for an unknown id and has to
	// be tested before its type is read.
	if (worn.empty() || !item(gem) || item(gem)->type != Gem)
		throw Misunderstood("nothing is worn there, or that is no gem");
	worn.gem = gem;
	worn.gemLevel = level;
	sendSkills(realm, figure);
	return std::string(worn.row().name);
}

std::string passTo(Realm& realm, Words words)
{
	Figure& figure = figureIn(realm, words);
	// The last row of the quests is taken for the one with the highest id, so the table has to
	// stay sorted.
	passQuests(realm, figure, numberIn(wordAt(words, 0), 0, questRows().back().id));
	if (words.size() > 1) {
		// Counted after passQuests, because the hero's quest at this point decides whose steps
		// count. Steps begin at 0: a quest with four of them accepts 0 to 3, and one without any
		// refuses every number.
		const auto steps = std::ranges::count(questStepRows(), figure.hero->quest, &QuestStepRow::quest);
		beginStep(realm, figure, numberIn(words[1], 0, static_cast<int>(steps) - 1));
	}
	return "quest " + std::to_string(figure.hero->quest);
}

std::string money(Realm& realm, Words words)
{
	Figure& figure = figureIn(realm, words);
	// Below the largest int, 2147483647. The amounts replace what is owned and aren't added to it;
	// yen and luong stay as they are when left out.
	constexpr int most = 2000000000;
	figure.hero->xu = numberIn(wordAt(words, 0), 0, most);
	if (words.size() > 1)
		figure.hero->yen = numberIn(words[1], 0, most);
	if (words.size() > 2)
		figure.hero->luong = numberIn(words[2], 0, most);
	sendMoney(realm, figure);
	return std::to_string(figure.hero->xu);
}

std::string shop(Realm& realm, Words words)
{
	const int panel = numberIn(wordAt(words, 0), 2, 51);
	realm.tell(figureIn(realm, words), Out(code::OPEN_UI).b(panel));
	return "open";
}

std::string feature(Realm& realm, Words words)
{
	Figure& figure = figureIn(realm, words);
	if (!showFeature(realm, figure, takeCode(words)))
		throw Misunderstood("no feature screen");
	return "shown";
}

std::string go(Realm& realm, Words words)
{
	Figure& figure = figureIn(realm, words);
	const int id = static_cast<int>(numberOf(wordAt(words, 0)));
	// Tested first, as the result is dereferenced below and the map's row is read for the answer.
	if (!realm.place(id, 0))
		throw Misunderstood("no such map");
	// With a column the figure is put at its middle: column 3 gives an x of three and a half
	// cells. Without one goTo chooses the spot.
	if (words.size() > 1)
		enter(realm, figure, *realm.place(id, 0),
			  numberIn(words[1], 0, 254) * Ground::cell + Ground::cell / 2, 0);
	else
		goTo(realm, figure, id);
	return std::string(map(id)->name);
}

std::string look(Realm& realm, Words words)
{
	constexpr int none = -1, highest = 9;
	// The third word is a name unless it begins with "@"; only in the latter case, or without a
	// third word, is a client looked up. A named figure may be one that no client plays, such as a
	// fighter that was called.
	Figure* figure = words.size() > 2 && !words[2].starts_with('@') ? realm.figureNamed(words[2])
																	: &figureIn(realm, words);
	if (!figure || !figure->place)
		throw Misunderstood("nobody of that name");
	if (!changeLook(realm, *figure, wordAt(words, 0), numberIn(wordAt(words, 1), none, highest)))
		throw Misunderstood("title, beast, bloodline, chakra, aura, seals, kept or all");
	return figure->hero->name;
}

std::string gear(Realm& realm, Words words)
{
	Figure& figure = figureIn(realm, words);
	const int id = numberIn(wordAt(words, 0), 0, 30000);
	if (!item(id))
		throw Misunderstood("no such item");
	dressBeast(realm, figure, id, words.size() > 1 ? numberIn(words[1], 0, 4) : 0);
	return std::string(item(id)->name);
}

std::string wound(Realm& realm, Words words)
{
	Figure& figure = figureIn(realm, words);
	hurt(realm, figure, numberIn(wordAt(words, 0), 0, 1000000000));
	sendHealth(realm, figure);
	return std::to_string(figure.hero->hp) + " HP left";
}

std::string captcha(Realm& realm, Words words)
{
	startCaptcha(realm, figureIn(realm, words));
	return "left, up, right";
}

// Declared ahead, since the table below points to help and help in turn walks the table.
std::string help(Realm& realm, Words words);

// All commands share one signature so that a plain function pointer will do. The words come by
// value, without the command's own name, and each function may erase from its copy.
struct CommandRow {
	std::string_view name, usage, purpose;
	std::string (*run)(Realm&, Words);
};

// The one place that makes a command known: obey searches it and help prints it in this order.
// Some typed names differ from the function behind them, as give, hurt, length and quest do.
constexpr CommandRow commands[] = {
	{"help", "", "this list", help},
	{"clients", "", "who is connected", clients},
	{"received", "[NAME]", "what the clients sent, with its fields", received},
	{"forget", "", "forget what was received", forget},
	{"codes", "[PART]", "the messages by name; with PART only those whose name holds it", codes},
	{"send", "CODE [FIELD...]", "any message to the client, see below", send},
	{"cut", "N", "the next answer ends after N bytes", cut},
	{"length", "N", "the next answer names N as its length", falseLength},
	{"drop", "[MS]", "end the line now, or the next one MS after it begins", drop},
	{"key", "KIND", "good, missing, empty, negative or cut; or the numbers of a fixed one: 1 2 3 4", key},
	{"silent", "[off]", "take everything, answer nothing", silent},
	{"late", "MS [MS [apart]]",
	 "hold each answer back for so long; \"apart\": what isn't about belongings may overtake them", late},
	{"withhold", "CODE|off", "never send that message", withhold},
	{"refuse", "TEXT|off", "refuse every login with a text", refuse},
	{"bad", "WHAT [off]",
	 "icons, monsters or people that make no sense; a command or a ground that nobody asked for", bad},
	{"school", "CLASS", "join a class from 1 to 6, and know all of its skills that the level allows", school},
	{"fighter", "CLASS [against]",
	 "a player of class 1 to 6 comes and fights beside the client, or against it", fighter},
	{"state", "ID [SECONDS]", "be in a state of data/states.inc", state},
	{"slay", "NAME", "that one dies", slay},
	{"advance", "MS", "let time pass", advance},
	{"give", "ITEM [QUANTITY [LEVEL]]", "into the bag", gift},
	{"belongings", "", "what the character owns", belongings},
	{"luck", "good|bad|off", "how every craft at the workbench ends", luck},
	{"experience", "N", "gain it", experience},
	{"deeds", "MONSTERS [LEADERS]", "as if so many more had fallen", deeds},
	{"inlay", "SLOT GEM LEVEL", "set a gem into what is worn there", inlay},
	{"quest", "N [STEP]", "the quests before that one are done, and its steps before that one", passTo},
	{"money", "XU [YEN] [LUONG]", "own so much", money},
	{"shop", "PANEL", "open a shop or bench by its number in data/shops.inc and data/menus.inc", shop},
	{"feature", "CODE", "send a feature screen, such as MARRO_SEASON, to whoever has asked for it", feature},
	{"go", "MAP [COLUMN]", "stand there, by its exit or on the ground of a column", go},
	{"hurt", "N", "lose so much health", wound},
	{"captcha", "", "stand still until the arrows are entered", captcha},
	{"gear", "ITEM [SLOT]", "put it on the tailed beast, in slot 0 to 4", gear},
	{"look", "LAYER LEVEL [NAME]",
	 "wear a title, beast, bloodline, chakra, aura, seals, kept (beast) or all, of level 0 to 9; -1 for none",
	 look},
};

std::string help(Realm&, Words)
{
	constexpr std::size_t column = 28;
	std::string text = "Commands for the practice world. [What stands in brackets] may be left out.\n";
	for (const CommandRow& row : commands) {
		std::string line = std::string(row.name) + " " + std::string(row.usage);
		// This pads short entries and also cuts long ones: name, blank and usage beyond 28 bytes
		// would lose their end.
		line.resize(column, ' ');
		text += line + std::string(row.purpose) + "\n";
	}
	return text +
		   R"(A command is meant for the newest client, or for client 3 with @3 at its end; "clients" shows them.
A message is named as in "codes", or by its space and number. Its fields follow in order, as type:value:
b 8 bits, s 16, i 32, l 64, z truth, U text, x bytes in pairs of digits. For example:
  send SERVER_DIALOG U:"Xin chào"
  send main -26 U:"Xin chào" @3
  send NPC_HP b:0 l:12 l:48 z:1      the first monster has 12 HP left after a critical blow of 48)";
}

} // namespace

// Gives back the text to show, empty for a blank line. Only Misunderstood is caught; any other
// exception goes on to the caller. What a command had changed before it threw stays changed.
std::string obey(Realm& realm, std::string_view line)
{
	Words words = wordsOf(line);
	if (words.empty())
		return "";
	const auto command = std::ranges::find(commands, words[0], &CommandRow::name);
	if (command == std::end(commands))
		return "error: no such command, try help";
	// The name goes first, so that every command finds its own first argument at 0.
	words.erase(words.begin());
	try {
		return command->run(realm, std::move(words));
	} catch (const Misunderstood& reason) {
		return std::string("error: ") + reason.what();
	}
}

} // namespace practice
