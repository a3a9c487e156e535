#pragma once

#include <vector>

#include "engine/scene/Particles.h"
#include "engine/screen/QuadBatch.h"
#include "engine/screen/Textures.h"

namespace game {

// A particle as it is now.
struct Spark {
    Vector3 place; // as its object sees it
    Color color;
};

// Nothing is kept of a particle: its way follows from its number and its age, so a picture shows the same
// whenever it is drawn.
namespace Sparks {

// The scale is that of their object, by which they begin farther apart, but are not larger or faster.
std::vector<Spark> of(const Particles& particles, const Vector3& scale = Vector3::one);
Vector2 sizeOf(const Particles& particles); // of each, in the units of their object
// Particles without a picture are soft round spots, lines are plain.
QuadBatch::Look lookOf(const Renderer& effect, Textures& textures);
// Whether they belong to the interface, which draws them itself.
bool isOnScreen(const Particles& particles);

} // namespace Sparks

} // namespace game
