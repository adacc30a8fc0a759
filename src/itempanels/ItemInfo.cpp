/*
 * Turns an item into coloured lines of text and shows them in a scrolling box, asking the server
 * for details that haven't come yet. ItemInfo::show() asks through askWhenUnknown(), and most
 * requests are noted in GameScr's lookedAt list, where askedAbout() later finds the item by type
 * and index and takes it off. While expires is 0, linesAbout() leaves the options out. The colours
 * of names and the stars share one ranking of upgrades, rankOf().
 */
#include "itempanels/ItemInfo.h"

#include "gamescreen/Screen.h"
#include "itempanels/UnderWay.h"

#include <algorithm>

#include "chars/Char.h"
#include "chars/CharItems.h"
#include "core/Clock.h"
#include "core/Numbers.h"
#include "core/Text.h"
#include "data/Item.h"
#include "data/SkillRecords.h"
#include "data/mResources.h"
#include "gamescreen/World.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/MarroUtil.h"
#include "shell/Paint.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

using Lines = MyVector<TextBox::Line>;

constexpr int highestRank = 5; // of the colours for upgrades

/** Blinks of the best things. */
bool isLit() { return GameCanvas::gameTick / 10 % 2 == 0; }

// Counts the thresholds reached: upgrade 0 gives 0, upgrade 9 reaches 1, 4 and 8 and gives 3, and
// 15 or more gives 5. The tables of fonts and stars need an entry for each rank from 0 to 5.
int rankOf(int upgrade)
{
	const int ranks[] = {1, 4, 8, 12, 15};
	return static_cast<int>(std::ranges::count_if(ranks, [=](int least) { return upgrade >= least; }));
}

const Ref<mFont>& fontOf(int upgrade)
{
	const Ref<mFont>* const fonts[] = {&mFont::tahoma_7b_white,  &mFont::tahoma_7b_blue,
									   &mFont::tahoma_7b_green,  &mFont::tahoma_7b_yellow,
									   &mFont::tahoma_7b_purple, &mFont::tahoma_7b_red};
	return *fonts[rankOf(upgrade)];
}

const Ref<mFont>& whiteOrRed(bool isMet) { return isMet ? mFont::tahoma_7_white : mFont::tahoma_7_red; }

// A mount without upgrades takes its colour from sys. Other things of the highest rank, from
// upgrade 15 on, turn white for ten ticks out of every twenty.
TextBox::Line nameOf(const Item& item)
{
	if (item.isTypeMounts())
		return {fontOf(item.upgrade > 0 ? item.upgrade : item.sys), item.fullName()};
	const bool blinks = rankOf(item.upgrade) == highestRank && !isLit();
	return {blinks ? mFont::tahoma_7b_white : fontOf(item.upgrade), item.fullName()};
}

/** A star for every two upgrades, and half a one for an odd one. */
TextBox::Line starsOf(const Item& item)
{
	constexpr int noStar = 633;
	struct Stars {
		int whole, half;
	};
	// Icons of whole and half stars by rank. From rank 3 on, the id after each is its other phase
	// of blinking. Ranks 1 and 2 must not blink, since 625 + 1 is already the star of rank 2.
	constexpr Stars lit[] = {{noStar, 0}, {625, 635}, {626, 636}, {627, 637}, {629, 639}, {631, 641}};
	const int rank = rankOf(item.upgrade);
	const int blink = rank > 2 && !isLit() ? 1 : 0;
	// Upgrade 9 has rank 3 and gives 9 / 2 + 1 = 5 whole stars and a half one, so six icons. In
	// rank 1 the half star comes at upgrade 3 but not at 1. Mounts show sys + 1 stars and no half.
	const int whole = item.isTypeMounts() ? item.sys + 1 : item.upgrade / 2 + 1;
	const bool hasHalf = !item.isTypeMounts() && (rank == 1 ? item.upgrade == 3 : item.upgrade % 2 == 1);
	Array<int> icons(std::clamp(whole, 0, 10) + (hasHalf ? 1 : 0));
	icons.fill(item.isTypeMounts() ? noStar : lit[rank].whole + blink);
	if (hasHalf)
		icons[icons.length() - 1] = lit[rank].half + blink;
	return {nullptr, "", icons};
}

