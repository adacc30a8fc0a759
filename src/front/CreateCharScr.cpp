/*
 * Lets the player put together a new character and sends it to the server. Keys, taps and the name
 * field all end in select(), which moves the row, or choose(), which sets the look and both
 * captions. updateKey() polls them in each step and clears the keys at its end. The name and the
 * choices are static, so they belong to the class and not to one screen object. create() sends
 * them behind a wait box, and takeMade() later compares the typed name with the list of
 * characters.
 */
#include "front/CreateCharScr.h"

#include <algorithm>
#include <utility>

#include "chars/CharInfo.h"
#include "core/Guard.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/FrontLook.h"
#include "front/SelectCharScr.h"
#include "front/SelectServerScr.h"
#include "front/TField.h"
#include "gamescreen/World.h"
#include "host/Device.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/Input.h"
#include "shell/Paint.h"
#include "shell/ServerLine.h"
#include "shell/SmallImage.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

constexpr int genders = 2, hairStyles = 4;

/** The head part of each style, women first. */
constexpr int hairID[genders][hairStyles] = {{11, 26, 27, 28}, {2, 23, 24, 25}};

constexpr int popupW = 170, popupH = 190;
// Distances from the top of the box, indexed by Row: name, gender, hair.
constexpr int rowTop[] = {62, 100, 140};

} // namespace

Ref<CreateCharScr> CreateCharScr::gI()
{
	if (!instance)
		instance = make<CreateCharScr>();
	return instance;
}

void CreateCharScr::created()
{
	tAddName = make<TField>();
	tAddName->name = tAddName->title_Null = mResources::CHARNAME;
	tAddName->width = 100;
	tAddName->height = 26;

	// A tap selects the row first, so that the arrow keys go on from the button just touched. The
	// handlers read the static choices and need the screen only for its methods.
	cmdGender_ = make<Command>("", this, [](CreateCharScr& me) {
		me.select(genderRow);
		me.choose(indexGender - 1, indexHair);
	});
	cmdHair_ = make<Command>("", this, [](CreateCharScr& me) {
		me.select(hairRow);
		me.choose(indexGender, indexHair + 1);
	});
	// Must follow the field and both commands, which it places without testing them.
	layOut();
}

void CreateCharScr::layOut()
{
	popupX_ = (GameCanvas::w - popupW) / 2;
	// The 30 taken off before halving lifts the box 15 above the middle: on a height of 320 it
	// begins at 50 and leaves 80 below.
	popupY_ = (GameCanvas::h - popupH - 30) / 2;
	tAddName->x = popupX_ + (popupW - tAddName->width) / 2;
	tAddName->y = popupY_ + rowTop[nameRow];
	const int buttonX = popupX_ + (popupW - mScreen::cmdW) / 2;
	cmdGender_->setpos(buttonX, popupY_ + rowTop[genderRow]);
	cmdHair_->setpos(buttonX, popupY_ + rowTop[hairRow]);
}

SoftKeys CreateCharScr::softKeys()
{
	return {.left = make<Command>(mResources::BACK, this, &CreateCharScr::goBack),
			.center = make<Command>(mResources::NEWCHAR, this, &CreateCharScr::create),
			.right = selected == nameRow ? tAddName->cmdClear : nullptr,
			.row = SoftKeys::inMiddle};
}

void CreateCharScr::switchToMe()
{
	takeMade();
	// The tick serves as a changing start for the look: tick 7 gives gender 1 and hair 3.
	choose(GameCanvas::gameTick, GameCanvas::gameTick);
	FrontLook::openBackground();
	mScreen::switchToMe();
	select(nameRow);
}

void CreateCharScr::takeMade()
{
	const auto& names = SelectCharScr::name;
	// A name found in the list means the character exists, so the field is emptied. Any other name
	// is left for another try.
	const auto made = std::ranges::find(names, MaybeText(tAddName->getText()));
	if (made == names.end())
		return;
	tAddName->setText("");
	if (host::isPC())
		SelectCharScr::gI()->indexSelect = static_cast<int>(std::distance(names.begin(), made));
}

void CreateCharScr::select(int row)
{
	selected = row;
	tAddName->setFocus(row == nameRow);
}

