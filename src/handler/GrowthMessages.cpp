/*
 * Applies the server's news about the player's own growth, skills, money, death and return, and
 * the health or revival of a character named in the message. Many handlers first let readParam
 * take its share of the message and then read on from the same reader, so the order of reads is
 * the order of the message. Experience goes into cEXP, and setLevel_Exp is called right after with
 * that total. Debt is kept apart in cExpDown. Deaths share readDeath, and both revivals end in
 * liveFromDead.
 */
#include "chars/Char.h"
#include "chars/CharItems.h"
#include "chars/CharPoints.h"
#include "chars/ServerEffect.h"
#include "chars/Skill.h"
#include "core/Length.h"
#include "core/Text.h"
#include "data/SkillRecords.h"
#include "data/mResources.h"
#include "gamescreen/Captcha.h"
#include "gamescreen/GameTables.h"
#include "gamescreen/Info.h"
#include "gamescreen/MapEffects.h"
#include "gamescreen/Shortcuts.h"
#include "gamescreen/World.h"
#include "handler/CharacterRecords.h"
#include "handler/Messages.h"
#include "itempanels/Bag.h"
#include "shell/mFont.h"

/** The own character grows, spends points, dies and comes back. */
namespace vestarn {

namespace {

Char& me() { return *Char::getMyChar(); }

// Fills up to the maxima held now, so new ones must be read before. A dying character is left
// alone, or it would have health again while it falls.
void refill(Char& c)
{
	if (c.isDying())
		return;
	c.cHP = c.cMaxHP;
	c.cMP = c.cMaxMP;
}

void readPotential(Char& c, myReader& in)
{
	// The loop takes a reference, so the points are written in place, and the size of the array
	// decides how many ints are read.
	for (int& points : c.points->potential)
		points = in.readInt();
}

void forgetSkills(Char& c)
{
	c.vSkill.removeAllElements();
	c.vSkillFight.removeAllElements();
}

void showGain(std::int64_t experience)
{
	MapEffects::startFlyText(text("+", experience), me().cx, me().cy - me().ch, 0, -2, mFont::GREEN);
}

/** Where the body lies, and how often it has killed. */
void readDeath(Char& c, myReader& in)
{
	c.cPk = in.readByte();
	// Read into a local first: the order in which arguments are evaluated is not fixed, and x must
	// be read before y.
	const int x = in.readShort();
	c.waitToDie(x, in.readShort());
}

void classChanges(Message& msg)
{
	constexpr int change = 61; // effect
	auto& in = msg.reader();
	me().readParam(msg);
	readPotential(me(), in);
	me().callEffTask(change);
	me().nClass = GameScr::classes[in.readByte()];
	me().points->ofSkills = in.readInt();
	me().points->ofPotential = in.readInt();
	// Skills of the old class go from both lists, and myskill is cleared with them so that it does
	// not point to one of them.
	forgetSkills(me());
	me().myskill = nullptr;
}

void skillsChange(Message& msg)
{
	auto& in = msg.reader();
	me().readParam(msg);
	// After readParam, which comes first in the message, and before the skills are learnt anew.
	refill(me());
	me().points->ofSkills = in.readInt();
	forgetSkills(me());
	// A count of zero or less leaves the character without skills. Shortcuts are sorted once,
	// after the last skill is in.
	for (int left = in.readByte(); left > 0; left--)
		learnSkill(Skills::get(in.readShort()));
	Shortcuts::sortSkill();
}

void levelChanges(Message& msg)
{
	auto& in = msg.reader();
	me().readParam(msg);
	me().cEXP = in.readLong();
	GameScr::setLevel_Exp(me().cEXP, true);
	me().points->ofSkills = in.readInt();
	me().points->ofPotential = in.readInt();
	readPotential(me(), in);
}

void potentialGrows(Message& msg)
{
	auto& in = msg.reader();
	me().readParam(msg);
	refill(me());
	me().points->ofPotential = in.readInt();
	readPotential(me(), in);
}

void purseAndHealth(Message& msg)
{
	auto& in = msg.reader();
	me().items->xu = in.readInt();
	me().items->yen = in.readInt();
	me().items->luong = in.readInt();
	me().cHP = in.readLong();
	me().cMP = in.readLong();
	// Exactly 1 asks for a captcha; another value switches it off.
	me().isCaptcha = in.readUnsignedByte() == 1;
	if (me().isCaptcha)
		Captcha::reset();
}

void ownHealth(Message& msg) { me().cHP = msg.reader().readLong(); }
void ownChakra(Message& msg) { me().cMP = msg.reader().readLong(); }

void someonesHealth(Message& msg)
{
	auto& in = msg.reader();
	Char& c = characterNamedBy(in);
	c.cHP = in.readLong();
	c.cMaxHP = in.readLong();
}

void bookIsRead(Message& msg)
{
	auto& in = msg.reader();
	// The cell comes first in the message and the skill id second, so the book leaves the bag
	// before the skill is looked up.
	Bag::drop(me().items->bag[in.readUnsignedByte()]);
	const Ref<Skill> skill = Skills::get(in.readShort());
	learnSkill(skill);
	Shortcuts::sortSkill();
	Shortcuts::addSkillShortcut(skill);
	InfoMe::addInfo(text(mResources::LEARN_SKILL, " ", skill->template_->name));
}

void ownCrimes(Message& msg)
{
	me().cPk = msg.reader().readByte();
	me().charFocus = nullptr;
}

/** Slots for skills that the server has kept for this character. */
void storedSlots(Message& msg)
{
	auto& in = msg.reader();
	const std::string name = in.readUTF();
	// The announced length is checked against the bytes left before the buffer is made. Slots
	// under a name other than the three below are read and ignored.
	Bytes slots(checkedLength(in.readInt(), in.available()));
	in.read(slots);
	if (name == "KSkill")
		Shortcuts::onKSkill(slots);
	else if (name == "OSkill")
		Shortcuts::onOSkill(slots);
	else if (name == "CSkill")
		Shortcuts::onCSkill(slots);
}

void experienceGrows(Message& msg)
{
	constexpr std::int64_t much = 1'000'000;
	const std::int64_t gained = msg.reader().readLong();
	// A gain means that no debt is left, so it is set to 0 here; repayments come through
	// debtShrinks.
	me().cExpDown = 0;
	me().cEXP += gained;
	// Kept from before setLevel_Exp, to see afterwards whether the level is another one and the
	// effect is due.
	const int before = me().clevel;
	GameScr::setLevel_Exp(me().cEXP, true);
	if (me().clevel != before)
		ServerEffect::addServerEffect(ServerEffect::levelUp, Char::getMyChar(), 1);
	showGain(gained);
	// Exactly 1,000,000 gets the notice too; 999,999 just flies up as a number.
	if (gained >= much)
		InfoMe::addInfo(text(mResources::RECEIVE, " ", gained, " ", mResources::EXP), 20,
						mFont::tahoma_7_yellow);
}

void debtShrinks(Message& msg)
{
	const std::int64_t repaid = msg.reader().readLong();
	// Repaying 200 of a debt of 500 leaves 300. The experience itself does not change.
	me().cExpDown -= repaid;
	showGain(repaid);
}

void ownDeath(Message& msg)
{
	auto& in = msg.reader();
	readDeath(me(), in);
	me().cEXP = in.readLong();
	GameScr::setLevel_Exp(me().cEXP, true);
	me().countKill = 0;
}

/** What the level had is lost, and a debt on top. */
void ownDeathWithDebt(Message& msg)
{
	auto& in = msg.reader();
	readDeath(me(), in);
	// Falls back to what getMaxExp gives for the level below: at level 10 it is asked for 9. The
	// old clevel is needed for that, so setLevel_Exp comes later.
	me().cEXP = GameScr::getMaxExp(me().clevel - 1);
	me().cExpDown = in.readLong();
	GameScr::setLevel_Exp(me().cEXP, true);
}

/** Where it lies, or was about to fall. */
void ownRevival(Message&)
{
	Char& c = me();
	// The grave counts when death is still due or the body is falling; otherwise the character
	// comes back where it stands.
	if (c.isDeathDue || c.statusMe == Char::A_DEADFLY)
		c.putAt(c.grave.x, c.grave.y);
	c.liveFromDead();
}

void revivalElsewhere(Message& msg)
{
	auto& in = msg.reader();
	Char& c = characterNamedBy(in);
	const int x = in.readShort();
	// x is read in the line before, so that y is surely the second value. The place is set before
	// the character lives again.
	c.putAt(x, in.readShort());
	c.liveFromDead();
}

constexpr MessageRow rows[] = {
	{Cmd::SUB_COMMAND, Cmd::ME_LOAD_CLASS, classChanges},
	{Cmd::SUB_COMMAND, Cmd::ME_LOAD_SKILL, skillsChange},
	{Cmd::SUB_COMMAND, Cmd::ME_LOAD_LEVEL, levelChanges},
	{Cmd::SUB_COMMAND, Cmd::POTENTIAL_UP, potentialGrows},
	{Cmd::SUB_COMMAND, Cmd::ME_LOAD_INFO, purseAndHealth},
	{Cmd::SUB_COMMAND, Cmd::ME_LOAD_HP, ownHealth},
	{Cmd::SUB_COMMAND, Cmd::ME_LOAD_MP, ownChakra},
	{Cmd::SUB_COMMAND, Cmd::REFRESH_HP, someonesHealth},
	{Cmd::SUB_COMMAND, Cmd::USE_BOOK_SKILL, bookIsRead},
	{Cmd::SUB_COMMAND, Cmd::ME_UPDATE_PK, ownCrimes},
	{Cmd::SUB_COMMAND, Cmd::LOAD_RMS, storedSlots},
	{Cmd::PLAYER_UP_EXP, experienceGrows},
	{Cmd::PLAYER_UP_EXPDOWN, debtShrinks},
	{Cmd::ME_DIE, ownDeath},
	{Cmd::ME_DIE_EXP_DOWN, ownDeathWithDebt},
	{Cmd::ME_LIVE, ownRevival},
	{Cmd::RETURN_POINT_MAP, revivalElsewhere},
};

} // namespace

std::span<const MessageRow> growthRows() { return rows; }

} // namespace vestarn
