/*
 * Resizes an image's rectangle to its picture's proportions, keeping one side and deriving the
 * other.
 */
#include "client/ui/display/ImageScaler.h"

#include "engine/objects/SceneObject.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(ImageScaler, Component, alignToWidth)

void ImageScaler::Apply(const Image& image, bool alignToWidth) {
    // Guards the divisions below against a side of zero.
    if (!image.picture || image.picture->width() == 0 || image.picture->height() == 0) return;
    const auto w = static_cast<float>(image.picture->width()),
               h = static_cast<float>(image.picture->height());
    Rect& rect = Rect::of(*image.object());
    const Vector2 size = rect.size();
    // A 200 x 100 picture in a 300 x 300 rectangle becomes 300 x 150 by width, or 600 x 300 by
    // height.
    rect.setSize(alignToWidth ? Vector2(size.x, h * (size.x / w)) : Vector2(w * (size.y / h), size.y));
}

void ImageScaler::onEnable() {
    if (const auto* image = object()->get<Image>()) Apply(*image, alignToWidth);
}

} // namespace game