/** The class that a book or weapon of a school is for, or 0. */
int classOf(int templateId)
{
	// Books have ids 40 to 93, nine in a row for each class: 49 gives 1 + 9 / 9 = 2. The ranges
	// below have one id for each class, so 377 gives 1 + 377 - 375 = 3.
	constexpr int classes = 6, firstBook = 40, booksOfEach = 9;
	if (templateId >= firstBook && templateId < firstBook + classes * booksOfEach)
		return 1 + (templateId - firstBook) / booksOfEach;
	for (const int first : {311, 375, 397, 552, 558})
		if (templateId >= first && templateId < first + classes)
			return 1 + templateId - first;
	return 0;
}

void addNeeds(Lines& lines, const Item& item)
{
	const Char& me = *Char::getMyChar();
	const ItemTemplate& kind = *item.template_;
	if (mResources::GENDER.has(kind.gender))
		lines.addElement({whiteOrRed(kind.gender == me.cgender), mResources::GENDER[kind.gender]});
	lines.addElement({whiteOrRed(me.clevel >= kind.level), text(mResources::LEVELNEED, " ", kind.level)});
	const int myClass = me.nClass ? me.nClass->classId : 0;
	if (const int needed = classOf(kind.id); needed > 0 && GameScr::classes.has(needed))
		lines.addElement({whiteOrRed(myClass == needed),
						  text(mResources::CLASSNEED, " ", GameScr::classes[needed]->name)});
	// Ids 420 to 422 stand for elements 1 to 3, and two classes share each: 3 and 4 both give 2 in
	// (myClass + 1) / 2. Without a class that is 0, so the line is red.
	constexpr int firstOfElements = 420;
	if (const int element = kind.id - firstOfElements + 1; element >= 1 && element <= 3)
		lines.addElement({whiteOrRed((myClass + 1) / 2 == element), mResources::SYSITEM[element]});
}

/** It is hired out or sold: the time is how long it lasts, not when it ends. */
bool lastsFromNowOn(const Item& item)
{
	return item.isTypeUIShopView() || item.isTypeUIShopLock() || item.isTypeUIClan();
}

// The first price above 0 is the one shown, so their order matters. The sale price counts just for
// own things and those in an auction or trade. Without a price the text is empty and linesAbout()
// adds no line.
std::string priceOf(const Item& item)
{
	const bool isMine = item.isTypeUIMe() || isOneOf(item.typeUI, {Item::UI_AUCTION_BUY, Item::UI_TRADE});
	const struct {
		int price;
		const std::string& text;
	} prices[] = {{isMine ? item.saleCoinLock : 0, mResources::COIN_LOCK_SALE},
				  {item.buyCoin, item.isTypeUIClanShop() ? mResources::COIN_BUY_CLAN : mResources::COIN_BUY},
				  {item.buyCoinLock, mResources::COIN_LOCK_BUY},
				  {item.buyGold, mResources::GOLD_BUY}};
	for (const auto& [price, text] : prices)
		if (price > 0)
			return mResources::replace(text, MarroUtil::numberToString(price));
	return {};
}

/** Worn together with these, it gives its hidden options. */
std::string partnersOf(const Item& item)
{
	// Rows go by the item's type, and the entries are indexes into mResources::BODY, with -1 where
	// there is no second one.
	constexpr int partners[][2] = {{6, 5}, {1, -1}, {8, 7}, {4, 9}, {3, 9},
								   {0, 6}, {0, 5},  {2, 8}, {2, 7}, {4, 3}};
	std::string line = mResources::LINE[0] + ": ";
	const int type = item.template_->type;
	if (type < 0 || type >= std::ssize(partners) || !mResources::KICKSYS.has(item.sys))
		return line;
	for (const int part : partners[type])
		if (part >= 0)
			line += text(line.ends_with(' ') ? "" : ", ", mResources::BODY[part], "(",
						 mResources::KICKSYS[item.sys], ")");
	return line;
}

enum OptionType { ofSet = 2, ofLevel4 = 3, ofLevel16 = 7, special = 8 };
enum OptionId { ofEngine = 65, ofFuel = 66, ofRefinement = 85 };

const Ref<mFont>& fontOf(const ItemOption& option, const Item& item)
{
	// Upgrades that option types 3 to 7 need, in order: type 5 needs 12, so it is silver at
	// upgrade 11 and green at 12.
	constexpr int leastUpgrade[] = {4, 8, 12, 14, 16};
	const int type = option.optionTemplate->type;
	switch (option.optionTemplate->id) {
	case ofFuel: return mFont::tahoma_7_blue1;
	case ofEngine: return mFont::tahoma_7_blue;
	case ofRefinement: return mFont::tahoma_7_yellow;
	}
	if (type == 0)
		return mFont::tahoma_7_blue1;
	if (type == special)
		return mFont::tahoma_7b_blue;
	const bool isActive =
		type == 1 || (type == ofSet && item.typeUI == Item::UI_BODY && option.active == 1) ||
		(type >= ofLevel4 && type <= ofLevel16 && item.upgrade >= leastUpgrade[type - ofLevel4]);
	return isActive ? mFont::tahoma_7_green : mFont::tahoma_7_silver;
}

