#pragma once

#include "client/battle/view/Combatant.h"
#include "engine/scene/Camera.h"

namespace game {

// The close-up of a skill: one combatant before a dark scene, drawn by a camera that sees nobody else. It
// sits on the camera whose view it takes. Animations call it.
class SkillEffectCamera : public Component {
public:
    Ref<SceneObject> darken; // lies over the scene
    Ref<Camera> focusedCamera;
    Ref<Combatant> target;

    void SetFocus(bool val); // also in turn for several ones; it ends with its object
    void onDestroy() override {
        if (isOn_) SetFocus(false);
    }
    COMPONENT

private:
    Ref<Combatant> shown_;
    bool isOn_ = false;
};

} // namespace game
