#include "Scene.h"
#include "chars/CharItems.h"
#include "data/Item.h"
#include "itempanels/Hub.h"
#include "panels/PanelState.h"

namespace vestarn {
namespace {

constexpr int cells = 120;

/** Linh stands in the village, with another thing in each cell of her bag. */
void fillsBag()
{
	Guest& guest = Guest::gI();
	guest.entersTheWorld();
	guest.goesTo(Guest::village);
	const auto kinds = practice::itemRows();
	auto& bag = OwnChar::items().bag = Array<Ref<Item>>(cells);
	for (int cell = 0; cell < cells; cell++) {
		const auto item = bag[cell] = make<Item>();
		item->template_ = ItemTemplates::get(kinds[cell % kinds.size()].id);
		item->typeUI = Item::UI_BAG;
		item->indexUI = cell;
		item->quantity = 1 + cell % 3;
		item->upgrade = item->isTypeBody() ? cell % 17 : 0;
		item->expires = -1;
	}
	Hub::openOwn({Hub::bag});
	for (int step = 0; step < 100; step++) { // pictures come from the server meanwhile
		guest.player.waits();
		std::this_thread::sleep_for(std::chrono::milliseconds(2));
	}
}

/** Until the first picture with it: 40 ms, one step, are the limit. */
void openFullBag(benchmark::State& state)
{
	fillsBag();
	for (auto _ : state) {
		GameScr::resetButton();
		Hub::openOwn({Hub::bag});
		GameCanvas::update();
		host::beginPicture();
		GameCanvas::paint(Main::g);
		Main::g.reset();
	}
}
BENCHMARK(openFullBag)->Unit(benchmark::kMicrosecond);

/** 1.3 times plain SDL is the limit. */
void paintFullBag(benchmark::State& state)
{
	fillsBag();
	measurePictures(state, [] {});
	GameScr::resetButton();
}
BENCHMARK(paintFullBag)->UseManualTime()->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace vestarn
