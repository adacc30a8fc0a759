/*
 * Builds sample server answers for the feature screens, each paired with a check that the screen
 * took its answer in. shows ties a screen type to a command, the two soft key captions expected
 * afterwards and a function that writes the payload. Nothing is sent here: a sample holds
 * closures, and its user first writes the payload, delivers it, and then calls isUnderstood, which
 * asks the singleton of the screen for its keys. The payloads must follow the reading order of the
 * screens field by field, and the captions depend on the values in them.
 */
#include "features/AkatsukiRaidScr.h"
#include "features/BijuuRaidScr.h"
#include "features/ClanProgressionScr.h"
#include "features/GemInscriptionScr.h"
#include "features/GemSanctumScr.h"
#include "features/MarroAchievementScr.h"
#include "features/MarroCraftingScr.h"
#include "features/MarroEquipmentCollectionScr.h"
#include "features/MarroJourneyScr.h"
#include "features/MarroMarketScr.h"
#include "features/MarroProgressionScr.h"
#include "features/MarroQuizScr.h"
#include "features/MarroSeasonScr.h"
#include "features/MarroUtilityCenterScr.h"
#include "front/Command.h"
#include "handler/Fields.h"
#include "handler/Samples.h"

namespace vestarn::samples {

namespace {

/** What the screen offers follows from what it was told: after a bad answer it only asks again. */
template <class Screen>
Sample shows(std::string_view name, std::int8_t command, std::string left, std::string center,
			 std::function<void(Fields&)> write)
{
	// An empty caption demands that there is no key at all, not a key with an empty label. So ""
	// passes only for a null key, while "Mục 1/3" needs a key that exists and carries just that
	// text; the null test comes first, so that an absent key fails the check instead of being
	// dereferenced.
	const auto offers = [](const Ref<Command>& key, const std::string& caption) {
		return caption.empty() ? !key : key && key->caption == caption;
	};
	// Both closures capture by value, because the sample outlives this call and its parameters.
	// The envelope is NOT_MAP for each sample built here, so the command alone picks the screen.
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
					// The keys are fetched at the time of the check, not when the sample is built,
					// since they change with the answer. Only left and center are compared.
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
								  // The chain is the wire order. A field of another width, such as
								  // s in place of i, would shift what is read after it, so a
								  // change here has to go together with one in the reader.
								  out.b({0, 1}).i(3).U("Mùa Hè").U("Vui").l(90'000).i(250);
								  out.s(1).i(1).U("Săn").U("Săn sói").U("Sói").l({3, 5}).i(50);
								  out.s(1).i(7).U("Mốc").i(200).b({0, 1}).l({100, 10}).i(1).U("");
								  out.s(1).b(1).U("minh").i(900);
							  }),
		shows<MarroMarketScr>("market", Cmd::MARRO_MARKET, "Tin của tôi", "Mở chợ",
							  [](Fields& out) {
								  // Braces only shorten a run of equal types: l({1, 1000}) writes
								  // two longs and no count. Where a count is needed it stands as a
								  // field of its own.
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
								   // Both captions are expected here, so these values have to
								   // bring the screen to a state in which it offers both keys.
								   // Altering a number may change the keys and with them the
								   // check.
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
		shows<MarroProgressionScr>("progression page", Cmd::PLAYER_PROGRESSION, "Bộ sưu tập", "Làm mới",
								   [](Fields& out) {
									   out.b({0, 2}).U("Tụ Khí").s({1, 2, 3}).l({600, 4}).b(1);
									   out.U("Hoá Cảnh").l({60, 10, 200});
									   out.b(1).U("Có Tiếng").l({90, 40}).b(1).U("Lừng Danh").l(500);
									   out.b(1).U("VIP 1").s({10, 2, 1, 20}).b(1).l({0, 1000}).b(0);
								   }),
		shows<ClanProgressionScr>("clan", Cmd::CLAN_PROGRESSION, "Kỹ năng", "",
								  [](Fields& out) {
									  // The center caption of this sample is empty, so an answer
									  // that makes the screen offer a center key fails it.
									  out.b({0, 1}).U("Gió").b(4).l({1, 2, 3, 4});
									  out.s(1).i(1).b(1).U("Săn").U("Săn sói").U("Sói").l({3, 5}).i(9);
									  out.b(1).s(1).i(1).U("HP").U("Tăng HP").b({1, 5}).i(2).l({10, 20}).b(1);
								  }),
		shows<GemInscriptionScr>("gems", Cmd::GEM_INSCRIPTION, "Xem Ấn Thuật", "Làm mới",
								 [](Fields& out) {
									 out.b({0, 1, 3, 2, 1});
									 out.b({1, 1}).s(12).b({4, 2, 1}).s(18).b(3);
									 out.b(1).s(1).U("Ấn").b({1, 0, 1, 0, 0}).i({150, 0, 0}).s({0, 0});
									 out.i(0x48CFFF).b({1, 1});
								 }),
		shows<GemSanctumScr>("sanctum", Cmd::GEM_SANCTUM, "Làm mới", "Rời ải",
							 [](Fields& out) {
								 out.b({0, 1}).s(10).b({1, 3}).s(300).l(50).i(10);
								 out.b({1, 2, 10}).s(90).U("Dơi").l({40, 90});
								 out.b({1, 1}).U("Hang").s(-1).l(90).i(2).b(1);
								 out.b(1).s(18).b(1).U("minh").b(4).i(90).U("");
							 }),
		shows<AkatsukiRaidScr>("weekly raid", Cmd::AKATSUKI_RAID, "Làm mới", "Xuất chiến",
							   [](Fields& out) {
								   out.b({0, 1}).s(10).b({2, 6, 1, 2}).s(900).b({1, 0, 0, 5}).s(0).U("");
								   out.l({0, 0}).i({95, 1}).l({1, 2, 3}).i({4, 5});
								   out.b(1).U("lan").s(12).b(1).U("minh").U("minh, lan").i(95).U("nay");
							   }),
		shows<BijuuRaidScr>("daily raid", Cmd::BIJUU_RAID, "Làm mới", "Rời raid",
							[](Fields& out) {
								// The field order is that of the weekly raid with two longs more:
								// 70 after the short 12, and 9 after the int 95. A change to the
								// part both share usually concerns both samples.
								out.b({0, 1}).s(10).b({2, 6, 1, 2}).s(900).b({1, 1, 2, 3}).s(90).U("Chồn");
								out.l({50, 90}).i({95, 1}).l({1, 2, 3}).i({4, 5});
								out.b(1).U("lan").s(12).l(70).b(1).U("minh").U("lan").i(95).l(9).U("nay");
							}),
		shows<MarroQuizScr>("quiz", Cmd::MARRO_QUIZ, "Tải lại", "Trả lời",
							[](Fields& out) {
								out.b(0).i(0).b({1, 1, 5, 1, 0}).U("Ở đâu?").b(3).U("a").U("b").U("c");
							}),
		shows<Centre>("summary", Cmd::MARRO_UTILITY_CENTER, "Đại chiến", "Làm mới",
					  [](Fields& out) {
						  // The four samples of Centre share one command and expect the same
						  // captions. What sets them apart is the first byte, 0, 1, 2 or 4, which
						  // is followed by a different layout each time.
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
