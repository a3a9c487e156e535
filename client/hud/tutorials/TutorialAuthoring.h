#pragma once

#include <cmath>

namespace game {

// How authors read numbers in the data of tutorials.
namespace TutorialAuthoring {

inline float withTwoPlaces(float number) {
    return static_cast<float>(std::nearbyint(static_cast<double>(number) * 100) / 100);
}
// The same angle, above -180 and up to 180 degrees.
inline float signedAngle(float angle) {
    return angle > 180 ? angle - 360 : angle;
}

} // namespace TutorialAuthoring
} // namespace game
