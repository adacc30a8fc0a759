/*
 * Goes through the practice world's maps and writes those that clients know into one folder, each
 * as a file named by its number.
 */
#include "practice/Ground.h"

#include <filesystem>
#include <fstream>
#include <iostream>

/** Writes the maps that clients bring themselves: width, height, then a tile number for each cell. */
int main(int count, char** words)
{
	if (count != 2) {
		std::cerr << "usage: write-maps FOLDER\n";
		return 2;
	}
	const std::filesystem::path folder = words[1];
	std::filesystem::create_directories(folder);
	for (const practice::MapRow& map : practice::worldMaps()) {
		if (!map.knownToClients)
			continue;
		const practice::Ground ground(map);
		std::ofstream file(folder / std::to_string(map.id), std::ios::binary);
		// One byte each, so neither may exceed 255.
		file.put(static_cast<char>(ground.columns())).put(static_cast<char>(ground.height()));
		file.write(reinterpret_cast<const char*>(ground.tiles().data()),
				   static_cast<std::streamsize>(ground.tiles().size()));
		// Also catches a file that couldn't be opened: the stream stays failed.
		if (!file) {
			std::cerr << "write-maps: can't write map " << map.id << "\n";
			return 1;
		}
	}
}
