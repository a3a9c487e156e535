/*
 * Shows the chosen part through the main texture slot of the renderer's first material. The
 * texture itself is kept, and only offset and size change.
 */
#include "client/battle/presentation/motion/UVAnimations.h"

#include "engine/scene/Renderer.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(UVScrollAnimation, ScrollAnimation)
AUTHORED(UVTileAnimation, TileAnimation)

static bool showPart(const SceneObject& object, const Vector2& offset, const Vector2& size) {
    auto* const renderer = object.get<Renderer>();
    if (!renderer) return false;
    // An empty list is sorted out first, since there would be no element 0 to take.
    Material* const material = renderer->materials.empty() ? nullptr : renderer->ownMaterials()[0].get();
    if (material) {
        material->set(Material::mainTexture, TextureSlot{material->texture().texture, offset, size});
    }
    // A renderer without a material still counts as success, so the animation stays enabled and
    // can draw once there is one.
    return true;
}

bool UVScrollAnimation::show(const Vector2& offset, const Vector2& size) {
    return showPart(*object(), offset, size);
}
bool UVTileAnimation::show(const Vector2& offset, const Vector2& size) {
    return showPart(*object(), offset, size);
}

} // namespace game
