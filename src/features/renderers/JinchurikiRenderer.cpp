#include "features/renderers/OnCharacters.h"

namespace vestarn::JinchurikiRenderer {

void paintApparition(mGraphics& g, int level, int x, int y, int dir, int elapsed, int targetX, int targetY) {}
void paintFollower(mGraphics& g, int level, int x, int y, int dir, int phase) {}
void playImpact(int level, int targetX, int targetY, int dir, std::int64_t damage) {}

} // namespace vestarn::JinchurikiRenderer
