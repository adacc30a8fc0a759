/*
 * Throws random clicks, keys, words and messages at a client in a practice world and checks that
 * it neither hangs, nor gets stuck, nor loses its way. Messages from the session pass through
 * BadPost, which may spoil them before the real controller gets them, while Monkey plays on the
 * screen and gives the world its orders. Both draw from the same Dice, so the seed of a round
 * settles what is thrown. A round plays its actions, leaves whatever is open, puts the world right
 * and must then find the way back into the map. The fixture starts the client first and only then
 * puts BadPost before the controller.
 */
#include <cstdlib>
#include <fstream>
#include <random>
#include <ranges>

#include "chars/Char.h"
#include "chars/OwnChar.h"
#include "features/QuickHud.h"
#include "front/CreateCharScr.h"
#include "front/Dialog.h"
#include "front/Menu.h"
#include "front/TField.h"
#include "gamescreen/Screen.h"
#include "handler/Samples.h"
#include "host/Device.h"
#include "net/Session.h"
#include "practice/Codes.h"
#include "shell/Dialogs.h"
#include "shell/InFront.h"
#include "support/Complaints.h"
#include "support/Player.h"

namespace vestarn {
namespace {

/** Chance that is the same in each run, on every machine. */
class Dice {
public:
	explicit Dice(unsigned seed) : engine_(seed) {}

	// Both ends are included: between(1, 6) adds a remainder from 0 to 5 to 1. The most may not
	// lie below the least, as a span of zero would divide by zero. The plain remainder is used
	// because the standard fixes the numbers of mt19937, but not those of its distributions.
	int between(int least, int most)
	{
		return least + static_cast<int>(engine_() % static_cast<unsigned>(most - least + 1));
	}
	bool oneIn(int chances) { return between(1, chances) == 1; }

	// The list may not be empty. What comes back refers into the list, which has to live as long
	// as the result is used.
	template <class List>
	const auto& anyOf(const List& list)
	{
		return list[static_cast<std::size_t>(between(0, static_cast<int>(std::size(list)) - 1))];
	}

	/** Mostly small, at times at the end of a type, as faults like them. */
	std::int64_t number()
	{
		static constexpr std::int64_t edges[] = {0,      -1,    127,       -128,      255,       32767,
												 -32768, 65535, INT32_MAX, INT32_MIN, INT64_MAX, INT64_MIN};
		// One throw in three takes an edge, the others a number from -3 to 300, which just leaves
		// the range of a byte.
		return oneIn(3) ? anyOf(edges) : between(-3, 300);
	}

private:
	std::mt19937 engine_;
};

/** Stands between the line and the client: what comes is at times broken, lost, doubled, or late by minutes.
 */
class BadPost : public IMessageHandler {
public:
	// Keeps references only, so the dice and the client have to outlive it. Both lists begin with
	// the samples: samples_ stays as it is filled here, while kept_ changes with what arrives. So
	// there is something to deliver before the first message has come.
	BadPost(Dice& dice, IMessageHandler& client) : dice_(dice), client_(client)
	{
		for (const auto& family : samples::all())
			for (const auto& sample : family.messages) {
				const Bytes payload = samples::payloadOf(sample);
				samples_.push_back({static_cast<std::int8_t>(sample.space ? sample.space : sample.command),
									{payload.begin(), payload.end()}});
				keep(samples_.back());
			}
	}

	// Reading uses the message up, so its bytes are copied and travel on in a new one. In a bad
	// world one letter in fifteen is hit: of sixty about four, of which one is lost and three come
	// broken, at times with the good one after it. A lost letter has been kept all the same and
	// may still turn up later.
	void onMessage(Message& message) override
	{
		Letter letter{message.command, std::vector<std::uint8_t>(message.reader().available())};
		message.reader().read(letter.payload);
		keep(letter);
		if (!isBad || !dice_.oneIn(15))
			return deliver(letter);
		if (dice_.oneIn(4))
			return;
		deliver(broken(letter));
		if (dice_.oneIn(4))
			deliver(letter);
	}

