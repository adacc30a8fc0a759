#pragma once

#include <string>

/**
 * Texts by key that survive a restart, also one by force. Called from any thread. A damaged store is put
 * aside, and a new one begun with all that can still be read. What the disk or another program keeps out of
 * the file for now holds in this client, and goes into it as soon as it can: only that, so that what others
 * have stored meanwhile stays.
 */
namespace vestarn::host::store {

/** Empty when there is none. */
std::string get(const std::string& key);

/** False while the file can't be read: what seems to be missing may stand there. */
bool isReadable();

void put(const std::string& key, const std::string& text);
void remove(const std::string& key);

/** For what the client makes up: a file that can't be read yet may hold a text, which then stays. */
void putIfMissing(const std::string& key, const std::string& text);

/**
 * Pictures that a server has sent and can send again: their keys end in a number. When they take too much of
 * the disk, the oldest go.
 */
void putPicture(const std::string& key, const std::string& text);
void removePictures();

/** Empties the log as well, in which texts that were overwritten would stay. */
void flush();

/** For the end of the client: gives what waits a moment to be written. */
void finish();

/** False while something waits, and would be lost with the client. */
bool isKept();

/** The same, because another program holds the file. */
bool isLocked();

/** True when this run has met a damaged store: something may be missing. */
bool wasDamaged();

} // namespace vestarn::host::store
