#pragma once

#include <string>

namespace vestarn {

/** Plays the recurring activities by talking to their NPCs, and follows what the server says meanwhile. */
namespace AutoFeatureManager {

void Update();
void ResetForAccount();
void DisableRuntime();

void ObserveServerMessage(const std::string& message);
void ObserveNpcMessage(int npcTemplateId, const std::string& message);
void ObserveAlert(const std::string& title, const std::string& message);

} // namespace AutoFeatureManager
} // namespace vestarn