	/** One of long ago, or of a server that nobody has met. */
	void delivers()
	{
		// Without a connection there would be nobody who could have sent it.
		if (Session_ME::connected())
			deliver(dice_.oneIn(2) ? dice_.anyOf(kept_) : broken(dice_.anyOf(kept_)));
	}

	/** A good one of any kind, at any time. */
	void deliversGood()
	{
		if (Session_ME::connected())
			deliver(samples_[dice_.between(0, static_cast<int>(samples_.size()) - 1)]);
	}

	void onConnectionFail() override { client_.onConnectionFail(); }
	void onDisconnected() override { client_.onDisconnected(); }
	void onConnectOK() override { client_.onConnectOK(); }

	bool isBad = false;

private:
	struct Letter {
		std::int8_t command;
		std::vector<std::uint8_t> payload;
	};

	void keep(const Letter& letter)
	{
		constexpr std::size_t most = 400;
		// A random letter makes room, not the oldest, so some from long ago stay among the 400.
		if (kept_.size() >= most)
			kept_.erase(kept_.begin() + dice_.between(0, most - 1));
		kept_.push_back(letter);
	}

	// Works on a copy, so the kept letter stays whole. One in four is cut by at least one byte,
	// the others get one to four bytes overwritten, where the same place may be hit twice. Only
	// the low eight bits of a number count: -1 becomes 255 and 300 becomes 44.
	Letter broken(Letter letter)
	{
		const int length = static_cast<int>(letter.payload.size());
		// An empty payload has nothing to cut or overwrite, and choosing a place in it would ask
		// the dice for a span of zero.
		if (length == 0)
			return letter;
		if (dice_.oneIn(4))
			letter.payload.resize(dice_.between(0, length - 1));
		else
			for (int i = dice_.between(1, 4); i > 0; i--)
				letter.payload[dice_.between(0, length - 1)] = static_cast<std::uint8_t>(dice_.number());
		return letter;
	}

	void deliver(const Letter& letter)
	{
		// A new message for each delivery, so that it is read from its beginning however often the
		// letter is sent.
		Message message(letter.command, Bytes(std::span(letter.payload)));
		client_.onMessage(message);
	}

	Dice& dice_;
	IMessageHandler& client_;
	std::vector<Letter> kept_, samples_;
};

enum World {
	good,
	busy, // messages of every kind come at any time
	bad   // and broken ones
};

struct Round {
	const char* name;
	// Empty for the PC, otherwise the size of the phone's screen.
	std::optional<host::ScreenSize> phone;
	World world;
	unsigned seed;

	// Found by the test library, which then names the round and its seed in a failure instead of
	// printing raw bytes.
	friend void PrintTo(const Round& round, std::ostream* out) { *out << round.name << " " << round.seed; }
};

/** MONKEY_SEED and MONKEY_ACTIONS play other and longer rounds than the short ones of every day. */
int setting(const char* name, int otherwise)
{
	const char* const value = std::getenv(name);
	// A value that is no number counts as 0 and not as the default, so a mistyped number of
	// actions plays none.
	return value ? std::atoi(value) : otherwise;
}

/** What the process holds. */
int megabytes()
{
	constexpr int pageSize = 4096;
	std::int64_t all = 0, resident = 0;
	// The second number is the memory in use, counted in pages: 100000 of them make 409 megabytes.
	// Where the file can't be read the result is 0, and the limit is kept.
	std::ifstream("/proc/self/statm") >> all >> resident;
	return static_cast<int>(resident * pageSize / 1'000'000);
}

/**
 * Somebody who clicks, drags and types whatever comes to mind, in a good world and in one that does
 * everything wrong. Then the world is good again, and the player must find the way back into it.
 */
class Monkey : public testing::TestWithParam<Round> {
protected:
	Monkey()
	{
		// Has to be set before SetUp starts the client, which then comes up with the right screen.
		host::settings().phone = GetParam().phone;
		setenv("PATH", "", 1); // no browser opens
	}

