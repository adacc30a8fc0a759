/*
 * Draws the pages of the mount and of the tailed beast, each a companion in the middle with two
 * slots of gear at either side. CompanionPage holds what they share: places, movement between
 * slots, name, stars and the key to take a thing off. MountPage and BeastPage add their array,
 * captions, picture and values. Pictures are chosen from the game tick at each painting, so no
 * state of the animation is kept.
 */
#include "itempanels/HubCompanions.h"

#include <algorithm>

#include "chars/Char.h"
#include "chars/CharItems.h"
#include "chars/CharLooks.h"
#include "chars/CharMounts.h"
#include "chars/CharPartInfo.h"
#include "chars/CharPreviews.h"
#include "core/Text.h"
#include "data/Item.h"
#include "features/InventoryBijuuPacket.h"
#include "front/Command.h"
#include "shell/Canvas.h"
#include "shell/Paint.h"
#include "shell/SmallImage.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

constexpr int slotSize = 28;

/** What shows of a mount that is drawn from fixed pictures; the better ones look different. */
struct MountLook {
	int mount;
	int plain[2], better[2]; // two pictures, one after the other
};

constexpr MountLook looks[] = {
	{CharMounts::redMotorbike, {1800, 1800}, {2063, 2063}},
	{CharMounts::blackMotorbike, {2067, 2067}, {2071, 2071}},
	{CharMounts::greyWolf, {1802, 1801}, {2081, 2080}},
	{CharMounts::whiteWolf, {2061, 2062}, {2061, 2062}},
};

/** 0 for a picture that is not known. */
int pictureOf(const Item& mount)
{
	// The second picture shows in ticks 16 to 19 of every 20, the first in the other 16.
	const int phase = GameCanvas::gameTick % 20 > 15 ? 1 : 0;
	const int id = mount.template_->id;
	if (const auto look = std::ranges::find(looks, id, &MountLook::mount); look != std::end(looks))
		return (mount.sys > 1 ? look->better : look->plain)[phase];
	const auto frames = CharPartInfo::newMount.get(id);
	// Here the pair is used the other way round: picture 1 shows for most of the time and picture
	// 0 briefly. The frames may be missing at each level, so each is tested before it is indexed.
	return frames && frames.has(0) && frames[0] && frames[0].has(1) ? frames[0][1 - phase] : 0;
}

void paintBar(mGraphics& g, const Card& row, int value, int colour)
{
	constexpr int whole = 1000;
	const Card bar = row.part(70, 0, 85, 14);
	bar.paint(g, 0x001919, 0x4E4C4A);
	g.setColor(colour);
	// Only the filling is clamped, while the text shows the value as it is. 500 fills 500 * 84 /
	// 1000 = 42 pixels.
	g.fillRect(bar.x + 1, bar.y + 1, std::clamp(value, 0, whole) * (bar.w - 1) / whole, bar.h - 1);
	bar.centre(g, mFont::tahoma_7_white, 2, text(value, "/", whole));
}

} // namespace

Card CompanionPage::infoPlace() const
{
	const Card card = content();
	return card.part(175, 33, card.w - 179, std::min(161, card.h - 39));
}

std::span<const HubSlots::Ways> CompanionPage::ways() const
{
	// The returned span points into this table, so it has to be static. The rows follow the
	// numbers of the slots; whoever moves a slot in slotPlace must change them too.
	static constexpr Ways from[] = {
		{titleRow, 1, 0, 4}, {0, 2, 0, 4}, {1, 3, 4, 2}, {2, 0, 4, 2}, {titleRow, 0, 0, 2}};
	return from;
}

/** Two at each side of the companion. */
Card CompanionPage::slotPlace(int slot) const
{
	const Card card = content();
	if (slot == companionSlot)
		return card.part(17 + slotSize, 65, 84, 75);
	// Slots 0 and 1 are on the left, 2 and 3 on the right, the even ones above: slot 3 lies at
	// 136, 105. The companion spans 45 to 129, which leaves 7 pixels to the slots on both sides.
	return card.part(slot < 2 ? 10 : 136, slot % 2 == 0 ? 70 : 105, slotSize, slotSize);
}

// A thing without its template counts as none, so callers can read the template without a test of
// their own.
Ref<Item> CompanionPage::companion() const
{
	const Ref<Item> item = at(companionSlot).as<Item>();
	return item && item->template_ ? item : nullptr;
}

Ref<Command> CompanionPage::actionKey()
{
	const Ref<Item> item = chosen<Item>();
	// Another character's companion can be looked at, but gets no key here.
	return isOwn() && item ? make<Command>(mResources::MOVEOUT, [item] { Hub::takeOff(item); }) : nullptr;
}

void CompanionPage::paintName(mGraphics& g, const Card& panel) const
{
	constexpr int star = 628;
	const Ref<Item> item = companion();
	panel.centre(g, mFont::tahoma_7b_white, 5, item ? item->template_->name : noName());
	// One star more than sys, at most ten. They are 12 pixels apart around the middle: three stars
	// are drawn at -12, 0 and 12 from it.
	const int stars = item ? std::clamp(item->sys + 1, 0, 10) : 0;
	for (int i = 0; i < stars; i++)
		SmallImage::drawSmallImage(g, star, panel.x + panel.w / 2 + 6 - 6 * stars + 12 * i, panel.y + 23,
								   mGraphics::TRANS_NONE, mGraphics::CENTRED);
}

