#pragma once

#include <vector>

#include "engine/scene/Line.h"
#include "engine/scene/Particles.h"
#include "engine/screen/QuadBatch.h"
#include "engine/screen/Textures.h"

namespace game {

// Draws particles and lines, which face the camera. Nothing is kept of a particle: its way follows from its
// number and its age, so a picture shows the same whenever it is drawn.
class EffectPainter {
public:
    explicit EffectPainter(Textures& textures);
    ~EffectPainter();

    // From far to near, as a camera sees them.
    void draw(std::vector<const Renderer*> effects, const Matrix4& view, const Matrix4& projection);

private:
    void drawParticles(const Particles& particles);
    void drawLine(const Line& line);
    QuadBatch::Look lookOf(const Material* material, GLuint usual) const;

    Textures& textures_;
    QuadBatch batch_{QuadBatch::Use::scene};
    GLuint spark_ = 0; // a soft round spot, for particles without a picture
    Matrix4 view_, projection_;
};

} // namespace game