	void SetUp() override
	{
		player.takesAnyPicture().starts();
		complaints.emplace();
		post.emplace(dice, Controller::gI());
		Session_ME::gI().setHandler(*post);
	}

	void TearDown() override
	{
		player.ends();
		// The session outlives the test, whereas the post goes with it. Without this the session
		// would keep a handler that no longer exists.
		Session_ME::gI().setHandler(Controller::gI());
	}

	// Ends early when the client has stopped. A fatal failure only leaves the function it happens
	// in, hence the question after each action. Mischief comes before an action in about one of
	// six, and good messages in every second one of a busy world. What is open is left now and
	// then, though not in a bad world.
	void plays(int actions)
	{
		for (int i = 0; i < actions && runs(); i++) {
			if (GetParam().world == bad && dice.oneIn(6))
				doesMischief();
			if (GetParam().world == busy && dice.oneIn(2))
				post->deliversGood();
			acts();
			if (GetParam().world != bad && dice.oneIn(20))
				leavesAll();
			if (HasFatalFailure())
				return;
		}
	}

	void acts()
	{
		// Processor time, not time on the wall, so a machine busy with other things doesn't look
		// like a hanging client.
		const std::clock_t before = std::clock();
		const int steps = Main::updateCount;
		doesSomething();
		player.waits(dice.oneIn(10) ? dice.between(1, 100) : dice.between(0, 5));
		EXPECT_LT((std::clock() - before) / CLOCKS_PER_SEC, 20) << "the client hangs";
		// The wait before may have been of 0 steps, but runs takes one itself. So the counter must
		// have grown if the client is still alive.
		if (runs()) {
			ASSERT_GT(Main::updateCount, steps);
		}
	}

	void doesSomething()
	{
		const int x1 = x(), y1 = y();
		// Eight of the twelve throws have a case of their own. The other four, a third of all
		// actions, click on a text that shows, where a random point would often hit nothing.
		switch (dice.between(1, 12)) {
		case 1: player.clicks(x1, y1); break;
		case 2: player.clicks(x1, y1).clicks(x1, y1); break;
		case 3: drags(); break;
		case 4: player.holds(key(), dice.between(1, 60)); break;
		case 5: player.presses(key()); break;
		case 6: player.presses(dice.anyOf(softKeys)); break;
		case 7: player.types(dice.anyOf(words)); break;
		case 8: host::push({.kind = host::Event::wheel, .y = dice.between(-3, 3)}); break;
		default: clicksCaption();
		}
	}

	// In the map for good: logged in, nothing loading and no change of map under way. Elsewhere
	// the ways out tried below don't apply.
	static bool isPlaying()
	{
		return Session_ME::isLoggedIn && GameScr::instance && !GameCanvas::isLoading &&
			   !OwnChar::ischangingMap;
	}

	/** Whatever is open: it shows, it ends or can be left, and then the keys serve the map. */
	void leavesAll()
	{
		constexpr int most = 60;
		for (int tries = 0; isPlaying() && !InFront::isFree(InFront::map); tries++) {
			if (tries == most)
				return failsWith("this can't be left");
			// A wait can't be left by a key or a click, so it is only given time. Everything else
			// has to offer a way out, and after 60 tries it counts as a trap.
			if (InFront::top() == InFront::wait || Dialogs::isWaiting())
				waitsForTheEnd();
			else
				leaves();
			if (HasFatalFailure() || !runs())
				return;
		}
		if (isPlaying())
			usesKeys();
	}

	void waitsForTheEnd()
	{
		constexpr int longest = 5'100;
		const auto isWaiting = [] { return InFront::top() == InFront::wait || Dialogs::isWaiting(); };
		// The question whether the client runs takes a step each time, so the loop counts steps
		// and time goes on in it.
		for (int steps = 0; runs() && isWaiting(); steps++)
			if (steps == longest)
				return failsWith("a wait without an end");
	}

