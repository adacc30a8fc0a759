/*
 * Paints a character onto a small sheet and reads the pixels, so states, skills, effects, name
 * lines and the health bar are judged by what can be seen. Every picture is a block of one plain
 * colour, and finding that colour means that the picture was drawn. Tests change the character,
 * call advance() to move its state on, and then paint. Painting itself must change nothing, which
 * one test checks on its own.
 */
#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "chars/CharEffects.h"
#include "chars/CharLooks.h"
#include "chars/CharOverhead.h"
#include "chars/CharSkills.h"
#include "chars/Effect.h"
#include "chars/SkillPictures.h"
#include "chars/World.h"
#include "data/Item.h"
#include "data/PaintRecords.h"
#include "data/SkillRecords.h"
#include "gamescreen/Camera.h"
#include "gamescreen/World.h"
#include "host/Drawing.h"
#include "shell/Image.h"
#include "shell/SmallImage.h"
#include "shell/mFont.h"
#include "support/Paper.h"

namespace vestarn {
namespace {

constexpr int figure = 0x20C020, grave = 0x8080FF, shadow = 0xFF8080, flame = 0xFFC000;

void addIcon(int id, int w, int h, int colour)
{
	auto entry = make<MyImage>();
	// The high byte makes the block opaque; the tests compare the colour without it.
	entry->img = imageOf(w, h, [=](int, int) { return 0xFF000000 | colour; });
	SmallImage::imgNew.put(id, entry);
}

Ref<EffectCharPaint> effectOf(int frames)
{
	auto effect = make<EffectCharPaint>();
	// With 0 frames this is an effect that exists but has nothing to show.
	effect->arrEfInfo = Array<EffectInfoPaint>(frames);
	effect->arrEfInfo.fill({.idImg = 9001, .dy = -60});
	return effect;
}

/** Somebody else in the middle of a small view, made of plain blocks. */
struct Painted : testing::Test {
	Painted()
	{
		// The view is as large as the paper, so what is in view also lands on the sheet.
		GameScr::view.w = GameScr::view.h = 200;
		drawMap({"#########", "#########", "#########", "#########", "#########", "#########"});
		addIcon(9000, 10, 10, figure);
		addIcon(9001, 6, 6, flame);
		addIcon(1040, 10, 10, grave);
		addIcon(1195, 10, 10, shadow);
		GameScr::parts = Array<Ref<Part>>(30);
		for (int i = 0; i < GameScr::parts.length(); i++) {
			GameScr::parts[i] = make<Part>(i == 15 ? 3 : 1);
			// All parts share one icon, so the body shows in the figure's colour whichever parts
			// are chosen.
			GameScr::parts[i]->images.fill({.id = 9000});
		}
		// Skill steps count these from 1: effect 1 has two frames of flame, 2 is missing and 3 has
		// no frames.
		GameScr::effectPaints = {effectOf(2), nullptr, effectOf(0)};
		c->cx = 100, c->cy = 120;
		c->cHP = c->cMaxHP = 100;
		c->charID = 7;
		c->cName = "Lan";
		c->statusMe = Char::A_STAND;
	}

	/** A skill of so many like steps. */
	void play(const SkillInfoPaint& step, int steps)
	{
		c->skillPaint = make<SkillPaint>();
		c->skillPaint->skillStand = Array<SkillInfoPaint>(steps);
		c->skillPaint->skillStand.fill(step);
	}

	bool shows(int colour)
	{
		// Paints afresh on each call without advancing, so several colours can be asked about in
		// the same state.
		paper.paint([&](mGraphics& g) { c->paint(g); });
		for (int y = 0; y < paper.height(); y++)
			for (int x = 0; x < paper.width(); x++)
				if (paper.at(x, y) == colour)
					return true;
		return false;
	}

