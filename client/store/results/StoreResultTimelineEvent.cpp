/*
 * Runs its callback when its object is switched on, then switches the object off for the next
 * time.
 */
#include "client/store/results/StoreResultTimelineEvent.h"

#include "engine/objects/SceneObject.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(StoreResultTimelineEvent, Component)

void StoreResultTimelineEvent::onEnable() {
    if (callback_) callback_();
    object()->setActive(false);
}

} // namespace game
