#pragma once

#include "battle/projectiles/Projectile.h"

namespace game {

// Flies straight on over its target and hits everyone on its line once.
class Projectile_Pierce : public Projectile {
public:
    using Projectile::Projectile;

    void sync(ISynchronizer& s) override;

protected:
    std::shared_ptr<RelativePos> initTarget() override;
    void doAdvance(float deltaTime) override;

private:
    void sweep(const Vector3& from, const Vector3& to);

    Vector3 dir_;
    std::vector<uint64_t> hitMonsters_;
    bool first_ = true; // the first step begins at the shooter
};

} // namespace game
