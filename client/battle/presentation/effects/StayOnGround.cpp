#include "client/battle/presentation/effects/StayOnGround.h"

#include "engine/scene/Ground.h"

namespace game {

Vector3 StayOnGround::on(const Vector3& place, float above) {
    const float hill = Ground::height ? Ground::height(place.x, place.z) : 0;
    return {place.x, groundHeight + hill + above, place.z};
}

void StayOnGround::add(SceneObject* tr, SceneObject* parent, float h) {
    if (Instance) Instance->elements_.push_back({parent, tr, h});
}

void StayOnGround::onLateFrame() {
    std::erase_if(elements_, [](const Element& each) {
        if (!each.tr || !each.tr->active()) return true;
        each.tr->setPosition(on(each.tr->position(), each.height));
        return false;
    });
}

} // namespace game
