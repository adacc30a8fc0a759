#pragma once

#include <filesystem>
#include <functional>
#include <string>

#include "Painter.h"

namespace art {

using Drawing = std::function<void(Painter&)>;

/** Frames of one height below each other, each drawn from its own upper left corner. */
Drawing strip(int frames, int height, const std::function<void(Painter&, int frame)>& draw);

/** A folder with the same pictures in x1/ and x2/. */
class PictureFolder {
public:
	explicit PictureFolder(std::filesystem::path folder) : folder_(std::move(folder)) {}

	/** Draws `name`.png at both zooms; the size is in logical pixels. */
	void picture(const std::string& name, int width, int height, const Drawing& draw) const;

	/** One picture for every zoom, of what the client scales by itself; as fine as at the higher one. */
	void scalable(const std::string& name, int width, int height, const Drawing& draw) const;

	/** The same for what stands on the ground: (0, 0) lies in the middle of the lower edge. */
	void standing(const std::string& name, int width, int height, const Drawing& draw) const;

private:
	std::filesystem::path folder_;
};

/** Where everything goes. */
struct Output {
	explicit Output(const std::filesystem::path& buildFolder)
		: resources(buildFolder / "res"), icons(buildFolder / "world/icon"),
		  monsters(buildFolder / "world/monster"), resourceFolder(buildFolder / "res")
	{}

	PictureFolder resources; // the client's own: "hd/chat"
	PictureFolder icons;     // sent by the practice world: "5012"
	PictureFolder monsters;  // "6-0"
	std::filesystem::path resourceFolder;
};

void savePng(const Painter& painter, const std::filesystem::path& file);

} // namespace art
