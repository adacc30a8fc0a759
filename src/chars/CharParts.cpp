/*
 * Turns what a character wears, its gender and its mount into the part, animation and frame to
 * paint. Animations of fashion and horses lie in the shared ALL_PART_EFF: getPartEff finds or
 * makes one and stamps the time, and forgetUnusedParts drops those whose stamp has grown old. The
 * choice of head and hat joins the slots of worn items with the fashion ids in CharLooks, with
 * default parts by gender as the way out. The getFrame methods share one rule, fashionFrame, and
 * paintPart places a part by the offsets of Char::CharInfo.
 */
#include <algorithm>

#include "chars/Char.h"
#include "chars/CharInfo.h"
#include "chars/CharItems.h"
#include "chars/CharLooks.h"
#include "chars/CharMounts.h"
#include "chars/CharParts.h"
#include "chars/DataSkillEff.h"
#include "core/Clock.h"
#include "data/Item.h"
#include "data/PaintRecords.h"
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

bool ridesAnything(const Char& c) { return c.mount->isMounted() || c.looks->ID_HORSE >= 0; }

// A moving rider takes the run from the piece's own step: steps 0 and 1 give pose 2, steps 2 and 3
// give pose 3. On foot or at rest the pose is c.cf. The block is added in both cases.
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
	// Offsets count for a figure that faces right. With cdir -1 the sum of both dx is negated and
	// the mirrored picture hangs by its right top corner; the two belong together.
	const bool isMirrored = cdir != 1;
	SmallImage::drawSmallImage(g, image.id, x + cdir * (dx + image.dx), y - dy + image.dy,
							   isMirrored ? mGraphics::TRANS_MIRROR : mGraphics::TRANS_NONE,
							   isMirrored ? mGraphics::RIGHT | mGraphics::TOP : 0);
}

Ref<DataSkillEff> getPartEff(int id, bool ishorse)
{
	if (id < 0)
		return {};
	Ref<DataSkillEff> effect = ALL_PART_EFF.get(id);
	if (!effect) {
		// The id alone is the key, so ishorse counts only in the call that makes the entry.
		effect = make<DataSkillEff>(id, ishorse);
		ALL_PART_EFF.put(id, effect);
	}
	// Each request renews the stamp, so an animation that is painted again within the minute is
	// kept.
	effect->timeRemove = nowInSeconds();
	return effect;
}

void forgetUnusedParts()
{
	const std::int64_t now = nowInSeconds();
	ALL_PART_EFF.removeIf(
		[&](const auto&, const auto& effect) { return now - effect->timeRemove > secondsKept; });
}

void setDefaultPart(Char& c)
{
	setDefaultWeapon(c);
	setDefaultBody(c);
	setDefaultLeg(c);
}

void setDefaultWeapon(Char& c) { c.looks->weapon = defaultParts(c.cgender).weapon; }
void setDefaultBody(Char& c) { c.looks->body = defaultParts(c.cgender).body; }
void setDefaultLeg(Char& c) { c.looks->leg = defaultParts(c.cgender).legs; }

Ref<Part> getDefaultHead(int gender) { return GameScr::entry(GameScr::parts, defaultParts(gender).head); }

Ref<Part> wholeHead(int partId, int gender)
{
	constexpr int pictures = 8;
	const Ref<Part>& head = GameScr::entry(GameScr::parts, partId);
	if (!head || !head->images || head->images.length() < pictures)
		return getDefaultHead(gender);
	// The stamp saves the walk through all pictures until timesForgotten changes; from then on the
	// head is tested anew.
	if (head->wholeSince == SmallImage::timesForgotten)
		return head; // each figure in each picture asks
	int missing = 0; // each is asked for, so that they come together
	for (const PartImage& picture : head->images)
		missing += !SmallImage::isExistingImage(picture.id);
	if (missing > 0)
		return getDefaultHead(gender);
	head->wholeSince = SmallImage::timesForgotten;
	return head;
}

Ref<Part> getSafeCharacterPart(int partId, int fallbackId)
{
	const Ref<Part> part = GameScr::entry(GameScr::parts, partId);
	return part ? part : GameScr::entry(GameScr::parts, fallbackId);
}

bool isPartEffectReady(const Ref<DataSkillEff>& effect)
{
	return effect && effect->isHavedata() && !effect->listFrame.isEmpty();
}

