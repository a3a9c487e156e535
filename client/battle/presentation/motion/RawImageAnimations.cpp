/*
 * Shows the chosen part through the two corners of a RawImage on the same object. Both classes
 * share one helper, whose false tells the base that there is no image, so that it disables itself.
 */
#include "client/battle/presentation/motion/RawImageAnimations.h"

#include "engine/templates/Authored.h"
#include "engine/ui/Graphic.h"

namespace game {

AUTHORED(RawImageScrollAnimation, ScrollAnimation)
AUTHORED(RawImageTileAnimation, TileAnimation)

static bool showPart(const SceneObject& object, const Vector2& offset, const Vector2& size) {
    auto* const image = object.get<RawImage>();
    if (!image) return false;
    image->from = offset;
    // The second corner is not a size: offset (0.25, 0) and size (0.25, 0.5) give (0.5, 0.5).
    image->to = offset + size;
    return true;
}

bool RawImageScrollAnimation::show(const Vector2& offset, const Vector2& size) {
    return showPart(*object(), offset, size);
}
bool RawImageTileAnimation::show(const Vector2& offset, const Vector2& size) {
    return showPart(*object(), offset, size);
}

} // namespace game
