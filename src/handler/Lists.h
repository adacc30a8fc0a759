#pragma once

#include "core/Array.h"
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

/** A count of one signed byte, then that many signed bytes. */
inline Array<std::int8_t> readSignedBytes(myReader& in)
{
	return readList<std::int8_t>(in, in.readByte(), [&](int) { return in.readByte(); });
}

} // namespace vestarn
