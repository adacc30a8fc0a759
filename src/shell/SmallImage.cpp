/*
 * Finds the picture for a number and draws it. A number is first looked up in the table of sheet
 * regions; if it has no valid region there, an entry in imgNew holds a single picture from the
 * resources or the record store. What neither has is queued, advance sends the queue to the
 * server, and receiveImage fills the entry when the answer comes. Drawing stamps an entry with the
 * time, and checkTimeUseImg removes those whose stamp is too old. The sheets and the table must be
 * loaded before packed pictures can show.
 */
#include "shell/SmallImage.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "core/Clock.h"
#include "core/Guard.h"
#include "data/RMS.h"
#include "host/Resources.h"
#include "net/DataStream.h"
#include "net/Service.h"
#include "net/Session.h"
#include "shell/Canvas.h"
#include "shell/Image.h"
#include "shell/ServerPicture.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

constexpr int sheetCount = 5;
constexpr std::int64_t requestPause = 10'001;
constexpr std::int64_t keptUnused = 180'000;

// A server may name any number of pictures: with this many, those unused for a moment go.
constexpr int crowded = 3000;
constexpr std::int64_t keptWhenCrowded = 10'000;

/** Missing pictures to ask the server for. */
std::vector<int> missed;

// One row of the table, with the fields in the order in which init reads them.
struct Packed {
	int sheet, x, y, w, h;
};
std::vector<Packed> packed; // by number

// Two numbers stand for picture 26916. Drawing, asking and receiving all map the number first, so
// that they meet at the same entry.
int realId(int id) { return id == -1228 || id == 260916 ? 26916 : id; }

/** A picture, or a part of one, in logical pixels. */
struct Region {
	Ref<Image> image;
	int x = 0, y = 0, w = 0, h = 0;
	bool isPacked = false;
};

/** Empty when the id is no region of a sheet. */
Region packedRegion(int id)
{
	if (id < 0 || id >= std::ssize(packed))
		return {};
	const auto& [sheet, x, y, w, h] = packed[id];
	if (!SmallImage::imgbig.has(sheet))
		return {};
	const Ref<Image>& image = SmallImage::imgbig[sheet];
	// A row that reaches beyond its sheet counts as not packed, and the number is then looked for
	// as a single picture.
	const bool isInside =
		x >= 0 && y >= 0 && w > 0 && h > 0 && x + w <= getImageWidth(image) && y + h <= getImageHeight(image);
	return isInside ? Region{image, x, y, w, h, true} : Region();
}

Region wholeOf(const Ref<Image>& image) { return {image, 0, 0, getImageWidth(image), getImageHeight(image)}; }

// A height of 36 is a strip of three frames of 12; 33 is too low and 37 does not divide by three.
bool isStrip(int height) { return height > 35 && height % 3 == 0; }

/** Not every set of resources has them, so a missing one is nothing to log. */
Ref<Image> shippedImage(const std::string& path)
{
	const std::string name = text("res/x", mGraphics::zoomLevel, path);
	return host::resourceFile(name, {".png"}).empty() ? nullptr : Image::createImage(name);
}

Ref<Image> loadDynamicImage(int id)
{
	Ref<Image> image;
	guard("load a small picture", [&] {
		image = shippedImage(text("/Small", id));
		if (!image)
			image = ServerPicture::load(std::to_string(id));
	});
	return image;
}

Ref<MyImage> entryOf(int id)
{
	Ref<MyImage> entry = SmallImage::imgNew.get(id);
	if (!entry) {
		entry = make<MyImage>();
		entry->idImage = id;
		SmallImage::imgNew.put(id, entry);
	}
	return entry;
}

/** None for a negative id. The entry has no image while the server is being asked for it. */
Ref<MyImage> getDynamicImage(int id)
{
	if (id < 0)
		return nullptr;
	const auto entry = entryOf(id);
	const std::int64_t now = Clock::steady();
	// After a failed load the entry rests for the pause. Missed at 50'000, it is returned without
	// a picture until 60'001, when loading is tried again and the number is queued once more. This
	// keeps a paint from asking at every step.
	if (ServerPicture::isHere(entry->img) || now - entry->timerequest < requestPause)
		return entry;
	entry->img = loadDynamicImage(id);
	if (!entry->img) {
		entry->timerequest = now;
		missed.push_back(id);
	}
	return entry;
}

/** Where the picture of an id comes from just now; stamps it as used. */
Region usedRegion(int id)
{
	id = realId(id);
	if (Region packed = packedRegion(id); packed.isPacked)
		return packed;
	const auto entry = getDynamicImage(id);
	if (!entry)
		return {};
	// Asking for existence or height does not stamp the entry, so that alone does not keep a
	// picture.
	entry->timeUse = Clock::steady();
	return wholeOf(entry->img);
}

