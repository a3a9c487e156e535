/*
 * Loads the asset of a path and makes a copy of it below the given parent, either at once or after
 * a load in the background.
 */
#include "client/battle/presentation/pools/DefaultResourceCreator.h"

#include "client/assets/loading/AssetLoader.h"

namespace game {

SceneObject* DefaultResourceCreator::Create(const ResourcePath& path, SceneObject* parent) {
    const ObjectAsset* const source = AssetLoader::LoadSceneObject(path, true, true);
    return source ? source->make(parent) : nullptr;
}

Task<Ref<SceneObject>> DefaultResourceCreator::CreateAsync(ResourcePath path, Ref<SceneObject> parent) {
    const Ref<ObjectAsset> source = co_await AssetLoader::LoadSceneObjectAsync(path, true, true);
    // The parent is checked after the wait, since it may go during the load.
    co_return source&& parent ? source->make(parent) : nullptr;
}

} // namespace game
