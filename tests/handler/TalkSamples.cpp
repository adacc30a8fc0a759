/*
 * Samples of quests and of conversations with an NPC: what it says, the menus and questions it
 * opens, zones, waits and escorts. message() wraps each writer so that partner() first puts an NPC
 * with a known id on the map and in focus; the fields are then written through a Fields object.
 * The quest samples tell one story from start to end and must stay in order, as must the pairs in
 * talk() that switch something on and off again.
 */
#include "chars/Char.h"
#include "data/WorldRecords.h"
#include "front/ChatPopup.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "gamescreen/World.h"
#include "handler/Fields.h"
#include "handler/Samples.h"
#include "panels/AlertPanel.h"
#include "panels/ZonePanel.h"
#include "shell/Dialogs.h"

namespace vestarn::samples {

namespace {

constexpr int partnerId = 12;

/** Somebody to talk to, in focus. */
const Ref<Npc>& partner()
{
	// Runs on the first call only. It replaces the whole table of NPC templates, with 13 places of
	// which just the last is filled, so the templates of the data tables are gone afterwards. The
	// template is in place before the Npc is made with its id.
	static const auto npc = [] {
		Npc::arrNpcTemplate = Array<Ref<NpcTemplate>>(partnerId + 1);
		Npc::arrNpcTemplate[partnerId] = make<NpcTemplate>();
		Npc::arrNpcTemplate[partnerId]->npcTemplateId = partnerId;
		return make<Npc>(0, Char::A_STAND, 100, 100, partnerId);
	}();
	// A message handled earlier may have emptied the list, so the NPC is put back if needed, but
	// never added twice.
	if (!GameScr::vNpc.contains(npc))
		GameScr::vNpc.addElement(npc);
	Char::getMyChar()->npcFocus = npc;
	// Closes what an earlier sample opened, so that isOffered cannot succeed on an old menu. A
	// check that calls partner() closes the menu too, and must not look for one after that.
	GameCanvas::menu->showMenu = false;
	return npc;
}

// The envelope comes last because most samples here have none. The NPC is prepared whenever the
// payload is built, not when the sample is made.
Sample message(std::string_view name, std::int8_t command, std::function<void(Fields&)> write,
			   std::function<bool()> isUnderstood, int space = 0)
{
	return {.name = name,
			.space = space,
			.command = command,
			.write =
				[write = std::move(write)](myWriter& out) {
					partner();
					Fields fields(out);
					write(fields);
				},
			.isUnderstood = std::move(isUnderstood)};
}

// Only the first entry is compared, and the menu has to be showing: entries left in a closed menu
// do not count.
bool isOffered(const std::string& caption)
{
	const auto entry = GameCanvas::menu->menuItems.elementAt(0);
	return GameCanvas::menu->showMenu && entry && entry->caption == caption;
}

// A reference to the character's own field, so a check sees the quest of that moment, which is
// null once the quest has ended.
const Ref<Task>& quest() { return Char::getMyChar()->taskMaint; }
const MyVector<Ref<TaskOrder>>& orders() { return Char::getMyChar()->taskOrders; }

} // namespace

std::vector<Sample> quests()
{
	const auto begin = [](Fields& fields) {
		// A quest of two steps: after a leading 0 the counts are 5 and -1, one for each step.
		// Further on, 7 and -1 are the items wanted, likewise one for each step.
		fields.s(3).b(0).U("Ốc sên").U("Diệt ốc").b(2).U("Diệt").U("").s({0, 5, -1});
		fields.b(1).s({4, 1}).b(2).s({7, -1}).b(0).s(-1);
	};
	// "next step" needs the quest of the first sample, and the order is created, counted and
	// removed in turn. The last sample comes when the quest has already ended, so clearing must
	// also work with none there.
	return {
		message("quest", Cmd::TASK_GET, begin,
				[] { return quest() && quest()->counts[0] == 5 && quest()->targetItemIds[0] == 7; }),
		message(
			"next step", Cmd::TASK_NEXT, [](Fields&) {}, [] { return quest()->index > 0; }),
		message(
			"order", Cmd::GET_TASK_ORDER,
			[](Fields& fields) {
				// The order stands at 0 of 9. The ids 200 and 130 are above 127 and have to be
				// read as unsigned bytes.
				fields.b(1).i({0, 9}).U("Tà Thú").U("Bắt nó").b({200, 130});
			},
			[] { return orders().lastElement()->killId == 200 && orders().lastElement()->mapId == 130; }),
		message(
			"order's count", Cmd::GET_TASK_UPDATE, [](Fields& fields) { fields.b(1).i(9); },
			[] { return orders().size() > 0; }),
		message(
			"end of an order", Cmd::CLEAR_TASK_ORDER, [](Fields& fields) { fields.b(1); },
			[] { return true; }),
		message(
			"end of a quest", Cmd::TASK_FINISH, [](Fields&) {}, [] { return !quest(); }),
		message(
			"no quest", Cmd::CLEAR_TASK, [](Fields&) {}, [] { return !quest(); }, Cmd::NOT_MAP),
	};
}

std::vector<Sample> talk()
{
	// A reference to a function, so the lambdas that capture it by [=] stay valid after talk() has
	// returned.
	const auto& menu = isOffered;
	return {
		message(
			"words of an NPC", Cmd::OPEN_UI_SAY,
			[](Fields& fields) { fields.s(partnerId).U("Chào con\nNghe đây"); },
			[] { return partner()->chatPopup && partner()->chatPopup->says[0] == "Chào con"; }),
		message(
			"question of an NPC", Cmd::OPEN_UI_CONFIRM,
			[](Fields& fields) { fields.s(partnerId).U("Đi không?").b(2).U("Đi").U("Không"); },
			[=] { return menu("Đi") && GameCanvas::menu->menuItems.size() == 2; }),
		message(
			"menu", Cmd::OPEN_UI_MENU, [](Fields& fields) { fields.U("Mua").U("Bán"); },
			[=] { return menu("Mua"); }),
		message(
			"rows of a menu", Cmd::OPEN_UI_MENU1,
			[](Fields& fields) { fields.b(2).b(1).U("Xem").b(2).U("Đi xe").U("Làng"); },
			[=] { return menu("Xem"); }),
		message(
			"plain menu", Cmd::OPEN_UI_NEWMENU, [](Fields& fields) { fields.U("Nhận"); },
			[=] { return menu("Nhận"); }),
		message(
			"menu with an alert", Cmd::OPEN_MENU_ID,
			[](Fields& fields) { fields.U("Tin mới").b(1).U("Đọc").s(7); },
			[=] { return menu("Đọc") && Panels::find<AlertPanel>(); }),
		message(
			"text to type", Cmd::OPEN_TEXT_BOX_ID, [](Fields& fields) { fields.U("Bao nhiêu?").s(5); },
			[] { return GameCanvas::currentDialog == GameCanvas::inputDlg; }),
		message(
			"question", Cmd::OPEN_UI_CONFIRM_ID, [](Fields& fields) { fields.b(3).U("Chắc chưa?"); },
			isDialogOpen),
		message(
			"clan battle", Cmd::MOI_GTC, [](Fields& fields) { fields.U("minh"); }, isDialogOpen,
			Cmd::NOT_MAP),
		message(
			"zones", Cmd::OPEN_UI_ZONE,
			[](Fields& fields) {
				// Three zones of two bytes each: 20 and 1, 14 and 0, 2 and 0.
				fields.b({3, 20, 1, 14, 0, 2, 0});
			},
			[] { return bool(Panels::find<ZonePanel>()); }),
		message(
			"wait", Cmd::SHOW_WAIT, [](Fields& fields) { fields.U("Chờ chút"); },
			[] { return InfoDlg::isShow; }, Cmd::SUB_COMMAND),
		message(
			"end of a wait", Cmd::END_WAIT, [](Fields& fields) { fields.U("Xong"); },
			[] { return !InfoDlg::isShow && !Dialogs::isWaiting(); }, Cmd::SUB_COMMAND),
		message(
			"time on the map", Cmd::MAP_TIME, [](Fields& fields) { fields.i(60); },
			[] { return GameScr::stay.length == 60; }, Cmd::SUB_COMMAND),
		message(
			"hidden NPC", Cmd::NPC_PLAYER_UPDATE,
			[](Fields& fields) {
				// The message names the NPC by its place in vNpc, which depends on what else is on
				// the map, so it is looked up while writing. The failed escort after this expects
				// the NPC to stand again.
				fields.b({GameScr::vNpc.indexOf(partner()), Char::A_HIDE});
			},
			[] { return partner()->statusMe == Char::A_HIDE; }, Cmd::SUB_COMMAND),
		message(
			"failed escort", Cmd::TASK_FOLLOW_FAIL, [](Fields& fields) { fields.b(1); },
			[] { return partner()->statusMe == Char::A_STAND; }, Cmd::SUB_COMMAND),
	};
}

} // namespace vestarn::samples
