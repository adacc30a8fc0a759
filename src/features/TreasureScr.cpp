/*
 * Shows the held beast and the next one with their damage and bonus percentages, on the same
 * LevelPage frame as the titles. Reading the answer ends in finish, which takes the drain text
 * that may follow the levels and copies the held level to the player's character. The left soft
 * key then opens that text in a dialog.
 */
#include "features/TreasureScr.h"

#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "core/Text.h"
#include "features/MarroPowerHub.h"
#include "features/renderers/OnCharacters.h"
#include "front/Command.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/MarroUtil.h"
#include "shell/mFont.h"

namespace vestarn {

TreasureScr::TreasureScr()
	: LevelPage(MarroPowerHub::beasts, 0xEFEBF0, 0x700000, 150,
				{.loading = "Đang tải dữ liệu Jinchuriki...",
				 .failure = "Không đọc được dữ liệu Jinchuriki.",
				 .current = "Jinchuriki hiện tại: ",
				 .next = "Jinchuriki tiếp theo: ",
				 .requirement = "Yêu cầu nâng lên ",
				 .completed = "ĐÃ ĐẠT JINCHURIKI CAO NHẤT",
				 .counter = "Thủ Lĩnh",
				 .journey = "Hành trình Jinchuriki đã hoàn thành",
				 .owned = "Bạn đang sở hữu Jūbi.",
				 .upgrade = "Nâng cấp"})
{}

void TreasureScr::request(bool isUpgrade) const { Service::gI().requestPlayerTreasure(isUpgrade); }

TreasureData TreasureScr::readLevel(myReader& in) const
{
	// The cooldown isn't painted on the cards, but it has to be read because both percentages come
	// after it.
	return {.id = in.readUnsignedByte(),
			.name = in.readUTF(),
			.trueDamage = in.readLong(),
			.cooldownMs = in.readInt(),
			.pvePercent = in.readUnsignedByte(),
			.pvpPercent = in.readUnsignedByte()};
}

void TreasureScr::finish(myReader& in)
{
	// The text is optional at the end of the answer; the check avoids reading past it and puts a
	// notice in its place.
	leechInfo_ = in.available() > 0 ? in.readUTF() : "Server chưa cung cấp thông tin hút HP/MP.";
	Char::getMyChar()->decorations->treasureLevel = static_cast<std::int8_t>(shown(false).id);
}

SoftKeys TreasureScr::keys()
{
	SoftKeys keys = PowerPage::keys();
	// The command captures a copy of the text, so it shows what was known when the keys were made,
	// even if leechInfo_ changes later.
	keys.left = make<Command>("Hút HP/MP", [info = leechInfo_] { GameCanvas::startOKDlg(info); });
	return keys;
}

void TreasureScr::paintCard(mGraphics& g, const Card& card, bool isNext, const std::string& label) const
{
	const TreasureData& beast = shown(isNext);
	card.paint(g, 0xF8F1DF, 0x696969);
	JinchurikiRenderer::paintPreview(g, beast.id, card.x + card.w / 2, card.y + 66);
	paintName(g, card, 8, beast.name);
	paintBand(g, card, 72, isNext, label);
	paintStat(g, card, 96, "Sát thương chuẩn", mFont::tahoma_7_deep_blue,
			  MarroUtil::numberToString(beast.trueDamage));
	paintStat(g, card, 110, "Thưởng PvM", mFont::tahoma_7_deep_green, text("+", beast.pvePercent, "%"));
	paintStat(g, card, 124, "Thưởng PvP", mFont::tahoma_7_gold_soft, text("+", beast.pvpPercent, "%"));
}

void TreasureScr::paintMaxCard(mGraphics& g, const Card& card) const
{
	// At the highest level the held beast is painted again, with only the band's label changed.
	paintCard(g, card, false, "Jinchuriki tối đa");
}

} // namespace vestarn
