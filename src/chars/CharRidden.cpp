/*
 * Paints mount and rider as a stack of pictures, each placed by offsets from the character's cx
 * and cy. advanceOldMount moves the counters and seat offsets in CharMounts and CharLooks on by
 * one step; the paint methods here read them, so it has to run before an old mount is painted.
 * paintOldMount branches to motorbike or wolf, paintNewMount serves the newer ones, and all leave
 * head and body to a Rider. A Rider takes pictures and offsets from getHeadId and getBodyPaintId,
 * unless fashion that is ready takes their place.
 */
#include <algorithm>

#include "chars/Char.h"
#include "chars/CharInfo.h"
#include "chars/CharLayers.h"
#include "chars/CharLooks.h"
#include "chars/CharMounts.h"
#include "chars/CharParts.h"
#include "chars/DataSkillEff.h"
#include "data/Item.h"
#include "data/PaintRecords.h"
#include "gamescreen/Images.h"
#include "shell/Canvas.h"
#include "shell/SmallImage.h"
#include "shell/mGraphics.h"

/** A mount with its rider in one picture: put together from the mount, a head and a body. */
namespace vestarn {

namespace {

using enum CharMounts::OldMount;

constexpr int topCentre = mGraphics::TOP | mGraphics::HCENTER;

struct Place {
	int x, y;
};

/** The rider's own head and body, or those of its fashion. */
class Rider {
public:
	// Keeps references to the character and the graphics, so a Rider must not outlive the paint
	// call that makes it.
	Rider(const Char& c, mGraphics& g, Ref<Part> head) : c_(c), g_(g), head_(std::move(head)) {}

	void paintHead(Place seat, Place fashion) const
	{
		if (isFashionReady(c_.looks->ID_HAIR))
			return paintHair(c_, g_, fashion.x, fashion.y, 2);
		const RiderPicture picture = getHeadId(c_);
		const auto paint = [&](int id) {
			SmallImage::drawSmallImage(g_, id, seat.x + picture.dx * c_.cdir,
									   seat.y + picture.dy + headRoom() - 12, mGraphics::facing(c_.cdir),
									   topCentre);
		};
		paint(picture.id);
		if (const Ref<Part> worn = hat(c_); worn && worn->images.has(0))
			paint(worn->images[0].id);
	}

	void paintBody(Place seat, Place fashion) const
	{
		// The qualified name reaches the free function; inside the class the plain name means this
		// method.
		if (isFashionReady(c_.looks->ID_Body))
			return vestarn::paintBody(c_, g_, fashion.x, fashion.y, 2);
		const RiderPicture picture = getBodyPaintId(c_);
		// No legs are painted here, but the height of their picture lifts the body to where it
		// would sit on them.
		SmallImage::drawSmallImage(g_, picture.id, seat.x + picture.dx * c_.cdir,
								   seat.y + picture.dy - SmallImage::getHeight(getLegId(c_)),
								   mGraphics::facing(c_.cdir), mGraphics::ON_FEET);
	}