void draw(mGraphics& g, const Region& from, int x, int y, int transform, int anchor)
{
	g.drawRegion(from.image, from.x, from.y, from.w, from.h, transform, x, y, anchor);
}

} // namespace

void SmallImage::loadBigImage()
{
	imgbig = Array<Ref<Image>>(sheetCount);
	for (int i = 0; i < sheetCount; i++)
		imgbig[i] = shippedImage(text("/img/Big", i));
}

void SmallImage::init()
{
	timesForgotten++;
	guard(" loi redImg", [] {
		DataInputStream in(RMS::loadRMS("kx_image"));
		// Emptied first, so that a second call replaces the table instead of adding to it.
		packed = {};
		for (int left = in.readShort(); left > 0; left--)
			// In braces the fields are read from left to right.
			packed.push_back(
				{in.readUnsignedByte(), in.readShort(), in.readShort(), in.readShort(), in.readShort()});
	});
}

void SmallImage::drawSmallImage(mGraphics& g, int id, int x, int y, int transform, int anchor)
{
	guard("DRAW SMALL IMAGE ---->", [&] { draw(g, usedRegion(id), x, y, transform, anchor); });
}

void SmallImage::drawSmallImageNew(mGraphics& g, int id, int x, int y, int transform, int anchor)
{
	guard("DRAW SMALL IMAGE ---->", [&] {
		Region from = usedRegion(id);
		if (!from.isPacked && isStrip(from.h)) {
			from.h /= 3;
			// Each frame stays for six ticks. At tick 13 a picture 60 high shows frame 2, which
			// begins at 40.
			from.y = GameCanvas::gameTick / 6 % 3 * from.h;
		}
		draw(g, from, x, y, transform, anchor);
	});
}

void SmallImage::drawMobileIcon(mGraphics& g, int id, int x, int y, int size)
{
	const Region from = usedRegion(id);
	const int longer = std::max(from.w, from.h);
	// The longer side is the divisor below, so it must not be zero.
	if (size <= 0 || longer <= 0)
		return;
	// The longer side fills the square and the other keeps the proportion: 40 by 20 in a square of
	// 30 becomes 30 by 15, moved down by 7. At least one pixel is left, since drawRegionScale
	// draws nothing smaller.
	const int width = std::max(1, size * from.w / longer);
	const int height = std::max(1, size * from.h / longer);
	g.drawRegionScale(from.image, from.x, from.y, from.w, from.h, mGraphics::TRANS_NONE,
					  x + (size - width) / 2, y + (size - height) / 2, width, height, 0, 255);
}

bool SmallImage::isExistingImage(int id)
{
	id = realId(id);
	if (packedRegion(id).isPacked)
		return true;
	const auto entry = getDynamicImage(id);
	return entry && entry->img;
}

int SmallImage::getHeight(int id)
{
	id = realId(id);
	if (const Region packed = packedRegion(id); packed.isPacked)
		return packed.h;
	const auto entry = getDynamicImage(id);
	if (!entry || !entry->img)
		return 20;
	const int height = entry->img->getHeight();
	return isStrip(height) ? height / 3 : height;
}

void SmallImage::receiveImage(int id, const Bytes& data)
{
	id = realId(id);
	const std::string record = std::to_string(id);
	const Ref<MyImage> entry = imgNew.get(id);
	// A number with a record but no entry goes on to keep, yet gets no entry here.
	if (!entry && !RMS::loadRMS(record))
		return; // nobody has asked for it
	const std::int64_t now = Clock::steady();
	// Stamped even if the bytes turn out to be no picture, so that a bad answer is not followed at
	// once by a new request.
	if (entry)
		entry->timerequest = now;
	const auto image = ServerPicture::keep(record, data);
	if (!entry || !image)
		return;
	entry->img = image;
	entry->timeUse = now;
}

void SmallImage::checkTimeUseImg()
{
	const std::int64_t now = Clock::steady();
	const int before = imgNew.size();
	const std::int64_t kept = before > crowded ? keptWhenCrowded : keptUnused;
	imgNew.removeIf([&](const auto&, const auto& entry) { return now - entry->timeUse > kept; });
	// Adds one for a pass that removed something, however many went.
	timesForgotten += imgNew.size() < before;
}

void SmallImage::advance()
{
	// The list is emptied before the requests go out. Without a connection the numbers are
	// dropped; a later paint queues them again after the pause.
	for (const int id : std::exchange(missed, {}))
		if (Session_ME::connected())
			Service::gI().requestIcon(id);
}

} // namespace vestarn
