#pragma once

#include <string>

namespace vestarn {

/** Several clients side by side on one machine, each with its own character. */
namespace MultiClientAutomation {

inline bool autoReconnect = false; // back into the game with the character of the last time
inline std::string lastCharacterName;

/** The account's settings, once. */
void EnsureLoaded();
void Update();
void ResetForAccount();
void DisableRuntime();

/** It is one of the others: a trade with it begins without asking. */
bool ShouldAutoAcceptTrade(const std::string& name);

} // namespace MultiClientAutomation
} // namespace vestarn
