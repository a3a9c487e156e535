#include "client/ui/drag/DropSlot.h"

#include "client/ui/drag/DragHandler.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(DropSlot, Component)

bool DropSlot::IsPicked() const {
    return DragHandler::pickedData() != 0;
}

bool DropSlot::onTab() {
    if (!IsPicked()) return false;
    if (callback) callback(DragHandler::pickedData());
    return true;
}

} // namespace game
