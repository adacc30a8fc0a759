/*
 * Two dialogs at the bottom of the canvas that ask for one or for two lines of text. Each passes
 * keys and steps to its field with the focus before the Dialog base gets them, and the typed text
 * stays in the fields for the command behind `center` to read. The dialog with two fields needs
 * setTitle() before show(), because the titles decide the margin and the places that show() and
 * paint() work with.
 */
#include "data/mResources.h"
#include "front/Command.h"
#include "front/Dialog.h"
#include "front/FrontLook.h"
#include "front/TField.h"
#include "host/Device.h"
#include "shell/Canvas.h"
#include "shell/Paint.h"
#include "shell/mFont.h"
#include "shell/mScreen.h"

namespace vestarn {

namespace {

// On a canvas of 176 the narrow margin leaves the single field 136 pixels; the wide one would
// leave 76.
int margin() { return GameCanvas::w <= 176 ? 10 : 40; }

void place(TField& field, int x, int y, int w)
{
	field.x = x;
	field.y = y;
	field.width = w;
	field.height = mScreen::ITEM_HEIGHT + 2;
}

} // namespace

InputDlg::InputDlg() : tfInput(make<TField>()), padLeft(margin())
{
	place(*tfInput, padLeft + 10, GameCanvas::h - mScreen::ITEM_HEIGHT - 43,
		  GameCanvas::w - 2 * padLeft - 20);
	right = tfInput->cmdClear;
}

void InputDlg::show(const std::string& info, const Ref<Command>& ok, int type)
{
	// The dialog is used again and again, so the text of the last time has to go.
	tfInput->setText("");
	tfInput->setInputType(type);
	// Wrapped to the width that the constructor has given the field.
	this->info = mFont::tahoma_8b->splitFontArray(info, tfInput->width);
	left = make<Command>(mResources::CLOSE, GameCanvas::endDlg);
	center = ok;
	show();
}

void InputDlg::comesForward()
{
	Dialog::comesForward();
	tfInput->setFocus(true);
}

void InputDlg::keyPress(int keyCode)
{
	tfInput->keyPressed(keyCode);
	Dialog::keyPress(keyCode);
}

void InputDlg::update()
{
	tfInput->update();
	tfInput->setFocus(true); // there is nothing else to type into
	Dialog::update();
}

void InputDlg::paint(mGraphics& g)
{
	constexpr int linesAboveField = 2;
	// The frame grows upwards: five lines of info move its top up by three line heights and add
	// them to its height, so the lower edge stays where it is.
	const int more = std::max(0, info.length() - linesAboveField) * mFont::tahoma_8b->getHeight();
	GameCanvas::paintz->paintInputDlg(g, padLeft, GameCanvas::h - mScreen::cmdH - 77 - more,
									  GameCanvas::w - 2 * padLeft, 69 + more, info);
	tfInput->paint(g);
	Dialog::paint(g);
}

Input2Dlg::Input2Dlg() : tfInput(make<TField>()), tfInput2(make<TField>()) {}

void Input2Dlg::setTitle(const std::string& title, const std::string& title2)
{
	// The wider title counts for both rows, so the fields begin at the same x.
	titleLength = std::max(mFont::tahoma_8b->getWidth(title), mFont::tahoma_8b->getWidth(title2));
	padLeft = margin();
	focus = 0;
	const int x = titleLength + padLeft + 10;
	// With a canvas of 320, titles of 60 and a margin of 40, the field runs from 110 to 270 and
	// ends 10 pixels inside the frame.
	const int w = GameCanvas::w - titleLength - 2 * padLeft - 20;
	place(*tfInput, x, GameCanvas::h - 2 * mScreen::ITEM_HEIGHT - 50, w);
	tfInput->title = title;
	place(*tfInput2, x, GameCanvas::h - mScreen::ITEM_HEIGHT - 43, w);
	tfInput2->title = title2;
	right = tfInput->cmdClear;
}

void Input2Dlg::show(const std::string& info, const Ref<Command>& left, const Ref<Command>& ok, int type1,
					 int type2)
{
	tfInput->setText("");
	tfInput->setInputType(type1);
	tfInput2->setText("");
	tfInput2->setInputType(type2);
	this->info = mFont::tahoma_8b->splitFontArray(info, GameCanvas::w - 3 * padLeft);
	line = this->info.length();
	this->left = left;
	center = ok;
	show();
}

void Input2Dlg::comesForward()
{
	Dialog::comesForward();
	tfInput->setFocus(true);
}

void Input2Dlg::keyPress(int keyCode)
{
	(focus == 1 ? tfInput2 : tfInput)->keyPressed(keyCode);
	Dialog::keyPress(keyCode);
}

void Input2Dlg::update()
{
	focus = FrontLook::nextField(focus, 2);
	// Clicks are looked at after the keys, so a clicked field wins over a Tab in the same step.
	if (tfInput->card().isClicked())
		focus = 0;
	if (tfInput2->card().isClicked())
		focus = 1;

	const auto& typing = focus == 1 ? tfInput2 : tfInput;
	(focus == 1 ? tfInput : tfInput2)->setFocus(false);
	typing->setFocus(true);
	// The right soft key clears a field, so on a PC it has to follow the focus.
	if (host::isPC())
		right = typing->cmdClear;
	typing->update();
	Dialog::update();
}

void Input2Dlg::paint(mGraphics& g)
{
	GameCanvas::paintz->paintInputDlg(g, padLeft, GameCanvas::h - line * 13 - mScreen::cmdH - 85,
									  GameCanvas::w - 2 * padLeft, line * 13 + 80, info);
	for (const auto& field : {tfInput, tfInput2}) {
		mFont::tahoma_8b->drawString(g, field->title + ": ", field->x - titleLength - 5, field->y + 5,
									 mFont::LEFT);
		field->paint(g);
		// The next title is placed in canvas coordinates and must not inherit a translation from
		// this field.
		GameCanvas::resetTrans(g);
	}
	Dialog::paint(g);
}

} // namespace vestarn
