#pragma once

#include "practice/Hero.h"

#include <filesystem>
#include <memory>

namespace practice {

struct Account {
	std::string name;
	std::string passwordHash; ///< salted; the password itself is kept nowhere
	std::vector<std::unique_ptr<Hero>> heroes;
	std::string codeHash{}; ///< of the protection code, empty without one
};

/** Everybody who may come in, and their characters. */
class Accounts {
public:
	static constexpr std::size_t mostHeroes = 3;

	/** Reads the file, if there is one, and writes it on save(). Without a file all is forgotten at the end.
	 * A damaged one stays beside it. Throws when another world keeps the same file. */
	explicit Accounts(std::filesystem::path keep = {});
	~Accounts();
	Accounts(const Accounts&) = delete;
	Accounts& operator=(const Accounts&) = delete;

	Account* find(std::string_view name);
	/** nullptr when the name is taken, unsuitable, or the world is full. */
	Account* create(std::string_view name, std::string_view password);
	/** A guest becomes somebody, and keeps the characters. nullptr as with create(). */
	Account* rename(const Account& guest, std::string_view name, std::string_view password);
	static bool fits(const Account& account, std::string_view password);
	static void setCode(Account& account, int code);
	static bool fitsCode(const Account& account, int code);
	Hero* findHero(std::string_view name) const;
	std::vector<Hero*> allHeroes() const;
	/** Whether all is on the disk. */
	bool save() const;

	/** What belongs to nobody alone, such as clans: a kind, and a line of Kept. */
	std::vector<std::pair<std::string, std::string>> shared;

private:
	/** True when all of it could be read. */
	bool load();

	std::filesystem::path keep_;
	int lock_ = -1; ///< a file that is held as long as the world lives
	std::map<std::string, std::unique_ptr<Account>, std::less<>> accounts_;
};

/** Letters and digits of any language, 1 to 30 bytes, nothing that would break a line of the file. */
bool isSuitableName(std::string_view name);

} // namespace practice
