#pragma once

#include <vector>

#include "engine/scene/Camera.h"
#include "engine/screen/EffectPainter.h"
#include "engine/screen/ModelPainter.h"
#include "engine/screen/PostPainter.h"
#include "engine/screen/SkyPainter.h"
#include "engine/screen/SmoothFrame.h"

namespace game {

// Draws what cameras see of the scene.
class ScenePainter {
public:
    explicit ScenePainter(Textures& textures) : models_(textures), effects_(textures) {}

    // Finds all that is there now. Called before a frame's first camera.
    void collect();
    // Draws what the camera sees into its part of a picture of so many pixels. When that has smooth edges its
    // frame is told.
    void draw(Camera& camera, int32_t width, int32_t height, const SmoothFrame* smooth = nullptr);

private:
    ModelPainter models_;
    EffectPainter effects_;
    PostPainter post_;
    SkyPainter sky_;
    std::vector<Renderer*> all_;
};

} // namespace game