	Paper paper{200, 200};
	Ref<Char> c = make<Char>();
};

TEST_F(Painted, EveryStateHasItsPicture)
{
	const struct {
		const char* name;
		int state;
		bool isInvisible, isMine;
		int shown; // the one of the colours that shows
	} cases[] = {
		{"standing", Char::A_STAND, false, false, figure},
		{"running", Char::A_RUN, false, false, figure},
		{"dead", Char::A_DEAD, false, false, grave},
		{"hidden", Char::A_HIDE, false, false, 0},
		{"invisible", Char::A_STAND, true, false, 0},
		{"invisible to others", Char::A_STAND, true, true, shadow},
	};
	for (const auto& row : cases) {
		c->statusMe = row.state;
		c->isInvisible = row.isInvisible;
		// Being invisible hides somebody else completely, while the own character is still seen by
		// its player as a shadow.
		c->me = row.isMine;
		c->advance();
		// A row with 0 matches none of the three colours, so nothing at all may show.
		for (const int colour : {figure, grave, shadow})
			EXPECT_EQ(shows(colour), colour == row.shown) << row.name << ' ' << std::hex << colour;
	}
}

TEST_F(Painted, ABrokenSkillStillShowsTheBodyAndEnds)
{
	constexpr int steps = 4;
	// Wrong in several ways at once: a body frame of 500, effects beyond both ends of the table,
	// one without frames, and an arrow that has not been set up. The skill must still go through
	// its four steps.
	play({.status = 500, .starts = {{{.effectId = 99}, {.effectId = -3}, {.effectId = 3}}}, .arrowId = 77},
		 steps);
	for (int i = 1; i <= steps; i++) {
		c->advance();
		EXPECT_TRUE(shows(figure));
		EXPECT_FALSE(shows(flame));
		EXPECT_EQ(c->indexSkill, i);
	}
	EXPECT_FALSE(c->arrow);
}

TEST_F(Painted, ASkillShowsItsEffectsWhileTheyLast)
{
	play({.status = 3, .starts = {}}, 5);
	// Only the second step starts the flame. It has two frames, so it shows in that step and the
	// next, which gives ".**..".
	c->skillPaint->skillStand[1].starts[0].effectId = 1;
	std::string shown;
	for (int i = 0; i < 5; i++) {
		c->advance();
		shown += shows(flame) ? '*' : '.';
	}
	EXPECT_EQ(shown, ".**..");
	EXPECT_EQ(c->cf, 3);
}

TEST_F(Painted, AHitLandsOnceAndOutOfSightNotAtAll)
{
	const auto target = make<Char>();
	target->cx = 140, target->cy = 120;
	// Starts a fresh skill with one effect aimed at the target; used twice, since the first one is
	// spent.
	const auto strike = [&] {
		play({}, 9);
		c->effPaints = Array<Ref<EffectPaint>>(1);
		c->effPaints[0] = make<EffectPaint>();
		c->effPaints[0]->eChar = target;
		c->effPaints[0]->effCharPaint = GameScr::effectPaints[0];
	};
	strike();
	c->advance();
	EXPECT_EQ(target->isInjure, 4);
	EXPECT_TRUE(shows(flame));
	// Cleared by hand so that a second hit from the same effect would be noticed below.
	target->isInjure = 0;
	c->advance();
	EXPECT_TRUE(shows(flame));
	c->advance();
	EXPECT_FALSE(shows(flame));
	EXPECT_EQ(target->isInjure, 0);

	strike();
	// Far outside the view of 200 pixels: the skill is dropped at the next advance and its hit
	// with it.
	c->cx = 1000;
	c->advance();
	EXPECT_FALSE(c->skillPaint);
	EXPECT_EQ(target->isInjure, 0);
}

TEST_F(Painted, PaintingTwiceChangesNothing)
{
	// Sets a skill and further effects going, so that there are frames which a careless paint
	// could move on.
	play({.starts = {{{.effectId = 1}}}}, 9);
	callEff(*c, 0);
	c->callEffTask(0);
	c->advance();
	// The counters that animate the character. A paint that turned one of them might still give
	// the same picture this time, so they are compared as well as the pixels.
	const auto state = [this] {
		return std::tuple(c->cf, c->indexSkill, (*c->layers)[0].frame, c->effects->latest.frame,
						  c->effects->news.frame, c->looks->tickCoat, c->looks->head,
						  c->looks->heightCharName);
	};
	const auto before = state();
	const Bytes first = paper.paint([&](mGraphics& g) { c->paint(g); }).encoded();
	EXPECT_EQ(paper.paint([&](mGraphics& g) { c->paint(g); }).encoded(), first);
	EXPECT_EQ(state(), before);
}

TEST_F(Painted, LinesOverTheHeadStackUp)
{
	c->cClanName = "Rồng Xanh";
	c->ctypeClan = 4;
	c->decorations->titleName = "Đại hiệp";
	// The focus of the own character is on this one, which together with paintName brings out the
	// lines above its head.
	Char::getMyChar()->charFocus = c;
	c->advance();
	paper.paint([&](mGraphics& g) { c->paint(g); });

	const auto lines = host::shownTexts();
	const auto top = [&](std::string_view text) {
		// Takes the first text that matches, and 0 if there is none, so a missing line fails
		// without reading past the end.
		const auto found = std::ranges::find(lines, text, &host::ShownText::text);
		EXPECT_NE(found, lines.end()) << text;
		return found == lines.end() ? 0 : found->y;
	};
	const int line = mFont::tahoma_7->getHeight();
	EXPECT_LE(top("Đại hiệp") + line, top("Rồng Xanh"));
	// These two lines may overlap by one pixel.
	EXPECT_LE(top("Rồng Xanh") + line - 1, top("Lan"));
	EXPECT_LE(top("Lan") + line, c->cy - c->ch - 5);
	EXPECT_EQ(c->cy - c->looks->heightCharName + 1, top("Đại hiệp") - 1); // its shadow is painted first

	c->cvx = 3; // the title is for those who stand still
	const int height = c->looks->heightCharName;
	c->advance();
	EXPECT_LT(c->looks->heightCharName, height);
	c->paintName = false;
	Char::getMyChar()->charFocus = nullptr;
	c->advance();
	// With neither name nor focus no lines are left, just the gap of 5 over the head.
	EXPECT_EQ(c->looks->heightCharName, c->ch + 5);
}

TEST_F(Painted, TheBarShowsTheHealthThatIsLeft)
{
	// Strong red without any blue; green is left open, so orange and yellow count too.
	const auto isRed = [](int colour) { return colour >> 16 > 0x80 && (colour & 0xFF) == 0; };
	c->nClass = make<NClass>();
	c->nClass->classId = 1;
	const struct {
		std::int64_t health;
		// Of 26 pixels, half the health gives 13. One hundredth would round to nothing but still
		// shows 2, and 900 of 100 stays at the full width.
		int state, width;
	} cases[] = {{100, Char::A_STAND, 26},
				 {50, Char::A_STAND, 13},
				 {1, Char::A_STAND, 2},
				 {900, Char::A_STAND, 26},
				 {50, Char::A_DEAD, 0}};
	for (const auto& row : cases) {
		c->cHP = row.health;
		c->statusMe = row.state;
		paper.paint([&](mGraphics& g) { paintHp(*c, g, 20, 20); });
		int width = 0;
		for (int x = 20; x <= 46; x++)
			width += isRed(paper.at(x, 22));
		// The outline takes the first column, and lies beside the last one.
		EXPECT_EQ(width, std::max(0, row.width - 1)) << row.health;
	}
}

} // namespace
} // namespace vestarn
