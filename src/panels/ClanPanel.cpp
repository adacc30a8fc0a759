/*
 * Runs the clan panel, whose pages differ in content, keys and server requests. Opening or turning
 * a page asks for what it needs, and nothing waits for the reply: update() and paint() read
 * OwnChar::clan and GameScr afresh, so late data simply appears. Storage is left to ItemPanel,
 * members are cells of the grid, and the remaining pages are painted as text or beasts.
 * isStorage() makes that choice and also demands a clan name, so losing the clan turns the storage
 * into an empty page.
 */
#include "panels/ClanPanel.h"

#include "chars/Char.h"
#include "chars/OwnChar.h"
#include "core/Text.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "net/Service.h"
#include "panels/ClanMenus.h"
#include "panels/ClanQuestions.h"
#include "panels/ListPanel.h"
#include "panels/PanelLists.h"
#include "shell/Canvas.h"
#include "shell/SmallImage.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

constexpr int memberHeight = 42;

// Both are needed: the clan's record may not be there yet, and it may still be there when the
// character's clan name is already gone.
bool isInClan() { return OwnChar::clan && !Char::getMyChar()->cClanName.empty(); }

// The list is built anew at each call, and a cell's index counts within it, not within vClan.
// Count, painting and choice must all go through here, or a row would stand for the wrong member
// when only those online are shown.
MyVector<Ref<Member>> shownMembers()
{
	MyVector<Ref<Member>> shown;
	for (const auto& member : GameScr::vClan)
		if (!GameScr::isViewClanMemOnline || member->isOnline)
			shown.addElement(member);
	return shown;
}

void paintMember(mGraphics& g, const Card& box, const Member& member)
{
	const auto font = [&](const Ref<mFont>& ofOnline) {
		return member.isOnline ? ofOnline : mFont::tahoma_7_silver;
	};
	const auto icon = [&](int id, int y) {
		SmallImage::drawSmallImage(g, id, box.x + 10, box.y + y, mGraphics::TRANS_NONE, mGraphics::CENTRED);
	};
	constexpr int rankIcons[] = {0, 1214, 1217, 1215, 1216};
	int x = 20;
	icon(member.iconId, 11);
	if (member.type > Clan::TYPE_NORMAL && member.type <= Clan::TYPE_TOCTRUONG) {
		// The tags run from the highest rank down, so TYPE_TOCTRUONG reads entry 0, while
		// rankIcons is indexed by the type itself. The test above keeps both indices in range.
		const std::string& tag = mResources::CLANS_STANDFOR[Clan::TYPE_TOCTRUONG - member.type];
		icon(rankIcons[member.type], 28);
		box.left(g, font(mFont::tahoma_7_yellow), x, 3, tag);
		// The name moves right by the width of the tag and a space, so members without a rank
		// start at 20.
		x += mFont::tahoma_7_yellow->getWidth(tag + " ");
	}
	box.left(g, font(mFont::tahoma_7_white), x, 3,
			 text(member.name, " - ", mResources::level, ": ", member.level));
	box.left(g, font(mFont::tahoma_7_green), 20, 14, text(mResources::CLANINFO[7], member.pointClan));
	box.left(g, font(mFont::tahoma_7_blue1), 20, 24, text(mResources::CLANINFO[11], member.pointClanWeek));
}

} // namespace

void ClanPanel::created()
{
	GameScr::isSortClanByPointWeek = false;
	Service::gI().requestClanInfo();
	// The clan's info has just been requested, so only another first page needs more. Passing true
	// fetches the storage even if some is known.
	if (page != info)
		ask(true);
	before_ = page;
	ItemPanel::created();
}

Array<std::string> ClanPanel::titles() const { return mResources::CLAN; }

void ClanPanel::pageChanged()
{
	const int pages = titles().length();
	// Adding the number of pages keeps the remainder from going negative. With five pages, going
	// back from page 0 leads to (0 + 5 - 1) % 5 = 4, and arriving at 4 counts as a step back.
	ask(page == (before_ + pages - 1) % pages);
	before_ = page;
	text_.scrollToTop();
	ItemPanel::pageChanged();
}

/** For what the page shows. On the way forward, things that are known already will do. */
void ClanPanel::ask(bool isBack)
{
	switch (page) {
	case members:
		// The exchange sets the flag and gives its old value, so members are requested once and
		// then not again until forgetMembers() clears it.
		if (!std::exchange(hasAskedForMembers_, true))
			Service::gI().requestClanMember();
		break;
	case storage:
		if (isBack || !items())
			Service::gI().requestClanItem();
		break;
	case statistics: Service::gI().requestClanLog(); break;
	case guardians: Service::gI().requestClanItem(); break;
	}
}

void ClanPanel::forgetMembers()
{
	hasAskedForMembers_ = false;
	// When the members are in view no turn of the page would ask for them, so it is done at once.
	if (page == members)
		ask(false);
}

void ClanPanel::update()
{
	if (Char::getMyChar()->cClanName.empty())
		select(titleRow); // nothing else is left of the pages
	// The lines are handed over at every step, so new clan data reaches the text without a turn of
	// the page. Pages without text hand over an empty list.
	text_.show(lines(), textPlace().part(10, 2));
	ItemPanel::update();
}

void ClanPanel::updateKeys()
{
	if (page == info || page == statistics)
		updateTextKeys();
	if (page == guardians)
		updateGuardianKeys();
	if (isStorage())
		ItemPanel::updateKeys();
	else
		GridPanel::updateKeys();
}

