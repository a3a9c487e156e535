#pragma once

#include <cstdint>

#include "core/ids/Uid.h"

namespace game::MonsterIdGenerator {

// The id of a unit that may have been given one before; 0 for none.
inline uint64_t create(bool isBoss, uint64_t preId) {
    return preId != 0 ? preId : Uid::genMon(isBoss ? Uid::Boss | Uid::AI : Uid::AI);
}

} // namespace game::MonsterIdGenerator
