/*
 * Paints a character in layers from back to front, each one covering those before it. The
 * constructor settles the pose, the parts and the place of the clan badge; paint() then only
 * draws. Where a looks number is negative or fashion is not ready, the ordinary part takes its
 * place.
 */
#include "itempanels/HubFigure.h"

#include <utility>

#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "chars/CharInfo.h"
#include "chars/CharLooks.h"
#include "chars/CharParts.h"
#include "chars/CharPreviews.h"
#include "data/PaintRecords.h"
#include "gamescreen/World.h"
#include "shell/SmallImage.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

/** Paints one figure in the pose of somebody who breathes. */
class StandingFigure {
public:
	StandingFigure(mGraphics& g, const Char& c, int x, int feet) : g_(g), c_(c), x_(x), feet_(feet) {}

	void paint() const
	{
		// Such a weapon comes in two pieces: this one lies behind the body, the other is painted
		// last of all, in front.
		if (c_.looks->ID_WEAPON >= 0)
			paintWeaponUIBot(c_, g_, x_, feet_, pose_);
		if (c_.looks->ID_PP >= 0)
			paintPPUIBot(c_, g_, x_, feet_, pose_);
		else
			paintCoat();
		paintClanEffect(c_, g_, badgeX_ + 18, badgeY_);
		if (c_.looks->ID_WEAPON < 0)
			paintPart(g_, GameScr::entry(GameScr::parts, c_.looks->weapon), BodyPart::weapon, pose_, x_,
					  feet_);
		paintBody();
		paintClanEffect(c_, g_, badgeX_ + 5, badgeY_);
		paintClanEffect2(c_, g_, badgeX_ + 22, badgeY_);
		if (c_.looks->ID_PP >= 0)
			paintPPUITop(c_, g_, x_, feet_, pose_);
		if (c_.looks->ID_WEAPON >= 0)
			paintWeaponUITop(c_, g_, x_, feet_, pose_);
	}

private:
	/** Where the corner of a part's picture lies. */
	std::pair<int, int> cornerOf(const Ref<Part>& part, BodyPart kind) const
	{
		// The pose gives a picture number and an offset, with dy counted upwards from the feet.
		// Without that picture the pose's offset alone still gives a usable corner.
		const auto& [number, dx, dy] = Char::CharInfo[pose_][static_cast<int>(kind)];
		const bool isThere = part && part->images.has(number);
		return {x_ + dx + (isThere ? part->images[number].dx : 0),
				feet_ - dy + (isThere ? part->images[number].dy : 0)};
	}

	void paintCoat() const
	{
		const auto coat = getClassCoat(c_);
		if (coat.empty())
			return;
		// The check for an empty coat must come first, as this divides by its size.
		const std::size_t picture = static_cast<std::size_t>(c_.looks->tickCoat) % coat.size();
		const int dx = picture == 0 ? -2 : picture == 2 ? -12 : -9;
		const auto [left, top] = cornerOf(head_, BodyPart::head);
		SmallImage::drawSmallImage(g_, coat[picture], left + dx, top + 16, mGraphics::TRANS_NONE, 0);
	}

	void paintBody() const
	{
		if (isFashionReady(c_.looks->ID_LEG))
			paintLegUI(c_, g_, x_, feet_, pose_);
		else
			paintPart(g_, legs_, BodyPart::legs, pose_, x_, feet_);
		if (isFashionReady(c_.looks->ID_Body))
			paintBodyUI(c_, g_, x_, feet_, pose_);
		else
			paintPart(g_, body_, BodyPart::body, pose_, x_, feet_);
		// The head follows legs and body so that it overlaps them, and the hat goes over either
		// kind of head.
		if (isFashionReady(c_.looks->ID_HAIR))
			paintHeadUI(c_, g_, x_, feet_, pose_);
		else
			paintPart(g_, head_, BodyPart::head, pose_, x_, feet_);
		paintPart(g_, hat(c_), BodyPart::head, pose_, x_, feet_);
	}

	mGraphics& g_;
	const Char& c_;
	const int x_, feet_;
	// Of every 15 breaths, 0 to 4 give pose 0 and 5 to 14 give pose 1. The fields below are
	// initialised in the order of their declaration and cornerOf() reads this one, so it must stay
	// above the badge's place.
	const int pose_ = c_.breath % 15 > 4 ? 1 : 0;
	const Ref<Part> head_ = wholeHead(headPartId(c_), Char::getMyChar()->cgender);
	const Ref<Part> legs_ = GameScr::entry(GameScr::parts, c_.looks->leg),
					body_ = GameScr::entry(GameScr::parts, c_.looks->body);
	const int badgeX_ = cornerOf(body_, BodyPart::body).first,
			  badgeY_ = cornerOf(legs_, BodyPart::legs).second + 5;
};

} // namespace

void paintFigure(mGraphics& g, const Char& c, int x, int feet) { StandingFigure(g, c, x, feet).paint(); }

} // namespace vestarn
