#include "chars/MonsterDart.h"

namespace vestarn::MonsterDart {

void addMonsterDart(int x, int y, const Ref<BuNhin>& b) {}
void addMonsterDart(int x, int y, bool isBoss, int levelBoss, int idBoss, std::int64_t dame,
					std::int64_t dameMp, const Ref<Char>& c)
{}

} // namespace vestarn::MonsterDart
