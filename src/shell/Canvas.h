#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <string>

#include "core/Array.h"
#include "core/Containers.h"
#include "core/Ref.h"

namespace vestarn {

class Command;
class Dialog;
class Image;
class Input2Dlg;
class InputDlg;
class LanguageScr;
class LoginScr;
class Menu;
class MsgDlg;
class Paint;
class RegisterScr;
class SelectServerScr;
class mGraphics;
class mScreen;

/**
 * The hub between the host and the screens: sizes, the current screen, the open dialog, the menu, the pulses
 * that animations follow. Input stands in shell/Input.h, the map's background in world/Background.h.
 */
namespace GameCanvas {

inline int w = 0, h = 0, halfW = 0, halfH = 0;

inline int borderCornerW = 0, borderCornerH = 0, borderLineW = 0, borderLineH = 0;

inline Ref<mScreen> currentScreen;
inline Ref<SelectServerScr> selectsvScr;
inline Ref<LoginScr> loginScr;
inline Ref<RegisterScr> regScr;
inline Ref<LanguageScr> languageScr;
inline Ref<Dialog> currentDialog; // in front; the next ones wait in shell/Dialogs.cpp
// The newest of each kind.
inline Ref<MsgDlg> msgdlg;
inline Ref<InputDlg> inputDlg;
inline Ref<Input2Dlg> input2Dlg;
inline Ref<Menu> menu;
inline Ref<Paint> paintz;

inline bool isLoading = false; // a map is loading: the screen is neither updated nor painted
inline bool lowGraphic = false;
inline bool isGPRS = true;
inline bool isMoveNumberPad = true;
inline bool isChangMapKey = false;
inline bool isTouch = true;
inline bool isTouchControl = false, isTouchControlSmallScreen = false, isTouchControlLargeScreen = false;
inline bool bRun = true;
inline bool isKiemduyet = false;      // the notice about the player's age runs along the top
inline bool isKiemduyet_info = false; // the identity form is asked for

// Raised by the threads of the session; the next update acts on them.
inline std::atomic<bool> isConnectFail{false};
inline std::atomic<bool> isDisconnected{false};

inline bool isSlowPulse = false, isVerySlowPulse = false; // true for one update every 780 and 7,800 ms
inline int gameTick = 0;
inline int taskTick = 0;
inline int ageNoticeX = 0;

inline Ref<Image> imgClear, imgPlus12;
inline Array<Ref<Image>> imgBorder;

struct Canvas : Shared {
	bool resetsToLogin = false;
};

inline Ref<Canvas> instance;

/** Everything that others use before the canvas is complete: flags of the keys, the menu, the listener. */
void initialise();

/** Makes the canvas and all that must exist before the first screen. */
void create();

/** Sizes and front screens. */
void initGameCanvas();
void initPaint();

void update();
void paint(mGraphics& g);

void resetToLoginScr();
void doResetToLoginScr();

void startOKDlg(const std::string& info);

/** OK closes it and does that. */
void startOK(const std::string& info, std::function<void()> act);
void startNotice(const std::string& info, const std::string& key, std::function<void()> act);
void startWaitDlg();
void startWaitDlg(const std::string& info);
void startWaitDlg(const std::string& info, std::function<void()> cancel);
void startWaitDlgWithoutCancel();
void startWaitDlgIpad(const std::string& info, bool isIpad);

/** Both answers close it and do what they say; the fire key answers yes. */
void startYesNoDlg(const std::string& info, std::function<void()> yes, std::function<void()> no = {});
void startYesNoDlg(const std::string& info, const Ref<Command>& cmdYes, const Ref<Command>& cmdNo);

/** Somebody else asks, maybe in the middle of a fight: the fire key answers after a second without it. */
void startQuestionOfOthers(const std::string& info, std::function<void()> yes, std::function<void()> no = {});

/** Closes the dialog in front. */
void endDlg();

/** The answer that only closes the question. */
Ref<Command> no();

/** Says one line, for what comes out of something later. */
Ref<Command> says(const std::string& line);

/** Offers a page of the web; opening it ends the game. */
void openWeb(const std::string& strLeft, const std::string& strRight, const std::string& url,
			 const std::string& str);

/** Offers to send a text message. */
void sendSms(const std::string& strLeft, const std::string& strRight, int port, const std::string& syntax,
			 const std::string& str);

/** A picture of the zoom's folder, such as "/hd/tf"; none when it is missing. */
Ref<Image> loadImage(const std::string& path);

/** The star that turns while the player waits. */
void paintShukiren(int x, int y, mGraphics& g, bool noRotate = false);

bool isPaint(int x, int y);
void resetTrans(mGraphics& g);

} // namespace GameCanvas
} // namespace vestarn
