/*
 * Fills a map, paints it, and then removes monsters, ground items and NPCs one at a time,
 * expecting the picture to change each time. The map takes no step between these pictures, so a
 * change points to the object removed.
 */
#include <fstream>

#include "chars/Char.h"
#include "data/SkillRecords.h"
#include "gamescreen/World.h"
#include "support/BusyMap.h"
#include "support/Paper.h"

namespace vestarn {

/** With MAP_PICTURES=folder in the environment the picture is kept there, to be looked at. */
TEST(BusyMap, ShowsEverythingThatStandsOnIt)
{
	Paper paper(512, 300, 2);
	BusyMap map(practice::mapRows().front());
	// The view ends 48 above the map's lower edge: a height of 600 gives 252. A map lower than 348
	// is shown from 0.
	look(48, std::max(0, TileMap::pxh - 300 - 48));
	map.fill(12, 8, 5);
	Char::getMyChar()->mobFocus = GameScr::vMob.elementAt(3);
	Char::getMyChar()->npcFocus = GameScr::vNpc.elementAt(1);
	const auto paint = [&](mGraphics& g) { map.paint(g); };
	for (int i = 0; i < 3; i++) {
		map.step();
		paper.paint(paint);
		map.sendIcons();
	}
	if (const char* folder = std::getenv("MAP_PICTURES")) {
		const Bytes& picture = paper.paint(paint).encoded();
		std::ofstream(std::string(folder) + "/busy.png", std::ios::binary)
			.write(reinterpret_cast<const char*>(picture.begin()), picture.length());
	}

	// Each leaves its mark on the picture.
	const auto pixels = [&] {
		paper.paint(paint);
		std::vector<int> all;
		for (int y = 0; y < paper.height(); y++)
			for (int x = 0; x < paper.width(); x++)
				all.push_back(paper.at(x, y));
		return all;
	};
	auto before = pixels();
	const auto leaves = [&](auto& list) {
		// Goes through a snapshot, since the loop removes elements from the list itself.
		for (const auto& each : list.snapshot()) {
			list.removeElement(each);
			auto after = pixels();
			EXPECT_NE(before, after);
			// The next object is compared with the picture that lacks all those removed before it.
			before = std::move(after);
		}
	};
	leaves(GameScr::vMob);
	leaves(GameScr::vItemMap);
	leaves(GameScr::vNpc);
}

} // namespace vestarn
