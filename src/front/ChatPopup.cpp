/*
 * Shows speech bubbles over characters, with long speeches split into pages. A bubble and its
 * speaker point at each other: a newer bubble takes the speaker's chatPopup, and the older one
 * notices in its next update and leaves vEffect2. For several pages, currentMultilineChatPopup
 * names the bubble that the keys act on, and turning a page makes a new bubble instead of changing
 * the old one. paint works out the place anew each time from the camera and the status display.
 */
#include "front/ChatPopup.h"

#include <algorithm>

#include "chars/Char.h"
#include "core/Text.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "gamescreen/Camera.h"
#include "gamescreen/StatusHud.h"
#include "shell/Canvas.h"
#include "shell/InFront.h"
#include "shell/Input.h"
#include "shell/Res.h"
#include "shell/SmallImage.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

constexpr int shortText = 9;
constexpr int lineHeight = 12;
constexpr int tail = 941;

/**
 * How far aside it goes so that the screen shows all of it, beside the notes at the left edge. The tail stays
 * below it.
 */
int stepAside(int left, int width, int notes)
{
	// Limits the shift so that the box still reaches over the tail. On a screen 320 wide without
	// notes (0), a box 100 wide at 250 moves by -34 to 216; at 290 it would need -74 but gets -38.
	const int farthest = width / 2 - 12;
	const int first = notes + 2, last = std::max(first, GameCanvas::w - width - 4);
	const int wanted = std::clamp(left, first, last) - left;
	return std::clamp(wanted, -farthest, farthest);
}

/** How far aside it goes to leave the speaker free: towards the middle of the screen. */
int stepBeside(int left, int width, int notes)
{
	constexpr int halfBody = 14;
	// Half the box, rounded up, and half a body: a box 100 wide moves by 64. One at 20 on a screen
	// 320 wide goes right to 84; the clamp may shorten the way at the edges.
	const int way = (width + 1) / 2 + halfBody;
	const int wanted = left + (left + width / 2 < GameCanvas::w / 2 ? way : -way);
	const int first = notes + 2, last = std::max(first, GameCanvas::w - width - 4);
	return std::clamp(wanted, first, last) - left;
}

/** How far down it goes so that neither the status nor the icons cover it. */
int stepDown(int left, int top, int width)
{
	const int first = std::max(left, 0);
	// Measured over the part from the left edge of the screen on, with a gap of 2: a display that
	// ends at 40 moves a box at 10 down by 32. A box already below it stays.
	return std::max(0, StatusHud::bottomOfHud(first, first + width) + 2 - top);
}

Ref<ChatPopup> bubble(const std::string& chat, int howLong)
{
	constexpr int shortWidth = 64;
	auto popup = make<ChatPopup>();
	// Up to nine letters take the narrow box. The text wraps 10 pixels short of the width, which
	// leaves a margin at both sides.
	popup->sayWidth = GameCanvas::w == 128 ? 128 : letterCount(chat) <= shortText ? shortWidth : 100;
	popup->says = mFont::tahoma_7_red->splitFontArray(chat, popup->sayWidth - 10);
	popup->delay = howLong;
	return popup;
}

Ref<ChatPopup> bubbleOf(const std::string& chat, int howLong, const Ref<Char>& speaker)
{
	auto popup = bubble(chat, howLong);
	popup->speaker = speaker;
	// Placed at once, so the bubble stands right even when it is painted before its first update.
	popup->follow(*speaker);
	speaker->chatPopup = popup;
	return popup;
}

} // namespace

Ref<ChatPopup> ChatPopup::addChatPopup(const std::string& chat, int howLong, const Ref<Char>& c)
{
	auto popup = bubbleOf(chat, howLong, c);
	vEffect2.addElement(popup);
	return popup;
}

void ChatPopup::addChatPopupMultiLine(const std::string& chat, int howLong, const Ref<Char>& c)
{
	const Array<std::string> pages = Res::split(chat, "\n");
	const auto first = addChatPopup(pages[0], howLong, c);
	// A single page needs no keys: it stays an ordinary bubble and goes when its time is up.
	if (pages.length() < 2)
		return;
	first->lines = pages;
	currentMultilineChatPopup = first;
	if (InFront::top() == InFront::speech)
		GameCanvas::forgetPresses();
}

void ChatPopup::follow(const Char& speaker)
{
	cx = speaker.cx;
	cy = speaker.cy;
	ch = speaker.ch + 10;
}

