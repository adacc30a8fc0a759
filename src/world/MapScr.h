#pragma once

#include <cstdint>

#include "core/Ref.h"
#include "shell/mScreen.h"

namespace vestarn {

class Image;

/** The map of the world, to look where one is and to travel; also shows the current map by itself. */
class MapScr : public mScreen {
public:
	static MapScr& gI();

	void switchToMe() override;
	void updateKey() override;
	void paint(mGraphics& g) override;
	SoftKeys softKeys() override;

	static inline Ref<MapScr> instance;

	bool modeCurrentMap = false;
	int pointerX = 0, pointerY = 0; // the pointer, on the picture
	int chosenMap = -1;             // the map under it, -1 for none
	int taskmapId = -1;             // the map that the quest leads to, below 0 for none
	int cameraX = 0, cameraY = 0;

private:
	struct Point {
		int x, y;
	};

	bool hasMarker(int mapId) const;
	Point markerOf(int mapId) const;

	/** Places for what shows; the pointer goes to where the player is. */
	void resetCMLim();
	void chooseNearestMap();
	void changeMode();
	void close();

	void followPointerWithCamera();
	void moveCamera();
	void movePointerByKeys();
	void drag();
	void tap();

	void findWayToQuest();
	void paintCurrentMap(mGraphics& g) const;
	void paintWayToQuest(mGraphics& g) const;
	void paintWorld(mGraphics& g) const;
	void paintQuestMap(mGraphics& g) const;
	void paintNameOfChosen(mGraphics& g, int labelY) const;
	void paintLegend(mGraphics& g) const;

	Ref<Image> imgMap_, imgX_, imgPointer_;
	int mapW_ = 0, mapH_ = 0;
	int dx_ = 0, dy_ = 0;                   // centres a picture smaller than the screen
	int currentMapX_ = 0, currentMapY_ = 0; // where the current map is drawn
	int pointerLimitX_ = 0, pointerLimitY_ = 0;
	int cameraGoalX_ = 0, cameraGoalY_ = 0;
	int cameraRestX_ = 0, cameraRestY_ = 0; // parts of a pixel
	int cameraLimitX_ = 0, cameraLimitY_ = 0;
	Point wayOut_{};      // where the way to the quest leaves the current map
	int nextMap_ = -1;    // and where it leads, -1 when it stays here
	int lastTapped_ = -1; // the map tapped last, -1 for none
	bool isDragged_ = false;
	int lastX_ = 0, lastY_ = 0;
};

} // namespace vestarn
