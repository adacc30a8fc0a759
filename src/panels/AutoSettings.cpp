#include "panels/AutoSettings.h"

#include <algorithm>
#include <iterator>

#include "chars/OwnChar.h"
#include "core/Numbers.h"
#include "core/Text.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "front/Questions.h"
#include "gamescreen/Info.h"
#include "host/Device.h"
#include "panels/PanelState.h"
#include "shell/Canvas.h"
#include "shell/Input.h"
#include "shell/Paint.h"
#include "shell/Sound.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

constexpr int rowHeight = 30;
constexpr int leastPercent = 10, mostPercent = 90;
constexpr int foodLevels[] = {1, 10, 20, 30, 40, 50, 60, 70};

enum Group { healing, strengthening, pickingUp };

/** In the order of their captions. */
const struct Setting {
	bool& isOn;
	Group group;
	int* percent = nullptr;
} settings[] = {
	{OwnChar::isAHP, healing, &OwnChar::aHpValue},
	{OwnChar::isAMP, healing, &OwnChar::aMpValue},
	{OwnChar::isAFood, healing},
	{OwnChar::isABuff, strengthening},
	{OwnChar::isAPickYen, pickingUp},
	{OwnChar::isAPickYHM, pickingUp},
	{OwnChar::isAPickYHMS, pickingUp},
	{OwnChar::isANoPick, pickingUp},
};
constexpr int rows = std::size(settings);

bool isFood(const Setting& setting) { return &setting.isOn == &OwnChar::isAFood; }

std::string valueOf(const Setting& setting)
{
	return setting.percent ? text(*setting.percent, "%") : isFood(setting) ? text(OwnChar::aFoodValue) : "";
}

/** What is picked up is one choice; the bag of a locked account is left alone. */
void turn(const Setting& setting)
{
	constexpr int locked = 1;
	if (setting.group == healing && !setting.isOn && GameScr::typeActive == locked)
		return InfoMe::addInfo(mResources::AOPENACC, 20, mFont::tahoma_7_yellow);
	const bool isNowOn = !setting.isOn;
	if (setting.group == pickingUp)
		for (const Setting& other : settings)
			if (other.group == pickingUp)
				other.isOn = false;
	setting.isOn = isNowOn;
}

void chooseFood()
{
	MyVector<Ref<Command>> entries;
	for (int i = 0; i < std::ssize(foodLevels); i++)
		entries.addElement(
			make<Command>(mResources::ALEVEL[i], [level = foodLevels[i]] { OwnChar::aFoodValue = level; }));
	GameCanvas::menu->startWithoutCloseButton(entries, 0);
}

void askForPercent(int& percent)
{
	const auto take = [&percent](const std::string& typed) {
		const int number = numberIn(typed).value_or(0);
		if (number < leastPercent || number > mostPercent)
			GameCanvas::startOKDlg(mResources::INVALID_NUM);
		else
			percent = number;
	};
	Questions::ask(mResources::AHP_TEXT, {.kind = TField::INPUT_TYPE_NUMERIC, .limit = 2}, take,
				   mResources::OK);
}

void step(const Setting& setting, int by)
{
	if (setting.percent) {
		*setting.percent = std::clamp(*setting.percent + 10 * by, leastPercent, mostPercent);
	} else if (isFood(setting)) {
		const auto level = std::ranges::lower_bound(foodLevels, OwnChar::aFoodValue) - std::begin(foodLevels);
		OwnChar::aFoodValue =
			foodLevels[std::clamp<std::ptrdiff_t>(level + by, 0, std::ssize(foodLevels) - 1)];
	}
}

Card valueBox(const Card& row) { return row.part(row.w - 36, 2, 32, 20); }

void paintCheckBox(mGraphics& g, const Card& row, const Setting& setting, const std::string& caption)
{
	constexpr int size = 12;
	const int x = row.x + 4, y = row.y + 6;
	g.setColor(0xFFFFFF);
	g.fillRect(x, y, size, size);
	if (setting.isOn) {
		g.setColor(0x93410A);
		g.drawLine(x + 2, y + 2, x + 9, y + 9);
		g.drawLine(x + 2, y + 9, x + 9, y + 2);
	}
	const auto& font = setting.isOn ? mFont::tahoma_7_white : mFont::tahoma_7_silver;
	const std::string value = valueOf(setting);
	const auto lines = font->splitFontArray(caption, row.w - 26 - (value.empty() ? 0 : 38));
	for (int i = 0; i < lines.length(); i++)
		row.left(g, font, 22, 6 + i * 11 - (lines.length() - 1) * 5, lines[i]);
	if (value.empty())
		return;
	const Card box = valueBox(row);
	box.paint(g, Paint::COLORLIGHT, setting.isOn ? 0xFFFFFF : 0);
	box.centre(g, font, 5, value);
}

} // namespace

Card AutoSettingsPanel::place() const { return Panels::popup(175, 200 - (host::isPC() ? 0 : 28)); }
Array<std::string> AutoSettingsPanel::titles() const { return {mResources::ACTIONS[7]}; }

Card AutoSettingsPanel::list() const
{
	const Card frame = place();
	return frame.part(7, 32, frame.w - 14, frame.h - 55);
}

Card AutoSettingsPanel::rowAt(int row) const
{
	const Card box = list();
	return {box.x, box.y + 4 + row * rowHeight - scroll_.cmy, box.w, rowHeight};
}

void AutoSettingsPanel::update()
{
	const Card box = list();
	scroll_.setStyle(rows, rowHeight, box.x, box.y + 4, box.w, box.h - 6, true, 1);
	scroll_.updatecm();
}

void AutoSettingsPanel::updateKeys()
{
	if (const ScrollResult tap = scroll_.updateKey();
		tap.isFinish && tap.selected >= 0 && tap.selected < rows)
		touch(tap.selected);
	if (const int down = GameCanvas::downwards(); down != 0) {
		selected_ = (selected_ + down + rows) % rows;
		scroll_.moveTo(selected_ * rowHeight);
	}
	if (const int side = GameCanvas::sideways(); side != 0)
		step(settings[selected_], side);
}

/** The value of a row that is on can be changed; all the rest of a row is its switch. */
void AutoSettingsPanel::touch(int row)
{
	selected_ = row;
	Sound::click();
	const Setting& setting = settings[row];
	const bool isOnValue = GameCanvas::px >= valueBox(rowAt(row)).x && !valueOf(setting).empty();
	if (!isOnValue)
		turn(setting);
	else if (setting.isOn && setting.percent)
		askForPercent(*setting.percent);
	else if (setting.isOn)
		chooseFood();
}

void AutoSettingsPanel::paint(mGraphics& g) const
{
	PagePanel::paint(g);
	const Card box = list();
	box.paint(g, Paint::COLORDARK, 0xFFFFFF);
	place().centre(g, mFont::tahoma_7_green, place().h - 17, mResources::AUTO_TIP2);
	g.setClip(box.x + 1, box.y + 1, box.w - 1, box.h - 1);
	for (int i = 0; i < rows; i++) {
		if (i == selected_) {
			g.setColor(Paint::COLORBACKGROUND);
			g.fillRect(rowAt(i).x + 1, rowAt(i).y, rowAt(i).w - 1, rowHeight - 4);
		}
		paintCheckBox(g, rowAt(i), settings[i], mResources::AUTO_TEXT[i]);
	}
}

} // namespace vestarn
