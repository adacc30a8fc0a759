/*
 * Keeps pictures as pixels and as textures for each pose, and counts the memory of all of them in
 * drawingWork.pictureBytes. A request for a texture first makes room in the budget, then decodes
 * the colours if they were dropped, builds the posed texture and weighs the picture again.
 * Pictures made with a source are registered in a shared set, from which makeRoom picks those that
 * have to give memory back.
 */
#include "host/Picture.h"

#include <algorithm>
#include <mutex>
#include <unordered_set>

#include "core/Length.h"
#include "core/Log.h"
#include "host/DrawingWork.h"
#include "host/StoredPicture.h"

namespace vestarn::host {

namespace {

constexpr int mostPixelsASide = 4096;

/** Bytes of all pixels and textures. */
constexpr std::int64_t budget = 128 << 20;

/** Those that can be decoded again. */
struct Droppable {
	std::mutex lock;
	std::unordered_set<const Picture*> pictures;
};

/** Never destroyed: static pictures may end after everything else. */
Droppable& droppable()
{
	static auto* const all = new Droppable;
	return *all;
}

bool has(const Picture& picture, int x, int y) { return x >= 0 && y >= 0 && x < picture.w && y < picture.h; }

} // namespace

// The encoded bytes stay in memory and count in the budget as held. A large picture starts without
// colours, which are decoded when they are first asked for.
PictureRef decodePicture(std::span<const std::uint8_t> bytes)
{
	auto pixels = decodeIfSmall(bytes);
	if (!pixels)
		return {};
	const auto kept = std::make_shared<const Bytes>(bytes);
	return std::make_shared<Picture>(
		std::move(*pixels), Picture::Source{.read = [kept] { return *kept; }, .held = std::ssize(bytes)});
}

// Nothing is held in memory for reading again, so lose() passes such a picture by.
PictureRef decodePicture(std::span<const std::uint8_t> bytes, std::function<Bytes()> readAgain)
{
	auto pixels = decode(bytes);
	return pixels ? std::make_shared<Picture>(std::move(*pixels), Picture::Source{std::move(readAgain)})
				  : nullptr;
}

bool isLost(const Picture& picture) { return picture.isLost(); }

PictureRef blankPicture(int w, int h)
{
	return std::make_shared<Picture>(checkedLength(w, mostPixelsASide), checkedLength(h, mostPixelsASide));
}

int pictureWidth(const Picture& picture) { return picture.w; }

int pictureHeight(const Picture& picture) { return picture.h; }

// Outside the picture the colour is 0, which is fully transparent.
std::uint32_t pixel(const Picture& picture, int x, int y)
{
	return has(picture, x, y) ? picture.colours()[static_cast<std::size_t>(y) * picture.w + x] : 0;
}

void setPixel(Picture& picture, int x, int y, std::uint32_t colour)
{
	if (has(picture, x, y))
		picture.setColour(x, y, colour);
}

Picture::Picture(Pixels pixels, Source source)
	: w(pixels.w), h(pixels.h), source_(std::move(source)), colours_(std::move(pixels.colours))
{
	// Before makeRoom, which must see the bytes of this picture in the total.
	weigh();
	if (!source_.read)
		return;
	// When the others can't give enough, the new picture drops its own colours. If the total is
	// still too high, its encoded bytes go as well.
	if (!makeRoom(0)) {
		drop();
		if (drawingWork.pictureBytes > budget)
			lose();
	}
	// Only now, because makeRoom takes the same lock, and so that it can't pick a picture that is
	// still being made.
	const std::scoped_lock hold(droppable().lock);
	droppable().pictures.insert(this);
}

Picture::~Picture()
{
	// Waits for a makeRoom on another thread, which may be using a pointer to this picture.
	const std::scoped_lock hold(droppable().lock);
	droppable().pictures.erase(this);
	drawingWork.pictureBytes -= bytes_;
}

/** False when those that are being looked at take it all. */
bool Picture::makeRoom(std::int64_t bytes)
{
	if (drawingWork.pictureBytes + bytes <= budget)
		return true;
	const std::scoped_lock hold(droppable().lock);
	std::vector<const Picture*> idle;
	// Idle means looked at neither in this paint nor in the one before.
	std::ranges::copy_if(droppable().pictures, std::back_inserter(idle),
						 [](const Picture* each) { return each->bytes_ > 0 && each->isIdle(); });
	std::ranges::sort(idle, {}, &Picture::lastUse_);
	// With 127 MiB in use and 4 MiB wanted, idle pictures give back until at most 92 MiB are in
	// use, so that both together come to 96.
	constexpr std::int64_t enough = budget / 4 * 3; // so that it is not looked for again at once
	// The first round takes only what can be decoded again. The second, which loses pictures for
	// good, comes only if the budget is still exceeded.
	for (const auto giveBack : {&Picture::drop, &Picture::lose}) {
		for (const Picture* const each : idle)
			if (drawingWork.pictureBytes + bytes > enough)
				(each->*giveBack)();
		if (drawingWork.pictureBytes + bytes <= budget)
			return true;
	}
	return false;
}

// Counts anew and moves the shared total by the difference from the last count, so calling it
// twice does no harm. A picture of 100 x 50 has 20,000 bytes of colours, and each texture adds as
// many.
void Picture::weigh() const
{
	auto bytes = static_cast<std::int64_t>(colours_.capacity() * sizeof(std::uint32_t)) + source_.held;
	for (const auto& side : textures_)
		bytes +=
			layer() * std::ranges::count_if(side, [](const Texture& each) { return each.get() != nullptr; });
	drawingWork.pictureBytes += bytes - std::exchange(bytes_, bytes);
}

void Picture::dropTextures() const
{
	for (auto& side : textures_)
		for (Texture& each : side)
			each = {};
}

void Picture::drop() const
{
	std::vector<std::uint32_t>().swap(colours_); // an empty list would keep the memory
	dropTextures();
	weigh();
}

/** Only what can't be read again is worth it. */
void Picture::lose() const
{
	if (source_.held == 0)
		return;
	// A source that gives no bytes: colours() then fails to decode and fills the picture with
	// transparent pixels. It must be replaced before drop(), which weighs the picture and would
	// still count the held bytes.
	source_ = {[] { return Bytes(); }};
	isLost_ = true;
	drop();
}

const std::vector<std::uint32_t>& Picture::colours() const
{
	lastUse_ = paint_;
	if (!colours_.empty() || !source_.read)
		return colours_;
	auto pixels = decode(source_.read());
	// The source may have changed since. Width and height are fixed and callers index by them, so
	// another size counts as lost and blank pixels of the old size stand in.
	isLost_ = !pixels || pixels->w != w || pixels->h != h;
	if (isLost_)
		colours_.resize(static_cast<std::size_t>(w) * h);
	else
		colours_ = std::move(pixels->colours);
	weigh();
	return colours_;
}

void Picture::setColour(int x, int y, std::uint32_t colour)
{
	// Dropped pixels must be back before the source goes, since nothing could decode them
	// afterwards.
	colours();
	source_ = {}; // which doesn't know of it
	colours_[static_cast<std::size_t>(y) * w + x] = colour;
	isChanged_ = true;
}

// Each turn maps the area by the height of the picture as turned so far, which is why height
// changes between h and w. In a picture of 100 x 60, the area {10, 5, 20, 10} turned once lands at
// {45, 10, 10, 20}; mirrored first, at {45, 70, 10, 20}.
Area Picture::placeIn(Pose pose, const Area& area) const
{
	Area place = area;
	int height = h;
	if (pose.isMirrored)
		place.x = w - place.x - place.w;
	for (int turned = 0; turned < pose.quarterTurns; turned++) {
		place = {height - place.y - place.h, place.x, place.h, place.w};
		height = height == h ? w : h;
	}
	return place;
}

Texture Picture::makeTexture(Pose pose) const
{
	const Area whole = placeIn(pose, {0, 0, w, h});
	const auto indexOf = [&](int x, int y) {
		const Area place = placeIn(pose, {x, y, 1, 1});
		return std::ptrdiff_t{place.y} * whole.w + place.x;
	};
	// A pose moves pixels by constant steps, so three of them tell where all go. For 3 x 2 pixels
	// turned once, first is 1, right is 2 and down is -1.
	const std::ptrdiff_t first = indexOf(0, 0), right = indexOf(1, 0) - first, down = indexOf(0, 1) - first;
	std::vector<std::uint32_t> posed(colours_.size());
	for (int y = 0; y < h; y++)
		for (int x = 0; x < w; x++)
			posed[first + x * right + y * down] = colours_[static_cast<std::size_t>(y) * w + x];

	Texture texture(
		SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, whole.w, whole.h));
	if (!texture.get() || SDL_UpdateTexture(texture.get(), nullptr, posed.data(), whole.w * 4) != 0)
		Log::once(Log::Level::error, text("no texture of ", w, " x ", h, ": ", SDL_GetError()));
	return texture;
}

