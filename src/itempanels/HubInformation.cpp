/*
 * Turns a character's values into two columns of finished text lines and shows them as a grid. A
 * CharacterSheet is filled by one of three functions, depending on the view, and the page builds a
 * new one at each update. Wide pages show two grids side by side, others a single long one. Cells
 * are numbered through both columns, left before right, and next(), paintCell() and grids() all
 * depend on that numbering.
 */
#include "itempanels/HubInformation.h"

#include <cstdlib>

#include "chars/Char.h"
#include "chars/CharDetails.h"
#include "core/Text.h"
#include "data/SkillRecords.h"
#include "features/MarroUtilityCenterScr.h"
#include "features/MobileInventoryUI.h"
#include "host/Device.h"
#include "net/Service.h"
#include "shell/MarroUtil.h"
#include "shell/SmallImage.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

constexpr int rowHeight = 12;
constexpr int roomy = 350; // width of a panel

/** Labels with their values, from a list of labels. */
class Writer {
public:
	// Keeps references only, so the rows and the labels must outlive the writer.
	Writer(CharacterSheet::Rows& rows, const mResources::Texts& labels) : rows_(rows), labels_(labels) {}

	template <class... Parts>
	void add(const Ref<mFont>& font, int label, const Parts&... value)
	{
		// The label number only picks the text; the row's place comes from the order of the calls.
		rows_.addElement({font, text(labels_[label], value...)});
	}
	template <class... Parts>
	void add(int label, const Parts&... value)
	{
		add(mFont::tahoma_7_white, label, value...);
	}

private:
	CharacterSheet::Rows& rows_;
	const mResources::Texts& labels_;
};

/** Nothing of somebody of whom the server has told too little. */
std::string schoolOf(const Char& c)
{
	// Without a class the element is -1, which the check below turns into an empty text.
	const int element = c.nClass ? c.getSys() : -1;
	return mResources::SYS.has(element) ? mResources::SYS[element] : "";
}

void addBasics(CharacterSheet& sheet, const Char& c)
{
	const CharDetails& details = *c.details;
	const auto& blue = mFont::tahoma_7_blue1;
	sheet.leftTitle = "THÔNG TIN CƠ BẢN";
	Writer left(sheet.left, mResources::inforMe);
	left.add(mFont::tahoma_7b_white, 0, c.cName);
	left.add(1, static_cast<int>(c.cPk));
	left.add(2, c.clevel);
	left.add(blue, 3, c.nClass ? c.nClass->name : "");
	left.add(blue, 4, schoolOf(c));
	left.add(5, c.cHP, "/", c.cMaxHP);
	left.add(6, c.cMP, "/", c.cMaxMP);
	left.add(7, c.getSpeed());
	// The lower end is a tenth less, rounded in whole numbers: 95 gives 95 - 9, shown as 86-95.
	left.add(8, details.cdame - details.cdame / 10, "-", details.cdame);

	sheet.rightTitle = "CHỈ SỐ CHIẾN ĐẤU";
	Writer right(sheet.right, mResources::inforMe);
	// These ten take the labels 9 to 18 in turn, so their order must match that of inforMe.
	const std::int64_t values[] = {details.cResFire, details.cResIce, details.cResWind, details.cdameDown,
								   details.cExactly, details.cMiss,   details.cFatal,   details.cReactDame,
								   details.sysUp,    details.sysDown};
	for (int label = 9; const std::int64_t value : values)
		right.add(label++, value);
}

