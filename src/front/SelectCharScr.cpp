/*
 * Lets the player pick one of three character slots, or leads from an empty one to the creation of
 * a character. The slots are static arrays which initSelectChar() replaces with empty ones.
 * Direction keys and the pointer move indexSelect; a tap also starts the countdown in
 * waitToPerform, which update() runs down before it calls doSelect(). A named slot then goes
 * through enterWorldAs(), which sets GameCanvas::isLoading; while that is set doSelect() does
 * nothing, and selectionRefused() clears it.
 */
#include "front/SelectCharScr.h"

#include <algorithm>

#include "autoplay/Code.h"
#include "chars/Char.h"
#include "chars/CharInfo.h"
#include "chars/CharLooks.h"
#include "chars/CharParts.h"
#include "chars/CharPreviews.h"
#include "core/Guard.h"
#include "core/Text.h"
#include "data/PaintRecords.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/CreateCharScr.h"
#include "front/FrontLook.h"
#include "front/LoginScr.h"
#include "gamescreen/World.h"
#include "host/Device.h"
#include "net/Service.h"
#include "net/Session.h"
#include "shell/Canvas.h"
#include "shell/InFront.h"
#include "shell/Input.h"
#include "shell/Paint.h"
#include "shell/ServerLine.h"
#include "shell/SmallImage.h"
#include "shell/Sound.h"
#include "shell/mFont.h"

