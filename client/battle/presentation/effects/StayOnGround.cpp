/*
 * Replaces a place's height by ground, hill and offset: 2, 0.5 and 1 give 3.5, whatever it was
 * before.
 */
#include "client/battle/presentation/effects/StayOnGround.h"

#include "engine/scene/Ground.h"

namespace game {

Vector3 StayOnGround::on(const Vector3& place, float above) {
    const float hill = Ground::height ? Ground::height(place.x, place.z) : 0;
    return {place.x, groundHeight + hill + above, place.z};
}

} // namespace game