void ClanPanel::advance()
{
	if (isStorage())
		ItemPanel::advance();
	if (page == guardians)
		awaitHatching();
}

// --- Cells: members, and what is stored ---

const Array<Ref<Item>>& ClanPanel::items() const
{
	// The method returns a reference, so the empty array has to live on after the call.
	static const Array<Ref<Item>> none;
	return OwnChar::clan ? OwnChar::clan->items : none;
}

/** Whoever has been expelled, or is in no clan, sees none. */
bool ClanPanel::isStorage() const { return page == storage && !Char::getMyChar()->cClanName.empty(); }

Card ClanPanel::place() const { return Panels::popup(175, 200, isStorage()); }

MyVector<Grid> ClanPanel::grids() const
{
	if (isStorage())
		return ItemPanel::grids();
	if (page != members)
		return {};
	const Card frame = place();
	const int count = shownMembers().size();
	return {{.place = {frame.x + 5, frame.y + 34, frame.w - 11, 5 * 28 + 5},
			 .count = count,
			 .size = memberHeight,
			 .isRing = selected > 0 && selected == count - 1}}; // up from the first one is the title
}

Ref<Shared> ClanPanel::at(int index) const
{
	if (isStorage())
		return ItemPanel::at(index);
	return page == members ? shownMembers().elementAt(index) : nullptr;
}

void ClanPanel::paintCell(mGraphics& g, const Card& cell, int index) const
{
	if (isStorage())
		return ItemPanel::paintCell(g, cell, index);
	const Card box = cell.part(2, 1);
	paintListRow(g, box, index == selected);
	// The cast holds because grids() gives cells to no page but the members and the storage, and
	// the storage has returned above.
	paintMember(g, box, *at(index).as<Member>());
}

void ClanPanel::paint(mGraphics& g) const
{
	const Card frame = place();
	if (isStorage())
		return ItemPanel::paint(g);
	GridPanel::paint(g);
	if (page == guardians)
		return paintGuardians(g);
	if (page == members && !GameScr::vClan.isEmpty()) {
		// The total is that of the rows shown, not of the whole clan: the third of twelve members
		// online reads "3/12" when the others are left out.
		const int shown = shownMembers().size();
		if (selected != titleRow)
			frame.centre(g, mFont::tahoma_7_yellow, frame.h - 16, text(selected + 1, "/", shown));
	} else if (page == members || !isInClan() || (page == statistics && OwnChar::clan->log.empty())) {
		frame.centre(g, mFont::tahoma_7_white, 40, mResources::EMPTY_INFO);
	} else {
		if (page == info)
			paintMarks(g);
		paintText(g);
	}
}

// --- Keys ---

Ref<Command> ClanPanel::actionKey()
{
	const Ref<Item> item = chosen<Item>();
	return item ? make<Command>(mResources::SELECT, [item] { ClanMenus::openItem(item); }) : nullptr;
}

SoftKeys ClanPanel::softKeys()
{
	switch (page) {
	case info: return infoKeys();
	case members: return memberKeys();
	case storage: return ItemPanel::softKeys();
	default: return {.right = closeKey()};
	}
}

SoftKeys ClanPanel::infoKeys()
{
	const Char& me = *Char::getMyChar();
	const bool isOnMarks = selected == marksRow;
	SoftKeys keys{.right = closeKey()};
	// The range keeps the index into CLANS valid: TYPE_TOCTRUONG gives 0 and lower ranks count up
	// from there.
	if (me.ctypeClan >= Clan::TYPE_TRUONGLAO && me.ctypeClan <= Clan::TYPE_TOCTRUONG)
		keys.left = make<Command>(mResources::CLANS[Clan::TYPE_TOCTRUONG - me.ctypeClan],
								  [isOnMarks] { ClanMenus::openAffairs(isOnMarks); });
	if (!isInClan())
		return keys;
	if (!isOnMarks)
		keys.center = make<Command>(mResources::CLAN_MENU[3], ClanQuestions::askForClanContribution);
	else if (mResources::CLAN_ITEM.has(OwnChar::clan->itemLevel))
		keys.center = make<Command>(mResources::VIEW, [next = OwnChar::clan->itemLevel] {
			const auto& words = mResources::CLAN_ITEM[next];
			GameCanvas::startOKDlg(words[0] + "\n" + words[1]);
		});
	return keys;
}

SoftKeys ClanPanel::memberKeys()
{
	const Char& me = *Char::getMyChar();
	const Ref<Member> member = chosen<Member>();
	SoftKeys keys{.right = closeKey()};
	if (!member)
		return keys;
	const int caption = me.ctypeClan == Clan::TYPE_TOCTRUONG ? 0 : me.ctypeClan == Clan::TYPE_TOCPHO ? 1 : 4;
	keys.left = make<Command>(mResources::CLANS[caption], this, [member](ClanPanel& panel) {
		// The menu can outlive the panel. A weak reference neither keeps a closed panel alive nor
		// reaches into a lost one; the callback then does nothing.
		ClanMenus::openRanks(*member, [weak = Weak<ClanPanel>(self(&panel))] {
			if (const Ref<ClanPanel> open = weak.get())
				open->goTo(0);
		});
	});
	if (member->name != me.cName)
		keys.center =
			make<Command>(mResources::SELECT, [name = member->name] { ClanMenus::openMember(name); });
	return keys;
}

} // namespace vestarn
