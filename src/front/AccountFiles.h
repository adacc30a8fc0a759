#pragma once

#include <string>
#include <vector>

/** Ready-made accounts: each file of a folder holds a user name, a comma and a password. */
namespace vestarn::AccountFiles {

struct Account {
	std::string user, password;
};

/** Makes the folder when it is missing; true when it did. */
bool makeFolder();

/** The names of the files, in alphabetical order. */
std::vector<std::string> names();

/** Throws when it can't be read or holds no account. */
Account read(const std::string& name);

} // namespace vestarn::AccountFiles
