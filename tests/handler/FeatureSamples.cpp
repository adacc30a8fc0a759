#include "features/MarroAchievementScr.h"
#include "features/MarroCraftingScr.h"
#include "features/MarroEquipmentCollectionScr.h"
#include "features/MarroJourneyScr.h"
#include "features/MarroMarketScr.h"
#include "features/MarroSeasonScr.h"
#include "features/MarroUtilityCenterScr.h"
#include "handler/Fields.h"
#include "handler/Samples.h"

namespace vestarn::samples {

namespace {

/** What the screen offers follows from what it was told: after a bad answer it only asks again. */
template <class Screen>
Sample shows(std::string_view name, std::int8_t command, std::string left, std::string center,
			 std::function<void(Fields&)> write)
{
	const auto offers = [](const Ref<Command>& key, const std::string& caption) {
		return caption.empty() ? !key : key && key->caption == caption;
	};
	return {.name = name,
			.space = Cmd::NOT_MAP,
			.command = command,
			.write =
				[=](myWriter& out) {
					Fields fields(out);
					write(fields);
				},
			.isUnderstood =
				[=] {
					const SoftKeys keys = Screen::gI().softKeys();
					return offers(keys.left, left) && offers(keys.center, center);
				}};
}

} // namespace

std::vector<Sample> featureScreens()
{
	using Centre = MarroUtilityCenterScr;
	return {
		shows<MarroSeasonScr>("season", Cmd::MARRO_SEASON, "Mục 1/3", "",
							  [](Fields& out) {
								  out.b({0, 1}).i(3).U("Mùa Hè").U("Vui").l(90'000).i(250);
								  out.s(1).i(1).U("Săn").U("Săn sói").U("Sói").l({3, 5}).i(50);
								  out.s(1).i(7).U("Mốc").i(200).b({0, 1}).l({100, 10}).i(1).U("");
								  out.s(1).b(1).U("minh").i(900);
							  }),
		shows<MarroMarketScr>("market", Cmd::MARRO_MARKET, "Tin của tôi", "Mở chợ",
							  [](Fields& out) {
								  out.b(0).l({1, 1000});
								  out.s(1).i(1).U("Kiếm").b({4, 1}).i(9).l({50, 40, 60});
								  out.s(1).i({8, 1}).U("Kiếm").s(71).b(4).l(55).i(59);
							  }),
		shows<MarroCraftingScr>("workshop", Cmd::MARRO_CRAFTING, "Tái chế", "Chế tạo",
								[](Fields& out) {
									out.b(0).l({1, 2, 3, 4});
									out.s(1).i(5).U("Kiếm").i(1).U("Kiếm").s(71).i(1).b(0).U("Kiếm").s(10);
									out.l({1, 1, 1, 1, 100, 0}).i(0).b(1);
									out.s(1).b(3).i(1).U("Áo").s(71).s(1).b({0, 0}).l({1, 0, 0, 0});
								}),
		shows<MarroJourneyScr>("journey", Cmd::MARRO_JOURNEY, "Tuần này", "Nhận mốc",
							   [](Fields& out) {
								   out.b(0).i({50, 70}).l({90'000, 59});
								   out.s(1).i(1).b(1).U("Săn").U("Săn sói").U("Sói").l({5, 5}).i(50);
								   out.s(1).i(7).b(1).U("Mốc").i(50).b({0, 1}).l({100, 10}).i({1, 2}).U("");
							   }),
		shows<MarroAchievementScr>("achievements", Cmd::MARRO_ACHIEVEMENT, "Làm mới", "Nhận thưởng",
								   [](Fields& out) {
									   out.b(0).s({1, 0}).i(0);
									   out.i(4).b(1).U("Thợ săn").U("Hạ 5 sói").U("Sói").l({5, 5}).b({0, 0});
									   out.l({10, 20}).i({0, 1}).U("SÓI").i(0x336699);
								   }),
		shows<MarroEquipmentCollectionScr>(
			"collection", Cmd::MARRO_EQUIPMENT_COLLECTION, "Làm mới", "Ẩn hào quang",
			[](Fields& out) {
				out.b({0, 1, 1}).s({1, 2}).b(1).U("Bạc").s(5).b({2, 1}).i(0x336699);
				out.s(2).s(0).b({1, 1, 1}).s(1).b({4, 0, 0});
				out.b(1).s(1).U("Bộ").b({10, 1, 0, 1}).i(0x336699);
				out.b(1).s(0).b({1, 1}).b(1).b(2).i({250, 0, 0}).s({0, 0}).b(1);
			}),
		shows<Centre>("summary", Cmd::MARRO_UTILITY_CENTER, "Đại chiến", "Làm mới",
					  [](Fields& out) {
						  out.b(0).i({7, 42, 3, 20, 2}).b(0).U("Thường").i(1).l(12).i({1, 0, 2, 0}).b(1);
					  }),
		shows<Centre>("mail", Cmd::MARRO_UTILITY_CENTER, "Đại chiến", "Làm mới",
					  [](Fields& out) {
						  out.b(1).s(1).l(5).U("Làng").U("Quà").U("Mời nhận").U("5 Xu").b(0).U("a").U("b");
					  }),
		shows<Centre>("wheel", Cmd::MARRO_UTILITY_CENTER, "Đại chiến", "Làm mới",
					  [](Fields& out) {
						  out.b({2, 1}).i({3, 1}).b({0, 1}).s(1).i(1).U("a").U("b").i(0);
					  }),
		shows<Centre>("seal shop", Cmd::MARRO_UTILITY_CENTER, "Đại chiến", "Làm mới",
					  [](Fields& out) { out.b(4).l(12).s(1).i(1).U("Túi").l(3).U("5 Xu"); }),
	};
}

} // namespace vestarn::samples
