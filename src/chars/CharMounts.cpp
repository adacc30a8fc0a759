/*
 * Decides what a character rides, steps the frames of that mount or of a horse of fashion, and
 * moves the creatures that follow it. The flags in `c.mount` come from the item in the mount slot
 * by way of `rideWorn`, which also fetches the pictures; the update functions then advance pose
 * and frame, and painting only reads them. A horse of fashion (`ID_HORSE` of 0 or more) puts the
 * worn mount aside. Its frames come from its own data, so the functions for it first ask whether
 * that is loaded.
 */
#include <algorithm>
#include <cstdlib>

#include "chars/Char.h"
#include "chars/CharEffects.h"
#include "chars/CharInfo.h"
#include "chars/CharItems.h"
#include "chars/CharLooks.h"
#include "chars/CharMounts.h"
#include "chars/CharPartInfo.h"
#include "chars/CharParts.h"
#include "chars/DataSkillEff.h"
#include "chars/Domsang.h"
#include "chars/ServerEffect.h"
#include "data/Item.h"
#include "data/WorldRecords.h"
#include "shell/Canvas.h"
#include "shell/SmallImage.h"
#include "shell/mGraphics.h"
#include "world/Mob.h"

namespace vestarn {

namespace {

/** The pictures of a new mount: a row for each of these. */
enum Pose { stands, runs, jumps, falls, lies, isParked };

// -1 stands for no mount, so the result can be compared with templates without testing for an item
// first.
int mountTemplate(const Char& c)
{
	const Ref<Item> mount = getValidMountItem(c);
	return mount ? mount->template_->id : -1;
}

// 0 also when the pose is missing or has no pictures, so a frame can be checked against it without
// looking further.
int picturesIn(const Char& c, int pose)
{
	return c.mount->poses.has(pose) && c.mount->poses[pose] ? c.mount->poses[pose].length() : 0;
}

// --- a horse of fashion ---

struct HorseAction {
	// Refers into the horse's own data, so the horse has to outlive the action.
	const Array<std::int8_t>& sequence;
	int firstPose; // of the rider
};

int lengthOf(const Array<std::int8_t>& sequence) { return sequence ? sequence.length() : 0; }

/** A horse may lack what it does in the air: then it stands. */
HorseAction actionOf(const DataSkillEff& horse, const Char& c)
{
	const int standing = lengthOf(horse.ActionStand), moving = lengthOf(horse.ActionMove);
	const int jumping = lengthOf(horse.ActionJum);
	const HorseAction stand{horse.ActionStand, 0};
	const HorseAction action =
		c.isRunning()                ? HorseAction{horse.ActionMove, moving - 1}
		: c.statusMe == Char::A_JUMP ? HorseAction{horse.ActionJum, moving + standing - 2}
		: c.statusMe == Char::A_FALL ? HorseAction{horse.ActionFall, moving + standing + jumping - 3}
									 : stand;
	// The standing sequence may be empty too, so callers still test the length.
	return lengthOf(action.sequence) > 0 ? action : stand;
}

Ref<DataSkillEff> loadedHorse(const Char& c)
{
	const auto horse = getPartEff(c.looks->ID_HORSE, true);
	return horse && horse->isLoadData ? horse : nullptr;
}

// --- pets ---

constexpr int near = 50;

bool attacks(const Mob& pet) { return pet.status == Mob::MA_ATTACK; }

bool flies(const Mob& pet)
{
	return pet.templateId == 70 || pet.templateId == 122 || pet.getTemplate()->typeFly == 1;
}

/** A tenth of the way; all of it from nearby, unless it hovers. */
void follow(int& place, int home, bool hovers)
{
	const int way = home - place;
	// From 200 pixels away it steps 20, from 51 it steps 5. At 50 or less a hovering pet keeps its
	// place and trails loosely, while the others land exactly on `home`.
	if (std::abs(way) > near)
		place += way / 10;
	else if (!hovers)
		place = home;
}

void stepAside(int& place, int home, int part)
{
	const int way = home - place;
	// Division drops the remainder, so the last pixels would not be covered: 3 / 4 gives 0, and
	// the step becomes one pixel in the direction of `way`. At home it is 0.
	place += way / part != 0 ? way / part : (way > 0) - (way < 0);
}

void leadAnimatedPet(const Char& c, Mob& pet)
{
	const bool isFlying = pet.getTemplate()->typeFly == 1;
	// A wave of 24 ticks: `bob` climbs from 0 to 6, sinks to -6 and returns, for example 5 at t =
	// 5, -5 at t = 17 and -1 at t = 23. Halved below, it sways the pet by up to 3 pixels.
	const int t = GameCanvas::gameTick % 24, bob = t < 6 ? t : t < 18 ? 12 - t : t - 24;
	pet.xFirst = c.cx - 28 * c.cdir;
	pet.yFirst = c.cy - (isFlying ? 22 : 9) + bob / 2;
	pet.dir = c.cdir;
	// Too far to catch up step by step: the pet appears at its place at once.
	if (std::abs(pet.xFirst - pet.x) > 160 || std::abs(pet.yFirst - pet.y) > 100) {
		pet.x = pet.xFirst;
		pet.y = pet.yFirst;
		return;
	}
	stepAside(pet.x, pet.xFirst, isFlying ? 5 : 4);
	stepAside(pet.y, pet.yFirst, isFlying ? 5 : 4);
}

void leadPet(const Char& c, Mob& pet)
{
	if (flies(pet)) {
		// The goal itself swings from 18 pixels right of the character to 12 left within six
		// ticks. `follow` leaves a hovering pet alone within 50 pixels, so the swing matters only
		// while it catches up.
		pet.xFirst = c.cx + 18 - 6 * (GameCanvas::gameTick % 6);
		pet.yFirst = c.cy - 60;
		follow(pet.x, pet.xFirst, true);
		follow(pet.y, pet.yFirst, true);
		return;
	}
	pet.dir = c.cdir;
	pet.xFirst = c.cx - 20 * c.cdir;
	pet.yFirst = c.cy;
	// The height is set outright and not followed: this pet goes up and down with its owner, and
	// only `x` lags.
	pet.y = c.cy - 20;
	follow(pet.x, pet.xFirst, false);
}

} // namespace

// What it rides.

Ref<Item> getValidMountItem(const Char& c)
{
	const Ref<Item> mount =
		c.items->mounts.has(CharMounts::mountSlot) ? c.items->mounts[CharMounts::mountSlot] : Ref<Item>();
	// An item without its template counts as none, so whoever gets one from here may read
	// `template_->id`.
	return mount && mount->template_ ? mount : nullptr;
}

bool isHaveWolf(const Char& c)
{
	const int mount = mountTemplate(c);
	return c.looks->ID_HORSE < 0 && (mount == CharMounts::greyWolf || mount == CharMounts::whiteWolf);
}

bool isHaveMoto(const Char& c)
{
	const int mount = mountTemplate(c);
	return c.looks->ID_HORSE < 0 &&
		   (mount == CharMounts::redMotorbike || mount == CharMounts::blackMotorbike);
}

bool isHaveNewMount(const Char& c)
{
	return c.looks->ID_HORSE < 0 && mountTemplate(c) >= 0 && !isOldHorse(c);
}

bool isOldHorse(const Char& c)
{
	const int mount = mountTemplate(c);
	return mount == CharMounts::greyWolf || mount == CharMounts::whiteWolf ||
		   mount == CharMounts::redMotorbike || mount == CharMounts::blackMotorbike;
}

// Has to run after a change of the mount slot or of `ID_HORSE`, since the flags are stored and not
// worked out again when read. The three tests exclude each other, so at most one of the riding
// flags is set.
void rideWorn(Char& c)
{
	c.mount->isMotoBehind = false;
	c.mount->isWolf = isHaveWolf(c);
	c.mount->isMoto = isHaveMoto(c);
	c.mount->isNewMount = isHaveNewMount(c);
	takeMountFrames(c);
}

// New mounts.

void takeMountFrames(Char& c) { c.mount->poses = CharPartInfo::newMount.get(mountTemplate(c)); }

void updateNewMount(Char& c)
{
	CharMounts& mount = *c.mount;
	const bool isBeside = mount.isMotoBehind && isHaveNewMount(c);
	if (c.looks->ID_HORSE >= 0 || !(mount.isNewMount || isBeside))
		return;
	mount.frame++;
	if (isBeside) {
		mount.pose = isParked;
	} else if (c.isAtRest()) {
		mount.pose = stands;
		// Replaces the count above: at rest both values are the body's own `cf` when `ID_PP` is
		// set, else 0 for 13 ticks and 1 for 7.
		mount.frame = mount.dy = c.looks->ID_PP >= 0 ? c.cf : GameCanvas::gameTick % 20 > 12;
	} else if (c.isRunning()) {
		mount.pose = runs;
		// The run falls into thirds with `dy` 0, 1 and 2: of 6 pictures, frames 2 and 3 give 1.
		// With 7 pictures frame 6 would give 3, hence the cap, and `max` keeps the divisor from
		// being 0 with fewer than three.
		const int third = std::max(1, picturesIn(c, runs) / 3);
		mount.dy = std::min(mount.frame / third, 2);
	} else if (c.statusMe == Char::A_JUMP) {
		mount.pose = jumps;
	} else if (c.statusMe == Char::A_FALL) {
		mount.pose = falls;
	} else if (c.statusMe == Char::A_DEAD) {
		mount.pose = lies;
	}
	// The frame carries over when the pose changes and may lie past the end of a shorter one.
	// Without pictures it stays 0, and painting then draws nothing.
	if (mount.frame >= picturesIn(c, mount.pose))
		mount.frame = 0;
}

void paintBehindNewMount(const Char& c, mGraphics& g)
{
	const CharMounts& mount = *c.mount;
	if (mount.frame < picturesIn(c, mount.pose))
		SmallImage::drawSmallImage(g, mount.poses[mount.pose][mount.frame], c.cx, c.cy,
								   mGraphics::facing(c.cdir), mGraphics::ON_FEET);
}

// Horses of fashion.

void updateRiderFrame(Char& c)
{
	CharMounts& mount = *c.mount;
	if (c.looks->ID_HORSE < 0) {
		mount.horseDx = mount.horseDy = 0;
		return;
	}
	const auto horse = loadedHorse(c);
	if (!horse)
		return;
	mount.horseDy = horse->dyHorse;
	mount.horseDx = -c.cdir * horse->dxHorse;
	const auto [sequence, firstPose] = actionOf(*horse, c);
	const int length = lengthOf(sequence);
	// Both counters step every third tick and wrap at the length of the present action. Where
	// `FrameChar` has no entry the rider keeps its last frame.
	if (length > 0 && GameCanvas::gameTick % 3 == 0) {
		mount.frameByHorse = (mount.frameByHorse + 1) % length;
		mount.horseFrame = (mount.horseFrame + 1) % length;
		if (horse->FrameChar.has(mount.frameByHorse + firstPose))
			mount.riderFrame = horse->FrameChar[mount.frameByHorse + firstPose];
	}
	// Repeated between the steps as well: it has to come after whatever else sets `cf` in the
	// tick, or the rider loses the pose that fits the horse.
	if (BodyFrames::has(mount.riderFrame))
		c.cf = mount.riderFrame;
}

int getFrameHorse(const Char& c)
{
	const auto horse = loadedHorse(c);
	if (!horse)
		return 0;
	// The action is a temporary, but its sequence belongs to the horse, which `horse` keeps alive.
	const auto& sequence = actionOf(*horse, c).sequence;
	const int length = lengthOf(sequence);
	// The action may have changed to a shorter one since `horseFrame` was stepped, hence the cap.
	// With `FrameHorse` 2, `nHorseFrame` 8 and 3 from the sequence, the result is 19.
	const int frame = length > 0 ? sequence[std::min(c.mount->horseFrame, length - 1)] : 0;
	return static_cast<std::int8_t>(c.looks->FrameHorse * horse->nHorseFrame + frame);
}

int getDyHorse(const Char& c)
{
	constexpr int seat = 12;
	if (const auto horse = loadedHorse(c))
		return horse->dyHorse;
	return c.mount->isMounted() ? seat : 0;
}

// What mounts raise.

void updateEffwolfMove(Char& c)
{
	const Ref<Item> mount = getValidMountItem(c);
	if (!mount || mount->template_->id != CharMounts::greyWolf || mount->sys < 2)
		return;
	// Changes the stored place itself: a second call without a new `dustY` raises its puffs
	// another 5 pixels.
	c.mount->dustY -= 5;
	for (const int dx : {4, 1})
		c.effects->vDomsang.addElement(make<Domsang>(c.mount->dustX + dx * c.cdir, c.mount->dustY, 0));
}

void updateEffmotoMove(Char& c)
{
	const Ref<Item> mount = getValidMountItem(c);
	if (!mount || mount->template_->id != CharMounts::blackMotorbike || mount->sys < 2 || !c.isRunning() ||
		GameCanvas::gameTick % 3 != 0)
		return;
	c.effects->vDomsang.addElement(make<Domsang>(c.mount->dustX, c.mount->dustY, 1));
	c.effects->vDomsang.addElement(make<Domsang>(c.mount->dustX1, c.mount->dustY1, 1));
}

/** The best wolves run in the element of their rider's school. */
void startCoatEffect(Char& c, int x, int y)
{
	constexpr int first = 115, elements = 3;
	// `isWolf` vouches for the item whose `sys` is read next, so `rideWorn` must have seen the
	// present slot.
	if (!c.mount->isWolf || getValidMountItem(c)->sys < 4 || GameCanvas::gameTick % 8 != 0)
		return;
	const int element = c.getSys();
	// Elements 1 to 3 give the effects 116 to 118; others show nothing.
	if (element >= 1 && element <= elements)
		ServerEffect::addServerEffect(first + element, x, y, 2);
}

// What follows it.

bool isImportedAnimatedPet(int templateId)
{
	return templateId == 104 || templateId == 105 || (templateId >= 261 && templateId <= 267);
}

void updateMobMe(Char& c)
{
	// Holding a reference of its own keeps the pet alive through `update`, even if `c` lets go of
	// it meanwhile. An attacking pet is not led, or it would be pulled back to its owner.
	const Ref<Mob> pet = c.mobMe;
	const bool isAnimated = isImportedAnimatedPet(pet->templateId), isBusy = attacks(*pet);
	if (!isBusy)
		(isAnimated ? leadAnimatedPet : leadPet)(c, *pet);
	pet->update();
	const bool blinks = pet->templateId == 104 || pet->templateId == 105;
	// After `update`, so that this frame is the one that stays: 0 and 1 in turn, four ticks each.
	if (blinks && !isBusy && pet->getTemplate()->imgs && pet->getTemplate()->imgs.length() > 1)
		pet->frame = GameCanvas::gameTick / 4 % 2;
}

void updateMobVithu(Char& c)
{
	const Ref<Mob> beast = c.mobVithu;
	if (!attacks(*beast)) {
		beast->xFirst = c.cx - 72 * c.cdir;
		beast->yFirst = c.cy - 22;
		beast->dir = c.cdir;
		follow(beast->x, beast->xFirst, false);
		follow(beast->y, beast->yFirst, false);
	}
	beast->update();
}

} // namespace vestarn
