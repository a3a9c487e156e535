#pragma once

#include <functional>

#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Rect.h"

namespace game {

// The stick with which a player runs: one finger's drag as a direction. It belongs to the area that takes
// presses. Any second finger ends the drag.
class SingleJoystick : public Component, public IPointerDown, public IPointerDrag, public IPointerUp {
public:
    // The pad stays at home, where a drag has to begin; or it comes to where the finger goes down.
    inline static bool joystickStaysInFixedPosition = true;

    Ref<Image> totalArea;               // in which the pad may come to the finger
    Ref<Image> bgImage;                 // the pad, hidden while nobody uses it
    Ref<Image> joystickKnobImage;       // below the pad
    Ref<Rect> fixedRect;                // the pad's home
    int32_t joystickHandleDistance = 4; // the knob moves by the pad's size over this

    std::function<void()> onTabCallback;    // released without having moved
    std::function<void()> onMovingTapEvent; // released after moving

    // x to the right, y up, at most 1 long: at the pad's rim and beyond.
    const Vector3& inputVector() const { return inputVector_; }
    bool moving() const { return moving_; }
    // The same on the ground: up is ahead.
    Vector3 GetInputDirection() const { return {inputVector_.x, 0, inputVector_.y}; }

    // Whether a press that meets this is one on the field: nothing lies over that but a stick.
    static bool isField(const SceneObject* hit) { return !hit || hit->getInParents<SingleJoystick>(); }

    void reset();  // hides the pad and takes it home
    void Cancel(); // as if the finger had lifted

    void onStart() override { reset(); }
    void onDisable() override;
    void onPointerDown(PointerEvent& ped) override;
    void onDrag(PointerEvent& ped) override;
    // Less is a tap: the finger trembles by a millimetre or more, which is many pixels of a fine screen.
    float dragDistance() const override { return 16 * object()->scale().x; }
    void onPointerUp(PointerEvent& ped) override;
    void bare() override;
    COMPONENT

private:
    void rest();

    Vector3 inputVector_;
    bool moving_ = false;
    PointerEvent* lastPed_ = nullptr; // who drives it; none while it rests
};

} // namespace game
