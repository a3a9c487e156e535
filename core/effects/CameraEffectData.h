#pragma once

#include <string>

namespace game {

// Where the camera of a cut-in effect stands, and from when to when, in seconds.
struct CameraEffectData {
    float start = 0;
    float end = 10;
    std::string camPos = "Camera001";
};

} // namespace game
