/*
 * Builds status effects, finds the picture of a hit, and stores animation bytes unless none are
 * given.
 */
#include "chars/Effect.h"

#include "data/PaintRecords.h"

namespace vestarn {

// Milliseconds are cut to whole seconds: 1999 gives 1.
Effect::Effect(int templateId, std::int64_t timeStart, int milliseconds, int param)
	: template_(effTemplates[templateId]), timeStart(timeStart), timeLength(milliseconds / 1000),
	  param(static_cast<std::int16_t>(param))
{
	*template_;
}

int EffectPaint::getImgId() const { return effCharPaint->arrEfInfo[index].idImg; }

void EffectData::setdata(const Bytes& bytes)
{
	if (bytes)
		data = bytes;
}

} // namespace vestarn
