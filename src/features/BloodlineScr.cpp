/*
 * Shows the bloodline that the player holds and the next one, on the common page for powers with
 * levels. request asks the server to show or to upgrade, readLevel decodes one level from the
 * answer, and finish copies the held level to the player's character. Both cards are drawn by
 * paintCard, which picks its level through shown.
 */
#include "features/BloodlineScr.h"

#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "core/Text.h"
#include "features/MarroPowerHub.h"
#include "features/renderers/OnCharacters.h"
#include "net/Service.h"
#include "shell/MarroUtil.h"
#include "shell/mFont.h"

namespace vestarn {

BloodlineScr::BloodlineScr()
	: LevelPage(MarroPowerHub::bloodlines, 0x0F0A0E, 0x333399, 150,
				{.loading = "Đang tải dữ liệu Huyết Kế...",
				 .failure = "Không đọc được dữ liệu Huyết Kế.",
				 .current = "Huyết Kế hiện tại: ",
				 .next = "Huyết Kế tiếp theo: ",
				 .requirement = "Yêu cầu thức tỉnh ",
				 .completed = "ĐÃ ĐẠT HUYẾT KẾ CAO NHẤT",
				 .counter = "Điểm Huyết Mạch",
				 .journey = "Huyết mạch đã thức tỉnh hoàn toàn",
				 .owned = "Bạn đang sở hữu Lục Đạo Huyết Mạch.",
				 .upgrade = "Thức tỉnh"})
{}

void BloodlineScr::request(bool isUpgrade) const { Service::gI().requestPlayerBloodline(isUpgrade); }

BloodlineData BloodlineScr::readLevel(myReader& in) const
{
	// Designated initializers run in the order written, and that has to be the order of the
	// struct's members as well as of the message. Moving a field means changing all three
	// together.
	return {.id = in.readUnsignedByte(),
			.name = in.readUTF(),
			.element = in.readUnsignedByte(),
			.primaryColor = in.readInt(),
			.secondaryColor = in.readInt(),
			.criticalPermille = in.readUnsignedShort(),
			.accuracyPercent = in.readUnsignedShort(),
			.dodgePercent = in.readUnsignedShort(),
			.criticalDamagePercent = in.readUnsignedShort(),
			.chakraPercent = in.readUnsignedShort()};
}

void BloodlineScr::finish(myReader&)
{
	// False asks for the held level, true for the next one.
	const BloodlineData& held = shown(false);
	Char& me = *Char::getMyChar();
	// The decorations keep their own copy, so all four values have to be renewed here whenever an
	// answer brings another level. Level and element are narrowed to a signed byte.
	me.decorations->bloodlineLevel = static_cast<std::int8_t>(held.id);
	me.decorations->bloodlineElement = static_cast<std::int8_t>(held.element);
	me.decorations->bloodlinePrimaryColor = held.primaryColor;
	me.decorations->bloodlineSecondaryColor = held.secondaryColor;
}

void BloodlineScr::paintCard(mGraphics& g, const Card& card, bool isNext, const std::string& label) const
{
	const BloodlineData& blood = shown(isNext);
	card.paint(g, 0x112943, blood.primaryColor);
	BloodlineRenderer::paintPreview(g, blood.id, blood.element, blood.primaryColor, blood.secondaryColor,
									card.x + card.w / 2, card.y + 49);
	paintName(g, card, 8, blood.name);
	paintBand(g, card, 74, isNext, label);
	const auto& font = isNext ? mFont::tahoma_7_green : mFont::tahoma_7_blue1;
	// Rows stand 11 apart from 95 down, so the last one, row 4, is at 139.
	const auto paint = [&](int row, const char* name, const std::string& percent) {
		paintStat(g, card, 95 + 11 * row, name, font, text("+", percent, "%"), true);
	};
	// The critical rate alone comes in tenths of a percent: 125 stands for 12.5%.
	paint(0, "Tỉ lệ chí mạng", MarroUtil::decimal(blood.criticalPermille, 1));
	paint(1, "Chính xác", text(blood.accuracyPercent));
	paint(2, "Né tránh", text(blood.dodgePercent));
	paint(3, "Sát thương chí mạng", text(blood.criticalDamagePercent));
	paint(4, "Chakra tối đa", text(blood.chakraPercent));
}

void BloodlineScr::paintMaxCard(mGraphics& g, const Card& card) const
{
	// At the top there is no next level, so the held one is drawn with another label.
	paintCard(g, card, false, "Huyết Kế tối đa");
}

} // namespace vestarn
