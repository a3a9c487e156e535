#pragma once

#include <cstdint>
#include <string>

#include "core/math/Vector3.h"

namespace game {

class SceneObject;

// Whoever begins effects.
class IEffectStarter {
public:
    static constexpr uint64_t nobody = ~uint64_t{0}; // no player began it, so everybody sees it

    virtual uint64_t starterId() const = 0; // team id

protected:
    ~IEffectStarter() = default;
};

// Where effects hang: a character, a projectile, a place. It is an Object, and effects hold it as Ref.
class IEffectHolder : public virtual IEffectStarter {
public:
    // Where an effect goes that wants a certain point of the holder.
    struct SpawnArgs {
        SceneObject* parent = nullptr; // none: the place counts in the world
        Vector3 localAddPos;           // from the parent
        bool stayOn = false;           // it keeps that height above the ground
        float height = 0;
        bool isShadowBone = false;
    };

    virtual float radius() const { return 1; }
    virtual int32_t layer() const { return 0; }
    virtual float effectSize() const { return 1; } // times the size of particles
    virtual Vector3 soundPos() const = 0;          // where sounds are heard that come without an object
    // A point of a line between both, at 0 to 1 of the way. The direction is the holder's choice.
    virtual bool getTrailPos(float rate, const Vector3& startPos, const Vector3& targetPos,
                             Vector3& pos) const;
    virtual float GetTimeRate() const { return 1; }
    // attachto is a bone, or "center", "bottom", "top" or "shadow"; with "_" before it or "!" it follows the
    // ground. False: no object comes.
    virtual bool getSpawnArgs(const std::string& attachto, SpawnArgs& args) = 0;
    virtual void onSpawned(SceneObject&) {}
    virtual void playRendererEffect(const std::string& /*name*/) {}
    virtual void stopRendererEffect(const std::string& /*name*/) {}

protected:
    ~IEffectHolder() = default;
};

// What an effect is aimed at.
class IEffectTarget : public virtual IEffectStarter {
public:
    virtual bool myChr() const = 0;
    virtual bool isHidden() const = 0; // nothing is played on it
    virtual bool cameraShakeOn() const = 0;
    // The place in the world of a point as SpawnArgs name it. False when there is none.
    virtual bool getEffectTargetPos(const std::string& targetPivot, Vector3& pos) const = 0;

protected:
    ~IEffectTarget() = default;
};

} // namespace game
