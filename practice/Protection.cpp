/*
 * Turns client messages into changes of an account's protecting code and of the arrows a player
 * has to press. Buying the code takes coins and stores it; changing, unlocking and giving up first
 * pass isRight, so a wrong number changes nothing. setState tells the client where it stands and
 * sets the session's locked flag in the same step. The arrows wait in the figure: startCaptcha
 * fills them, tellArrows repeats them by timer and enterArrow takes them off one by one.
 */
#include "practice/Play.h"

#include <algorithm>

/** The code that protects an account, and the arrows by which a player shows that somebody plays. */
namespace practice {

namespace {

/** What the client knows of the code. */
enum State { Off, Locked, Unlocked };

void setState(Realm& realm, Figure& figure, State state)
{
	// Off and Unlocked both clear the flag. The state goes out as a byte, so the order of State is
	// what the client reads: 0, 1 or 2.
	figure.session->locked = state == Locked;
	realm.tell(figure, Out(code::ME_LOAD_ACTIVE).b(state));
}

/** Says so when it is another one. */
bool isRight(Realm& realm, Figure& figure, int number)
{
	const bool right = Accounts::fitsCode(*figure.session->account, number);
	if (!right)
		notice(realm, figure, "Mật khẩu bảo vệ chưa đúng.");
	return right;
}

void protect(Realm& realm, Figure& figure, In& in)
{
	constexpr int price = 100; // coins
	Account& account = *figure.session->account;
	// An empty hash means no protection. Asking this before the price is taken keeps a second
	// purchase from replacing a code without the old one.
	if (!account.codeHash.empty())
		return notice(realm, figure, "Tài khoản đã được bảo vệ từ trước.");
	if (figure.hero->xu < price)
		return notice(realm, figure,
					  "Bảo vệ tài khoản giá " + std::to_string(price) + " xu. Bạn không đủ tiền.");
	figure.hero->xu -= price;
	sendMoney(realm, figure);
	Accounts::setCode(account, in.i());
	setState(realm, figure, Unlocked);
	notice(realm, figure, "Tài khoản đã được bảo vệ, hết " + std::to_string(price) + " xu.");
}

void changeCode(Realm& realm, Figure& figure, In& in)
{
	// Two numbers come in one message, the old code first, so isRight must read before setCode
	// does.
	if (!isRight(realm, figure, in.i()))
		return;
	Accounts::setCode(*figure.session->account, in.i());
	notice(realm, figure, "Đã đổi mật khẩu bảo vệ.");
}

void unlock(Realm& realm, Figure& figure, In& in)
{
	if (isRight(realm, figure, in.i()))
		setState(realm, figure, Unlocked);
}

void giveUp(Realm& realm, Figure& figure, In& in)
{
	if (!isRight(realm, figure, in.i()))
		return;
	figure.session->account->codeHash.clear();
	setState(realm, figure, Off);
}

void askForArrows(Realm& realm, const Figure& figure)
{
	const Hero& hero = *figure.hero;
	realm.tell(figure, Out(code::ME_LOAD_INFO)
						   .i(hero.xu)
						   .i(hero.yen)
						   .i(hero.luong)
						   .l(hero.hp)
						   .l(hero.mp)
						   .b(figure.arrows.empty() ? 0 : 1));
}

/** Again and again: whoever has been away doesn't know why it can't move. */
void tellArrows(Realm& realm, Figure& figure)
{
	constexpr const char* names[] = {"trái", "lên", "phải"};
	constexpr Ms pause = 10'000;
	std::string words = "Hãy bấm:";
	for (const int arrow : figure.arrows)
		words += (words.back() == ':' ? " " : ", ") + std::string(names[arrow]);
	notice(realm, figure, words + ".");
	// Marks the newest telling: a timer whose copy of the time differs belongs to an older one and
	// stops there.
	figure.arrowsToldAt = realm.schedule.now();
	realm.schedule.in(pause, [&realm, id = figure.id, told = figure.arrowsToldAt] {
		if (Figure* const asked = realm.figure(id);
			asked && !asked->arrows.empty() && asked->arrowsToldAt == told)
			tellArrows(realm, *asked);
	});
}

void enterArrow(Realm& realm, Figure& figure, In& in)
{
	constexpr int arrow = 4;
	// Looks at a copy, so that sendMapEffect still finds the first byte unread.
	if (In peek = in; peek.b() != arrow)
		return sendMapEffect(realm, figure, in);
	in.b();
	if (figure.arrows.empty())
		return;
	const bool right = in.b() == figure.arrows.front();
	// The expected arrow goes either way; a wrong press makes startCaptcha lay out the whole row
	// again.
	figure.arrows.erase(figure.arrows.begin());
	if (!right)
		return startCaptcha(realm, figure);
	if (figure.arrows.empty())
		askForArrows(realm, figure);
}

constexpr PlayRow rows[] = {
	{code::ME_ACTIVE, protect},    {code::ME_UPDATE_ACTIVE, changeCode},  {code::ME_OPEN_LOCK, unlock},
	{code::ME_CLEAR_LOCK, giveUp}, {code::EFFECT_OR_CAPTCHA, enterArrow},
};

} // namespace

void sendProtection(Realm& realm, Figure& figure)
{
	if (!figure.session->account->codeHash.empty())
		setState(realm, figure, Locked);
}

void startCaptcha(Realm& realm, Figure& figure)
{
	figure.arrows = {0, 1, 2};
	tellArrows(realm, figure);
	askForArrows(realm, figure);
}

std::span<const PlayRow> protectionRows() { return rows; }

} // namespace practice