	/** What can be clicked of the thing in front, as far as it shows. */
	std::vector<std::string> waysOut() const
	{
		std::vector<std::string> captions;
		const SoftKeys keys = SoftKeys::now();
		for (const auto& key : {keys.left, keys.center, keys.right})
			if (key)
				captions.push_back(key->caption);
		// A longer entry is broken into lines, each a text of its own on the screen. The first
		// word is sure to stand in one piece. An entry without a space is taken whole.
		if (InFront::top() == InFront::menu)
			for (const auto& entry : GameCanvas::menu->menuItems)
				captions.push_back(entry->caption.substr(0, entry->caption.find(' '))); // of several lines
		// A key or entry that isn't drawn is no way out for somebody who only sees the screen.
		std::erase_if(captions, [&](const auto& each) { return each.empty() || !player.reads(each); });
		return captions;
	}

	/** As people do: by a key, else by what they read. */
	void leaves()
	{
		constexpr int slidesIn = 15;
		const auto before = InFront::top();
		player.waits(slidesIn);
		const auto top = InFront::top();
		// It may have closed, changed or turned into a wait while it slid in. Then nothing is
		// done, and leavesAll looks again.
		if (top != before || top == InFront::map || top == InFront::wait || Dialogs::isWaiting())
			return;
		const auto captions = waysOut();
		if (captions.empty())
			return failsWith("nothing shows of what is open");
		// On a PC half of the tries use the keyboard, Escape twice as often as Return. A phone has
		// to be left by touching a caption.
		if (host::isPC() && dice.oneIn(2))
			player.presses(dice.oneIn(3) ? host::keyReturn : host::keyEscape);
		else
			clicksInFront(dice.anyOf(captions));
	}

	/** What lies behind may say the same. */
	void clicksInFront(const std::string& caption)
	{
		// Goes through the texts from the last to the first, so that of two with the same caption
		// the later one is clicked. One without any visible width is passed over.
		for (const auto& text : std::vector(host::shownTexts()) | std::views::reverse)
			if (text.text.find(caption) != std::string::npos && text.visibleW > 0)
				return clicks(text);
	}

	/**
	 * The left soft key leads to the quick buttons, wherever the character stands and whatever holds it. What
	 * comes just then may close them again.
	 */
	void usesKeys()
	{
		// Both halves count: the left key has to open the buttons and Escape has to close them
		// again. The first Escape clears away what may have come since the last try.
		const auto leadsThere = [&] {
			player.presses(host::keyEscape).presses(host::keyF1).waits(2);
			const bool isThere = MarroQuickHud::isInUse();
			player.presses(host::keyEscape).waits(2);
			return isThere && !MarroQuickHud::isInUse();
		};
		constexpr int most = 200;
		for (int tries = 0; isPlaying() && InFront::isFree(InFront::map) && !leadsThere(); tries++) {
			// A captcha or a hidden interface takes the keys for itself, so nothing can be asked
			// of them.
			if (Char::getMyChar()->isCaptcha || GameScr::gI().hideInterface)
				return;
			if (tries == most)
				return failsWith("the keys are dead");
			player.waits(25);
		}
	}

	// The macro returns from this function alone, so whoever calls it has to return too or ask for
	// a fatal failure. The picture is saved first, as the screen goes on changing.
	void failsWith(const char* fault)
	{
		const auto picture = text("monkey-", GetParam().name, ".png");
		host::savePicture(picture);
		FAIL() << fault << ": layer " << InFront::top() << ", see " << picture;
	}

	static constexpr int softKeys[] = {host::keyF1, host::keyF2, host::keyF3, host::keyReturn,
									   host::keyEscape};
	// Beside plain names there are a number too large for 64 bits, bytes that are no UTF-8, format
	// marks, a line break, a lone space and a line too long for a name.
	static constexpr const char* words[] = {
		"lan",
		"Nguyễn Thị Ánh Tuyết",
		"0",
		"99999999999999999999",
		"-1",
		"'; DROP TABLE x; --",
		" ",
		"ễ",
		"\xff\xfe",
		"%s%n",
		"a\nb",
		"🐒",
		"minh minh minh minh minh minh minh minh minh minh minh minh minh"};