SDL_Texture* Picture::texture(Pose pose) const
{
	lastUse_ = paint_;
	// The textures still show the old colours, in every pose.
	if (isChanged_)
		dropTextures();
	Texture& texture = textures_[pose.isMirrored][pose.quarterTurns];
	if (texture.get() || w == 0 || h == 0 || isLost_)
		return texture.get();
	// Dropped colours need room for themselves and for the texture: 4,000,000 bytes for a picture
	// of 1000 x 500, otherwise half of that.
	const bool hasRoom = makeRoom(colours_.empty() ? 2 * layer() : layer());
	Texture::freeDropped();
	// Pictures of the client's resources, and those without a source, are shown even beyond the
	// budget.
	if (!hasRoom && source_.read && !source_.isOurs)
		return nullptr;
	const auto& colours = this->colours();
	// Only decoding may have shown that the source no longer gives this picture.
	if (isLost_)
		return drop(), nullptr;
	// The flag starts as true, so the first texture also finds out whether the picture is opaque.
	if (std::exchange(isChanged_, false))
		isOpaque_ = std::ranges::all_of(colours, [](std::uint32_t colour) { return colour >> 24 == 0xFF; });
	texture = makeTexture(pose);
	weigh();
	return texture.get();
}

} // namespace vestarn::host
