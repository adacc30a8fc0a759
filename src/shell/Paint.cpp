/*
 * Draws the frames, keys and text boxes that screens have in common, from a few small pictures
 * that are repeated, mirrored or cut to fit. A frame is filled first and bordered afterwards, in a
 * thin or a tiled style that depends on the zoom. Later pieces cover the loose ends of earlier
 * ones, so the order of the drawing calls matters throughout. The pictures and their sizes come
 * from GameCanvas and Images and have to be loaded for anything but plain lines, fills and text to
 * show.
 */
#include "shell/Paint.h"

#include <algorithm>

#include "gamescreen/Images.h"
#include "shell/Canvas.h"
#include "shell/Card.h"
#include "shell/Image.h"
#include "shell/Main.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

constexpr int topLeft = mGraphics::TOP | mGraphics::LEFT;
constexpr int topRight = mGraphics::TOP | mGraphics::RIGHT;
constexpr int bottomLeft = mGraphics::BOTTOM | mGraphics::LEFT;
constexpr int bottomRight = mGraphics::BOTTOM | mGraphics::RIGHT;
constexpr int topCentre = mGraphics::TOP | mGraphics::HCENTER;

/** The pieces of the frame; missing ones draw nothing. */
enum BorderPiece { corner, edge, ornament, rightEdge, leftEdge };

Ref<Image> border(BorderPiece piece)
{
	// The order of BorderPiece is the index into imgBorder, so the two can only change together.
	return GameCanvas::imgBorder.has(piece) ? GameCanvas::imgBorder[piece] : nullptr;
}

/** How often a tile is repeated along an edge; the corners cover the rest. */
int tilesAlong(int length, int tile) { return tile > 0 ? length / tile - 2 : 0; }

/** The frame's outer edges. */
void paintCorners(mGraphics& g, int left, int top, int right, int bottom)
{
	// In a small frame each corner keeps to its quarter.
	const int w = std::min(GameCanvas::borderCornerW, (right - left + 1) / 2);
	const int h = std::min(GameCanvas::borderCornerH, (bottom - top + 1) / 2);
	// One picture serves all four corners: the transform turns it, and the anchor pins it by its
	// outer point. That is why right and bottom are the outer limits of the frame.
	const auto put = [&, image = border(corner)](int transform, int x, int y, int anchor) {
		g.drawRegion(image, 0, 0, w, h, transform, x, y, anchor);
	};
	put(mGraphics::TRANS_NONE, left, top, topLeft);
	put(mGraphics::TRANS_MIRROR, right, top, topRight);
	put(mGraphics::TRANS_MIRROR_ROT180, left, bottom, bottomLeft);
	put(mGraphics::TRANS_ROT180, right, bottom, bottomRight);
}

void paintSmallBorder(mGraphics& g, int x, int y, int w, int h)
{
	g.setColor(0x3F3F3F, 0.9f);
	// The three outlines nest: each starts one pixel further in and is two pixels shorter than the
	// one before.
	g.drawRect(x - 2, y - 2, w + 3, h + 3);
	g.setColor(0xCFD0D2);
	g.drawRect(x - 1, y - 1, w + 1, h + 1);
	g.setColor(0x574949);
	g.drawRect(x, y, w - 1, h - 1);
	paintCorners(g, x - 2, y - 2, x + w + 2, y + h + 2);
	g.drawImage(border(ornament), x + w / 2, y - getImageHeight(border(edge)) / 2 + 2, topCentre);
}

void paintLargeBorder(mGraphics& g, int x, int y, int w, int h)
{
	const int tileW = GameCanvas::borderLineW, tileH = GameCanvas::borderLineH;
	// With w = 200 and tiles of 20, eight tiles reach from x to x + 160. A length below three
	// tiles gives none, and the corners stand alone.
	for (int i = 0; i < tilesAlong(w, tileW); i++) {
		g.drawImage(border(edge), x + i * tileW, y - 2, topLeft);
		g.drawRegion(border(edge), 0, 0, tileW, tileH, mGraphics::TRANS_ROT180, x + i * tileW, y + h - 1,
					 topLeft);
	}
	for (int i = 0; i < tilesAlong(h, tileH); i++) {
		// At zoom 2 addL is 1, which puts this edge at x - 2, in line with the left corners.
		g.drawImage(border(leftEdge), x + MotherCanvas::addL - 3, y + i * tileH, topLeft);
		g.drawImage(border(rightEdge), x + w + 2 + MotherCanvas::addR - mGraphics::zoomLevel, y + i * tileH,
					topLeft);
	}
	// After the tiles, so that the corners lie over their ends.
	paintCorners(g, x - 2, y - 2, x + w + 2, y + h + 1);
	g.drawImage(border(ornament), x + w / 2, y - 7, topCentre);
}

