#pragma once

#include "client/battle/presentation/motion/PinModule.h"

namespace game {

// Keeps marked objects turned the same way in the world, however those that hold them turn.
class LockRotate : public PinModule<LockRotate, Quaternion> {
public:
    static void keep(SceneObject& tr, const Quaternion& rotation) { tr.setRotation(rotation); }
};

// Keeps its own object turned the same way in the world, about some axes.
class LockRotateElem : public Component {
public:
    bool lockX = true, lockY = true, lockZ = true;
    Vector3 angles; // degrees

    void onFrame() override;
    COMPONENT
};

} // namespace game
