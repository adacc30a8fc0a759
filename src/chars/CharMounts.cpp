#include <algorithm>
#include <cstdlib>

#include "chars/Char.h"
#include "chars/CharPartInfo.h"
#include "chars/DataSkillEff.h"
#include "chars/Domsang.h"
#include "chars/ServerEffect.h"
#include "shell/Canvas.h"
#include "shell/SmallImage.h"
#include "shell/mGraphics.h"
#include "world/Mob.h"

namespace vestarn {

namespace {

/** The pictures of a new mount: a row for each of these. */
enum Pose { stands, runs, jumps, falls, lies, isParked };

int mountTemplate(const Char& c)
{
	const Ref<Item> mount = c.getValidMountItem();
	return mount ? mount->template_->id : -1;
}

int picturesIn(const Char& c, int pose)
{
	return c.frameMount.has(pose) && c.frameMount[pose] ? c.frameMount[pose].length() : 0;
}

// --- a horse of fashion ---

struct HorseAction {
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
	return lengthOf(action.sequence) > 0 ? action : stand;
}

Ref<DataSkillEff> loadedHorse(const Char& c)
{
	const auto horse = Char::getPartEff(c.ID_HORSE, true);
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
	if (std::abs(way) > near)
		place += way / 10;
	else if (!hovers)
		place = home;
}

void stepAside(int& place, int home, int part)
{
	const int way = home - place;
	place += way / part != 0 ? way / part : (way > 0) - (way < 0);
}

void leadAnimatedPet(const Char& c, Mob& pet)
{
	const bool isFlying = pet.getTemplate()->typeFly == 1;
	const int t = GameCanvas::gameTick % 24, bob = t < 6 ? t : t < 18 ? 12 - t : t - 24;
	pet.xFirst = c.cx - 28 * c.cdir;
	pet.yFirst = c.cy - (isFlying ? 22 : 9) + bob / 2;
	pet.dir = c.cdir;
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
		pet.xFirst = c.cx + 18 - 6 * (GameCanvas::gameTick % 6);
		pet.yFirst = c.cy - 60;
		follow(pet.x, pet.xFirst, true);
		follow(pet.y, pet.yFirst, true);
		return;
	}
	pet.dir = c.cdir;
	pet.xFirst = c.cx - 20 * c.cdir;
	pet.yFirst = c.cy;
	pet.y = c.cy - 20;
	follow(pet.x, pet.xFirst, false);
}

} // namespace

// What it rides.

Ref<Item> Char::getValidMountItem() const
{
	const Ref<Item> mount = arrItemMounts.has(mountSlot) ? arrItemMounts[mountSlot] : Ref<Item>();
	return mount && mount->template_ ? mount : nullptr;
}

bool Char::isHaveWolf() const
{
	const int mount = mountTemplate(*this);
	return ID_HORSE < 0 && (mount == greyWolf || mount == whiteWolf);
}

bool Char::isHaveMoto() const
{
	const int mount = mountTemplate(*this);
	return ID_HORSE < 0 && (mount == redMotorbike || mount == blackMotorbike);
}

bool Char::isHaveNewMount() const { return ID_HORSE < 0 && mountTemplate(*this) >= 0 && !isOldHorse(); }

bool Char::isOldHorse() const
{
	const int mount = mountTemplate(*this);
	return mount == greyWolf || mount == whiteWolf || mount == redMotorbike || mount == blackMotorbike;
}

void Char::rideWorn()
{
	isMotoBehind = false;
	isWolf = isHaveWolf();
	isMoto = isHaveMoto();
	isNewMount = isHaveNewMount();
	takeMountFrames();
}

// New mounts.

void Char::takeMountFrames() { frameMount = CharPartInfo::newMount.get(mountTemplate(*this)); }

void Char::updateNewMount()
{
	const bool isBeside = isMotoBehind && isHaveNewMount();
	if (ID_HORSE >= 0 || !(isNewMount || isBeside))
		return;
	tickNewMount++;
	if (isBeside) {
		fNewMount = isParked;
	} else if (isAtRest()) {
		fNewMount = stands;
		tickNewMount = dyMount = ID_PP >= 0 ? cf : GameCanvas::gameTick % 20 > 12;
	} else if (isRunning()) {
		fNewMount = runs;
		const int third = std::max(1, picturesIn(*this, runs) / 3);
		dyMount = std::min(tickNewMount / third, 2);
	} else if (statusMe == A_JUMP) {
		fNewMount = jumps;
	} else if (statusMe == A_FALL) {
		fNewMount = falls;
	} else if (statusMe == A_DEAD) {
		fNewMount = lies;
	}
	if (tickNewMount >= picturesIn(*this, fNewMount))
		tickNewMount = 0;
}

