/*
 * Passes the camera's distance to the minimap each frame while an event is set, and finds the
 * event's place on the canvas.
 */
#include "client/modes/EventObserverMinimapButton.h"

#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/field/maps/MinimapWidget.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Canvas.h"

namespace game {

AUTHORED(EventObserverMinimapButton, Component, minimapWidget)

void EventObserverMinimapButton::onFrame() {
    const BattleCamera* const camera = BattleCamera::instance();
    if (event_ && camera && minimapWidget) {
        minimapWidget->OnClickObserverMinimap(camera->distanceFromTarget());
    }
}

Vector3 EventObserverMinimapButton::GetMinimapLocalPos() const {
    // toLocal may give no place; then, as without an event, the result is zero.
    const auto place = event_ ? Canvas::toLocal(event_->position, *object()) : std::nullopt;
    return place ? Vector3(*place) : Vector3::zero;
}

} // namespace game
