#include <algorithm>

#include "autoplay/ManualAuto.h"
#include "autoplay/menus/AutoMenu.h"
#include "gamescreen/Screen.h"
#include "host/Host.h"
#include "shell/Canvas.h"

/** The look and the pace of the game. */
namespace vestarn::MenuAutoV2 {

using namespace AdvancedAuto;

namespace {

Entry windowOf(const std::string& name, int w, int h)
{
	return {text(name, ": ", w, "x", h), [=] { host::resizeWindow(w, h); }};
}

void ShowSizes() { show({windowOf("Nhỏ", 720, 480), windowOf("Vừa", 960, 540), windowOf("Lớn", 1280, 720)}); }

void ShowAutoTuning()
{
	const std::string reach = pickDistance == 0 ? "Không giới hạn" : text(pickDistance.get(), "px");
	show({
		asks("Khoảng cách đánh: ", attackDistance, "px", "Khoảng cách đánh (30-500 px)").then(ShowAutoTuning),
		asks("", pickDistance, "px", "Khoảng cách nhặt (0 = không giới hạn, tối đa 1000)")
			.reads("Khoảng cách nhặt: " + reach)
			.then(ShowAutoTuning),
		asks("Bước di chuyển: ", moveStepPixels, "px", "Bước di chuyển an toàn (20-80 px)")
			.then(ShowAutoTuning),
		asks("Nhịp Auto: ", autoTickMs, "ms", "Nhịp Auto (50-500 ms)").then(ShowAutoTuning),
		toggles("Hiện chỉ số nâng cấp: ", showRefinementInfo).then(ShowAutoTuning),
		toggles("Chặn quảng cáo: ", blockAdvertisements).then(ShowAutoTuning),
		toggles("Ẩn tên người chơi: ", hidePlayerNames).then(ShowAutoTuning),
	});
}

/** One of another room that is kept with the settings. */
Entry togglesKept(const std::string& label, bool& flag)
{
	return toggles(label, flag).then([] { kept.Save(); });
}

void setPauseOnTheWay(int milliseconds)
{
	Code::SpNextMap = std::clamp(milliseconds, 50, 5000);
	kept.Save();
	Code::Paint(text("Chuyển map: ", Code::SpNextMap, "ms"));
}

void changeOptimization()
{
	CycleOptimization();
	Code::Paint(text("Tối ưu: ", OptimizationName()));
	ShowUtilities();
}

} // namespace

void ShowUtilities()
{
	constexpr int usualPause = 500;
	show({
		togglesKept("Chế độ đêm: ", GameScr::CheDoDem).tells("Chế độ đêm: "),
		togglesKept("Giữ level: ", GameScr::GiuLV).tells("Giữ level: "),
		togglesKept("HS lượng: ", GameScr::HoiSinhLuong).tells("Hồi sinh lượng: "),
		informs("Tốc độ chuẩn: 1x", "Tốc độ gameplay được khóa ở 1x để các bản PC, Java và APK chạy đồng bộ, "
									"tránh giật hoặc tăng tốc bất thường."),
		asksNumber(text("Chuyển map: ", Code::SpNextMap, "ms"), "Tốc độ chuyển map (ms)", usualPause,
				   setPauseOnTheWay),
		{text("Tối ưu: ", OptimizationName()), changeOptimization},
		{"Kích thước cửa sổ", ShowSizes},
		{"NPC trong map", ShowNpcs},
		{"Fake Skill (hình ảnh)", FakeSkill},
		{"Tinh chỉnh Auto", ShowAutoTuning},
	});
}

} // namespace vestarn::MenuAutoV2
