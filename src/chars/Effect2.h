#pragma once

#include "core/Containers.h"
#include "core/Ref.h"
#include "core/Time.h"

namespace vestarn {

class Char;
class mGraphics;

/** Base of what lives in the world for a while. It stands in one of the lists and leaves it at its end. */
class Effect2 : public Shared {
public:
	virtual void update() = 0;
	virtual void paint(mGraphics& g) = 0;

	/** The character that it stays with, or none. */
	virtual Ref<Char> followed() const { return {}; }

	using List = During<MyVector<Ref<Effect2>>>;
	static inline List vEffect2{thisMap};       // in the map
	static inline List vAnimateEffect{thisMap}; // the ambience of the map
};

} // namespace vestarn
