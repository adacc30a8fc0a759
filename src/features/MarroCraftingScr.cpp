/*
 * Runs a workshop with two tabs, one that makes items from recipes and one that breaks bag items
 * down into materials. One answer brings the stock, the recipes and the recyclable items, in that
 * order. Amounts of materials are sets of four, indexed like the table of names and icons.
 * Recycling destroys an item, so it asks the player first and then compares the bag with the list
 * before the request goes out.
 */
#include "features/MarroCraftingScr.h"

#include "chars/CharItems.h"
#include "core/Text.h"
#include "data/Item.h"
#include "features/RowParts.h"
#include "front/Command.h"
#include "itempanels/UnderWay.h"
#include "net/Service.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

using namespace RowParts;

namespace {

// The order is that of the four amounts in the stock, in a recipe's cost and in a recycled item's
// returns: index 2 is the same material in each. The loops below count to 4 and must change along
// with it.
constexpr struct {
	const char *name, *shortName, *letters;
	int icon;
} materials[] = {
	{"Tinh Thiết", "TT", "TT", 17041},
	{"Đá Linh Thú", "Đá LT", "DLT", 17049},
	{"Mảnh Chakra", "Mảnh CK", "MC", 17060},
	{"Ấn Nhẫn Cụ", "Ấn NC", "Ấn", 17059},
};

constexpr int besideIcon = 45;

} // namespace

// The tabs take their captions from here, and a page brings its own text for an empty list, its
// rows and its keys.
const MarroCraftingScr::Page MarroCraftingScr::pages[] = {
	{.name = "CHẾ TẠO",
	 .keyHere = "Chế tạo",
	 .empty = "Chưa có công thức đang mở.",
	 .rowCount = sizeOf<&Me::recipes_>,
	 .rowId = idIn<&Me::recipes_>,
	 .paintRow = &Me::paintRecipe,
	 .keys = &Me::recipeKeys},
	{.name = "TÁI CHẾ",
	 .keyHere = "Tái chế",
	 .empty = "Túi chưa có Nhẫn cụ phù hợp để tái chế.",
	 .rowCount = sizeOf<&Me::items_>,
	 .rowId = [](const Me& me, int index) { return me.items_.elementAt(index).id(); },
	 .paintRow = &Me::paintRecycle,
	 .keys = &Me::recycleKeys},
};

MarroCraftingScr::MarroCraftingScr()
	: OnlyFeatureScr({.title = "XƯỞNG NHẪN CỤ",
					  .tabs = tabsOf(pages),
					  .loading = "Đang kiểm tra kho nguyên liệu...",
					  .failure = "Không đọc được dữ liệu Xưởng Nhẫn cụ.",
					  .h = 530,
					  .freeHeight = 30,
					  .listTop = 115,
					  .listBottom = 14,
					  .isChoiceKept = true})
{}

void MarroCraftingScr::ask() { Service::gI().requestMarroCrafting(0, 0); }

// Four longs in the order of the table; the braces keep the reads in that order.
MarroCraftingScr::Materials MarroCraftingScr::readMaterials(myReader& in)
{
	return {in.readLong(), in.readLong(), in.readLong(), in.readLong()};
}

void MarroCraftingScr::readAnswer(myReader& in)
{
	stock_ = readMaterials(in);
	// A nested readMaterials is evaluated in its place among the other fields, so the cost is read
	// between the short before it and the yen. Fields of Recipe must keep this order.
	recipes_ = readRows<Recipe>(in, [&] {
		return Recipe{in.readInt(),           in.readUTF(),      in.readInt(),          in.readUTF(),
					  in.readUnsignedShort(), in.readInt(),      in.readUnsignedByte(), in.readUTF(),
					  in.readUnsignedShort(), readMaterials(in), in.readLong(),         in.readLong(),
					  in.readInt(),           in.readBoolean()};
	});
	items_ = readRows<Recycle>(in, [&] {
		return Recycle{in.readUnsignedByte(),  in.readInt(),           in.readUTF(),
					   in.readUnsignedShort(), in.readUnsignedShort(), in.readUnsignedByte(),
					   in.readBoolean(),       readMaterials(in)};
	});
}

SoftKeys MarroCraftingScr::recipeKeys()
{
	const Recipe& recipe = recipes_.elementAt(selected);
	if (!recipe.ready)
		return {};
	// The recipe's number is copied into the key, so a new answer that replaces the list can't
	// change what it makes.
	return {.center = request("Chế tạo", [id = recipe.id] { Service::gI().requestMarroCrafting(1, id); })};
}

SoftKeys MarroCraftingScr::recycleKeys()
{
	const Recycle& item = items_.elementAt(selected);
	if (!items_.has(selected) || item.locked)
		return {};
	// The question names the item and its upgrade because the loss is final. The record is
	// captured by value: the list may have been replaced by the time the player agrees.
	return {.center = requestAfter(
				text("Tái chế ", item.name, " +", item.upgrade, "? Món đồ sẽ mất, không lấy lại được."),
				"Tái chế", [this, item] { recycle(item); })};
}

