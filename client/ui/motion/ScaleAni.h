#pragma once

#include "engine/loop/FrameOrder.h"
#include "engine/objects/SceneObject.h"

namespace game {

// Scales its object evenly from one size to another.
class ScaleAni : public Component {
public:
    bool playing = false;
    Vector3 target = Vector3::one, start = Vector3::one;
    float duration = 0.2f; // seconds
    float elapsed = 0;

    void Play(const Vector3& start, const Vector3& target, float duration);

    void onFrame() override;
    int frameOrder() const override { return FrameOrder::tweens; }
    COMPONENT
};

} // namespace game
