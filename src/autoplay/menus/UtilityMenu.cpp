/*
 * Builds the menu for comfort settings, with submenus for the tuning of the auto-play and for the
 * window size. Flags that live in GameScr and the pause between maps are plain variables, so their
 * entries save the settings themselves after a change. The entry for window sizes appears only on
 * a PC.
 */
#include <algorithm>

#include "autoplay/ManualAuto.h"
#include "autoplay/menus/AutoMenu.h"
#include "gamescreen/Screen.h"
#include "host/Device.h"
#include "host/Host.h"
#include "shell/Canvas.h"

/** The look and the pace of the game. */
namespace vestarn::MenuAutoV2 {

using namespace AdvancedAuto;

namespace {

Entry windowOf(const std::string& name, int w, int h)
{
	// Width and height are copied into the action, so caption and resize use the same numbers.
	return {text(name, ": ", w, "x", h), [=] { host::resizeWindow(w, h); }};
}

void showSizes() { show({windowOf("Nhỏ", 720, 480), windowOf("Vừa", 960, 540), windowOf("Lớn", 1280, 720)}); }

void showAutoTuning()
{
	// Zero means no limit and is shown in words; any other distance is shown in pixels.
	const std::string reach = pickDistance == 0 ? "Không giới hạn" : text(pickDistance.get(), "px");
	show(
		{
			asks("Khoảng cách đánh: ", attackDistance, "px", "Khoảng cách đánh (30-500 px)"),
			asks("", pickDistance, "px", "Khoảng cách nhặt (0 = không giới hạn, tối đa 1000)")
				.reads("Khoảng cách nhặt: " + reach),
			asks("Bước di chuyển: ", moveStepPixels, "px", "Bước di chuyển an toàn (20-80 px)"),
			asks("Nhịp Auto: ", autoTickMs, "ms", "Nhịp Auto (50-500 ms)"),
			toggles("Hiện chỉ số nâng cấp: ", showRefinementInfo),
			toggles("Chặn quảng cáo: ", blockAdvertisements),
			toggles("Ẩn tên người chơi: ", hidePlayerNames),
		},
		showAutoTuning);
}

/** One of another room that is kept with the settings. */
Entry togglesKept(const std::string& label, bool& flag)
{
	// The flag is taken by reference and switched later, so it must outlive the menu, as the
	// static flags of GameScr do. Saving comes after the switch, so the new value is what gets
	// kept.
	return toggles(label, flag).then([] { kept.save(); });
}

void setPauseOnTheWay(int milliseconds)
{
	// Brought into range before saving: 20 becomes 50 and 9000 becomes 5000, so no other value is
	// stored from here.
	Code::restAfterMap = std::clamp(milliseconds, 50, 5000);
	kept.save();
}

} // namespace

void showUtilities()
{
	constexpr int usualPause = 500;
	Entries entries{
		{"Tới gặp NPC trong map", showNpcs},
		togglesKept("Chế độ đêm: ", GameScr::isNight),
		togglesKept("Giữ level: ", GameScr::keepsLevel),
		togglesKept("Hồi sinh bằng lượng: ", GameScr::revivesForGold),
		asksNumber(text("Nghỉ giữa hai map: ", Code::restAfterMap, "ms"),
				   "Nghỉ bao lâu trước khi sang map kế tiếp (50-5000 ms)", usualPause, setPauseOnTheWay),
		Entry::changes(text("Tối ưu: ", optimizationName()), cycleOptimization),
		{"Đổi hình chiêu thức", showSkillLooks},
		{"Tinh chỉnh Auto", showAutoTuning},
		informs("Tốc độ game: 1x", "Game luôn chạy ở tốc độ thường, trên máy nào cũng vậy."),
	};
	// Added last, so the order of the other entries is the same on every device.
	if (host::isPC())
		entries.addElement({"Kích thước cửa sổ", showSizes});
	show(entries, showUtilities);
}

} // namespace vestarn::MenuAutoV2