/** What lies in that cell by now may be another thing: then the list is out of date. */
void MarroCraftingScr::recycle(const Recycle& item)
{
	const auto& bag = OwnChar::items().bag;
	// A slot beyond the bag counts as empty.
	const Ref<Item> thing = bag.has(item.slot) ? bag[item.slot] : nullptr;
	// The request names a slot and not an item, so the slot must still hold the same template at
	// the same upgrade. If slot 5 was listed at +4 and now holds the item at +5, nothing is sent
	// and the list is asked for again.
	const bool isSame = thing && thing->template_->id == item.itemId && thing->upgrade == item.upgrade;
	// An item already taken up by something under way is refused too. The test for sameness goes
	// first, so that an empty slot isn't passed on.
	if (!isSame || UnderWay::has(thing))
		return askAnew();
	Service::gI().requestMarroCrafting(2, item.slot);
}

void MarroCraftingScr::paintAround(mGraphics& g, const Card& panel) const
{
	constexpr int margin = 24;
	const Card wallet = panel.part(10, 64, 0, 43);
	wallet.paint(g, 0x14263A, 0x35556F);
	wallet.left(g, mFont::tahoma_7b_white, 10, 3, "KHO NGUYÊN LIỆU");
	// A wallet 418 wide gives four columns of 100, starting at 4, 104, 204 and 304. Division
	// rounds down, so up to 3 pixels stay unused.
	const int width = (wallet.w - 18) / 4;
	for (int i = 0; i < 4; i++) {
		const Card column = wallet.part(4 + i * width, 17, width, 20);
		// Lines go between columns, so the first has none.
		if (i > 0) {
			g.setColor(0x29475E);
			g.drawLine(column.x, column.y + 1, column.x, column.y + column.h);
		}
		const auto& [name, shortName, letters, icon] = materials[i];
		// The full name needs its width plus the 24 beside the icon: in a column of 100 it may be
		// 76 wide, and beyond that the short name is used.
		const bool hasRoom = margin + mFont::tahoma_7_white->getWidth(name) <= column.w;
		paintIcon(g, icon, column.x + 13, column.y + 10);
		paintLine(g, column, 0, {mFont::tahoma_7_white, hasRoom ? name : shortName}, {}, margin, 0);
		paintLine(g, column, 13, {mFont::tahoma_7b_yellow, amount(stock_[i])}, {}, margin, 0);
	}
}

void MarroCraftingScr::paintRecipe(mGraphics& g, const Card& row, int index) const
{
	const Recipe& recipe = recipes_.elementAt(index);
	std::string cost;
	// Gives text like "TT 3 · DLT 0 · MC 2 · Ấn 1": the separator comes before each but the first,
	// and zeros are shown as well.
	for (int i = 0; i < 4; i++)
		cost += text(i ? " · " : "", materials[i].letters, " ", recipe.cost[i]);
	paintBox(g, row, index == selected);
	paintIcon(g, recipe.icon, row.x + 22, row.y + 22);
	// Green means that the server calls the recipe ready, the same flag that gives it a key.
	paintLine(g, row, 5, {recipe.ready ? mFont::tahoma_7b_green : mFont::tahoma_7b_white, recipe.itemName},
			  {mFont::tahoma_7_white, cost}, besideIcon, 6);
	paintLine(g, row, 21,
			  {mFont::tahoma_7_silver, text(recipe.className, " · cấp ", recipe.requiredLevel, " · ra ",
											recipe.quantity, " món khóa")},
			  {mFont::tahoma_7_yellow,
			   text(amount(recipe.yen), " Yên · ", amount(recipe.xu), " Xu · ", recipe.luong, " Lượng")},
			  besideIcon, 6);
}

void MarroCraftingScr::paintRecycle(mGraphics& g, const Card& row, int index) const
{
	const Recycle& item = items_.elementAt(index);
	std::string returns;
	// Like the cost, but with a plus before the amount, as in "+3 TT · +0 DLT".
	for (int i = 0; i < 4; i++)
		returns += text(i ? " · +" : "+", item.returns[i], " ", materials[i].letters);
	paintBox(g, row, index == selected);
	paintIcon(g, item.icon, row.x + 22, row.y + 22);
	// A locked item still shows what it would return, but in silver, and the line below says why
	// it can't be recycled.
	paintLine(g, row, 5, {mFont::tahoma_7b_white, text(item.name, " +", item.upgrade)},
			  {item.locked ? mFont::tahoma_7_silver : mFont::tahoma_7_yellow, returns}, besideIcon, 6);
	paintLine(
		g, row, 21,
		{mFont::tahoma_7_silver,
		 text("Cấp ", item.level, item.locked ? " · Đang khóa, không thể tái chế" : " · Nhận chắc chắn")},
		{}, besideIcon);
}

} // namespace vestarn
