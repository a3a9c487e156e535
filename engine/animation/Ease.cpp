#include "engine/animation/Ease.h"

#include <numbers>

#include "core/math/MathHelper.h"

namespace game {

// Each kind by its slow beginning.
static float begin(Ease kind, float t) {
    switch (kind) {
        case Ease::InSine:
            return 1 - std::cos(t * std::numbers::pi_v<float> / 2);
        case Ease::InQuad:
            return t * t;
        case Ease::InCubic:
            return t * t * t;
        case Ease::InBounce:
            return 1 - MathHelper::BounceLogic(1 - t);
        default:
            return t;
    }
}

float eased(Ease ease, float t) {
    if (ease == Ease::Linear) return t;
    const int form = (static_cast<int>(ease) - 1) % 3; // In, Out and InOut of each kind follow one another
    const Ease kind = static_cast<Ease>(static_cast<int>(ease) - form);
    if (form == 0) return begin(kind, t);
    if (form == 1) return 1 - begin(kind, 1 - t);
    return t < 0.5f ? begin(kind, 2 * t) / 2 : 1 - begin(kind, 2 - 2 * t) / 2;
}

} // namespace game
