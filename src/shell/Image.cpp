/*
 * Makes pictures from resources, bytes or nothing, and cuts tall ones into frames. Each
 * createImage() goes through imageOf(), so a picture that could not be had becomes a null Ref,
 * which callers must expect.
 */
#include "shell/Image.h"

#include "core/Clock.h"
#include "core/Log.h"
#include "host/Resources.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

Ref<Image> imageOf(host::PictureRef picture) { return picture ? make<Image>(std::move(picture)) : nullptr; }

} // namespace

// Needs a picture that is not null, as it is dereferenced for the size; imageOf() sees to that.
Image::Image(host::PictureRef picture)
	: texture(std::move(picture)), w(host::pictureWidth(*texture)), h(host::pictureHeight(*texture))
{}

Ref<Image> Image::createImage(const std::string& filename) { return imageOf(host::readPicture(filename)); }

Ref<Image> Image::createImage(const Bytes& imageData, int offset, int lenght)
{
	if (!imageData || lenght == 0) {
		Log::seldom(Log::Level::error, "Create Image from byte array fail");
		return nullptr;
	}
	// Subtracting keeps the sum from overflowing: of 100 bytes, offset 90 leaves 10, so a length
	// of 20 is refused.
	if (offset < 0 || lenght < 0 || lenght > imageData.length() - offset)
		return nullptr;
	const auto image =
		imageOf(host::decodePicture({imageData.begin() + offset, static_cast<std::size_t>(lenght)}));
	if (!image)
		Log::seldom(Log::Level::error, "CREAT IMAGE FROM ARRAY FAIL");
	return image;
}

Ref<Image> Image::createImage(int w, int h) { return imageOf(host::blankPicture(w, h)); }

int Image::getWidth() const { return w / mGraphics::zoomLevel; }
int Image::getHeight() const { return h / mGraphics::zoomLevel; }

int getImageWidth(const Ref<Image>& image) { return image ? image->getWidth() : 0; }
int getImageHeight(const Ref<Image>& image) { return image ? image->getHeight() : 0; }

// A height of 100 with frames of 32 gives 3 frames at 0, 32 and 64; the last 4 rows belong to
// none. A missing picture or a height of 0 gives no frames, and drawFrame() then draws nothing.
FrameImage::FrameImage(Ref<Image> img, int width, int height)
	: imgFrame(std::move(img)), frameWidth(width), frameHeight(height), totalHeight(getImageHeight(imgFrame)),
	  nFrame(height > 0 ? totalHeight / height : 0), pos(nFrame)
{
	for (int i = 0; i < nFrame; i++)
		pos[i] = i * frameHeight;
}

void FrameImage::drawFrame(int idx, int x, int y, int trans, int anchor, mGraphics& g) const
{
	if (pos.has(idx))
		g.drawRegion(imgFrame, 0, pos[idx], frameWidth, frameHeight, trans, x, y, anchor);
}

MyImage::MyImage() : timeUse(Clock::steady()) {}

} // namespace vestarn
