#pragma once

/** The view of the map and the visible part of its grid. */
namespace vestarn::GameScr {

inline int gW = 0, gH = 0, gW2 = 0, gH2 = 0;
inline int gH23 = 0; // the own character is held at two thirds of the height
inline int gW6 = 0;  // how far the camera looks ahead
inline int cmdBarH = 0, cmdBarY = 0;

inline int cmx = 0, cmy = 0; // the map pixel in the upper left corner
inline int cmtoX = 0, cmtoY = 0;
inline int cmdx = 0, cmdy = 0; // parts of a pixel
inline int cmxLim = 0, cmyLim = 0;
inline int shaking = 0; // steps left
inline int gssx = 0, gssy = 0, gssxe = 0, gssye = 0, gssw = 0, gssh = 0;

/** Sizes of the view for the canvas and the map as they are now. */
void loadCamera(bool fullScreen);
void updateCamera();

/** The part of the grid that the camera sees from where it stands now. */
void setVisibleTiles();

/** The ground trembles for a moment. */
void shakeCamera();

} // namespace vestarn::GameScr
