/*
 * Lists the characters on the map and lets the player pick one as a lasting target. entries()
 * supplies the rows, softKeys() offers to select or release the chosen person, and both lead to
 * aimAt(), which changes the focus and closes the panel. The target is known by its id in
 * cLastFocusID, which also colours its row and places the cursor at the start.
 */
#include "panels/PeoplePanel.h"

#include "chars/Char.h"
#include "chars/OwnChar.h"
#include "core/Text.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "shell/mFont.h"
#include "world/MapObjects.h"

namespace vestarn {

namespace {

bool isTarget(const Char& person) { return person.charID == GameScr::gI().cLastFocusID; }

} // namespace

/** The cursor begins on the target. */
void PeoplePanel::created()
{
	// The base class is set up first, so that the cursor placed below is not overwritten by it.
	ListPanel::created();
	const auto people = entries();
	for (int i = 0; i < people.size(); i++)
		if (isTarget(*people.elementAt(i).as<Char>()))
			goTo(i);
}

Array<std::string> PeoplePanel::titles() const { return {mResources::LIST}; }
const std::string& PeoplePanel::emptyText() const { return mResources::NO_ONE; }

MyVector<Ref<Shared>> PeoplePanel::entries() const
{
	MyVector<Ref<Shared>> people;
	// Characters marked isNhanban get no row. The row numbers that created() passes to goTo()
	// count without them.
	for (const auto& person : GameScr::vCharInMap)
		if (!person->isNhanban)
			people.addElement(person);
	return people;
}

ListPanel::Row PeoplePanel::row(const Ref<Shared>& entry) const
{
	constexpr int icon = 647;
	const Ref<Char> person = entry.as<Char>();
	return {icon,
			isTarget(*person)                  ? mFont::tahoma_7_yellow
			: person->statusMe == Char::A_DEAD ? mFont::tahoma_7_silver
											   : mFont::tahoma_7_green,
			text(person->cName, " - ", mResources::level, ": ", person->clevel)};
}

SoftKeys PeoplePanel::softKeys()
{
	const Ref<Char> person = chosen<Char>();
	if (!person)
		return {.right = closeKey()};
	if (isTarget(*person))
		return {.left = make<Command>(mResources::UNSELECT, this, [](PeoplePanel& me) { me.aimAt(nullptr); }),
				.right = closeKey()};
	// The command keeps the person, not the row, so a change in the list cannot make it aim at
	// somebody else.
	const auto choose = [person](PeoplePanel& me) { me.aimAt(person); };
	return {.left = make<Command>(mResources::SELECT, this, choose),
			.center = make<Command>("", this, choose), // for the fire key
			.right = closeKey()};
}

void PeoplePanel::aimAt(const Ref<Char>& person)
{
	Char& me = *Char::getMyChar();
	// A new target replaces a monster, npc or item in focus; releasing one leaves those three
	// alone.
	if (person) {
		me.mobFocus = nullptr;
		me.npcFocus = nullptr;
		me.itemFocus = nullptr;
	}
	me.charFocus = person;
	OwnChar::isManualFocus = static_cast<bool>(person);
	// Must change together with charFocus, since isTarget() goes by this id alone; -1 stands for
	// no target.
	GameScr::gI().cLastFocusID = person ? person->charID : -1;
	close();
}

} // namespace vestarn
