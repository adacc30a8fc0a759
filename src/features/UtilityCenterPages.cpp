/*
 * Lays out and paints the five tabs of the utility centre. The pages table ties each tab to its
 * request, keys, painter and spacing, and the other methods look up the current entry through
 * page(). Two tabs consist of fixed cards; the other three are lists whose rows are painted one by
 * one, with a head or a foot from the page's own painter. rowTop and contentHeight turn the
 * table's spacing into positions, so painters and table have to change together.
 */
#include <algorithm>

#include "core/Text.h"
#include "features/MarroUtilityCenterScr.h"
#include "features/RowParts.h"
#include "host/Device.h"
#include "host/Settings.h"
#include "shell/mFont.h"

/** How the pages of the utility centre look. */
namespace vestarn {

using namespace RowParts;

namespace {

constexpr int border = 0x2A4658, inside = 0x122938;

// Vertical offsets count from the top of the content, and the card takes its full width.
Card cardAt(const Card& content, int dy, int height)
{
	return {content.x, content.y + dy, content.w, height};
}

void paintInfoCard(mGraphics& g, const Card& card, const std::string& title, const std::string& value,
				   const std::string& note)
{
	card.paint(g, inside, border);
	paintLine(g, card, 6, {mFont::tahoma_7b_white, title}, {mFont::tahoma_7_gold_soft, value}, 8, 8);
	// Two limits apply: the note is first cut to 96 letters with line breaks turned into blanks,
	// then paintLine cuts it to the card's width.
	paintLine(g, card, 23,
			  {host::isPC() ? mFont::tahoma_7_silver : mFont::tahoma_7_white, shortened(note, 96)}, {}, 8, 8);
}

void paintMetric(mGraphics& g, const Card& card, const std::string& label, int current, int max, int color)
{
	card.paint(g, inside, border);
	paintLine(g, card, 4, {mFont::tahoma_7b_white, label}, {mFont::tahoma_7_white, text(current, " / ", max)},
			  7, 7);
	// A maximum of 0 is raised to 1, since paintProgress shows a full bar when there is nothing to
	// do; 0 / 0 thus gives an empty bar.
	paintProgress(g, card.part(7, 20, 0, 7), current, std::max(1, max), color);
}

void paintEmpty(mGraphics& g, const Card& content, int dy, const std::string& title, const std::string& note)
{
	// The card's end has to stay within the page's bareHeight: on the wheel it ends at 34 + 82 =
	// 116 of 122.
	const Card card = cardAt(content, dy, 82);
	card.paint(g, inside, border);
	card.centre(g, mFont::tahoma_7b_yellow, 22, title);
	card.centre(g, mFont::tahoma_7_silver, 43, note);
}

} // namespace

// bareHeight is the whole height of a page without rows and has to cover its lowest card: on the
// first page that one ends at 232 + 45 = 277 of 285. For lists, above leaves room for the head and
// below for what follows the last row.
const MarroUtilityCenterScr::Page MarroUtilityCenterScr::pages[] = {
	{.name = "Hoạt động",
	 .keys = &Me::activityKeys,
	 .own = {.asks = summary, .paint = &Me::paintActivity, .bareHeight = 285}},
	{.name = "Đấu giá",
	 .keys = &Me::auctionKeys,
	 .own = {.asks = summary, .paint = &Me::paintAuction, .bareHeight = 173}},
	{.name = "Hộp thư",
	 .rowCount = sizeOf<&Me::mails_>,
	 .rowId = idIn<&Me::mails_>,
	 .paintRow = &Me::paintMail,
	 .keys = &Me::mailKeys,
	 .own = {.asks = listMails, .paint = &Me::paintMailText, .bareHeight = 86, .below = 34}},
	{.name = "Ấn Thủ Lĩnh",
	 .rowCount = sizeOf<&Me::bossRewards_>,
	 .rowId = idIn<&Me::bossRewards_>,
	 .paintRow = &Me::paintSealReward,
	 .keys = &Me::sealsKeys,
	 .own = {.asks = listSeals, .paint = &Me::paintSealsHead, .bareHeight = 108, .above = 18, .below = 5}},
	{.name = "Vòng quay",
	 .rowCount = sizeOf<&Me::wheelRewards_>,
	 .rowId = idIn<&Me::wheelRewards_>,
	 .paintRow = &Me::paintWheelReward,
	 .keys = &Me::wheelKeys,
	 .own = {.asks = showWheel, .paint = &Me::paintWheelHead, .bareHeight = 122, .above = 22, .below = 5}},
};

MarroUtilityCenterScr::MarroUtilityCenterScr()
	: OnlyFeatureScr({.tabs = tabsOf(pages),
					  .failure = "Không đọc được Trung tâm Marro.",
					  .w = 620,
					  .h = 550,
					  .freeWidth = 12,
					  .y = 6,
					  .inside = 0x0D1824,
					  .sideways = turnTabsAround,
					  .listTop = 76,
					  .listBottom = 12,
					  .pitch = 34,
					  .rowHeight = 31,
					  .dragStep = 1,
					  .comesForward = false})
{}

/** In two rows along the top, in place of a title. */
Card MarroUtilityCenterScr::tabAt(int index) const
{
	// Three tabs share a row. With a panel 620 wide the step is 200, so index 4 stands at x 11 +
	// 200 = 211 and y 7 + 22 = 29. The second row ends at 49, just above the header at 52.
	const int width = (panel().w - 20) / 3;
	return panel().part(11 + index % 3 * width, 7 + index / 3 * 22, width - 2, 20);
}

std::string MarroUtilityCenterScr::loadingText() const { return text("Đang mở ", tabName(), "..."); }

int MarroUtilityCenterScr::rowTop(int index) const
{
	constexpr int refusal = 10; // its line above the wheel's prizes
	// The wheel's page is recognised by its painter, so its place in the table doesn't matter.
	const bool isRefused = page().own.paint == &Me::paintWheelHead && !wheelAllowed_;
	// The step of 34 equals the pitch given to the constructor, and both have to stay the same.
	// Prize 2 of a wheel stands at 22 + 68 = 90, or at 100 when the refusal is shown.
	return page().own.above + (isRefused ? refusal : 0) + index * 34;
}

int MarroUtilityCenterScr::contentHeight() const
{
	// rowTop of the row count is the place just behind the last row: three seal rewards give 18 +
	// 102 + 5 = 125.
	return rowCount() == 0 ? page().own.bareHeight : rowTop(rowCount()) + page().own.below;
}

void MarroUtilityCenterScr::paintAround(mGraphics& g, const Card& panel) const
{
	if (!isShowing())
		return;
	// A rank needs both a positive level and a name other than "Thường"; if either is missing, the
	// header shows the plain rank.
	const bool isPlain = vipLevel_ <= 0 || vipName_.empty() || vipName_ == "Thường";
	const Card header = panel.part(10, 52, 0, 20);
	header.paint(g, 0x153447, 0x2D7186);
	paintLine(g, header, 4, {mFont::tahoma_7b_white, upperCase(tabName())},
			  {mFont::tahoma_7_gold_soft, isPlain ? "Hạng Thường" : text(vipName_, " - Bậc ", vipLevel_)}, 8,
			  8);
}

// Calls the current page's painter through its member pointer. On the list pages this covers only
// the head or foot, as the rows have their own painter.
void MarroUtilityCenterScr::paintContent(mGraphics& g, const Card& content) const
{
	(this->*page().own.paint)(g, content);
}

void MarroUtilityCenterScr::paintActivity(mGraphics& g, const Card& content) const
{
	// The cards of this page stand at fixed offsets, so a taller one pushes nothing down; the
	// offsets below it and bareHeight need adjusting by hand.
	paintMetric(g, cardAt(content, 0, 34), "Lượt nhận nhiệm vụ còn lại", dailyLeft_, dailyMax_, 0x38B6CF);
	paintInfoCard(g, cardAt(content, 40, 38), "Lượt hang động còn lại", text(dungeonsLeft_, " lượt"),
				  "Theo dữ liệu máy chủ, không phải số lượt đã hoàn thành.");
	paintInfoCard(g, cardAt(content, 82, 45), "Ngày đồng hành", text(dayLogin_, " ngày"),
				  "Chăm chỉ ghé làng mỗi ngày để mở thêm quà.");
	paintInfoCard(g, cardAt(content, 132, 45), "Thời gian phiêu lưu", text(timeOnline_, " giờ"),
				  text("Tích đủ giờ chơi, nhận phúc lợi tại ", host::settings().webPage, "."));
	paintInfoCard(g, cardAt(content, 182, 45), "Ấn Thủ Lĩnh", text(amount(bossSeals_), " Ấn"),
				  "Tự tay hạ Thủ Lĩnh để nhận thêm Ấn.");
	paintInfoCard(g, cardAt(content, 232, 45), "Đại chiến Vĩ Thú", "Phó bản tổ đội",
				  "Lập đội 2-6 người, vượt ba giai đoạn và tranh hạng tuần.");
}

void MarroUtilityCenterScr::paintAuction(mGraphics& g, const Card& content) const
{
	paintInfoCard(g, cardAt(content, 0, 52), "Chợ Ziriva", "Mua / Bán / Ký gửi",
				  "Ghé quầy để săn đồ ngon hoặc gửi bán vật phẩm của mình.");
	paintInfoCard(g, cardAt(content, 58, 52), "Mỗi món một quầy", "Đá / Trang bị / Vật phẩm",
				  "Chọn đúng quầy sẽ tìm được món đồ cần mua nhanh hơn.");
	paintInfoCard(g, cardAt(content, 116, 52), "Mua bán yên tâm", "Xem giá rồi mua",
				  "Nhớ kiểm tra kỹ món đồ và giá bán trước khi chốt.");
}

/** Below the last one stands what the selected one says. */
void MarroUtilityCenterScr::paintMailText(mGraphics& g, const Card& content) const
{
	// Leaves before selected is used, because an empty list has no mail for it to point to.
	if (mails_.isEmpty())
		return paintEmpty(g, content, 0, "Chưa có thư mới",
						  "Khi làng có tin hoặc quà, thư sẽ được gửi về đây.");
	const MailData& mail = mails_.elementAt(selected);
	// The place behind the last row moves with the number of mails, and the 34 reserved as below
	// in the table is exactly this card's height.
	const Card below = cardAt(content, rowTop(mails_.size()), 34);
	paintLine(g, below, 4, {mFont::tahoma_7_white, shortened(mail.body, 86)}, {}, 6, 6);
	paintLine(g, below, 17, {mFont::tahoma_7_green, shortened(mail.reward, 92)}, {}, 6, 6);
}

void MarroUtilityCenterScr::paintSealsHead(mGraphics& g, const Card& content) const
{
	content.left(g, mFont::tahoma_7b_yellow, 4, 0, text("Bạn đang có ", amount(bossSeals_), " Ấn Thủ Lĩnh"));
	// The notice starts at 20 to stay clear of the line with the number of seals, which is shown
	// even without rewards.
	if (bossRewards_.isEmpty())
		paintEmpty(g, content, 20, "Quầy đổi Ấn đang trống", "Các phần quà mới sẽ sớm được bày bán.");
}

void MarroUtilityCenterScr::paintWheelHead(mGraphics& g, const Card& content) const
{
	const auto& [tickets, spins] = wheels_[wheelType_];
	// The free spin belongs to the normal wheel, type 0; on the other one it isn't mentioned, even
	// when freeNormal_ is set.
	const bool isFree = wheelType_ == 0 && freeNormal_;
	paintLine(g, content, 0, {mFont::tahoma_7b_yellow, wheelType_ ? "LƯỢT QUAY VIP" : "LƯỢT QUAY THƯỜNG"},
			  {mFont::tahoma_7_white,
			   text("Vé ", tickets, " - Đã quay ", spins, isFree ? " - Còn 1 lượt miễn phí" : "")},
			  4, 4);
	if (wheelRewards_.isEmpty())
		paintEmpty(g, content, 34, "Phần thưởng đang được chuẩn bị", "Hãy quay lại sau nhé.");
	// The refusal stands at 15, between the ticket line and the prizes, which rowTop moves down
	// from 22 to 32 for it. The notice for an empty wheel starts at 34 and needs no move.
	if (!wheelAllowed_)
		content.left(g, mFont::tahoma_7_red, 4, 15, "Hãy mở khóa VIP để tham gia lượt quay này.");
}

void MarroUtilityCenterScr::paintSealReward(mGraphics& g, const Card& row, int index) const
{
	const RewardData& reward = bossRewards_.elementAt(index);
	// Having exactly the cost is enough; the price turns red from one seal less.
	const bool isTooDear = bossSeals_ < reward.cost;
	paintReward(
		g, row, reward, index == selected,
		{isTooDear ? mFont::tahoma_7_red : mFont::tahoma_7_gold_soft, text(amount(reward.cost), " Ấn")}, 62);
}

void MarroUtilityCenterScr::paintWheelReward(mGraphics& g, const Card& row, int index) const
{
	const RewardData& reward = wheelRewards_.elementAt(index);
	paintReward(g, row, reward, index == selected,
				{mFont::tahoma_7_silver, text("Tỉ lệ ", getWheelPercent(reward.weight), "%")}, 72);
}

void MarroUtilityCenterScr::paintReward(mGraphics& g, const Card& row, const RewardData& reward,
										bool isSelected, const Words& price, int letters) const
{
	// Shared by seal and wheel rewards, which differ just in the price at the right and in how
	// many letters of the reward they allow.
	row.paint(g, isSelected ? 0x174657 : inside, isSelected ? 0x3ABAD4 : border);
	paintLine(g, row, 4, {isSelected ? mFont::tahoma_7b_yellow : mFont::tahoma_7b_white, reward.label}, price,
			  8, 8);
	paintLine(g, row, 17, {mFont::tahoma_7_green, shortened(reward.reward, letters)}, {}, 8, 8);
}

void MarroUtilityCenterScr::paintMail(mGraphics& g, const Card& row, int index) const
{
	const MailData& mail = mails_.elementAt(index);
	const bool isSelected = index == selected;
	// Selection goes before the claimed state, so a claimed mail that is selected gets the
	// highlight and shows its state only by the words at the right.
	row.paint(g, isSelected ? 0x174657 : mail.claimed ? 0x17212A : inside, isSelected ? 0x3ABAD4 : border);
	paintLine(g, row, 4, {isSelected ? mFont::tahoma_7b_yellow : mFont::tahoma_7b_white, mail.title},
			  mail.claimed ? Words{mFont::tahoma_7_silver, "Đã nhận"}
						   : Words{mFont::tahoma_7_green, "Chưa nhận"},
			  8, 8);
	const std::string from = mail.createdAt.empty() ? mail.sender : text(mail.sender, " · ", mail.createdAt);
	paintLine(g, row, 16, {mFont::tahoma_7_silver, from}, {}, 8, 8);
}

/** What is on the wheel at all comes up now and then. */
int MarroUtilityCenterScr::getWheelPercent(int weight) const
{
	std::int64_t sum = 0;
	// Negative weights count as 0, so they can't shrink the sum and inflate the other shares.
	for (const RewardData& reward : wheelRewards_)
		sum += std::max(0, reward.weight);
	// A weight of 0 or less returns before the division; a positive one from the list makes the
	// sum positive too. Shares are rounded down but shown as at least 1: weights 1, 9 and 990 give
	// 1, 1 and 99, so the shown numbers needn't add up to 100. The multiplication is done in 64
	// bits to keep large weights from overflowing.
	return weight <= 0 ? 0 : static_cast<int>(std::max<std::int64_t>(1, std::int64_t{weight} * 100 / sum));
}

} // namespace vestarn