	// Two points beyond each edge, so that places outside the screen are hit as well.
	int x() { return dice.between(-2, GameCanvas::w + 2); }
	int y() { return dice.between(-2, GameCanvas::h + 2); }
	int key()
	{
		// Half the keys lie between Return and Escape, whose values serve as the two ends; the
		// others are the printable ASCII characters.
		return dice.oneIn(2) ? dice.between(host::keyReturn, host::keyEscape) : dice.between(' ', '~');
	}

	void clicksCaption()
	{
		const auto& shown = host::shownTexts();
		if (shown.empty())
			return;
		clicks(dice.anyOf(shown));
	}

	// Takes a copy, since the list of shown texts may change while the click is played. Texts are
	// measured in pixels of the picture, clicks in those of the game: at zoom 2 a text at 100 that
	// is 40 wide is clicked at 60.
	void clicks(host::ShownText text)
	{
		player.clicks((text.x + text.w / 2) / mGraphics::zoomLevel,
					  (text.y + text.h / 2) / mGraphics::zoomLevel);
	}

	void drags()
	{
		player.touches(x(), y());
		for (int i = dice.between(1, 6); i > 0; i--)
			player.drags(x(), y());
		player.lets_go(x(), y());
	}

	void doesMischief()
	{
		// Some orders stand here more than once. The good key has three of the twenty places
		// against four for the spoilt ones, so the world recovers at times and the monkey gets
		// further than the login.
		static constexpr const char* orders[] = {
			"silent",       "silent off",  "refuse \"Tài khoản đã bị khoá\"",
			"refuse off",   "key missing", "key empty",
			"key negative", "key cut",     "key good",
			"key good",     "key good",    "bad icons",
			"bad monsters", "bad people",  "bad command",
			"bad ground",   "drop",        "drop 300",
			"silent off",   "refuse off"};
		static constexpr const char* measured[] = {"cut ",        "length ", "go ",   "give ",
												   "experience ", "money ",  "hurt ", "advance "};
		static constexpr int maps[] = {6, 20, 21, 22, 23, 25, 26};
		// Two throws of six reach the default and deliver an old letter, the others each have one.
		switch (dice.between(0, 5)) {
		case 0: world.command(dice.anyOf(orders)); break;
		case 1: world.command(text(dice.anyOf(measured), dice.number())); break;
		case 2: world.command(text("go ", dice.anyOf(maps), " ", dice.between(0, 60))); break;
		case 3: world.command(wildMessage()); break;
		default: post->delivers();
		}
	}

	// A real command with up to twelve fields that needn't fit it, such as a text where it has a
	// number, or a number too large for its type.
	std::string wildMessage()
	{
		static constexpr const char* types[] = {"b", "s", "i", "l"};
		std::string message = text("send ", dice.anyOf(practice::allCodes()).name);
		for (int i = dice.between(0, 12); i > 0; i--)
			message += dice.oneIn(4) ? text(" U:\"", dice.oneIn(2) ? "Xin chào" : "", "\"")
									 : text(" ", dice.anyOf(types), ":", dice.number());
		return message;
	}

	// Not a mere question: it plays one step and tells whether the client still runs.
	bool runs() { return player.waits(); }

	void worldIsGoodAgain()
	{
		// The post is put right first, then the orders are taken back. The drop comes last, so the
		// client loses its line and logs in anew to a world that is already good.
		post->isBad = false;
		for (const char* order : {"silent off", "refuse off", "key good", "bad icons off", "bad monsters off",
								  "bad people off", "drop"})
			world.command(order);
	}

	/** Somebody who reads the screen finds the way from wherever the monkey has left it. */
	bool findsTheWorld()
	{
		using namespace mResources;
		for (int tries = 0; tries < 200 && runs(); tries++) {
			if (isInWorld())
				return true;
			if (GameCanvas::currentScreen == CreateCharScr::gI() && !GameCanvas::currentDialog)
				createsCharacter();
			else if (const std::string way[] = {OK, CLOSE, CANCEL, NO, NEWCHAR, COUNTINUE_PLAY, NEW_PLAY,
												REGISTER, "Level:", "Việt"};
					 const auto found = player.find(dice.anyOf(way)))
				player.clicks(found->text);
			player.waits(10);
		}
		return false;
	}

