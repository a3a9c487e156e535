/*
 * Finds the scene at the start and tells it to load.
 */
#include "client/scenes/UnifiedSceneManager.h"

#include <utility>

#include "engine/objects/Scenes.h"

namespace game {

UnifiedSceneManager* UnifiedSceneManager::instance() {
    return Scenes::find<UnifiedSceneManager>();
}

void UnifiedSceneManager::onStart() {
    if (!scene) scene = object()->getInTree<UnifiedSceneBase>(true);
    // Taken out of the member before loading, so it is handed on at most once; without a scene it
    // is dropped.
    auto callback = std::exchange(postLoadCallback, nullptr);
    if (scene) scene->Load(std::move(callback));
}

} // namespace game