void addAchievements(CharacterSheet& sheet, const Char& c)
{
	const CharDetails& details = *c.details;
	const auto& blue = mFont::tahoma_7_blue1;
	const std::string& times = mResources::NUMBER;
	sheet.leftTitle = "THÀNH TÍCH";
	Writer left(sheet.left, mResources::inforMePoint);
	left.add(mFont::tahoma_7b_white, 15, c.cClanName.empty() ? mResources::NO_CLAN : c.cClanName);
	left.add(0, details.pointUydanh);
	// Only the own character on a phone has these two rows ready-made; everybody else's are put
	// together from the details. Both branches add exactly one row, so the rows below keep their
	// places.
	const bool isCounted = !host::isPC() && &c == Char::getMyChar().get(); // by the utility centre
	if (isCounted)
		sheet.left.addElement({blue, MobileInventoryUI::dailyText()});
	else
		left.add(blue, 11, details.countFinishDay, "/20");
	left.add(blue, 12, details.bossRuns, times);
	if (isCounted)
		sheet.left.addElement({blue, MobileInventoryUI::dungeonText()});
	else
		left.add(blue, 16, details.dungeonRuns, times);
	left.add(13, details.limitTiemnangso);
	left.add(14, details.limitKynangso);
	left.add(18, details.limitPhongLoi, times);
	left.add(19, details.limitBangHoa, times);
	left.add(17, details.pointTinhTu);

	sheet.rightTitle = "ĐIỂM TRANG BỊ";
	Writer right(sheet.right, mResources::inforMePoint);
	// The ten values take labels 1 to 10, which the left column leaves out; a value moved here
	// would stand beside the wrong label.
	const int points[] = {details.pointVukhi, details.pointLien, details.pointNhan, details.pointNgocboi,
						  details.pointPhu,   details.pointNon,  details.pointAo,   details.pointGangtay,
						  details.pointQuan,  details.pointGiay};
	for (int label = 1; const int value : points)
		right.add(label++, value);
}

void addAdvanced(CharacterSheet& sheet, const Char& c)
{
	const CharDetails& details = *c.details;
	const auto &white = mFont::tahoma_7_white, &blue = mFont::tahoma_7_blue1, &green = mFont::tahoma_7_green;
	// For shares that come on top of something, hence the plus sign; 12 becomes +12%.
	const auto share = [](int percent) { return text("+", percent, "%"); };
	sheet.leftTitle = "SỨC MẠNH NÂNG CAO";
	sheet.left = {
		{white, text("Sát thương thấp nhất: ", details.damageMin)},
		{white, text("Sát thương cao nhất: ", details.cdame)},
		{white, text("Đòn đánh cơ bản: ", details.basicAttack)},
		{white, text("Chí mạng cộng thêm: ", details.fatalDamage)},
		{white, text("Sát thương chí mạng: ", details.fatalDamagePercent, "%")},
		{white, text("Tỉ lệ chí mạng: ", formatPermille(details.cFatal))},
		{blue, text("Chính xác Huyết kế: ", share(details.bloodlineAccuracyPercent))},
		{blue, text("Né đòn Huyết kế: ", share(details.bloodlineDodgePercent))},
		{blue, text("Chí mạng Huyết kế: ", share(details.bloodlineCriticalDamagePercent))},
	};
	sheet.rightTitle = "PHÒNG THỦ & BỔ TRỢ";
	sheet.right = {
		{white, text("Kháng tất cả: ", formatBasisPoints(details.titleAllResistBps))},
		{white, text("Kháng Lửa danh hiệu: ", formatBasisPoints(details.titleFireResistBps))},
		{white, text("Kháng Băng danh hiệu: ", formatBasisPoints(details.titleIceResistBps))},
		{white, text("Kháng Phong danh hiệu: ", formatBasisPoints(details.titleWindResistBps))},
		{green, text("Hồi HP tối đa: ", formatBasisPoints(details.titleHpRecoveryBps))},
		{green, text("Giảm trừ sát thương: ", formatBasisPoints(details.titleDamageReductionBps))},
		{blue, text("HP từ Cảnh giới: ", share(details.chakraHpPercent))},
		{blue, text("MP từ Cảnh giới: ", share(details.chakraMpPercent))},
		{blue, text("EXP từ Cảnh giới: ", share(details.chakraExpPercent))},
		{blue, text("Chakra Huyết kế: ", share(details.bloodlineChakraPercent))},
	};
}

} // namespace

std::string formatPermille(int value) { return MarroUtil::decimal(value, 1) + "%"; }

std::string formatBasisPoints(int value)
{
	// The sign is written apart, because -50 / 100 is 0 and would lose it: -50 becomes -0.50%. Two
	// digits keep 1505 from reading 15.5%, and 1500 is simply 15%.
	const int size = std::abs(value), rest = size % 100;
	const std::string decimals = rest == 0 ? "" : "." + MarroUtil::twoDigits(rest);
	return text(value < 0 ? "-" : "", size / 100, decimals, "%");
}

