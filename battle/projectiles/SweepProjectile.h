#pragma once

#include "battle/projectiles/Projectile.h"

namespace game {

// Sweeps over an arc before the shooter, from left to right, and hits everyone in it once.
class Projectile_Tarintus_Skill1 : public Projectile {
public:
    using Projectile::Projectile;

protected:
    void doFire() override;
    void doAdvance(float deltaTime) override;

private:
    void sweep(float from, float to);

    float curangle_ = 0; // from the middle of the arc
    float shootrot_ = 0;
    Vector3 shootdir_; // the middle of the arc
    Vector3 shootpos_;
    std::vector<uint64_t> hitMonsters_;
};

} // namespace game
