/*
 * Plays animations at fixed places in the map, with frames and pictures that come from the server.
 * addEffectAuto() puts a Playing into vEffect2; its update() asks for the frames first, then for
 * the picture, and moves on only when both are there. receiveData() and receiveImage() put the
 * answers into two tables that all effects with the same id share. checkTimeUseImg() and
 * checkTimeUseData() drop entries whose timeUse is too long ago.
 */
#include "chars/EffectAuto.h"

#include "chars/Effect2.h"
#include "chars/Frame.h"
#include "core/Clock.h"
#include "core/Guard.h"
#include "core/Length.h"
#include "core/Text.h"
#include "net/DataStream.h"
#include "net/Service.h"
#include "shell/Image.h"
#include "shell/ServerPicture.h"
#include "shell/mGraphics.h"

namespace vestarn::EffectAuto {

namespace {

constexpr int kinds = 20;
// Milliseconds, as are all times compared with Clock::steady() here.
constexpr int framesPause = 3000, picturePause = 6000, pictureKept = 60'000, framesKept = 600'000;
constexpr int patience = 10'000; // for one of which nothing has come

// Passed on to Service as 0 and 1, so the order must stay.
enum Request { pictureOf, framesOf };

/** Empty until the server has answered. */
struct EffAtutoTemp {
	Array<ImageInfo> imginfo;
	Array<Frame> frameEffAuto;
	Array<std::int16_t> frameRunning;
	std::int64_t timerequest = 0;
	std::int64_t timeUse = Clock::steady();

	bool isHere() const { return frameRunning && frameRunning.length() > 0; }
};

mHashtable<int, Ref<EffAtutoTemp>> dataEffAuto;
mHashtable<int, Ref<MyImage>> imgEffAuto;

template <class Entry>
void ask(Request what, int id, Entry& entry, int pause)
{
	const std::int64_t now = Clock::steady();
	if (now - entry.timerequest <= pause)
		return;
	// Noted before the answer comes, so an entry that stays empty is asked for again only after
	// the pause.
	entry.timerequest = now;
	Service::gI().request_imgEffAuto(what, id);
}

Ref<EffAtutoTemp> framesFor(int id)
{
	Ref<EffAtutoTemp> entry = dataEffAuto.get(id);
	if (!entry) {
		entry = make<EffAtutoTemp>();
		// The empty entry also marks the id as asked for; receiveData() ignores ids without one.
		dataEffAuto.put(id, entry);
	}
	if (!entry->isHere())
		ask(framesOf, id, *entry, framesPause);
	return entry;
}

std::string recordOf(int id) { return text("effauto ", id); }

Ref<MyImage> pictureFor(int id)
{
	Ref<MyImage> entry = imgEffAuto.get(id);
	if (!entry) {
		entry = make<MyImage>();
		entry->idImage = id;
		imgEffAuto.put(id, entry);
		// The stored copy is tried once, when the entry is made; the server is asked only if that
		// gave no picture.
		entry->img = ServerPicture::load(recordOf(id));
	}
	if (!ServerPicture::isHere(entry->img))
		ask(pictureOf, id, *entry, picturePause);
	return entry;
}

Frame readFrame(DataInputStream& in)
{
	// Two shorts and one byte for each part.
	constexpr int partBytes = 5;
	const int parts = checkedLength(in.readByte(), in.available() / partBytes);
	Frame frame;
	frame.dx = frame.dy = Array<std::int16_t>(parts);
	frame.idImg = Array<std::int8_t>(parts);
	for (int i = 0; i < parts; i++) {
		frame.dx[i] = in.readShort();
		frame.dy[i] = in.readShort();
		frame.idImg[i] = in.readByte();
	}
	return frame;
}

Ref<EffAtutoTemp> decode(const Bytes& data)
{
	DataInputStream in(data);
	const auto entry = make<EffAtutoTemp>();
	entry->imginfo = Array<ImageInfo>(checkedLength(in.readByte(), in.available() / 5));
	// Braces evaluate their values from left to right, so the five reads follow the order of the
	// stream.
	for (ImageInfo& region : entry->imginfo)
		region = {in.readByte(), in.readUnsignedByte(), in.readUnsignedByte(), in.readUnsignedByte(),
				  in.readUnsignedByte()};
	// A frame takes at least the byte with its number of parts, so the bytes left limit the count.
	entry->frameEffAuto = Array<Frame>(checkedLength(in.readShort(), in.available()));
	for (Frame& frame : entry->frameEffAuto)
		frame = readFrame(in);
	entry->frameRunning = Array<std::int16_t>(checkedLength(in.readShort(), in.available() / 2));
	for (auto& frame : entry->frameRunning)
		frame = in.readShort();
	// Throwing keeps such an entry out of the table; the empty one stays there and is asked for
	// again.
	if (!entry->isHere())
		throw MissingObject("an effect without frames");
	return entry;
}

struct Playing : Effect2 {
	void update() override;
	void paint(mGraphics& g) override;
	bool countRun();