	void createsCharacter()
	{
		const TField& name = *CreateCharScr::gI()->tAddName;
		player.clicks(name.x + name.width / 2, name.y + name.height / 2);
		for (int letters = letterCount(name.text); letters > 0; letters--)
			player.presses(host::keyBackspace).waits(3);
		// The number differs from try to try, so a name that was refused doesn't come back every
		// time.
		player.types(text("lan", dice.between(100, 999)));
		// On a phone Return ends the typing before the button is looked for.
		if (!host::isPC())
			player.presses(host::keyReturn);
		if (player.reads(mResources::NEWCHAR))
			player.clicks(mResources::NEWCHAR);
	}

	bool isInWorld()
	{
		// The state alone isn't enough: the level has to be readable, so the map's own display is
		// really drawn.
		return GameScr::instance && GameCanvas::currentScreen == GameScr::instance &&
			   !GameCanvas::isLoading && !GameCanvas::currentDialog && player.reads("LV ");
	}

	// The dice stand first because the post refers to them. MONKEY_SEED is added to the seed of
	// the round: with 10, the round of seed 8 plays 18. Complaints and post stay empty until the
	// client has started.
	Dice dice{GetParam().seed + static_cast<unsigned>(setting("MONKEY_SEED", 0))};
	PracticeWorld world;
	Player player{world};
	std::optional<Complaints> complaints;
	std::optional<BadPost> post;
};

TEST_P(Monkey, BreaksNothing)
{
	// A busy world always begins in the map. Of the other rounds about half start from the first
	// screen, so the login gets its share as well.
	if (dice.oneIn(2) || GetParam().world == busy) {
		EXPECT_TRUE(findsTheWorld());
	}
	post->isBad = GetParam().world == bad;
	plays(setting("MONKEY_ACTIONS", 40));
	// Only a good world lets each complaint count as a fault. In the others the spoilt messages
	// are reason enough for some.
	if (GetParam().world == good)
		for (const auto& [line, count] : complaints->take())
			ADD_FAILURE() << "nobody has done anything wrong, but: " << line;
	EXPECT_LT(megabytes(), 1500);
	if (!runs())
		return; // it has found the way out
	ASSERT_NO_FATAL_FAILURE(leavesAll());

	worldIsGoodAgain();
	// A client that has ended by itself in the meantime has not lost its way, so only one that
	// still runs counts as lost.
	if (!findsTheWorld() && runs()) {
		const auto picture = text("monkey-lost-", GetParam().name, ".png");
		host::savePicture(picture);
		FAIL() << "no way back into the world, see " << picture;
	}
	// Empties what the bad time has left, so the 400 steps of calm are judged alone. One complaint
	// may be a late echo, while the same one twice means that something keeps failing.
	complaints->take();
	player.waits(400);
	for (const auto& [line, count] : complaints->take())
		EXPECT_LT(count, 2) << "again and again: " << line;
}

// Each screen plays in all three worlds, and each round has a seed of its own. The name becomes
// part of the test's name, so it has to be unique and without spaces.
INSTANTIATE_TEST_SUITE_P(Rounds, Monkey,
						 testing::Values(Round{"Pc", {}, good, 1}, Round{"PcInABadWorld", {}, bad, 2},
										 Round{"Phone", {{2400, 1080}}, good, 3},
										 Round{"PhoneInABadWorld", {{2400, 1080}}, bad, 4},
										 Round{"SmallPhone", {{640, 360}}, good, 5},
										 Round{"SmallPhoneInABadWorld", {{640, 360}}, bad, 6},
										 Round{"PcInABusyWorld", {}, busy, 7},
										 Round{"PhoneInABusyWorld", {{2400, 1080}}, busy, 8},
										 Round{"SmallPhoneInABusyWorld", {{640, 360}}, busy, 9}),
						 [](const auto& info) { return std::string(info.param.name); });

} // namespace
} // namespace vestarn
