/*
 * Turns a long press on an icon into a drag. onFrame notices the press and starts the hold
 * routine, which counts the time and calls StartDrag; that freezes the list, notes the source and
 * its data, and makes the copy, whose Dragging component then follows the pointer and ends the
 * drag. The state of the drag is static and shared by all icons, which is how a second drag is
 * kept from starting. Init has to come first, since an icon without a drag parent ignores presses.
 */
#include "client/ui/drag/DragHandler.h"

#include "client/platform/MobileVibration.h"
#include "client/ui/drag/Dragging.h"
#include "client/ui/drag/DropSlot.h"
#include "engine/device/Input.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Graphic.h"

namespace game {

AUTHORED(DragHandler, Component)

void DragHandler::Init(ScrollView* scrollRect, Rect* dragParent, float pressTime, float maxScrollVelocity,
                       GetDragData getDragData) {
    scrollRect_ = scrollRect;
    dragParent_ = dragParent;
    pressTime_ = pressTime;
    maxScrollVelocityInDrag_ = maxScrollVelocity;
    getDragData_ = std::move(getDragData);
}

void DragHandler::Clear() {
    scrollRect_ = nullptr;
    dragParent_ = nullptr;
}

// --- The hold ---

void DragHandler::onFrame() {
    // The window was closed during the drag, so the end of the drag is not reported.
    if (itemBeingDragged_ && !itemBeingDragged_->active()) endDrag();
    // draggingSource_ is shared, so while one icon is dragged no other begins a hold.
    if (!dragParent_ || draggingSource_ || !Input::wentDown(Key::pointer)) return;
    if (Pointer::selected() != object()) return;
    isPressing_ = true;
    pressTimer_ = 0;
    start(hold());
}

Routine DragHandler::hold() {
    while (true) {
        if (!Input::isHeld(Key::pointer)) isPressing_ = false;
        // The velocity is compared with its sign, so a list that moves to the left does not end
        // the hold here.
        if (scrollRect_ && scrollRect_->velocity.x >= maxScrollVelocityInDrag_) isPressing_ = false;
        if (!isPressing_) break;
        pressTimer_ += FrameLoop::deltaTime();
        if (pressTimer_ >= pressTime_) {
            StartDrag();
            co_return;
        }
        co_await nextFrame();
    }
    pressTimer_ = 0;
}

// --- The drag ---

void DragHandler::StartDrag() {
    if (!dragParent_) return;
    // Clears up after a drag that may still be open: otherwise its copy would stay on the screen
    // and its list frozen.
    endDrag();
    // Forgets a slot that the pointer passed before this drag, which would otherwise count as the
    // target.
    DropSlot::slotEntered = nullptr;
    pressTimer_ = 0;
    if (onPreDragStartedCallback) onPreDragStartedCallback();
    MobileVibration::VibratePeek();
    if (scrollRect_) scrollRect_->setEnabled(false);
    // Kept apart from scrollRect_ because endDrag is static and has to wake the list without
    // knowing which icon froze it.
    frozenList_ = scrollRect_;
    draggingSource_ = object();
    draggingData_ = getDragData_ ? getDragData_(*object()) : 0;
    makeCopy();
    if (onPostDragStartedCallback) onPostDragStartedCallback();
    if (!itemBeingDragged_) return;
    for (auto* each : itemBeingDragged_->all<IDragCopy>()) each->OnDragCopy();
}

void DragHandler::makeCopy() {
    SceneObject* copy = Templates::copy(*object(), dragParent_->object());
    itemBeingDragged_ = copy;
    // The copy brings a DragHandler of its own, which must not start holds.
    copy->get<DragHandler>()->setEnabled(false);
    for (auto* graphic : copy->allInTree<Graphic>()) graphic->catchesPointer = false; // the slots below do
    Rect& rect = Rect::of(*copy);
    rect.pivot = {0.5f, 0.5f};
    // Under its new parent the copy may be laid out differently, so it gets the size of the source
    // explicitly.
    rect.setSize(Rect::of(*object()).size());
    copy->setLocalScale(Vector3::one * 1.7f);
    copy->add<Dragging>()->Init(dragParent_);
}

void DragHandler::endDrag() {
    if (frozenList_) frozenList_->setEnabled(true);
    frozenList_ = nullptr;
    if (itemBeingDragged_) itemBeingDragged_->destroyNow();
    itemBeingDragged_ = nullptr;
    draggingSource_ = nullptr;
    draggingData_ = 0;
}

void DragHandler::Reset() {
    if (scrollRect_) scrollRect_->setEnabled(true);
    isPressing_ = false;
    pressTimer_ = 0;
    endDrag();
}

// Reset also ends the source's hold. The source may be gone by now, so endDrag follows in any
// case; a second run finds everything empty and does nothing.
void DragHandler::StopDragging() {
    auto* handler = draggingSource_ ? draggingSource_->get<DragHandler>() : nullptr;
    if (handler) handler->Reset();
    endDrag();
}

} // namespace game