	int id = 0, x = 0, y = 0, dir = 1;
	int loopCount = 0;
	bool isInfinite_loop = false;
	std::int64_t endTime = -1;
	std::int64_t patienceEnds = Clock::steady() + patience;

	int f = 0; // place in the sequence
	Ref<EffAtutoTemp> frames;
	Ref<MyImage> picture;
};

/** After each run. */
bool Playing::countRun()
{
	// An end time overrules the count, but is looked at only after a full run. Otherwise loopCount
	// 2 becomes 1 and goes on, then 0 and ends; 0 and 1 both play once.
	if (endTime != -1)
		return Clock::steady() >= endTime;
	return !isInfinite_loop && --loopCount <= 0;
}

void Playing::update()
{
	// Looked up in each step, because receiveData() puts a new entry in place of the empty one.
	frames = framesFor(id);
	if (frames->isHere())
		picture = pictureFor(id);
	if (!frames->isHere() || !picture || !picture->img) {
		// An effect that still lacks something after its patience is removed without having ended
		// a run.
		if (Clock::steady() > patienceEnds)
			vEffect2.removeElement(self(this));
		return;
	}
	picture->timeUse = Clock::steady();
	patienceEnds = picture->timeUse + patience; // what was forgotten meanwhile comes again
	if (++f < frames->frameRunning.length())
		return;
	f = 0;
	if (countRun())
		vEffect2.removeElement(self(this));
}

void Playing::paint(mGraphics& g)
{
	// picture is set only after frames, so testing it first also covers the time before the first
	// update().
	if (!picture || !picture->img || !frames->isHere())
		return;
	const Frame& frame = frames->frameEffAuto[frames->frameRunning[f]];
	for (int i = 0; i < frame.dx.length(); i++) {
		const ImageInfo& from = frames->imginfo[frame.idImg[i]];
		const int top = y + frame.dy[i] - 1;
		// Mirrored parts hang by their right edge: at x 100, dx 10 and w 20, the span 110 to 130
		// becomes 70 to 90.
		if (dir >= 1)
			g.drawRegion(picture->img, from.x0, from.y0, from.w, from.h, mGraphics::TRANS_NONE,
						 x + frame.dx[i], top, mGraphics::LEFT | mGraphics::TOP);
		else
			g.drawRegion(picture->img, from.x0, from.y0, from.w, from.h, mGraphics::TRANS_MIRROR,
						 x - frame.dx[i], top, mGraphics::RIGHT | mGraphics::TOP);
	}
}

template <class Table>
void forget(Table& table, int kept)
{
	const std::int64_t now = Clock::steady();
	// The table only lets go of its reference; an effect that still holds the entry keeps it
	// alive.
	table.removeIf([&](int, const auto& entry) { return now - entry->timeUse > kept; });
}

} // namespace

void addEffectAuto(int id, int x, int y, int loopCount, int time, int dir)
{
	if (id < 0 || id >= kinds)
		return Log::once(Log::Level::warning, text("no effect of the server's: ", id));
	const auto playing = make<Playing>();
	playing->id = id;
	playing->x = x;
	playing->y = y;
	playing->dir = dir;
	playing->loopCount = loopCount;
	playing->isInfinite_loop = loopCount < 0;
	// time is in seconds, and LL keeps the product from overflowing an int. At 0 or below, endTime
	// stays -1 and the loops decide.
	if (time > 0)
		playing->endTime = Clock::steady() + time * 1000LL;
	Effect2::vEffect2.addElement(playing);
}

void receiveData(int id, const Bytes& data)
{
	const Ref<EffAtutoTemp> asked = dataEffAuto.get(id);
	// Only the first good answer counts. If decode() throws, put() is not reached and the empty
	// entry stays.
	if (asked && !asked->isHere())
		guard("err add effAuto", [&] { dataEffAuto.put(id, decode(data)); });
}

void receiveImage(int id, const Bytes& data)
{
	const Ref<MyImage> asked = imgEffAuto.get(id);
	if (!asked)
		return;
	// Unlike frames, a picture that is already there is replaced; it is kept under the name that
	// pictureFor() loads from.
	asked->img = ServerPicture::keep(recordOf(id), data);
}

void checkTimeUseImg() { forget(imgEffAuto, pictureKept); }
void checkTimeUseData() { forget(dataEffAuto, framesKept); }

} // namespace vestarn::EffectAuto
