#pragma once

#include "features/Pages.h"

namespace vestarn {

/** What things cost on the player market, and the own goods there. */
class MarroMarketScr : public OnlyFeatureScr<MarroMarketScr, Paged<MarroMarketScr>> {
public:
	MarroMarketScr();
	static const Page pages[];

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

	void ask() override;
	void readAnswer(myReader& in) override;
	SoftKeys priceKeys();
	SoftKeys listingKeys();
	void paintAround(mGraphics& g, const Card& panel) const override;
	void paintPrice(mGraphics& g, const Card& row, int index) const;
	void paintListing(mGraphics& g, const Card& row, int index) const;

	std::int64_t minPrice_ = 0, maxPrice_ = 0; // what may be asked
	MyVector<Price> prices_;
	MyVector<Listing> mine_;
};

} // namespace vestarn
