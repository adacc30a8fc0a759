#include <algorithm>

#include "chars/Char.h"
#include "chars/DataSkillEff.h"
#include "core/Clock.h"
#include "data/Item.h"
#include "gamescreen/World.h"
#include "shell/SmallImage.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

constexpr int secondsKept = 60;

/** The heads of costumes made of parts; the body follows the head, the legs follow the body. */
constexpr int costumeHeads[] = {286, 293, 296, 299, 302, 305};

/** A piece of fashion holds its frames in blocks, one frame for each of the body's. */
int frameInBlock(int block, int pose) { return pose + block * BodyFrames::fashionBlock; }

/** The pose of the fashion on somebody who rides: the run, each pose for two steps. */
int runningPose(int step)
{
	constexpr int firstRunningPose = 2;
	return firstRunningPose + step / 2;
}

std::int64_t nowInSeconds() { return Clock::steady() / 1000; }

bool ridesAnything(const Char& c) { return c.isMounted() || c.ID_HORSE >= 0; }

int fashionFrame(const Char& c, bool isRiding, int step, int block)
{
	return frameInBlock(block, isRiding && !c.isAtRest() ? runningPose(step) : c.cf);
}

} // namespace

void paintPart(mGraphics& g, const Ref<Part>& part, BodyPart kind, int frame, int x, int y, int cdir)
{
	const auto& [number, dx, dy] = Char::CharInfo[frame][static_cast<int>(kind)];
	if (!part || !part->images.has(number))
		return;
	const PartImage& image = part->images[number];
	const bool isMirrored = cdir != 1;
	SmallImage::drawSmallImage(g, image.id, x + cdir * (dx + image.dx), y - dy + image.dy,
							   isMirrored ? mGraphics::TRANS_MIRROR : mGraphics::TRANS_NONE,
							   isMirrored ? mGraphics::RIGHT | mGraphics::TOP : 0);
}

Ref<DataSkillEff> Char::getPartEff(int id, bool ishorse)
{
	if (id < 0)
		return {};
	Ref<DataSkillEff> effect = ALL_PART_EFF.get(id);
	if (!effect) {
		effect = make<DataSkillEff>(id, ishorse);
		ALL_PART_EFF.put(id, effect);
	}
	effect->timeRemove = nowInSeconds();
	return effect;
}

void Char::forgetUnusedParts()
{
	const std::int64_t now = nowInSeconds();
	ALL_PART_EFF.removeIf(
		[&](const auto&, const auto& effect) { return now - effect->timeRemove > secondsKept; });
}

void Char::setDefaultPart()
{
	setDefaultWeapon();
	setDefaultBody();
	setDefaultLeg();
}

void Char::setDefaultWeapon() { weapon = defaultParts(cgender).weapon; }
void Char::setDefaultBody() { body = defaultParts(cgender).body; }
void Char::setDefaultLeg() { leg = defaultParts(cgender).legs; }

Ref<Part> Char::getDefaultHead(int gender)
{
	return GameScr::entry(GameScr::parts, defaultParts(gender).head);
}

Ref<Part> Char::wholeHead(int partId, int gender)
{
	constexpr int pictures = 8;
	const Ref<Part>& head = GameScr::entry(GameScr::parts, partId);
	if (!head || !head->images || head->images.length() < pictures)
		return getDefaultHead(gender);
	int missing = 0; // each is asked for, so that they come together
	for (const PartImage& picture : head->images)
		missing += !SmallImage::isExistingImage(picture.id);
	return missing == 0 ? head : getDefaultHead(gender);
}

Ref<Part> Char::getSafeCharacterPart(int partId, int fallbackId)
{
	const Ref<Part> part = GameScr::entry(GameScr::parts, partId);
	return part ? part : GameScr::entry(GameScr::parts, fallbackId);
}

bool Char::isPartEffectReady(const Ref<DataSkillEff>& effect)
{
	return effect && effect->isHavedata() && !effect->listFrame.isEmpty();
}

bool Char::isFashionReady(int id) { return isPartEffectReady(getPartEff(id, false)); }

bool Char::hasPartFullBodyCostumeVisual() const
{
	return body == head + 1 && leg == head + 2 && std::ranges::count(costumeHeads, head) > 0;
}

bool Char::hasFullBodyCostumeVisual() const { return wearsWholeFashion() || hasPartFullBodyCostumeVisual(); }

namespace {

/** What lies in a slot of whoever shows its clothes. */
Ref<ItemTemplate> wornOnHead(const Char& c, int slot)
{
	if (c.hasFullBodyCostumeVisual() || !c.arrItemBody || !c.arrItemBody.has(slot) || !c.arrItemBody[slot])
		return nullptr;
	return c.arrItemBody[slot]->template_;
}

} // namespace

int Char::headPartId() const
{
	const Ref<ItemTemplate> mask = wornOnHead(*this, Item::TYPE_MATNA);
	return mask ? mask->part : head;
}

Ref<Part> Char::hat() const
{
	const Ref<ItemTemplate> worn = wornOnHead(*this, Item::TYPE_NON);
	const bool isHidden = !worn || isFashionReady(ID_HAIR) || wornOnHead(*this, Item::TYPE_MATNA);
	return isHidden ? nullptr : GameScr::entry(GameScr::parts, worn->part);
}

int Char::getClassicMaskPart() const { return ID_MAT_NA <= -2 ? -2 - ID_MAT_NA : -1; }

int Char::getFrameHair() const { return fashionFrame(*this, isMounted(), fHair, FrameHair); }
int Char::getFrameBody() const { return fashionFrame(*this, isMounted(), fBody, FrameBody); }
int Char::getFrameWeapon() const { return fashionFrame(*this, isMounted(), fWeapon, FrameWeapon); }
int Char::getFrameLeg() const { return fashionFrame(*this, ridesAnything(*this), fLeg, FrameLeg); }
int Char::getFrameMatna() const { return fashionFrame(*this, ridesAnything(*this), fMatNa, FrameMatna); }
int Char::getFrameRank() const { return fashionFrame(*this, ridesAnything(*this), fRank, FrameRank); }
int Char::getFrameName() const { return fashionFrame(*this, ridesAnything(*this), fName, FrameName); }
int Char::getFrameBienHinh() const
{
	return fashionFrame(*this, ridesAnything(*this), fBienhinh, FrameBienHinh);
}
int Char::getFramePP() const { return fashionFrame(*this, ridesAnything(*this), fPP, FramePP); }

int Char::mountId() const { return arrItemMounts[mountSlot]->template_->id; }

int Char::getxs() const
{
	const int back = isNewMount ? 1 : isMoto ? (mountId() == redMotorbike ? 4 : 7) : isWolf ? 3 : 0;
	return -cdir * back;
}

int Char::getys() const
{
	if (isNewMount)
		return statusMe == A_JUMP ? 4 : 2;
	if (isMoto)
		return mountId() == redMotorbike ? 4 : 6;
	return 0;
}

} // namespace vestarn