namespace vestarn {

namespace {

constexpr int stepsBeforeChoice = 5; // the player sees what was tapped

bool hasCharacter(int slot) { return SelectCharScr::name[slot].has_value(); }

} // namespace

Ref<SelectCharScr> SelectCharScr::gI()
{
	if (!instance)
		instance = make<SelectCharScr>();
	return instance;
}

void SelectCharScr::created() { layOut(); }

SoftKeys SelectCharScr::softKeys()
{
	SoftKeys keys{.right = make<Command>(mResources::EXIT, this, &SelectCharScr::leave),
				  .row = SoftKeys::inMiddle};
	// Elsewhere no soft key selects: a tap does, through updatePointer() and the countdown in
	// update().
	if (host::isPC()) {
		keys.left = make<Command>(mResources::SELECT, this, &SelectCharScr::doSelect);
		keys.center = make<Command>("", this, &SelectCharScr::doSelect); // the fire key
	}
	return keys;
}

void SelectCharScr::layOut()
{
	// Widths from 160 to 200 keep the sizes set in the header; below 160 only the slot width
	// shrinks.
	if (GameCanvas::w > 200) {
		slotW_ = 74;
		slotH_ = 110;
		slotGap_ = GameCanvas::w < 320 ? 6 : 25;
	} else if (GameCanvas::w < 160) {
		slotW_ = 32;
	}
	// Three slots have two gaps between them, so the third one counted is given back. With w =
	// 320: 320 - 3 * (74 + 25) + 25 = 48, so x_ is 24 and the row of 272 is centred.
	x_ = (GameCanvas::w - SLOTS * (slotW_ + slotGap_) + slotGap_) / 2;
	y_ = GameCanvas::halfH - slotH_ / 2;
}

void SelectCharScr::initSelectChar()
{
	name = Array<std::optional<std::string>>(SLOTS);
	phai = Array<std::string>(SLOTS);
	gender = Array<std::int8_t>(SLOTS);
	for (auto* numbers : {&level, &parthead, &partbody, &partleg, &partWp})
		*numbers = Array<int>(SLOTS);
	previewChars = Array<Ref<Char>>(SLOTS);
	// paintCharacterPreview() dereferences the entry of any slot that has a name, so each slot
	// needs its Char before names are filled in.
	for (auto& each : previewChars)
		each = make<Char>();
	// The select key acts on the highlight, so on the PC there is one from the start.
	indexSelect = host::isPC() ? 0 : -1;
	waitToPerform = 0;
	PaintRecords::readPart();
	SmallImage::init();
}

void SelectCharScr::switchToMe()
{
	Code::suspend();
	LoginScr::isAutoLogin = false;
	FrontLook::openBackground();
	mScreen::switchToMe();
	// Once a character has been seen here, isNullChar stays false, and a later visit with empty
	// slots remains on this screen instead of going on to the creation.
	if (std::ranges::any_of(name, [](const auto& each) { return each.has_value(); }))
		isNullChar = false;
	else if (isNullChar)
		CreateCharScr::gI()->switchToMe();
}

void SelectCharScr::update()
{
	FrontLook::drift();
	// A tap sets 5, so the fifth update makes the choice. At 0 nothing is pending and the count
	// stays there.
	if (waitToPerform > 0 && --waitToPerform == 0)
		doSelect();
}

void SelectCharScr::updateKey()
{
	mScreen::updateKey();
	// With something in front the keys are left uncleared and the highlight stays put.
	if (!InFront::isFree(InFront::screen))
		return;
	// Wraps around: from slot 0 a step back gives (0 - 1 + 3) % 3 = 2. Without a highlight a step
	// forward gives slot 0, but a step back would give (-1 - 1 + 3) % 3 = 1, so that case is set
	// to the last slot.
	if (const int move = GameCanvas::sideways() + GameCanvas::downwards())
		indexSelect = indexSelect < 0 && move < 0 ? SLOTS - 1 : (indexSelect + move + SLOTS) % SLOTS;
	updatePointer();
	GameCanvas::clearKeyHold();
	GameCanvas::clearKeyPressed();
}

Card SelectCharScr::card(int slot) const { return {x_ + slot * (slotW_ + slotGap_), y_, slotW_, slotH_}; }

void SelectCharScr::updatePointer()
{
	int touched = -1;
	for (int slot = 0; slot < SLOTS; slot++)
		if (card(slot).isTouched())
			touched = slot;
	// Releasing outside the slots removes the highlight; without a touch or a release, the one set
	// by keys stays.
	if (touched >= 0 || GameCanvas::isPointerJustRelease)
		indexSelect = touched;
	if (touched >= 0 && GameCanvas::isClicked()) {
		waitToPerform = stepsBeforeChoice;
		Sound::click();
	}
}

void SelectCharScr::leave()
{
	Session_ME::gI().close();
	GameCanvas::resetToLoginScr();
}

void SelectCharScr::doSelect()
{
	// While isLoading is set a choice is already on its way, and a second request must not follow
	// it.
	if (indexSelect < 0 || GameCanvas::isLoading)
		return;
	if (!hasCharacter(indexSelect))
		return CreateCharScr::gI()->switchToMe();
	enterWorldAs(*name[indexSelect]);
}

void SelectCharScr::enterWorldAs(const std::string& character)
{
	Service::gI().selectCharToPlay(character);
	GameCanvas::isLoading = true;
	ServerLine::awaitAnswer(ServerLine::giveUp);
}

void SelectCharScr::selectionRefused()
{
	// The refusal counts only while this screen is the current one; otherwise isLoading is left as
	// it is.
	if (!instance || GameCanvas::currentScreen != instance)
		return;
	GameCanvas::isLoading = false;
	instance->waitToPerform = 0;
}

void SelectCharScr::paint(mGraphics& g)
{
	FrontLook::paintBackground(g);
	for (int slot = 0; slot < SLOTS; slot++)
		guard("character to choose", [&] { paintSlot(g, slot); });
	mScreen::paint(g);
}

void SelectCharScr::paintSlot(mGraphics& g, int slot) const
{
	const Paint& painter = *GameCanvas::paintz;
	const Card place = card(slot);
	const int middle = place.x + place.w / 2;
	if (slot == indexSelect)
		painter.paintFrameInsideSelected(place.x, place.y, place.w, place.h, g);
	else
		painter.paintFrameInside(place.x, place.y, place.w, place.h, g);
	painter.paintFrameBorder(place.x, place.y, place.w, place.h, g);

	// Lines are centred in the slot and cut to its width less 4; `below` counts from the slot's
	// middle, and negative values lie above it.
	const auto write = [&](const Ref<mFont>& font, const std::string& line, int below) {
		font->drawString(g, FrontLook::shortened(*font, line, slotW_ - 4), middle, y_ + slotH_ / 2 + below,
						 mFont::CENTER);
	};
	if (!hasCharacter(slot))
		return write(mFont::tahoma_7b_white, mResources::NEWCHAR, -5);

	// The default parts depend on gender and go along as the second choice for legs, body and
	// weapon; the head is found from its number and gender by wholeHead().
	const DefaultParts usual = defaultParts(gender[slot]);
	paintCharacterPreview(g, slot, middle, y_ + slotH_ / 2 - 5, wholeHead(parthead[slot], gender[slot]),
						  getSafeCharacterPart(partleg[slot], usual.legs),
						  getSafeCharacterPart(partbody[slot], usual.body),
						  getSafeCharacterPart(partWp[slot], usual.weapon));
	write(mFont::tahoma_8b, *name[slot], 5);
	write(mFont::tahoma_7b_white, text(mResources::CHARINGFO[1], ": ", level[slot]), 22);
	if (GameCanvas::w > 200)
		write(mFont::tahoma_7b_white, phai[slot], 34);
}

void SelectCharScr::paintCharacterPreview(mGraphics& g, int index, int centerX, int baseY,
										  const Ref<Part>& head, const Ref<Part>& leg, const Ref<Part>& body,
										  const Ref<Part>& weapon) const
{
	const Char& c = *previewChars[index];
	// Until its fashion has arrived it stands there in its parts.
	const auto paintDressed = [&](int fashion, const Ref<Part>& part, BodyPart kind,
								  void (*paintFashion)(const Char&, mGraphics&, int, int, int)) {
		if (isFashionReady(fashion))
			paintFashion(c, g, centerX, baseY, 0);
		else
			paintPart(g, part, kind, 0, centerX, baseY);
	};
	// What is painted later covers what came before, so the order of these calls is the order of
	// the layers. A fashion weapon starts beneath paintPPUIBot(), a plain one comes after it, and
	// both lie behind legs, body and head.
	const bool hasFashionWeapon = isFashionReady(c.looks->ID_WEAPON);
	if (hasFashionWeapon)
		paintWeaponUIBot(c, g, centerX, baseY, 0);
	paintPPUIBot(c, g, centerX, baseY, 0);
	if (!hasFashionWeapon)
		paintPart(g, weapon, BodyPart::weapon, 0, centerX, baseY);
	paintDressed(c.looks->ID_LEG, leg, BodyPart::legs, paintLegUI);
	paintDressed(c.looks->ID_Body, body, BodyPart::body, paintBodyUI);
	paintDressed(c.looks->ID_HAIR, head, BodyPart::head, paintHeadUI);
	paintMatNaUI(c, g, centerX, baseY, 0);
	paintPPUITop(c, g, centerX, baseY, 0);
	paintWeaponUITop(c, g, centerX, baseY, 0);
}

} // namespace vestarn
