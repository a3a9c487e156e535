#include "data/field/kinds/GuildFieldData.h"

namespace game {

RaceType GuildRaidData::bossType() const {
    const SpawnPointData* const boss = getBoss();
    return boss ? boss->race() : RaceType::None;
}

std::vector<const NpcPointData*> GuildPvPData::startAreas() const {
    return findNpcs(NpcType::CastleBattleStartArea);
}

std::vector<const NpcPointData*> GuildPvPData::flagSpawnPoints() const {
    return findNpcs(NpcType::FlagSpawnPoint);
}

std::vector<const NpcPointData*> GuildPvPData::flagGoalAreas() const {
    return findNpcs(NpcType::FlagGoalArea);
}

} // namespace game
