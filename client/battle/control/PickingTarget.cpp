/*
 * Keeps a list of the enabled boxes and finds those that a ray meets. What happens to a box goes
 * on to its handler, and a box whose handler is missing or not valid is not found.
 */
#include "client/battle/control/PickingTarget.h"

#include <limits>

#include "engine/scene/Bounds.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(PickingTarget, Component, center, size)

PickingTarget& PickingTarget::AddTo(SceneObject& object, const Vector3& center, const Vector3& size,
                                    IHandler& handler) {
    PickingTarget& target = object.need<PickingTarget>();
    target.handler = &handler;
    target.center = center;
    target.size = size;
    return target;
}

void PickingTarget::onEnable() {
    pickingTargets_.push_back(this);
}
void PickingTarget::onDisable() {
    std::erase(pickingTargets_, this);
}

bool PickingTarget::Raycast(const Ray& ray, float& distance) const {
    // The bounds take half the size to each side: a size of 2 reaches from -1 to 1 around the
    // center.
    const auto hit = Bounds{object()->position() + center, size / 2}.hit(ray);
    const bool found = hit && isValid();
    distance = found ? *hit : 0;
    return found;
}

std::vector<PickingTarget*> PickingTarget::RaycastAll(const Ray& ray) {
    std::vector<PickingTarget*> found;
    float nearest = std::numeric_limits<float>::max();
    // Goes over a copy, since isValid() runs code of the handlers, which might enable or disable
    // boxes meanwhile.
    for (PickingTarget* const each : std::vector(pickingTargets_)) {
        float distance = 0;
        if (!each->Raycast(ray, distance)) continue;
        // Distances of 5, 3 and 4 give the order 3, 5, 4.
        found.insert(distance < nearest ? found.begin() : found.end(), each);
        nearest = std::min(nearest, distance);
    }
    return found;
}

void PickingTarget::onClick() {
    if (handler) handler->onClick();
}
void PickingTarget::onPicked(bool show) {
    if (handler) handler->onPicked(show);
}

} // namespace game