std::string textOf(const ItemOption& option, const Item& item)
{
	constexpr int motorbike = 485;
	const int id = option.optionTemplate->id;
	if (id == ofFuel || id == ofEngine) {
		std::string line = option.getOptionString();
		const std::string& word = id == ofFuel ? mResources::VITALITY : mResources::EXP;
		if (const auto at = line.find(word); item.template_->id == motorbike && at != std::string::npos)
			line.replace(at, word.size(), id == ofFuel ? mResources::POWER : mResources::MACHINE);
		return line;
	}
	if (item.isTypeUIShopView() || (option.optionTemplate->type == special && id != ofRefinement))
		return option.getOptionShopString();
	return option.getOptionString();
}

/** Hidden ones, and those that upgrades bring, stand under a line that says so. */
void addOptions(Lines& lines, const Item& item)
{
	// The type is tested before the exchange, so each heading is added at the first option of its
	// kind and not again.
	bool hasSet = false, hasLevels = false;
	for (const auto& option : item.options) {
		const int type = option->optionTemplate->type;
		if (type == ofSet && !std::exchange(hasSet, true))
			lines.addElement({mFont::tahoma_7_white, partnersOf(item)});
		if (type >= ofLevel4 && type <= ofLevel16 && !std::exchange(hasLevels, true))
			lines.addElement({mFont::tahoma_7_white, mResources::LINE[1]});
		lines.addElement({fontOf(*option, item), textOf(*option, item)});
	}
}

} // namespace

MyVector<TextBox::Line> linesAbout(const Item& item)
{
	Lines lines{nameOf(item)};
	const auto add = [&](const Ref<mFont>& font, const std::string& line) {
		if (!line.empty())
			lines.addElement({font, line});
	};
	if (item.isTypeBody() || item.isTypeMounts())
		lines.addElement(starsOf(item));
	add(mFont::tahoma_7_white, item.getLockString());
	if (item.isTypeBody())
		add(mFont::tahoma_7_white, item.getUpgradeString());
	addNeeds(lines, item);
	if (item.expires > 0)
		add(mFont::tahoma_7_yellow,
			text(mResources::EXPIRES, ": ",
				 lastsFromNowOn(item) ? item.getExpiresShopString() : item.getExpiresString()));
	add(mFont::tahoma_7_white, item.template_->description);
	add(mFont::tahoma_7_yellow, priceOf(item));
	if (item.isTypeBody() && item.sys != 0 && mResources::SYSITEM.has(item.sys))
		add(mFont::tahoma_7_blue1, mResources::SYSITEM[item.sys]);
	if (isKnown(item))
		addOptions(lines, item);
	if (item.typeUI == Item::UI_LUCKY_SPIN && item.template_->type <= Item::TYPE_PHU)
		add(mFont::tahoma_7_yellow, mResources::MAX_OPTIONS);
	return lines;
}

// The value 0 means that the details haven't come, so a known item that doesn't expire has to
// carry another one; linesAbout() prints an expiry just for values above 0.
bool isKnown(const Item& item) { return item.expires != 0; }

// Clears askedAt as well, since takeTurn() keeps its wait by it.
void forgetDetails(Item& item) { item.expires = item.askedAt = 0; }

std::optional<int> paramOf(const Item& item, int optionId)
{
	for (const auto& option : item.options)
		if (option && option->optionTemplate && option->optionTemplate->id == optionId)
			return option->param;
	return std::nullopt;
}

// show() asks about an unknown item at each call, so this wait keeps the requests apart.
bool takeTurn(std::int64_t& askedAt)
{
	constexpr std::int64_t patience = 5'000;
	return Clock::takeTurn(askedAt, patience);
}

// Null for no item, for a kind that isn't worn on the body, for an empty slot, and when the item
// itself is the one worn.
Ref<Item> wornInPlaceOf(const Ref<Item>& item)
{
	const auto& body = OwnChar::items().body;
	if (!item || !item->isTypeBody() || !body.has(item->template_->type))
		return nullptr;
	const Ref<Item>& worn = body[item->template_->type];
	return worn == item ? nullptr : worn;
}

