#pragma once

#include "core/math/EaseValue.h"
#include "engine/loop/FrameOrder.h"
#include "engine/objects/SceneObject.h"

namespace game {

// What moves, turns or scales its object while it is enabled, and begins anew whenever that begins.
class TransformTween : public Component {
public:
    float duration = 2;       // seconds
    bool hideOnFinish = true; // the object, at the end of a single run
    EaseValue::Method easeType = EaseValue::Method::Linear;
    EaseValue::Style style = EaseValue::Style::Once;
    float elapsed = 0;

    void onEnable() override { elapsed = 0; }
    int frameOrder() const override { return FrameOrder::tweens; }
    COMPONENT

protected:
    // Shows the object and begins anew, with these settings.
    void restart(float seconds, bool hides, EaseValue::Method ease, EaseValue::Style repeat);
    // Shows the object and begins anew.
    void restart();
    // Moves the time on. True when a single run is past its end.
    bool advance();
    float way() const; // how far it has come, 0 to 1
};

} // namespace game
