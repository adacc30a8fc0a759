/*
 * Plays effects whose frames come from byte descriptions, and checks when they start, pause, end
 * and ask for missing data. description() builds the bytes and arrives() files them under an id.
 * step() then turns the stopped clock and updates the object, whose list shown() prints as numbers
 * and frames. One test connects to a local server to count the requests.
 */
#include <gtest/gtest.h>

#include "chars/Char.h"
#include "chars/DataSkillEff.h"
#include "chars/Effect.h"
#include "chars/EffectIcons.h"
#include "chars/World.h"
#include "core/Text.h"
#include "net/DataStream.h"
#include "net/Service.h"
#include "net/Session.h"
#include "support/TestServer.h"
#include "world/Mob.h"

namespace vestarn {
namespace {

using enum MainObject::Kind;

/** The frames 0 to 2, each a red region in front and, one pixel lower, a green one behind. */
Bytes description(std::initializer_list<int> sequence, int regions = 2)
{
	DataOutputStream out;
	out.writeByte(regions);
	for (int region = 0; region < regions; region++)
		for (const int field : {region, 4 * region, 0, 4, 6})
			out.writeByte(field);
	out.writeShort(3);
	for (int frame = 0; frame < 3; frame++) {
		out.writeByte(2);
		for (const int layer : {0, 1}) {
			out.writeShort(10 * frame);
			out.writeShort(-20 + layer);
			for (const int field : {layer, 0, layer})
				out.writeByte(field);
		}
	}
	out.writeByte(static_cast<int>(sequence.size()));
	// The entries are shorts, so values above a byte can be given; the horse test relies on it.
	for (const int entry : sequence)
		out.writeShort(entry);
	out.writeByte(0);
	// Three lists, each with its length in front: 1 7, then 0, then 2 7 7. With the byte before
	// them they make the 7 bytes that may be missing.
	for (const int length : {1, 0, 2})
		for (int i = 0; i <= length; i++)
			out.writeByte(i == 0 ? length : 7);
	return out.toByteArray();
}

struct DataEffects : testing::Test {
	DataEffects()
	{
		Clock::stop();
		// Ready in advance, so the effects 1 to 5 can play from their first step.
		for (int id = 1; id <= 5; id++)
			arrives(id, description({0, 1, 2}));
	}

	static void arrives(int id, const Bytes& data)
	{
		auto entry = make<EffectData>();
		entry->setdata(data);
		GameData::listbyteData.put(id, entry);
	}

	void step(MainObject::Kind type = character, int status = Char::A_STAND)
	{
		// The clock moves before the update, so the update sees a full step gone by.
		Clock::turn(stepLength);
		object->updateDataEff(type, status);
	}

	/** Each effect as its number and frame, "-" while it pauses. */
	std::string shown() const
	{
		std::string all;
		for (const auto& effect : object->vecEFfect)
			all += text(all.empty() ? "" : " ", effect->idEff, ":", effect->wait ? "-" : text(effect->Frame));
		return all;
	}

