/*
 * Gives bare controls a simple look: a styled box and parts that span it.
 */
#include "engine/ui/Control.h"

#include "engine/templates/Authored.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(Control, Component, interactable)

bool Control::makeField(const Style& style, Vector2 size) {
    // A Graphic anywhere in the tree means that a look exists, which must not be covered by a
    // second one.
    if (object()->getInTree<Graphic>(true)) return false;
    Rect::of(*object()).setSizeDelta(size);
    object()->add<Image>()->style = style;
    return true;
}

SceneObject& Control::makePart(const char* name) {
    SceneObject* part = SceneObject::create(name, object());
    Rect::of(*part).place("left 0 right 0 top 0 bottom 0");
    return *part;
}

} // namespace game
