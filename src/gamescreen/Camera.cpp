#include "gamescreen/Camera.h"

#include "shell/Canvas.h"

namespace vestarn::GameScr {

void loadCamera(bool fullScreen)
{
	gW = GameCanvas::w;
	gH = GameCanvas::h;
}

void updateCamera() {}

} // namespace vestarn::GameScr
