#pragma once

#include <string>

#include "host/Host.h"
#include "shell/mGraphics.h"

namespace vestarn {

/** The client as the host calls it. */
namespace Main {

inline const std::string res = "res";
inline bool started = false;
inline bool isIpod = false, isAppTeam = false, isWp = false, IphoneVersionApp = false;
inline std::string IMEI;
inline int versionIp = 0, level = 0;
inline int updateCount = 0;
inline mGraphics g;

/** The window or the phone's screen that the client asks for. */
host::Window window();
host::Client& client();

/** Ends the application on a PC; a phone goes on. */
void exit();

/** Once in each run, as soon as the records can be read: what a server has sent for another zoom goes. */
void doClearRMS();

} // namespace Main

/** The zoom and the logical size of the screen. */
namespace MotherCanvas {

inline int zoomLevel = 1;
inline int w = 0, h = 0;
inline int newWidth = 0, newHeight = 0;
inline int addL = 0, addR = 0;

void create();
int getWidth();
int getHeight();
int getWidth_new();
int getHeight_new();

} // namespace MotherCanvas
} // namespace vestarn
