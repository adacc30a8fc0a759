#include "panels/ServerMenus.h"

#include "chars/Char.h"
#include "front/ChatPopup.h"
#include "front/Menu.h"
#include "front/Questions.h"
#include "net/Service.h"
#include "panels/AlertPanel.h"
#include "shell/Canvas.h"
#include "world/Npc.h"

namespace vestarn::GameScr {

namespace {

constexpr int position = 3;

using Entries = MyVector<Ref<Command>>;

void offer(const Entries& entries)
{
	const Ref<Menu> menu = GameCanvas::menu;
	if (menu->showMenu)
		return;
	menu->startAt(entries, position);
	menu->isOfNpc = true;
}

/** The NPC falls silent. */
void choose(const Ref<Npc>& npc, int row, int inSecondLevel)
{
	ChatPopup::addChatPopup("", 1, npc);
	Service::gI().menu(npc->template_->npcTemplateId, row, inSecondLevel);
}

void openSecondLevel(const Ref<Npc>& npc, int row, const Array<std::string>& texts)
{
	Entries entries;
	for (int i = 1; i < texts.length(); i++)
		entries.addElement(make<Command>(texts[i], [=] { choose(npc, row, i - 1); }));
	offer(entries);
}

} // namespace

void openNpcMenu(const MyVector<Array<std::string>>& rows)
{
	const Ref<Npc> npc = Char::getMyChar()->npcFocus.get();
	if (!npc)
		return;
	Entries entries;
	for (const auto& texts : rows)
		entries.addElement(make<Command>(texts[0], [=, row = entries.size()] {
			if (texts.length() < 2)
				choose(npc, row, 0);
			else
				openSecondLevel(npc, row, texts);
		}));
	offer(entries);
}

void createMenu(const Array<std::string>& menu, const Ref<Npc>& npc)
{
	Entries entries;
	for (const auto& caption : menu)
		entries.addElement(make<Command>(caption, [npc, entry = entries.size()] {
			Service::gI().getTask(npc->template_->npcTemplateId, entry, -1);
		}));
	offer(entries);
}

void openPlainMenu(const MyVector<std::string>& captions)
{
	Entries entries;
	for (const auto& caption : captions)
		entries.addElement(make<Command>(caption, [row = entries.size()] {
			const Ref<Npc> npc = Char::getMyChar()->npcFocus.get();
			Service::gI().menu(npc ? npc->template_->npcTemplateId : 0, row, 0);
		}));
	offer(entries);
}

void openMenuWithAlert(const std::string& text, const MyVector<std::pair<std::string, int>>& entries)
{
	if (!text.empty())
		showAlert("", text, true);
	Entries offered;
	for (const auto& [caption, id] : entries)
		offered.addElement(make<Command>(caption, [id = id] {
			Service::gI().menuId(id);
			doCloseAlert();
		}));
	offer(offered);
}

void askToConfirm(const std::string& question, int id)
{
	GameCanvas::startYesNoDlg(question, [id] { Service::gI().sendUIConfirmID(id); });
}

void askForText(const std::string& question, int boxId)
{
	GameCanvas::ask(question, {},
					[boxId](const std::string& typed) { Service::gI().textBoxId(boxId, typed); });
}

void askForCaptcha(const std::string& question, int id)
{
	GameCanvas::ask(question, {}, [id](const std::string& typed) {
		Service::gI().SendCapcha(id, typed);
		GameCanvas::testCapcha = nullptr;
	});
}

} // namespace vestarn::GameScr
