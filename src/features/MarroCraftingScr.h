#pragma once

#include <array>

#include "features/FeatureScr.h"

namespace vestarn {

/** The workshop for tools: what can be made of four materials, and what becomes material again. */
class MarroCraftingScr : public OnlyFeatureScr<MarroCraftingScr> {
public:
	MarroCraftingScr();

private:
	/** In the order of the wallet. */
	using Materials = std::array<std::int64_t, 4>;

	struct Recipe {
		int id;
		std::string name;
		int itemId;
		std::string itemName;
		int icon, quantity, requiredClass;
		std::string className;
		int requiredLevel;
		Materials cost;
		std::int64_t yen, xu;
		int luong;
		bool ready;
	};
	struct Recycle {
		int slot, itemId;
		std::string name;
		int icon, level, upgrade;
		bool locked;
		Materials returns;
	};
	enum { craftTab, recycleTab };

	static Materials readMaterials(myReader& in);

	void ask() override;
	void readAnswer(myReader& in) override;
	int rowCount() const override;
	std::int64_t rowId(int index) const override;
	SoftKeys keys() override;
	void recycle(const Recycle& item);
	std::string emptyText() const override;
	void paintAround(mGraphics& g, const Card& panel) const override;
	void paintRow(mGraphics& g, const Card& row, int index) const override;
	void paintRecipe(mGraphics& g, const Card& row, const Recipe& recipe) const;
	void paintRecycle(mGraphics& g, const Card& row, const Recycle& item) const;

	Materials stock_{};
	MyVector<Recipe> recipes_;
	MyVector<Recycle> items_;
};

} // namespace vestarn
