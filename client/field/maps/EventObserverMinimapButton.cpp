/*
 * Remembers the pointer's event from press to release or disabling, raises held with the minimap
 * in each frame between, and converts the event's position to this object's local coordinates when
 * asked.
 */
#include "client/field/maps/EventObserverMinimapButton.h"

#include "client/field/maps/MinimapWidget.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Canvas.h"

namespace game {

AUTHORED(EventObserverMinimapButton, Component, minimapWidget)

constinit Event<MinimapWidget&> EventObserverMinimapButton::held;

void EventObserverMinimapButton::onFrame() {
    if (event_ && minimapWidget) held(*minimapWidget);
}

Vector3 EventObserverMinimapButton::GetMinimapLocalPos() const {
    const auto place = event_ ? Canvas::toLocal(event_->position, *object()) : std::nullopt;
    return place ? Vector3(*place) : Vector3::zero;
}

} // namespace game
