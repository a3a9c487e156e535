#pragma once

#include "battle/entities/Entity.h"

namespace game {

class IStormProxy;

// Closes in on the players around its position, and hurts those outside from time to time. It goes by the
// present of TimeUtil, not by the battle's clock, so it is the same for all.
class Storm : public Entity {
public:
    explicit Storm(BattleWorld& world); // to be filled by sync
    // The radius is in metres, the speed in metres per second, the interval in seconds. One of 0 never hurts.
    Storm(std::shared_ptr<IStormProxy> proxy, BattleWorld& world, int64_t spawnedTime, float radius,
          float reduceSpeed, float damageInterval);

    float radius() const;         // now
    float GetElapsedTime() const; // seconds
    // Tells the view.
    void Damage();

    EntityType entityType() const override { return EntityType::Storm; }
    uint64_t getUid() const override { return uid_; }
    EntitySyncRange syncRange() const override { return EntitySyncRange::Global; }
    // Damage, once for all intervals that have passed since the last update.
    void update(float deltaTimeOri, int64_t now) override;
    void sync(ISynchronizer& s) override;

private:
    uint64_t uid_ = 0;
    int32_t count_ = 0; // intervals so far
    int64_t spawnedTime_ = 0;
    float initRadius_ = 0;
    float reduceSpeed_ = 0;
    float damageInterval_ = 0;
};

} // namespace game
