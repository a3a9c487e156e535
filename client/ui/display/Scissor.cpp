/*
 * Before its camera draws, sets the viewport to the wanted part of the screen and changes the
 * projection to match.
 */
#include "client/ui/display/Scissor.h"

#include <algorithm>

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(Scissor, Component, scissorRect)

void Scissor::onEnable() {
    listen(Camera::beforeDrawing, [this](Camera& cam) {
        if (cam.object() == object()) SetScissorRect(cam, scissorRect);
    });
}

static void cut(float& from, float& length) {
    // From -0.2 with length 0.5 becomes 0 with length 0.3.
    const float end = std::min(from + length, 1.0f);
    from = std::max(from, 0.0f);
    length = std::max(end - from, 0.0f);
}

void Scissor::SetScissorRect(Camera& cam, Camera::Viewport r) {
    cut(r.x, r.width);
    cut(r.y, r.height);
    // The projection is taken afresh each time, so that cuts do not add up from frame to frame.
    cam.viewport = {};
    cam.resetProjection();
    const Matrix4 whole = cam.projection();
    cam.viewport = r;
    // Stretches the visible part of the picture to the whole viewport.
    Matrix4 part;
    if (r.width > 0 && r.height > 0) {
        // The right half, x 0.5 and width 0.5, gives scale 2 and shift -1, which maps 0..1 to
        // -1..1.
        part.rows[0] = {1 / r.width, 0, 0, (1 - 2 * r.x) / r.width - 1};
        part.rows[1] = {0, 1 / r.height, 0, (1 - 2 * r.y) / r.height - 1};
    }
    cam.setProjection(part * whole);
}

} // namespace game
