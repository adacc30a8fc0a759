/*
 * Feeds the client damaged, oversized and ill-timed server messages and checks that it still
 * understands the good ones afterwards. The parameterised tests take one family of samples each,
 * and the fixture first plays the families before it, so that their state is in place. After a
 * broken payload the good one is sent again, and its own check tells whether the client still
 * works. The remaining tests deal with single messages and with a question that must stay open.
 * Processor time and the growth of peak memory are bounded along the way.
 */
#include <ctime>
#include <random>
#include <sys/resource.h>

#include "chars/CharItems.h"
#include "front/Questions.h"
#include "handler/Fields.h"
#include "handler/Samples.h"
#include "shell/Dialogs.h"
#include "support/Player.h"
#include "support/TestServer.h"

namespace vestarn {
namespace {

using samples::arrives, samples::Family, samples::payloadOf, samples::Sample;

/** Every message of a family, cut at each length and with changed bytes, each followed by the good one. */
struct BrokenMessages : testing::TestWithParam<Family> {
	BrokenMessages()
	{
		host::settings().serverPort = server.port; // some are answered, and a lost line would end the login
		player.starts().waits(8);
		// Stops before the family under test, which the test sends itself. The order of
		// samples::all() therefore decides what state a family finds.
		for (const Family& family : samples::all()) {
			if (family.name == GetParam().name)
				break;
			for (const Sample& sample : family.messages)
				arrives(sample);
		}
	}

	/** Else the next question would wait behind them. */
	static void answerAll()
	{
		while (GameCanvas::currentDialog) {
			GameCanvas::endDlg();
			Dialogs::update();
		}
	}

	void breaks(const Sample& sample, Bytes payload)
	{
		arrives(sample, std::move(payload));
		// The wait comes before the good message, so the game runs on with whatever the broken one
		// left behind. It happens after the 40th, the 80th and so on.
		if (++broken % stepEvery == 0)
			player.waits();
		// Open dialogs have to go first, as some samples count as understood as soon as a dialog
		// is open.
		answerAll();
		arrives(sample);
		ASSERT_TRUE(sample.isUnderstood()) << "after broken message " << broken;
	}

	static long peakMegabytes()
	{
		rusage usage{};
		getrusage(RUSAGE_SELF, &usage);
		// Linux gives ru_maxrss in kilobytes. It is the highest value so far and does not fall, so
		// the difference of two calls is the growth of the peak, not memory still held.
		return usage.ru_maxrss / 1024;
	}

