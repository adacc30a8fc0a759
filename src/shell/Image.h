#pragma once

#include <cstdint>
#include <string>

#include "core/Array.h"
#include "core/Ref.h"
#include "host/Drawing.h"

namespace vestarn {

class mGraphics;

/** A picture. It is stored at the zoom's resolution; its logical size is its size in pixels over the zoom. */
class Image {
public:
	explicit Image(host::PictureRef picture);

	/** A resource named without an ending; none when it is missing or no picture. */
	static Ref<Image> createImage(const std::string& filename);
	static Ref<Image> createImage(const Bytes& imageData, int offset, int lenght);

	/** An empty one, to be filled pixel by pixel. */
	static Ref<Image> createImage(int w, int h);

	int getWidth() const;
	int getHeight() const;

	host::PictureRef texture;
	int w;
	int h;
};

/** The logical size; 0 for a picture that is missing. */
int getImageWidth(const Ref<Image>& image);
int getImageHeight(const Ref<Image>& image);

/** Frames one below the other in one picture. */
class FrameImage {
public:
	FrameImage(Ref<Image> img, int width, int height);
	void drawFrame(int idx, int x, int y, int trans, int anchor, mGraphics& g) const;

	Ref<Image> imgFrame;
	int frameWidth;
	int frameHeight;
	int totalHeight;
	int nFrame;
	Array<int> pos;
};

/** A region of a sheet. */
struct ImageInfo {
	int ID = 0;
	int x0 = 0, y0 = 0, w = 0, h = 0;
};

/** A picture in a cache that forgets what is not used. */
struct MyImage {
	MyImage();

	int idImage = 0;
	Ref<Image> img;
	std::int64_t timerequest = 0;
	std::int64_t timeUse;
};

} // namespace vestarn
