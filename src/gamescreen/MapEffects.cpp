/*
 * Moves and draws short-lived pictures on the map. Flying texts and splashes live in a fixed
 * number of slots, where a negative state marks a free one; lanterns are a list that grows as
 * needed. The start functions take a slot or add an entry, the updates move it and give it up at
 * its end, and the paint functions only read. `loadSplash` has to run before a splash is painted,
 * because the pictures are taken by index.
 */
#include "gamescreen/MapEffects.h"

#include <algorithm>
#include <cstdlib>
#include <vector>

#include "core/Array.h"
#include "core/Guard.h"
#include "core/Time.h"
#include "shell/Canvas.h"
#include "shell/Image.h"
#include "shell/SmallImage.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn::MapEffects {

namespace {

constexpr int flyDistance = 30;
constexpr int splashSteps = 6;

struct FlyText {
	bool isFree() const { return state < 0; }

	std::string text;
	int colour = 0; // one of mFont::RED ...
	int x = 0, y = 0, dx = 0, dy = 0;
	int state = -1; // how far it has gone
};

struct Splash {
	bool isFree() const { return state < 0; }

	int x = 0, y = 0, dir = 1;
	int frame = 0;
	int state = -1; // its age in steps
};

/** It rises for a while. */
struct Lantern {
	int x, y;
	int steps = 0;
};

During<Array<FlyText>> flyTexts{thisMap, 5};
During<Array<Splash>> splashes{thisMap, 2};
During<std::vector<Lantern>> lanterns{thisMap};
Array<Ref<Image>> imgSplash;

/** How a colour code is written. Without a text of its own, the slot's. */
struct Writing {
	int colour;
	Ref<mFont>* font;
	Ref<mFont>* shadow;
	const char* text;
};

const Writing writings[] = {
	{mFont::RED, &mFont::bigNumber_red, nullptr, nullptr},
	{mFont::FATAL, &mFont::bigNumber_red, nullptr, nullptr},
	{mFont::YELLOW, &mFont::bigNumber_yellow, nullptr, nullptr},
	{mFont::GREEN, &mFont::bigNumber_green, nullptr, nullptr},
	{mFont::ORANGE, &mFont::bigNumber_orange, nullptr, nullptr},
	{mFont::FATAL_ME, &mFont::bigNumber_While, &mFont::numberb_red, nullptr},
	{mFont::MISS, &mFont::bigNumber_blue, nullptr, "Né"},
	{mFont::MISS_ME, &mFont::bigNumber_red, nullptr, "Né"},
	{mFont::ADDMONEY, &mFont::tahoma_7_yellow, &mFont::tahoma_7_red, nullptr},
};

void paint(mGraphics& g, const FlyText& fly)
{
	// A colour that is not in the table draws nothing, though the text still runs its way and
	// holds its slot.
	const auto* writing = std::ranges::find(writings, fly.colour, &Writing::colour);
	if (writing == std::end(writings) || fly.isFree() || !GameCanvas::isPaint(fly.x, fly.y))
		return;
	// The choice between the two makes a temporary string, which the reference keeps alive until
	// the end of the function.
	const std::string& text = writing->text ? writing->text : fly.text;
	const mFont& font = **writing->font;
	if (writing->shadow)
		font.drawString(g, text, fly.x, fly.y, mFont::CENTER, *writing->shadow);
	else
		font.drawString(g, text, fly.x, fly.y, mFont::CENTER);
}

} // namespace

void startFlyText(const std::string& flyString, int x, int y, int dx, int dy, int color)
{
	const auto free = std::ranges::find_if(flyTexts, &FlyText::isFree);
	if (free != flyTexts.end())
		*free = {.text = flyString, .colour = color, .x = x, .y = y, .dx = dx, .dy = dy, .state = 0};
}

void updateFlyText()
{
	for (FlyText& fly : flyTexts) {
		if (fly.isFree())
			continue;
		// Only the way up or down counts. With a `dy` of -5 the state reaches 30 after six steps
		// and the slot is freed in the seventh, so a text needs a `dy` other than 0 to come to its
		// end.
		fly.state += std::abs(fly.dy);
		if (fly.state > flyDistance)
			fly.state = -1;
		fly.x += fly.dx;
		fly.y += fly.dy;
	}
}

void paintFlyText(mGraphics& g)
{
	for (const FlyText& fly : flyTexts)
		paint(g, fly);
}

bool startSplash(int x, int y, int dir)
{
	// Filling the whole slot anew also sets the frame back to 0, so a reused slot does not start
	// with its last picture.
	const auto free = std::ranges::find_if(splashes, &Splash::isFree);
	if (free == splashes.end())
		return false;
	*free = {.x = x, .y = y, .dir = dir, .state = 0};
	return true;
}

void updateSplash()
{
	for (Splash& splash : splashes) {
		if (splash.isFree())
			continue;
		splash.x += splash.dir * 4;
		splash.y--;
		// Freed in the sixth step. Until then states 0 and 1 show picture 0, 2 and 3 picture 1, 4
		// and 5 picture 2.
		if (++splash.state >= splashSteps)
			splash.state = -1;
		else
			splash.frame = splash.state / 2 % 3;
	}
}

void paintSplash(mGraphics& g)
{
	for (const Splash& splash : splashes) {
		if (splash.isFree())
			continue;
		const Ref<Image>& image = imgSplash[splash.frame];
		g.drawRegion(image, 0, 0, getImageWidth(image), getImageHeight(image), mGraphics::facing(splash.dir),
					 splash.x, splash.y, mGraphics::CENTRED);
	}
}

void loadSplash()
{
	if (imgSplash)
		return;
	imgSplash = Array<Ref<Image>>(3);
	for (int i = 0; i < imgSplash.length(); i++)
		imgSplash[i] = GameCanvas::loadImage(text("/e/sp", i));
}

void startLanterns(int x, int y) { lanterns.push_back({x, y}); }

void updateLanterns()
{
	constexpr int speed = 3, life = 51;
	for (Lantern& lantern : lanterns) {
		lantern.y -= speed;
		lantern.steps++;
	}
	// After the move, so a lantern goes in its 51st step, when it has risen 51 * 3 = 153 pixels.
	std::erase_if(lanterns, [](const Lantern& lantern) { return lantern.steps >= life; });
}

void paintLanterns(mGraphics& g)
{
	// Chosen by the common tick, so all lanterns flicker together.
	const int picture = GameCanvas::gameTick % 10 < 8 ? 1292 : 1291;
	for (const Lantern& lantern : lanterns)
		SmallImage::drawSmallImage(g, picture, lantern.x, lantern.y, 0, mGraphics::CENTRED);
}

} // namespace vestarn::MapEffects
