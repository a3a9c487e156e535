/*
 * Passes the camera distance of the watcher's window to the minimap on each frame while the button
 * has a pointer event.
 */
#include "client/modes/watching/EventObserverMinimapButton.h"

#include "client/field/maps/MinimapWidget.h"
#include "client/modes/watching/ObserverManager.h"
#include "client/modes/watching/ObserverWindow.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Canvas.h"

namespace game {

AUTHORED(EventObserverMinimapButton, Component, minimapWidget)

void EventObserverMinimapButton::onFrame() {
    const ObserverManager* const manager = ObserverManager::Instance;
    if (event_ && minimapWidget && manager && manager->observerWindow)
        minimapWidget->OnClickObserverMinimap(manager->observerWindow->cameraCurrentDis);
}

Vector3 EventObserverMinimapButton::GetMinimapLocalPos() const {
    const auto place = event_ ? Canvas::toLocal(event_->position, *object()) : std::nullopt;
    // Without an event, or when toLocal gives no place for it, the caller gets the zero vector.
    return place ? Vector3(*place) : Vector3::zero;
}

} // namespace game
