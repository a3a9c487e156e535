#pragma once

#include "core/generic/Enum.h"

namespace game {

// What a point of a field is. CastleBattleStartArea is where teams start in every mode with teams.
GAME_ENUM(NpcType, None, Normal, WarpPointIn, WarpPointOut, QuestPoint, MonsterSpawnArea, Blocker,
          AreaStartPos, Resource, FishingPoint, Operate, ResourceSpawnArea, SpawnPosition, NpcShop,
          CastleBattleTowerPoint, CastleBattleGate, CastleBattleStartArea, FishingSpawnArea, FlagSpawnPoint,
          FlagGoalArea, EventShop, Storm, DropBox, SkyLightTowerPoint, WorldBossStartArea, Identify, Sell,
          FamilyShop, MobaTurretPoint, MobaMinion)

namespace NpcPointDataUtil {

constexpr bool IsShop(NpcType type) {
    return type == NpcType::NpcShop || type == NpcType::EventShop || type == NpcType::Identify ||
           type == NpcType::Sell || type == NpcType::FamilyShop;
}

} // namespace NpcPointDataUtil

} // namespace game
