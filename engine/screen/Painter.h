#pragma once

#include "engine/screen/FrameReader.h"
#include "engine/screen/InterfacePainter.h"
#include "engine/screen/ScenePainter.h"

namespace game {

// Draws everything there is: what the cameras see, and the interface over it.
class Painter {
public:
    // A whole frame, in so many pixels of a frame of OpenGL; 0 is the window. The reader, which may be null,
    // sees it with the interface and without.
    void draw(GLuint frame, int32_t width, int32_t height, FrameReader* reader = nullptr);

    // The same as a picture; what one camera sees.
    Picture picture(int32_t width, int32_t height);
    Picture photograph(Camera& camera, int32_t width, int32_t height);

private:
    static void begin(GLuint frame, int32_t width, int32_t height);
    void draw(Camera& camera, int32_t width, int32_t height, const SmoothFrame* smooth = nullptr);
    template <class Draw>
    Picture take(int32_t width, int32_t height, const Draw& draw);

    SmoothFrame smooth_;
    Textures textures_;
    ScenePainter scene_{textures_};
    InterfacePainter interface_{textures_};
};

} // namespace game
