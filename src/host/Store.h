#pragma once

#include <string>

/**
 * Texts by key that survive a restart, also one by force. Called from any thread. A store that can't be
 * opened or is damaged is put aside and begun anew; the client always starts.
 */
namespace vestarn::host::store {

/** Empty when there is none. */
std::string get(const std::string& key);
void put(const std::string& key, const std::string& text);
void remove(const std::string& key);

/** Those whose keys fit a pattern: * stands for any letters, [0-9] for a digit. */
void removeLike(const std::string& pattern);
void flush();

} // namespace vestarn::host::store
