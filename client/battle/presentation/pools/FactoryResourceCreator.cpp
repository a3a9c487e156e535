/*
 * Makes a character's body from its data row: it picks the model path, loads the asset, copies it
 * and applies the row's scale. Both ways of creating end in InitializeModel and take the path from
 * the row, not from the argument.
 */
#include "client/battle/presentation/pools/FactoryResourceCreator.h"

#include "client/assets/loading/AssetLoader.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/characters/ChrData.h"

namespace game {

ResourcePath FactoryResourceCreator::pathOf(const ChrData& data) {
    ResourcePath animationpath, meshpath;
    data.GetBaseModelPaths(animationpath, meshpath);
    // The mesh wins; the animation path serves only when there is no mesh path.
    return meshpath.isEmpty() ? animationpath : meshpath;
}

SceneObject* FactoryResourceCreator::Create(const ResourcePath&, SceneObject* parent) {
    return InitializeModel(AssetLoader::LoadSceneObject(pathOf(heroData_), false, true), parent);
}

Task<Ref<SceneObject>> FactoryResourceCreator::CreateAsync(ResourcePath, Ref<SceneObject> parent) {
    const Ref<ObjectAsset> res = co_await AssetLoader::LoadSceneObjectAsync(pathOf(heroData_), false, true);
    co_return parent ? InitializeModel(res, parent) : nullptr;
}

SceneObject* FactoryResourceCreator::InitializeModel(const ObjectAsset* res, SceneObject* parent) const {
    // A missing asset gives none without a message here; only a failed copy is logged.
    if (!res) return nullptr;
    SceneObject* const made = res->make(parent);
    if (!made) {
        Logger::Error(format("{0} {1} is not exist", heroData_.id.ToString(), pathOf(heroData_).path()));
        return nullptr;
    }
    // Without a scale in the row, the copy keeps the asset's own.
    if (heroData_.scale().present()) made->setLocalScale(heroData_.scale()->ToVector3());
    return made;
}

} // namespace game
