#pragma once

#include "engine/scene/Particles.h"

namespace game {

// On a figure: the mesh from which the particles of effects come that want one.
class EffectAttachedRenderer : public Component {
public:
    virtual void Apply(Particles& particles) const = 0;
    COMPONENT
};

class EffectAttachedSkinnedMesh : public EffectAttachedRenderer {
public:
    Ref<SkinnedRenderer> meshRenderer;

    void Apply(Particles& particles) const override { DoApply(meshRenderer, particles); }
    // Gives the renderer's mesh to particles that want one and have none yet. The renderer may be none.
    static void DoApply(SkinnedRenderer* renderer, Particles& particles);
    COMPONENT
};

class EffectAttachedMesh : public EffectAttachedRenderer {
public:
    Ref<MeshRenderer> meshRenderer;

    void Apply(Particles& particles) const override { DoApply(meshRenderer, particles); }
    static void DoApply(MeshRenderer* renderer, Particles& particles);
    COMPONENT
};

// On an effect whose particles come from the figure that has it.
class EffectAttachedAffect : public Component {
public:
    COMPONENT
};

namespace EffectAttached {

// Lets the particles come from the figure, if they want to.
void bind(const SceneObject& effect, const SceneObject& figure);

} // namespace EffectAttached
} // namespace game
