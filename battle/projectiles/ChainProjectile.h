#pragma once

#include "battle/projectiles/Projectile.h"

namespace game {

// Jumps from its target to others near it, each time to the nearest one that is left.
class Projectile_Chain : public Projectile {
public:
    using Projectile::Projectile;

    // Also chooses the units that it will leap to after the first target.
    void init(const SkillTarget& target, int32_t skillRunId, int32_t timingNum, float fireAngle) override;
    // Nothing but the last arrival ends it.
    bool isDone() const override { return arrived() && bounce_ >= targetIds_.size(); }
    void sync(ISynchronizer& s) override;

protected:
    void doAdvance(float deltaTime) override;

private:
    void hitArrival();
    void flyOn();

    uint32_t bounce_ = 0; // how many of the others have had their turn
    std::vector<uint64_t> targetIds_;
};

} // namespace game
