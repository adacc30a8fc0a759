#pragma once

#include "practice/Hero.h"
#include "practice/Ledger.h"

#include <memory>

namespace practice {

struct Account {
	std::string name;
	std::string passwordHash; ///< salted; the password itself is kept nowhere
	std::vector<std::unique_ptr<Hero>> heroes;
	std::string codeHash{}; ///< of the protection code, empty without one
	std::size_t kept = 0;   ///< hash of what the file says of it
};

/** Everybody who may come in, and their characters. Whoever gets one to change it has it kept by the next
 * save(). */
class Accounts {
public:
	static constexpr std::size_t mostHeroes = 3;

	struct Contents {
		std::map<std::string, std::unique_ptr<Account>, std::less<>> accounts;
		/** What belongs to nobody alone, such as clans: a kind, and a line of Kept. */
		std::vector<std::pair<std::string, std::string>> shared;
	};

	/** Reads the file, if there is one, and writes it on save(). Without a file all is forgotten at the end.
	 * One that no world has left so stays beside it. Throws when the file can't be had, read or written. */
	explicit Accounts(std::filesystem::path keep = {});

	Account* find(std::string_view name);
	/** nullptr when the name is taken, unsuitable, or the world is full. */
	Account* create(std::string_view name, std::string_view password);
	/** A guest becomes somebody, and keeps the characters. nullptr as with create(). */
	Account* rename(const Account& guest, std::string_view name, std::string_view password);
	static bool fits(const Account& account, std::string_view password);
	static void setCode(Account& account, int code);
	static bool fitsCode(const Account& account, int code);
	Hero* findHero(std::string_view name);
	const Hero* findHero(std::string_view name) const;
	std::vector<const Hero*> allHeroes() const;
	std::vector<Hero*> allHeroesToChange();

	bool isKept() const { return ledger_.isKept(); }
	/** Somebody plays with it. */
	void mayChange(Account& account) { changed_.insert(&account); }
	void share(std::vector<std::pair<std::string, std::string>> shared)
	{
		contents_.shared = std::move(shared);
	}
	const auto& shared() const { return contents_.shared; }
	/** Adds what has changed to the file, all of it or nothing. Whether all is on the disk. */
	bool save();
	/** The same, without what is out of date. */
	bool saveAnew();

private:
	/** Lines that the file doesn't have yet. */
	std::string changes();
	bool settle(bool isWritten);
	std::string sharedLines() const;

	Ledger ledger_;
	Contents contents_;
	std::set<Account*> changed_;    ///< perhaps
	std::vector<std::string> gone_; ///< names of guests who have another one now
	std::size_t sharedKept_ = 0;    ///< hash of what the file says
};

/** Letters and digits of any language, 1 to 30 bytes, nothing that would break a line of the file. */
bool isSuitableName(std::string_view name);

} // namespace practice
