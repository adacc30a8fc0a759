/*
 * Draws through a ScriptedClient, which returns what the window shows as a picture, and compares
 * that pixel by pixel with results worked out independently. Region, the circle formula and
 * painted() supply the expected side for shapes, turns and clips. The later tests watch the
 * counters in drawingWork, for textures, bytes and shaped texts, to show that memory stays bounded
 * and is given back. The texts are checked by their measures and by shownTexts(), not by their
 * pixels.
 */
#include <SDL2/SDL_image.h>
#include <algorithm>
#include <cmath>
#include <ctime>
#include <random>
#include <thread>

#include "host/DrawingWork.h"
#include "host/PictureFile.h"
#include "host/Resources.h"
#include "host/ScriptedClient.h"
#include "host/StoredPicture.h"

namespace vestarn::host {
namespace {

constexpr Colour white{1, 1, 1, 1};
// Also what a window shows where nothing has been drawn, so expected pixels that are transparent
// turn into this.
constexpr std::uint32_t black = 0xFF000000;

/** Each pixel has a colour of its own; one is not there at all. */
PictureRef pattern(int w, int h)
{
	// Red tells the column and green the row: pixel (2, 3) has 2 * 16 + 15 = 47 and 3 * 16 + 15 =
	// 63. This holds up to 16 pixels a side; beyond that a value would run over into the next
	// colour.
	auto picture = blankPicture(w, h);
	for (int y = 0; y < h; y++)
		for (int x = 0; x < w; x++)
			setPixel(*picture, x, y,
					 black | static_cast<std::uint32_t>((x * 16 + 15) << 16 | (y * 16 + 15) << 8 | 0x40));
	setPixel(*picture, 1, 1, 0);
	return picture;
}

/** A region as it should look: where each of its pixels goes, worked out one by one. */
struct Region {
	Area place; // unturned and uncut; the whole picture
	Area cut;   // the part of `place` that is drawn
	Look look;

	// Which part of the picture belongs into `cut`. Mirroring counts from the other edge: with a
	// width of 8 and a cut of 5 that starts 2 from the left, the source starts at 2, or mirrored
	// at 8 - 2 - 5 = 1.
	Area source() const
	{
		const int left = cut.x - place.x, top = cut.y - place.y;
		return {look.isMirrored ? place.w - left - cut.w : left,
				look.isUpsideDown ? place.h - top - cut.h : top, cut.w, cut.h};
	}

	std::uint32_t at(const Picture& picture, int screenX, int screenY) const
	{
		// Drawing mirrors first and turns last, so the way back undoes the turn first. The cut
		// applies to the unturned region and is tested in between.
		auto [x, y] = unturned(screenX, screenY);
		if (Area{x, y, 1, 1}.cutTo(cut).isEmpty())
			return black;
		x = look.isMirrored ? place.w - 1 - (x - place.x) : x - place.x;
		y = look.isUpsideDown ? place.h - 1 - (y - place.y) : y - place.y;
		const std::uint32_t colour = pixel(picture, x, y);
		return colour == 0 ? black : colour;
	}

private:
	struct Point {
		int x, y;
	};

