#pragma once

#include <functional>
#include <vector>

#include "client/ui/motion/CurveAnimation.h"
#include "engine/ui/Graphic.h"

namespace game {

// Gives everything that is shown on and below its object one transparency, along a curve.
class AlphaAnimation : public CurveAnimation {
public:
    Curve alphaCurve;
    bool autoRefreshGraphics = false; // looks for the graphics whenever it is shown, else once
    std::function<void()> onComplete;

    void onEnable() override;
    COMPONENT

protected:
    const Curve& curveToPlay() const override { return alphaCurve; }
    void show(float value) override;
    void ended() override;

private:
    void collect();

    std::vector<Ref<Graphic>> graphics_;
    bool collected_ = false;
};

} // namespace game
