#pragma once

#include "core/Containers.h"
#include "core/Ref.h"

/** Which pictures the looks of a character name. */
namespace vestarn {

class Char;
class DataSkillEff;
struct Part;

Ref<DataSkillEff> getPartEff(int id, bool ishorse);

/** Forgets the animations that nobody has asked for in a minute. */
void forgetUnusedParts();

/** The part for its head: a worn mask takes its place, unless a costume covers all. */
int headPartId(const Char& c);

/** The worn hat, which lies over the own hair: none on a mask, a costume, or when it has no picture. */
Ref<Part> hat(const Char& c);
void setDefaultPart(Char& c);
void setDefaultWeapon(Char& c);
void setDefaultBody(Char& c);
void setDefaultLeg(Char& c);
Ref<Part> getDefaultHead(int gender);

/** The default one until all its pictures have arrived. */
Ref<Part> wholeHead(int partId, int gender);
Ref<Part> getSafeCharacterPart(int partId, int fallbackId);
bool isPartEffectReady(const Ref<DataSkillEff>& effect);
bool isFashionReady(int id);
bool hasPartFullBodyCostumeVisual(const Char& c);
bool hasFullBodyCostumeVisual(const Char& c);
int getClassicMaskPart(const Char& c); // -1 for none

/** The frame of each piece of fashion in the pose of now. */
int getFrameHair(const Char& c);
int getFrameBody(const Char& c);
int getFrameWeapon(const Char& c);
int getFrameLeg(const Char& c);
int getFrameMatna(const Char& c);
int getFrameRank(const Char& c);
int getFrameName(const Char& c);
int getFrameBienHinh(const Char& c);
int getFramePP(const Char& c);

/** How far fashion moves with its rider: to the right, and up. */
int getxs(const Char& c);
int getys(const Char& c);
inline mHashtable<int, Ref<DataSkillEff>> ALL_PART_EFF; // by the id of the fashion or horse

} // namespace vestarn
