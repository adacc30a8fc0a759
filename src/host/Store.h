#pragma once

#include <string>

/**
 * Texts by key that survive a restart, also one by force. Called from any thread. A damaged store is put
 * aside, and a new one begun with all that can still be read. When the disk is full, or another program holds
 * the store for too long, it goes on in memory.
 */
namespace vestarn::host::store {

/** Empty when there is none. */
std::string get(const std::string& key);
void put(const std::string& key, const std::string& text);
void remove(const std::string& key);

/**
 * Pictures that a server has sent and can send again: their keys end in a number. When they take too much of
 * the disk, the oldest go.
 */
void putPicture(const std::string& key, const std::string& text);
void removePictures();
void flush();

/** False when it has gone on in memory: nothing more will survive. */
bool isKept();

/** True when this run has met a damaged store: something may be missing. */
bool wasDamaged();

} // namespace vestarn::host::store
