/*
 * Lays out, steers and paints the clan panel's text pages and its guardian beasts. Clan data
 * becomes coloured lines for text_, while the beasts are read from GameScr::clan_thanthu whenever
 * they are needed. The selected row is shared with the cell pages; here it stands for the title,
 * the marks, the text or the beasts. Touch tests and painting take their places from the same
 * functions, so a change of layout moves both. paintMarks() reads the clan without testing for it,
 * so its caller must make sure that there is one.
 */
#include <algorithm>

#include "chars/OwnChar.h"
#include "core/Text.h"
#include "data/mResources.h"
#include "net/Service.h"
#include "panels/ClanPanel.h"
#include "panels/ColouredText.h"
#include "panels/PanelLists.h"
#include "shell/Canvas.h"
#include "shell/Input.h"
#include "shell/MarroUtil.h"
#include "shell/Paint.h"
#include "shell/Res.h"
#include "shell/SmallImage.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

/** The pages of the clan panel that have no cells. */
namespace vestarn {

namespace {

constexpr int marks = 5, markSize = 28;
constexpr int beastSize = 18, beastPitch = 23;

void paintIconAt(mGraphics& g, int id, int x, int y)
{
	SmallImage::drawSmallImage(g, id, x, y, mGraphics::TRANS_NONE, mGraphics::CENTRED);
}

// Only three codes count here: "c0" is white, "c1" yellow and "c2" green. A line beginning with
// "c3" keeps these characters as plain words. The font carries over from one line to the next
// until another code appears.
MyVector<TextBox::Line> coloured(const std::string& words, const Ref<mFont>& first)
{
	constexpr const Ref<mFont>* fonts[] = {&mFont::tahoma_7_white, &mFont::tahoma_7_yellow,
										   &mFont::tahoma_7_green};
	return colouredLines(Res::split(words, "\n"), fonts, first);
}

MyVector<TextBox::Line> linesAbout(const Clan& clan)
{
	// The room for members grows with the level: a clan of level 3 has 3 * 5 + 45 = 60 places.
	constexpr int leastMembers = 45, membersOfLevel = 5;
	const auto& labels = mResources::CLANINFO;
	const auto coins = [&](int label, int amount) {
		return text(labels[label], MarroUtil::numberToString(amount), " ", mResources::XU);
	};
	const auto times = [&](int label, int left) { return text(labels[label], left, " ", mResources::COUNT); };

	MyVector<TextBox::Line> lines{{mFont::tahoma_7b_yellow, labels[0] + clan.name},
								  {mFont::tahoma_7_blue1, labels[1] + clan.main_name}};
	for (const auto& line : {text(labels[2], clan.total, "/", clan.level * membersOfLevel + leastMembers),
							 text(labels[3], clan.level), text(labels[4], clan.exp, "/", clan.expNext),
							 coins(5, clan.coin), coins(8, clan.freeCoin), coins(9, clan.coinUp),
							 times(10, clan.openDun), times(12, clan.use_card), labels[6] + clan.reg_date})
		lines.addElement({mFont::tahoma_7_white, line});
	for (const auto& line : coloured(clan.alert, mFont::tahoma_7_yellow))
		lines.addElement(line);
	return lines;
}

std::string hatchTime(const Clan_ThanThu& beast)
{
	return Res::getTimeCountDown(beast.timeStartThanThu, beast.time_aptrung);
}

void paintStars(mGraphics& g, const Card& frame, int stars)
{
	constexpr int star = 628;
	// Stars stand 12 apart and start 6 further left for each one, so the middle of the row stays
	// at 89 from the frame's left. One star lies at 89, three at 77, 89 and 101.
	for (int i = 0; i < stars; i++)
		paintIconAt(g, star, frame.x + 95 - 6 * stars + 12 * i, frame.y + 50);
}

void paintExperience(mGraphics& g, const Card& bar, const Clan_ThanThu& beast)
{
	bar.paint(g, 0x263E06, 0xCF9F38);
	g.setColor(0x05AD0D);
	// Without a maximum there is nothing to divide by, and the bar stays empty. The clamp keeps
	// the filling inside the bar, and 64 bits keep the product from overflowing. In a bar 101
	// wide, 50 of 200 fills 50 * 100 / 200 = 25.
	if (beast.maxExp > 0)
		g.fillRect(bar.x + 1, bar.y + 1,
				   static_cast<int>(std::clamp<std::int64_t>(beast.curExp, 0, beast.maxExp) * (bar.w - 1) /
									beast.maxExp),
				   bar.h - 1);
	bar.centre(g, mFont::tahoma_7_white, -2, text(beast.curExp, "/", beast.maxExp));
}

} // namespace

// --- The text, with the marks of the storage above it on the first page ---

Card ClanPanel::marksPlace() const { return place().part(18, 32, marks * markSize, markSize); }

Card ClanPanel::textPlace() const
{
	const Card frame = place();
	// The marks end at 32 + 28 = 60, so on their page the text starts below that. The height
	// shrinks by the same amount and the lower edge stays where it is.
	const int top = page == info ? 62 : 34;
	return frame.part(7, top, frame.w - 14, frame.h - top - 8);
}

MyVector<TextBox::Line> ClanPanel::lines() const
{
	if (!OwnChar::clan || (page != info && page != statistics))
		return {};
	return page == info ? linesAbout(*OwnChar::clan) : coloured(OwnChar::clan->log, mFont::tahoma_7_white);
}

/** Up and down lead from the title to the marks and into the text, which they move. */
void ClanPanel::updateTextKeys()
{
	if (!OwnChar::clan)
		return;
	if (page == info && marksPlace().isClicked()) {
		GameCanvas::useUpClick();
		select(marksRow);
	}
	if (textPlace().isClicked())
		select(textRow());
	text_.updateKeys();
	const int down = GameCanvas::downwards();
	// The text takes upward steps only until it is at its top; the next one leaves it for the row
	// above. Downward steps stay with the text once it is selected.
	if (selected == textRow() && (down > 0 || !text_.isAtTop()))
		text_.moveBy(down);
	else if (down != 0)
		select(std::clamp(selected + down, titleRow, textRow()));
}

/** The first one that is still locked is the next to open. */
void ClanPanel::paintMarks(mGraphics& g) const
{
	constexpr int firstMark = 1692, locked = 1697;
	const Card strip = marksPlace();
	for (int i = 0; i < marks; i++) {
		const Card mark{strip.x + i * markSize, strip.y, markSize - 2, markSize - 2};
		// itemLevel counts the open marks and is thereby also the index of the next one. At level
		// 2 the marks 0 and 1 show icons 1692 and 1693, the other three are locked, and mark 2
		// gets the white edge. At level 5 no mark gets it.
		const bool isSelected = selected == marksRow && i == OwnChar::clan->itemLevel;
		mark.paint(g, 0x001919, isSelected ? 0xFFFFFF : 0xBB6611);
		paintIconAt(g, i < OwnChar::clan->itemLevel ? firstMark + i : locked, mark.x + mark.w / 2,
					mark.y + mark.h / 2);
	}
}

void ClanPanel::paintText(mGraphics& g) const
{
	textPlace().paint(g, Paint::COLORDARK, selected == textRow() ? 0xFFFFFF : 0x9C6531);
	text_.paint(g);
}

// --- The guardian beasts ---

Ref<Clan_ThanThu> ClanPanel::guardian() const
{
	// The list may have become shorter than the remembered index, so the last beast stands in.
	// With an empty list the index is -1, and both callers test the result for null.
	const auto& beasts = GameScr::clan_thanthu;
	return beasts.elementAt(std::min(guardian_, beasts.size() - 1));
}

Card ClanPanel::stripPlace() const
{
	const Card frame = place();
	const int count = GameScr::clan_thanthu.size();
	// The middle of the strip falls on the middle of the screen. With three beasts it starts 23 +
	// 9 = 32 to the left, and the second cell is centred on halfW.
	const int x = GameCanvas::halfW - (count - 1) * beastPitch / 2 - beastSize / 2;
	return {x, frame.y + frame.h - 14 - beastSize / 2, count * beastPitch, beastSize};
}

void ClanPanel::updateGuardianKeys()
{
	const int last = GameScr::clan_thanthu.size() - 1;
	if (last < 0)
		return;
	if (const Card strip = stripPlace(); strip.isTouched()) {
		// The gap to the right of a cell belongs to that cell: a touch 50 from the strip's left
		// gives 50 / 23 = 2. The limit keeps the index within the list.
		guardian_ = std::min((GameCanvas::px - strip.x) / beastPitch, last);
		select(0);
	}
	if (const int down = GameCanvas::downwards())
		select(down > 0 ? 0 : titleRow);
	if (selected != titleRow)
		guardian_ = std::clamp(guardian_ + GameCanvas::sideways(), 0, last);
}

/** An egg whose time is over has become something that only the server knows. */
void ClanPanel::awaitHatching()
{
	constexpr int patience = 100;
	const Ref<Clan_ThanThu> beast = guardian();
	// The order matters: the counter is reached, and lowered, only while the shown beast is an egg
	// with no time left. It starts at 0, so the first such step asks at once; after that, every
	// hundredth does.
	if (!beast || beast->time_aptrung < 0 || !hatchTime(*beast).empty() || --hatchTicks_ > 0)
		return;
	hatchTicks_ = patience;
	Service::gI().requestClanItem();
}

void ClanPanel::paintGuardians(mGraphics& g) const
{
	const Card frame = place(), box = frame.part(25, 60, frame.w - 50, 70);
	const Card bar{GameCanvas::halfW - (frame.w - 49) / 2, frame.y + 120, frame.w - 49, 10};
	box.paint(g, 0x001919, 0xCF9F38);
	const Ref<Clan_ThanThu> beast = guardian();
	if (!beast)
		return;
	frame.centre(g, mFont::tahoma_7b_white, 32, beast->name);
	{
		const mGraphics::Kept kept(g);
		g.setClip(box.x, box.y, box.w, box.h);
		paintIconAt(g, beast->idThanThu, box.x + box.w / 2, box.y + box.h / 2 - 10);
	}
	// A time of 0 or more marks an egg, which has only its countdown to show. Stars, experience
	// and the lines of vecInfo belong to a hatched beast.
	if (beast->time_aptrung >= 0) {
		if (const std::string left = hatchTime(*beast); !left.empty())
			bar.centre(g, mFont::tahoma_7_yellow, 15, beast->str_trungno + " " + left);
	} else {
		paintStars(g, frame, beast->stars);
		paintExperience(g, bar, *beast);
		for (int i = 0; i < beast->vecInfo.size(); i++)
			bar.centre(g, mFont::tahoma_7_yellow, 15 + 10 * i, beast->vecInfo.elementAt(i));
	}

	constexpr int emptyCell = 154;
	const Card strip = stripPlace();
	for (int i = 0; i < GameScr::clan_thanthu.size(); i++) {
		const Card cell{strip.x + i * beastPitch, strip.y, beastSize, beastSize};
		const Ref<Clan_ThanThu> each = GameScr::clan_thanthu.elementAt(i);
		cell.paint(g, 0, each == beast ? 0xFFFFFF : 0xBB6611);
		paintIconAt(g, emptyCell, cell.x + beastSize / 2, cell.y + beastSize / 2);
		paintIconAt(g, each->idIconItem, cell.x + beastSize / 2, cell.y + beastSize / 2);
	}
}

} // namespace vestarn
