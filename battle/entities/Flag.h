#pragma once

#include "battle/entities/Entity.h"

namespace game {

// The flag that players carry to their goal. The host says who has it; the unit has the state FlagHolder for
// as long as it may carry it.
class Flag : public Entity {
public:
    explicit Flag(BattleWorld& world); // to be filled by sync
    Flag(int32_t level, BattleWorld& world);

    uint64_t holder() const { return holder_; } // the uid of the unit, 0 when it lies on the ground
    // The unit that had it loses the state FlagHolder.
    void Hold(uint64_t holder) { setHolder(holder); }
    void Drop(const Vector3& pos);

    EntityType entityType() const override { return EntityType::Flag; }
    uint64_t getUid() const override { return uid_; }
    EntitySyncRange syncRange() const override { return EntitySyncRange::Global; }
    void update(float deltaTimeOri, int64_t now) override;
    void sync(ISynchronizer& s) override;

private:
    void setHolder(uint64_t newHolder);

    uint64_t uid_ = 0;
    uint64_t holder_ = 0;
};

} // namespace game
