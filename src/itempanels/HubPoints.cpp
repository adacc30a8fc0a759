/*
 * Lets the player spend points on one of four potentials, for the own character or for the beast.
 * pointsFor() bundles how many there are, how many may go at once and how to send them; the menu
 * and the question for a number work with that bundle alone. The page is a grid of four rows that
 * opens this menu for the selected one.
 */
#include "itempanels/HubPoints.h"

#include "chars/Char.h"
#include "chars/CharPoints.h"
#include "core/Numbers.h"
#include "core/Text.h"
#include "data/SkillRecords.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "front/Questions.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/Paint.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

void Points::openMenu() const
{
	// Both commands hold copies, not this: callers open the menu on a temporary that is gone
	// before anything is chosen.
	GameCanvas::menu->startToSpend({make<Command>(mResources::UPPOINT, [spend = spend] { spend(1); }),
									make<Command>(mResources::UPPOINTS, [me = *this] { me.ask(); })},
								   0);
}

/** Whoever types nothing, or too much, is told so and asked again. */
void Points::ask() const
{
	const auto take = [me = *this](const std::string& typed) {
		const auto again = [&](const std::string& why) { GameCanvas::startOK(why, [me] { me.ask(); }); };
		if (trim(typed).empty())
			return again(mResources::NOT_INPUT_POINT);
		// What is no number, or is below 1, ends the matter without a message or a new question.
		const auto points = numberIn(typed);
		if (!points || *points < 1)
			return;
		// Owned points are counted now, not when the question was opened. Someone with 40000 who
		// types 35000 passes here and is stopped by the limit below.
		if (*points > me.owned())
			return again(mResources::NOT_ENOUGH_POINT);
		if (*points > me.most)
			return again(mResources::ERRONUMBER);
		me.spend(*points);
	};
	Questions::ask(mResources::INPUT_POINT, {.kind = TField::INPUT_TYPE_NUMERIC}, take, mResources::ADD);
}

/** The server knows one request for both. */
Points pointsFor(int potential, bool ofBeast)
{
	constexpr int most = 32767; // they travel in two bytes
	return {.owned =
				[ofBeast] {
					const Char& me = *Char::getMyChar();
					return ofBeast ? me.points->ofBijuu : me.points->ofPotential;
				},
			.most = most,
			.spend = [potential](int points) { Service::gI().upPotential(potential, points); }};
}

namespace {

constexpr int rows = 4, gap = 4;

} // namespace

// A sheet 200 high gives rows of 23; with the gap four of them take 108 from 55 on, and the help
// text follows at 165.
int PotentialPage::rowHeight() const { return (sheet().h - 84) / 5; }

MyVector<Grid> PotentialPage::grids() const
{
	const Card card = sheet();
	const int pitch = rowHeight() + gap;
	return {{.place = {card.x + 15, card.y + 55, card.w - 29, rows * pitch},
			 .count = rows,
			 .size = pitch,
			 .colour = -1}};
}

int PotentialPage::next(const Grid& grid, int dx, int dy) const
{
	// Down from the last row leads to number 0 instead of leaving the choice to the grid.
	return dy > 0 && selected == rows - 1 ? 0 : GridPanel::next(grid, dx, dy);
}

void PotentialPage::paintCell(mGraphics& g, const Card& cell, int index) const
{
	const Char& me = *Char::getMyChar();
	// Lower than the cell by the gap, which keeps neighbouring frames apart.
	const Card row = cell.part(0, 0, cell.w - 1, rowHeight());
	if (index == selected) {
		row.paint(g, Paint::COLORDARK, Paint::COLORFOCUS);
	} else {
		g.setColor(Paint::COLORBORDER);
		g.drawRect(row.x, row.y, row.w, row.h);
	}
	const int y = row.h / 2 - 6;
	const auto& font = mFont::tahoma_7b_white;
	row.left(g, font, 5, y, (isBeast() ? mResources::NAMEPOTENTIAL2 : mResources::NAMEPOTENTIAL)[index]);
	constexpr int plusWidth = 34;
	// On phones the number moves in by 44 to leave room for the plus, 34 wide and 3 from the edge.
	row.right(g, font, isForThumbs() ? plusWidth + 10 : 5, y,
			  text((isBeast() ? me.points->bijuuPotential : me.points->potential)[index]));
	if (!isForThumbs())
		return;
	// Only painted: clicked() does not ask where in the row the tap fell.
	const Card plus = row.part(row.w - plusWidth - 3, 2, plusWidth, row.h - 4);
	plus.paint(g, 0x563A17, 0xB88A35);
	plus.centre(g, mFont::tahoma_7b_yellow, plus.h / 2 - 5, "+");
}

/** One tap is enough for thumbs, and does nothing when there is nothing to give. */
void PotentialPage::clicked()
{
	if (const Points points = pointsFor(selected, isBeast()); isForThumbs() && points.owned() > 0)
		points.openMenu();
}

void PotentialPage::clickedAgain()
{
	// Elsewhere than on an own page on a phone, the first click does not open the menu; it takes
	// this second one.
	if (isForThumbs())
		clicked();
	else
		pointsFor(selected, isBeast()).openMenu();
}

void PotentialPage::paint(mGraphics& g) const
{
	GridPanel::paint(g);
	const Char& me = *Char::getMyChar();
	const Card card = sheet();
	card.left(g, mFont::tahoma_8b, 20, 38, mResources::POTENTIAL_POINT);
	card.right(g, mFont::tahoma_8b, 20, 38, text(isBeast() ? me.points->ofBijuu : me.points->ofPotential));
	if (!isTitleSelected())
		card.left(g, mFont::tahoma_7_green, 20, 57 + rows * (rowHeight() + gap), help());
}

/** What the selected one is good for: that depends on the school. */
const std::string& PotentialPage::help() const
{
	static const std::string none;
	const Char& me = *Char::getMyChar();
	if (isBeast())
		return mResources::HELPPOTENTIAL4[selected];
	// Without a class it counts as 0, which has one text for all four rows.
	switch (me.nClass ? me.nClass->classId : 0) {
	case 0: return mResources::HELPPOTENTIAL1[0];
	case 1:
	case 3:
	case 5: return mResources::HELPPOTENTIAL2[selected];
	case 2:
	case 4:
	case 6: return mResources::HELPPOTENTIAL3[selected];
	default: return none;
	}
}

SoftKeys PotentialPage::softKeys()
{
	SoftKeys keys{.center = isBeast() ? Hub::beastKey(tab.view) : nullptr, .right = closeKey()};
	if (isTitleSelected())
		return keys;
	// Bound to the row selected when the keys are made.
	const auto open = [points = pointsFor(selected, isBeast())] { points.openMenu(); };
	keys.left = make<Command>(mResources::UPPOINT, open);
	// For the beast the centre key is already taken by beastKey().
	if (!isBeast())
		keys.center = make<Command>("", open); // for the fire key
	return keys;
}

} // namespace vestarn
