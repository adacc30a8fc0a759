#pragma once

#include <span>

#include "core/Array.h"
#include "core/Ref.h"

/** What a character rides, and what follows it. */
namespace vestarn {

class Char;
class DataSkillEff;
class Item;
class mGraphics;
struct Part;
struct RiderPicture;

struct CharMounts {
	/** The mounts that are drawn from fixed pictures, by template. */
	enum OldMount { greyWolf = 443, whiteWolf = 523, redMotorbike = 485, blackMotorbike = 524 };

	static constexpr int wolfVitality = 500; // a weaker wolf is not ridden
	static constexpr int mountSlot = 4;      // of `CharItems::mounts`; the others hold its equipment

	bool isMounted() const { return isWolf || isMoto || isNewMount; }

	bool isWolf = false, isMoto = false, isNewMount = false, isMotoBehind = false;
	int vitaWolf = 0;
	int tickWolf = 0, tickEffWolf = 0, tickEffmoto = 0;
	int dustX = 0, dustY = 0, dustX1 = 0, dustY1 = 0; // where its wheels or paws raise it
	Array<Array<int>> poses;                          // the pictures of each
	int pose = 0, frame = 0, dy = 0;
	int frameByHorse = 0, riderFrame = 0, horseFrame = 0;
	int horseDy = 0, horseDx = 0;
};

bool isHaveWolf(const Char& c);
bool isHaveMoto(const Char& c);
bool isHaveNewMount(const Char& c);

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
