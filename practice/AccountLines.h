#pragma once

#include "practice/Accounts.h"

#include <iosfwd>

/** How accounts and their characters stand in the file that keeps them. */
namespace practice {

std::string linesOf(const Account& account);

/** The tables may have changed since, or the file: what they don't know begins anew. */
void fitToTables(Hero& hero);

/** Takes one line after the other. What a line says of an account takes the place of what was there; one that
 * makes no sense says nothing. */
class LineReader {
public:
	explicit LineReader(Accounts::Contents& contents) : contents_(contents) {}

	void take(const std::string& text);

private:
	void takeAccount(std::istream& line);
	void takeHero(std::istream& line);

	Accounts::Contents& contents_;
	Account* account_ = nullptr;
	Hero* hero_ = nullptr;
};

} // namespace practice
