#pragma once

#include "battle/projectiles/Projectile.h"

// Projectiles that wait where they have landed. The server tells its clients when one went off.
namespace game {

class Bomb : public Projectile {
public:
    using Projectile::Projectile;
    void executedByServer() override { done = true; }
    bool shouldSendProjectileExecuted() const override { return true; }
    void sync(ISynchronizer& s) override;

protected:
    void doAdvance(float deltaTime) final;
    virtual void wait() = 0; // each frame after it has landed

    float elapsed_ = 0; // since then
};

// Goes off when an enemy comes near, and lapses when none does.
class Projectile_Mine : public Bomb {
public:
    using Bomb::Bomb;
    bool isDone() const override;

protected:
    void wait() override;
};

class Projectile_TimeBomb : public Bomb {
public:
    using Bomb::Bomb;
    bool isDone() const override;

protected:
    std::shared_ptr<RelativePos> initTarget() override;
    void wait() override;
};

} // namespace game
