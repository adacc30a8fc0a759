/*
 * Shows the held title and the next one as cards, each with a badge, a level band and six stats.
 * LevelPage supplies the frame and the texts' places, while this class reads a level, requests
 * data or an upgrade, and paints. Once the levels are there, finish copies the held title to the
 * player's character, so that the page and the character agree.
 */
#include "features/TitleScr.h"

#include <algorithm>

#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "chars/CharOverhead.h"
#include "core/Text.h"
#include "features/MarroPowerHub.h"
#include "features/renderers/OnCharacters.h"
#include "net/Service.h"
#include "shell/Image.h"
#include "shell/MarroUtil.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

// The names go by position with TitleData::stats, so both need the same order and the same count
// of six.
constexpr const char* statNames[] = {"Kháng Băng",   "Kháng Lửa",           "Kháng Phong",
									 "Kháng Tất Cả", "Tỉ lệ hồi HP tối đa", "Giảm trừ sát thương"};

/** False when there is no such badge. */
bool paintBadge(mGraphics& g, const Card& card, int level, int width, int height)
{
	const Ref<Image> badge = TitleRankAssets::get(level);
	if (!badge)
		return false;
	// The comparison yields 0 or 1, so the badge grows by one pixel in the later pulse frames. It
	// is anchored at its top centre, hence it grows downwards and to both sides.
	const int swelling = TitleRankAssets::getPulseFrame() > 1;
	g.drawRegionScale(badge, 0, 0, badge->getWidth(), badge->getHeight(), mGraphics::TRANS_NONE,
					  card.x + card.w / 2, card.y, std::min(card.w - 8, width) + swelling, height + swelling,
					  mGraphics::HCENTER | mGraphics::TOP, 255);
	return true;
}

} // namespace

TitleScr::TitleScr()
	: LevelPage(MarroPowerHub::titles, 0xEFEBF0, 0xA00000, 150,
				{.loading = "Đang tải dữ liệu danh hiệu...",
				 .failure = "Không đọc được dữ liệu danh hiệu.",
				 .current = "Cấp độ hiện tại: ",
				 .next = "Cấp độ tiếp theo: ",
				 .requirement = "Yêu cầu nâng lên ",
				 .completed = "ĐÃ ĐẠT CẤP DANH HIỆU CAO NHẤT",
				 .counter = "Quái",
				 .journey = "Hành trình danh hiệu đã hoàn thành",
				 .owned = "Bạn đang sở hữu danh hiệu Kage.",
				 .upgrade = "Nâng cấp"})
{}

void TitleScr::request(bool isUpgrade) const { Service::gI().requestPlayerTitle(isUpgrade); }

TitleData TitleScr::readLevel(myReader& in) const
{
	// The braces fix the reading order: level, name, style, and after them the six stats.
	TitleData title{.id = in.readUnsignedByte(), .name = in.readUTF(), .style = in.readUnsignedByte()};
	for (int& stat : title.stats)
		stat = in.readInt();
	return title;
}

void TitleScr::finish(myReader&)
{
	// The reader stays unused, as a title has nothing to read beyond its levels.
	const TitleData& held = shown(false);
	Char& me = *Char::getMyChar();
	me.decorations->titleLevel = static_cast<std::int8_t>(held.id);
	me.decorations->titleName = held.name;
	me.decorations->titleStyle = static_cast<std::int8_t>(held.style);
}

void TitleScr::paintCard(mGraphics& g, const Card& card, bool isNext, const std::string& label) const
{
	const TitleData& title = shown(isNext);
	card.paint(g, 0xF8F1DF, 0x696969);
	// Without a badge for this level, the name takes its place, in the font of the title's style.
	if (!paintBadge(g, card, title.id, 138, 69))
		getTitleFont(title.style)
			->drawString(g, title.name, card.x + card.w / 2, card.y + 24, mFont::CENTER,
						 mFont::tahoma_7_grey);
	paintBand(g, card, 64, isNext, label);
	// Six rows at a step of 11 start at 84 and put the last one at 139.
	for (int i = 0; i < static_cast<int>(title.stats.size()); i++)
		paintStat(g, card, 84 + 11 * i, statNames[i],
				  isNext ? mFont::tahoma_7_deep_green : mFont::tahoma_7_deep_blue,
				  text("+", MarroUtil::decimal(title.stats[i], 2), "%"));
}

void TitleScr::paintMaxCard(mGraphics& g, const Card& card) const
{
	// No level data is passed for this card, so the badge is chosen by this fixed number, with the
	// name "Kage" when there is no such badge.
	constexpr int highest = 9;
	card.paint(g, 0xF8F1DF, 0x696969);
	if (!paintBadge(g, card, highest, 154, 77))
		paintName(g, card, 30, "Kage");
	g.setColor(0xA00000);
	g.fillRect(card.x, card.y + 76, card.w, 20);
	card.centre(g, mFont::tahoma_7b_white, 81, "Cấp tối đa");
	card.centre(g, mFont::tahoma_7_deep_green, 111, "Không còn cấp kế tiếp");
}

} // namespace vestarn
