/*
 * Chooses zoom 1 or 2 by the number of pixels on the screen and derives the logical size from it,
 * so create() has to run before either is used. On a PC, 800 by 600 just reaches zoom 2 and gives
 * 402 by 302.
 */
#include "host/Device.h"
#include "shell/Main.h"
#include "shell/mGraphics.h"

namespace vestarn::MotherCanvas {

void create()
{
	zoomLevel = 1;
	w = getWidth();
	h = getHeight();
	if (w * h >= (host::isPC() ? 480'000 : 240'000))
		zoomLevel = 2;
	mGraphics::zoomLevel = zoomLevel;
	if (host::isPC() || zoomLevel == 2) {
		newWidth = w / zoomLevel + 2;
		newHeight = h / zoomLevel + 2;
	}
	Main::doClearRMS();
	if (zoomLevel == 2) {
		addL = 1;
		addR = 0;
	}
}

int getWidth() { return static_cast<int>(ScaleGUI::WIDTH); }
int getHeight() { return static_cast<int>(ScaleGUI::HEIGHT); }
int getWidth_new() { return zoomLevel == 1 ? getWidth() : newWidth; }
int getHeight_new() { return zoomLevel == 1 ? getHeight() : newHeight; }

} // namespace vestarn::MotherCanvas
