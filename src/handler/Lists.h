#pragma once

#include "core/Array.h"
#include "core/Guard.h"
#include "core/Length.h"
#include "net/Message.h"

namespace vestarn {

/**
 * So many entries of a message, each made by `readOne` from its place in the list. Each takes a byte at
 * least, so a false count is refused before anything is reserved for it.
 */
template <class T, class Read>
Array<T> readList(myReader& in, int announced, Read readOne)
{
	Array<T> list(checkedLength(announced, in.available()));
	for (int i = 0; i < list.length(); i++)
		list[i] = readOne(i);
	return list;
}

/** Entries up to the end of the message, or so many; one that is cut short is dropped. */
template <class Read>
void readRest(myReader& in, Read readOne, int most = 65535)
{
	for (int i = 0; i < most && in.available() > 0; i++)
		if (!guard("an entry of a list", [&] { readOne(); }))
			return;
}

/** A byte that must be there: past the end the reader makes it 0. */
inline std::int8_t readLastByte(myReader& in)
{
	checkedLength(1, in.available());
	return in.readByte();
}

/** A count of one signed byte, then that many signed bytes. */
inline Array<std::int8_t> readSignedBytes(myReader& in)
{
	return readList<std::int8_t>(in, in.readByte(), [&](int) { return in.readByte(); });
}

} // namespace vestarn
