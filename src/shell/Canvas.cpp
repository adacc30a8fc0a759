/*
 * Runs the game one step and one frame at a time: update goes through the table of steps and paint
 * through the table of layers, in the order they stand there. Both work on the shared state of
 * GameCanvas, above all the current screen, the dialog in front, the menu and isLoading.
 * initialise must come first, since the steps use the instance and the menu it makes; create then
 * loads the pictures, and initGameCanvas makes the front screens that a return to the servers
 * needs. Other code asks for that return by a flag, which a later step takes up.
 */
#include "shell/Canvas.h"

#include <utility>

#include "autoplay/Code.h"
#include "chars/DataSkillEff.h"
#include "chars/EffectIcons.h"
#include "core/Clock.h"
#include "core/Guard.h"
#include "core/Script.h"
#include "core/Time.h"
#include "data/mResources.h"
#include "features/renderers/BeastKinds.h"
#include "front/ChatTextField.h"
#include "front/Dialog.h"
#include "front/LanguageScr.h"
#include "front/LoginScr.h"
#include "front/Menu.h"
#include "front/RegisterScr.h"
#include "front/SelectServerScr.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Images.h"
#include "gamescreen/Info.h"
#include "gamescreen/Screen.h"
#include "handler/CharacterRecords.h"
#include "itempanels/UnderWay.h"
#include "net/Session.h"
#include "shell/Dialogs.h"
#include "shell/GameMidlet.h"
#include "shell/InFront.h"
#include "shell/Input.h"
#include "shell/Main.h"
#include "shell/Paint.h"
#include "shell/ServerLine.h"
#include "shell/SmallImage.h"
#include "shell/Timer.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"
#include "shell/mScreen.h"
#include "world/Background.h"
#include "world/Dust.h"
#include "world/TileMap.h"

namespace vestarn::GameCanvas {

namespace {

constexpr int logicalKeys = 33;
constexpr int idleSteps = 10'001;
constexpr int idleTime = 20'000; // milliseconds without a key

/** True for one step each time so many milliseconds have passed. */
struct Pulse {
	int every;
	bool& isOn;
	std::int64_t last = 0;

