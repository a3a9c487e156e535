#pragma once

#include "engine/objects/SceneObject.h"
#include "engine/scene/Camera.h"

namespace game {

// The cinematic cameras of a scene: for the beginning of a battle and for its end. Each has an animation, or
// the rig has one for all. Scenes call it.
class EffectCamera : public Component {
public:
    Ref<Camera> start, victory, defeat; // each may be none

    // Shows what the camera sees while its animation runs once, and afterwards unless inactiveAfter is set.
    Routine Play(Ref<Camera> cam, bool inactiveAfter);
    Routine PlayStart(bool inactiveAfter) { return Play(start, inactiveAfter); }
    Routine PlayEnd(bool win, bool inactiveAfter) { return Play(win ? victory : defeat, inactiveAfter); }

    void onStart() override;
    COMPONENT

private:
    Ref<Camera> playing_;
};

} // namespace game
