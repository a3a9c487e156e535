/*
 * Swaps an object's position, rotation and camera view with the stored ones at each turn of the
 * screen. As the base class calls change() only when the direction really changes, beginning with
 * upright, each second swap brings back the flat stand, including any movement made in the
 * meantime.
 */
#include "client/widgets/layout/UprightStand.h"

#include <utility>

#include "engine/scene/Camera.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(UprightStand, Component, uprightPosition, uprightRotation, uprightView)

// Changes places with the stand that it keeps.
void UprightStand::change(bool) {
    const Vector3 position = object()->localPosition();
    const Vector3 rotation = object()->localRotation().eulerAngles();
    object()->setLocalPosition(std::exchange(uprightPosition, position));
    object()->setLocalRotation(Quaternion::Euler(std::exchange(uprightRotation, rotation)));
    auto* const camera = object()->get<Camera>();
    if (camera && uprightView > 0) std::swap(camera->fieldOfView, uprightView);
}

} // namespace game
