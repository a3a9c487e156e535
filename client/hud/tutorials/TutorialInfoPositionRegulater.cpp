/*
 * Shifts its object by the least needed to lie inside its grandparent's rectangle, and does
 * nothing without a grandparent.
 */
#include "client/hud/tutorials/TutorialInfoPositionRegulater.h"

#include "core/math/MathHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(TutorialInfoPositionRegulater, Component)

void TutorialInfoPositionRegulater::ClampInsideScreen() {
    const SceneObject* const parent = object()->parent();
    SceneObject* const area = parent ? parent->parent() : nullptr;
    if (!area) return;
    const Rect &room = Rect::of(*area), &mine = Rect::of(*object());
    // The range its position may take: a room from -500 to 500 and an object from -100 to 100
    // leave -400 to 400.
    const Vector2 low = room.low() - mine.low(), high = room.high() - mine.high();
    const Vector2 at = area->toLocal(object()->position());
    const Vector2 inside(MathHelper::Clamp(at.x, low.x, high.x), MathHelper::Clamp(at.y, low.y, high.y));
    object()->setPosition(area->toWorld(inside));
}

} // namespace game
