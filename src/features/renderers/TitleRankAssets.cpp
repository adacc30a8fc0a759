#include "features/renderers/OnCharacters.h"

namespace vestarn::TitleRankAssets {

Ref<Image> get(int titleLevel) { return {}; }
int getPulseFrame() { return {}; }

} // namespace vestarn::TitleRankAssets
