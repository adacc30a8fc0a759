#pragma once

#include <span>

#include "chars/CharInfo.h"
#include "core/Ref.h"

/** What a character rides, and what follows it. */
namespace vestarn {

class Char;
class DataSkillEff;
class Item;
class mGraphics;

bool isHaveWolf(const Char& c);
/** It sits on the mount that it wears now, or on none. */
void rideWorn(Char& c);
bool isOldHorse(const Char& c);
Ref<Item> getValidMountItem(const Char& c);

/** The template of the mount; throws without one. */
int mountId(const Char& c);
bool isImportedAnimatedPet(int templateId);
void takeMountFrames(Char& c);
void updateNewMount(Char& c);
void paintBehindNewMount(const Char& c, mGraphics& g);
void paintNewMount(const Char& c, mGraphics& g, const Ref<Part>& pW, const Ref<Part>& ph,
				   std::span<const int> idCoat, const Ref<DataSkillEff>& partMatna);

/** The wolf or motorbike with its rider, and what moves in that picture with each step. */
void paintOldMount(const Char& c, mGraphics& g, const Ref<Part>& weapon);
void advanceOldMount(Char& c);
void updateRiderFrame(Char& c);
int getFrameHorse(const Char& c);
int getDyHorse(const Char& c);
void updateEffwolfMove(Char& c);
void updateEffmotoMove(Char& c);
void updateMobMe(Char& c);
void updateMobVithu(Char& c);
void startCoatEffect(Char& c, int x, int y);
RiderPicture getHeadId(const Char& c);
RiderPicture getBodyPaintId(const Char& c);
int getLegId(const Char& c);

} // namespace vestarn
