/*
 * Gives the shader of a particle material the rectangle to cut at. The parts are looked for when
 * the object is created or gets a new parent, and the rectangle is set again late in each frame.
 */
#include "client/ui/rendering/UIParticleClip.h"

#include "engine/scene/Particles.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(UIParticleClip, Component, optional(scrollRect), optional(mask2D), material, useClipRect)

void UIParticleClip::EnsureRequiedComponents() {
    if (!scrollRect) scrollRect = object()->getInParents<ScrollView>();
    if (!mask2D) mask2D = object()->getInParents<RectMask>();
    if (!material) {
        Particles* particles = object()->get<Particles>();
        // The first material is taken unchecked, so an empty list has to be ruled out here.
        if (particles && !particles->materials.empty()) material = particles->ownMaterials()[0];
    }
    ApplyClip();
}

void UIParticleClip::ApplyClip() {
    if (!scrollRect || !mask2D || !material) return;
    const Rect& view = Rect::of(*mask2D->object());
    const Vector2 low = view.min(), high = view.max();
    material->set("_ClipRect", Color{low.x, low.y, high.x, high.y});
    material->set("_UseClipRect", useClipRect);
}

} // namespace game