void Char::paintBehindNewMount(mGraphics& g) const
{
	if (tickNewMount < picturesIn(*this, fNewMount))
		SmallImage::drawSmallImage(g, frameMount[fNewMount][tickNewMount], cx, cy, mGraphics::facing(cdir),
								   mGraphics::ON_FEET);
}

// Horses of fashion.

void Char::updateRiderFrame()
{
	if (ID_HORSE < 0) {
		newHorseDx = newHorseDy = 0;
		return;
	}
	const auto horse = loadedHorse(*this);
	if (!horse)
		return;
	newHorseDy = horse->dyHorse;
	newHorseDx = -cdir * horse->dxHorse;
	const auto [sequence, firstPose] = actionOf(*horse, *this);
	const int length = lengthOf(sequence);
	if (length > 0 && GameCanvas::gameTick % 3 == 0) {
		frameByHorse = (frameByHorse + 1) % length;
		horseFrame = (horseFrame + 1) % length;
		if (horse->FrameChar.has(frameByHorse + firstPose))
			riderFrame = horse->FrameChar[frameByHorse + firstPose];
	}
	if (BodyFrames::has(riderFrame))
		cf = riderFrame;
}

int Char::getFrameHorse() const
{
	const auto horse = loadedHorse(*this);
	if (!horse)
		return 0;
	const auto& sequence = actionOf(*horse, *this).sequence;
	const int length = lengthOf(sequence);
	const int frame = length > 0 ? sequence[std::min(horseFrame, length - 1)] : 0;
	return static_cast<std::int8_t>(FrameHorse * horse->nHorseFrame + frame);
}

int Char::getDyHorse() const
{
	constexpr int seat = 12;
	if (const auto horse = loadedHorse(*this))
		return horse->dyHorse;
	return isMounted() ? seat : 0;
}

// What mounts raise.

void Char::updateEffwolfMove()
{
	const Ref<Item> mount = getValidMountItem();
	if (!mount || mount->template_->id != greyWolf || mount->sys < 2)
		return;
	effX = effDefaultX;
	effY = effDefaultY;
	effDefaultY -= 5;
	for (const int dx : {4, 1})
		vDomsang.addElement(make<Domsang>(effDefaultX + dx * cdir, effDefaultY, 0));
}

void Char::updateEffmotoMove()
{
	const Ref<Item> mount = getValidMountItem();
	if (!mount || mount->template_->id != blackMotorbike || mount->sys < 2 || !isRunning() ||
		GameCanvas::gameTick % 3 != 0)
		return;
	vDomsang.addElement(make<Domsang>(effDefaultX, effDefaultY, 1));
	vDomsang.addElement(make<Domsang>(effDefaultX1, effDefaultY1, 1));
}

/** The best wolves run in the element of their rider's school. */
void Char::startCoatEffect(int x, int y)
{
	constexpr int first = 115, elements = 3;
	if (!isWolf || getValidMountItem()->sys < 4 || GameCanvas::gameTick % 8 != 0)
		return;
	const int element = getSys();
	if (element >= 1 && element <= elements)
		ServerEffect::addServerEffect(first + element, x, y, 2);
}

// What follows it.

bool Char::isImportedAnimatedPet(int templateId)
{
	return templateId == 104 || templateId == 105 || (templateId >= 261 && templateId <= 267);
}

void Char::updateMobMe()
{
	const Ref<Mob> pet = mobMe;
	const bool isAnimated = isImportedAnimatedPet(pet->templateId), isBusy = attacks(*pet);
	if (!isBusy)
		(isAnimated ? leadAnimatedPet : leadPet)(*this, *pet);
	pet->update();
	const bool blinks = pet->templateId == 104 || pet->templateId == 105;
	if (blinks && !isBusy && pet->getTemplate()->imgs && pet->getTemplate()->imgs.length() > 1)
		pet->frame = GameCanvas::gameTick / 4 % 2;
}

void Char::updateMobVithu()
{
	const Ref<Mob> beast = mobVithu;
	if (!attacks(*beast)) {
		beast->xFirst = cx - 72 * cdir;
		beast->yFirst = cy - 22;
		beast->dir = cdir;
		follow(beast->x, beast->xFirst, false);
		follow(beast->y, beast->yFirst, false);
	}
	beast->update();
}

} // namespace vestarn
