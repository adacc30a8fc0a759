#pragma once

namespace vestarn {

/** The clips of the game: effects over each other, and three players for what goes on. */
namespace Sound {

enum Clip : int {
	MLogin,
	MBClick,
	MTone,
	MSanzu,
	MChakumi,
	MChai,
	MOshin,
	MEchigo,
	MKojin,
	MHaruna,
	MHirosaki,
	MOokaza,
	MGiotuyet,
	MHangdong,
	MDeKeu,
	MChimKeu,
	MBuocChan,
	MNuocChay,
	MBomMau,
	MKiemGo,
	MKiem,
	MTieu,
	MKunai,
	MCung,
	MDao,
	MQuat,
	MCung2,
	MTieu2,
	MTieu3,
	MKiem2,
	MKiem3,
	MDao2,
	MDao3,
	MCung3,
	clipCount
};

/** What the player has set. Without it nothing new starts. */
inline bool isSound = true;

void init();
void play(int id, float volume);

/** Of a key or a button. */
void click();

/** Ends every effect. */
void stop();

/** Ends everything that plays. */
void stopAllBg();

void playSoundBGLoop(int id, float volume);
void stopSoundBG();
bool isPlayingSoundBG();
float volumeSoundBG();
void setVolumeSoundBG(float volume);

void playSoundRun(int id, float volume);
bool isPlayingSound();

} // namespace Sound
} // namespace vestarn
