/*
 * Keeps the copy of an icon under the pointer and ends the drag when the pointer is released. The
 * order at the end matters: drop reads the data that DragHandler holds, and StopDragging then
 * clears it.
 */
#include "client/ui/drag/Dragging.h"

#include <utility>

#include "client/ui/drag/DragHandler.h"
#include "client/ui/drag/DropSlot.h"
#include "engine/device/Input.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Canvas.h"

namespace game {

AUTHORED(Dragging, Component)

void Dragging::Init(Rect* dragParent) {
    dragParent_ = dragParent;
    setDraggingObjectPosition();
}

void Dragging::setDraggingObjectPosition() {
    if (!dragParent_) return;
    const auto place = Canvas::toLocal(Input::pointer(), *dragParent_->object());
    // Where the pointer has no place in the parent, the copy stays where it was.
    if (place) object()->setLocalPosition(*place);
}

void Dragging::onFrame() {
    if (!dragParent_) return;
    if (Input::isHeld(Key::pointer)) {
        setDraggingObjectPosition();
    } else {
        drop();
        // Destroys the copy, and this component with it, so nothing may use a member after this
        // call.
        DragHandler::StopDragging();
    }
}

void Dragging::drop() {
    // Taken out before the callback runs, so that the same entry cannot serve a second drop.
    const Ref<DropSlot> slot = std::exchange(DropSlot::slotEntered, nullptr);
    if (!slot || !Canvas::toLocal(Input::pointer(), *slot->object())) return;
    FrameLoop::guarded("a drop", [&] { slot->take(DragHandler::draggingData()); });
}

} // namespace game
