/*
 * Builds the menu of the daily route and turns the player's choices into requests. `showPanel`
 * puts the entries together afresh from the shared state of the route, and the callback behind an
 * entry changes the selection, opens a group's own menu, or leaves an action in `pendingAction`.
 * After a change the panel is built again and the cursor put back where the player was, which
 * works because `addGroups` notes where the groups begin. `closePanel` hides the menu only while
 * it still shows entries from here.
 */
#include "autoplay/PrivateDailyPanel.h"

#include "autoplay/PrivateDailyAuto.h"
#include "core/Text.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "shell/Canvas.h"
#include "shell/InFront.h"

namespace vestarn::PrivateDailyAuto {

namespace {

// The division drops a remainder, so `groupCount` has to stay a multiple of `groupsOnPage`: 20
// groups give 4 pages, but 22 would also give 4 and the last two could not be reached.
constexpr int groupsOnPage = 5, pages = groupCount / groupsOnPage;
constexpr int firstFight = 15, lastFight = 17, fishing = 18; // groups that ask before they start
int page = 0;

/** What each group does and what it leaves to the player. */
constexpr const char* help[groupCount] = {
	"Nhận quà NPC đủ điều kiện; cần 5 ô trống. Không nhận quà nạp/giftcode hoặc quà chỉ mở trên web.",
	"Cấp 30+. Nhận, đánh quái, trả nhiệm vụ; không mua/hủy lượt.",
	"Cấp 50+, mặc đúng đồ nhiệm vụ. Nâng đồ/PvP phải làm tay; không tự đổi đồ.",
	"Cấp 30+, không có đội. Không tự làm ảnh hưởng nhiệm vụ đồng đội.",
	"Việc nền cuối: săn quái và nhặt đồ gần. Không lọc nguyên liệu riêng; không tự mở khóa map.",
	"Nhận/trả và đánh quái theo nhiệm vụ. Hội thoại đặc biệt, chọn phái, hộ tống cần làm tay.",
	"Một phiên ải mỗi kế hoạch. Tiếp tục không tạo thêm ải. Không tự hồi sinh/trả phí. Cần test đường đi.",
	"Một phiên ải mỗi kế hoạch. Tiếp tục không tạo thêm ải. Không tự hồi sinh/trả phí. Cần test đường đi.",
	"Đến Deidara trước. Không tự trả phí/vé vào Shiiba. Đánh đúng bản sao của phiên.",
	"Một phiên ải mỗi kế hoạch. Tiếp tục không tạo thêm ải. Không tự hồi sinh/trả phí. Cần test đường đi.",
	"Đội cùng khu, từng người bật đúng raid. Solo phải cho phép riêng. Giữ lượt/độ khó/thưởng theo CPanel.",
	"Đội cùng khu, từng người bật đúng raid. Solo phải cho phép riêng. Giữ lượt/độ khó/thưởng theo CPanel.",
	"Thứ 3/5/7: 09:00-10:30, 21:00-22:30 theo giờ server. Đủ 6 người cấp 50+, cùng bật Auto. Chờ đến lượt "
	"qua cửa.",
	"Săn boss đã xuất hiện ở map thường hỗ trợ. Có thể ngắt luyện cấp, không bỏ ải. Không vào vùng cần vé.",
	"Tự vào sự kiện đúng giờ bằng lệnh trước. Auto hỗ trợ trong map; không mua/dùng vé.",
	"Hỗ trợ sau khi tham gia hợp lệ. Không tự cược, chọn phe hay khai chiến. Gia tộc hỗ trợ trận/lãnh địa "
	"hiện tại.",
	"Hỗ trợ sau khi tham gia hợp lệ. Không tự cược, chọn phe hay khai chiến. Gia tộc hỗ trợ trận/lãnh địa "
	"hiện tại.",
	"Hỗ trợ sau khi tham gia hợp lệ. Không tự cược, chọn phe hay khai chiến. Gia tộc hỗ trợ trận/lãnh địa "
	"hiện tại.",
	"Đứng ở nước, xác nhận tối đa 10 cần vàng có sẵn mỗi kế hoạch. Tiếp tục không tăng hạn mức. Chưa tự làm "
	"các event khác.",
	"Nhận mốc đã đạt và đối soát nhiệm vụ bang. Không tự mua/chế tạo cho đủ điểm; thư quà nhận ở hộp thư.",
};

using Entries = MyVector<Ref<Command>>;

// Set by `show` and compared in `closePanel`. Being weak, it doesn't keep a menu's entries alive
// once the menu has dropped them.
Weak<Command> firstEntry; // of the panel or of one of its groups: the menu may be somebody else's by now
int firstGroup = 0;       // its place on the panel

void show(const Entries& entries)
{
	GameCanvas::menu->showMenu = false;
	GameCanvas::menu->startAt(entries, 0);
	firstEntry = entries.firstElement();
}

/** The panel once more, at the entry behind which the player was: so many after the first group. */
void showAgain(int place)
{
	// The panel has to be built first, for that sets `firstGroup` anew: it is 3 with only the
	// start entry above, and 4 with pause and stop, or with start and resume.
	showPanel();
	GameCanvas::menu->comeBackTo(firstGroup + place);
}

// Group 7 is the third on its page: 7 % 5 = 2, so the cursor goes to `firstGroup` + 2. The page
// itself is left as it was.
void showAgainAt(int group) { showAgain(group % groupsOnPage); }

// The shift binds tighter than the `&`: for group 4 this tests bit 16, which the first selection,
// 31, contains.
bool has(int groups, int group) { return groups & 1 << group; }

bool fights()
{
	for (int group = firstFight; group <= lastFight; group++)
		if (has(selection, group))
			return true;
	return false;
}

// --- the plan ---

void ask(int action, int selection, bool isSolo, const char* says)
{
	// The parameter `selection` hides the one of the namespace. A resumed plan passes the groups
	// of the old plan here, and the marks on the panel stay as the player set them.
	takeControl();
	running = false;
	wantRun = true;
	status = says;
	// There is one place for a waiting action, so this replaces whatever was still waiting there.
	// The two queued values belong to it and are set along with it.
	pendingAction = action;
	queuedSelection = selection;
	queuedSolo = isSolo;
	closePanel();
}

void start() { ask(startPlan, selection, allowSoloRaid, "Đang xin quyền chạy..."); }

void askToStart()
{
	if (selection == 0) {
		status = "Chọn ít nhất một nhóm";
		return showPanel();
	}
	// Groups 15 to 18 need the player's consent before they start. A selection of 31 holds just
	// groups 0 to 4 and starts at once.
	if (!fights() && !has(selection, fishing))
		return start();
	closePanel();
	// The lines on fishing and on fighting appear only for the groups chosen, so the player agrees
	// to no more than the plan contains.
	const std::string question = text(
		"Chạy kế hoạch mới?\n", has(selection, fishing) ? "Cho phép dùng tối đa 10 cần vàng có sẵn.\n" : "",
		fights() ? "Cho phép tự đánh đối phương trong trận đã tham gia.\n" : "",
		"Không tự đặt cược, mua vé hoặc khai chiến.");
	GameCanvas::startYesNoDlg(question,
							  make<Command>("Đồng ý",
											[] {
												GameCanvas::endDlg();
												start();
											}),
							  make<Command>("Hủy", GameCanvas::endDlg));
}

void resume()
{
	// Asked again here, since the entry may have been made while a plan could still be resumed.
	if (canResume)
		ask(resumePlan, activeSelection, activeSolo, "Đang tiếp tục kế hoạch cũ...");
}

/** What is chosen counts for the next plan: the one under way rests. */
void pauseFirst()
{
	if (wantRun)
		stop(pausePlan);
}

void end(int action)
{
	stop(action);
	closePanel();
}

void showStatus()
{
	closePanel();
	GameCanvas::startOKDlg(
		text("Auto riêng BETA\n", status, "\nTiến độ: ", count, "/", total, "\nNV ngày còn lượt: ", remaining,
			 "\nGõ autorieng để mở lại bảng. Tiếp tục giữ kế hoạch/hạn mức cũ; Chạy mới áp "
			 "dụng lựa chọn mới."));
}

// --- its groups ---

void toggle(int group)
{
	// A locked group changes neither the selection nor the plan under way; only the status text
	// tells of it. For the others the plan rests before the bit flips: 31 without group 2 becomes
	// 27.
	if (has(supported, group)) {
		pauseFirst();
		selection ^= 1 << group;
	} else {
		status = "Chưa tích hợp, chưa được chạy";
	}
	showAgainAt(group);
}

void showReport(int group)
{
	closePanel();
	const std::string& report = reports[group];
	GameCanvas::startOKDlg(
		text(names[group], "\n", report.empty() ? "Chưa chạy" : report, "\n", help[group]));
}

void showGroup(int group)
{
	// The callbacks copy `group`, because they run long after this function has returned. The
	// group's name on top serves as a heading and leads back as well.
	const auto back = [=] { showAgainAt(group); };
	show({make<Command>(names[group], back),
		  make<Command>(has(selection, group) ? "Bỏ chọn nhóm" : "Chọn nhóm", [=] { toggle(group); }),
		  make<Command>("Xem tình trạng / giới hạn", [=] { showReport(group); }),
		  make<Command>("Quay lại", back)});
}

const char* mark(bool isOn) { return isOn ? "[✓] " : "[ ] "; }

void addGroups(Entries& entries)
{
	// Taken before the groups are added, so that it is the index of the first of them, however
	// many entries stand above.
	firstGroup = entries.size();
	// Page 1, the second one, holds groups 5 to 9.
	for (int group = page * groupsOnPage; group < (page + 1) * groupsOnPage; group++) {
		const char* const state = has(supported, group) ? mark(has(selection, group)) : "[Khóa] ";
		entries.addElement(make<Command>(state + names[group], [=] { showGroup(group); }));
	}
}

void turnPage()
{
	page = (page + 1) % pages;
	// One before the first group is the entry that turns the page, so pressing it repeatedly goes
	// through the pages and from the last back to the first.
	showAgain(-1);
}

void toggleSolo()
{
	pauseFirst();
	allowSoloRaid = !allowSoloRaid;
	// Five after the first group is the place right behind the groups, where the solo entry
	// stands.
	showAgain(groupsOnPage);
}

} // namespace

void showPanel()
{
	Entries entries{make<Command>("Trạng thái / tiến độ", showStatus)};
	if (wantRun) {
		entries.addElement(make<Command>("Tạm dừng", [] { end(pausePlan); }));
		entries.addElement(make<Command>("Dừng kế hoạch", [] { end(stopPlan); }));
	} else {
		entries.addElement(make<Command>("Chạy kế hoạch mới", askToStart));
		if (canResume)
			entries.addElement(make<Command>("Tiếp tục kế hoạch cũ", resume));
	}
	// This entry has to stand right before the groups, and the solo entry right behind them:
	// `turnPage` and `toggleSolo` find them by their distance from `firstGroup`.
	entries.addElement(make<Command>(text("Trang ", page + 1, "/", pages, " - Tiếp >"), turnPage));
	addGroups(entries);
	entries.addElement(make<Command>(mark(allowSoloRaid) + std::string("Cho phép solo raid"), toggleSolo));
	entries.addElement(make<Command>("Đóng bảng", closePanel));
	show(entries);
}

// Opens nothing by itself: the request waits like any other action, and takes the place of one
// that hasn't gone out yet.
void askForPanel() { pendingAction = openPanel; }

void closePanel()
{
	Menu& menu = *GameCanvas::menu;
	// The menu is shared, so its first entry tells whose it is. If that isn't the one last shown
	// from here, the menu stays open.
	if (InFront::isOpen(InFront::menu) && firstEntry && menu.menuItems.firstElement() == firstEntry.get())
		menu.showMenu = false;
}

} // namespace vestarn::PrivateDailyAuto
