/*
 * Opens the root of the auto-play menus. Its entries hand over the functions that build the
 * submenus, so each submenu reads its settings when it is opened, not when the root is drawn.
 */
#include "autoplay/menus/MenuAutoV2.h"

#include "autoplay/managers/AdvancedAutoExtras.h"
#include "autoplay/managers/AutoActivityManager.h"
#include "autoplay/managers/AutoFeatureManager.h"
#include "autoplay/managers/MultiClientAutomation.h"
#include "autoplay/menus/AutoMenu.h"
#include "host/Device.h"

namespace vestarn::MenuAutoV2 {

namespace {

/** Words of the chat that do the same. */
std::string chatCommands()
{
	// One command per line, joined by the compiler into a single text; the last line carries no
	// line break. This is only the help text, so a changed command has to be changed here as well.
	return "ta: bật/tắt đánh Tinh Anh\n"
		   "tl: bật/tắt đánh Thủ Lĩnh\n"
		   "atn: bật/tắt auto nhóm\n"
		   "sn Tên: lưu tên mời nhóm\n"
		   "cn: xóa cấu hình nhóm\n"
		   "hd: theo trưởng nhóm\n"
		   "ky 30: dừng auto dưới 30% HP\n"
		   "atg: bật/tắt nhặt xa\n"
		   "pklist Tên1,Tên2: danh sách PK\n"
		   "nopk Tên1,Tên2: danh sách không PK\n"
		   "nst: tàn sát ID đã lưu\n"
		   "nvhn: auto nhiệm vụ 1-20\n"
		   "check: xem nhanh level, Yên và HP\n"
		   "ts ID - gm ID - k KHU - e: giữ nguyên như menu cũ";
}

} // namespace

void open()
{
	show({
		{"Chiến đấu", showCombat},
		{"Nhiệm vụ", showTasks},
		{"Nhóm & Buff", showParty},
		{"Nhặt đồ", showPickup},
		{"PK", showPk},
		{"Hành trang", showInventory},
		{"Tiện ích", showUtilities},
		{"Hoạt động Auto", showActivities},
		{"Nâng cao", showAdvanced},
		{host::isPC() ? "Cửa sổ khác & Bot" : "Bot", showAutomation},
		explains("? Lệnh nhanh", "LỆNH NHANH MENU AUTO", chatCommands),
	});
}

} // namespace vestarn::MenuAutoV2
