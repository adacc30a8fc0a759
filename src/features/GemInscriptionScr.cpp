/*
 * Shows the worn equipment with its gems and the seals on two pages that a single answer fills.
 * The table pages ties each tab to its heading, its row count and its painter, so the shared list
 * code needs no cases for them. Turning the page therefore only changes the tab and sends nothing.
 * A complete answer also reaches beyond the screen: applySelfState carries the active seals over
 * to the player's own character.
 */
#include "features/GemInscriptionScr.h"

#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "core/Text.h"
#include "data/ItemRecords.h"
#include "features/RowParts.h"
#include "front/Command.h"
#include "net/Service.h"
#include "shell/mFont.h"

namespace vestarn {

using namespace RowParts;

namespace {

// So many places are drawn for each item; those beyond the item's own number of sockets look
// closed.
constexpr int socketCount = 3;

} // namespace

// The index is the tab. keyHere is the caption that leads to a page, so it is shown on the one
// before it.
const GemInscriptionScr::Page GemInscriptionScr::pages[] = {
	{.name = "TRANG BỊ ĐANG MẶC",
	 .keyHere = "Xem Trang bị",
	 .empty = "Bạn chưa mặc trang bị nào.",
	 .rowCount = sizeOf<&Me::equips_>,
	 .paintRow = &Me::paintEquip},
	{.name = "TỔ HỢP ẤN THUẬT",
	 .keyHere = "Xem Ấn Thuật",
	 .empty = "Chưa có Ấn Thuật nào.",
	 .rowCount = sizeOf<&Me::seals_>,
	 .paintRow = &Me::paintSeal},
};

GemInscriptionScr::GemInscriptionScr()
	: OnlyFeatureScr({.title = "KHẢM NGỌC & ẤN THUẬT",
					  .loading = "Đang đồng bộ dữ liệu ngọc...",
					  .failure = "Không đọc được dữ liệu Khảm Ngọc & Ấn Thuật.",
					  .w = 760,
					  .inside = 0x0F1927,
					  .titleBar = 0x173D58,
					  .listTop = 68,
					  .listBottom = 10,
					  .dragStep = 22})
{}

void GemInscriptionScr::ask() { Service::gI().requestGemInscription(); }

void GemInscriptionScr::readAnswer(myReader& in)
{
	systemEnabled_ = in.readBoolean();
	socket1_ = in.readUnsignedByte();
	socket2_ = in.readUnsignedByte();
	socket3_ = in.readUnsignedByte();
	// The counts of both lists are single bytes, so they are read here rather than by the readRows
	// that takes two.
	equips_ = readRows<EquipData>(in, in.readUnsignedByte(), [&] { return readEquip(in); });
	seals_ = readRows<SealData>(in, in.readUnsignedByte(), [&] { return readSeal(in); });
	// read rejects a cut answer only after this method returns, so the character has to be kept
	// from half-read seals here.
	if (!in.isCut())
		applySelfState();
}

GemInscriptionScr::EquipData GemInscriptionScr::readEquip(myReader& in)
{
	// The braces read from left to right. The gems stay empty at first, because their count and
	// fields follow the other ones.
	EquipData equip{in.readUnsignedByte(), in.readShort(), in.readUnsignedByte(), in.readUnsignedByte(), {}};
	equip.gems = readRows<Gem>(in, in.readUnsignedByte(), [&] {
		return Gem{in.readShort(), in.readUnsignedByte()};
	});
	return equip;
}

GemInscriptionScr::SealData GemInscriptionScr::readSeal(myReader& in)
{
	// The order of the members is the order in the message; the four numbers in the inner braces
	// belong to the four kinds that requirementOf names.
	return {in.readShort(),
			in.readUTF(),
			in.readUnsignedByte(),
			{in.readUnsignedByte(), in.readUnsignedByte(), in.readUnsignedByte(), in.readUnsignedByte()},
			readBonuses(in),
			in.readInt(),
			in.readBoolean(),
			in.readBoolean()};
}

/** The mark of the own character looks like the last of its seals. */
void GemInscriptionScr::applySelfState() const
{
	Char& me = *Char::getMyChar();
	CharDecorations& decorations = *me.decorations;
	// Cleared first, so that a seal which is no longer active leaves no mark.
	decorations.gemInscriptionCount = decorations.gemInscriptionColor = 0;
	decorations.gemInscriptionName = "";
	for (const SealData& seal : seals_)
		if (seal.active) {
			decorations.gemInscriptionCount++;
			// Overwritten by each active seal while the count adds up: with the first and third
			// active, the count is 2 and the look is that of the third.
			decorations.gemInscriptionColor = seal.color;
			decorations.gemInscriptionName = seal.name;
		}
}

Ref<Command> GemInscriptionScr::constantKey()
{
	// Wraps around by the size of the table. The rows of the next page are already here, so
	// showTab is enough.
	const int next = (tab + 1) % std::ssize(pages);
	return make<Command>(pages[next].keyHere, this, [next](GemInscriptionScr& me) { me.showTab(next); });
}

SoftKeys GemInscriptionScr::keys()
{
	// Goes through request instead of askAnew, so the old contents return if no answer comes.
	return {.center = request("Làm mới", [] { Service::gI().requestGemInscription(); })};
}

// --- The picture ---

void GemInscriptionScr::paintAround(mGraphics& g, const Card& panel) const
{
	panel.centre(g, mFont::tahoma_7_silver, 35,
				 systemEnabled_ ? text("Ô 1: +", socket1_, " · Ô 2: +", socket2_, " · Ô 3: +", socket3_)
								: "Hệ thống đang tạm đóng");
	panel.centre(g, mFont::tahoma_7b_yellow, 50, page().name);
}

void GemInscriptionScr::paintEquip(mGraphics& g, const Card& row, int index) const
{
	// The sockets take 3 * 38 = 114 pixels at the right edge; the texts keep 118 free, so they
	// don't run into them.
	constexpr int besideIcon = 44, socketSize = 30, pitch = 38, socketsWidth = socketCount * pitch;
	const EquipData& equip = equips_.elementAt(index);
	const auto item = ItemTemplates::get(equip.itemId);
	paintBox(g, row, false);
	paintItem(g, equip.itemId, row.x + 22, row.y + 22);
	// An id without a template still gets a name, such as "Item 57".
	paintLine(
		g, row, 6,
		{mFont::tahoma_7b_white, text(item ? item->name : text("Item ", equip.itemId), "  +", equip.upgrade)},
		{}, besideIcon, socketsWidth + 4);
	paintLine(g, row, 24,
			  {mFont::tahoma_7_silver, text("Đã dùng ", equip.gems.size(), "/", equip.sockets, " ô")}, {},
			  besideIcon, socketsWidth + 4);
	for (int i = 0; i < socketCount; i++) {
		const Card socket = row.part(row.w - socketsWidth + i * pitch, 7, socketSize, socketSize);
		// Gems fill the places from the left. An item with two sockets and one gem shows a bright
		// border, an open place and a closed one.
		const bool isUsed = equip.gems.has(i);
		socket.paint(g, i < equip.sockets ? 0x213D52 : 0x0A1118, isUsed ? 0x5ED5E8 : 0x354A5C);
		if (!isUsed)
			continue;
		const Gem& gem = equip.gems.elementAt(i);
		paintItem(g, gem.id, socket.x + 15, socket.y + 13);
		socket.right(g, mFont::tahoma_7b_yellow, 2, 18, text("+", gem.level));
	}
}

void GemInscriptionScr::paintSeal(mGraphics& g, const Card& row, int index) const
{
	const SealData& seal = seals_.elementAt(index);
	// The seal's own colour appears only while it is active; otherwise border and stripe are grey.
	const int color = seal.active ? seal.color : 0x354656;
	row.paint(g, seal.active ? 0x183B4A : 0x15202D, color);
	paintStripe(g, row, color);
	const Words name = seal.active ? Words{mFont::tahoma_7b_yellow, text(seal.name, " · ĐANG KÍCH HOẠT")}
								   : Words{mFont::tahoma_7b_white, seal.name};
	const Words needs{mFont::tahoma_7_silver, requirementOf(seal)};
	const Words gives{mFont::tahoma_7_blue1, inWords(seal.gives)};
	// In a row 400 wide, texts of 200 and 180 need 406 with the margin, so the bonuses move up
	// beside the name.
	const bool isNarrow = needs.font->getWidth(needs.text) + gives.font->getWidth(gives.text) + 26 > row.w;
	paintLine(g, row, 5, name, isNarrow ? gives : Words{});
	paintLine(g, row, 22, needs, isNarrow ? Words{} : gives);
}

std::string GemInscriptionScr::requirementOf(const SealData& seal)
{
	constexpr const char* kinds[] = {"Huyền", "Huyết", "Lam", "Lục"};
	std::string needs = text("Cần ngọc +", seal.minLevel, ": ");
	// Kinds that aren't needed are left out: level 5 with 2, 0, 1, 0 gives "Cần ngọc +5: Huyền x2
	// Lam x1". The names must cover each entry of required.
	for (std::size_t i = 0; i < seal.required.size(); i++)
		if (seal.required[i] > 0)
			needs += text(kinds[i], " x", seal.required[i], "  ");
	return needs;
}

} // namespace vestarn
