#include "features/GemInscriptionScr.h"

namespace vestarn {

GemInscriptionScr& GemInscriptionScr::gI()
{
	static GemInscriptionScr instance;
	return instance;
}
void GemInscriptionScr::open() {}

} // namespace vestarn
