#pragma once

#include <cstdint>

#include "core/math/Quaternion.h"

namespace game {

class Character;
class IEffectTarget;
class SceneObject;

// Whoever sends projectiles: the view of a fighter or a pet.
class IProjectileShooter {
public:
    // The player cares for these shots: they are his own side's, or a boss's.
    virtual bool shootsForMyTeam() const = 0;
    virtual uint64_t myId() const = 0;              // starts their effects; 0 for nobody
    virtual Character* character() const = 0;       // or none
    virtual SceneObject* rightHandBone() const = 0; // of its body, else whatever comes nearest
    virtual IEffectTarget* effectTarget() = 0;      // or none
    virtual Quaternion rotation() const = 0;        // of its body
    virtual Vector3 direction() const = 0;          // into which that looks

protected:
    ~IProjectileShooter() = default;
};

} // namespace game
