#pragma once

#include <vector>

#include "engine/scene/Line.h"
#include "engine/scene/Particles.h"
#include "engine/screen/QuadBatch.h"
#include "engine/screen/Textures.h"

namespace game {

// Draws particles and lines, which face the camera.
class EffectPainter {
public:
    explicit EffectPainter(Textures& textures) : textures_(textures) {}

    // Draws the effects from far to near, as a camera sees them.
    void draw(std::vector<const Renderer*> effects, const Matrix4& view, const Matrix4& projection);

private:
    void drawParticles(const Particles& particles);
    void drawLine(const Line& line);

    Textures& textures_;
    QuadBatch batch_{QuadBatch::Use::scene};
    Matrix4 view_, projection_;
};

} // namespace game
