#pragma once

#include "shell/Card.h"

/** The view of the map and the visible part of its grid. */
namespace vestarn::GameScr {

/** What the camera sees: where its upper left corner lies on the map, and its size. */
inline Card view;

inline int cameraGoalX = 0, cameraGoalY = 0;
inline int cameraRestX = 0, cameraRestY = 0; // parts of a pixel
inline int firstColumn = 0, firstRow = 0, endColumn = 0, endRow = 0;

/** Sizes of the view for the canvas and the map as they are now. */
void loadCamera(bool fullScreen);
void updateCamera();

/** The part of the grid that the camera sees from where it stands now. */
void setVisibleTiles();

/** The ground trembles for a moment. */
void shakeCamera();

} // namespace vestarn::GameScr
