/*
 * Checks that the frame around a box has no gaps at many sizes, and that the box is filled when
 * the border pictures are absent. takeBorders() puts plain white pieces into the shared GameCanvas
 * fields that the painter reads, so a hole shows as a dark pixel.
 */
#include "shell/Main.h"
#include "shell/Paint.h"
#include "support/Paper.h"

namespace vestarn {

namespace {

/** The pieces in one colour, as large as the frame needs them to close at every size. */
void takeBorders(int zoom)
{
	const auto piece = [zoom](int w, int h) {
		return imageOf(w * zoom, h * zoom, [](int, int) { return 0xFFFFFFFF; });
	};
	GameCanvas::borderLineW = 12;
	GameCanvas::borderLineH = 5;
	// Three line pieces and one pixel more: 37 wide, and 16 high below.
	GameCanvas::borderCornerW = 3 * 12 + 1;
	GameCanvas::borderCornerH = 3 * 5 + 1;
	GameCanvas::imgBorder = {piece(GameCanvas::borderCornerW, GameCanvas::borderCornerH), piece(12, 5),
							 piece(20, 6), piece(4, 5), piece(4, 5)};
	MotherCanvas::addL = zoom == 2 ? 1 : 0;
}

} // namespace

class Frame : public testing::TestWithParam<int> {};

TEST_P(Frame, ClosesAtEverySize)
{
	const int zoom = GetParam();
	Paper paper(160, 160, zoom);
	takeBorders(zoom);
	// White passes and the brown of the filling, 0x642200, does not, so filling can't pass for
	// border.
	const auto isBorder = [&](int x, int y) { return paper.at(x * zoom, y * zoom) > 0xC00000; };
	for (int size = 20; size <= 84; size++) {
		// Width and height go against each other, from 20 x 84 to 84 x 20, so one loop tries both
		// short and long sides.
		const int w = size, h = 104 - size;
		paper.paint([&](mGraphics& g) { Paint().paintFrame(20, 20, w, h, g); });
		// The border lies just outside the area: row 19 above it and row 20 + h below.
		for (int x = 20; x < 20 + w; x++)
			ASSERT_TRUE(isBorder(x, 19) && isBorder(x, 20 + h)) << w << " x " << h << " at column " << x;
		for (int y = 20; y < 20 + h; y++)
			ASSERT_TRUE(isBorder(19, y) && isBorder(20 + w, y)) << w << " x " << h << " at row " << y;
	}
}

TEST_P(Frame, IsFilledWithoutItsPictures)
{
	const int zoom = GetParam();
	Paper paper(100, 100, zoom);
	GameCanvas::borderLineW = GameCanvas::borderLineH = 0;
	paper.paint([&](mGraphics& g) { Paint().paintFrame(20, 20, 60, 40, g); });
	EXPECT_EQ(paper.at(50 * zoom, 40 * zoom), 0x642200);
}

INSTANTIATE_TEST_SUITE_P(BothSizes, Frame, testing::Values(1, 2));

} // namespace vestarn
