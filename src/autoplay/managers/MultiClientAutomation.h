#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "autoplay/Armed.h"
#include "autoplay/Settings.h"

namespace vestarn {

/** One of the clients on this machine, as it has told the others. */
struct RemoteClientInfo {
	int pid = 0;
	std::string character, account;
	int mapId = 0, zoneId = 0, level = 0, xu = 0;
	std::int64_t heartbeat = 0; // when it wrote that
};

/** Several clients side by side on one machine, each with its own character. */
namespace MultiClientAutomation {

inline Settings kept{"VESTARN_MULTI_"};

inline Setting<bool> autoReconnect{kept,
								   "reconnect"}; // back into the game with the character of the last time

inline Setting<bool> isToldOfReconnect{kept, "reconnect_told"};

// The wheel.
inline Armed vxmmEnabled;
inline Setting<int> vxmmType{kept, "vxmm_type", 0, 0, 1}; // its table: 0 usual, 1 VIP
inline Setting<int> vxmmMin{kept, "vxmm_min", 10'000, 10'000};
inline Setting<int> vxmmMax{kept, "vxmm_max", 100'000, 10'000};

// One trade.
inline Setting<int> tradeMaxSlots{kept, "trade_slots", 1, 1, 12};
inline Setting<std::string> tradeTarget{kept, "trade_target"};
inline Setting<std::string> tradeItemIds{kept, "trade_ids"};

// The box, while it is open.
enum StorageMode { noStorage, storesItems, takesItems };
inline Setting<int> storageMode{kept, "storage", noStorage, noStorage, takesItems};
inline Setting<std::string> storageItemIds{kept, "storage_ids"};

// One item on a workbench that is open.
enum WorkflowMode { noWorkflow, feedsGem, movesOptions, refines, upgrades };
inline Setting<int> workflowMode{kept, "workflow", noWorkflow, noWorkflow, upgrades};
inline Setting<int> workflowMaxAttempts{kept, "workflow_attempts", 1, 1, 100};
inline Setting<int> workflowTargetId{kept, "workflow_target", -1};
inline Setting<std::string> workflowMaterialIds{kept, "workflow_materials"};
inline Setting<int> workflowUpgradeTarget{kept, "workflow_upgrade_target", 16, 1, 16};
inline Setting<bool> workflowUpgradeGold{kept, "workflow_upgrade_gold"};

inline Setting<std::string> lastCharacterName{kept, "last_char"};

inline Armed tradeArmed, workflowArmed; // the player has confirmed it

/** Whatever else rests: tells the others how it is, takes their orders, and takes a lost line up again. */
void update();

/** For the status: who starts a task without `autoReconnect` reads once where to switch it on. */
std::string reconnectAdvice();

int currentPid();
std::vector<RemoteClientInfo> listClients(); // this one too

/** An order for one client, or for all with 0. */
void sendCommand(int targetPid, const std::string& command);
void executeCommand(const std::string& command);

/** Another client beside this one. */
void launchClone();

// Bots.cpp
/** When it can't trade, the error says why. */
bool validateTrade(std::string& error);
void armTrade();

/** The invitation comes from the one with whom the player wants to trade. */
bool shouldAutoAcceptTrade(const std::string& name);

void armWorkflow();
void stopWorkflow(const std::string& reason);
void nextWorkflowMode(); // disarms
const char* workflowName();

void nextStorageMode();
const char* storageName();

} // namespace MultiClientAutomation
} // namespace vestarn
