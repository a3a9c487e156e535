#pragma once

#include "core/containers/Maybe.h"

namespace game {

class ISynchronizer;

// The shakes of the camera that a skill or effect brings.
class CameraShake {
public:
    List<float> timings; // when each shake starts, in seconds
    float intensity = 0.5f;
    float decay = 0.6f;
    float duration = 0.2f; // seconds

    void sync(ISynchronizer& s);

    bool operator==(const CameraShake&) const = default;
};

} // namespace game