void CreateCharScr::choose(int gender, int hair)
{
	// Adding the count first keeps a step below zero in range: gender -1 becomes 1, hair -1
	// becomes 3 and hair 4 becomes 0. The sum must not be negative, since the results index the
	// tables.
	indexGender = (gender + genders) % genders;
	indexHair = (hair + hairStyles) % hairStyles;
	cmdGender_->caption = mResources::MENUGENDER[indexGender];
	cmdHair_->caption = mResources::HAIR_STYLE[indexGender][indexHair];
}

void CreateCharScr::keyPress(int keyCode)
{
	// Remembered until the next updateKey(), which takes it and resets it.
	isEscape_ |= keyCode == GameCanvas::escape;
	if (selected == nameRow)
		tAddName->keyPressed(keyCode);
}

void CreateCharScr::update() { FrontLook::drift(); }

void CreateCharScr::updateKey()
{
	if (std::exchange(isEscape_, false)) { // which also presses the right soft key
		GameCanvas::clearKeyPressed();
		return goBack();
	}
	// Moving up from the name row gives (0 - 1 + 3) % 3 = 2, the hair row.
	if (const int move = GameCanvas::downwards())
		select((selected + move + rows) % rows);
	// On the name row both additions are 0, so a sideways key leaves the look as it is.
	if (const int move = GameCanvas::sideways())
		choose(indexGender + (selected == genderRow ? move : 0),
			   indexHair + (selected == hairRow ? move : 0));

	tAddName->update();
	// The field's update can change its focus. If it gained focus, the name row becomes the
	// selected one; if it lost focus while that row is selected, select() gives it back.
	if (tAddName->isFocused() != (selected == nameRow))
		select(tAddName->isFocused() ? nameRow : selected);
	cmdHair_->updatePointer();
	cmdGender_->updatePointer();
	mScreen::updateKey();
	GameCanvas::clearKeyHold();
	GameCanvas::clearKeyPressed();
}

/**
 * No key of the box ends the wait: whoever presses Enter twice would create a second character. After a
 * silence nobody knows whether there is one, until the next login.
 */
void CreateCharScr::create()
{
	GameCanvas::startWaitDlgWithoutCancel();
	ServerLine::awaitAnswer(ServerLine::giveUp);
	// The server gets the head part, not the number of the style: a man with style 2 is sent as
	// 24.
	Service::gI().createChar(tAddName->getText(), indexGender, hairID[indexGender][indexHair]);
}

void CreateCharScr::goBack()
{
	if (SelectCharScr::gI()->isNullChar)
		return GameCanvas::selectsvScr->switchToMe();
	SelectCharScr::gI()->switchToMe();
}

void CreateCharScr::paint(mGraphics& g)
{
	FrontLook::paintBackground(g);
	GameCanvas::paintz->paintFrame(popupX_, popupY_, popupW, popupH, g);
	guard("new character", [&] { paintFigure(g); });
	paintRowMarkers(g);

	cmdGender_->paint(g);
	cmdHair_->paint(g);
	tAddName->paint(g);
	mScreen::paint(g);
}

void CreateCharScr::paintFigure(mGraphics& g) const
{
	const DefaultParts clothes = defaultParts(indexGender);
	const int x = popupX_ + popupW / 2, feet = popupY_ + 50;
	// All three parts share one anchor and are painted from the legs up, the head last. Hair
	// changes only the head; the clothes depend on the gender alone.
	paintPart(g, GameScr::entry(GameScr::parts, clothes.legs), BodyPart::legs, 0, x, feet);
	paintPart(g, GameScr::entry(GameScr::parts, clothes.body), BodyPart::body, 0, x, feet);
	paintPart(g, GameScr::entry(GameScr::parts, hairID[indexGender][indexHair]), BodyPart::head, 0, x, feet);
}

/** Two arrows that beat inwards. */
void CreateCharScr::paintRowMarkers(mGraphics& g) const
{
	constexpr int arrow = 989;
	// Of every seven ticks four rest at 0 and three shift both arrows by 1 towards the middle.
	const int beat = GameCanvas::gameTick % 7 > 3 ? 1 : 0;
	const int y = popupY_ + rowTop[selected] + 12;
	SmallImage::drawSmallImage(g, arrow, popupX_ + 12 + beat, y, mGraphics::TRANS_MIRROR, mGraphics::CENTRED);
	SmallImage::drawSmallImage(g, arrow, popupX_ + popupW - 12 - beat, y, mGraphics::TRANS_NONE,
							   mGraphics::CENTRED);
}

} // namespace vestarn
