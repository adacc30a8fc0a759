#include "autoplay/managers/AutoFeatureManager.h"
#include "chars/Char.h"
#include "core/Length.h"
#include "data/mResources.h"
#include "front/ChatPopup.h"
#include "front/Dialog.h"
#include "gamescreen/Info.h"
#include "gamescreen/MapEffects.h"
#include "gamescreen/Screen.h"
#include "handler/Lists.h"
#include "handler/Messages.h"
#include "panels/Invitations.h"
#include "panels/ServerMenus.h"
#include "panels/ZonePanel.h"
#include "shell/Canvas.h"
#include "shell/ServerLine.h"
#include "shell/mFont.h"
#include "shell/mSystem.h"
#include "world/Npc.h"

/** What NPCs say and offer, and what the server asks, shows and counts down meanwhile. */
namespace vestarn {

namespace {

constexpr int untilRead = 1000; // steps

/** The one that the player talks to. Words of any other are not shown. */
Ref<Npc> partner(int templateId)
{
	const Ref<Npc> npc = Char::getMyChar()->npcFocus.get();
	const bool isHere = npc && GameScr::vNpc.contains(npc);
	return isHere && npc->template_ && npc->template_->npcTemplateId == templateId ? npc : nullptr;
}

MyVector<std::string> readCaptions(myReader& in)
{
	MyVector<std::string> captions;
	readRest(in, [&] { captions.addElement(in.readUTF()); });
	return captions;
}

Array<std::string> readTexts(myReader& in)
{
	Array<std::string> texts(checkedLength(in.readByte(), in.available()));
	for (auto& each : texts)
		each = in.readUTF();
	return texts;
}

void endWait()
{
	InfoDlg::hide();
	GameCanvas::clearKeyHold();
	GameCanvas::clearKeyPressed();
}

/** In words: no menu of theirs is to come. */
void hasAnswered()
{
	InfoDlg::hide();
	GameScr::takeAskedNpc();
}

void tell(const std::string& line) { InfoMe::addInfo(line, 20, mFont::tahoma_7_yellow); }

} // namespace

void npcSpeaks(Message& msg)
{
	const int id = msg.reader().readShort();
	const std::string words = msg.reader().readUTF();
	AutoFeatureManager::ObserveNpcMessage(id, words);
	hasAnswered();
	if (const Ref<Npc> npc = partner(id))
		ChatPopup::addChatPopupMultiLine(words, untilRead, npc);
}

void npcAsks(Message& msg)
{
	auto& in = msg.reader();
	const Ref<Npc> npc = partner(in.readShort());
	hasAnswered();
	if (!npc)
		return;
	ChatPopup::addChatPopup(in.readUTF(), untilRead, npc);
	GameScr::createMenu(readTexts(in), npc);
}

/** The server's own entries, then those that the NPC always has. */
void npcOffers(Message& msg)
{
	endWait();
	MyVector<Array<std::string>> rows;
	for (const auto& caption : readCaptions(msg.reader()))
		rows.addElement({caption});
	const int asked = GameScr::takeAskedNpc();
	if (const auto& npc = GameScr::entry(Npc::arrNpcTemplate, asked))
		for (const auto& row : npc->menu)
			rows.addElement(row);
	GameScr::openNpcMenu(asked, rows);
}

/** Rows of their own in place of all that the NPC has. */
void npcOffersRows(Message& msg)
{
	endWait();
	auto& in = msg.reader();
	MyVector<Array<std::string>> rows;
	const int count = in.readByte();
	readRest(
		in,
		[&] {
			const auto row = readTexts(in);
			checkedLength(1, row.length()); // an empty one ends the list
			rows.addElement(row);
		},
		count);
	GameScr::openNpcMenu(GameScr::takeAskedNpc(), rows);
}

void menuOpens(Message& msg) { GameScr::openPlainMenu(GameScr::takeAskedNpc(), readCaptions(msg.reader())); }

void menuWithAlertOpens(Message& msg)
{
	auto& in = msg.reader();
	const std::string alert = in.readUTF();
	MyVector<std::pair<std::string, int>> entries;
	for (int left = in.readByte(); left > 0; left--) {
		const std::string caption = in.readUTF();
		entries.addElement({caption, in.readShort()});
	}
	GameScr::openMenuWithAlert(alert, entries);
}

void textIsAskedFor(Message& msg)
{
	const std::string question = msg.reader().readUTF();
	GameScr::askForText(question, msg.reader().readShort());
}

void answerIsAskedFor(Message& msg)
{
	const int id = msg.reader().readByte();
	GameScr::askToConfirm(msg.reader().readUTF(), id);
}

void clanBattleInvites(Message& msg) { GameScr::askToJoinClanBattle(msg.reader().readUTF()); }

void zonesArrive(Message& msg) { GameScr::openUIZone(msg); }

void waitBegins(Message& msg) { InfoDlg::showWait(msg.reader().readUTF()); }

void waitEnds(Message& msg)
{
	GameCanvas::isLoading = false;
	InfoDlg::hide();
	GameCanvas::endWait();
	if (msg.reader().available() > 0)
		tell(msg.reader().readUTF());
}

/** Whoever was escorted waits again where it was met. */
void escortFails(Message& msg)
{
	for (const auto& npc : GameScr::vNpc)
		if (npc->statusMe == Char::A_HIDE && npc->template_) {
			npc->statusMe = Char::A_STAND;
			break;
		}
	switch (msg.reader().readByte()) {
	case 1: return tell(mResources::PROTECT_FAR);
	case 2: return tell(mResources::PROTECT_INJURE);
	}
}

void mapTimeBegins(Message& msg)
{
	GameScr::gI().timeLengthMap = msg.reader().readInt();
	GameScr::gI().timeStartMap = mSystem::currentTimeMillis() / 1000;
}

void npcChanges(Message& msg)
{
	constexpr int lantern = 31;
	const Ref<Npc> npc = GameScr::vNpc.elementAt(msg.reader().readByte());
	npc->statusMe = msg.reader().readByte();
	if (npc->statusMe == Char::A_HIDE && npc->template_ && npc->template_->npcTemplateId == lantern)
		GameScr::startLanterns(npc->cx, npc->cy);
}

} // namespace vestarn
