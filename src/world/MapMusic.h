#pragma once

/** What is heard on a map: its theme, and the water. */
namespace vestarn::MapMusic {

void loadMusicBackground();
void updateMusic();
void setPosWater();

} // namespace vestarn::MapMusic
