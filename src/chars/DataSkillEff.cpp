/*
 * Turns a description from the server into picture regions, frames and a sequence, then plays and
 * paints them. loadnew() takes the bytes from the shared GameData::listbyteData or queues their
 * key, and advance() sends the queued keys. Until a description has been read, update() keeps
 * trying and the paints draw nothing. After that update() moves through the sequence to choose
 * Frame, while the paints with a frame argument leave that choice to the caller.
 */
#include "chars/DataSkillEff.h"

#include <algorithm>
#include <cstdlib>
#include <utility>
#include <vector>

#include "chars/Effect.h"
#include "chars/EffectIcons.h"
#include "core/Clock.h"
#include "core/Guard.h"
#include "core/Length.h"
#include "net/DataStream.h"
#include "net/Service.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

constexpr int pauseBetweenRequests = 1000;

/** Descriptions to ask the server for. */
std::vector<std::int16_t> missed;

/** Separates the groups in a horse's sequence. */
constexpr std::int8_t groupMark = -1;

// The same key finds the description, asks for it and finds the picture, so all three must go
// through here.
std::int16_t keyOf(int idEff) { return static_cast<std::int16_t>(idEff + GameData::ID_START_SKILL); }

/** What is missing would read as 0. */
void needs(DataInputStream& in, int bytes)
{
	if (in.available() < bytes)
		throw EndOfData();
}

PartFrame readPartFrame(DataInputStream& in)
{
	// Two shorts and three single bytes.
	needs(in, 7);
	PartFrame part;
	part.dx = in.readShort();
	part.dy = in.readShort();
	part.idSmallImg = in.readByte();
	part.flip = in.readByte();
	part.onTop = in.readByte();
	return part;
}

constexpr int crowded = 500;

} // namespace

DataSkillEff::DataSkillEff(int idEff, bool isHorse) : idEff(idEff), isHorse(isHorse) { loadnew(); }

// The member timelive holds the moment of the end, the parameter a duration. setTypeEff() must get
// the parameter, because -1 and 0 have their meaning only there.
DataSkillEff::DataSkillEff(int idEff, std::int64_t timelive, int miliSecondWait, bool isHead)
	: idEff(idEff), isHead(isHead), timelive(Clock::steady() + timelive), miliSecondWait(miliSecondWait)
{
	loadnew();
	setTypeEff(timelive);
}

void DataSkillEff::loadnew()
{
	const int key = keyOf(idEff);
	Ref<EffectData> known = GameData::listbyteData.get(key);
	if (!known) {
		if (GameData::listbyteData.size() > crowded)
			GameData::listbyteData.clear(); // they are asked for again
		// The empty entry is shared by all objects with this key, so bytes put into it serve each
		// of them.
		known = make<EffectData>();
		GameData::listbyteData.put(key, known);
	}
	if (known->data && known->data.length() > 0) {
		loadData(known->data);
		if (isLoadData)
			return;
		// Without its bytes the entry is not decoded again, and the request below can bring a
		// fresh copy.
		known->data = {}; // damaged
	}
	request();
}

void DataSkillEff::request()
{
	const std::int64_t now = Clock::steady();
	// The pause is counted per object, not per key.
	if (now - lastDataRequestAt_ < pauseBetweenRequests)
		return;
	lastDataRequestAt_ = now;
	missed.push_back(keyOf(idEff));
}

void DataSkillEff::advance()
{
	// The list is emptied before sending, so a key queued meanwhile waits for the next call.
	for (const auto key : std::exchange(missed, {}))
		Service::gI().doGetByteData(key);
}

bool DataSkillEff::isHavedata()
{
	// The old state is returned, so the call that loads successfully still says false.
	const bool wasThere = isLoadData;
	if (!wasThere)
		loadnew();
	return wasThere;
}

void DataSkillEff::loadData(const Bytes& description)
{
	if (!description)
		return;
	listFrame.removeAllElements();
	smallImage = {};
	isLoadData = guard("effect description", [&] { read(DataInputStream(description)); });
}

void DataSkillEff::read(DataInputStream in)
{
	constexpr int regionBytes = 5;
	// The limit comes from the bytes left, five for each region: 23 bytes leave room for 4.
	smallImage = Array<SmallImage>(checkedLength(in.readByte(), in.available() / regionBytes));
	for (auto& region : smallImage) {
		in.readUnsignedByte(); // its number is its place
		region.x = static_cast<std::int16_t>(in.readUnsignedByte());
		region.y = static_cast<std::int16_t>(in.readUnsignedByte());
		region.w = static_cast<std::int16_t>(in.readUnsignedByte());
		region.h = static_cast<std::int16_t>(in.readUnsignedByte());
	}

	frameH = 0;
	for (int frames = in.readShort(); frames > 0; frames--) {
		auto frame = make<FrameEff>();
		needs(in, 1);
		for (int parts = in.readByte(); parts > 0; parts--) {
			const PartFrame part = readPartFrame(in);
			// The height is the largest distance of a part from the origin over all frames: dy -40
			// and 12 give 40. A part with onTop 0 goes into the top list, any other value into the
			// bottom one.
			frameH = std::max(frameH, std::abs(int{part.dy}));
			(part.onTop == 0 ? frame->listPartTop : frame->listPartBottom).addElement(part);
		}
		listFrame.addElement(frame);
	}
	frameW = smallImage[0].w;

	sequence = Array<std::int8_t>(checkedLength(in.readUnsignedByte(), in.available()));
	// Entries come as shorts but are kept as signed bytes; -1 survives this and can serve as
	// groupMark.
	for (auto& entry : sequence)
		entry = static_cast<std::int8_t>(in.readShort());
	if (isHorse)
		readHorse();

	// What follows serves nothing here, but a description must have it.
	in.readByte();
	for (int list = 0; list < 3; list++)
		for (int left = checkedLength(in.readByte(), INT8_MAX); left > 0; left--)
			in.readByte();
}

