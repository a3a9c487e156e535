#pragma once

namespace game {

// One shake of the battle camera.
struct CameraShakeData {
    float time = 0; // seconds until it starts
    float intensity = 0.5f;
    float duration = 0.2f; // seconds
};

} // namespace game
