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
	virtual void setThoiTrang(const Array<std::int16_t>& ids) {}

	/** Begins an effect, or begins its time again when it shows already. -1: until the object dies. */
	void addDataeff(int id, std::int64_t timelive, int miliSecondWait, bool isHead);
	void updateDataEff(int type, int statusMe);
	void paintBottomDataEff(mGraphics& g, int x, int y, int dy) const;
	void paintTopDataEff(mGraphics& g, int x, int y, int dy) const;
	void removeAllEff();
	int getStartPointPaintFly() const { return 0; }
	void setidPP(int) {}

	MyVector<Ref<DataSkillEff>> vecEFfect;
};

} // namespace vestarn
