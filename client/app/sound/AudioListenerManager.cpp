#include "client/app/sound/AudioListenerManager.h"

#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/view/Combatant.h"

namespace game {

Routine AudioListenerManager::DoInit(TaskToken) {
    if (!mainlistener) mainlistener = SceneObject::create("WorldEar", object())->add<AudioListener>();
    co_return;
}

float AudioListenerManager::GetDistance(const Vector3& sourcePos) const {
    return mainlistener ? Vector3::Distance(sourcePos, mainlistener->object()->position()) : 0;
}

void AudioListenerManager::onLateFrame() {
    const BattleCamera* const camera = BattleCamera::instance();
    const Combatant* const hero = camera ? camera->mainTarget() : nullptr;
    if (!hero || !mainlistener) return;
    mainlistener->object()->setLocalPosition(observerPosition.value_or(hero->getPos()));
    mainlistener->object()->setLocalRotation(camera->object()->rotation());
}

} // namespace game
