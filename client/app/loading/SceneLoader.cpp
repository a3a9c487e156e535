#include "client/app/loading/SceneLoader.h"

#include "client/app/loading/UnifiedSceneManager.h"
#include "core/generic/EnumUtil.h"
#include "engine/objects/Scenes.h"

namespace game {

void SceneLoader::Load(SceneType scene) {
    if (UnifiedSceneManager* manager = UnifiedSceneManager::instance()) manager->MoveTo(scene);
    Scenes::load(std::string(EnumUtil<SceneType>::ToString(scene)));
}

} // namespace game
