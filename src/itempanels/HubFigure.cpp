#include "itempanels/HubFigure.h"

#include <utility>

#include "chars/Char.h"
#include "data/PaintRecords.h"
#include "gamescreen/World.h"
#include "shell/SmallImage.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

/** Paints one figure in the pose of somebody who breathes. */
class StandingFigure {
public:
	StandingFigure(mGraphics& g, const Char& c, int x, int feet) : g(g), c(c), x(x), feet(feet) {}

	void paint() const
	{
		if (c.ID_WEA_PONE >= 0)
			c.paintWeaponUIBot(g, x, feet, pose);
		if (c.ID_PP >= 0)
			c.paintPPUIBot(g, x, feet, pose);
		else
			paintCoat();
		c.paintClanEffect(g, badgeX + 18, badgeY);
		if (c.ID_WEA_PONE < 0)
			paintPart(g, GameScr::entry(GameScr::parts, c.wp), BodyPart::weapon, pose, x, feet);
		paintBody();
		c.paintClanEffect(g, badgeX + 5, badgeY);
		c.paintClanEffect2(g, badgeX + 22, badgeY);
		if (c.ID_PP >= 0)
			c.paintPPUITop(g, x, feet, pose);
		if (c.ID_WEA_PONE >= 0)
			c.paintWeaponUITop(g, x, feet, pose);
	}

private:
	/** Where the corner of a part's picture lies. */
	std::pair<int, int> cornerOf(const Ref<Part>& part, BodyPart kind) const
	{
		const auto& [number, dx, dy] = Char::CharInfo[pose][static_cast<int>(kind)];
		const bool isThere = part && part->pi.has(number);
		return {x + dx + (isThere ? part->pi[number].dx : 0),
				feet - dy + (isThere ? part->pi[number].dy : 0)};
	}

	void paintCoat() const
	{
		const auto coat = c.getClassCoat();
		if (coat.empty())
			return;
		const std::size_t picture = static_cast<std::size_t>(c.tickCoat) % coat.size();
		const int dx = picture == 0 ? -2 : picture == 2 ? -12 : -9;
		const auto [left, top] = cornerOf(head, BodyPart::head);
		SmallImage::drawSmallImage(g, coat[picture], left + dx, top + 16, mGraphics::TRANS_NONE, 0);
	}

	void paintBody() const
	{
		if (Char::isFashionReady(c.ID_LEG))
			c.paintLegUI(g, x, feet, pose);
		else
			paintPart(g, legs, BodyPart::legs, pose, x, feet);
		if (Char::isFashionReady(c.ID_Body))
			c.paintBodyUI(g, x, feet, pose);
		else
			paintPart(g, body, BodyPart::body, pose, x, feet);
		if (Char::isFashionReady(c.ID_HAIR))
			c.paintHeadUI(g, x, feet, pose);
		else
			paintPart(g, head, BodyPart::head, pose, x, feet);
	}

	mGraphics& g;
	const Char& c;
	const int x, feet;
	const int pose = c.cp1 % 15 > 4 ? 1 : 0;
	const Ref<Part> head = Char::wholeHead(c.headPartId(), Char::getMyChar()->cgender);
	const Ref<Part> legs = GameScr::entry(GameScr::parts, c.leg),
					body = GameScr::entry(GameScr::parts, c.body);
	const int badgeX = cornerOf(body, BodyPart::body).first,
			  badgeY = cornerOf(legs, BodyPart::legs).second + 5;
};

} // namespace

void paintFigure(mGraphics& g, const Char& c, int x, int feet) { StandingFigure(g, c, x, feet).paint(); }

} // namespace vestarn
