/*
 * Reads the tables and the first messages of a world as a client must, moving through each payload
 * by the widths of its fields. Nearly every list starts with its count, so one wrong width shifts
 * all that follows and shows at the end of the block or the message. What one table gives is used
 * to check the next: arrows and effects bound the skill paints, painted skills are looked up from
 * the skill table, and parts from the item table. The tables need the handshake alone; the world's
 * messages need a second client that enters it.
 */
#include "practice/ScriptedClient.h"
#include "practice/World.h"

#include <gtest/gtest.h>
#include <map>
#include <set>

namespace {

using Message = ScriptedClient::Message;

/** Reads the tables and the first messages of the world field by field: each must end where its last field
 * ends. */
struct Tables : testing::Test {
	Tables()
	{
		world.start();
		client = std::make_unique<ScriptedClient>(world.port());
		client->shakeHands();
	}

	Message table(int sub)
	{
		client->sendSub(-28, sub);
		// Skips the answer's envelope byte already; the version read next leaves the position at
		// the first field of the table.
		Message message = client->expect(-28, sub);
		EXPECT_NE(message.number(1), 0) << "version 0 means no table";
		return message;
	}

	// The one resident is there to be seen: the test of the first messages waits for somebody else
	// on the map.
	practice::World world{{.followsRealTime = false, .residents = 1}};
	std::unique_ptr<ScriptedClient> client;
};

// Counts have no sign, but number reads one: a byte of 200 comes as -56, and the mask makes it 200
// again.
int count(Message& message, int width)
{
	return static_cast<int>(message.number(width)) & (width == 1 ? 255 : 65535);
}

/** The type of each part: 0 head, 1 body, 2 legs, 3 weapon. */
std::vector<int> readParts(Message& data)
{
	constexpr int images[] = {8, 18, 10, 2};
	// The length is read from a copy, so the position of data stays before it. The block must end
	// exactly there: at 100 with a length of 50, that is 154.
	const auto end = data.at + 4 + static_cast<std::size_t>(Message(data).number(4));
	data.skip(4);
	std::vector<int> parts(static_cast<std::size_t>(count(data, 2)));
	for (int& type : parts) {
		type = count(data, 1);
		// Each image takes four bytes, so a weapon with its 2 images fills 8 after the type and a
		// body with 18 fills 72.
		data.skip(static_cast<std::size_t>(images[type]) * 4);
	}
	EXPECT_EQ(data.at, end);
	return parts;
}

int readEffects(Message& data)
{
	const auto end = data.at + 4 + static_cast<std::size_t>(Message(data).number(4));
	data.skip(4);
	const int effects = count(data, 2);
	for (int effect = 0; effect < effects; ++effect) {
		// Effects carry their own number, which must be their place in the list, counted from 0.
		EXPECT_EQ(data.number(2), effect);
		const int frames = count(data, 1);
		EXPECT_GT(frames, 0) << "effect " << effect;
		data.skip(static_cast<std::size_t>(frames) * 4);
	}
	EXPECT_EQ(data.at, end);
	return effects;
}

void readSkillPaints(Message& data, int effects, int arrows, std::set<int>& painted)
{
	data.skip(4);
	for (int left = count(data, 2); left > 0; --left) {
		painted.insert(count(data, 2));
		EXPECT_LE(data.number(2), effects);
		data.skip(1);
		// Both lists have steps of the same 25 bytes: 1 for the pose, 2 for an effect, 16 skipped,
		// 2 for an arrow and 4 skipped.
		for (int list = 0; list < 2; ++list)
			for (int steps = count(data, 1); steps > 0; --steps) {
				EXPECT_LT(data.number(1), 30) << "a pose that no figure has";
				EXPECT_LE(data.number(2), effects);
				data.skip(16);
				EXPECT_LE(data.number(2), arrows);
				data.skip(4);
			}
	}
}

void skipLists(Message& data, int lists)
{
	// The count is read before skip moves on, so the jump starts behind it: a count of 3 passes 1
	// + 12 bytes.
	while (lists-- > 0)
		data.skip(static_cast<std::size_t>(count(data, 1)) * 4);
}

} // namespace

