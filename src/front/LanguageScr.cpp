#include "front/LanguageScr.h"

#include "data/RMS.h"

namespace vestarn {

void LanguageScr::saveLanguageID(int languageID) { RMS::saveRMSInt("indLanguage", languageID); }
int LanguageScr::loadLanguageID() { return RMS::loadRMSInt("indLanguage"); }

} // namespace vestarn
