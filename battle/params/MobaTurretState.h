#pragma once

#include <memory>

#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"
#include "core/math/Vector3.h"
#include "data/field/points/NpcPointData.h"
#include "sync/ISynchronizer.h"

namespace game {

GAME_ENUM(MobaGameState, Ready, Playing)

// A tower of a team arena.
class MobaTurretState : public ISyncObjectNullable {
public:
    GAME_NESTED_ENUM(State, Normal, Broken)

    std::shared_ptr<NpcPointData> npcPointData; // where it stands
    bool isMainTurret = false;
    uint64_t turretMonsterId = 0; // the unit that it is in battle
    int32_t teamFlag = -1;        // -1 for none
    State state = State::Normal;

    void sync(ISynchronizer& s) override {
        s.sync("monsterInfo", npcPointData);
        s.sync("isMainTower", isMainTurret);
        s.sync("towerId", turretMonsterId);
        s.sync("towerFlag", teamFlag);
        s.syncenum("state", state);
    }
};

// A tower of the arena between game servers.
class GlobalMobaTurretState : public MobaTurretState {
public:
    List<Vector3> minionPaths; // the way of the minions that it sends out

    void sync(ISynchronizer& s) override {
        MobaTurretState::sync(s);
        s.sync("minionPaths", minionPaths);
    }
};

} // namespace game
