/*
 * Runs what the pages of the power hub share: it asks for the state, reads the answer, paints two
 * cards above a box of costs and offers the upgrade. ask() sends request(false), and readAnswer()
 * then keeps the costs while the derived page reads its own records in readCurrent, readNext and
 * finish. Painting and keys() work from what that answer left behind, and hasNext chooses between
 * the next level and the completed state. The layout methods start from place(), so the box of
 * costs follows the size of the panel.
 */
#include "features/PowerPage.h"

#include <algorithm>
#include <utility>

#include "chars/CharItems.h"
#include "core/Text.h"
#include "features/MarroPowerHub.h"
#include "features/RowParts.h"
#include "front/Command.h"
#include "shell/Canvas.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

using namespace RowParts;

namespace {

constexpr int width = 620, height = 550, freeWidth = 12, freeHeight = 34, top = 6;
constexpr int listTop = 31, listBottom = 8, gap = 7;
constexpr int costCount = 4, costPitch = 11;

constexpr int heightOfCosts(int columns) { return 26 + costCount / columns * costPitch; }

/** One thing that the next level costs, and whether there is enough of it. */
void paintCost(mGraphics& g, const Card& line, const std::string& label, std::int64_t owned,
			   std::int64_t required)
{
	// Owning just the required amount is enough: 500 of 500 is green, 300 of 500 is red and names
	// the missing 200.
	const Words state = owned < required
							? Words{mFont::tahoma_7_red, text("Thiếu ", amount(required - owned))}
							: Words{mFont::tahoma_7_green, "Đủ"};
	paintLine(g, line, 0, {mFont::tahoma_7_white, text("• ", label)}, state, 0, 0);
}

} // namespace

Card PowerPage::place()
{
	const int w = std::min(GameCanvas::w - freeWidth, width);
	return {(GameCanvas::w - w) / 2, top, w, std::min(GameCanvas::h - freeHeight, height)};
}

// The base is built before texts_, so it takes its captions from the parameter. texts_ copies the
// pointers and not the letters: the strings must outlive the page.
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
	// The hub comes first; what it takes never reaches the page.
	if (!MarroPowerHub::updateKey(tab_))
		FeatureScr::updateKey();
}

void PowerPage::paint(mGraphics& g)
{
	FeatureScr::paint(g);
	// After the page, so that it can't paint over the tabs.
	MarroPowerHub::paintTabs(g, tab_, place());
}

void PowerPage::readAnswer(myReader& in)
{
	readCurrent(in);
	// The costs are in the answer only when there is a next level. Without one the numbers keep
	// their old values, so keys() and paintRequirement() look at hasNext before they use them.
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
	const std::string question =
		text(texts_.upgrade, ": ", nextName(), ". Giá: ", price(), ". Bạn có muốn tiếp tục không?");
	return {.center = requestAfter(question, texts_.upgrade, [this] { request(true); })};
}

std::string PowerPage::price() const
{
	// Coins that aren't asked for are left out, and the dot goes only between two that are: with 0
	// Xu the text has Yên and Lượng alone.
	const std::pair<std::int64_t, const char*> coins[] = {
		{requiredYen_, " Yên"}, {requiredXu_, " Xu"}, {requiredLuong_, " Lượng"}};
	std::string price;
	for (const auto& [count, unit] : coins)
		if (count > 0)
			price += text(price.empty() ? "" : " · ", amount(count), unit);
	return price.empty() ? "0" : price;
}

/** What is left below the cards. */
int PowerPage::roomForCosts() const { return place().h - listTop - listBottom - cardHeight_ - gap; }

/** Side by side where they don't fit below each other. */
int PowerPage::costColumns() const
{
	// A panel 200 high with cards of 100 leaves 200 - 31 - 8 - 100 - 7 = 54. That is less than 70,
	// so the costs take two columns if the panel is at least 440 wide.
	constexpr int roomForTwo = 440;
	return roomForCosts() < heightOfCosts(1) && place().w >= roomForTwo ? 2 : 1;
}

/** Down to the panel's edge; on a small screen one scrolls to it. */
int PowerPage::boxHeight() const { return std::max(heightOfCosts(costColumns()), roomForCosts()); }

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
	if (hasNext)
		return paintCosts(g, box);
	box.centre(g, mFont::tahoma_7b_yellow, 29, texts_.journey);
	box.centre(g, mFont::tahoma_7_white, 44, texts_.owned);
}

void PowerPage::paintCosts(mGraphics& g, const Card& box) const
{
	// The purse is read at each painting, while the counter stays as the last answer told it.
	const CharItems& mine = OwnChar::items();
	const struct {
		std::string label;
		std::int64_t owned, required;
	} costs[] = {
		{text(texts_.counter, ": ", amount(current_), " / ", amount(required_)), current_, required_},
		{text("Yên: ", amount(requiredYen_)), mine.yen, requiredYen_},
		{text("Xu: ", amount(requiredXu_)), mine.xu, requiredXu_},
		{text("Lượng: ", amount(requiredLuong_)), mine.luong, requiredLuong_},
	};
	constexpr int margin = 14, widest = 340;
	const int columns = costColumns(), lines = costCount / columns, width = box.w / columns;
	for (int i = 0; i < costCount; i++) {
		const auto& [label, owned, required] = costs[i];
		// The lines go down first and then to the right: with two columns lines is 2, so i = 2
		// starts the second column at its top. With one column i / lines stays 0.
		const Card line = box.part(i / lines * width + margin, 24 + i % lines * costPitch,
								   std::min(widest, width - 2 * margin), costPitch);
		paintCost(g, line, label, owned, required);
	}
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
	paintLine(g, card, dy, {isDark ? mFont::tahoma_7_white : mFont::tahoma_7_grey, text("• ", label, ":")},
			  {font, value}, 7, 7);
}

} // namespace vestarn
