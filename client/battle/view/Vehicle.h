#pragma once

#include <functional>
#include <string>

#include "client/battle/presentation/pools/Pooled.h"
#include "core/math/Quaternion.h"
#include "engine/animation/Animation.h"

namespace game {

class SfxHandle;
class VehicleData;

// A mount: below its rider in the field, or by itself in a window.
class Vehicle : public Component {
public:
    // Below the parent. None for an unknown id. Its model comes once its bundle is there, which the callback
    // tells, perhaps before this returns.
    static Vehicle* create(const std::string& id, SceneObject* parent, const Quaternion& rot, bool inUI,
                           std::function<void(Vehicle&)> onLoadComplete = nullptr);
    void destroy();

    const VehicleData& data() const { return *data_; }
    const std::string& id() const;

    // --- The seat: none, and nothing but numbers, until the model is there ---
    SceneObject* linkBone() const { return linkBone_; }
    Vector3 linkPos() const; // of the rider, from that bone
    Quaternion getLinkRotation() const;

    void setRotation(const Quaternion& rotation) { object()->setRotation(rotation); }
    Quaternion getRotation() const { return object()->rotation(); }
    void showModel(bool show);  // also one that is still to come
    void setLightProbe(bool v); // whether the light around it colours it

    // --- What it does ---
    void setMoving(bool moving); // it runs, which is heard, or stands
    void PlayIdle();             // it moves a little, and stands again
    void StopAnimation() { PlayAnimation("Stand", 1, WrapMode::Loop, true); }
    // What was asked for last begins when the model comes. Then nextani follows, unless it is empty. One that
    // the model lacks changes nothing.
    void PlayAnimation(const std::string& name, float speed, WrapMode wrapMode, bool crossfade,
                       const std::string& nextani = {});

private:
    struct Request {
        std::string name = "Stand";
        float speed = 1;
        WrapMode wrapMode = WrapMode::Loop;
        bool crossfade = false;
        std::string nextani;
    };
    Routine load(bool inUI, std::function<void(Vehicle&)> onLoadComplete);
    void setModel(const Pooled& model, bool inUI);
    void doPlayAnimation();
    void playRunSound();
    void stopRunSound();

    const VehicleData* data_ = nullptr;
    Pooled model_;
    Ref<SceneObject> linkBone_;
    Ref<Animation> animComp_;
    Request last_;
    bool moving_ = false, isShown_ = true;
    std::vector<Ref<SfxHandle>> runningFx_;
};

} // namespace game
