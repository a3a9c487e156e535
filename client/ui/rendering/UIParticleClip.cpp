#include "client/ui/rendering/UIParticleClip.h"

#include "engine/scene/Particles.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(UIParticleClip, Component, optional(scrollRect), material, useClipRect)

void UIParticleClip::EnsureRequiedComponents() {
    if (!scrollRect) scrollRect = object()->getInParents<ScrollView>();
    if (!material) {
        Particles* particles = object()->get<Particles>();
        if (particles && !particles->materials.empty()) material = particles->ownMaterials()[0];
    }
    ApplyClip();
}

void UIParticleClip::ApplyClip() {
    if (!scrollRect || !material) return;
    const Rect& view = Rect::of(*scrollRect->object());
    const Vector2 low = view.min(), high = view.max();
    material->set("_ClipRect", Color{low.x, low.y, high.x, high.y});
    material->set("_UseClipRect", useClipRect);
}

} // namespace game
