#pragma once

#include "core/math/EaseValue.h"
#include "engine/animation/Curve.h"
#include "engine/loop/FrameOrder.h"
#include "engine/objects/SceneObject.h"

namespace game {

// What changes its object along a curve, for as long as the curve is.
class CurveAnimation : public Component {
public:
    EaseValue::Style style = EaseValue::Style::Once;
    bool deactivateObject = true; // at the end of a single run
    bool autoPlay = true;         // whenever it is shown
    bool updating = false;
    float elapsed = 0;

    void onEnable() override;
    void onFrame() override {
        if (updating) apply();
    }
    int frameOrder() const override { return FrameOrder::tweens; }
    COMPONENT

protected:
    virtual const Curve& curveToPlay() const = 0;
    virtual void show(float value) = 0;
    virtual void ended() {}

private:
    void apply(); // moves the time on first
};

} // namespace game
