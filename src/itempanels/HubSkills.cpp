/*
 * Shows the skills of the own character's school as one strip of icons, with a scrolling text
 * about the selected one beneath. Cell indexes are positions in the school's array of templates.
 * advance() rebuilds the text from the selected template and the level that the character has
 * learned, and paint() draws what advance() left in text_. The soft keys lead to pointsFor(),
 * which ties a skill to the points left and to the upgrade request, and to openShortcutMenu(). For
 * the beast the page counts other points but shows the same skills and levels.
 */
#include "itempanels/HubSkills.h"

#include <algorithm>

#include "chars/Char.h"
#include "chars/CharPoints.h"
#include "chars/Skill.h"
#include "core/Text.h"
#include "data/SkillRecords.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "gamescreen/Images.h"
#include "gamescreen/Shortcuts.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/Input.h"
#include "shell/Paint.h"
#include "shell/SmallImage.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

using Lines = MyVector<TextBox::Line>;

constexpr int pitch = 30, iconSize = 28;

// Falls back to an empty array while the character has no school or the school has no templates,
// so callers may take a length or test an index without a null check. The fallback is static
// because a reference to it is returned.
const Array<Ref<SkillTemplate>>& ownSkills()
{
	static const Array<Ref<SkillTemplate>> none(0);
	const Ref<NClass>& school = Char::getMyChar()->nClass;
	return school && school->skillTemplates ? school->skillTemplates : none;
}

void addLevel(Lines& lines, const Skill& skill)
{
	const auto& white = mFont::tahoma_7_white;
	const bool isReached = Char::getMyChar()->clevel >= skill.level;
	lines.addElement(
		{isReached ? white : mFont::tahoma_7_red, text(mResources::LEVELNEED, " ", skill.level)});
	// Skills of this type skip the lines on fights, mana, range and time; their options still
	// follow.
	if (skill.template_->type != Skill::SKILL_AUTO_USE) {
		lines.addElement({white, text(mResources::MAX_FIGHT, ": ", skill.maxFight)});
		lines.addElement({white, text(mResources::MANA_USE, ": ", skill.manaUse)});
		lines.addElement({white, text(mResources::RANGE_ATTACK, ": ", skill.dx)});
		lines.addElement(
			{white, text(mResources::TIME_LOOP, ": ", skill.strTimeReplay(), " ", mResources::SECOND)});
	}
	for (const auto& option : skill.options)
		lines.addElement({white, option.getOptionString()});
}

void addNext(Lines& lines, const Ref<Skill>& next)
{
	if (!next)
		return;
	lines.addElement({mFont::tahoma_7_red, mResources::replace(mResources::LEVELNEXT, text(next->point))});
	addLevel(lines, *next);
}

// Gives null when the known level is the last one or isn't in the template; addNext() then adds no
// lines.
Ref<Skill> levelAfter(const SkillTemplate& kind, const Ref<Skill>& known)
{
	for (int i = 0; i + 1 < kind.skills.length(); i++)
		if (kind.skills[i] == known)
			return kind.skills[i + 1].get();
	return nullptr;
}

/** The first level is that of somebody who has not learned it. */
Ref<Skill> firstLevel(const SkillTemplate& kind)
{
	// Index 0 stands for not learned, so the next level is at index 1. With a single entry min(1,
	// 0) picks that one, and with none the result is null.
	const int levels = kind.skills.length();
	return levels == 0 ? nullptr : kind.skills[std::min(1, levels - 1)].get();
}

} // namespace

MyVector<TextBox::Line> linesAbout(const Ref<SkillTemplate>& skill)
{
	const SkillTemplate& kind = *skill;
	const Ref<Skill> known = Char::getMyChar()->getSkill(skill);
	const auto& white = mFont::tahoma_7_white;
	Lines lines{{known ? mFont::tahoma_7b_white : mFont::tahoma_7b_red, kind.name}};
	for (const std::string& line : kind.description)
		lines.addElement({white, line});
	if (mResources::SKILLTYPE.has(kind.type))
		lines.addElement({white, mResources::SKILLTYPE[kind.type]});
	lines.addElement({white, text(mResources::LEVELMAX, ": ", kind.maxPoint)});
	if (!known) {
		addNext(lines, firstLevel(kind));
		return lines;
	}
	const bool isHighest = known->point == kind.maxPoint;
	lines.addElement(
		{mFont::tahoma_7_blue,
		 isHighest ? mResources::LEVELEDMAX : mResources::replace(mResources::LEVELNOW, text(known->point))});
	addLevel(lines, *known);
	if (!isHighest)
		addNext(lines, levelAfter(kind, known));
	return lines;
}

/** Of the own character and of its beast: the server knows one request for both. */
Points pointsFor(const Ref<SkillTemplate>& kind, bool ofBeast)
{
	constexpr int most = 127; // they travel in one byte
	// The count is read from the character at each call and not kept here, while the request needs
	// just the template's id.
	return {.owned =
				[ofBeast] {
					const Char& me = *Char::getMyChar();
					return ofBeast ? me.points->ofBijuuSkills : me.points->ofSkills;
				},
			.most = most,
			.spend = [id = kind->id](int points) { Service::gI().upSkill(id, points); }};
}

