#pragma once

#include "battle/projectiles/Projectile.h"

// Projectiles that fly to their target and hit it when they arrive.
namespace game {

class Projectile_Normal : public Projectile {
public:
    using Projectile::Projectile;
    void executedByServer() override { done = true; }

protected:
    void doAdvance(float deltaTime) override;
};

class Projectile_ThrowMarble : public Projectile_Normal {
public:
    using Projectile_Normal::Projectile_Normal;
    void executedByServer() override {}
};

// Can take a time of its own, whatever its speed.
class Projectile_Lightning : public Projectile_Normal {
public:
    using Projectile_Normal::Projectile_Normal;
    void executedByServer() override {}

protected:
    void doFire() override;
};

class Projectile_Laser : public Projectile_Normal {
public:
    using Projectile_Normal::Projectile_Normal;
    void executedByServer() override {}

protected:
    void doAdvance(float deltaTime) override;
};

// A missile whose speed and angle differ each time, on a client from those on the server.
class Projectile_CurvedMissile : public Projectile {
public:
    using Projectile::Projectile;

protected:
    void doFire() override;
    void doAdvance(float deltaTime) override;
};

// Hits at once, and flies from the target back to the shooter.
class Projectile_BloodSucking : public Projectile {
public:
    using Projectile::Projectile;

protected:
    std::shared_ptr<RelativePos> initStart() override { return Projectile::initTarget(); }
    std::shared_ptr<RelativePos> initTarget() override { return Projectile::initStart(); }
    void doAdvance(float deltaTime) override;

private:
    bool hasHit_ = false;
};

} // namespace game