	/** From the seat to the top of the head, as it stands. */
	int headRoom() const
	{
		// The same sum as in paintPart with y at 0: the picture's own dy minus that of pose 0.
		// Without a head picture the pose alone counts.
		const auto& [number, dx, dy] = Char::CharInfo[0][static_cast<int>(BodyPart::head)];
		return (head_ && head_->images.has(number) ? head_->images[number].dy : 0) - dy;
	}

private:
	const Char& c_;
	mGraphics& g_;
	const Ref<Part> head_;
};

bool isPlain(const Char& c)
{
	return !isFashionReady(c.looks->ID_WEAPON) && !isFashionReady(c.looks->ID_MAT_NA) &&
		   !isFashionReady(c.looks->ID_Body) && !isFashionReady(c.looks->ID_HAIR);
}

int wolfBreath(const Char& c)
{
	// The comparison gives 0 for ticks 0 to 12 of each 20 and 1 for ticks 13 to 19. With an ID_PP
	// or a piece of fashion that is ready, c.cf takes its place.
	return c.looks->ID_PP >= 0 || !isPlain(c) ? c.cf : GameCanvas::gameTick % 20 > 12;
}

// --- motorbikes ---

constexpr int exhaust[] = {2094, 2095, 2096};
// tickEffmoto wraps at the length of this table. The 3 pictures of the exhaust divide its 12
// entries, so their cycle runs on evenly over the wrap; another length should keep that.
constexpr int flames[] = {2082, 2082, 2083, 2083, 2084, 2084, 2089, 2089, 2082, 2082, 2083, 2083};

struct Machine {
	int still, bobbing, jumping;
};
constexpr Machine machines[2][2] = {{{1709, 1710, 1711}, {2056, 2055, 2057}},
									{{2064, 2065, 2066}, {2068, 2069, 2070}}};

int shakeOf(const Char& c)
{
	// In a run, ticks 4 and 5 of each 6 give 1, which picks the bobbing machine and sets the rider
	// lower by 1.
	return c.isAtRest() ? wolfBreath(c) : c.isRunning() ? GameCanvas::gameTick % 6 > 3 : 0;
}

/** The strong black one shows only where it has a picture. */
bool shows(const Char& c, bool isStrongBlack)
{
	return !isStrongBlack || c.isAtRest() || c.isRunning() || c.statusMe == Char::A_JUMP ||
		   c.statusMe == Char::A_FALL;
}

void paintFlames(const Char& c, mGraphics& g)
{
	const bool isJumping = c.statusMe == Char::A_JUMP, isRight = c.cdir == 1;
	const Place front = isJumping ? Place{isRight ? 13 : -12, -17} : Place{15 * c.cdir, 0};
	const Place back = isJumping ? Place{isRight ? -24 : 25, isRight ? 2 : 3} : Place{-27 * c.cdir, 0};
	for (const auto& [dx, dy] : {front, back})
		SmallImage::drawSmallImage(g, flames[c.mount->tickEffmoto % std::size(flames)], c.cx + dx, c.cy + dy,
								   mGraphics::facing(c.cdir), mGraphics::ON_FEET);
}

void paintMotorbike(const Char& c, mGraphics& g, const Rider& rider)
{
	// Dereferenced at once, so a valid mount item has to be there before a motorbike is painted.
	const Item& mount = *getValidMountItem(c);
	const bool isBlack = mountId(c) == CharMounts::blackMotorbike, isStrong = mount.sys >= 2;
	const bool isJumping = c.statusMe == Char::A_JUMP, isRearing = !isBlack && isStrong && c.isBocdau;
	const int shake = shakeOf(c), t = mGraphics::facing(c.cdir);
	const Machine& machine = machines[isBlack][isStrong];
	if (shows(c, isBlack && isStrong)) {
		const int picture = isJumping || isRearing ? machine.jumping
							: shake != 0           ? machine.bobbing
												   : machine.still;
		SmallImage::drawSmallImage(g, picture, c.cx, c.cy + (isJumping ? 2 : 0), t, mGraphics::ON_FEET);
		if (isBlack && mount.sys >= 4)
			paintFlames(c, g);
	}
	if (!isBlack && mount.sys > 2 && c.statusMe == Char::A_RUN)
		SmallImage::drawSmallImage(g, exhaust[c.mount->tickEffmoto % std::size(exhaust)], c.cx - 25 * c.cdir,
								   c.cy - 2, t, mGraphics::ON_FEET);

	const bool leansBack = isRearing && c.cdir == 1;
	const int x = c.cx - (leansBack ? 3 : 0), y = c.cy + shake - leansBack;
	const Place fashion{c.cx, c.cy - 8};
	rider.paintHead({x - (isJumping ? 5 * c.cdir : 0), y}, fashion);
	rider.paintBody({x, y - 8}, fashion);
}

// --- wolves ---

struct Wolf {
	int standing[2], running[4], jumping, falling;
};
constexpr Wolf grey{{1712, 1713}, {1715, 1737, 1714, 1738}, 1716, 1717},
	strongGrey{{2073, 2072}, {2075, 2078, 2074, 2079}, 2077, 2076},
	white{{2047, 2048}, {2050, 2053, 2049, 2052}, 2051, 2052};

/** A spark in its eye. */
void paintGlint(const Char& c, mGraphics& g, int step)
{
	constexpr int size = 3;
	constexpr int toRight[] = {-22, -23, -22, -23}, toLeft[] = {-22, -23, -22, -22};
	const bool isRight = c.cdir == 1, isJumping = c.statusMe == Char::A_JUMP;
	const int dx = isRight ? 21 : isJumping ? -23 : -24;
	const int dy = isJumping ? -30 : c.isRunning() ? (isRight ? toRight : toLeft)[step] : isRight ? -19 : -20;
	g.drawRegion(Images::imgMatcho, 0, size * c.mount->tickEffWolf, size, size, mGraphics::TRANS_NONE,
				 c.cx + dx, c.cy + dy, 0);
}

void paintWolf(const Char& c, mGraphics& g, const Rider& rider, const Ref<Part>& weapon)
{
	const bool isGrey = mountId(c) == CharMounts::greyWolf,
			   isStrong = isGrey && getValidMountItem(c)->sys > 2;
	const Wolf& wolf = isStrong ? strongGrey : isGrey ? grey : white;
	// wolfBreath may hand on c.cf, so the step is held within 0 to 3 before it indexes the running
	// pictures and the places of the glint.
	const int step = std::clamp(c.mount->tickWolf, 0, 3);
	// Painted first, so that wolf and rider cover it.
	paintPart(g, weapon, BodyPart::weapon, c.cf, c.cx, c.cy - 10, c.cdir);

	const int picture = c.isAtRest()                 ? wolf.standing[step != 0]
						: c.isRunning()              ? wolf.running[step]
						: c.statusMe == Char::A_JUMP ? wolf.jumping
						: c.statusMe == Char::A_FALL ? wolf.falling
													 : 0;
	if (picture != 0) {
		SmallImage::drawSmallImage(g, picture, c.cx, c.cy - (c.isRunning() ? c.looks->dy : 0),
								   mGraphics::facing(c.cdir), mGraphics::ON_FEET);
		if (isStrong)
			paintGlint(c, g, step);
	}
	// At rest dy is minus the breath, so a breath of 1 sets the rider lower by 1 while the wolf
	// stays. In a run the wolf is raised by dy as well, and both move together.
	const Place seat{c.cx + c.looks->seatDx, c.cy - c.looks->seatDy - c.looks->dy};
	const Place fashion{c.cx - 2 * c.cdir, c.cy - (isGrey && !isStrong ? 14 : 15)};
	rider.paintHead(seat, fashion);
	rider.paintBody({seat.x, seat.y - 9}, fashion);
}

/** It gallops in four pictures of some steps each. */
void gallop(Char& c)
{
	const int step = GameCanvas::gameTick % 12;
	// Picture 0 lasts four ticks, 1 and 2 three each, 3 two. Pictures 1, 2 and 3 lift wolf and
	// rider by 2, 4 and 2; picture 0 leaves dy as it was.
	c.mount->tickWolf = step < 4 ? 0 : step < 7 ? 1 : step < 10 ? 2 : 3;
	if (c.mount->tickWolf > 0)
		c.looks->dy = c.mount->tickWolf == 2 ? 4 : 2;
}

} // namespace

void advanceOldMount(Char& c)
{
	CharMounts& mount = *c.mount;
	// A motorbike is painted without tickWolf and the seat offsets, so its step ends with the
	// counter.
	if (mount.isMoto) {
		mount.tickEffmoto = (mount.tickEffmoto + 1) % static_cast<int>(std::size(flames));
		return;
	}
	if (c.isAtRest()) {
		mount.tickWolf = wolfBreath(c);
		c.looks->dy = -mount.tickWolf;
	} else if (c.isRunning()) {
		gallop(c);
	}
	const bool isJumping = c.statusMe == Char::A_JUMP;
	c.looks->seatDx = (isJumping ? -5 : -3) * c.cdir;
	c.looks->seatDy = isJumping ? 5 : 0;
}

void paintOldMount(const Char& c, mGraphics& g, const Ref<Part>& weapon)
{
	const Rider rider(c, g, wholeHead(headPartId(c), c.cgender));
	if (c.mount->isMoto)
		paintMotorbike(c, g, rider);
	else
		paintWolf(c, g, rider, weapon);
}

void paintNewMount(const Char& c, mGraphics& g, const Ref<Part>& pW, const Ref<Part>& ph,
				   std::span<const int> idCoat, const Ref<DataSkillEff>& partMatna)
{
	const Rider rider(c, g, ph);
	const Place seat{c.cx + c.looks->seatDx, c.cy + c.mount->dy};
	// On a new mount getxs gives 1 against the facing and getys 2, or 4 in a jump. Facing right,
	// fashion thus lies 3 to the right of cx and 20 above cy, or 22 in a jump, before mount->dy is
	// added.
	const Place fashion{c.cx + 4 * c.cdir + getxs(c), c.cy + c.mount->dy - getys(c) - 18};
	paintPart(g, pW, BodyPart::weapon, c.cf, c.cx, c.cy + c.mount->dy - 10, c.cdir);
	// The size of the coat divides tickCoat below, so an empty one has to stop here.
	if (!idCoat.empty() && c.looks->ID_PP < 0) {
		const RiderPicture body = getBodyPaintId(c);
		SmallImage::drawSmallImage(
			g, idCoat[c.looks->tickCoat % idCoat.size()], seat.x + c.cdir * (body.dx - 7),
			seat.y + body.dy - SmallImage::getHeight(getLegId(c)) - 19, mGraphics::facing(c.cdir), topCentre);
	}
	paintBehindNewMount(c, g);
	rider.paintBody({seat.x, seat.y - 9}, fashion);
	rider.paintHead(seat, fashion);
	if (partMatna) {
		const RiderPicture head = getHeadId(c);
		paintMatNaTop(c, g, seat.x + head.dx * c.cdir, seat.y + head.dy + rider.headRoom() + 19, 1,
					  partMatna);
	}
}

} // namespace vestarn
