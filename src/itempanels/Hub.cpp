/*
 * Turns a page and view into the panel that shows them, for the own character or another. Opening
 * goes through Hub::open, which lays the page over what is there; openOwn and openAsked differ in
 * what they close first and whom they show. The keys and requests for worn things and for the
 * beast belong to the own character alone.
 */
#include "itempanels/Hub.h"

#include "chars/Char.h"
#include "chars/CharItems.h"
#include "data/Item.h"
#include "features/MobileInventoryUI.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "gamescreen/World.h"
#include "host/Device.h"
#include "itempanels/HubInformation.h"
#include "itempanels/HubSkills.h"
#include "net/Service.h"
#include "panels/PanelState.h"
#include "shell/Canvas.h"

namespace vestarn {

namespace {

/** Where a thing lies, or -1. */
int cellOf(const Array<Ref<Item>>& cells, const Ref<Item>& item)
{
	// A null array counts as empty. The item must not be null, or the first empty cell would
	// match.
	for (int cell = 0; cells && cell < cells.length(); cell++)
		if (cells[cell] == item)
			return cell;
	return -1;
}

Ref<HubTab> openPage() { return Panels::find<HubTab>(); }

/** Phones have another form of the own pages with things. */
template <class Page, class ForThumbs>
void openThings(const Hub::Place& place, const Ref<Char>& shown)
{
	// Another character's things get the ordinary page on phones too.
	if (host::isPC() || shown != Char::getMyChar())
		Panels::openOver<Page>(place, shown);
	else
		Panels::openOver<ForThumbs>(place, shown);
}

} // namespace

void Hub::open(Place place, const Ref<Char>& shown)
{
	switch (place.page) {
	case bag: return openThings<BagPage, MobileInventoryUI::Bag>(place, shown);
	case skills: return void(Panels::openOver<SkillPage>(place, shown));
	case potential: return void(Panels::openOver<PotentialPage>(place, shown));
	case information: return void(Panels::openOver<InformationPage>(place, shown));
	case equipment: return openThings<EquipmentPage, MobileInventoryUI::Equipment>(place, shown);
	case mounts: return openThings<MountPage, MobileInventoryUI::Mounts>(place, shown);
	case beast: break;
	default: return;
	}
	// The beast shares the skill and potential pages with the character, so the place is passed on
	// to tell them which is meant. An unknown view falls back to the gear.
	switch (place.view) {
	case beastPotential: return void(Panels::openOver<PotentialPage>(place, shown));
	case beastSkills: return void(Panels::openOver<SkillPage>(place, shown));
	default: openThings<BeastPage, MobileInventoryUI::Beast>(place, shown);
	}
}

void Hub::takeOff(const Ref<Item>& item)
{
	// The thing is looked up when the request is made, since each request needs the present cell
	// in its own array. If it is no longer in one of the three, nothing is sent.
	const CharItems& mine = OwnChar::items();
	if (const int slot = cellOf(mine.body, item); slot >= 0)
		Service::gI().itemBodyToBag(slot);
	else if (const int gear = cellOf(mine.mounts, item); gear >= 0)
		Service::gI().itemMonToBag(gear);
	else if (const int ofBeast = cellOf(mine.bijuu, item); ofBeast >= 0)
		Service::gI().removeInventoryBijuu(ofBeast);
}

Ref<Command> Hub::beastKey(int view)
{
	return make<Command>(mResources::SELECT, [view] {
		MyVector<Ref<Command>> entries;
		// The view that is already open is left out; the others replace it through openOwn.
		if (view != beastGear)
			entries.addElement(make<Command>(mResources::MENUME[beast], [] { openOwn({beast, beastGear}); }));
		if (view != beastPotential)
			entries.addElement(make<Command>(mResources::POTENTIAL_POINT, [] {
				openOwn({beast, beastPotential});
			}));
		if (view != beastSkills)
			entries.addElement(make<Command>(mResources::MENUME[skills], [] {
				openOwn({beast, beastSkills});
			}));
		entries.addElement(make<Command>(mResources::CLOSE, GameScr::resetButton));
		GameCanvas::menu->startAt(entries, 3);
	});
}

void Hub::openOwn(Place place)
{
	Panels::closeOwn();
	// This may still be another character, left from openAsked.
	GameScr::currentCharViewInfo = Char::getMyChar();
	open(place, Char::getMyChar());
}

void Hub::openAsked()
{
	// Only a page about a character is closed, so the list from which the player asked stays
	// underneath.
	if (const Ref<Panel> before = openPage().as<Panel>())
		before->close();
	open({information}, GameScr::currentCharViewInfo);
}
} // namespace vestarn
