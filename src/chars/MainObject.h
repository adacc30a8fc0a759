#pragma once

#include <cstdint>

#include "core/Array.h"
#include "core/Containers.h"
#include "core/Ref.h"

namespace vestarn {

class DataSkillEff;
class mGraphics;

/** Base of characters and monsters: the effects that the server has put on them. */
class MainObject : public Shared {
public:
	enum Kind { character, monster };

	virtual void setThoiTrang(const Array<std::int16_t>& ids) {}

	/** Begins an effect, or begins its time again when it shows already. -1: until the object dies. */
	void addDataeff(int id, std::int64_t timelive, int miliSecondWait, bool isHead);
	void updateDataEff(Kind kind, int statusMe);
	void paintBottomDataEff(mGraphics& g, int x, int y, int dy) const;
	void paintTopDataEff(mGraphics& g, int x, int y, int dy) const;
	void removeAllEff();

	/** 1 fire, 2 ice, 3 wind; grey for none. */
	static int elementColour(int element);

	/** What is left of its health: a frame with so many pixels filled. */
	static void paintBar(mGraphics& g, int x, int y, int width, int height, int filled, int colour);

	MyVector<Ref<DataSkillEff>> vecEFfect;
};

} // namespace vestarn
