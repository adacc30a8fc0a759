#pragma once

#include "practice/Tables.h"
#include "practice/Wire.h"

namespace practice {

/** The ground of a map, made from its rows of letters. */
class Ground {
public:
	static constexpr int cell = 24;

	explicit Ground(const MapRow& map);

	int columns() const { return static_cast<int>(rows_.front().size()); }
	int height() const { return static_cast<int>(rows_.size()); }
	int width() const { return columns() * cell; }
	/** What the client draws and walks on: a tile number for each cell, row by row. */
	const Bytes& tiles() const { return tileNumbers_; }
	/** The pixel row of the first surface at or below a point; the bottom of the map when there is none. */
	int floorBelow(int x, int y) const;
	/** Whoever has the feet there stands in it. */
	bool isWater(int x, int feet) const;
	int middleOf(const PlaceRow& thing) const { return thing.column * cell + cell / 2; }
	/** Where something of the map stands. */
	int floorBelow(const PlaceRow& thing) const { return floorBelow(middleOf(thing), thing.row * cell); }

private:
	std::vector<std::string_view> rows_;
	Bytes tileNumbers_;
};

} // namespace practice