TEST_F(Tables, DecodeToTheirLastByte)
{
	Message data = table(-122);
	data.skip(4);
	const int arrows = count(data, 2);
	data.skip(static_cast<std::size_t>(arrows) * 8);
	const int effects = readEffects(data);
	EXPECT_GE(effects, 180);
	// This block is jumped over by its own length and not looked into.
	data.skip(static_cast<std::size_t>(data.number(4)));
	const auto parts = readParts(data);
	std::set<int> painted;
	readSkillPaints(data, effects, arrows, painted);
	for (int quests = count(data, 1); quests > 0; --quests)
		data.skip(static_cast<std::size_t>(count(data, 1)) * 2);
	data.skip(static_cast<std::size_t>(count(data, 2)) * 8);
	skipLists(data, 10);
	for (int states = count(data, 1); states > 0; --states) {
		data.skip(2);
		data.text();
		data.skip(2);
	}
	// skip does not check the end, so a position beyond it is caught here, or earlier by the next
	// field read.
	EXPECT_TRUE(data.ended());
	// The heads, bodies and legs that the client falls back on, and those it offers for a new character.
	const std::map<int, int> known = {{0, 2}, {9, 2},  {1, 1},  {10, 1}, {15, 3},
									  {2, 0}, {11, 0}, {23, 0}, {28, 0}};
	for (const auto& [part, type] : known)
		EXPECT_EQ(parts.at(static_cast<std::size_t>(part)), type) << "part " << part;

	Message skills = table(-120);
	for (int options = count(skills, 1); options > 0; --options)
		skills.text();
	for (int classes = count(skills, 1); classes > 0; --classes) {
		skills.text();
		for (int left = count(skills, 1); left > 0; --left) {
			const int id = count(skills, 1);
			EXPECT_TRUE(painted.contains(id)) << "skill " << id << " has no looks";
			skills.text();
			skills.skip(4);
			skills.text();
			for (int levels = count(skills, 1); levels > 0; --levels) {
				// A level has 15 fixed bytes, then its options at 3 bytes each: with two options
				// it takes 15 + 1 + 6 = 22.
				skills.skip(2 + 1 + 1 + 2 + 4 + 2 + 2 + 1);
				skills.skip(static_cast<std::size_t>(count(skills, 1)) * 3);
			}
		}
	}
	EXPECT_TRUE(skills.ended());

	Message items = table(-119);
	for (int options = count(items, 1); options > 0; --options) {
		items.text();
		items.skip(1);
	}
	const int templates = count(items, 2);
	EXPECT_GE(templates, 525);
	for (int id = 0; id < templates; ++id) {
		const int type = count(items, 1);
		items.skip(1);
		items.text();
		items.text();
		items.skip(3);
		// Read with its sign on purpose: a negative number means that there is no part to look up,
		// and count would turn -1 into 65535.
		const auto part = items.number(2);
		// From the type of an item to the type of the part it must show: 1 to weapon, 2 to body, 6
		// to legs, 11 to head. Other types are not checked.
		const std::map<int, int> partTypes = {{1, 3}, {2, 1}, {6, 2}, {11, 0}};
		if (partTypes.contains(type) && part >= 0) {
			EXPECT_EQ(parts.at(static_cast<std::size_t>(part)), partTypes.at(type)) << "item " << id;
		}
		items.skip(1);
	}
	EXPECT_TRUE(items.ended());
}

TEST_F(Tables, MapTableDecodesToItsLastByte)
{
	Message maps = table(-121);
	const int names = count(maps, 1);
	EXPECT_GE(names, 160);
	for (int map = 0; map < names; ++map)
		maps.text();
	const int people = count(maps, 1);
	EXPECT_GE(people, 32);
	for (int person = 0; person < people; ++person) {
		maps.text();
		maps.skip(6);
		for (int groups = count(maps, 1); groups > 0; --groups)
			for (int texts = count(maps, 1); texts > 0; --texts)
				EXPECT_FALSE(maps.text().empty());
	}
	// This count takes two bytes, unlike those of the names and people before it.
	for (int monsters = count(maps, 2); monsters > 0; --monsters) {
		maps.skip(1);
		maps.text();
		maps.skip(8 + 1 + 1);
	}
	EXPECT_TRUE(maps.ended());
}

TEST_F(Tables, FirstMessagesOfTheWorldDecodeToTheirLastByte)
{
	ScriptedClient lan(world.port());
	Message map = lan.enterWorld("Lan");
	map.skip(4);
	map.text();
	map.skip(1 + 4);
	map.skip(static_cast<std::size_t>(count(map, 1)) * 8);
	// Each entry takes 33 bytes, written as the sum of its fields so that a changed width is easy
	// to find.
	map.skip(static_cast<std::size_t>(count(map, 1)) * (5 + 2 + 1 + 8 + 2 + 8 + 2 + 2 + 1 + 1 + 1));
	EXPECT_EQ(map.number(1), 0);
	map.skip(static_cast<std::size_t>(count(map, 1)) * 6);
	map.skip(static_cast<std::size_t>(count(map, 1)) * 8);
	EXPECT_EQ(map.text(), "Làng Tone");
	map.skip(static_cast<std::size_t>(count(map, 1)) * 2);
	EXPECT_TRUE(map.ended());

	// Must be asked for before the scenery: expect drops what it passes over, so a scenery that
	// came first would be lost.
	Message other = lan.expect(3);
	other.skip(4);
	EXPECT_EQ(other.text(), "");
	other.skip(4 + 2);
	EXPECT_FALSE(other.text().empty());
	other.skip(8 + 8 + 2 + 6 + 1 + 4 + 4 + 1 + 2 + 8 + 20);
	EXPECT_TRUE(other.ended());

	Message scenery = lan.expect(117);
	for (int pictures = count(scenery, 1); pictures > 0; --pictures) {
		scenery.skip(2);
		// Each picture brings its own length, so its bytes are passed without being decoded.
		scenery.skip(static_cast<std::size_t>(scenery.number(4)));
	}
	for (int layer = 0; layer < 3; ++layer)
		scenery.skip(static_cast<std::size_t>(count(scenery, 1)) * 3);
	EXPECT_TRUE(scenery.ended());
}
