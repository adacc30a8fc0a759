#pragma once

#include <cstdint>

#include "core/Array.h"
#include "core/Containers.h"
#include "core/Ref.h"
#include "shell/Image.h"

namespace vestarn {

class Image;
class mGraphics;

/**
 * Small pictures by number: regions of five sheets that ship with the client, or single ones from the
 * resources, the record store or the server, in this order.
 */
class SmallImage {
public:
	static inline Array<Ref<Image>> imgbig;
	static inline mHashtable<int, Ref<MyImage>> imgNew;

	/** Grows whenever pictures go: what was complete may not be so any more. */
	static inline int timesForgotten = 0;

	static void loadBigImage();

	/** Reads the table of regions. */
	static void init();

	static void drawSmallImage(mGraphics& g, int id, int x, int y, int transform, int anchor);

	/** A high picture is a strip of three frames, shown one after the other. */
	static void drawSmallImageNew(mGraphics& g, int id, int x, int y, int transform, int anchor);

	/** Fits the picture into a square. */
	static void drawMobileIcon(mGraphics& g, int id, int x, int y, int size);

	static bool isExistingImage(int id);
	static int getHeight(int id);

	/** The server's answer; what nobody has asked for is dropped. */
	static void receiveImage(int id, const Bytes& data);

	/** Forgets what was not drawn for three minutes. */
	static void checkTimeUseImg();

	/** Asks for the pictures that paints have missed; each step. */
	static void advance();

	std::int16_t id = 0, x = 0, y = 0, w = 0, h = 0;
};

} // namespace vestarn
