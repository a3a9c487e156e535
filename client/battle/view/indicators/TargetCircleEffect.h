#pragma once

#include "client/battle/view/Combatant.h"
#include "client/ui/motion/RotateTween.h"

namespace game {

// The ring on the ground under somebody. It turns quickly while he walks.
class TargetCircleEffect : public Component, public Combatant::IAttached {
public:
    Ref<RotateTween> rotate; // the ring; it may stand still
    Ref<SceneObject> target; // under which it stays
    bool showAlways = false; // whatever happens to the target's other marks

    void refreshPosRot(); // in each frame by itself
    void OnDisapear(Combatant& combatant) override;
    void OnShow(bool show) override;

    int frameOrder() const override { return FrameOrder::groundPins; }
    void onLateFrame() override { refreshPosRot(); }
    COMPONENT

private:
    Vector3 lastPos_;    // where it was when it moved last
    float notMoved_ = 0; // seconds since then
};

} // namespace game
