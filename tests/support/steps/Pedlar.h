#pragma once

#include "battle/entities/EventShop.h"
#include "server/Player.h"
#include "server/battle/FieldBattle.h"

namespace game {

// The pedlar in the field where the player is; null as long as none is there.
inline const EventShop* pedlarNear(const Player& player) {
    for (const Entity& each : player.battle->world().getEntities()) {
        if (const auto* const shop = dynamic_cast<const EventShop*>(&each)) return shop;
    }
    return nullptr;
}

} // namespace game
