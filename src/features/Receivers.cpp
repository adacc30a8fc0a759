/*
 * Passes server answers on to the feature screens, with one function for each screen. A function
 * hands the kind and the reader unchanged to its screen's receive, so telling the kinds apart and
 * reading the fields both happen there. Nothing is kept here between calls, and the functions
 * don't depend on each other. The header only forward-declares myReader, so a caller can hand an
 * answer over without including a screen.
 */
#include "features/Receivers.h"

#include "features/AkatsukiRaidScr.h"
#include "features/BijuuRaidScr.h"
#include "features/BloodlineScr.h"
#include "features/ClanProgressionScr.h"
#include "features/GemInscriptionScr.h"
#include "features/GemSanctumScr.h"
#include "features/MarroAchievementScr.h"
#include "features/MarroCraftingScr.h"
#include "features/MarroEquipmentCollectionScr.h"
#include "features/MarroJourneyScr.h"
#include "features/MarroMarketScr.h"
#include "features/MarroProgressionScr.h"
#include "features/MarroQuizScr.h"
#include "features/MarroSeasonScr.h"
#include "features/MarroUtilityCenterScr.h"
#include "features/TitleScr.h"
#include "features/TreasureScr.h"

namespace vestarn::Receivers {

// Nothing is read from the answer before the screen gets it, so the screen starts at the position
// where the caller left the reader.
void utilityCenter(int kind, myReader& in) { MarroUtilityCenterScr::gI().receive(kind, in); }
void title(int kind, myReader& in) { TitleScr::gI().receive(kind, in); }
void treasure(int kind, myReader& in) { TreasureScr::gI().receive(kind, in); }
void bloodline(int kind, myReader& in) { BloodlineScr::gI().receive(kind, in); }
void progression(int kind, myReader& in) { MarroProgressionScr::gI().receive(kind, in); }
// This raid and the one in akatsukiRaid have a function each, so the kind need not tell which raid
// is meant.
void bijuuRaid(int kind, myReader& in) { BijuuRaidScr::gI().receive(kind, in); }
void equipmentCollection(int kind, myReader& in) { MarroEquipmentCollectionScr::gI().receive(kind, in); }
void gemInscription(int kind, myReader& in) { GemInscriptionScr::gI().receive(kind, in); }
void gemSanctum(int kind, myReader& in) { GemSanctumScr::gI().receive(kind, in); }
void achievement(int kind, myReader& in) { MarroAchievementScr::gI().receive(kind, in); }
void journey(int kind, myReader& in) { MarroJourneyScr::gI().receive(kind, in); }
void crafting(int kind, myReader& in) { MarroCraftingScr::gI().receive(kind, in); }
void clanProgression(int kind, myReader& in) { ClanProgressionScr::gI().receive(kind, in); }
void market(int kind, myReader& in) { MarroMarketScr::gI().receive(kind, in); }
void season(int kind, myReader& in) { MarroSeasonScr::gI().receive(kind, in); }
void akatsukiRaid(int kind, myReader& in) { AkatsukiRaidScr::gI().receive(kind, in); }
void quiz(int kind, myReader& in) { MarroQuizScr::gI().receive(kind, in); }

} // namespace vestarn::Receivers
