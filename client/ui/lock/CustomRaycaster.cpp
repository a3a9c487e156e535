/*
 * Decides whether the pointer may reach an element of the interface. The check registered with
 * Pointer refuses everything while a lock is listed, then points off the screen, and last asks a
 * running caster above the element about its facing and about colliders. All casters share one
 * list of locks; an entry leaves it when its time runs out, when it is disposed of or when the
 * list is cleared.
 */
#include "client/ui/lock/CustomRaycaster.h"

#include <algorithm>

#include "engine/device/Screen.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/Collider.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"

namespace game {

AUTHORED(CustomRaycaster, Component, ignoreReversedGraphics, blockingObjects, m_BlockingMask)

// --- Locks ---

bool CustomRaycaster::removeLockState(const LockUI::LockState* state) {
    const auto at = std::ranges::find(lockedStates, state);
    if (at == lockedStates.end()) return false;
    lockedStates.erase(at);
    return true;
}

void CustomRaycaster::countDown(float seconds) {
    std::erase_if(lockedStates, [seconds](LockUI::LockState* state) {
        // An entry without an end is null, so this must come before its time is touched.
        if (!state) return false;
        state->remain -= seconds;
        // Only the entry goes; the state itself belongs to whoever holds it.
        return state->remain <= 0;
    });
}

[[maybe_unused]] static const int counting =
    FrameLoop::readingInput.add([] { CustomRaycaster::countDown(FrameLoop::deltaTime()); });

// --- Elements ---

Canvas* CustomRaycaster::canvas() const {
    return object()->get<Canvas>();
}

Camera* CustomRaycaster::eventCamera() const {
    const Canvas* seen = canvas();
    if (!seen || seen->mode == Canvas::Mode::Screen) return nullptr;
    // In camera mode a missing camera stays null; only a canvas in the world falls back to the
    // current one.
    if (seen->camera || seen->mode == Canvas::Mode::Camera) return seen->camera;
    return Camera::current();
}

bool CustomRaycaster::reaches(const Graphic& element, Vector2 point) const {
    const Camera* eye = eventCamera();
    const Vector3 ahead = eye ? eye->object()->forward() : Vector3::forward;
    // Zero or less means that the element is edge-on or turned away from the view.
    if (ignoreReversedGraphics && Vector3::Dot(element.object()->forward(), ahead) <= 0) return false;
    if (!eye || canvas()->mode != Canvas::Mode::World || blockingObjects == BlockingObjects::None)
        return true;
    const float distance = Vector3::Distance(eye->object()->position(), object()->position());
    const auto blocking = Collider::hit(eye->ray(point), m_BlockingMask, eye->farPlane - eye->nearPlane);
    // The canvas counts with the distance of its own object: at 10 units a collider hit at 8 hides
    // the element, one at 12 does not.
    return !blocking || distance < blocking->distance;
}

static bool isOnScreen(Vector2 point) {
    return point.x >= 0 && point.y >= 0 && point.x <= static_cast<float>(Screen::width()) &&
           point.y <= static_cast<float>(Screen::height());
}

static bool allowed(const Graphic& element, Vector2 point) {
    if (!CustomRaycaster::isAllowed(element) || !isOnScreen(point)) return false;
    const auto* caster = element.object()->getInParents<CustomRaycaster>();
    return !caster || !caster->running() || caster->reaches(element, point);
}

[[maybe_unused]] static const auto& filtering = Pointer::allowed.emplace_back(allowed);

} // namespace game
