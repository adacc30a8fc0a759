#pragma once

#include <functional>
#include <map>
#include <string>

#include "core/Text.h"

/**
 * Texts that nobody else shall read, such as a remembered password: in the desktop's key ring, else in an
 * encrypted file. The key ring may ask a person, so it is spoken to on a thread of its own, and the file
 * holds a text until the key ring has taken it.
 */
namespace vestarn::host::secrets {

using Texts = std::map<std::string, std::string>; // by name

/** None while it is not kept, or not read yet: see `isRead`. */
MaybeText get(const std::string& name);

/** False while the key ring has not answered for that name. The first call asks it. */
bool isRead(const std::string& name);

/**
 * What neither the key ring nor the file takes is tried again until the client ends. `whenKept` is for what
 * must not be remembered without the text. It runs on another thread.
 */
void keep(
	const std::string& name, const std::string& text, const std::function<void()>& whenKept = [] {});

/** For texts that are worth nothing without each other: a killed client has kept all or none. */
void keep(const Texts& together, const std::function<void()>& whenKept);

/** Another client may have kept one since: what is not known is read anew. */
void lookAgain(const std::string& name);

/** What was read or kept last is safe: a copy elsewhere may go. */
bool isWritten(const std::string& name);

/** So far nothing has taken what was kept last: it would be lost with the client. */
bool isRefused(const std::string& name);
void forget(const std::string& name);

/**
 * Gives what was kept or forgotten last a moment to be written. For the end of the client, outside the game
 * lock.
 */
void finish();

/** A crash leaves no image of the memory behind, in which a password would stand readable. */
void leaveNoCoreImage();

} // namespace vestarn::host::secrets
