/*
 * Answers of the server to work on equipment: upgrades, gems, splitting, crystals and conversions.
 * The writers put the new sums of money and bag cells into the message, and the checks read them
 * back from OwnChar::items(). Template 1 of the item table and the filled cell of the bag must be
 * there beforehand.
 */
#include "chars/CharItems.h"
#include "data/Item.h"
#include "handler/Fields.h"
#include "handler/Samples.h"

namespace vestarn::samples {

namespace {

// Cell 1 of the bag holds a piece of equipment, and nothing lies on a bench.
constexpr int filledCell = 1, freeCell = 2, potion = 1;

const Ref<Item>& inCell(int cell) { return OwnChar::items().bag[cell]; }

Sample answer(std::string_view name, std::int8_t command, std::function<void(Fields&)> write,
			  std::function<bool()> isUnderstood)
{
	return {.name = name,
			.command = command,
			.write =
				[write = std::move(write)](myWriter& out) {
					Fields fields(out);
					write(fields);
				},
			.isUnderstood = std::move(isUnderstood)};
}

} // namespace

std::vector<Sample> workbench()
{
	// The three sums arrive as 7, 8, 9; the first must end up in luong and the last in yen.
	const auto isPaid = [] { return OwnChar::items().luong == 7 && OwnChar::items().yen == 9; };
	const auto hasPotion = [] { return inCell(freeCell) && inCell(freeCell)->template_->id == potion; };
	std::vector<Sample> all{
		answer(
			"upgrade", Cmd::UPGRADE,
			[](Fields& fields) {
				fields.b(1).i({7, 8, 9}).b(5);
			},
			isPaid),
		answer(
			"gem", Cmd::NGOCKHAM,
			[](Fields& fields) {
				fields.b(1).i({7, 8, 9}).b(5);
			},
			isPaid),
		answer(
			"split", Cmd::SPLIT,
			[](Fields& fields) {
				fields.b({1, freeCell}).s(potion);
			},
			hasPotion),
		answer(
			"crystal for coins", Cmd::UPPEARL,
			[](Fields& fields) {
				fields.b({1, freeCell}).s(potion).b({0, 0}).i(55);
			},
			[=] { return hasPotion() && OwnChar::items().xu == 55; }),
		answer(
			"crystal for kin", Cmd::UPPEARL_LOCK,
			[](Fields& fields) {
				// Here yen comes before xu, while the answer for coins carries xu alone.
				fields.b({1, freeCell}).s(potion).b({1, 0}).i({56, 57});
			},
			[=] { return hasPotion() && OwnChar::items().yen == 56 && OwnChar::items().xu == 57; }),
		answer(
			"other options", Cmd::DOI_OPTION,
			[](Fields& fields) {
				fields.b({filledCell, 13});
			},
			[] { return inCell(filledCell)->upgrade == 13; }),
		answer(
			"hand-over", Cmd::GIAODO, [](Fields& fields) { fields.b(0); }, [] { return true; }),
		answer(
			"conversion", Cmd::CONVERT_UPGRADE,
			[](Fields& fields) {
				// The same cell is named twice, first with 0 and then with 6; the later value is
				// the one that stays.
				fields.b({filledCell, 0, filledCell, 6});
			},
			[] { return inCell(filledCell)->upgrade == 6; }),
	};
	// answer() sets no envelope, and only the conversion needs one, so it has to remain the last
	// in the list.
	all.back().space = Cmd::NOT_MAP;
	return all;
}

} // namespace vestarn::samples
