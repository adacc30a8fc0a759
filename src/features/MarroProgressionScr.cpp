/*
 * Shows chakra, reputation and VIP as three cards, one above the other. readAnswer() reads the
 * three blocks in that order and copies their levels and names to the decorations of the own
 * character, while the cards paint from chakra_, reputation_ and vip_. Each card sets its text
 * through Lines, which hands out the next line at each call, so the order of the calls is the
 * order on the card.
 */
#include "features/MarroProgressionScr.h"

#include <algorithm>
#include <utility>

#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "core/Clock.h"
#include "core/Text.h"
#include "features/MarroEquipmentCollectionScr.h"
#include "features/renderers/MarroProgressionRenderer.h"
#include "front/Command.h"
#include "net/Service.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

using namespace RowParts;
using namespace MarroProgressionRenderer;

namespace {

constexpr int margin = 10, cardGap = 4;

void paintFrame(mGraphics& g, const Card& card, int accent)
{
	card.paint(g, 0x172437, 0x334A64);
	paintStripe(g, card, accent);
	// No colour is set here: this edge takes the one that paintStripe() left in g.
	g.fillRect(card.x + 4, card.y, card.w - 4, 2);
}

/** The lines of a card, spread over its height. */
class Lines {
public:
	// A card 66 high with five lines gives 58 / 5 = 11, raised to 12; one 156 high gives 29, cut
	// to 18. count must not be 0.
	Lines(mGraphics& g, const Card& card, int count)
		: g_(g), card_(card), pitch_(std::clamp((card.h - 8) / count, 12, 18))
	{}

	/** Room on the right stays free for a picture. */
	void add(const Words& words, int left = margin, int right = margin)
	{
		// Empty words use up a line as well, which paintVip() relies on.
		paintLine(g_, card_, next(), words, {}, left, right);
	}

	void addProgress(std::int64_t done, std::int64_t all, int color, int right = margin)
	{
		constexpr int height = 6;
		const Card bar = card_.part(margin, next() + 3, card_.w - margin - right, height);
		paintProgress(g_, bar, done, all, color);
		g_.setColor(0x536B84);
		g_.drawRect(bar.x, bar.y, bar.w, bar.h);
	}

private:
	// Gives the current height and moves on: with a pitch of 12 the lines start at 5, 17 and 29.
	int next() { return std::exchange(dy_, dy_ + pitch_); }

	mGraphics& g_;
	const Card card_;
	const int pitch_;
	int dy_ = 5;
};

std::string expiryText(std::int64_t expiresAt)
{
	constexpr std::int64_t day = 86'400'000;
	// Zero or less means that there is no expiry to show, and the text stays empty.
	if (expiresAt <= 0)
		return "";
	const std::int64_t now = Clock::steady();
	return expiresAt <= now ? " · đã hết hạn"
							: text(" · còn ", std::max<std::int64_t>(1, (expiresAt - now) / day), " ngày");
}

int vipColor(int level)
{
	return level >= 3 ? 0xB8483F : level == 2 ? 0xB58A2A : level == 1 ? 0x3678B8 : 0x58616D;
}

} // namespace

MarroProgressionScr::MarroProgressionScr()
	: OnlyFeatureScr({.title = "TIẾN TRÌNH MARRO",
					  .loading = "Đang đồng bộ Chakra, Uy danh và VIP...",
					  .failure = "Không đọc được dữ liệu Tiến trình Marro.",
					  .w = 620,
					  .h = 520,
					  .inside = 0x101A29,
					  .titleBar = 0x163D5A,
					  .listTop = 34,
					  .listBottom = 8,
					  .dragStep = 1})
{}

void MarroProgressionScr::ask() { Service::gI().requestMarroProgression(); }

