/*
 * Scales an object by the ratio of its parent's present size to the size the parent had in
 * onCreate(). That first measurement has to exist before updateScale() can do anything.
 */
#include "client/widgets/layout/UIChildScalerWithAnchor.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(UIChildScalerWithAnchor, Component)

const Rect* UIChildScalerWithAnchor::parentRect() const {
    const SceneObject* const parent = object()->parent();
    return parent ? parent->get<Rect>() : nullptr;
}

void UIChildScalerWithAnchor::onCreate() {
    const Rect* const parent = parentRect();
    if (!parent) return;
    initSize_ = parent->size();
    initAnchoredPos_ = Rect::of(*object()).anchoredPosition;
}

void UIChildScalerWithAnchor::updateScale() {
    const Rect* const parent = parentRect();
    // A first size of 0 in either direction would mean dividing by 0, and an unchanged parent
    // needs no work.
    if (!parent || parent->size() == updatedSize_ || initSize_.x == 0 || initSize_.y == 0) return;
    updatedSize_ = parent->size();
    // Always reckoned from the first size, so repeated changes do not add up. A parent going from
    // 200 x 100 to 300 x 100 gives 1.5 and 1, and an anchored position of 10, 20 becomes 15, 20.
    const Vector2 scale = updatedSize_ / initSize_;
    Rect::of(*object()).anchoredPosition = scale * initAnchoredPos_;
    object()->setLocalScale({scale.x, scale.y, 1});
}

} // namespace game
