#pragma once

namespace vestarn {

class myReader;

/** What the server sends to the feature screens. Each takes the kinds that it knows, and drops others. */
namespace Receivers {

void utilityCenter(int kind, myReader& in);
void title(int kind, myReader& in);
void treasure(int kind, myReader& in);
void bloodline(int kind, myReader& in);
void progression(int kind, myReader& in);
void bijuuRaid(int kind, myReader& in);
void equipmentCollection(int kind, myReader& in);
void gemInscription(int kind, myReader& in);
void gemSanctum(int kind, myReader& in);
void achievement(int kind, myReader& in);
void journey(int kind, myReader& in);
void crafting(int kind, myReader& in);
void clanProgression(int kind, myReader& in);
void market(int kind, myReader& in);
void season(int kind, myReader& in);
void akatsukiRaid(int kind, myReader& in);
void quiz(int kind, myReader& in);

} // namespace Receivers
} // namespace vestarn