void ChatPopup::update()
{
	const Ref<Char> speaker = this->speaker.get();
	if (speaker)
		follow(*speaker);
	// Counts updates, not milliseconds. sayRun falls to 1 at the same pace, and as paint adds it
	// to y, the box glides upwards.
	delay = std::max(0, delay - 1);
	sayRun = std::max(1, sayRun - 1);
	// A bubble that had a speaker is silenced when that speaker is gone or shows another one. A
	// bubble that never had a speaker only runs out of time.
	const bool isSilenced = !this->speaker.isNone() && (!speaker || speaker->chatPopup != this);
	// The comparison matters after a page is turned: the old bubble must not clear the new one
	// that has taken its place.
	if ((delay == 0 || isSilenced) && currentMultilineChatPopup == this)
		currentMultilineChatPopup = nullptr; // no key for pages that nobody sees
	// Comes last, as the list may hold the last reference to this bubble.
	if (delay == 0 || isSilenced)
		vEffect2.removeElement(this);
}

void ChatPopup::paint(mGraphics& g)
{
	const int x = cx, y = cy + sayRun - ch;
	const int height = lineHeight * says.length();
	const int cameraX = GameScr::view.x, cameraY = GameScr::view.y;
	if (x < cameraX || x > cameraX + GameCanvas::w)
		return; // the edge would cut it
	// The upper left corner before any shift, on the screen and not the map. The 25 is the 13
	// below the box and its 12 of padding, so it must change together with bottom and top.
	const int leftOnScreen = x - 1 - sayWidth / 2 - cameraX, topOnScreen = y - 25 - height - cameraY;
	// y + ch is the speaker's own y, plus sayRun. When that lies above the view, the box isn't
	// pulled down after it.
	const bool isSpeakerSeen = y + ch > cameraY;
	const int down = isSpeakerSeen ? stepDown(leftOnScreen, topOnScreen, sayWidth) : 0;
	// Asked only once the way down is known, as it depends on the rows that the box then covers.
	const int notes = StatusHud::rightOfNotes(topOnScreen + down, topOnScreen + down + height + 12);
	constexpr int aboveHead = 20;
	// Moved down by more than 20, the box would lie on the speaker, so it goes beside instead.
	const int aside = down > aboveHead ? stepBeside(leftOnScreen, sayWidth, notes)
									   : stepAside(leftOnScreen, sayWidth, notes);
	const int left = x - 1 - sayWidth / 2 + aside;
	const int bottom = y - 13 + down, top = bottom - 12 - height;

	g.setColor(0xFFFFFF);
	g.fillRoundRect(left, top, sayWidth + 1, height + 12, 12, 12);
	g.setColor(0);
	g.drawRoundRect(left, top, sayWidth + 1, height + 12, 12, 12);
	// Drawn after the box, over its lower edge. It points at the speaker but stays 9 pixels inside
	// the corners: with x 71 and left 84 it is held at 93.
	SmallImage::drawSmallImage(g, tail, std::clamp(x - 3, left + 9, left + sayWidth - 9), bottom, 0,
							   mGraphics::TOP | mGraphics::HCENTER);
	for (int i = 0; i < says.length(); i++)
		mFont::tahoma_7->drawString(g, says[i], x + aside, top + 6 + lineHeight * i, mFont::CENTER);
}

SoftKeys ChatPopup::softKeys()
{
	return {.center = make<Command>(mResources::NEXT, this, &ChatPopup::turnPage),
			.right = make<Command>("", this, &ChatPopup::fallSilent)};
}

void ChatPopup::fallSilent()
{
	currentMultilineChatPopup = nullptr;
	// The bubble itself stays in vEffect2 until its next update finds that the speaker no longer
	// shows it.
	if (const Ref<Char> speaker = this->speaker.get())
		speaker->chatPopup = nullptr;
}

/** Behind the last page the speaker falls silent. */
void ChatPopup::turnPage()
{
	const Ref<Char> speaker = this->speaker.get();
	const int next = currentLine + 1;
	if (!speaker || next >= lines.length())
		return fallSilent();
	// The next page gets the time this one has left, so one count runs through the whole speech.
	// Making it also replaces the speaker's bubble, which silences this one.
	const auto popup = addChatPopup(lines[next], delay, speaker);
	popup->currentLine = next;
	popup->lines = lines;
	currentMultilineChatPopup = popup;
	// Otherwise the press that turned this page could turn the next one too.
	GameCanvas::forgetPresses();
}

} // namespace vestarn