void openShortcutMenu(const Ref<SkillTemplate>& kind)
{
	const auto& captions = mResources::ASSIGN_KEY;
	GameCanvas::menu->startAt({make<Command>(captions[0], [=] { Shortcuts::doSetKeySkill(kind); }),
							   make<Command>(captions[1], [=] { Shortcuts::doSetOnScreenSkill(kind); })},
							  0);
}

MyVector<Grid> SkillPage::grids() const
{
	const Card card = sheet();
	const int count = ownSkills().length();
	// One row holds the whole strip, so there are as many columns as skills; the floor of 1 keeps
	// the number of columns above 0 when there are none.
	return {{.place = {card.x + 17, card.y + 50, card.w - 34, pitch - 1},
			 .count = count,
			 .columns = std::max(1, count),
			 .size = pitch,
			 .colour = 0,
			 .isStrip = true}};
}

Ref<Shared> SkillPage::at(int index) const
{
	const auto& skills = ownSkills();
	return skills.has(index) ? Ref<Shared>(skills[index]) : nullptr;
}

Card SkillPage::textPlace() const
{
	const Card card = sheet();
	// The strip's frame runs from 48 to 80 below the sheet's top, so this place starts four lower,
	// at 84, and ends at 84 + h - 96, twelve above the lower edge.
	return card.part(16, 84, card.w - 32, card.h - 96);
}

/** Thumbs don't begin at the title. */
void SkillPage::created()
{
	if (isForThumbs() && at(0))
		select(0);
}

/** Up and down move the text, and up from its first line leads to the title. */
void SkillPage::updateKeys()
{
	text_.updateKeys();
	// With the title selected dy stays 0, so the text doesn't move and GridPanel::updateKeys()
	// handles the keys.
	const int dy = isTitleSelected() ? 0 : GameCanvas::downwards();
	if (dy < 0 && text_.isAtTop())
		select(titleRow);
	else if (dy != 0)
		text_.moveBy(dy);
	GridPanel::updateKeys();
}

void SkillPage::advance()
{
	// Rebuilt at each call, so a level gained while the page is open shows without a new
	// selection.
	const auto kind = chosen<SkillTemplate>();
	text_.show(kind ? linesAbout(kind) : Lines(), textPlace().part(8, 4));
}

void SkillPage::paintCell(mGraphics& g, const Card& cell, int index) const
{
	SmallImage::drawSmallImage(g, ownSkills()[index]->iconId, cell.x + iconSize / 2, cell.y + iconSize / 2,
							   mGraphics::TRANS_NONE, mGraphics::CENTRED);
	if (index != selected)
		return;
	g.setColor(0xFFFFFF);
	g.drawRect(cell.x + 2, cell.y + 2, iconSize - 4, iconSize - 4);
	g.drawImage(Images::imgSelect, cell.x - 5, cell.y - 5);
}

void SkillPage::paint(mGraphics& g) const
{
	GridPanel::paint(g);
	const Char& me = *Char::getMyChar();
	const auto& font = mFont::tahoma_7b_white;
	const Card card = sheet(), strip = card.part(15, 48, card.w - 31, pitch + 2), about = textPlace();
	card.left(g, font, 20, 36, mResources::SKILL_POINT);
	card.right(g, font, 20, 36, text(isBeast() ? me.points->ofBijuuSkills : me.points->ofSkills));
	g.setColor(0xBB6611);
	g.drawRect(strip.x, strip.y, strip.w, strip.h);
	if (!at(0))
		strip.centre(g, mFont::tahoma_7_white, strip.h / 2 - 6, "Chưa có kỹ năng.");
	if (isTitleSelected())
		return;
	g.setColor(Paint::COLORBORDER);
	g.drawRect(about.x, about.y, about.w, about.h);
	text_.paint(g);
}

// A skill that isn't learned gets neither an upgrade nor a shortcut key. Below the highest level
// the left key opens the points menu. A learned skill of the own character that is in vSkillFight
// puts the shortcut menu on the centre key; for the beast that key stays Hub::beastKey().
SoftKeys SkillPage::softKeys()
{
	SoftKeys keys{.center = isBeast() ? Hub::beastKey(tab.view) : nullptr, .right = closeKey()};
	const auto kind = chosen<SkillTemplate>();
	const Ref<Skill> known = kind ? Char::getMyChar()->getSkill(kind) : nullptr;
	if (!known)
		return keys;
	if (known->point < kind->maxPoint)
		keys.left = make<Command>(isForThumbs() ? "Nâng kỹ năng" : mResources::UPPOINT,
								  [points = pointsFor(kind, isBeast())] { points.openMenu(); });
	if (!isBeast() && Char::getMyChar()->vSkillFight.contains(known))
		keys.center = make<Command>(isForThumbs() ? "Gán phím" : mResources::SHORCUT,
									[kind] { openShortcutMenu(kind); });
	return keys;
}

} // namespace vestarn