	static constexpr int stepEvery = 40, changesOfEach = 150, mostCuts = 400;
	int broken = 0;
	// The fixed seed gives the same changes in each run, so a failure can be found again by its
	// number.
	std::minstd_rand random{1};
	TestServer server;
	Player player;
};

TEST_P(BrokenMessages, LeaveTheClientAsItWas)
{
	for (const Sample& sample : GetParam().messages) {
		SCOPED_TRACE(sample.name);
		answerAll();
		arrives(sample);
		ASSERT_TRUE(sample.isUnderstood());
		const long before = peakMegabytes();
		const Bytes good = payloadOf(sample);

		// Keeps the number of cuts at 400 or below: 399 bytes give stride 1 and 399 cuts, 1000
		// bytes give stride 3 and 334 cuts. An empty payload gives none.
		const int stride = good.length() / mostCuts + 1;
		for (int length = 0; length < good.length(); length += stride)
			ASSERT_NO_FATAL_FAILURE(breaks(sample, Bytes(std::span(good.begin(), length))));
		// Draws one to four bytes in turn; a place may be drawn twice or get the value it had. If
		// the payload is only the naming byte, the inner loop ends at once, which also keeps the
		// modulo from dividing by zero.
		for (int change = 0; change < changesOfEach && good.length() > 0; change++) {
			Bytes changed = good;
			// The byte that names the message stays.
			for (int first = sample.space ? 1 : 0, left = 1 + change % 4; left > 0 && first < good.length();
				 left--)
				changed[first + random() % (good.length() - first)] = static_cast<std::uint8_t>(random());
			ASSERT_NO_FATAL_FAILURE(breaks(sample, changed));
		}
		EXPECT_LT(peakMegabytes() - before, 600);
	}
}

/** From some place on, all counts, texts and lists are as long as they can be. */
TEST_P(BrokenMessages, OfAnyLengthLeaveTimeAndMemoryForThePlayer)
{
	constexpr int size = 200'000, places = 5;
	constexpr std::clock_t most = 2'000; // milliseconds of a processor, for a message and its picture
	const long before = peakMegabytes();
	for (const Sample& sample : GetParam().messages) {
		SCOPED_TRACE(sample.name);
		answerAll();
		arrives(sample);
		const Bytes good = payloadOf(sample);
		const int first = sample.space ? 1 : 0;
		for (int place = 0; place < places; place++)
			for (const std::uint8_t filling : {0, 1, +'a', 0x7F}) {
				// With 101 bytes and first at 1, the parts kept are 1, 21, 41, 61 and 81 bytes
				// long, so the end of the good message is always replaced.
				const int kept = first + (good.length() - first) * place / places;
				Bytes greedy(kept + size);
				std::fill(std::copy_n(good.begin(), kept, greedy.begin()), greedy.end(), filling);
				const std::clock_t start = std::clock();
				arrives(sample, std::move(greedy));
				player.waits();
				EXPECT_LT((std::clock() - start) * 1'000 / CLOCKS_PER_SEC, most)
					<< "from byte " << kept << " on: " << int{filling};
				answerAll();
			}
	}
	EXPECT_LT(peakMegabytes() - before, 600);
}

/** Each of them may have one field more or less, and is read again and again until the rest fits. */
TEST(Messages, WithUnknownThingsAreReadQuicklyWhateverFollows)
{
	const Player player;
	Bytes box(8'000'000);
	box.fill('a');
	const std::clock_t start = std::clock();
	arrives({.name = "box", .command = Cmd::OPEN_UI_BOX}, std::move(box));
	// The count is itself one of the filling bytes, so 'a' makes it 97.
	EXPECT_EQ(OwnChar::items().box.length(), 'a');
	// Whole seconds are compared, so anything below two full seconds passes.
	EXPECT_LT((std::clock() - start) / CLOCKS_PER_SEC, 2);
}

TEST(Messages, SpritesOfTheOldestKindsMakeRoomForTheNewest)
{
	const Player player;
	arrives({.name = "kinds",
			 .space = Cmd::NOT_MAP,
			 .command = Cmd::UPDATE_MAP,
			 .write = samples::writeMapTable});
	// Sends a picture and a frame list of the given length for each kind, in rising order, and
	// returns how many kinds hold pictures afterwards.
	const auto sendForAll = [](int frames) {
		for (int kind = 0; kind < Mob::arrMobTemplate.length(); kind++)
			arrives({.name = "sprites",
					 .space = Cmd::NOT_MAP,
					 .command = Cmd::REQUEST_NPCTEMPLATE,
					 .write = [=](myWriter& out) {
						 samples::Fields(out).s(kind).b({0, 1});
						 samples::writePicture(out);
						 samples::Fields(out).b(0).i(1).b(0).s(frames);
						 for (int frame = 0; frame < frames; frame++)
							 out.writeByte(0);
					 }});
		return std::ranges::count_if(Mob::arrMobTemplate, [](const auto& kind) { return bool(kind->imgs); });
	};
	// With 100 frames all kinds keep their pictures. With 3'000 fewer than 20 do, and kind 0, sent
	// first, must be among those that lost them.
	EXPECT_EQ(sendForAll(100), Mob::arrMobTemplate.length());
	EXPECT_LT(sendForAll(3'000), 20);
	EXPECT_FALSE(Mob::arrMobTemplate[0]->imgs) << "asked for again with the next monster";
	EXPECT_TRUE(Mob::arrMobTemplate[236]->frameBoss);
}

TEST(Messages, ATableThatWouldFillTheMemoryIsRefused)
{
	const Player player;
	const Sample table{.name = "items",
					   .space = Cmd::NOT_MAP,
					   .command = Cmd::UPDATE_ITEM,
					   .write = samples::writeItemTable};
	arrives(table);
	const Bytes good = payloadOf(table);
	Bytes large(5'000'000);
	std::ranges::copy(good, large.begin());
	large[1] = 9; // its version
	arrives(table, std::move(large));
	// Still the version held before the padded table came, not the 9 sent with it.
	EXPECT_EQ(GameScr::vcItem, 8);
}

/** Whatever comes, the player's question waits for its answer. */
TEST(Messages, CloseNoQuestion)
{
	TestServer server;
	host::settings().serverPort = server.port;
	Player player;
	player.starts().waits(8);
	for (const Family& family : samples::all())
		for (const Sample& sample : family.messages) {
			// A dialog left by the last message would otherwise be the current one, and the
			// comparison below would not be about the question.
			BrokenMessages::answerAll();
			Questions::ask("Bao nhiêu?", {}, [](const std::string&) {});
			const auto question = GameCanvas::currentDialog;
			arrives(sample);
			player.waits();
			EXPECT_EQ(GameCanvas::currentDialog, question) << family.name << ": " << sample.name;
		}
}

// samples::all() runs here while tests are registered, before a fixture exists, so the lists may
// touch the game only inside their lambdas. Family names become test names and must be unique,
// with letters, digits and underscores only.
INSTANTIATE_TEST_SUITE_P(Families, BrokenMessages, testing::ValuesIn(samples::all()),
						 [](const auto& family) { return std::string(family.param.name); });

} // namespace
} // namespace vestarn
