/*
 * Now and then updates the world's entities in reverse and returns true; after false the world
 * updates them itself.
 */
#include "server/battle/Turns.h"

#include <ranges>

#include "battle/entities/Entity.h"
#include "battle/world/BattleWorld.h"
#include "core/random/MersenneTwister.h"

namespace game {

// The world itself begins with the lowest.
bool Turns::update(float deltaTime, int64_t now, PerfCounter&, BattleWorld& world) {
    if (MersenneTwister::instance.Next(0, 2) == 0) return false;
    uids_.clear();
    // Copied first, and looked up again below, since an update may remove entities.
    for (const Entity& entity : world.getEntities()) uids_.push_back(entity.getUid());
    for (const uint64_t uid : uids_ | std::views::reverse) {
        if (Entity* const entity = world.findEntity(uid)) world.updateEntity(*entity, deltaTime, now);
    }
    return true;
}

} // namespace game
