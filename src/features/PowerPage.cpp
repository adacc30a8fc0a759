#include "features/PowerPage.h"

#include <algorithm>

#include "chars/Char.h"
#include "core/Text.h"
#include "features/MarroPowerHub.h"
#include "front/Command.h"
#include "shell/Canvas.h"
#include "shell/MarroUtil.h"

namespace vestarn {

namespace {

constexpr int width = 620, height = 550, freeWidth = 12, freeHeight = 34, top = 6;
constexpr int listTop = 31, listBottom = 8, gap = 7;

/** One thing that the next level costs, and whether there is enough of it. */
void paintCost(mGraphics& g, const Card& box, int dy, const std::string& label, std::int64_t owned,
			   std::int64_t required)
{
	constexpr int left = 14, right = 259;
	box.left(g, mFont::tahoma_7_white, left, dy, label);
	if (owned < required)
		box.left(g, mFont::tahoma_7_red, right, dy,
				 text("Thiếu ", MarroUtil::numberToString(required - owned)));
	else
		box.left(g, mFont::tahoma_7_green, right, dy, "Đủ");
}

} // namespace

Card PowerPage::place()
{
	const int w = std::min(GameCanvas::w - freeWidth, width);
	return {(GameCanvas::w - w) / 2, top, w, std::min(GameCanvas::h - freeHeight, height)};
}

PowerPage::PowerPage(int tab, int inside, int header, int cardHeight, const Texts& texts)
	: FeatureScr({.title = "",
				  .loading = texts.loading,
				  .failure = texts.failure,
				  .w = width,
				  .h = height,
				  .freeWidth = freeWidth,
				  .freeHeight = freeHeight,
				  .y = top,
				  .inside = inside,
				  .listTop = listTop,
				  .listBottom = listBottom,
				  .dragStep = 1,
				  .comesForward = false}),
	  texts_(texts), tab_(tab), header_(header), cardHeight_(cardHeight)
{}

void PowerPage::updateKey()
{
	if (GameCanvas::currentDialog || !MarroPowerHub::updateKey(tab_))
		FeatureScr::updateKey();
}

void PowerPage::paint(mGraphics& g)
{
	FeatureScr::paint(g);
	MarroPowerHub::paintTabs(g, tab_, place());
}

void PowerPage::readAnswer(myReader& in)
{
	readCurrent(in);
	hasNext = in.readBoolean();
	if (hasNext) {
		readNext(in);
		current_ = in.readLong();
		required_ = in.readLong();
		requiredYen_ = in.readLong();
		requiredXu_ = in.readLong();
		requiredLuong_ = in.readInt();
	}
	finish(in);
}

SoftKeys PowerPage::keys()
{
	if (!hasNext)
		return {};
	return {.center = FeatureScr::request(texts_.upgrade, [this] { request(true); })};
}

/** Down to the panel's edge; on a low screen one scrolls to it. */
int PowerPage::boxHeight() const
{
	constexpr int least = 70;
	return std::max(least, place().h - listTop - listBottom - cardHeight_ - gap);
}

int PowerPage::contentHeight() const { return cardHeight_ + gap + boxHeight(); }

void PowerPage::paintContent(mGraphics& g, const Card& content) const
{
	const Card panel = place();
	const Card card{panel.x + 10, content.y, (panel.w - 28) / 2, cardHeight_};
	const Card other{card.x + card.w + 8, card.y, card.w - 1, card.h}; // its border ends at the clip
	paintCard(g, card, false, text(texts_.current, level(false) + 1));
	if (hasNext)
		paintCard(g, other, true, text(texts_.next, level(true) + 1));
	else
		paintMaxCard(g, other);
	paintRequirement(g, {card.x, card.y + card.h + gap, panel.w - 20, boxHeight()});
}

void PowerPage::paintRequirement(mGraphics& g, const Card& box) const
{
	g.setColor(0x000067);
	g.fillRect(box.x, box.y, box.w, box.h);
	g.setColor(header_);
	g.fillRect(box.x, box.y, box.w, 20);
	box.centre(g, mFont::tahoma_7b_white, 4,
			   hasNext ? text(texts_.requirement, nextName()) : std::string(texts_.completed));
	if (!hasNext) {
		box.centre(g, mFont::tahoma_7b_yellow, 29, texts_.journey);
		box.centre(g, mFont::tahoma_7_white, 44, texts_.owned);
		return;
	}
	const auto number = [](std::int64_t value) { return MarroUtil::numberToString(value); };
	const Char& me = *Char::getMyChar();
	paintCost(g, box, 24, text("• ", texts_.counter, ": ", number(current_), " / ", number(required_)),
			  current_, required_);
	paintCost(g, box, 35, text("• Yên: ", number(requiredYen_)), me.yen, requiredYen_);
	paintCost(g, box, 46, text("• Xu: ", number(requiredXu_)), me.xu, requiredXu_);
	paintCost(g, box, 57, text("• Lượng: ", number(requiredLuong_)), me.luong, requiredLuong_);
}

void PowerPage::paintBand(mGraphics& g, const Card& card, int dy, bool isNext, const std::string& label)
{
	g.setColor(isNext ? 0x404040 : 0x008878);
	g.fillRect(card.x, card.y + dy, card.w, 18);
	card.centre(g, mFont::tahoma_7b_white, dy + 4, label);
}

void PowerPage::paintName(mGraphics& g, const Card& card, int dy, const std::string& name)
{
	mFont::tahoma_7b_yellow->drawString(g, name, card.x + card.w / 2, card.y + dy, mFont::CENTER,
										mFont::tahoma_7_grey);
}

void PowerPage::paintStat(mGraphics& g, const Card& card, int dy, const std::string& label,
						  const Ref<mFont>& font, const std::string& value, bool isDark)
{
	card.left(g, isDark ? mFont::tahoma_7_white : mFont::tahoma_7_grey, 7, dy, text("• ", label, ":"));
	card.right(g, font, 7, dy, value);
}

std::string PowerPage::decimal(int value, int places)
{
	int whole = 1;
	for (int i = 0; i < places; i++)
		whole *= 10;
	std::string digits = std::to_string(std::abs(std::int64_t{value} % whole));
	digits.insert(0, places - digits.size(), '0');
	digits.erase(digits.find_last_not_of('0') + 1);
	const char* const sign = value < 0 && value / whole == 0 ? "-" : "";
	return text(sign, value / whole, digits.empty() ? "" : ".", digits);
}

} // namespace vestarn
