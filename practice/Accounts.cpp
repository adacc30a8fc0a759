/*
 * Keeps the accounts in memory and carries their changes into a ledger file. The constructor
 * replays the file through LineReader, fits the heroes to the tables and writes everything anew.
 * From then on the lookups that hand out something changeable put its account into changed_, and
 * save() appends the text of those whose hash no longer equals Account::kept. Code that alters an
 * account must therefore have got it from such a lookup or have called mayChange(), or the change
 * stays out of the appended lines. settle() closes each attempt and decides what is still pending.
 */
#include "practice/AccountLines.h"

#include <algorithm>
#include <crypt.h>
#include <stdexcept>
#include <utility>

namespace practice {

namespace {

constexpr std::size_t mostAccounts = 20000;
constexpr std::hash<std::string> hashOfLines{};

// Gives the empty string on failure, which the library reports by null or by a text that begins
// with '*'. The setting may also be a complete earlier hash, because crypt reads method and salt
// from its beginning.
std::string hashOf(std::string_view password, const std::string& setting)
{
	// The library reads a C string; a zero byte must not end the password early.
	std::string text(password);
	std::ranges::replace(text, '\0', '\1');
	// The work area is too large to put on the stack lightly, and make_unique zeroes it, as
	// crypt_r needs before its first use.
	auto work = std::make_unique<crypt_data>();
	const char* hash = crypt_r(text.c_str(), setting.c_str(), work.get());
	return hash && hash[0] != '*' ? hash : std::string();
}

std::string newSetting()
{
	char setting[CRYPT_GENSALT_OUTPUT_SIZE];
	return crypt_gensalt_rn("$y$", 1, nullptr, 0, setting, sizeof setting) ? setting : std::string();
}

} // namespace

bool isSuitableName(std::string_view name)
{
	// Bytes of 128 and above belong to letters in UTF-8. Where char is signed they would be
	// negative and count as control characters without the cast.
	const auto breaks = [](char letter) {
		return static_cast<unsigned char>(letter) <= ' ' || letter == 127;
	};
	return !name.empty() && name.size() <= 30 && std::ranges::none_of(name, breaks);
}

Accounts::Accounts(std::filesystem::path keep) : ledger_(std::move(keep))
{
	if (!isKept())
		return;
	LineReader reader(contents_);
	// setAside() is called only when reading fails, and must succeed before saveAnew() below
	// writes the file anew.
	if (!ledger_.read([&](const std::string& line) { reader.take(line); }) && !ledger_.setAside())
		throw std::runtime_error("the accounts are damaged, and can't be copied: is the disk full?");
	std::ranges::for_each(allHeroesToChange(), [](Hero* each) { fitToTables(*each); });
	if (!saveAnew())
		throw std::runtime_error("the accounts can't be written: is the disk full?");
}

Account* Accounts::find(std::string_view name)
{
	const auto account = contents_.accounts.find(name);
	if (account == contents_.accounts.end())
		return nullptr;
	mayChange(*account->second);
	return account->second.get();
}

Account* Accounts::create(std::string_view name, std::string_view password)
{
	if (!isSuitableName(name) || find(name) || contents_.accounts.size() >= mostAccounts)
		return nullptr;
	std::string hash = hashOf(password, newSetting());
	if (hash.empty())
		return nullptr;
	// The map holds pointers to accounts, so an Account keeps its address when it moves in here,
	// and the one noted in changed_ stays valid.
	auto account = std::make_unique<Account>(Account{std::string(name), std::move(hash), {}});
	mayChange(*account);
	return contents_.accounts.emplace(std::string(name), std::move(account)).first->second.get();
}

Account* Accounts::rename(const Account& guest, std::string_view name, std::string_view password)
{
	const std::string hash = hashOf(password, newSetting());
	if (!isSuitableName(name) || find(name) || hash.empty())
		return nullptr;
	// The guest must be one of the accounts here. A key can only be changed outside the map, and
	// taking out the node leaves the Account and its heroes at their addresses. The old name goes
	// into gone_ first, since guest is the very object that gets the new name below.
	auto entry = contents_.accounts.extract(guest.name);
	gone_.push_back(guest.name);
	mayChange(*entry.mapped());
	entry.key() = entry.mapped()->name = name;
	entry.mapped()->passwordHash = hash;
	return contents_.accounts.insert(std::move(entry)).position->second.get();
}

bool Accounts::fits(const Account& account, std::string_view password)
{
	return hashOf(password, account.passwordHash) == account.passwordHash;
}

void Accounts::setCode(Account& account, int code)
{
	account.codeHash = hashOf(std::to_string(code), newSetting());
}

bool Accounts::fitsCode(const Account& account, int code)
{
	// An account without a code fits none, whatever the number.
	return !account.codeHash.empty() && hashOf(std::to_string(code), account.codeHash) == account.codeHash;
}

Hero* Accounts::findHero(std::string_view name)
{
	for (const auto& [_, account] : contents_.accounts)
		for (const auto& hero : account->heroes)
			if (hero->name == name) {
				mayChange(*account);
				return hero.get();
			}
	return nullptr;
}

const Hero* Accounts::findHero(std::string_view name) const
{
	const auto all = allHeroes();
	const auto hero = std::ranges::find(all, name, &Hero::name);
	return hero == all.end() ? nullptr : *hero;
}

std::vector<const Hero*> Accounts::allHeroes() const
{
	std::vector<const Hero*> all;
	for (const auto& [_, account] : contents_.accounts)
		for (const auto& hero : account->heroes)
			all.push_back(hero.get());
	return all;
}

std::vector<Hero*> Accounts::allHeroesToChange()
{
	std::vector<Hero*> all;
	for (const auto& [_, account] : contents_.accounts) {
		mayChange(*account);
		for (const auto& hero : account->heroes)
			all.push_back(hero.get());
	}
	return all;
}

std::string Accounts::sharedLines() const
{
	std::string lines;
	for (const auto& [kind, line] : shared())
		lines += "shared\t" + kind + '\t' + line + '\n';
	return lines;
}

std::string Accounts::changes()
{
	// Names given up come first: an account created under a freed name before the same save then
	// has its lines after the "renamed" line.
	std::string lines;
	for (const std::string& name : gone_)
		lines += "renamed\t" + name + '\n';
	const auto add = [&](std::size_t& kept, const std::string& now, const char* before) {
		// The new hash is stored before anything is written, which is why settle(false) has to
		// reset it. An account that was looked up but left as it was gives the same hash and adds
		// no line.
		if (const std::size_t old = std::exchange(kept, hashOfLines(now)); old != kept)
			lines += before + now;
	};
	for (Account* account : changed_)
		add(account->kept, linesOf(*account), "");
	add(sharedKept_, sharedLines(), "unshared\n");
	return lines;
}

/** What could not be written is still to be written. */
bool Accounts::settle(bool isWritten)
{
	if (isWritten) {
		changed_.clear();
		gone_.clear();
		return true;
	}
	// Zero stands for "not known to be in the file", so the next changes() lists these again.
	// changed_ and gone_ stay filled for the same reason.
	sharedKept_ = 0;
	for (Account* account : changed_)
		account->kept = 0;
	return false;
}

/** Where nothing can be added, there may be room for all of it: without what is out of date. */
bool Accounts::save()
{
	if (!isKept())
		return true;
	const std::string lines = changes();
	// With nothing to add, a file that is as it was left counts as saved. A long ledger is
	// rewritten even after a successful append, and if that rewriting fails, the append still
	// decides the result.
	const bool isAdded = ledger_.isAsLeft() && (lines.empty() || ledger_.add(lines));
	if ((!isAdded || ledger_.isLong()) && saveAnew())
		return true;
	return settle(isAdded);
}

bool Accounts::saveAnew()
{
	return settle(!isKept() || ledger_.writeAnew([this](const Ledger::Write& write) {
		const auto writeOne = [&](std::size_t& kept, const std::string& lines) {
			kept = hashOfLines(lines);
			write(lines);
		};
		writeOne(sharedKept_, sharedLines());
		for (const auto& [_, account] : contents_.accounts)
			writeOne(account->kept, linesOf(*account));
	}));
}

} // namespace practice
