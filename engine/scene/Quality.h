#pragma once

#include <cstdint>

namespace game {

// How much the device is to draw. The screen goes by it; the values hold without one.
class Quality {
public:
    inline static bool shadows = true;
    inline static int32_t antialiasing = 0;  // samples for each pixel; 0 for what suits the device
    inline static int32_t shaderLevel = 400; // shaders that are made for a higher one are not used
};

} // namespace game
