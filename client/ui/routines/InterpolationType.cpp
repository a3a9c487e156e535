/*
 * Turns a progress from 0 to 1 into an eased one, with a formula for each type. Apart from the
 * random ones, they give 0 for 0 and 1 for 1, up to rounding.
 */
#include "client/ui/routines/InterpolationType.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "core/random/MersenneTwister.h"

namespace game {

float interpolate(InterpolationType type, float v) {
    // A quarter of a full turn, in which the sine climbs from 0 to 1.
    constexpr float quarter = std::numbers::pi_v<float> * 0.5f;
    switch (type) {
        case InterpolationType::SmoothStep:
            return v * v * (3 - 2 * v);
        case InterpolationType::SmootherStep:
            return v * v * v * (10 + v * (6 * v - 15));
        case InterpolationType::Sinerp:
            return std::sin(v * quarter);
        case InterpolationType::Coserp:
            return 1 - std::cos(v * quarter);
        case InterpolationType::Square:
            // The root, not the square: 0.25 gives 0.5, where Quadratic gives 0.0625.
            return std::sqrt(v);
        case InterpolationType::Quadratic:
            return v * v;
        case InterpolationType::Cubic:
            return v * v * v;
        case InterpolationType::CircularStart:
            // Fast at first: 0.5 gives about 0.87. CircularEnd mirrors it, with about 0.13.
            return std::sqrt(v * (2 - v));
        case InterpolationType::CircularEnd:
            return 1 - std::sqrt(1 - v * v);
        case InterpolationType::Random:
            return MersenneTwister::instance.NextFloat(true);
        case InterpolationType::RandomConstrained:
            return std::max(v, MersenneTwister::instance.NextFloat(true));
        case InterpolationType::Linear:
            break;
    }
    return v;
}

} // namespace game
