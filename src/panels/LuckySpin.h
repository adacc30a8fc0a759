#pragma once

#include <cstdint>

#include "itempanels/ItemPanel.h"

namespace vestarn {

/** Nine cards face down, of which the player turns one over. The auto-play does so without the panel. */
namespace LuckySpin {

constexpr int cards = 9, nobody = -1;

inline Array<std::int16_t> arrItemSprin; // what lay under the cards; missing while they are face down
inline int indexCard = nobody;           // the one that was turned over
inline std::int64_t timePoint = 0;       // when the server told what lay there

void flip(int card);
void startOver();
void reveal(const Array<std::int16_t>& templates);

} // namespace LuckySpin

class LuckySpinPanel : public ItemPanel {
public:
	void created();
	void update() override;

protected:
	Array<std::string> titles() const override;
	const Array<Ref<Item>>& items() const override { return items_; }
	Ref<Command> actionKey() override;
	MyVector<Grid> grids() const override;
	void paintCell(mGraphics& g, const Card& cell, int index) const override;
	void paintFooter(mGraphics& g, const Card& frame) const override;

private:
	Array<Ref<Item>> items_ = Array<Ref<Item>>(LuckySpin::cards); // empty cells: face down
};

} // namespace vestarn