void CompanionPage::paintBehind(mGraphics& g) const
{
	const Card card = content();
	const Card panel = card.part(3, 32, 168, card.h - 37);
	g.setColor(0);
	g.fillRect(panel.x - 1, panel.y - 1, panel.w + 3, panel.h + 3);
	panel.paint(g, Paint::COLORBACKGROUND, 0xCF9F38);
	paintName(g, panel);
	// On a low card the values move up with its lower edge instead of running out of it.
	paintValues(g, card.part(10, std::min(147, card.h - 51), 155, 3 * rowHeight));
}

void CompanionPage::paintSlot(mGraphics& g, int slot) const
{
	if (slot != companionSlot)
		return HubSlots::paintSlot(g, slot);
	const Card box = slotPlace(slot);
	box.paint(g, 0x001919, slot == selected ? 0xFFFFFF : 0xBB6611);
	paintCompanion(g, box);
}

// --- mounts ---

const Array<Ref<Item>>& MountPage::items() const { return shown->items->mounts; }

Array<std::string> MountPage::caption(int slot) const
{
	constexpr int gear[] = {19, 16, 17, 18}, parts[] = {22, 20, 21, 23};
	// A motorbike has parts where an animal has gear, so the same slot bears another name. The
	// slot must be 0 to 3, as it is the index.
	return mResources::ITEMNAME[(isHaveMoto(*shown) ? parts : gear)[slot]];
}

void MountPage::paintCompanion(mGraphics& g, const Card& box) const
{
	constexpr int steps = 11, stepsOfFirst = 6;
	// Steps 0 to 5 show the first pose and 6 to 10 the second. A fixed picture, where one is
	// known, is painted afterwards and so lies on top.
	if (shown->looks->ID_HORSE >= 0)
		paintHorseUI(*shown, g, box.x + box.w / 2 - 7, box.y + box.h - 20,
					 GameCanvas::gameTick % steps < stepsOfFirst ? 0 : 1);
	if (const Ref<Item> mount = companion())
		if (const int picture = pictureOf(*mount))
			paintIcon(g, box, picture);
}

void MountPage::paintValues(mGraphics& g, const Card& rows) const
{
	constexpr int experience = 65, vitality = 66;
	const auto& font = mFont::tahoma_7b_white;
	const Ref<Item> mount = companion();
	const bool isMachine = isHaveMoto(*shown);
	rows.left(g, font, 0, 0, text(mResources::Level, ": "));
	// The level is shown one higher than it is stored, so 0 is left to mean that there is no
	// mount.
	rows.left(g, font, 70, 0, text(mount ? mount->upgrade + 1 : 0));
	rows.left(g, font, 0, rowHeight, text(isMachine ? mResources::MACHINE : mResources::EXP, ": "));
	paintBar(g, rows.part(0, rowHeight), InventoryBijuuPacket::stat(mount, experience), 0x05AD0D);
	rows.left(g, font, 0, 2 * rowHeight + 2,
			  text(isMachine ? mResources::POWER : mResources::VITALITY, ": "));
	paintBar(g, rows.part(0, 2 * rowHeight + 2), InventoryBijuuPacket::stat(mount, vitality), 0xFF0000);
}

// --- tailed beasts ---

const Array<Ref<Item>>& BeastPage::items() const { return shown->items->bijuu; }

Array<std::string> BeastPage::caption(int slot) const
{
	constexpr int first = 24;
	// The names of the slots follow each other from 24 on: slot 2 has number 26.
	return mResources::ITEMNAME[first + slot];
}

const std::string& BeastPage::noName() const
{
	// The caller gets a reference, so the string must outlive the call.
	static const std::string none;
	return none;
}

void BeastPage::paintCompanion(mGraphics& g, const Card& box) const
{
	// The preview comes first and leaves the border of the box free. Only when it reports that it
	// has painted nothing does the icon follow, or the text if there is no beast.
	if (InventoryBijuuPreview::paint(g, shown, box.x + 1, box.y + 1, box.w - 2, box.h - 2))
		return;
	if (const Ref<Item> item = companion())
		paintIcon(g, box, item->template_->iconID);
	else
		box.centre(g, mFont::tahoma_7_silver, box.h / 2 - 3, "Chưa có Vĩ thú");
}

void BeastPage::paintValues(mGraphics& g, const Card& rows) const
{
	constexpr int stamina = 150, experience = 151;
	const auto& font = mFont::tahoma_7b_white;
	const Ref<Item> item = companion();
	rows.left(g, font, 0, 0, text(mResources::Level, ": ", item ? item->upgrade : 0));
	rows.left(g, font, 0, rowHeight,
			  text(mResources::NAMEPOTENTIAL[2], ": ", InventoryBijuuPacket::stat(item, stamina)));
	rows.left(g, font, 0, 2 * rowHeight,
			  text(mResources::EXP, ": ", InventoryBijuuPacket::stat(item, experience)));
}

SoftKeys BeastPage::softKeys()
{
	SoftKeys keys = CompanionPage::softKeys();
	// A key that is already there keeps its place; only a free centre gets the menu of the other
	// views.
	if (!keys.center)
		keys.center = Hub::beastKey(tab.view);
	return keys;
}

} // namespace vestarn
