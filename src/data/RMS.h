#pragma once

#include <string>

#include "core/Array.h"
#include "core/Text.h"

namespace vestarn {

/** Named records that survive a restart, each kept as the hexadecimal text of its bytes. From any thread. */
namespace RMS {

void saveRMS(const std::string& name, const Bytes& data);

/** Missing when there is no record, an empty or an unreadable one. */
Bytes loadRMS(const std::string& name);

/** One byte: -128 to 127. A missing record reads -1. */
void saveRMSInt(const std::string& name, int value);
int loadRMSInt(const std::string& name);

void saveRMSBool(const std::string& name, bool value);
bool loadRMSBool(const std::string& name);

void saveRMSString(const std::string& name, const std::string& value);
MaybeText loadRMSString(const std::string& name);

/** For what the client makes up: a record that can't be read yet stays. */
void saveIfMissing(const std::string& name, const std::string& value);

void saveRMSImage(const std::string& name, const Bytes& data);
void deleteRecord(const std::string& name);

/** Deletes the game data that the server sends again; settings and the remembered login stay. */
void clearRMS();

/** Deletes the pictures that the server has sent: they fit one zoom only. */
void clearPictures();

} // namespace RMS
} // namespace vestarn