void MarroProgressionScr::readAnswer(myReader& in)
{
	chakra_ = readChakra(in);
	reputation_ = readReputation(in);
	vip_ = readVip(in);
	// A cut answer has already overwritten the three members, but it must not reach the character,
	// whose decorations keep their former values.
	if (in.isCut())
		return;
	Char& me = *Char::getMyChar();
	me.decorations->chakraRealmLevel = chakra_.level;
	me.decorations->reputationRankLevel = reputation_.level;
	me.decorations->reputationRankName = reputation_.name;
	me.decorations->applyPermanentVip(vip_.level, vip_.name);
}

MarroProgressionScr::Chakra MarroProgressionScr::readChakra(myReader& in)
{
	// Braces guarantee reading from left to right. The four values of the next realm follow only
	// if hasNext is true; reading them without the test would misplace the reputation block behind
	// them.
	Chakra read{in.readByte(),  in.readUTF(),  in.readShort(), in.readShort(),
				in.readShort(), in.readLong(), in.readLong(),  in.readBoolean()};
	if (read.hasNext) {
		read.nextName = in.readUTF();
		read.needMinutes = in.readLong();
		read.needLeaders = in.readLong();
		read.needReputation = in.readLong();
	}
	return read;
}

MarroProgressionScr::Reputation MarroProgressionScr::readReputation(myReader& in)
{
	Reputation read{in.readByte(), in.readUTF(), in.readLong(), in.readLong(), in.readBoolean()};
	if (read.hasNext) {
		read.nextName = in.readUTF();
		read.needTotal = in.readLong();
	}
	return read;
}

MarroProgressionScr::Vip MarroProgressionScr::readVip(myReader& in)
{
	Vip read{in.readByte(),  in.readUTF(),     in.readShort(), in.readShort(), in.readShort(),
			 in.readShort(), in.readBoolean(), in.readLong(),  in.readLong(),  in.readBoolean()};
	read.name = CharDecorations::canonicalVipName(read.level, read.name);
	if (read.hasNext) {
		// The next level is one above this. Its name has to be read in any case, since the
		// recharge follows it in the message.
		read.nextName = CharDecorations::canonicalVipName(read.level + 1, in.readUTF());
		read.nextRecharge = in.readLong();
	}
	return read;
}

Ref<Command> MarroProgressionScr::constantKey()
{
	return make<Command>("Bộ sưu tập", [] { MarroEquipmentCollectionScr::gI().open(); });
}

SoftKeys MarroProgressionScr::keys()
{
	return {.center = request("Làm mới", [] { Service::gI().requestMarroProgression(); })};
}

// --- The cards ---

int MarroProgressionScr::cardHeight() const
{
	// A list too low for three cards of this height gets them anyway, and the content outgrows it:
	// in a list 150 high it measures 3 * 66 + 8 = 206.
	constexpr int least = 66;
	return std::max(least, (list().h - 2 * cardGap) / 3);
}

// Has to match the steps in paintContent(): three cards and the two gaps between them.
int MarroProgressionScr::contentHeight() const { return 3 * cardHeight() + 2 * cardGap; }

void MarroProgressionScr::paintContent(mGraphics& g, const Card& content) const
{
	Card card = content;
	card.h = cardHeight();
	// The order here is the order on the screen. A further card also needs the 3 and the 2 in the
	// height methods changed.
	for (const auto paintCard : {&MarroProgressionScr::paintChakra, &MarroProgressionScr::paintReputation,
								 &MarroProgressionScr::paintVip}) {
		(this->*paintCard)(g, card);
		card.y += card.h + cardGap;
	}
}