namespace {

/** Asked about again, the last time counts. What has had no answer for long gets none. */
void remember(Item& item, int typeUI)
{
	constexpr std::int64_t patience = 10'000;
	const std::int64_t now = Clock::steady();
	auto& lookedAt = GameScr::gI().lookedAt;
	// Walks a snapshot because entries leave the list on the way.
	for (const auto& other : lookedAt.snapshot())
		if (other->item == &item || now - other->askedAt > patience)
			lookedAt.removeElement(other);
	lookedAt.addElement(make<LookedAt>(self(&item), typeUI, item.indexUI, now));
}

/** One that another player wears is asked for with its owner. */
void askFor(Item& item)
{
	const Ref<Char>& viewed = GameScr::currentCharViewInfo;
	// UI_BODY alone doesn't tell whose thing it is, so the very item is looked for among what the
	// viewed character wears.
	const bool isOthers = item.typeUI == Item::UI_BODY && viewed && viewed != Char::getMyChar() &&
						  std::ranges::count(viewed->items->body, &item, &Ref<Item>::get) > 0;
	if (item.typeUI == Item::UI_AUCTION_BUY)
		return Service::gI().requestItemAuction(item.itemId); // the answer names it
	// Noted before the request goes out, so that askedAbout() can find the item by type and index.
	// Another player's things go under wornByOther, which keeps them apart from own ones at the
	// same index.
	remember(item, isOthers ? wornByOther : item.typeUI);
	if (isOthers)
		Service::gI().requestItemPlayer(viewed->charID, item.indexUI);
	else
		Service::gI().requestItemInfo(item.typeUI, item.indexUI);
}

/** Only what one compares. */
void addWorn(Lines& lines, const Item& item)
{
	lines.addElement({mFont::tahoma_7b_yellow, mResources::WORN});
	lines.addElement(nameOf(item));
	lines.addElement(starsOf(item));
	if (isKnown(item))
		addOptions(lines, item);
}

} // namespace

/** Its cell has to be the one that the server knows. */
void askWhenUnknown(Item& item)
{
	// takeTurn() comes last because it can change askedAt: no turn is used up for an item that is
	// known or under way.
	if (!isKnown(item) && !UnderWay::has(self(&item)) && takeTurn(item.askedAt))
		askFor(item);
}

// Takes the entry that it finds off the list, so a request is matched once. Null when nothing
// fitting is noted, or it was dropped for its age.
Ref<Item> askedAbout(int typeUI, int index)
{
	auto& lookedAt = GameScr::gI().lookedAt;
	for (const auto& each : lookedAt.snapshot())
		if (each->typeUI == typeUI && each->index == index) {
			lookedAt.removeElement(each);
			return each->item;
		}
	return nullptr;
}

void ItemInfo::show(const Ref<Item>& item, const Card& place, const Ref<Item>& worn, bool isAtNextLevel)
{
	place_ = place;
	// Compared before the members are overwritten. The same item keeps its scroll position
	// although its text is rebuilt at each call.
	const bool isOther = item != item_ || worn != worn_;
	item_ = item;
	worn_ = worn;
	if (isOther) {
		text_.scrollToTop();
		if (worn || (item && item->typeUI == Item::UI_BODY))
			updateKickOption(); // other things may be worn with it now
	}
	Lines lines;
	if (item) {
		askWhenUnknown(*item);
		lines = linesAbout(isAtNextLevel ? *item->viewNext(item->upgrade + 1) : *item);
	}
	if (worn) {
		askWhenUnknown(*worn);
		addWorn(lines, *worn);
	}
	if (lines.isEmpty())
		lines.addElement({mFont::tahoma_7_white, mResources::CHOOSE_ITEM});
	text_.show(lines, place.part(6, 4));
}

void ItemInfo::paint(mGraphics& g) const
{
	g.setColor(0);
	g.fillRect(place_.x - 1, place_.y - 1, place_.w + 3, place_.h + 3);
	place_.paint(g, Paint::COLORDARK, 0xCF9F38); // red and blue stand out
	text_.paint(g);
	if (item_ && item_->img)
		g.drawImage(item_->img, place_.x + place_.w / 2, place_.y + place_.h - 2,
					mGraphics::BOTTOM | mGraphics::HCENTER);
}

} // namespace vestarn
