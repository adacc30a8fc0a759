#pragma once

#include <cstdint>

#include "core/Ref.h"
#include "shell/Image.h"
#include "shell/mScreen.h"

namespace vestarn {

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
	int mfx = 0, mfy = 0; // the pointer, on the picture
	int mpoint = -1;      // the map under it, -1 for none
	int taskmapId = -1;   // the map that the quest leads to, below 0 for none
	int mcmx = 0, mcmy = 0;

private:
	struct Point {
		int x, y;
	};

	bool hasMarker(int mapId) const;
	Point markerOf(int mapId) const;

	/** Places for what shows; the pointer goes to where the player is. */
	void resetCMLim();
	void findMapNearestPoint();
	void changeMode();
	void close();

	void followPointerWithCamera();
	void moveCamera();
	void movePointerByKeys();
	void drag();
	void tap();

	void paintCurrentMap(mGraphics& g) const;
	void paintWorld(mGraphics& g) const;
	void paintQuestMap(mGraphics& g) const;
	void paintNameOfChosen(mGraphics& g, int labelY) const;
	void paintLegend(mGraphics& g) const;

	Ref<Image> imgMap, imgX, imgPointer;
	int mapW = 0, mapH = 0;
	int dx = 0, dy = 0; // centres a picture smaller than the screen
	int xM = 0, yM = 0; // where the current map is drawn
	int maxPX = 0, maxPY = 0;
	int mcmtoX = 0, mcmtoY = 0;
	int mcmdx = 0, mcmdy = 0; // parts of a pixel
	int mcmxLim = 0, mcmyLim = 0;
	int lastpoint = -1; // the map tapped last, -1 for none
	bool isDragged = false;
	int lastX = 0, lastY = 0;
};

} // namespace vestarn
