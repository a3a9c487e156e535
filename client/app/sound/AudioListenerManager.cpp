/*
 * Creates the game's listener below the module's own object and moves it, preferring
 * observerPosition to the hero while one is set.
 */
#include "client/app/sound/AudioListenerManager.h"

#include "engine/objects/SceneObject.h"

namespace game {

Routine AudioListenerManager::DoInit(TaskToken) {
    // A repeated start keeps the existing listener.
    if (!mainlistener) mainlistener = SceneObject::create("WorldEar", object())->add<AudioListener>();
    co_return;
}

float AudioListenerManager::GetDistance(const Vector3& sourcePos) const {
    // Without a listener everything counts as near, so SfxHandle silences nothing for its
    // distance.
    return mainlistener ? Vector3::Distance(sourcePos, mainlistener->object()->position()) : 0;
}

void AudioListenerManager::PositionUpdate(const Vector3& hero, const Quaternion& view) {
    if (!mainlistener) return;
    mainlistener->object()->setLocalPosition(observerPosition.value_or(hero));
    mainlistener->object()->setLocalRotation(view);
}

} // namespace game
