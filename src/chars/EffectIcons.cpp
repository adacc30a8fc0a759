#include "chars/EffectIcons.h"

namespace vestarn::GameData {

Ref<ImageIcon> getImgIcon(int) { return {}; }

void setImgIcon(int, const Bytes&) {}

} // namespace vestarn::GameData