void DataSkillEff::readHorse()
{
	// The first two groups are no frame lists: they hold the numbers read at the end by fixed
	// place. In 4, -1, 5, -20, -1, 0, 1, -1, 2 the values are nHorseFrame 4, dxHorse 5 and dyHorse
	// -20, then FrameChar gets 0, 1 and ActionStand gets 2.
	Array<std::int8_t>* const groups[] = {&FrameChar, &ActionStand, &ActionMove, &ActionJum, &ActionFall};
	constexpr int firstGroup = 2;
	int group = 0;
	MyVector<std::int8_t> entries;
	const auto finish = [&] {
		if (group >= firstGroup && group - firstGroup < std::ssize(groups))
			*groups[group - firstGroup] =
				Array<std::int8_t>(std::span<const std::int8_t>(entries.snapshot()));
		entries.removeAllElements();
		group++;
	};
	for (const auto entry : sequence) {
		if (entry == groupMark)
			finish();
		else
			entries.addElement(entry);
	}
	// Closes the last group, which needs no mark after it, and leaves lists that did not come
	// empty.
	while (group < firstGroup + std::ssize(groups))
		finish();

	nHorseFrame = sequence[0];
	dxHorse = sequence[2];
	dyHorse = sequence[3];
}

void DataSkillEff::setTypeEff(std::int64_t timelive)
{
	typeupdate = timelive == -1 ? NO_REMOVE : timelive == 0 ? REMOVE_BY_FRAME : REMOVE_BY_TIME;
}

void DataSkillEff::update()
{
	const std::int64_t now = Clock::steady();
	// Only a timed effect can run out, so one without frames and without a time keeps waiting for
	// its description.
	const bool isOutOfTime = typeupdate == REMOVE_BY_TIME && now > timelive;
	if (!isLoadData)
		loadnew();
	if (!isLoadData || listFrame.isEmpty()) {
		wantDestroy = isOutOfTime; // its description never came, or is damaged
		return;
	}
	if (wait) {
		// The step that ends the pause only clears the flag; the sequence moves on in the next
		// one.
		wait = now <= timeWait;
		return;
	}
	if (typeupdate == NORMAL)
		return;

	place++;
	// A timed effect is not cut off in the middle of a run: with 6 entries it ends once place
	// reaches 5.
	if (isOutOfTime && place >= sequence.length() - 1)
		wantDestroy = true;
	if (place >= sequence.length())
		endRun();
	if (sequence.has(place))
		Frame = sequence[place];
}

void DataSkillEff::endRun()
{
	place = 0;
	if (typeupdate == REMOVE_BY_FRAME)
		wantDestroy = true;
	else
		setWait(true);
}

void DataSkillEff::setWait(bool isOn)
{
	// Without a pause set, wait stays false and the next run follows at once.
	wait = isOn && miliSecondWait > 0;
	if (wait)
		timeWait = Clock::steady() + miliSecondWait;
}

void DataSkillEff::paintTopEff(mGraphics& g, int x, int y) const
{
	if (!wait && listFrame.has(Frame))
		paintParts(g, listFrame.elementAt(Frame)->listPartTop, x, y, false);
}

void DataSkillEff::paintBottomEff(mGraphics& g, int x, int y) const
{
	if (!wait && listFrame.has(Frame))
		paintParts(g, listFrame.elementAt(Frame)->listPartBottom, x, y, false);
}

void DataSkillEff::paintTopEff_new(mGraphics& g, int x, int y, int frame, int rotale) const
{
	if (listFrame.has(frame))
		paintParts(g, listFrame.elementAt(frame)->listPartTop, x, y, rotale == 2 || rotale == 6);
}

void DataSkillEff::paintBottomEff_new(mGraphics& g, int x, int y, int frame, int rotale) const
{
	if (listFrame.has(frame))
		paintParts(g, listFrame.elementAt(frame)->listPartBottom, x, y, rotale == 2 || rotale == 6);
}

void DataSkillEff::paintParts(mGraphics& g, const MyVector<PartFrame>& parts, int x, int y,
							  bool isMirrored) const
{
	const Ref<ImageIcon> icon = GameData::getImgIcon(keyOf(idEff));
	if (!isLoadData || !icon || !icon->img)
		return;
	for (const auto& part : parts) {
		// A part with an unknown region also ends the painting of those after it.
		if (!smallImage.has(part.idSmallImg))
			return;
		const SmallImage& region = smallImage[part.idSmallImg];
		// A region that starts outside the picture is taken from 0, and its size is cut to what is
		// left: x 50 and w 30 in a picture 64 wide give 14.
		const int left = region.x > icon->getWidth() ? 0 : region.x;
		const int top = region.y > icon->getHeight() ? 0 : region.y;
		const int w = std::min<int>(region.w, icon->getWidth() - left);
		const int h = std::min<int>(region.h, icon->getHeight() - top);
		// A flipped part in a mirrored frame faces the normal way again. The place is mirrored
		// around x too: at x 100, dx 10 and w 20, the span 110 to 130 becomes 70 to 90.
		const bool isFlipped = (part.flip == 1) != isMirrored;
		g.drawRegion(icon->img, left, top, w, h, isFlipped ? mGraphics::TRANS_MIRROR : mGraphics::TRANS_NONE,
					 isMirrored ? x - part.dx - w : x + part.dx, y + part.dy, 0);
	}
}

} // namespace vestarn
