#pragma once

#include "features/FeatureScr.h"

namespace vestarn {

/** What things cost on the player market, and the own goods there. */
class MarroMarketScr : public OnlyFeatureScr<MarroMarketScr> {
public:
	MarroMarketScr();

private:
	struct Price {
		int id;
		std::string name;
		int up, sys, sales;
		std::int64_t avg, min, max;
	};
	struct Listing {
		int id, itemId;
		std::string name;
		int icon, up;
		std::int64_t price;
		int left; // seconds
	};
	enum { pricesTab, mineTab };

	void ask() override;
	void readAnswer(myReader& in) override;
	int rowCount() const override;
	std::int64_t rowId(int index) const override;
	SoftKeys keys() override;
	std::string emptyText() const override;
	void paintAround(mGraphics& g, const Card& panel) const override;
	void paintRow(mGraphics& g, const Card& row, int index) const override;

	std::int64_t minPrice_ = 0, maxPrice_ = 0; // what may be asked
	MyVector<Price> prices_;
	MyVector<Listing> mine_;
};

} // namespace vestarn
