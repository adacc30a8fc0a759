/*
 * Puts together the menu for another character, with entries that depend on clans, on whether the
 * player heals and on whether the other is dying. Each entry carries its own action, which runs
 * only when it is chosen. The actions therefore hold copies of the name and the id instead of the
 * character.
 */
#include "chars/Char.h"
#include "chars/CharSkills.h"
#include "chars/CharWatch.h"
#include "core/Text.h"
#include "data/SkillRecords.h"
#include "data/SocialRecords.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "gamescreen/Combat.h"
#include "net/Service.h"
#include "panels/ChatMenu.h"
#include "panels/PanelState.h"
#include "shell/Canvas.h"

namespace vestarn::Combat {

using namespace GameScr;

namespace {

bool leadsClan(const Char& c) { return c.ctypeClan >= Clan::TYPE_TRUONGLAO; }

void switchResuscitation(int charId)
{
	Char& me = *Char::getMyChar();
	// The id is stored when switching off as well as on.
	me.watch->isAResuscitate = !me.watch->isAResuscitate;
	me.watch->charId = charId;
}

} // namespace

void openPlayerMenu(const Ref<Char>& other)
{
	const Char& me = *Char::getMyChar();
	const auto& captions = mResources::CHAR_ORDER;
	const int id = other->charID;
	const std::string name = other->cName;
	MyVector<Ref<Command>> entries;
	const auto offer = [&](const std::string& caption, std::function<void()> act) {
		entries.addElement(make<Command>(caption, std::move(act)));
	};

	offer(captions[6], [name] {
		Service::gI().viewInfo(name);
		resetButton();
	});
	offer(captions[4], [name] { Service::gI().addParty(name); });
	// Inviting and asking to join mirror each other: one side must lead a clan and the other must
	// have none.
	if (leadsClan(me) && other->cClanName.empty())
		offer(captions[8], [id] { Service::gI().clanInvite(id); });
	if (leadsClan(*other) && me.cClanName.empty())
		offer(captions[9], [id] { Service::gI().clanPlease(id); });
	offer(captions[7], [name] { ChatMenu::openPrivateChat(name); });
	// The caption names what a tap will do, so it says off while the help is on.
	if (isHealer(me))
		offer(text(captions[11], ": ", me.watch->isAResuscitate ? mResources::OFF : mResources::ON),
			  [id] { switchResuscitation(id); });
	if (!other->isDying()) {
		offer(captions[0], [id] { Service::gI().tradeInvite(id); });
		offer(captions[1], [id] { Service::gI().testInvite(id); });
		// The request is sent only after the question is answered with yes.
		offer(captions[2], [=] {
			GameCanvas::startYesNoDlg(mResources::replace(mResources::ASK_CUU_SAT, name),
									  [id] { Service::gI().addCuuSat(id); });
		});
	} else if (const Ref<Skill> revival = revivalSkillOf(me)) {
		offer(captions[5], [=] { revive(revival, id); });
	}
	offer(captions[3], [name] { Service::gI().addFriend(name); });
	GameCanvas::menu->startAt(entries, 3);
}

} // namespace vestarn::Combat