bool isFashionReady(int id) { return isPartEffectReady(getPartEff(id, false)); }

bool hasPartFullBodyCostumeVisual(const Char& c)
{
	// Three parts in a row make the costume: head 286 needs body 287 and legs 288.
	const CharLooks& looks = *c.looks;
	return looks.body == looks.head + 1 && looks.leg == looks.head + 2 &&
		   std::ranges::count(costumeHeads, looks.head) > 0;
}

bool hasFullBodyCostumeVisual(const Char& c)
{
	return c.looks->wearsWholeFashion() || hasPartFullBodyCostumeVisual(c);
}

namespace {

/** What lies in a slot of whoever shows its clothes. */
Ref<ItemTemplate> wornOnHead(const Char& c, int slot)
{
	if (hasFullBodyCostumeVisual(c) || !c.items->body || !c.items->body.has(slot) || !c.items->body[slot])
		return nullptr;
	return c.items->body[slot]->template_;
}

} // namespace

int headPartId(const Char& c)
{
	const Ref<ItemTemplate> mask = wornOnHead(c, Item::TYPE_MATNA);
	return mask && GameScr::entry(GameScr::parts, mask->part) ? mask->part : c.looks->head;
}

Ref<Part> hat(const Char& c)
{
	const Ref<ItemTemplate> worn = wornOnHead(c, Item::TYPE_NON);
	const bool isHidden = !worn || isFashionReady(c.looks->ID_HAIR) || wornOnHead(c, Item::TYPE_MATNA);
	return isHidden ? nullptr : GameScr::entry(GameScr::parts, worn->part);
}

// Fashion masks have ids from 0 and -1 means none, so parts are coded from -2 down: -2 gives part
// 0, -5 gives part 3.
int getClassicMaskPart(const Char& c) { return c.looks->ID_MAT_NA <= -2 ? -2 - c.looks->ID_MAT_NA : -1; }

// Hair, body and weapon take the running pose only when isMounted holds; the legs and the pieces
// after them also take it when just ID_HORSE is set.
int getFrameHair(const Char& c)
{
	return fashionFrame(c, c.mount->isMounted(), c.looks->fHair, c.looks->FrameHair);
}
int getFrameBody(const Char& c)
{
	return fashionFrame(c, c.mount->isMounted(), c.looks->fBody, c.looks->FrameBody);
}
int getFrameWeapon(const Char& c)
{
	return fashionFrame(c, c.mount->isMounted(), c.looks->fWeapon, c.looks->FrameWeapon);
}
int getFrameLeg(const Char& c) { return fashionFrame(c, ridesAnything(c), c.looks->fLeg, c.looks->FrameLeg); }
int getFrameMatna(const Char& c)
{
	return fashionFrame(c, ridesAnything(c), c.looks->fMatNa, c.looks->FrameMatna);
}
int getFrameRank(const Char& c)
{
	return fashionFrame(c, ridesAnything(c), c.looks->fRank, c.looks->FrameRank);
}
int getFrameName(const Char& c)
{
	return fashionFrame(c, ridesAnything(c), c.looks->fName, c.looks->FrameName);
}
int getFrameBienHinh(const Char& c)
{
	return fashionFrame(c, ridesAnything(c), c.looks->fBienhinh, c.looks->FrameBienHinh);
}
int getFramePP(const Char& c) { return fashionFrame(c, ridesAnything(c), c.looks->fPP, c.looks->FramePP); }

// Needs an item with a template in the mount slot; nothing is tested here.
int mountId(const Char& c) { return c.items->mounts[CharMounts::mountSlot]->template_->id; }

// The sign of the facing is already in the result: on the red motorbike -4 facing right, 4 facing
// left. The kinds are tested in order, so isNewMount goes before the others.
int getxs(const Char& c)
{
	const int back = c.mount->isNewMount ? 1
					 : c.mount->isMoto   ? (mountId(c) == CharMounts::redMotorbike ? 4 : 7)
					 : c.mount->isWolf   ? 3
										 : 0;
	return -c.cdir * back;
}

int getys(const Char& c)
{
	if (c.mount->isNewMount)
		return c.statusMe == Char::A_JUMP ? 4 : 2;
	if (c.mount->isMoto)
		return mountId(c) == CharMounts::redMotorbike ? 4 : 6;
	return 0;
}

} // namespace vestarn
