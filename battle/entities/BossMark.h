#pragma once

#include "battle/entities/Entity.h"
#include "core/containers/Maybe.h"
#include "core/values/RaceType.h"

namespace game {

struct MonsterLink;

// Shows all players of a field where a boss is. It stays where the boss was when it was made, until the host
// removes it.
class BossMark : public Entity {
public:
    explicit BossMark(BattleWorld& world); // to be filled by sync
    // The spawn time is a USec.
    BossMark(BattleWorld& world, Monster& boss, bool isFieldBoss, int32_t area, uint32_t spawnTime);

    RaceType bossType;
    uint32_t spawnTime = 0;
    uint32_t despawnTime = 0; // when the boss leaves, as a USec, 0 for never
    int32_t area = 0;
    bool isFieldBoss = false;
    Text spawnInfoId;
    std::shared_ptr<MonsterLink> boss; // only where the mark was made

    EntityType entityType() const override { return EntityType::BossMark; }
    uint64_t getUid() const override { return uid_; }
    EntitySyncRange syncRange() const override { return EntitySyncRange::Global; }
    void sync(ISynchronizer& s) override;

private:
    uint64_t uid_ = 0;
};

} // namespace game
