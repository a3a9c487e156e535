#pragma once

#include "battle/entities/Entity.h"

namespace game {

class IDropBoxProxy;

// A box with a buff in the battle of all against all: ShowDownSingleTable has its rules. Each program makes
// its own ones, so the factory does not know them.
class DropBox : public Entity {
public:
    explicit DropBox(BattleWorld& world); // to be filled by sync
    DropBox(std::shared_ptr<IDropBoxProxy> proxy, BattleWorld& world, float radius);

    float radius() const { return radius_; }
    // Tells the view.
    void Damage();

    EntityType entityType() const override { return EntityType::DropBox; }
    uint64_t getUid() const override { return uid_; }
    EntitySyncRange syncRange() const override { return EntitySyncRange::Global; }
    // Damage, once for all intervals that have passed since the last update. They are counted from the first
    // one on.
    void update(float deltaTimeOri, int64_t now) override;
    void sync(ISynchronizer& s) override;

private:
    uint64_t uid_ = 0;
    int32_t count_ = 0; // intervals so far
    int64_t spawnedTime_ = 0;
    float radius_ = 0;
};

} // namespace game
