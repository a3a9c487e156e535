#pragma once

#include <functional>

#include "engine/ui/Pointer.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollView.h"

namespace game {

// What looks different on the copy of an icon that floats under the finger.
struct IDragCopy {
    virtual void OnDragCopy() = 0;
};

// Lets a player hold an icon of a list until an enlarged copy of it comes along under the finger, to be
// dropped on a DropSlot. There is one drag at a time. The icon needs something that a press selects, such as
// a button.
class DragHandler : public Component, public IPointerExit {
public:
    using GetDragData = std::function<int32_t(SceneObject& icon)>;

    std::function<void()> onPreDragStartedCallback, onPostDragStartedCallback; // around the drag's set-up

    // The list, which may be absent, stands still during the drag. The copy floats in `dragParent`. The press
    // time is in seconds. A hold ends when the list moves to the right at `maxScrollVelocity` or faster.
    void Init(ScrollView* scrollRect, Rect* dragParent, float pressTime, float maxScrollVelocity,
              GetDragData getDragData);
    // The icon no longer drags.
    void Clear();
    bool drags() const { return dragParent_; }

    void StartDrag();
    // Ends the hold, and the drag in progress without a drop.
    void Reset();
    static void StopDragging();

    // The icon whose drag is in progress, or none, and the data id that it carries, or 0.
    static SceneObject* draggingSource() { return draggingSource_; }
    static int32_t draggingData() { return draggingData_; }

    // --- Tap to place: a window picks a data id, the next tap on a slot puts it there. 0 for none ---
    static int32_t pickedData() { return pickedData_; }
    static void SetPickedDragging(int32_t dataId) { pickedData_ = dataId; }
    // Whether the shortcuts are being edited: slots show marks for it.
    static bool dragMode() { return dragMode_; }
    static void SetDragMode(bool val) { dragMode_ = val; }

    void onFrame() override;
    void onPointerExit(PointerEvent&) override { isPressing_ = false; }
    COMPONENT

private:
    Routine hold();
    void makeCopy();
    static void endDrag();

    Ref<ScrollView> scrollRect_;
    Ref<Rect> dragParent_;
    float pressTime_ = 0;
    float maxScrollVelocityInDrag_ = 0;
    GetDragData getDragData_;
    float pressTimer_ = 0; // held so far
    bool isPressing_ = false;

    inline static Ref<SceneObject> draggingSource_;
    inline static int32_t draggingData_ = 0;
    inline static Ref<SceneObject> itemBeingDragged_; // the copy
    inline static Ref<ScrollView> frozenList_;
    inline static int32_t pickedData_ = 0;
    inline static bool dragMode_ = false;
};

} // namespace game
