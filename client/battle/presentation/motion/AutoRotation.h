#pragma once

#include "engine/objects/SceneObject.h"

namespace game {

// Turns a thing that is on show.
class AutoRotation : public Component {
public:
    Vector3 RotaionAxis = Vector3::up;
    float rotationSpeed = 100; // degrees a second

    void processRotation(float moveValue); // by so many degrees
    float rotationAngle() const { return rotationAngle_; }

    void onFrame() override;
    COMPONENT

private:
    float rotationAngle_ = 0; // -180 to 180
};

// The player may also turn it by a finger or the mouse.
class AutoRotation_p : public AutoRotation {
public:
    void onFrame() override;
    COMPONENT

private:
    void updateMouse();

    bool rotationObject_ = false; // he is turning it
    float lastPos_ = 0;
};

} // namespace game
