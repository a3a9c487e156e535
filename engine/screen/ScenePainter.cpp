/*
 * Chooses what a camera has to draw and calls the painters in a fixed order: sky, models, other
 * effects, post effects. collect() fills one list of renderers, which draw() then sorts anew for
 * each camera by layer, kind and visibility. The list holds bare pointers, so it must be collected
 * again before any of its renderers that has gone is drawn. draw() leaves the viewport on the
 * whole picture and the scissor test off.
 */
#include "engine/screen/ScenePainter.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/Scenes.h"
#include "engine/scene/Lighting.h"
#include "engine/scene/Quality.h"
#include "engine/screen/Sparks.h"

namespace game {

void ScenePainter::collect() {
    models_.tidy();
    all_ = Scenes::all<Renderer>();
    std::erase_if(all_, [](const Renderer* each) {
        const auto* particles = dynamic_cast<const Particles*>(each);
        return !each->running() || (particles && Sparks::isOnScreen(*particles));
    });
}

// False when all of it lies beyond one side of the picture.
static bool isSeen(const Bounds& bounds, const Matrix4& toPicture) {
    // Counts for each of the six sides how many of the eight corners lie beyond it. A large box
    // around the camera has corners beyond several sides, but not all eight beyond one, and is
    // kept.
    int beyond[6] = {};
    for (const Vector3& corner : bounds.corners()) {
        const Vector3 at = toPicture.move(corner);
        const auto& r = toPicture.rows[3];
        const float w = r[0] * corner.x + r[1] * corner.y + r[2] * corner.z + r[3];
        const float sides[] = {at.x, -at.x, at.y, -at.y, at.z, -at.z};
        for (int i = 0; i < 6; ++i) beyond[i] += sides[i] > w;
    }
    return std::ranges::find(beyond, 8) == std::end(beyond);
}

static void clear(const Camera& camera) {
    if (camera.clear == Camera::Clear::Nothing) return;
    const Color& color = camera.background;
    glClearColor(color.r, color.g, color.b, color.a);
    // glClear skips the depth while its mask is off, and it keeps to the scissor box, so other
    // cameras' parts stay as they are.
    glDepthMask(GL_TRUE);
    const GLbitfield depth = GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT;
    glClear(camera.clear == Camera::Clear::All ? GL_COLOR_BUFFER_BIT | depth : depth);
}

// The room that the model takes, with the shadow that it throws.
static Bounds boundsOf(const MeshRenderer& model) {
    // The caller must have checked that there is a mesh.
    const Bounds own = model.bounds();
    if (model.mesh->coarse.empty() || !model.castsShadows) return own;
    const Vector3& sun = Lighting::now.sunFrom;
    // Moves the box away from the sun until its top is where its bottom was. With extents.y = 1
    // and a sun at (0.6, 0.8, 0) the factor is 2.5 and the move (-1.5, -2, 0).
    return own.with({own.center - sun * (2 * own.extents.y / sun.y), own.extents});
}

void ScenePainter::draw(Camera& camera, int32_t width, int32_t height, const SmoothFrame* smooth) {
    const auto pixels = [](float part, int32_t all) {
        return static_cast<GLint>(std::lround(part * static_cast<float>(all)));
    };
    const Camera::Viewport& part = camera.viewport;
    const GLint x = pixels(part.x, width), y = pixels(part.y, height);
    // The size is the difference of two rounded edges, so neighbours neither overlap nor leave a
    // gap: halves of 101 pixels become 0 to 51 and 51 to 101.
    const GLint w = pixels(part.x + part.width, width) - x, h = pixels(part.y + part.height, height) - y;
    if (w <= 0 || h <= 0) return;
    glViewport(x, y, w, h);
    glScissor(x, y, w, h);
    glEnable(GL_SCISSOR_TEST);
    clear(camera);

    const Matrix4 view = camera.view(), projection = camera.projection();
    const Matrix4 toPicture = projection * view;
    // The sky covers everything in the camera's part, so it must come before the models, and only
    // where the colours were cleared as well.
    if (camera.clear == Camera::Clear::All && Lighting::now.lostFrom > 0) sky_.draw(camera, toPicture);
    std::vector<const MeshRenderer*> models;
    std::vector<const Renderer*> effects;
    for (const Renderer* each : all_) {
        if (!camera.layers.has(each->object()->layer)) continue;
        const auto* model = dynamic_cast<const MeshRenderer*>(each);
        if (!model) {
            effects.push_back(each);
        } else if (model->mesh && isSeen(boundsOf(*model), toPicture)) {
            models.push_back(model);
        }
    }
    models_.draw(models, view, projection, camera.object()->position());
    effects_.draw(effects, view, projection);
    if (camera.effects.any() && Quality::shaderLevel >= 300) {
        // The post effects read the picture, which needs a frame with single samples; drawing
        // still goes to the smooth one.
        if (smooth) smooth->flatten();
        post_.paint(camera.effects, projection, {x, y, w, h});
    }
    glDisable(GL_SCISSOR_TEST);
    glViewport(0, 0, width, height);
}

} // namespace game
