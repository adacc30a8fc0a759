#pragma once

#include "core/Ref.h"

namespace vestarn {
class Image;
} // namespace vestarn

/** Pictures that the game screen, the panels and the widgets share; loaded once. */
namespace vestarn::Images {

inline Ref<Image> imgEggMonters, imgSelect, imgMatcho, imgFiremoto;
inline Ref<Image> imgEffMob, imgEffMob1, imgEffMob2, imgEffMob3, imgsmokeFollow;
inline Ref<Image> imgTf, imgMenu1, imgMenu2, imgButton, imgButton2;
inline Ref<Image> imgHpp, imgMpp, imgRight, imgRight2, imgSkill;
inline Ref<Image> imgLbtn, imgLbtnFocus, imgArrow, imgArrow2, imgChat, imgFocus;
inline Ref<Image> imgMapBorder, imgAnalog1, imgAnalog2;

/** Loads all of them, and the versions of the stored game data. */
void load_GameScr();

/** The tiles of the current map again. */
void loadImg();

} // namespace vestarn::Images