void MarroProgressionScr::paintChakra(mGraphics& g, const Card& card) const
{
	// beside is the room that the lines leave for the picture on the right. A card 66 high gives a
	// size of 52 and 64 beside it.
	const int color = chakraColor(chakra_.level), size = std::clamp(card.h - 14, 36, 54), beside = size + 12;
	paintFrame(g, card, color);
	paintChakraPreview(g, chakra_.level, card.x + card.w - size / 2 - 8, card.y + card.h / 2, size);
	Lines lines(g, card, 5);
	// The level counts from 0 in the data and from 1 on the screen.
	lines.add({mFont::tahoma_7b_white, text("CHAKRA · Cấp ", chakra_.level + 1, " · ", chakra_.name)}, margin,
			  beside);
	lines.add({mFont::tahoma_7_blue1,
			   text("HP +", chakra_.hp, "%   MP +", chakra_.mp, "%   EXP +", chakra_.exp, "%")},
			  margin, beside);
	lines.add({mFont::tahoma_7_white, text("Tu luyện: ", amount(chakra_.seconds / 60),
										   " phút   ·   Thủ lĩnh: ", amount(chakra_.leaders))},
			  margin, beside);
	if (!chakra_.hasNext)
		return lines.add({mFont::tahoma_7b_yellow, "Đã đạt Cảnh giới Chakra cao nhất"}, margin, beside);
	// The bar follows the minutes alone, though the next realm also asks for leaders and
	// reputation.
	lines.addProgress(chakra_.seconds / 60, chakra_.needMinutes, color, beside);
	lines.add({mFont::tahoma_7_silver,
			   text("Tiếp: ", chakra_.nextName, " · ", amount(chakra_.needMinutes), " phút · ",
					amount(chakra_.needLeaders), " TL · ", amount(chakra_.needReputation), " Uy danh")},
			  margin, beside);
}

void MarroProgressionScr::paintReputation(mGraphics& g, const Card& card) const
{
	constexpr int badgeWidth = 32, badgeHeight = 16;
	const int color = reputationColor(reputation_.level);
	paintFrame(g, card, color);
	paintReputationBadge(g, reputation_.level, card.x + 24, card.y + 12, badgeWidth, badgeHeight);
	Lines lines(g, card, 4);
	// Starts at 44 to clear the badge.
	lines.add({mFont::tahoma_7b_white, text("UY DANH · ", reputation_.name)}, 44);
	lines.add({mFont::tahoma_7_white, text("Tích lũy: ", amount(reputation_.total),
										   "   ·   Có thể dùng: ", amount(reputation_.available))});
	if (!reputation_.hasNext)
		return lines.add({mFont::tahoma_7b_yellow, "Đã đạt cấp Uy danh cao nhất"});
	// Measured by the total gathered, not by what is still available to spend.
	lines.addProgress(reputation_.total, reputation_.needTotal, color);
	lines.add({mFont::tahoma_7_silver,
			   text("Cấp kế: ", reputation_.nextName, " · cần ", amount(reputation_.needTotal), " Uy danh")});
}

void MarroProgressionScr::paintVip(mGraphics& g, const Card& card) const
{
	constexpr int badgeWidth = 54, badgeHeight = 18;
	const int color = vipColor(vip_.level);
	paintFrame(g, card, color);
	Lines lines(g, card, 5);
	if (hasVipBadgeImage(vip_.level)) {
		paintVipBadge(g, vip_.level, card.x + margin, card.y + 1, badgeWidth, badgeHeight);
		// Skips the line that the picture takes, so the rest stands where it does under a written
		// name.
		lines.add({});
	} else {
		lines.add({vipFont(vip_.level), text("[", vip_.name, "]")});
	}
	lines.add({mFont::tahoma_7_white, text("EXP +", vip_.exp, "% · NV ngày +", vip_.daily, " · Phó bản +",
										   vip_.dungeon, " · Hồi dịch chuyển -", vip_.teleport, "%")});
	lines.add({mFont::tahoma_7_white,
			   text("Khu VIP: ", vip_.map ? "Đã mở" : "Chưa mở", expiryText(vip_.expiresAt))});
	if (!vip_.hasNext)
		return lines.add({mFont::tahoma_7b_yellow, "Đã đạt đặc quyền VIP cao nhất"});
	lines.addProgress(vip_.totalRecharge, vip_.nextRecharge, color);
	lines.add(
		{mFont::tahoma_7_silver, text("Cấp kế: ", vip_.nextName, " · tổng nạp ", amount(vip_.nextRecharge))});
}

} // namespace vestarn
