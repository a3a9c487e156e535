#pragma once

#include "client/ui/motion/TransformTween.h"

namespace game {

// Scales its object, the same on all axes. After a single run it holds it at its end until it is disabled.
class ScaleTween : public TransformTween {
public:
    float s = 1, e = 2;

    void Play() { restart(); }
    static ScaleTween* Play(SceneObject* obj, float start, float end, float duration,
                            bool hideOnFinish = true, EaseValue::Method easeType = EaseValue::Method::Linear,
                            EaseValue::Style style = EaseValue::Style::Once);

    void onFrame() override;
    COMPONENT
};

} // namespace game
