/*
 * Turns accounts into lines of text and back. linesOf writes an account line, then for each of its
 * characters a hero line and the lines that belong to it. LineReader::take gets such lines one at
 * a time and remembers in account_ and hero_ where the next one belongs. So order carries meaning:
 * a detail goes to the last hero, a hero to the last account. fitToTables brings a hero's values
 * into the ranges that the game's tables allow.
 */
#include "practice/AccountLines.h"

#include "practice/Kept.h"

#include <algorithm>
#include <charconv>
#include <sstream>

namespace practice {

namespace {

std::string hexOf(const Bytes& bytes)
{
	std::string text;
	for (const std::uint8_t byte : bytes)
		for (const int digit : {byte >> 4, byte & 15})
			text += "0123456789abcdef"[digit];
	return text;
}

Bytes bytesOf(const std::string& hex)
{
	Bytes bytes;
	// A last digit without a partner is dropped: 2f0 gives the one byte 0x2f. A pair that doesn't
	// begin with a hexadecimal digit becomes 0, so the bytes after it keep their places.
	for (std::size_t at = 0; at + 1 < hex.size(); at += 2) {
		std::uint8_t byte = 0;
		std::from_chars(&hex[at], &hex[at] + 2, byte, 16);
		bytes.push_back(byte);
	}
	return bytes;
}

/** The numbers of a character, in the order of its line. */
template <typename Field>
void eachNumber(Hero& hero, Field field)
{
	// Writing and reading both go through this list, so its order is the file format. A new entry
	// shifts the meaning of every word behind it in files written before, the account's name at
	// the end included.
	for (int* number : {&hero.gender,
						&hero.head,
						&hero.classId,
						&hero.hp,
						&hero.mp,
						&hero.potentialPoints,
						&hero.skillPoints,
						&hero.potential[0],
						&hero.potential[1],
						&hero.potential[2],
						&hero.potential[3],
						&hero.xu,
						&hero.yen,
						&hero.luong,
						&hero.xuInBox,
						&hero.map,
						&hero.x,
						&hero.y,
						&hero.quest,
						&hero.step,
						&hero.count})
		field(*number);
}

template <typename Cells>
void writeCells(std::ostream& file, const char* kind, const Cells& cells)
{
	for (std::size_t cell = 0; cell < cells.size(); ++cell)
		if (const Stack& stack = cells[cell]; !stack.empty())
			file << kind << '\t' << cell << '\t' << stack.item << '\t' << stack.quantity << '\t'
				 << stack.upgrade << '\t' << stack.locked << '\t' << stack.refined << '\t' << stack.option
				 << '\t' << stack.gem << '\t' << stack.gemLevel << '\t' << stack.experience << '\t'
				 << stack.cuts << '\n';
}

template <typename Cells>
void readCell(std::istream& line, Cells& cells)
{
	std::size_t cell = 0;
	Stack stack;
	line >> cell >> stack.item >> stack.quantity >> stack.upgrade >> stack.locked;
	// A cell beyond the container, an item that the tables don't know or a quantity below 1 leaves
	// the cells as they were.
	if (!line || cell >= cells.size() || !item(stack.item) || stack.quantity < 1)
		return;
	Stack crafted = stack; // older files say nothing of this
	// All six or none: if one is missing or isKnown refuses them, the plain stack from above is
	// stored.
	if (line >> crafted.refined >> crafted.option >> crafted.gem >> crafted.gemLevel >> crafted.experience >>
			crafted.cuts &&
		crafted.isKnown())
		stack = crafted;
	cells[cell] = stack;
}

/** The line also names the account: when that one's is lost, its characters fall to nobody else. */
void writeHero(std::ostream& file, Hero& hero, const std::string& account)
{
	file << "hero\t" << hero.name << '\t' << hero.experience;
	eachNumber(hero, [&](int number) { file << '\t' << number; });
	file << '\t' << account << '\n';
	writeCells(file, "bag", hero.bag);
	writeCells(file, "box", hero.box);
	writeCells(file, "worn", hero.worn);
	writeCells(file, "mount", hero.mounts);
	for (const auto& [id, level] : hero.skills)
		file << "skill\t" << id << '\t' << level << '\n';
	for (const auto& [key, data] : hero.records)
		file << "record\t" << key << '\t' << hexOf(data) << '\n';
	for (const auto& [id, price, stack] : hero.offers) {
		file << "offer\t" << id << '\t' << price << '\n';
		writeCells(file, "sold", std::array{stack});
	}
	for (const std::string& name : hero.friends)
		file << "friend\t" << name << '\n';
	Kept rest;
	hero.each(rest);
	file << "rest\t" << rest.line() << '\n';
	for (const auto& [name, memory] : hero.memories)
		file << "memory\t" << name << '\t' << memory << '\n';
}

/** The next word of the line; a damaged one changes nothing. */
template <typename Number>
void readNumber(std::istream& line, Number& number)
{
	// The word is taken even when it is no number, so the next ones stay in step. A value too
	// large for the type is ignored, while 12x is read as 12.
	std::string word;
	Number value = 0;
	if (line >> word; std::from_chars(word.data(), word.data() + word.size(), value).ec == std::errc())
		number = value;
}

/** nullptr for a line that is damaged, or has come after another account's. */
std::unique_ptr<Hero> readHero(std::istream& line, const std::string& account)
{
	auto hero = std::make_unique<Hero>();
	std::string owner = account; // older files don't name it
	if (!(line >> hero->name))
		return nullptr;
	readNumber(line, hero->experience);
	eachNumber(*hero, [&](int& number) { readNumber(line, number); });
	// Where an older line ends before this word, owner keeps the account's own name.
	line >> owner;
	return owner == account || owner.empty() ? std::move(hero) : nullptr;
}

/** The thing itself stands in the line after its price. */
void readSold(std::istream& line, Hero& hero)
{
	// One cell, so only index 0 fits. If readCell refuses the line, the offer from the line before
	// goes too, as it would have nothing to sell.
	std::array<Stack, 1> sold;
	readCell(line, sold);
	if (sold[0].empty())
		hero.offers.pop_back();
	else
		hero.offers.back().stack = sold[0];
}

void readHeroLine(const std::string& kind, std::istream& line, Hero& hero)
{
	std::string text, more;
	int id = 0, level = 0;
	if (kind == "bag")
		readCell(line, hero.bag);
	else if (kind == "box")
		readCell(line, hero.box);
	else if (kind == "worn")
		readCell(line, hero.worn);
	else if (kind == "mount")
		readCell(line, hero.mounts);
	else if (kind == "offer" && line >> id >> level)
		hero.offers.push_back({id, level, {}});
	else if (kind == "sold" && !hero.offers.empty())
		readSold(line, hero);
	else if (kind == "skill" && line >> id >> level && skill(id))
		hero.skills[id] = level;
	else if (kind == "record" && line >> text) {
		line >> more;
		hero.records[text] = bytesOf(more);
	} else if (kind == "friend" && std::getline(line >> std::ws, text))
		hero.friends.insert(text);
	else if (kind == "rest" && std::getline(line, text)) {
		Kept rest(text);
		hero.each(rest);
	} else if (kind == "memory" && line >> text)
		std::getline(line >> std::ws, hero.memories[text]);
}

} // namespace

void fitToTables(Hero& hero)
{
	constexpr int highestLook = 9;
	const auto fit = [](Order& order) {
		if (!monster(order.monster) || !map(order.map))
			order = {.done = order.done};
	};
	std::ranges::for_each(hero.orders, fit);
	if (hero.glory.goal > 0 && !item(hero.glory.weapon))
		hero.glory = {};
	if (!rowOf(classRows(), hero.classId))
		hero.classId = 0;
	hero.gender = std::clamp(hero.gender, 0, 1);
	hero.quest = std::max(0, hero.quest);
	// Steps count from 0: a quest with 3 rows allows up to 2, and 3 becomes -1. For a quest
	// without rows, 0 becomes -1 as well.
	if (hero.step >= std::ranges::count(questStepRows(), hero.quest, &QuestStepRow::quest))
		hero.step = -1;
	// Relies on each id having a row, which readHeroLine makes sure of before it stores one.
	for (auto& [id, level] : hero.skills)
		level = std::clamp(level, 0, skill(id)->levels);
	for (int Looks::*const look : {&Looks::title, &Looks::beast, &Looks::bloodline})
		hero.looks.*look = std::clamp(hero.looks.*look, -1, highestLook);
	hero.experience = std::max<std::int64_t>(0, hero.experience);
	hero.hp = std::min(hero.hp, hero.maxHp());
	hero.mp = std::clamp(hero.mp, 0, hero.maxMp());
}

std::string linesOf(const Account& account)
{
	std::ostringstream lines;
	lines << "account\t" << account.name << '\t' << account.passwordHash << '\t' << account.codeHash << '\n';
	for (const auto& hero : account.heroes)
		writeHero(lines, *hero, account.name);
	return std::move(lines).str();
}

void LineReader::takeAccount(std::istream& line)
{
	std::string name, hash;
	if (!(line >> name >> hash))
		return;
	// A later line with the same name replaces the whole account, its characters too.
	auto& place = contents_.accounts[name];
	place = std::make_unique<Account>(Account{name, hash, {}});
	account_ = place.get();
	line >> account_->codeHash;
}

void LineReader::takeHero(std::istream& line)
{
	if (auto read = account_ ? readHero(line, account_->name) : nullptr)
		hero_ = account_->heroes.emplace_back(std::move(read)).get();
}

void LineReader::take(const std::string& text)
{
	std::istringstream line(text);
	std::string kind, name;
	line >> kind;
	// Cleared first, because the account it points to may be erased or replaced below, and because
	// a damaged account line must not leave its characters to the account before. Without an
	// account, hero_ is cleared too.
	if (kind == "account" || kind == "renamed")
		account_ = nullptr;
	if (!account_ || kind == "hero")
		hero_ = nullptr;
	if (kind == "shared" && line >> name)
		std::getline(line >> std::ws, contents_.shared.emplace_back(name, "").second);
	else if (kind == "unshared")
		contents_.shared.clear();
	else if (kind == "renamed" && line >> name)
		contents_.accounts.erase(name);
	else if (kind == "account")
		takeAccount(line);
	else if (kind == "hero")
		takeHero(line);
	else if (hero_)
		readHeroLine(kind, line, *hero_);
}

} // namespace practice
