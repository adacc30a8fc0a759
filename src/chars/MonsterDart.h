#pragma once

#include <cstdint>

#include "core/Ref.h"

namespace vestarn {

class Char;
struct BuNhin;

/** What a monster throws at a target out of its reach. */
namespace MonsterDart {

void addMonsterDart(int x, int y, const Ref<BuNhin>& b);

/** It carries the damage, and shows it when it arrives. */
void addMonsterDart(int x, int y, bool isBoss, int levelBoss, int idBoss, std::int64_t dame,
					std::int64_t dameMp, const Ref<Char>& c);

} // namespace MonsterDart
} // namespace vestarn
