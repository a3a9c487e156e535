/*
 * Picks the effect for a weapon's strengthening and borrows an instance of it from the pool. It
 * works on a sorted copy, so the authored order stays, and decides between equal levels.
 */
#include "client/battle/presentation/looks/WeaponEffectData.h"

#include <algorithm>

#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED_RECORD(WeaponEffectData::WeaponEffect, requireStrengthen, weaponEffectPath)
AUTHORED_RECORD(WeaponEffectData, weaponEffects)

Pooled WeaponEffectData::GetHighestStrengthenWeaponEffect(uint8_t strengthen) const {
    std::vector<WeaponEffect> highestFirst = weaponEffects;
    std::ranges::stable_sort(highestFirst, std::ranges::greater(), &WeaponEffect::requireStrengthen);
    for (const WeaponEffect& each : highestFirst) {
        if (strengthen < each.requireStrengthen) continue;
        // With levels 5, 10 and 15, a weapon at 12 skips 15 and tries 10. If the pool yields
        // nothing there, 5 is next.
        const Pooled found = BattleResourcePool::getAvailableInstance(each.weaponEffectPath, 1);
        if (found) return found;
    }
    return {};
}

} // namespace game
