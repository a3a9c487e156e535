/*
 * Gives particles that want to start from a mesh the mesh of the figure they belong to, once
 * bind() has found it. Each DoApply() serves one shape, so particles of another shape stay
 * untouched.
 */
#include "client/battle/presentation/effects/EffectAttached.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(EffectAttachedRenderer, Component)
AUTHORED(EffectAttachedSkinnedMesh, EffectAttachedRenderer, meshRenderer)
AUTHORED(EffectAttachedMesh, EffectAttachedRenderer, meshRenderer)
AUTHORED(EffectAttachedAffect, Component)

static void apply(Renderer* renderer, Particles::Shape shape, Particles& particles) {
    // A renderer that is set already stays, so the first one offered wins.
    if (renderer && particles.shape == shape && !particles.shapeRenderer) particles.shapeRenderer = renderer;
}

void EffectAttachedSkinnedMesh::DoApply(SkinnedRenderer* renderer, Particles& particles) {
    apply(renderer, Particles::Shape::SkinnedMesh, particles);
}
void EffectAttachedMesh::DoApply(MeshRenderer* renderer, Particles& particles) {
    apply(renderer, Particles::Shape::Mesh, particles);
}

void EffectAttached::bind(const SceneObject& effect, const SceneObject& figure) {
    // Only an effect that carries the marker component is bound.
    if (!effect.getInTree<EffectAttachedAffect>()) return;
    const auto* const attached = figure.getInTree<EffectAttachedSkinnedMesh>();
    // Searched only when the figure names no mesh itself; it may be null, which apply() ignores.
    auto* const first = attached ? nullptr : figure.getInTree<SkinnedRenderer>();
    for (Particles* const each : effect.allInTree<Particles>()) {
        if (attached) {
            attached->Apply(*each);
        } else {
            EffectAttachedSkinnedMesh::DoApply(first, *each);
        }
    }
}

} // namespace game
