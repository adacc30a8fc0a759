#pragma once

#include <cstdint>

#include "chars/Frame.h"
#include "core/Array.h"
#include "core/Containers.h"
#include "core/Ref.h"
#include "shell/SmallImage.h"

namespace vestarn {

class DataInputStream;
class mGraphics;

/**
 * An animation whose description and picture come from the server: an effect on a character or a monster, a
 * piece of fashion, or a horse with what its rider needs.
 */
class DataSkillEff {
public:
	/** A piece of fashion or a horse: its owner chooses the frame. */
	DataSkillEff(int idEff, bool isHorse);

	/** An effect that plays by itself. `timelive`: -1 for ever, 0 once, else for so many milliseconds. */
	DataSkillEff(int idEff, std::int64_t timelive, int miliSecondWait, bool isHead);

	/** Reads the description, or asks for it at most once a second. */
	void loadnew();
	void loadData(const Bytes& description);

	/** Asks for the descriptions that were missed, also by paints; each step. */
	static void advance();

	/** True when it was there already; otherwise tries to load it. */
	bool isHavedata();

	void setTypeEff(std::int64_t timelive);
	void update();

	void setWait(bool isOn);
	int getWidth() const { return frameW; }
	int getHeight() const { return frameH; }

	void paintTopEff(mGraphics& g, int x, int y) const;
	void paintBottomEff(mGraphics& g, int x, int y) const;

	/** A chosen frame, mirrored for `rotale` 2 and 6. */
	void paintTopEff_new(mGraphics& g, int x, int y, int frame, int rotale) const;
	void paintBottomEff_new(mGraphics& g, int x, int y, int frame, int rotale) const;

	enum End { NORMAL, REMOVE_BY_FRAME, REMOVE_BY_TIME, NO_REMOVE };

	int idEff;
	bool isHorse = false;
	bool isHead = false;
	bool isLoadData = false;
	Array<SmallImage> smallImage; // regions of the picture
	MyVector<Ref<FrameEff>> listFrame;
	Array<std::int8_t> sequence;
	int place = 0; // place in the sequence
	int Frame = 0; // the frame that shows
	int frameW = 0, frameH = 0;

	int typeupdate = NORMAL;
	std::int64_t timelive = 0;
	int miliSecondWait = 0;
	bool wait = false; // pauses, and does not show
	std::int64_t timeWait = 0;
	bool wantDestroy = false; // over: the owner removes it
	std::int64_t timeRemove = 0;

	// Of a horse: frames of the rider, sequences of the horse, and where the rider sits.
	Array<std::int8_t> FrameChar, ActionStand, ActionMove, ActionJum, ActionFall;
	int nHorseFrame = 0, dxHorse = 0, dyHorse = 0;

private:
	void read(DataInputStream in);
	void readHorse();
	void request();
	void endRun();
	void paintParts(mGraphics& g, const MyVector<PartFrame>& parts, int x, int y, bool isMirrored) const;

	std::int64_t lastDataRequestAt_ = 0;
};

} // namespace vestarn
