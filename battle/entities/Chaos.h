#pragma once

#include <unordered_set>

#include "battle/entities/Entity.h"
#include "core/containers/Maybe.h"

namespace game {

// A portal to a chaos dungeon, which is open for a limited time.
class Chaos : public Entity {
public:
    explicit Chaos(BattleWorld& world); // to be filled by sync
    Chaos(BattleWorld& world, Text dungeonId, float duration);

    Text dungeonId;
    float remainTime = 0; // seconds

    // True for a character's first time.
    bool Enter(uint64_t teamId) { return enteredTeams_.insert(teamId).second; }

    EntityType entityType() const override { return EntityType::Chaos; }
    uint64_t getUid() const override { return uid_; }
    EntitySyncRange syncRange() const override { return EntitySyncRange::Global; }
    void update(float deltaTimeOri, int64_t /*now*/) override { remainTime -= deltaTimeOri; }
    bool shouldDespawn() const override { return Entity::shouldDespawn() || remainTime <= 0; }
    void sync(ISynchronizer& s) override;

private:
    uint64_t uid_ = 0;
    std::unordered_set<uint64_t> enteredTeams_; // only where the portal was made
};

} // namespace game