CharacterSheet::CharacterSheet(const Char& c, int view)
{
	// With a view that is none of these three, titles and columns stay empty.
	if (view == Hub::basics)
		addBasics(*this, c);
	else if (view == Hub::achievements)
		addAchievements(*this, c);
	else if (view == Hub::advanced)
		addAdvanced(*this, c);
}

/** The server knows better what it has not told of the own character. */
void InformationPage::created()
{
	// The page opens with what is already known; the rows are built anew at each update, so values
	// that arrive later show up without reopening.
	if (isOwn())
		Service::gI().viewInfo(shown->cName);
	if (isForThumbs()) {
		MarroUtilityCenterScr::SummaryPlayerId = -1;
		Service::gI().requestMarroUtilityCenter(0, 0, 0);
	}
}

void InformationPage::update()
{
	// Comes before the base update, so that this works with the present number of rows.
	sheet_ = {*shown, tab.view};
	HubPage::update();
}

bool InformationPage::isWide() const { return isOwn() && sheet().w >= 250; }

/** Where there is little room the columns begin further left, so that the longest rows fit. */
int InformationPage::leftColumn() const { return sheet().w * (sheet().w < roomy ? 4 : 15) / 100; }
// In percent of the width: at 300 the columns begin at 12 and 162, at 380 at 57 and 239.
int InformationPage::rightColumn() const { return sheet().w * (sheet().w < roomy ? 54 : 63) / 100; }

MyVector<Grid> InformationPage::grids() const
{
	const auto [x, y, w, h] = sheet();
	const int left = sheet_.left.size(), right = sheet_.right.size();
	// One grid takes the rows of both columns, the right ones following directly below the left
	// ones.
	if (!isWide())
		return {{.place = {x + 8, y + 35, w - 16, h - 44},
				 .count = left + right,
				 .size = rowHeight,
				 .colour = -1}};
	const int first = leftColumn() - 4, second = rightColumn() - 4;
	const auto column = [&](int at, int width, int count, int number) {
		return Grid{.place = {x + at, y + 51, width, count * rowHeight + 2},
					.count = count,
					.size = rowHeight,
					.first = number,
					.colour = -1};
	};
	// The right grid counts on from the left one: with 9 rows on the left its first cell is number
	// 9. Otherwise the same number would mean two cells.
	return {column(first, second - first, left, 0), column(second, w - second, right, left)};
}

int InformationPage::next(const Grid& grid, int dx, int dy) const
{
	// The grid may lead past the last row, so anything beyond both columns together goes back to
	// the first.
	const int to = GridPanel::next(grid, dx, dy);
	return to < sheet_.left.size() + sheet_.right.size() ? to : 0;
}

void InformationPage::paintCell(mGraphics& g, const Card& cell, int index) const
{
	constexpr int marker = 942;
	const int inLeft = sheet_.left.size();
	// Undoes the numbering of grids(): with 9 rows on the left, index 9 is row 0 on the right.
	const auto& line = index < inLeft ? sheet_.left.elementAt(index) : sheet_.right.elementAt(index - inLeft);
	// A wide page marks the row with a translucent bar; a narrow one uses a small picture, for
	// which the text is moved in to 9.
	if (index == selected && isWide()) {
		g.setColor(0x143A43, 0.42F);
		g.fillRect(cell.x, cell.y, sheet().w * 34 / 100, rowHeight - 1);
	} else if (index == selected) {
		SmallImage::drawSmallImage(g, marker, cell.x + 1, cell.y + 2, mGraphics::TRANS_NONE,
								   mGraphics::TOP | mGraphics::LEFT);
	}
	cell.left(g, line.font, isWide() ? 4 : 9, isWide() ? 1 : 0, line.text);
}

void InformationPage::paint(mGraphics& g) const
{
	GridPanel::paint(g);
	// The two column titles belong above columns side by side; in the single list there is no
	// place kept for them.
	if (!isWide())
		return;
	const Card card = sheet();
	card.left(g, mFont::tahoma_7b_yellow, leftColumn(), 39, sheet_.leftTitle);
	card.left(g, mFont::tahoma_7b_yellow, rightColumn(), 39, sheet_.rightTitle);
}

} // namespace vestarn