	Ref<MainObject> object = make<MainObject>();
};

TEST_F(DataEffects, EachEndsByItsOwnRule)
{
	const struct {
		const char* name;
		int timelive, pause;
		std::string frames; // one for each step, "." once it is gone
	} cases[] = {
		{"once", 0, 0, "012."},
		{"for ever", -1, 0, "01201201"},
		{"for ever with pauses of 100 ms", -1, 100, "012---012---0"},
		{"at the end of the run in which 130 ms are over", 130, 0, "01201."},
		{"at the end of a run after a pause", 130, 50, "012--01."},
	};
	for (const auto& row : cases) {
		object->removeAllEff();
		object->addDataeff(1, row.timelive, row.pause, false);
		std::string frames;
		// The first look comes before any step. Cutting off "1:" leaves the frame, or "-" in a
		// pause.
		for (std::size_t i = 0; i < row.frames.size(); i++, step())
			frames += shown().empty() ? "." : shown().substr(2);
		EXPECT_EQ(frames, row.frames) << row.name;
	}
}

TEST_F(DataEffects, OneThatShowsAlreadyBeginsItsTimeAgain)
{
	object->addDataeff(1, 100, 0, false);
	object->addDataeff(2, -1, 0, false);
	step();
	step();
	// The frame goes on from 2 instead of starting over; only the time is new. With the old 100 ms
	// it would be gone after the six steps below.
	object->addDataeff(1, 300, 0, true);
	EXPECT_EQ(shown(), "1:2 2:2");
	for (int i = 0; i < 6; i++)
		step();
	EXPECT_EQ(shown(), "1:2 2:2");
	for (int i = 0; i < 3; i++)
		step();
	EXPECT_EQ(shown(), "2:2");
	// The endless effect is turned into one that ends with its present run, and it is at the last
	// frame already.
	object->addDataeff(2, 0, 0, false);
	step();
	EXPECT_EQ(shown(), "");
}

TEST_F(DataEffects, ThoseThatEndTogetherLeaveTheOthersInStep)
{
	for (const auto& [id, timelive] : {std::pair{1, 0}, {2, 0}, {3, -1}, {4, 0}, {5, -1}})
		object->addDataeff(id, timelive, 0, false);
	step();
	step();
	EXPECT_EQ(shown(), "1:2 2:2 3:2 4:2 5:2");
	step();
	// Three of five end in one update. If removing one made the loop skip its neighbour, 3 and 5
	// would no longer show the same frame.
	EXPECT_EQ(shown(), "3:0 5:0");
	step();
	EXPECT_EQ(shown(), "3:1 5:1");
}

TEST_F(DataEffects, DeathEndsThemAll)
{
	// Characters and monsters have their own numbers for being dead, so the death of one kind must
	// not end the effects of the other.
	const struct {
		MainObject::Kind type;
		int status;
		bool isDead;
	} cases[] = {
		{character, Char::A_DEAD, true},     {character, Mob::MA_INHELL, false},
		{character, Char::A_DEADFLY, false}, {monster, Mob::MA_INHELL, true},
		{monster, Char::A_DEAD, false},
	};
	for (const auto& row : cases) {
		object->addDataeff(1, -1, 0, false);
		// Kept here because the list may be empty after the step, while the place is still read
		// below.
		const auto effect = object->vecEFfect.firstElement();
		const int before = effect->place;
		step(row.type, row.status);
		EXPECT_EQ(object->vecEFfect.isEmpty(), row.isDead) << row.type << " " << row.status;
		EXPECT_NE(effect->place, before);
	}
}

TEST_F(DataEffects, AHorseBringsItsRidersPlace)
{
	// For a horse the sequence holds numbers first, then lists parted by -1. The lists are read as
	// bytes: 0x00FF becomes -1 and ends the standing frames 0 0, and 0x0101 becomes 1, so moving
	// is 1 2. Nothing is left for jumping and falling.
	arrives(9, description({4, 0, 3, -2, -1, 9, -1, 0, 1, -1, 0, 0, 0x00FF, 0x0101, 2}));
	const DataSkillEff horse(9, true);
	using Frames = Array<std::int8_t>;
	EXPECT_TRUE(horse.isLoadData);
	EXPECT_EQ(horse.nHorseFrame, 4);
	EXPECT_EQ(horse.dxHorse, 3);
	EXPECT_EQ(horse.dyHorse, -2);
	EXPECT_EQ(horse.FrameChar, (Frames{0, 1}));
	EXPECT_EQ(horse.ActionStand, (Frames{0, 0}));
	EXPECT_EQ(horse.ActionMove, (Frames{1, 2}));
	EXPECT_EQ(horse.ActionJum.length(), 0);
	EXPECT_EQ(horse.ActionFall.length(), 0);
	EXPECT_EQ(horse.getWidth(), 4);
	EXPECT_EQ(horse.getHeight(), 20);

	// Three entries end before the rider's place is complete, so the horse counts as not loaded.
	arrives(9, description({4, 0, 3}));
	EXPECT_FALSE(DataSkillEff(9, true).isLoadData);
}

/** Wild data ends in no effect or in one that can be played. */
TEST_F(DataEffects, ADamagedDescriptionDoesNoHarm)
{
	const Bytes whole = description({0, 1, 2});
	const auto play = [&](const Bytes& data) {
		arrives(9, data);
		object->removeAllEff();
		// Once, endless and timed in turn, each on top of the one before, so that every rule of
		// ending meets the data.
		for (const int timelive : {0, -1, 50}) {
			object->addDataeff(9, timelive, 0, false);
			for (int i = 0; i < 4; i++)
				step();
		}
		return DataSkillEff(9, 0, 0, false).isLoadData;
	};
	EXPECT_TRUE(play(whole));
	constexpr int unused = 7;                    // bytes at the end that may be missing
	constexpr int sequence = 1 + 3 * 2 + unused; // a description may also end before that
	// The whole has 72 bytes. A beginning of it loads with 65 bytes or more, or with exactly 58,
	// where the sequence would start; a cut anywhere else is refused.
	for (int length = 0; length < whole.length(); length++)
		EXPECT_EQ(play(Bytes(std::span(whole.begin(), length))),
				  length >= whole.length() - unused || length == whole.length() - sequence)
			<< length;
	for (int at = 0; at < whole.length(); at++)
		for (const int wild : {0x7F, 0x80, 0xFF}) {
			Bytes damaged = whole;
			damaged[at] = static_cast<std::uint8_t>(wild);
			// The answer is not checked, since some changed bytes still make a good description.
			// It is enough that playing neither throws nor hangs.
			play(damaged);
		}
	EXPECT_FALSE(play(description({0, 1, 2}, 0)));
	EXPECT_FALSE(play(description({0, 1, 2}, -1)));
}

TEST_F(DataEffects, AMissingDescriptionIsAskedForOnceASecond)
{
	const TestServer server;
	Session_ME::gI().connect("127.0.0.1", server.port);
	Peer peer = server.accept();
	peer.sendKey();
	const auto requests = [&](int steps) {
		for (int i = 0; i < steps; i++) {
			step();
			DataSkillEff::advance();
		}
		// Sent after the steps as an end mark: the requests before it are counted until command 57
		// comes in, so there is no need to wait for silence.
		Service::gI().cancelTrade(); // the last one
		int count = 0;
		while (true) {
			const Raw head = peer.receive(3);
			if (head.size() < 3 || head[0] == 57)
				return count;
			// The id 0x0102 has two different bytes, so their order is checked too.
			EXPECT_EQ(peer.receive(head[2]), (Raw{2, 1, 2})) << int{head[0]};
			count++;
		}
	};
	object->addDataeff(0x0102, -1, 0, false);
	// The counts fit 25 steps to a second: requests go out at steps 1, 26, 51, 76 and 101.
	EXPECT_EQ(requests(1), 1);
	EXPECT_EQ(requests(23), 0);
	EXPECT_EQ(requests(50), 2);
	const auto& entry = GameData::listbyteData.get(258);
	// Data that cannot be read is thrown away, and the asking goes on as if nothing had come.
	entry->setdata({1, 2, 3});
	EXPECT_EQ(requests(50), 2);
	EXPECT_FALSE(entry->data);
	entry->setdata(description({0, 1, 2}));
	EXPECT_EQ(requests(50), 0);
	EXPECT_TRUE(object->vecEFfect.firstElement()->isLoadData);

	object->addDataeff(7, 500, 0, false); // its description never comes
	// 13 steps outlast its 500 ms, so it ends without ever having been loaded and only the first
	// effect stays.
	for (int i = 0; i < 13; i++)
		step();
	EXPECT_EQ(object->vecEFfect.size(), 1);
	Session_ME::gI().close();
	// Undoes the stop from the fixture's constructor.
	Clock::run();
}

TEST(StatusEffects, LastWholeSecondsAndHaveAKnownTemplate)
{
	// Slot 0 has a template and slot 1 is empty. Thus -1 and 2 lie outside the table, while 1 lies
	// inside but has no object, and the two mistakes throw differently.
	Effect::effTemplates = {make<EffectTemplate>(), nullptr};
	const Effect effect(0, 100, 2999, 7);
	// 2999 ms are cut down to 2 seconds, not rounded to 3.
	EXPECT_EQ(effect.timeLength, 2);
	EXPECT_TRUE(effect.template_ == Effect::effTemplates[0]);
	for (const int unknown : {-1, 2})
		EXPECT_THROW(Effect(unknown, 100, 2500, 7), OutOfRange);
	EXPECT_THROW(Effect(1, 100, 2500, 7), MissingObject);
}

} // namespace
} // namespace vestarn
