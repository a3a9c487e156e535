#pragma once

#include "engine/objects/SceneObject.h"

namespace game {

// A finger that taps until its object is hidden: here you press.
class FingerClickAnimation : public Component {
public:
    Ref<SceneObject> fingerTransform;
    float animationDuration = 0.5f;   // seconds of each way
    Vector3 touchOffset{0, -0.1f, 0}; // from where it is to where it taps

    void PlayFingerClickAnimation() { start(DoAnimation()); }
    void ResetPosition() { fingerTransform->setLocalPosition(originalPosition_); }

    void onCreate() override { originalPosition_ = fingerTransform->localPosition(); }
    COMPONENT

private:
    Routine DoAnimation();
    Routine MoveFinger(Ref<SceneObject> target, Vector3 destination, float duration);

    Vector3 originalPosition_;
};

} // namespace game
