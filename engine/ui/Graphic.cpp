#include "engine/ui/Graphic.h"

#include "engine/templates/Authored.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(Graphic, Component, color, catchesPointer)
AUTHORED(Image, Graphic, picture, fill)

Vector2 Graphic::preferredSize() const {
    return Rect::of(*object()).sizeDelta;
}

void Image::setNativeSize() {
    if (picture) Rect::of(*object()).setSize(Vector2(picture->width(), picture->height()));
}

void Image::bare() {
    Rect::of(*object()).sizeDelta = {32, 32};
    color = {1, 1, 1, 0.3f};
}

} // namespace game
