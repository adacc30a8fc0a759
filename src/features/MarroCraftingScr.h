#pragma once

#include <array>

#include "features/Pages.h"

namespace vestarn {

/** The workshop for tools: what can be made of four materials, and what becomes material again. */
class MarroCraftingScr : public OnlyFeatureScr<MarroCraftingScr, Paged<MarroCraftingScr>> {
public:
	MarroCraftingScr();
	static const Page pages[];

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

		/** Something else may lie in the same cell of the bag by then. */
		std::int64_t id() const { return std::int64_t{itemId} * 256 + slot; }
	};

	static Materials readMaterials(myReader& in);

	void ask() override;
	void readAnswer(myReader& in) override;
	SoftKeys recipeKeys();
	SoftKeys recycleKeys();
	void recycle(const Recycle& item);
	void paintAround(mGraphics& g, const Card& panel) const override;
	void paintRecipe(mGraphics& g, const Card& row, int index) const;
	void paintRecycle(mGraphics& g, const Card& row, int index) const;

	Materials stock_{};
	MyVector<Recipe> recipes_;
	MyVector<Recycle> items_;
};

} // namespace vestarn
