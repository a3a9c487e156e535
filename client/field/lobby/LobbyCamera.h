#pragma once

#include "engine/animation/Curve.h"
#include "engine/objects/SceneObject.h"

namespace game {

// On a camera outside battles: it looks at somebody, from as near as the player wants. Two fingers that move
// apart bring it nearer; on a desktop the mouse does it with the left button and shift.
class LobbyCamera : public Component {
public:
    Vector3 dist, distDown; // the directions from which it looks, from far away and from near
    float targetAddMin = 1,
          targetAddMax = 0; // how high above the target it looks, from near and from far away
    Curve transition;       // how far it is from the near view to the far one, both 0 to 1
    Ref<SceneObject> target;
    float zoomSpeedRate = 0.5f; // metres in each frame for a pixel that the fingers have moved
    float minDist = 3, maxDist = 10, curDist = 7; // metres
    float zoomingDuration = 0.5f; // seconds for which the last zoom counts as one that goes on

    void setDist(float distance);
    bool wasZooming() const { return zooming_ > 0; }
    const Vector3& addPos() const { return addPos_; }       // from the target to the camera
    const Vector3& targetAdd() const { return targetAdd_; } // from there to where it looks

    void onEnable() override { setDist(curDist); }
    void onFrame() override;
    void onLateFrame() override;
    COMPONENT

private:
    void zoom(float change);
    Routine pinch();
    Routine drag();

    float zooming_ = 0; // seconds
    Vector3 addPos_, targetAdd_;
    Running gesture_;
};

} // namespace game
