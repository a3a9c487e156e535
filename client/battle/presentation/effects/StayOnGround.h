#pragma once

#include "client/battle/presentation/motion/PinModule.h"

namespace game {

// Keeps marked objects on the ground or so much above it, wherever those that they belong to jump and fly.
class StayOnGround : public PinModule<StayOnGround, float> {
public:
    // Of the simulation, which is flat: that of the field's middle. The hills that players see lie on it.
    inline static float groundHeight = 0;
    // The place on the hills below or above another one, and so much higher.
    static Vector3 on(const Vector3& place, float above = 0);

    static void keep(SceneObject& tr, float height) { tr.setPosition(on(tr.position(), height)); }
};

} // namespace game
