/*
 * Maps one ability level to CSV cells, the level and then pairs of ability and amount, and to the
 * synchronizer's keys.
 */
#include "data/pets/PetBuffInfo.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {
constexpr int32_t buffCount = 10;
}

void PetAbilityUnit::cells(CSVCells& c) {
    c(level);
    c.multi(buffs, buffCount, [&](PetBuffInfo& buff) {
        c(buff.abilityType);
        c(buff.amount);
        return !buff.empty();
    });
}

void PetAbilityUnit::sync(ISynchronizer& s) {
    s.sync("level", level);
    s.sync("buffs", buffs);
}

} // namespace game
