/*
 * Turns one finger's drag into a direction of at most length 1. A press stores its event in
 * lastPed_, drags update inputVector_ and the knob, and the release puts the stick to rest and
 * reports either a tap or the end of a movement. lastPed_ tells whether a finger drives the stick,
 * and moving_ which of the two reports is due. A second finger, Cancel and a normal release all
 * end in onPointerUp, so they share one way out.
 */
#include "client/ui/drag/SingleJoystick.h"

#include <algorithm>
#include <utility>

#include "engine/templates/Authored.h"
#include "engine/ui/Canvas.h"

namespace game {

AUTHORED(SingleJoystick, Component, totalArea, bgImage, joystickKnobImage, fixedRect)

static bool isAlone(const PointerEvent& ped) {
    const auto isOther = [&](const PointerEvent* each) { return each->finger != ped.finger; };
    return std::ranges::none_of(Pointer::pressed(), isOther);
}

static bool isWithin(const Rect& rect, Vector2 screenPoint) {
    const auto place = Canvas::toLocal(screenPoint, *rect.object());
    return place && rect.containsLocal(*place);
}

// The middle of the rectangle, measured from its pivot.
static Vector2 middleOf(const Rect& rect) {
    return (rect.low() + rect.high()) * 0.5f;
}

// --- What the finger does ---

void SingleJoystick::onPointerDown(PointerEvent& ped) {
    // Set before the check for other fingers, because onPointerUp does nothing without it.
    lastPed_ = &ped;
    if (!isAlone(ped)) {
        onPointerUp(ped);
        return;
    }
    moving_ = false;
    if (joystickStaysInFixedPosition) {
        // A press inside the home counts as moving at once, so with a fixed pad only a press
        // outside it can end as a tap.
        onDrag(ped);
    } else if (const auto place = Canvas::toLocal(ped.position, *totalArea->object())) {
        Rect& pad = Rect::of(*bgImage->object());
        pad.object()->setPosition(totalArea->object()->toWorld(*place));
        // setPosition put the pivot under the finger; this brings the middle there. With a pad 200
        // wide and its pivot at the left edge, the middle is at 100 and the pad moves 100 to the
        // left.
        pad.anchoredPosition = pad.anchoredPosition - middleOf(pad);
    }
}

void SingleJoystick::onDrag(PointerEvent& ped) {
    if (!lastPed_) return;
    lastPed_ = &ped;
    if (!isAlone(ped)) {
        onPointerUp(ped);
        return;
    }
    // Only the beginning is tied to the home. Once moving, the finger may go anywhere.
    if (joystickStaysInFixedPosition && !moving_ && !isWithin(*fixedRect, ped.position)) return;
    moving_ = true;
    bgImage->object()->setActive(true);
    const Rect& pad = Rect::of(*bgImage->object());
    const Vector2 size = pad.size();
    const auto place = Canvas::toLocal(ped.position, *pad.object());
    if (!place || size.x <= 0 || size.y <= 0) return;
    // On a pad 200 wide, a finger 50 to the right of the middle gives 0.5 and one 150 to the right
    // gives 1.5, which is cut to 1. With a handle distance of 4 the knob then moves by 25 or 50.
    inputVector_ = (*place - middleOf(pad)) * 2 / size;
    if (inputVector_.magnitude() > 1) inputVector_.Normalize();
    Rect::of(*joystickKnobImage->object()).anchoredPosition =
        Vector2(inputVector_) * size / static_cast<float>(joystickHandleDistance);
}

// A release that comes after the end, that of a second finger or after Cancel, is no tap.
void SingleJoystick::onPointerUp(PointerEvent& ped) {
    if (!std::exchange(lastPed_, nullptr)) return;
    // Read before rest clears it. The callbacks run last, so they find the stick already at rest.
    const bool moved = moving_;
    rest();
    if (moved) {
        if (onMovingTapEvent) onMovingTapEvent();
    } else if (isAlone(ped)) {
        if (onTabCallback) onTabCallback();
    }
}

// --- At rest ---

void SingleJoystick::rest() {
    moving_ = false;
    inputVector_ = Vector3::zero;
    Rect::of(*joystickKnobImage->object()).anchoredPosition = {};
    bgImage->object()->setActive(false);
}

void SingleJoystick::reset() {
    rest();
    // rest leaves the pad where the last press took it; only this brings it home.
    Rect::of(*bgImage->object()).anchoredPosition = fixedRect->anchoredPosition;
}

void SingleJoystick::Cancel() {
    // The callbacks run here too, unlike in onDisable, which drops the finger silently.
    if (lastPed_) onPointerUp(*lastPed_);
}

// Lets go of the stick, because the lifting of the finger will not be reported any more.
void SingleJoystick::onDisable() {
    lastPed_ = nullptr;
    if (bgImage && joystickKnobImage) rest(); // else it is being destroyed
}

void SingleJoystick::bare() {
    if (object()->get<Graphic>()) return;
    object()->add<Image>()->color.a = 0;
}

} // namespace game
