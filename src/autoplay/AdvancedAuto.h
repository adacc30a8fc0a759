#pragma once

#include <string>

#include "autoplay/Settings.h"
#include "core/Containers.h"
#include "core/Ref.h"

namespace vestarn {

class Char;
class Skill;

/** The player's finer wishes for the auto-play. */
namespace AdvancedAuto {

inline Settings kept{"VESTARN_AUTO_", Settings::keepsForNobody};

inline Setting<bool> followLeader{kept, "follow"};
inline Setting<bool> autoGroup{kept, "group"}; // invites `groupName`
inline Setting<std::string> groupName{kept, "group_name"};
inline Setting<std::string> followName{kept, "follow_name"}; // empty: another member of the party
inline Setting<bool> hpGuard{kept, "hp_guard"};              // stops at `hpStopPercent`
inline Setting<int> hpStopPercent{kept, "hp_percent", 20, 1, 99};

inline Setting<bool> attackElite{kept, "attack_elite", true};
inline Setting<bool> attackLeader{kept, "attack_leader", true};
inline Setting<int> targetMobId{kept, "mob_id", -1}; // a kind of monsters, -1 any
inline Setting<bool> autoGatherMobs{kept, "gather_mobs"};
inline Setting<int> attackDistance{kept, "attack_distance", 120, 30, 500};
inline Setting<std::string> selectedSkillIds{kept, "skill_ids"}; // these take turns

enum PickMode { everything, equipment, questItemsAndMaterials, listed };
inline Setting<int> pickMode{kept, "pick_mode", everything, everything, listed};
inline Setting<std::string> customItemIds{kept, "item_ids"};
inline Setting<int> pickDistance{kept, "pick_distance", 0, 0, 1000}; // 0: anywhere

inline Setting<std::string> blockedPkNames{kept, "pk_block"};
inline Setting<std::string> targetPkNames{kept, "pk_targets"}; // unless empty, nobody else is attacked
inline Setting<bool> pkPlayersOnly{kept, "pk_players_only"};

inline Setting<int> moveStepPixels{kept, "move_step", 50, 20, 80};
inline Setting<int> autoTickMs{kept, "tick_ms", 100, 50, 500};

/** Fewer effects where the machine is slow. */
struct Optimization : Setting<int> {
	using Setting::Setting;
	using Setting::operator=;
	void read(const std::string& stored) override;
	void apply() const;
};
inline Optimization optimizationLevel{kept, "opt", 0, 0, 2};
inline Setting<bool> showRefinementInfo{kept, "refinement_info"};
inline Setting<bool> blockAdvertisements{kept, "block_ads"};
inline Setting<bool> hidePlayerNames{kept, "hide_names"};

void update(); // each step

/** In percent of the health; 0 lets a task go on whatever happens. */
void stopBelow(int percent);

/** "Bật" or "Tắt". */
const char* onOff(bool isOn);

void cycleOptimization();
const char* optimizationName();

/** Another player on this map, or none. Upper and lower case are the same. */
Ref<Char> findChar(const std::string& name);

/** Whatever else has the character ends. Without a name it follows another member of the party. */
void follow(const std::string& name);
void followOrStay();

/** Whom `followLeader` follows: the one that was named, or another member of the party. */
Ref<Char> findFollowTarget();

/** Why it follows nobody now, for the status. */
std::string whomItAwaits();

/** The task ends by itself. What was wished beside it stays so, and rests until somebody acts again. */
void endTask(const std::string& why);
bool rests();

/** The war of those who hunt killers is with nobody else, but for whom the player pursues. */
bool isPrey(const Char& player);

/** False for a character that the player has excluded from attacks. */
bool allowPk(const Ref<Char>& player);

/** Those of them who may be struck: on the daily route only its own target. */
MyVector<Ref<Char>> allowedTargets(const MyVector<Ref<Char>>& players);

/** An advert, or somebody whom the player does not want to hear. */
bool shouldBlockChat(const std::string& sender, const std::string& message);

/** What is picked up from afar: see Loot.h. */
const char* pickModeName();
void nextPickMode();
void addCustomItemId(int id);
void removeCustomItemId(int id);

/** The next attack skill that is ready and can be paid, or none. */
Ref<Skill> selectCombatSkill(const Ref<Char>& me);
bool isUsableCombatSkill(const Char& me, const Ref<Skill>& skill);
bool isSkillSelected(int id);

/** Into the turns or out of them. False when there are five already. */
bool toggleSkill(int id);

/** The school in the short form of the quest follower: "kiem", "tieu", "kunai", "cung", "dao" or "quat". */
std::string currentClassCode();

/** As players write it: "KIẾM" for "kiem". */
std::string nameOfSchool(const std::string& classCode);
bool isValidClassCode(const std::string& value);
} // namespace AdvancedAuto
} // namespace vestarn
