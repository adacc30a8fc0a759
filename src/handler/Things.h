#pragma once

#include <algorithm>
#include <utility>

#include "core/Errors.h"
#include "data/Item.h"
#include "handler/Lists.h"

namespace vestarn {

/** How many of a thing there are: a single one is 1, also for servers that tell 0. */
inline int pieces(int told) { return std::max(told, 1); }

/**
 * The things of a message, cell by cell. Some kinds have a level there, and one that the client's tables lack
 * may be such a kind: right is the reading after which the rest of the message fits.
 *
 * `ReadOne` is told whether to take an unknown thing for one with a level, `Fits` gets what follows the last.
 */
template <class ReadOne, class Fits>
class Things {
public:
	Things(int count, ReadOne readOne, Fits fits)
		: all_(count), readOne_(std::move(readOne)), fits_(std::move(fits))
	{}

	Array<Ref<Item>> read(myReader& in)
	{
		const myReader start = in;
		if (!isTried([&] { return readFrom(0, in); })) { // most have no level
			in = start;
			for (int cell = 0; cell < all_.length(); cell++)
				all_[cell] = readOne_(in, cell, false);
		}
		return all_;
	}

private:
	static constexpr int mostTries = 500;

	bool readFrom(int cell, myReader& in)
	{
		for (; cell < all_.length(); cell++) {
			const myReader before = in;
			all_[cell] = readOne_(in, cell, false);
			const Ref<Item> withoutLevel = all_[cell];
			if (!withoutLevel || ItemTemplates::get(withoutLevel->template_->id))
				continue;
			if (isTried([&] { return readFrom(cell + 1, in); })) {
				all_[cell] = withoutLevel;
				return true;
			}
			in = before;
			all_[cell] = readOne_(in, cell, true);
		}
		return fits_(in);
	}

	template <class Try>
	bool isTried(Try attempt)
	{
		try {
			return ++tries_ < mostTries && attempt();
		} catch (const std::exception&) {
			return false;
		}
	}

	Array<Ref<Item>> all_;
	ReadOne readOne_;
	Fits fits_;
	int tries_ = 0;
};

template <class ReadOne, class Fits>
Array<Ref<Item>> readThings(myReader& in, int count, ReadOne readOne, Fits fits)
{
	return Things(checkedLength(count, in.available()), std::move(readOne), std::move(fits)).read(in);
}

/** They are the last of the message. */
template <class ReadOne>
Array<Ref<Item>> readThings(myReader& in, int count, ReadOne readOne)
{
	return readThings(in, count, std::move(readOne),
					  [](const myReader& rest) { return rest.available() == 0 && !rest.isCut(); });
}

} // namespace vestarn
