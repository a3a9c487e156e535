#pragma once

#include <epoxy/gl.h>

#include "engine/scene/Camera.h"

namespace game {

// Paints the sky behind a scene: at the horizon the air that hides what is far away, above it the camera's
// background.
class SkyPainter {
public:
    SkyPainter();
    ~SkyPainter();
    SkyPainter(const SkyPainter&) = delete;
    SkyPainter& operator=(const SkyPainter&) = delete;

    void draw(const Camera& camera, const Matrix4& toPicture) const;

private:
    GLuint program_;
    GLuint vertexArray_ = 0; // empty: the corners follow from their numbers
};

} // namespace game
