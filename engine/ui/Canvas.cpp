#include "engine/ui/Canvas.h"

#include "engine/templates/Authored.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(Canvas, Component, sortingOrder)

void Canvas::bare() {
    Rect::of(*object()).place("left 0 right 0 top 0 bottom 0");
}

} // namespace game
