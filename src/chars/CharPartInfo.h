#pragma once

#include "core/Array.h"
#include "core/Containers.h"
#include "core/Ref.h"

namespace vestarn {

class Message;

/**
 * What the server adds to the client's own tables of riders and mounts: for a part its picture, and for each
 * mount how far it moves that part.
 */
struct CharPartInfo {
	struct Offset {
		int dx = 0, dy = 0;
	};
	using Table = mHashtable<int, Ref<CharPartInfo>>; // by part

	/** Reads all tables from the rest of a message. One that ends early leaves what was read so far. */
	static void doSetInfo(Message& msg);

	/** (0, 0) for a mount that it does not know. */
	Offset getDxDy(int idTem) const { return item.get(idTem); }

	int idSmall = 0;
	mHashtable<int, Offset> item; // by template of the mount

	// In a jump, rearing up (`Char::isBocdau`), and else.
	static inline Table head_jump, head_boc_dau, head_normal;
	static inline Table body_jump, body_boc_dau, body_normal;
	static inline Table leg;

	/** By template, the pictures of a mount: standing, running, jumping, falling, dead, parked. */
	static inline mHashtable<int, Array<Array<int>>> newMount;
};

} // namespace vestarn
