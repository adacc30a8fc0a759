/*
 * Fills the shared template of one monster kind with the pictures, moves and frames that the
 * server sends. monsterSprites checks the id, lets makeRoomFor empty the oldest kinds if too much
 * is held, and then reads the parts in the order of the message. Older and newer kinds have
 * different layouts, chosen by the template id alone, so each reader must consume exactly its own
 * fields or all that follow are misread.
 */
#include <cstdint>
#include <deque>

#include "core/Guard.h"
#include "core/Log.h"
#include "data/WorldRecords.h"
#include "gamescreen/World.h"
#include "handler/Controller.h"
#include "handler/Lists.h"
#include "handler/Messages.h"
#include "shell/Image.h"
#include "shell/MarroUtil.h"
#include "world/Mob.h"

namespace vestarn {

namespace {

Ref<Image> readImage(myReader& in) { return Controller::createImage(MarroUtil::readByteArray(in)); }

void readImages(myReader& in, MobTemplate& monster)
{
	const int count = in.readByte();
	const bool hasOnePicture = monster.mobTemplateId == 98 || monster.mobTemplateId == 99;
	// These kinds send a single picture, which fills all three places. The count has been read by
	// then, though it isn't used, because the picture follows it.
	if (hasOnePicture) {
		monster.imgs = Array<Ref<Image>>(3);
		monster.imgs.fill(readImage(in));
	} else
		monster.imgs = readList<Ref<Image>>(in, count, [&](int) { return readImage(in); });
}

void readBossMoves(myReader& in, MobTemplate& monster)
{
	monster.frameBossMove = readSignedBytes(in);
	monster.frameBossAttack =
		readList<Array<std::int8_t>>(in, in.readByte(), [&](int) { return readSignedBytes(in); });
}

ImageInfo readRegion(myReader& in)
{
	ImageInfo region;
	region.ID = in.readByte();
	for (int* side : {&region.x0, &region.y0, &region.w, &region.h})
		*side = in.readUnsignedByte();
	return region;
}

// A part takes 5 bytes in an older kind and 7 in a newer one, which adds flip and onTop: three
// parts are 15 or 21 bytes.
Frame readFrame(myReader& in, bool isNew)
{
	const int parts = checkedLength(in.readByte(), in.available());
	Frame frame;
	frame.dx = frame.dy = Array<std::int16_t>(parts);
	frame.idImg = Array<std::int8_t>(parts);
	if (isNew)
		frame.flip = frame.onTop = Array<std::int8_t>(parts);
	for (int part = 0; part < parts; part++) {
		frame.dx[part] = in.readShort();
		frame.dy[part] = in.readShort();
		frame.idImg[part] = in.readByte();
		if (!isNew)
			continue;
		frame.flip[part] = in.readByte();
		frame.onTop[part] = in.readByte();
	}
	return frame;
}

void readRegionsAndFrames(myReader& in, MobTemplate& monster, bool isNew)
{
	monster.imginfo = readList<ImageInfo>(in, in.readByte(), [&](int) { return readRegion(in); });
	monster.frameBoss = readList<Frame>(in, in.readShort(), [&](int) { return readFrame(in, isNew); });
}

void readSequences(myReader& in, MobTemplate& monster)
{
	monster.sequence = readList<std::int8_t>(in, in.readUnsignedByte(), [&](int) {
		return static_cast<std::int8_t>(in.readShort()); // only the low byte counts
	});
	// The value isn't used, but its byte must be consumed to reach the lists behind it.
	in.readByte();
	// There is no list for index 2 in the message, so that entry keeps what it had.
	for (const int kind : {0, 1, 3})
		monster.frameChar[kind] = readSignedBytes(in);
	// No count is sent here: the size of indexSplash decides how many bytes are read.
	for (auto& frame : monster.indexSplash)
		frame = in.readByte();
}

std::int64_t sizeOf(const MobTemplate& kind)
{
	// The size is a number of entries, not bytes: 3 pictures, 40 frames and 2 attacks count as 45.
	const auto count = [](const auto& list) { return list.end() - list.begin(); };
	return count(kind.imgs) + count(kind.frameBoss) + count(kind.frameBossAttack);
}

/** A server may send any number, of any size: then those of the oldest kinds go, and are asked for again. */
void makeRoomFor(const Ref<MobTemplate>& newest)
{
	constexpr std::int64_t most = 50'000;
	static std::deque<Weak<MobTemplate>> known; // the oldest first
	// Dropping expired kinds first makes the dereferences below valid. The newest goes too, so it
	// is neither counted nor emptied, and it returns at the back just once.
	std::erase_if(known, [&](const auto& kind) { return !kind || kind == newest; });
	std::int64_t size = 0;
	for (const auto& kind : known)
		size += sizeOf(*kind.get());
	// With 30'000, 15'000 and 10'000 held, the sum of 55'000 is over the limit; the first is
	// emptied and the loop stops at 25'000. An empty list has size 0 and never gets here.
	for (; size > most; known.pop_front()) {
		MobTemplate& oldest = *known.front().get();
		size -= sizeOf(oldest);
		oldest.imgs = {};
		oldest.frameBoss = {};
		oldest.frameBossAttack = {};
	}
	known.push_back(newest);
}

} // namespace

bool Controller::isValidMobTemplate(int templateId)
{
	return static_cast<bool>(GameScr::entry(Mob::arrMobTemplate, templateId));
}

namespace {

/** The pictures and frames of a kind of monster, asked for when the first of its kind appeared. */
void monsterSprites(Message& msg)
{
	auto& in = msg.reader();
	const int templateId = in.readShort();
	if (!Controller::isValidMobTemplate(templateId)) {
		Log::debug("Ignore invalid mob template data: ", templateId);
		return;
	}
	// This runs before the reading, so the new data is first counted when a later message arrives.
	makeRoomFor(Mob::arrMobTemplate[templateId]);
	MobTemplate& monster = *Mob::arrMobTemplate[templateId];
	monster.typeFly = in.readByte();
	readImages(in, monster);
	if (in.readBool())
		readBossMoves(in, monster);
	if (in.readInt() < 1)
		return;
	// A failure in the frames ends only this step; the pictures and moves read above stay.
	guard("frames of a monster", [&] {
		const bool isNew = templateId >= Controller::ID_NEWMOB;
		readRegionsAndFrames(in, monster, isNew);
		if (isNew)
			readSequences(in, monster);
	});
}

constexpr MessageRow rows[] = {
	{Cmd::NOT_MAP, Cmd::REQUEST_NPCTEMPLATE, monsterSprites},
};

} // namespace

std::span<const MessageRow> monsterSpriteRows() { return rows; }

} // namespace vestarn
