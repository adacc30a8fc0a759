#include "itempanels/Hub.h"

#include <algorithm>

#include "chars/Char.h"
#include "data/Item.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "gamescreen/World.h"
#include "itempanels/Bag.h"
#include "itempanels/HubCompanions.h"
#include "itempanels/HubEquipment.h"
#include "itempanels/HubInformation.h"
#include "itempanels/HubSkills.h"
#include "net/Service.h"
#include "panels/PanelState.h"
#include "shell/Canvas.h"

namespace vestarn {

namespace {

/** The own bag among the pages about the own character. */
class BagPage : public HubPage<ItemPanel> {
public:
	using HubPage::HubPage;

protected:
	const Array<Ref<Item>>& items() const override { return shown->arrItemBag; }

	/** As many rows as there are above the money. */
	MyVector<Grid> grids() const override
	{
		constexpr int moneyHeight = 28;
		const Card card = content();
		Grid grid = HubPage::grids().elementAt(0);
		grid.place.y = card.y + 32;
		grid.place.h = std::clamp((card.h - 32 - moneyHeight) / grid.size, 2, 5) * grid.size + 1;
		return {grid};
	}

	Card infoPlace() const override
	{
		const Card card = content();
		return card.part(175, 33, card.w - 179, grids().elementAt(0).place.h - 3);
	}

	Ref<Command> actionKey() override
	{
		const Ref<Item> item = chosen<Item>();
		return item ? Bag::selectKey(item) : Bag::sortKey();
	}
};

/** Where a thing lies, or -1. */
int cellOf(const Array<Ref<Item>>& cells, const Ref<Item>& item)
{
	for (int cell = 0; cells && cell < cells.length(); cell++)
		if (cells[cell] == item)
			return cell;
	return -1;
}

void openOwn(Hub::Place place)
{
	Panels::closeAll();
	GameScr::currentCharViewInfo = Char::getMyChar();
	Hub::open(place, Char::getMyChar());
}

Ref<HubTab> openPage() { return Panels::find<HubTab>(); }

} // namespace

void Hub::open(Place place, const Ref<Char>& shown)
{
	switch (place.page) {
	case bag: return void(Panels::openOver<BagPage>(place, shown));
	case skills: return void(Panels::openOver<SkillPage>(place, shown));
	case potential: return void(Panels::openOver<PotentialPage>(place, shown));
	case information: return void(Panels::openOver<InformationPage>(place, shown));
	case equipment: return void(Panels::openOver<EquipmentPage>(place, shown));
	case mounts: return void(Panels::openOver<MountPage>(place, shown));
	case beast: break;
	default: return;
	}
	switch (place.view) {
	case beastPotential: return void(Panels::openOver<PotentialPage>(place, shown));
	case beastSkills: return void(Panels::openOver<SkillPage>(place, shown));
	default: Panels::openOver<BeastPage>(place, shown);
	}
}

void Hub::takeOff(const Ref<Item>& item)
{
	const Char& me = *Char::getMyChar();
	if (const int slot = cellOf(me.arrItemBody, item); slot >= 0)
		Service::gI().itemBodyToBag(slot);
	else if (const int gear = cellOf(me.arrItemMounts, item); gear >= 0)
		Service::gI().itemMonToBag(gear);
	else if (const int ofBeast = cellOf(me.arrItemBijuu, item); ofBeast >= 0)
		Service::gI().removeInventoryBijuu(ofBeast);
}

Ref<Command> Hub::beastKey(int view)
{
	return make<Command>(mResources::SELECT, [view] {
		MyVector<Ref<Command>> entries;
		if (view != beastGear)
			entries.addElement(make<Command>(mResources::MENUME[beast], GameScr::doBiJuu));
		if (view != beastPotential)
			entries.addElement(make<Command>(mResources::POTENTIAL_POINT, GameScr::doBiJuu_Point));
		if (view != beastSkills)
			entries.addElement(make<Command>(mResources::MENUME[skills], GameScr::doBiJuu_Skill));
		entries.addElement(make<Command>(mResources::CLOSE, GameScr::resetButton));
		GameCanvas::menu->startAt(entries, 3);
	});
}

namespace GameScr {

void doMenuInforMe() { openOwn({Hub::information}); }
void doBag() { openOwn({Hub::bag}); }
void doskill() { openOwn({Hub::skills}); }
void doTiemnangMe() { openOwn({Hub::potential}); }
void doInfo() { openOwn({Hub::information}); }
void doTrangbi() { openOwn({Hub::equipment}); }
void doThucuoi() { openOwn({Hub::mounts}); }
void doBiJuu() { openOwn({Hub::beast, Hub::beastGear}); }
void doBiJuu_Point() { openOwn({Hub::beast, Hub::beastPotential}); }
void doBiJuu_Skill() { openOwn({Hub::beast, Hub::beastSkills}); }

/** Over the list of people in which the player has asked. */
void showViewInfo()
{
	if (const Ref<Panel> before = openPage().as<Panel>())
		before->close();
	Hub::open({Hub::information}, currentCharViewInfo);
}

bool isOwnCharacterHub()
{
	const Ref<HubTab> page = openPage();
	return page && page->isOwn();
}

void mobileInventoryNavigate(int page, int view)
{
	if (const Ref<HubTab> open = openPage(); open && open->isOwn())
		open->turnTo({page, view});
}

} // namespace GameScr
} // namespace vestarn
