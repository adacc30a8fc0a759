/*
 * Shows a scrolling form of labelled text fields with a note below, and sends the answers to the
 * server. One table supplies labels, samples and the number of fields, and its order is also the
 * order of sending. Labels and fields have fixed places in list coordinates; the scroll moves the
 * drawing, and each field is clipped to the part of the list in view. Sending returns the player
 * to the game at once, without waiting for a reply.
 */
#include "front/RegisterScr.h"

#include <algorithm>

#include "data/mResources.h"
#include "front/Command.h"
#include "front/FrontLook.h"
#include "front/TField.h"
#include "gamescreen/Screen.h"
#include "host/Device.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/InFront.h"
#include "shell/Input.h"
#include "shell/Paint.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

constexpr int rowHeight = 50;
// Field i starts at 50 + 50 * i and its label 13 above it. The note takes the label place of row
// 7, at 387.
constexpr int firstField = 50, firstLabel = 37; // from the top of the canvas
constexpr int boxHeight = 27;
constexpr int listTop = 25; // below the frame's upper edge

/** In the order in which the server takes them. */
constexpr struct {
	// A row's index is its field's index in doRegister, so reordering rows changes which answer is
	// sent as what.
	const char* label;
	const char* sample; // an answer as it should look
} questions[] = {
	{"Họ và tên", "Nguyễn Văn A"},
	{"Ngày, tháng, năm sinh", "01-01-2000"},
	{"Địa chỉ thường trú", "1 Lê Lợi, Quận 1"},
	{"CMND", "012345678"},
	{"Ngày cấp", "01-01-2011"},
	{"Nơi cấp", "TP.Hồ Chí Minh"},
	{"Số điện thoại, địa chỉ thư điện tử (nếu có).", "ten@example.org"},
};
constexpr int fieldCount = std::size(questions);
constexpr int rowCount = fieldCount + 1; // the note behind them
constexpr const char* note = "* Dưới 18 tuổi chỉ có thể chơi 180p 1 ngày";

} // namespace

// The other methods index the fields made here, so this must have run before any of them.
void RegisterScr::created()
{
	fields = Array<Ref<TField>>(fieldCount);
	for (int i = 0; i < fieldCount; i++) {
		fields[i] = make<TField>(GameCanvas::halfW - 80, firstField + rowHeight * i, 160, ITEM_HEIGHT + 2);
		fields[i]->name = questions[i].label;
		fields[i]->title_Null = questions[i].sample;
	}
	layOut();
	setFocus(0);
}

void RegisterScr::forget()
{
	GameCanvas::isKiemduyet_info = false;
	// A new screen takes the place of the old one, and the typed answers go with it.
	GameCanvas::regScr = make<RegisterScr>();
}

SoftKeys RegisterScr::softKeys()
{
	return {.left = make<Command>(mResources::REGISTER, this, &RegisterScr::doRegister)};
}

void RegisterScr::layOut()
{
	xPanel_ = GameCanvas::halfW - 100;
	hPanel_ = GameCanvas::h - 40;
	// On a canvas 240 high the frame is 200 high and the list shows 175, from 35 down. Its eight
	// rows take 400, so it scrolls by up to 225.
	scroll.setStyle(rowCount, rowHeight, xPanel_, yPanel_ + listTop, wPanel_, hPanel_ - listTop, true, 1);
}

void RegisterScr::switchToMe()
{
	mScreen::switchToMe();
	// clear() also zeroes the list's size and limit, so layOut() has to follow it.
	scroll.clear();
	layOut();
	setFocus(focus);
}

void RegisterScr::unLoad() { host::closeScreenKeyboard(); }

void RegisterScr::setFocus(int field)
{
	focus = field;
	for (int i = 0; i < fieldCount; i++)
		fields[i]->setFocus(i == field);
}

void RegisterScr::keyPress(int keyCode)
{
	mScreen::keyPress(keyCode);
	for (const auto& field : fields)
		if (field->isFocused())
			field->keyPressed(keyCode);
}

void RegisterScr::update()
{
	FrontLook::drift();
	// Fields and list react only while nothing lies in front of the screen, but the glide below
	// goes on regardless. A field may take the focus itself when touched, so `focus` is read back
	// from the fields.
	if (InFront::isFree(InFront::screen)) {
		for (int i = 0; i < fieldCount; i++) {
			fields[i]->update();
			if (fields[i]->isFocused())
				focus = i;
		}
		scroll.updateKey();
	}
	scroll.updatecm();
}

void RegisterScr::updateKey()
{
	if (const int field = FrontLook::nextField(focus, fieldCount); field != focus) {
		setFocus(field);
		// Centres the new row: field 4 at 200, in a view of 175, aims at 200 - 62 = 138.
		scroll.moveTo(focus * rowHeight);
	}
	mScreen::updateKey();
	GameCanvas::clearKeyPressed();
}

void RegisterScr::paint(mGraphics& g)
{
	FrontLook::paintBackground(g);
	GameCanvas::paintz->paintFrame(xPanel_, yPanel_, wPanel_, hPanel_, g);
	mFont::tahoma_7b_white->drawString(g, mResources::REGISTER, GameCanvas::halfW, yPanel_ + 10,
									   mFont::CENTER);

	// Frame and title are drawn before this, because from here on the drawing moves with the list.
	scroll.setClip(g);
	int y = firstLabel;
	for (const auto& question : questions) {
		mFont::tahoma_7_yellow->drawString(g, question.label, GameCanvas::halfW, y, mFont::CENTER);
		y += rowHeight;
	}
	mFont::tahoma_7_red->drawString(g, note, GameCanvas::halfW, y, mFont::CENTER);
	for (const auto& field : fields)
		paintField(g, *field);
	mScreen::paint(g);
}

/** Long answers stay in their field, and fields in the list. */
void RegisterScr::paintField(mGraphics& g, TField& field) const
{
	// Cuts the box to the view. Scrolled by 100, a view from 35 with height 175 spans 135 to 310:
	// the field at 300 keeps 10 of its 27, and the one at 100 is skipped.
	const int top = std::max(field.y, scroll.yPos + scroll.cmy);
	const int bottom = std::min(field.y + boxHeight, scroll.yPos + scroll.height + scroll.cmy);
	if (top >= bottom)
		return;
	g.setClip(field.x, top, field.width, bottom - top);
	// Leaves the clip alone, so the cut made above holds.
	field.paint_NonSetClip(g);
}

void RegisterScr::doRegister()
{
	Service::gI().info_Kiemduyet(fields[0]->getText(), fields[1]->getText(), fields[2]->getText(),
								 fields[3]->getText(), fields[4]->getText(), fields[5]->getText(),
								 fields[6]->getText());
	GameCanvas::isKiemduyet_info = false;
	GameScr::gI().switchToMe();
}

} // namespace vestarn
