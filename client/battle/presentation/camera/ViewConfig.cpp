/*
 * Eases a remembered camera view towards this one by a share of the remaining difference at each
 * call; angleBefore is taken over at once.
 */
#include "client/battle/presentation/camera/ViewConfig.h"

#include <cmath>

#include "core/math/MathHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED_RECORD(ViewConfig, targetheight, heightZoomed, height, angleBefore, angle, distZoomed, dist2,
                interpolationSpeed)

void ViewConfig::Interpolate(std::optional<ViewConfig>& lastConfig, float deltaTime) const {
    if (!lastConfig) {
        lastConfig = *this;
        return;
    }
    ViewConfig& last = *lastConfig;
    // Held at 1 so that a long frame lands on the goal instead of passing it: speed 5 over 0.3 s
    // would give 1.5.
    const float part = MathHelper::Clamp01(interpolationSpeed * deltaTime);
    for (float ViewConfig::*each : {&ViewConfig::targetheight, &ViewConfig::heightZoomed, &ViewConfig::dist2,
                                    &ViewConfig::height, &ViewConfig::distZoomed}) {
        last.*each = MathHelper::Lerp(last.*each, this->*each, part);
    }
    last.angleBefore = angleBefore;
    const float turn = angle - last.angle;
    // From 350 to 10, turn is -340, floor gives -1 and forwards is 20, so last.angle climbs
    // towards 370 and is not wrapped.
    const float forwards = turn - std::floor(turn / 360) * 360;
    last.angle += (forwards > 180 ? forwards - 360 : forwards) * part; // the shorter way
}

} // namespace game
