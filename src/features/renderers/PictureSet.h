#pragma once

#include <string>
#include <utility>

#include "shell/Image.h"

namespace vestarn {

/**
 * Pictures of the resources by number. Each loads when it is first looked at, once in a run, also when there
 * is none.
 */
template <int count>
class PictureSet {
public:
	using Path = std::string (*)(int number);

	constexpr explicit PictureSet(Path path) : path_(path) {}

	/** None for any number outside the set. */
	const Ref<Image>& operator[](int number)
	{
		static const Ref<Image> none;
		if (number < 0 || number >= count)
			return none;
		Entry& entry = entries_[number];
		if (!std::exchange(entry.isLookedFor, true))
			entry.image = Image::createImage(path_(number));
		return getImageWidth(entry.image) > 0 && getImageHeight(entry.image) > 0 ? entry.image : none;
	}

private:
	struct Entry {
		Ref<Image> image;
		bool isLookedFor = false;
	};

	Path path_;
	Entry entries_[count];
};

} // namespace vestarn