	// Whoever reads the flag sees it for one update: with 780, the step that finds 780 ms gone
	// turns it on, and the next turns it off whatever the time. Counting restarts from that step's
	// own time, so a late step is not made up for by a shorter wait.
	void update(std::int64_t now)
	{
		isOn = !isOn && now - last >= every;
		if (isOn)
			last = now;
	}
};

Ref<Image> imgShuriken;
int ageNoticeY = 0, ageNoticeWidth = 0;

Pulse pulses[] = {{780, isSlowPulse}, {7'800, isVerySlowPulse}};

void loadBorders()
{
	// The array has its five places from initialise, which gives "/hd/bd0" to "/hd/bd4". The first
	// is measured as the corner and the second as the line.
	for (int i = 0; i < imgBorder.length(); i++)
		imgBorder[i] = loadImage(text("/hd/bd", i));
	borderCornerW = getImageWidth(imgBorder[0]);
	borderCornerH = getImageHeight(imgBorder[0]);
	borderLineW = getImageWidth(imgBorder[1]);
	borderLineH = getImageHeight(imgBorder[1]);
}

void setSize()
{
	w = MotherCanvas::getWidth_new();
	h = MotherCanvas::getHeight_new();
	halfW = w / 2;
	halfH = h / 2;
}

/** Nobody plays: the form for the login does not stay open for ever. */
void endWhenIdle()
{
	// The tick runs from 0 to 10,000 and starts again, so idleness is looked at once in 10,001
	// steps, not at the moment the 20 seconds are over. The star of paintShukiren turns by the
	// same counter.
	gameTick++;
	if (gameTick < idleSteps)
		return;
	gameTick = 0;
	// Without the test of loginScr, two empty references would be equal, and the game could end
	// before there is a form.
	if (loginScr && currentScreen == loginScr && !Session_ME::isLoggedIn &&
		Clock::steady() - lastTimePress > idleTime)
		GameMidlet::exit();
}

/** Right of the badge with the age. */
int ageNoticeLeft() { return getImageWidth(imgPlus12) + 4; }

void paintKiemduyetTime(mGraphics& g)
{
	constexpr int height = 16;
	if (!isKiemduyet)
		return;
	g.setColor(0);
	g.fillRect(0, ageNoticeY, w, height);
	g.drawImage(imgPlus12, 0, ageNoticeY);
	// The clip starts right of the badge, so text that has run off to the left does not cover it.
	g.setClip(ageNoticeLeft(), ageNoticeY, w, height);
	mFont::tahoma_7b_yellow->drawString(g, mResources::kiemduyet, ageNoticeLeft() + ageNoticeX, ageNoticeY,
										mFont::LEFT);
}

/** A notice that fits stands still. */
void updateTimeplay()
{
	ageNoticeWidth = mFont::tahoma_7b_yellow->getWidth(mResources::kiemduyet);
	if (ageNoticeLeft() + ageNoticeWidth <= w)
		return;
	// One pixel a step. On a width of 320 the text starts again at 320 and needs 761 steps to
	// reach -441.
	ageNoticeX--;
	if (ageNoticeX <= -441)
		ageNoticeX = w;
}

void updateCounters()
{
	for (Pulse& pulse : pulses)
		pulse.update(Clock::steady());
	if (taskTick >= 1)
		taskTick--;
	endWhenIdle();
	if (isKiemduyet)
		updateTimeplay();
}

void updateDialogOrMenu()
{
	// Goes first, so that a dialog brought forward here is already the one in front when the keys
	// are given out below.
	Dialogs::update();
	if (const auto top = InFront::top(); top == InFront::dialog) {
		// The extra reference keeps the dialog alive until its update returns, even when
		// currentDialog is emptied meanwhile.
		Ref<Dialog>(currentDialog)->update(); // its answer may close it
	} else if (top == InFront::menu) {
		menu->updateMenu();
		menu->updateMenuKey();
	}
}

void updateScreen()
{
	// Held here because the update may switch to another screen while this one is still running.
	const Ref<mScreen> screen = currentScreen;
	if (isLoading)
		ChatTextField::gI().update(); // whoever writes goes on
	else if (screen)
		screen->update();
}

bool isInWorld() { return Session_ME::isLoggedIn && GameScr::instance && hasOwnCharacter(); }

/** Behind any other screen the world goes on. */
Ref<mScreen> stageBehind()
{
	// A stage that is itself the current screen is left out, or it would be updated and advanced
	// twice in a step.
	const bool isBehind = isInWorld() && currentScreen && !currentScreen->isStage();
	return isBehind && !isLoading ? Ref<mScreen>(GameScr::instance) : nullptr;
}

void updateStageBehind()
{
	if (const Ref<mScreen> stage = stageBehind())
		stage->update();
}

void updateScreenKeys()
{
	const Ref<mScreen> screen = currentScreen;
	if (!screen || !InFront::isFree(InFront::screen))
		return;
	if (isLoading)
		clearKeyPressed(); // nobody sees what it would mean
	else
		screen->updateKey();
}

void returnToLogin()
{
	// The flag is cleared before the work starts, so a reset that fails is not tried again in each
	// following step.
	if (std::exchange(instance->resetsToLogin, false))
		doResetToLoginScr();
}

void advanceScreen()
{
	const Ref<mScreen> screen = currentScreen;
	if (screen && !isLoading)
		screen->advance();
	if (const Ref<mScreen> stage = stageBehind())
		stage->advance();
}

/** A failing step never stops the ones after it. */
const struct {
	// The order counts. Screens and dialogs see a released pointer before the step for clicks
	// clears it, so one that nobody took does not reach the next update. The return to the servers
	// comes after the keys, so no screen is torn down in the middle of handling its own.
	const char* name;
	void (*run)();
} steps[] = {
	{"counters", updateCounters},
	{"dialog or menu", updateDialogOrMenu},
	{"screen", updateScreen},
	{"world behind the screen", updateStageBehind},
	{"keys of the screen", updateScreenKeys},
	{"timer", Timer::update},
	{"information box", InfoDlg::update},
	{"return to the servers", returnToLogin},
	{"answer of the server", ServerLine::watchForAnswer},
	{"news of the server", ServerLine::watchForNews},
	{"failed connection", ServerLine::takeFailedConnection},
	{"lost connection", ServerLine::takeLostConnection},
	{"clicks that nobody took", [] { isPointerJustRelease = false; }},
	{"counters of the screen", advanceScreen},
	{"requests about things", UnderWay::advance},
	{"missing pictures", SmallImage::advance},
	{"missing beasts", BeastKinds::advance},
	{"missing effects", DataSkillEff::advance},
	{"missing effect pictures", GameData::advance},
};

void paintScreen(mGraphics& g)
{
	const Ref<mScreen> screen = currentScreen;
	if (isLoading)
		ServerLine::paintLoading(g);
	else if (screen)
		screen->paint(g);
}

/** The game's screen has them among its own layers. */
void paintNotices(mGraphics& g)
{
	if (stageBehind())
		InfoMe::paint(g);
}

void paintDialogOrMenu(mGraphics& g)
{
	if (const auto top = InFront::top(); top == InFront::dialog)
		currentDialog->paint(g);
	else if (top == InFront::menu)
		menu->paintMenu(g);
}

/** From back to front. */
const struct {
	const char* name;
	void (*paint)(mGraphics& g);
} layers[] = {
	{"paint the screen", paintScreen},
	{"paint notices over other screens", paintNotices},
	{"paint the information box", InfoDlg::paint},
	{"paint the dialog or menu", paintDialogOrMenu},
	{"paint the age notice", paintKiemduyetTime},
};

} // namespace

void initialise()
{
	keyPressedz = keyHold = Array<bool>(logicalKeys);
	arrPos = Array<Position>(4);
	imgBorder = Array<Ref<Image>>(5);
	instance = make<Canvas>();
	menu = make<Menu>();
}

void create()
{
	setSize();
	// A width of 240 has touch control and counts as small, 320 has it and counts as large. Below
	// 240 there is none, but the flag for small is still set.
	isTouchControl = w >= 240;
	isTouchControlSmallScreen = w <= 319;
	isTouchControlLargeScreen = w >= 320;
	msgdlg = make<MsgDlg>();
	if (h <= 160)
		Paint::hTab = 15;
	Images::load_GameScr();
	initPaint();
	Dust::loadDust();
	Dust::loadWaterSplash();
	GameMidlet::loadLinkRMS();
	imgShuriken = loadImage("/u/f");
	loadBorders();
	imgClear = loadImage("/er");
	SmallImage::loadBigImage();
	mScreen::initPos();
	languageScr = make<LanguageScr>();
}

void initGameCanvas()
{
	setSize();
	loginScr = make<LoginScr>();
	selectsvScr = make<SelectServerScr>();
	regScr = make<RegisterScr>();
	inputDlg = make<InputDlg>();
	input2Dlg = make<Input2Dlg>();
}

void initPaint() { paintz = make<Paint>(); }

void update()
{
	const Ref<GameScr::Screen> inUse = GameScr::instance; // its own commands may drop it
	for (const auto& [name, run] : steps)
		guard(name, run);
}

void paint(mGraphics& g)
{
	for (const auto& [name, paintLayer] : layers) {
		// Each layer begins with no offset and the whole canvas as its clip, whatever the one
		// before has left behind.
		const mGraphics::Kept kept(g);
		resetTrans(g);
		guard(name, [&] { paintLayer(g); });
	}
}

void resetToLoginScr()
{
	// Painting goes back to the screen at once, while the reset itself waits for its step in
	// update, so this may be called from the middle of a screen's own work.
	isLoading = false;
	instance->resetsToLogin = true;
}

void doResetToLoginScr()
{
	// The new screen comes first: whatever fails below, the player already stands at the choice of
	// servers. Each of the following is guarded by itself, so one failure does not leave the rest
	// of the game open.
	selectsvScr->switchToMe();
	const struct {
		const char* name;
		void (*run)();
	} leavingTheGame[] = {
		{"end the scripts", Script::stopAll},
		{"drop the map's pictures", TileMap::resetDataImg},
		{"end the map", GameScr::leaveMap},
		{"end the login", [] { thisLogin.end(); }},
		{"close what was asked in the game", Dialogs::endQuestions},
		{"close the menu", [] { menu->showMenu = false; }},
		{"close the chat line", [] { ChatTextField::gI().close(); }},
		{"hide the information box", InfoDlg::hide},
		{"reset the camera",
		 [] {
			 GameScr::loadCamera(true);
			 // Set after loadCamera, so that this value is the one that stays.
			 GameScr::view.x = 100;
		 }},
		{"load the background", [] { Background::loadBG(TileMap::bgID); }},
	};
	for (const auto& [name, run] : leavingTheGame)
		guard(name, run);
}

Ref<Image> loadImage(const std::string& path)
{
	// Declared outside the guarded call, so a failed load returns an empty reference. At zoom 2,
	// "/hd/bd0" is looked for under "/x2/hd/bd0" in the resources.
	Ref<Image> image;
	guard(text("load the picture ", path),
		  [&] { image = Image::createImage(text(Main::res, "/x", mGraphics::zoomLevel, path)); });
	return image;
}

void paintShukiren(int x, int y, mGraphics& g, bool noRotate)
{
	constexpr int size = 16;
	// The frames stand below each other, 16 pixels high: tick 5 gives frame 2, cut out from 32
	// down.
	const int frame = noRotate ? 0 : gameTick % 3;
	g.drawRegion(imgShuriken, 0, frame * size, size, size, 0, x, y, mGraphics::CENTRED);
}

bool isPaint(int x, int y)
{
	using namespace GameScr;
	// The edges count as inside, and so do 30 pixels below the view: with a top of 100 and a
	// height of 200, y may be up to 330.
	return x >= view.x && x <= view.x + view.w && y >= view.y && y <= view.y + view.h + 30;
}

void resetTrans(mGraphics& g)
{
	// Moves are added to the present offset, so its negative brings it back to 0. The clip
	// follows, to be measured from the canvas's own corner.
	g.translate(-g.getTranslateX(), -g.getTranslateY());
	g.setClip(0, 0, w, h);
}

} // namespace vestarn::GameCanvas
