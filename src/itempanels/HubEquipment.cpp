/*
 * Shows the worn things as sixteen slots around a painted figure and lets the player turn to a
 * second sixteen. Slot numbers on the page run from 0 to 15; at() and caption() turn to
 * Hub::firstWorn to tell which set is meant. That number lives outside the page, so the set stays
 * chosen when the page is closed.
 */
#include "itempanels/HubEquipment.h"

#include "chars/Char.h"
#include "chars/CharItems.h"
#include "data/Item.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "itempanels/HubFigure.h"
#include "shell/Canvas.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

constexpr int setSize = 16;
constexpr int pitch = 26, bottomPitch = 28;
constexpr int inColumns = 10; // the slots at both sides; the others stand in a row below

} // namespace

// Goes to and fro between 0 and 16, which holds only while firstWorn is one of the two.
void EquipmentPage::switchSet() { Hub::firstWorn = setSize - Hub::firstWorn; }

const Array<Ref<Item>>& EquipmentPage::items() const { return shown->items->body; }

Ref<Shared> EquipmentPage::at(int slot) const
{
	// A negative slot must be caught before the offset is added: -1 + 16 would give 15, a thing of
	// the other set.
	return slot < 0 ? nullptr : HubSlots::at(slot + Hub::firstWorn);
}

Card EquipmentPage::slotPlace(int slot) const
{
	const Card card = content();
	// Slot 12 stands at x = 4 + 2 * 28 = 60, y = 35 + 5 * 26 = 165.
	if (slot >= inColumns)
		return card.part(4 + (slot - inColumns) * bottomPitch, 35 + inColumns / 2 * pitch, pitch, pitch);
	return card.part(slot % 2 == 0 ? 4 : card.w - 31, 35 + slot / 2 * pitch, pitch, pitch);
}

std::span<const HubSlots::Ways> EquipmentPage::ways() const
{
	// The last two numbers lead to the slot before and the slot after, from 15 round to 0.
	static constexpr Ways from[setSize] = {
		{titleRow, 2, 15, 1}, {titleRow, 3, 0, 2}, {0, 4, 1, 3},     {1, 5, 2, 4},
		{2, 6, 3, 5},         {3, 7, 4, 6},        {4, 8, 5, 7},     {5, 9, 6, 8},
		{6, 10, 7, 9},        {7, 15, 8, 10},      {8, 11, 9, 11},   {10, 12, 10, 12},
		{11, 13, 11, 13},     {12, 14, 12, 14},    {13, 15, 13, 15}, {9, 0, 14, 0}};
	return from;
}

/** Slots of the second set have no names. */
Array<std::string> EquipmentPage::caption(int slot) const
{
	return Hub::firstWorn == 0 ? mResources::ITEMNAME[slot] : Array<std::string>();
}

Card EquipmentPage::infoPlace() const
{
	const Card card = content();
	return card.part(33, 87, card.w - 67, 75);
}

void EquipmentPage::paintBehind(mGraphics& g) const
{
	const Card card = content();
	const bool isNarrow = Panels::isNarrow(); // then nothing is told below the figure
	if (isNarrow) {
		g.setColor(0xCF9F38);
		g.drawRect(card.x + 33, card.y + 34, card.w - 67, 128);
	}
	paintFigure(g, *shown, card.x + card.w / 2, card.y + (isNarrow ? 116 : 84));
}

Ref<Command> EquipmentPage::actionKey()
{
	const Ref<Item> item = chosen<Item>();
	if (!isOwn() || !item)
		return nullptr;
	// The command keeps the item itself, so a later change of selection does not alter what is
	// taken off.
	return make<Command>(mResources::SELECT, [item] {
		GameCanvas::menu->startAt({make<Command>(mResources::MOVETOBAG, [item] { Hub::takeOff(item); })}, 3);
	});
}

/** The other set is a key away wherever there is nothing to look at. */
SoftKeys EquipmentPage::softKeys()
{
	SoftKeys keys = HubSlots::softKeys();
	if (!keys.center)
		keys.center = make<Command>(Hub::firstWorn == 0 ? mResources::tbi2 : mResources::tbi1, switchSet);
	return keys;
}

} // namespace vestarn
