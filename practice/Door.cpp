/*
 * Turns the requests that a client sends before it plays into accounts, heroes and finally a
 * figure in the world. A request goes through the table at the bottom to its handler, which reads
 * the fields in the order they were sent. The session carries the state: login, or a new guest,
 * sets its account, and choosing a hero sets its figure. The hero handlers need an account without
 * a figure, so a request that comes too early or in the middle of a game does nothing.
 */
#include "practice/Play.h"

#include <algorithm>

namespace practice {

namespace {

// Marks the accounts that the world named by itself. Registration forbids it in chosen names and
// takes an account that carries it for a guest.
constexpr std::string_view guestPrefix = "tmpusr";

void refuse(Realm& realm, Session& session, std::string_view text)
{
	realm.send(session, Out(code::SERVER_DIALOG).U(text));
}

void clientInfo(Realm&, Session& session, In& in)
{
	constexpr int smallPC = 0, largePC = 4;
	const int type = in.b();
	session.isPhone = type != smallPC && type != largePC;
	session.zoom = in.b() == 1 ? 1 : 2;
}

// Each letter is drawn on its own. Both bounds of the distribution are inclusive, hence the size
// less one, and letters must not be empty, or that bound would wrap around.
std::string randomText(std::string_view letters, int length)
{
	std::random_device dice;
	std::string text;
	for (int at = 0; at < length; ++at)
		text += letters[std::uniform_int_distribution<std::size_t>(0, letters.size() - 1)(dice)];
	return text;
}

/** "New play": an account with a name and a password that the client keeps by itself. */
Account* newGuest(Realm& realm, Session& session)
{
	const std::string name = std::string(guestPrefix) + randomText("0123456789", 8);
	const std::string password = randomText("abcdefghijkmnpqrstuvwxyz23456789", 12);
	Account* account = realm.accounts.create(name, password);
	if (account)
		realm.send(session, Out(code::COMFIRM_ACCOUNT).U(name).U(password));
	return account;
}

/** One account, one client: the older line ends. */
void enterAccount(Realm& realm, Session& session, Account& account)
{
	// Comes before the search below, which closes the line of every session that holds this
	// account and would otherwise find the one that logs in again.
	realm.leaveAccount(session);
	for (const auto& [_, other] : realm.allSessions())
		if (other->account == &account) {
			refuse(realm, *other, "Tài khoản của bạn vừa đăng nhập ở nơi khác.");
			realm.leaveAccount(*other); // the line ends a little later
			other->line->close();
		}
	session.account = &account;
	Out versions(code::UPDATE_VERSION);
	// One byte for each table, told apart by their order alone: data, map, skills, items.
	for (const Out* table : {&dataTable(), &mapTable(), &skillTable(), &itemTable()})
		versions.b(versionOf(*table));
	realm.send(session, writeRiders(versions));
}

void login(Realm& realm, Session& session, In& in)
{
	const std::string name = in.U(), password = in.U();
	if (!realm.mischief.refusal.empty())
		return refuse(realm, session, realm.mischief.refusal);
	if (name == "-1") {
		Account* guest = newGuest(realm, session);
		return guest ? enterAccount(realm, session, *guest)
					 : refuse(realm, session, "Thế giới đã đầy người.");
	}
	Account* account = realm.accounts.find(name);
	if (!account)
		return refuse(realm, session, "Tài khoản không tồn tại.");
	if (!Accounts::fits(*account, password))
		return refuse(realm, session, "Mật khẩu không đúng.");
	enterAccount(realm, session, *account);
}

/** Also carries the answer to a confirmation question, which this world never asks: that one has no second
 * text. */
void registerAccount(Realm& realm, Session& session, In& in)
{
	const std::string name = in.U(), password = in.U();
	in.U();
	// A chosen name with the guest prefix would make its account pass for a guest below, and a
	// second registration would rename it instead of creating another.
	if (name.starts_with(guestPrefix) || !isSuitableName(name))
		return refuse(realm, session, "Tên tài khoản không hợp lệ: 1 đến 30 ký tự, không có dấu cách.");
	if (password.empty())
		return refuse(realm, session, "Mật khẩu không được để trống.");
	const bool isGuest = session.account && session.account->name.starts_with(guestPrefix);
	// A guest keeps the same account under the new name; anyone else gets a new account. Neither
	// way logs in: session.account stays as it is.
	if (!(isGuest ? realm.accounts.rename(*session.account, name, password)
				  : realm.accounts.create(name, password)))
		return refuse(realm, session, "Tên tài khoản đã có người dùng.");
	realm.save();
	// The client still keeps the guest's old name and password, which no longer fit after the
	// renaming.
	if (isGuest)
		realm.send(session, Out(code::COMFIRM_ACCOUNT).U(name).U(password));
	refuse(realm, session,
		   isGuest ? "Đăng ký thành công. Nhân vật của bạn vẫn còn."
				   : "Đăng ký thành công. Bấm Hủy để về trang đăng nhập, tên và mật khẩu đã có ở đó.");
}

void forgottenPassword(Realm& realm, Session& session, In& in)
{
	refuse(realm, session,
		   realm.accounts.find(in.U()) ? "Thế giới luyện tập không gửi thư. Hãy đăng ký một tài khoản mới."
									   : "Tài khoản không tồn tại.");
}

void sendHeroes(Realm& realm, Session& session)
{
	Out list(code::SELECT_PLAYER);
	list.b(static_cast<int>(session.account->heroes.size()));
	for (const auto& hero : session.account->heroes) {
		list.b(hero->gender)
			.U(hero->name)
			.U(rowOf(classRows(), hero->classId)->name)
			.s(hero->level())
			.s(hero->head);
		list.s(hero->partOf(Weapon)).s(hero->partOf(Shirt)).s(hero->partOf(Trousers));
		writeNoFashion(list);
	}
	realm.send(session, std::move(list));
}

void clientOk(Realm& realm, Session& session, In&)
{
	// The tables may complete again in the middle of a game; the list belongs to the way in only.
	if (session.account && !session.figure)
		sendHeroes(realm, session);
}

bool isHairOf(int gender, int head)
{
	// count gives 1 or 0 here, as no head stands twice in a row. 26 fits Woman but not Man, and a
	// gender that is neither of the two fits nothing.
	constexpr int women[] = {11, 26, 27, 28}, men[] = {2, 23, 24, 25};
	return gender == Woman ? std::ranges::count(women, head) : gender == Man && std::ranges::count(men, head);
}

/** Those come and go, and keep their names meanwhile. */
bool isFighterName(const Realm& realm, std::string_view name)
{
	return std::ranges::any_of(fighterRows(), [&](const ResidentRow& row) {
		return name == fighterName(realm, row.classId, false) ||
			   name == fighterName(realm, row.classId, true);
	});
}

void createHero(Realm& realm, Session& session, In& in)
{
	const std::string name = in.U();
	const int gender = in.b(), head = in.b();
	if (!session.account || session.figure)
		return;
	if (session.account->heroes.size() >= Accounts::mostHeroes)
		return refuse(realm, session, "Mỗi tài khoản chỉ có 3 nhân vật.");
	if (!isSuitableName(name) || !isHairOf(gender, head))
		return refuse(realm, session, "Tên nhân vật không hợp lệ: 1 đến 30 ký tự, không có dấu cách.");
	// Names come from three sources: stored heroes, figures that are in the world now, and the
	// fighters, who may be away.
	if (realm.accounts.findHero(name) || realm.figureNamed(name) || isFighterName(realm, name))
		return refuse(realm, session, "Tên nhân vật đã có người dùng.");
	session.account->heroes.push_back(std::make_unique<Hero>(newHero(name, gender, head)));
	realm.save();
	sendHeroes(realm, session);
}

void selectHero(Realm& realm, Session& session, In& in)
{
	const std::string name = in.U();
	if (!session.account || session.figure)
		return;
	const auto hero =
		std::ranges::find(session.account->heroes, name, [](const auto& one) { return one->name; });
	if (hero == session.account->heroes.end())
		return refuse(realm, session, "Không có nhân vật này.");

	Figure& figure = realm.appear(**hero, &session);
	session.figure = &figure;
	realm.beginDay(**hero);
	Place* last = realm.place((*hero)->map, 0);
	// Noted before the health is refilled, because it still decides the place: whoever comes back
	// dead starts at home, and so does one whose last map has no place.
	const bool fell = figure.dead();
	if (fell)
		(*hero)->hp = (*hero)->maxHp();
	realm.send(session, ownCharacter(figure));
	if (last && !fell)
		enter(realm, figure, *last, (*hero)->x, (*hero)->y);
	else
		goHome(realm, figure);
	if ((*hero)->step >= 0)
		sendQuest(realm, figure);
	for (const int kind : {0, 1})
		sendOrder(realm, figure, kind);
	sendProtection(realm, figure);
	goOnEating(realm, figure);
	greetNewcomer(realm, figure);
	remindOfCaves(realm, figure);
	if (!realm.isKept())
		tellWhetherKept(realm, figure);
}

// Codes that share a handler must carry the same fields in the same order.
constexpr DoorRow rows[] = {
	{code::CLIENT_INFO, clientInfo},
	{code::LOGIN, login},
	{code::COMFIRM_ACCOUNT, registerAccount},
	{code::REGISTER_IMEI, registerAccount},
	{code::FORGET_PASS, forgottenPassword},
	{code::FORGET_PASS_IMEI, forgottenPassword},
	{code::CLIENT_OK, clientOk},
	{code::CREATE_PLAYER, createHero},
	{code::SELECT_PLAYER, selectHero},
};

} // namespace

std::span<const DoorRow> doorRows() { return rows; }

} // namespace practice
