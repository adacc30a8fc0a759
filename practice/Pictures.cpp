/*
 * Finds pictures by file name under one folder and keeps those it has read in memory. icon and
 * monster only build the name; read tries the cache first, then the disk.
 */
#include "practice/Pictures.h"

#include <fstream>
#include <iterator>

namespace practice {

namespace {

const Bytes transparentPixel = {
	0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a, 0x00, 0x00, 0x00, 0x0d, 0x49, 0x48, 0x44, 0x52, 0x00,
	0x00, 0x00, 0x01, 0x00, 0x00, 0x00, 0x01, 0x08, 0x06, 0x00, 0x00, 0x00, 0x1f, 0x15, 0xc4, 0x89, 0x00,
	0x00, 0x00, 0x0b, 0x49, 0x44, 0x41, 0x54, 0x78, 0xda, 0x63, 0x60, 0x00, 0x02, 0x00, 0x00, 0x05, 0x00,
	0x01, 0xe9, 0xfa, 0xdc, 0xd8, 0x00, 0x00, 0x00, 0x00, 0x49, 0x45, 0x4e, 0x44, 0xae, 0x42, 0x60, 0x82};

// Any zoom other than 1 gets the x2 pictures.
std::string zoomFolder(int zoom) { return zoom == 1 ? "x1/" : "x2/"; }

} // namespace

const Bytes& Pictures::icon(int id, int zoom)
{
	return read("icon/" + zoomFolder(zoom) + std::to_string(id) + ".png");
}

const Bytes& Pictures::monster(int id, int number, int zoom)
{
	return read("monster/" + zoomFolder(zoom) + std::to_string(id) + "-" + std::to_string(number) + ".png");
}

const Bytes& Pictures::read(const std::string& name)
{
	if (const auto known = cache_.find(name); known != cache_.end())
		return known->second;
	// A missing picture is not remembered: it may be drawn while the world runs, and nobody can fill the
	// cache.
	std::ifstream file(folder_ / name, std::ios::binary);
	if (!file)
		return transparentPixel;
	// A std::map doesn't move its elements and nothing here erases them, so the references handed
	// out last as long as this object. A file that changes after its first reading goes unnoticed.
	return cache_.emplace(name, Bytes(std::istreambuf_iterator<char>(file), {})).first->second;
}

} // namespace practice