	/** Turns a pixel back about the centre of the whole region; doubled, so that halves are whole numbers. */
	Point unturned(int x, int y) const
	{
		// After a quarter turn, sides of which one is odd would put pixels on half places. The
		// centre then moves to a whole pixel: at x = 40 a width of 9 counts as 8, and the doubled
		// centre is 88 instead of 89.
		const bool isOddQuarter = look.turn % 180 != 0 && (place.w + place.h) % 2 != 0;
		const int centreX = 2 * place.x + (isOddQuarter ? place.w / 2 * 2 : place.w);
		const int centreY = 2 * place.y + (isOddQuarter ? place.h / 2 * 2 : place.h);
		int dx = 2 * x + 1 - centreX, dy = 2 * y + 1 - centreY;
		// Each round turns back by a quarter: dx takes the old dy, and dy the negated old dx. With
		// 8 x 6 pixels at (40, 20) and a turn of 90, screen pixel (46, 22) has dx = 5 and dy = -1,
		// which become -1 and -5 and lead to (43, 20).
		for (int turned = 0; turned < look.turn; turned += 90)
			dx = std::exchange(dy, -dx);
		return {(dx + centreX - 1) / 2, (dy + centreY - 1) / 2};
	}
};

/** The first pixel that is not as expected, or nothing. */
std::string difference(const Picture& shown, const std::function<std::uint32_t(int x, int y)>& expected)
{
	// An empty result means equality. Tests compare it with "", so a failure prints the colours
	// and the place of the first wrong pixel.
	for (int y = 0; y < pictureHeight(shown); y++)
		for (int x = 0; x < pictureWidth(shown); x++)
			if (pixel(shown, x, y) != expected(x, y))
				return text(std::hex, pixel(shown, x, y), " for ", expected(x, y), std::dec, " at ", x, ",",
							y);
	return "";
}

TEST(Drawing, PutsEachPixelOfATurnedRegionInItsPlace)
{
	ScriptedClient client;
	const Area clip{38, 18, 9, 7};
	// Both sides even, one of them odd in either direction, and both odd: these are the cases that
	// the centre of a turn has to tell apart.
	for (const auto& [w, h] : {std::pair(8, 6), {9, 6}, {6, 9}, {7, 5}}) {
		const auto picture = pattern(w, h);
		const Area whole{40, 20, w, h};
		// The second cut does not lie in the middle, so turning about the centre of the cut
		// instead of the whole region would be noticed.
		for (const Area& cut : {whole, Area{42, 21, w - 3, h - 1}})
			for (int look = 0; look < 32; look++) {
				// The number of a look is a set of switches: 1 mirrors, 2 puts upside down, the
				// next two bits count quarter turns, and 16 clips. Thus 22 = 16 + 4 + 2 is
				// clipped, turned by 90 and upside down.
				const bool isClipped = look & 16;
				const Region region{whole,
									cut,
									{.isMirrored = (look & 1) != 0,
									 .isUpsideDown = (look & 2) != 0,
									 .turn = look / 4 % 4 * 90,
									 .uncut = whole}};
				const auto shown = client.picture([&] {
					if (isClipped)
						setClip(clip);
					drawPicture(*picture, region.source(), cut, region.look);
				});
				EXPECT_EQ(
					difference(*shown,
							   [&](int x, int y) {
								   const bool isHidden = isClipped && Area{x, y, 1, 1}.cutTo(clip).isEmpty();
								   return isHidden ? black : region.at(*picture, x, y);
							   }),
					"")
					<< w << " x " << h << ", cut to " << cut.w << " x " << cut.h << ", look " << look;
			}
	}
}

TEST(Drawing, CutsWhatTheSourceHasOutsideItsPicture)
{
	ScriptedClient client;
	const auto picture = pattern(4, 4);
	for (const bool isMirrored : {false, true}) {
		const auto shown = client.picture([&] {
			drawPicture(*picture, {-2, 1, 8, 8}, {10, 10, 16, 16}, {.isMirrored = isMirrored});
		});
		EXPECT_EQ(difference(*shown,
							 [&](int x, int y) {
								 // Everything is drawn at twice its size, so two screen pixels
								 // share a column. Screen x = 14 is column 2, which shows source
								 // column 0, or 7 - 2 - 2 = 3 when mirrored.
								 const int column = (x - 10) / 2;
								 const int sourceX = (isMirrored ? 7 - column : column) - 2;
								 const int sourceY = (y - 10) / 2 + 1;
								 // The division rounds towards zero, so y = 9 would give row 1,
								 // which exists in the picture; what lies before the target has to
								 // be excluded first. Places outside the picture are expected to
								 // read as 0.
								 const std::uint32_t colour =
									 x < 10 || y < 10 ? 0 : pixel(*picture, sourceX, sourceY);
								 return colour == 0 ? black : colour;
							 }),
				  "")
			<< isMirrored;
	}
}

TEST(Drawing, ShowsPixelsThatWereChangedAfterTheFirstPicture)
{
	ScriptedClient client;
	const auto picture = pattern(4, 4);
	const auto painter = [&] { drawPicture(*picture, {0, 0, 4, 4}, {0, 0, 4, 4}, {.opacity = 0.5f}); };
	setPixel(*picture, 2, 2, 0xFFFF0000);
	client.picture(painter);
	setPixel(*picture, 2, 2, 0xFF0000FF);
	// Just outside the picture, whose columns are 0 to 3.
	setPixel(*picture, 4, 2, 0xFFFFFFFF);
	// The lowest byte is blue. The first colour, red, would leave 0 there, while the new one at
	// half opacity over black gives about 0x80.
	const std::uint32_t half = pixel(*client.picture(painter), 2, 2) & 0xFF;
	EXPECT_NEAR(half, 0x80, 2);
}

TEST(Drawing, FillsEachPixelOfACircleWhoseMiddleLiesInside)
{
	ScriptedClient client;
	for (const int diameter : {1, 2, 3, 9, 10, 41})
		for (const int thickness : {0, 1, 3, 30}) {
			const auto shown = client.picture([&] { drawCircle(10, 5, diameter, thickness, white); });
			// The position is the corner of the box around the circle, and pixels are judged by
			// their middles: a diameter of 10 has its centre at 4.5 and a radius of 5.
			const double centre = (diameter - 1) / 2.0, radius = diameter / 2.0;
			// A ring thicker than its radius has no hole and is the same as a filled circle; a
			// thickness of 0 means filled too.
			const double hole = std::max(radius - thickness, 0.0);
			EXPECT_EQ(difference(*shown,
								 [&](int x, int y) {
									 const double square =
										 std::pow(x - 10 - centre, 2) + std::pow(y - 5 - centre, 2);
									 const bool isInside = square <= radius * radius &&
														   (thickness == 0 || square >= hole * hole);
									 return isInside ? 0xFFFFFFFF : black;
								 }),
					  "")
				<< diameter << ", " << thickness;
		}
}

/** The area around everything that is not black. */
Area painted(const Picture& picture)
{
	// Right and bottom are one past the last pixel. An entirely black picture leaves the starting
	// values and so gives a negative size; the start of 1000 presumes smaller pictures.
	int left = 1000, top = 1000, right = 0, bottom = 0;
	for (int y = 0; y < pictureHeight(picture); y++)
		for (int x = 0; x < pictureWidth(picture); x++)
			if (pixel(picture, x, y) != black) {
				left = std::min(left, x), right = std::max(right, x + 1);
				top = std::min(top, y), bottom = std::max(bottom, y + 1);
			}
	return {left, top, right - left, bottom - top};
}

TEST(Drawing, ClipsWhateverIsDrawn)
{
	ScriptedClient client;
	const auto picture = blankPicture(50, 50);
	for (int i = 0; i < 2500; i++)
		setPixel(*picture, i % 50, i / 50, 0xFFFFFFFF);
	const auto font = openFont("FontSys/x2/chelthm");
	// Each painter covers much more than the clip, so the painted area must equal the clip
	// exactly: a smaller one shows a loss, a larger one a leak.
	const std::pair<const char*, std::function<void()>> painters[] = {
		{"area",
		 [] {
			 fillArea({0, 0, 50, 50}, white);
		 }},
		{"lines",
		 [] {
			 for (int y = 0; y < 50; y++)
				 drawLine(0, y, 49, y, white);
		 }},
		{"circle", [] { drawCircle(-30, -30, 110, 0, white); }},
		{"picture",
		 [&] {
			 drawPicture(*picture, {0, 0, 50, 50}, {0, 0, 50, 50});
		 }},
		{"text",
		 [&] {
			 // Lines of text overlap at every height, so that the gaps within and between letters
			 // get filled.
			 for (int y = -10; y < 50; y++)
				 drawText(*font, "MMMMMMMMMMMM", 0, y, Anchor::left, white);
		 }},
	};
	for (const auto& [name, draw] : painters) {
		const auto shown = client.picture([&] {
			setClip(Area{10, 20, 8, 5});
			draw();
			// A clip without width must let nothing through, and not be taken for no clip at all.
			setClip(Area{0, 0, 0, 5});
			draw();
		});
		EXPECT_EQ(painted(*shown), (Area{10, 20, 8, 5})) << name;
	}
}

TEST(Drawing, DrawsALineWithBothEnds)
{
	ScriptedClient client;
	// Both ends belong to the line: 10 to 20 is 11 pixels wide and 5 to 9 is 5 high, although the
	// ends are given from right to left.
	EXPECT_EQ(painted(*client.picture([] { drawLine(20, 9, 10, 5, white); })), (Area{10, 5, 11, 5}));
	EXPECT_EQ(painted(*client.picture([] { drawLine(4, 4, 4, 4, white); })), (Area{4, 4, 1, 1}));
}

TEST(Drawing, FreesThePictureThatAnotherThreadDropped)
{
	ScriptedClient client;
	auto picture = pattern(4, 4);
	const int before = drawingWork.textures;
	client.picture([&] { drawPicture(*picture, {0, 0, 4, 4}, {0, 0, 4, 4}); });
	EXPECT_EQ(drawingWork.textures, before + 1);

	// Drops the last reference on a thread that does not draw. The texture has to wait there for
	// the next paint, which frees it.
	std::thread([&] { picture = nullptr; }).join();
	EXPECT_EQ(drawingWork.textures, before + 1) << "not on that thread";
	client.picture([] {});
	EXPECT_EQ(drawingWork.textures, before);
}

TEST(Drawing, ShowsAPictureAgainInANewWindow)
{
	const auto picture = pattern(4, 4);
	const auto font = openFont("FontSys/x2/chelthm");
	// The picture and the font outlive both clients. What was made of them for the first window
	// cannot be used in the second and must be made again.
	for (int window = 0; window < 2; window++) {
		ScriptedClient client;
		EXPECT_EQ(painted(*client.picture([&] {
					  drawPicture(*picture, {0, 0, 4, 4}, {5, 5, 4, 4});
				  })),
				  (Area{5, 5, 4, 4}));
		EXPECT_FALSE(
			painted(*client.picture([&] { drawText(*font, "M", 5, 5, Anchor::left, white); })).isEmpty());
	}
}

/** An encoded picture of one colour: few bytes, whatever its size. */
std::string file(const Folder& folder, int w, int h, std::uint32_t colour = black)
{
	// Creates the file first, so that its path exists for SDL to write to. It stays in the folder
	// afterwards, where readPicture("plain") can find the latest one.
	const auto path = folder.write("res/plain.png", "");
	SDL_Surface* const surface = SDL_CreateRGBSurfaceWithFormat(0, w, h, 32, SDL_PIXELFORMAT_ARGB8888);
	SDL_FillRect(surface, nullptr, colour);
	EXPECT_EQ(IMG_SavePNG(surface, path.c_str()), 0);
	SDL_FreeSurface(surface);
	return folder.read("res/plain.png");
}

TEST(Drawing, PicturesOfAnySizeShareOneBudget)
{
	// 134'217'728 bytes. A decoded picture of 2000 x 1900 takes 15'200'000, so eight of them fit
	// and a ninth does not.
	constexpr std::int64_t budget = 128 << 20;
	constexpr Area corner{0, 0, 10, 10};
	ScriptedClient client;
	std::vector<PictureRef> pictures;
	const auto colourOf = [](std::size_t number) { return static_cast<std::uint32_t>(black | number * 9); };
	for (std::size_t i = 0; i < 12; i++) { // 180 MB, and as much again for their textures
		const std::string encoded = file(client.folder, 2000, 1900, colourOf(i));
		pictures.push_back(
			decodePicture({reinterpret_cast<const std::uint8_t*>(encoded.data()), encoded.size()}));
		EXPECT_LE(drawingWork.pictureBytes, budget);
	}
	for (std::size_t i = 0; i < pictures.size(); i++) {
		const auto shown = client.picture([&] { drawPicture(*pictures[i], corner, corner); });
		EXPECT_EQ(pixel(*shown, 5, 5), colourOf(i)) << i;
		EXPECT_LE(drawingWork.pictureBytes, budget);
	}

	// The file holds the last picture written, the one with colourOf(11).
	const PictureRef own = readPicture("plain");
	for (int paints = 0; paints < 3; paints++) {
		const auto shown = client.picture([&] {
			for (const auto& each : pictures)
				drawPicture(*each, corner, corner);
			drawPicture(*own, corner, {20, 0, 10, 10});
		});
		// Showing all twelve in one paint may exceed the budget, but by no more than two decoded
		// pictures.
		EXPECT_LE(drawingWork.pictureBytes, budget + 2 * 2000 * 1900 * 4) << "more than fits is not shown";
		EXPECT_EQ(pixel(*shown, 25, 5), colourOf(11)) << "but for the client's own";
	}
}

/** One that no encoding makes smaller. */
std::string noise(const Folder& folder, int side)
{
	const auto path = folder.write("res/noise.png", "");
	SDL_Surface* const surface = SDL_CreateRGBSurfaceWithFormat(0, side, side, 32, SDL_PIXELFORMAT_ARGB8888);
	// Without a seed of its own the generator gives the same numbers on every run, so the size of
	// the file does not vary.
	std::minstd_rand random;
	std::generate_n(static_cast<std::uint32_t*>(surface->pixels), side * side,
					[&] { return black | static_cast<std::uint32_t>(random()); });
	EXPECT_EQ(IMG_SavePNG(surface, path.c_str()), 0);
	SDL_FreeSurface(surface);
	return folder.read("res/noise.png");
}

TEST(Drawing, EncodedBytesCountUnlessTheyCanBeReadAgain)
{
	constexpr std::int64_t budget = 128 << 20;
	constexpr Area corner{0, 0, 10, 10};
	ScriptedClient client;
	const std::string encoded = noise(client.folder, 950);
	const std::span bytes(reinterpret_cast<const std::uint8_t*>(encoded.data()), encoded.size());
	// Makes sure that the 60 pictures below, at 2.5 MB each, come to more than the budget even
	// while they are encoded.
	ASSERT_GT(encoded.size(), 2'500'000);
	std::vector<PictureRef> kept, readAgain;
	for (int i = 0; i < 60; i++) {
		kept.push_back(decodePicture(bytes));
		// The function gives the bytes back on demand, so this copy need not be kept. It refers to
		// `encoded`, which has to live as long as the pictures do.
		readAgain.push_back(decodePicture(bytes, [=] { return Bytes(bytes); }));
		client.picture([&] { drawPicture(*kept.back(), corner, corner); });
		EXPECT_LE(drawingWork.pictureBytes, budget);
	}
	// Nothing can bring back a picture without such a function, so the oldest is given up for the
	// newer ones.
	EXPECT_TRUE(isLost(*kept.front()));
	EXPECT_FALSE(isLost(*kept.back()));
	client.picture([] {});
	client.picture([] {});
	const auto shown = client.picture([&] { drawPicture(*readAgain.front(), corner, corner); });
	EXPECT_FALSE(isLost(*readAgain.front()));
	EXPECT_EQ(pixel(*shown, 5, 5), pixel(*readAgain.back(), 5, 5));
}

TEST(Drawing, APieceLongerThanItsFileIsNotLookedFor)
{
	constexpr std::uint8_t damaged[] = {
		137, 80, 78, 71, 13, 10, 26, 10,  0,   0,  0,    13,   73,   72,   68,  82,  0,   0,   0, 1, 0, 0, 0,
		1,   8,  0,  0,  0,  0,  58, 126, 155, 85, 0x7F, 0xFF, 0xFF, 0xFF, 't', 'E', 'X', 't', 0, 0, 0, 0};
	const std::clock_t start = std::clock();
	EXPECT_FALSE(host::decode(damaged));
	// std::clock counts processor time, so a busy machine does not spoil the limit of 100
	// milliseconds.
	EXPECT_LT((std::clock() - start) * 1'000 / CLOCKS_PER_SEC, 100);
}

TEST(Drawing, LargePicturesOfAMessageAreDecodedWhenTheyShow)
{
	constexpr Area corner{0, 0, 10, 10};
	ScriptedClient client;
	const std::string encoded = file(client.folder, 2000, 1900, black | 7);
	const std::int64_t before = drawingWork.pictureBytes;
	const auto picture =
		decodePicture({reinterpret_cast<const std::uint8_t*>(encoded.data()), encoded.size()});
	// Only the encoded bytes have been added; the pixels would be 15'200'000 bytes. The width is
	// known all the same.
	EXPECT_EQ(drawingWork.pictureBytes - before, std::ssize(encoded));
	EXPECT_EQ(pictureWidth(*picture), 2000);
	const auto shown = client.picture([&] { drawPicture(*picture, corner, corner); });
	EXPECT_EQ(pixel(*shown, 5, 5), black | 7);
}

TEST(Drawing, RefusesWhatIsNoPictureAndWhatIsTooLarge)
{
	ScriptedClient client;
	// Painting once leaves picture.png in the client's folder, which serves as the good file.
	client.picture([] { fillArea({0, 0, 40, 40}, white); });
	const std::string good = client.folder.read("picture.png");
	const auto decoded = [](const std::string& file) {
		return decodePicture({reinterpret_cast<const std::uint8_t*>(file.data()), file.size()}) != nullptr;
	};

	EXPECT_TRUE(decoded(good));
	// The limits from both sides: 4'000'000 pixels pass and 4'002'000 do not, and a side of 4097
	// is refused however few pixels there are.
	EXPECT_TRUE(decoded(file(client.folder, 2000, 2000)));
	EXPECT_FALSE(decoded(file(client.folder, 2000, 2001)));
	EXPECT_FALSE(decoded(file(client.folder, 4097, 1)));
	EXPECT_FALSE(decoded(good.substr(0, 20)));
	EXPECT_FALSE(decoded(good.substr(0, good.size() / 2)));
	// The length is given because there are zero bytes inside, at the first of which the string
	// would otherwise end.
	EXPECT_FALSE(decoded(std::string("\xFF\xD8\xFF\xC0\x00\x11\x08\x20\x00\x20\x00\x03", 12)));
	EXPECT_FALSE(decoded("no picture"));
	EXPECT_FALSE(decoded(""));
}

TEST(Text, IsShapedOnceForEachColour)
{
	ScriptedClient client;
	const auto font = openFont("FontSys/x2/chelthm");
	// Paints the text once and tells how many texts had to be shaped for it; 0 means that an
	// earlier one was used again.
	const auto madeBy = [&](const std::string& text, const Colour& colour) {
		const int before = drawingWork.textsMade;
		client.picture([&] { drawText(*font, text, 0, 0, Anchor::left, colour); });
		return drawingWork.textsMade - before;
	};
	EXPECT_EQ(madeBy("Đóng", white), 1);
	EXPECT_EQ(madeBy("Đóng", white), 0);
	EXPECT_EQ(madeBy("Đóng", {1, 0, 0, 1}), 1);
	EXPECT_EQ(madeBy("Đóng", white), 0);

	const int before = drawingWork.textures;
	// 5000 different texts, one for each turn. At least some textures must be released on the way,
	// and the white "Đóng" must be among the forgotten, as it is shaped anew at the end.
	for (int i = 0; i < 5000; i++)
		client.onPaint = [&] { drawText(*font, text("score ", i), 0, 0, Anchor::left, white); }, turn();
	EXPECT_LT(drawingWork.textures - before, 4500) << "old ones are given back";
	EXPECT_EQ(madeBy("Đóng", white), 1);
}

TEST(Text, TellsWhereItStandsAndWhatShowsOfIt)
{
	ScriptedClient client;
	const auto font = openFont("FontSys/x2/chelthm");
	const auto [w, h] = measureText(*font, "Tiếp");
	client.picture([&] {
		drawText(*font, "Tiếp", 50, 10, Anchor::left, white);
		drawText(*font, "Tiếp", 50, 10, Anchor::centre, white);
		drawText(*font, "Tiếp", 50, 10, Anchor::right, white);
		// Only 5 x 5 pixels of this text are expected to show, as the window ends at 100 and 60.
		drawText(*font, "Tiếp", 95, 55, Anchor::left, white);
		setClip(Area{0, 0, 53, 12});
		drawText(*font, "Tiếp", 50, 10, Anchor::left, white);
		// An empty text leaves no entry: of the six calls, five are expected in shownTexts().
		drawText(*font, "", 50, 10, Anchor::left, white);
	});
	const Area expected[][2] = {
		{{50, 10, w, h}, {0, 0, w, h}},     {{50 - w / 2, 10, w, h}, {0, 0, w, h}},
		{{50 - w, 10, w, h}, {0, 0, w, h}}, {{95, 55, w, h}, {0, 0, 5, 5}},
		{{50, 10, w, h}, {0, 0, 3, 2}},
	};
	ASSERT_EQ(shownTexts().size(), std::size(expected));
	for (std::size_t i = 0; i < std::size(expected); i++) {
		const auto& shown = shownTexts()[i];
		EXPECT_EQ((Area{shown.x, shown.y, shown.w, shown.h}), expected[i][0]) << i;
		EXPECT_EQ((Area{0, 0, shown.visibleW, shown.visibleH}), expected[i][1]) << i;
	}
}

TEST(Text, IsMeasuredAsItIsShaped)
{
	ScriptedClient client;
	const auto font = openFont("FontSys/x2/chelthm");
	const auto width = [&](const char* text) { return measureText(*font, text).w; };
	EXPECT_EQ(width(""), 0);
	EXPECT_GT(width("a"), 0);
	EXPECT_EQ(width("e\u0302\u0301"), width("ế")) << "marks join their letter";
	EXPECT_EQ(width("a\nb"), width("a b"));
}

TEST(Text, HasAFaceOfTheSystemWhenItsOwnIsDamaged)
{
	ScriptedClient client;
	client.folder.write("res/FontSys/x2/broken.ttf", "no font");
	// The damaged font is listed with size 30, and the face that replaces it has to keep that
	// height. The missing one is not listed and comes out smaller.
	client.folder.write("res/FontSys/x2/sizes", "other 9\nbroken 30\n");
	const auto broken = openFont("FontSys/x2/broken");
	EXPECT_GE(measureText(*broken, "Đ").h, 30);
	EXPECT_LE(measureText(*openFont("FontSys/x2/missing"), "Đ").h, 25);
}

} // namespace
} // namespace vestarn::host
