#pragma once

#include "client/ui/drag/SingleJoystick.h"

namespace game {

// For what lies over the hero's stick: a drag that begins there moves the hero.
class PassDragToJoystick : public Component, public IPointerDown, public IPointerDrag, public IPointerUp {
public:
    void onPointerDown(PointerEvent&) override { dragging = false; }
    void onDrag(PointerEvent& event) override;
    void onPointerUp(PointerEvent& event) override;
    COMPONENT

private:
    Ref<SingleJoystick> joystick_; // that it drags; none without an interface
    bool dragging = false;
};

} // namespace game
