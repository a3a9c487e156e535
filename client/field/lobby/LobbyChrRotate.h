#pragma once

#include "engine/objects/SceneObject.h"

namespace game {

// Turns somebody outside battles while the player drags across him.
class LobbyChrRotate : public Component {
public:
    float ModelRotateSpeed = 100;       // how far a drag turns
    float ModelRotateSmoothTime = 0.2f; // seconds that he takes to follow
    Vector3 modelRotation;              // Euler angles in degrees

    void reset() { modelRotation = {}; }
    void Set(SceneObject* target); // who is turned from now on, or none
    void startDrag();              // the player has pressed
    COMPONENT

private:
    Routine drag();

    Ref<SceneObject> target_;
};

} // namespace game
