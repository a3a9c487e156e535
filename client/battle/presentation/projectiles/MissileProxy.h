#pragma once

#include <memory>

#include "client/battle/presentation/projectiles/FlightTurns.h"
#include "data/combat/IRelativePos.h"
#include "data/combat/MovePath.h"
#include "data/skills/projectiles/ProjectileKinds.h"
#include "engine/loop/FrameOrder.h"
#include "engine/objects/SceneObject.h"

namespace game {

class Combatant;

// One of the missiles that a projectile has sent out. It flies until its effect ends.
class MissileProxy : public Component {
public:
    // Each takes a way of its own, to the point of the target that its kind names. At first it looks as its
    // shooter does.
    void Fire(const ProjectileKinds::MultiMissile& kind, const Vector3& startPos, const Quaternion& rotation,
              const Combatant& target);

    int frameOrder() const override { return FrameOrder::unitViews; }
    void onFrame() override;
    void onDisable() override { targetPos_ = nullptr; } // somebody else gets the object
    COMPONENT

private:
    bool lockRotate = false; // it looks so all the way

    MovePath path_;
    std::shared_ptr<IRelativePos> startPos_, targetPos_; // null while it does not fly
    float duration_ = 0, elapsed_ = 0;                   // seconds
    float fireAngle_ = 0;
    FlightTurns turns_;
};

} // namespace game