/** The pieces of a text box stand one below the other, those of the focused one last. */
void paintTextBox(mGraphics& g, bool isFocused, int x, int y, int w)
{
	constexpr int pieceW = 29, pieceH = 27;
	enum { leftEnd, middle, rightEnd };
	const auto put = [&](int piece, int at) {
		g.drawRegion(Images::imgTf, 0, (isFocused ? 3 + piece : piece) * pieceH, pieceW, pieceH, 0, at, y, 0);
	};
	put(leftEnd, x);
	put(rightEnd, x + w - pieceW);
	// Flush with the right end, this piece fills what whole tiles leave open: at w = 100 the loop
	// below covers x + 29 to x + 58, and this one x + 42 to x + 71, where the right end begins.
	put(middle, x + w - 2 * pieceW);
	for (int i = 1; i <= (w - 2 * pieceW) / pieceW; i++)
		put(middle, x + i * pieceW);
}

} // namespace

void Paint::paintFrame(int x, int y, int w, int h, mGraphics& g) const
{
	// When zoomed, the fill starts one pixel further left, towards the edge tiles at x - 2, while
	// its right side stays at x + w.
	if (mGraphics::zoomLevel == 1)
		paintFrameInside(x, y, w, h, g);
	else
		paintFrameInside(x - 1, y, w + 1, h, g);
	paintFrameBorder(x, y, w, h, g);
}

void Paint::paintFrameBorder(int x, int y, int w, int h, mGraphics& g) const
{
	if (mGraphics::zoomLevel == 1)
		paintSmallBorder(g, x, y, w, h);
	else
		paintLargeBorder(g, x, y, w, h);
}

void Paint::paintFrameInside(int x, int y, int w, int h, mGraphics& g) const
{
	g.setColor(COLORBACKGROUND);
	g.fillRect(x, y, w, h);
}

void Paint::paintFrameInsideSelected(int x, int y, int w, int h, mGraphics& g) const
{
	g.setColor(COLORLIGHT);
	g.fillRect(x, y, w, h);
}

int Paint::keyWidth(const std::string& caption)
{
	constexpr int margin = 10;
	// The picture's width is the least a key gets; a caption of 100 pixels asks for 120.
	return std::max(getImageWidth(Images::imgLbtn), mFont::tahoma_7b_yellow->getWidth(caption) + 2 * margin);
}

/** The picture's halves, and plain wood between them. */
void Paint::paintKey(mGraphics& g, const std::string& caption, bool isFocused, const Card& card) const
{
	const Ref<Image>& picture = isFocused ? Images::imgLbtnFocus : Images::imgLbtn;
	const int half = getImageWidth(picture) / 2, height = getImageHeight(picture);
	const int left = card.x, right = left + card.w - half, y = card.y;
	// Strips from the middle of the picture fill the gap, the last one cut to what is left: with a
	// half of 35 and a card of 100, one strip of 30. A half of 0 would never move x on, hence the
	// check.
	for (int x = left + half; half > 0 && x < right; x += half)
		g.drawRegion(picture, half / 2, 0, std::min(half, right - x), height, 0, x, y, topLeft);
	g.drawRegion(picture, 0, 0, half, height, 0, left, y, topLeft);
	g.drawRegion(picture, half, 0, half, height, 0, right, y, topLeft);
	mFont::tahoma_7b_yellow->drawString(g, caption, left + card.w / 2, y + 3, mFont::CENTER);
}

void Paint::paintInputTf(mGraphics& g, bool isz, int x, int y, int w, int h, int xText, int yText,
						 const std::string& text) const
{
	paintTextBox(g, isz, x, y, w);
	// Set after the box is painted, so that only the text is cut at the border. The clip is still
	// in force on return.
	g.setClip(x + 3, y + 1, w - 4, h - 4);
	mFont::tahoma_8b->drawString(g, text, xText, yText - 3, mFont::LEFT);
}

void Paint::paintInputTf_new(mGraphics& g, bool isz, int x, int y, int w, int h, int xText, int yText,
							 const std::string& text) const
{
	paintTextBox(g, isz, x, y, w);
	mFont::tahoma_8b->drawString(g, text, xText, yText - 3, mFont::LEFT);
}

void Paint::paintInputDlg(mGraphics& g, int x, int y, int w, int h, const Array<std::string>& str) const
{
	paintFrame(x, y, w, h, g);
	const int lineH = mFont::tahoma_8b->getHeight();
	// The first line ends at y + 20 whatever the height of the font: with 12 pixels it starts at y
	// + 8.
	int top = y - lineH + 20;
	for (const std::string& line : str) {
		mFont::tahoma_8b->drawString(g, line, x + w / 2, top, mFont::CENTER);
		top += lineH;
	}
}

} // namespace vestarn
