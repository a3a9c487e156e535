/*
 * Hands a data id to the slot's callback, for a drop as for a tap while an id is picked; the tap
 * leaves the pick as it is, so the next slot can get the same id.
 */
#include "client/ui/drag/DropSlot.h"

#include "client/ui/drag/DragHandler.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(DropSlot, Component)

void DropSlot::take(int32_t dataId) {
    const auto action = callback; // a slot that shows its new content may get another one
    if (action) action(dataId);
}

bool DropSlot::IsPicked() const {
    return DragHandler::pickedData() != 0;
}

bool DropSlot::onTab() {
    if (!IsPicked()) return false;
    take(DragHandler::pickedData());
    return true;
}

void DropSlot::bare() {
    // A graphic anywhere in the tree is enough, even an inactive one; only a slot without one gets
    // the plain image.
    if (object()->getInTree<Graphic>(true)) return;
    Rect::of(*object()).setSizeDelta({64, 64});
    object()->add<Image>()->style = "slot";
}

} // namespace game
