#include "client/battle/presentation/pools/BattleResourcePool.h"

#include "client/assets/loading/AssetLoader.h"
#include "engine/animation/Tween.h"
#include "engine/assets/Assets.h"
#include "engine/scene/Model.h"

namespace game {

SceneObject* BattleResourcePool::makeOne(const ResourcePath& key, const ObjectAsset* source) {
    if (!source && !key.path().starts_with("Effect/")) source = Model::at(key.path()); // or a stand-in
    SceneObject* const made = source ? source->make(Instance->object()) : nullptr;
    if (made) made->need<BattleResource>().key = key.path();
    return made;
}

SceneObject* BattleResourcePool::take(const ResourcePath& key) {
    auto& free = free_[key.path()];
    while (!free.empty()) {
        SceneObject* const found = free.back();
        free.pop_back();
        if (found) return found;
    }
    return makeOne(key, AssetLoader::LoadSceneObject(key, true, true));
}

Routine BattleResourcePool::reserveAsync(ResourcePath key, std::size_t size) {
    const Ref<ObjectAsset> source = co_await AssetLoader::LoadSceneObjectAsync(key, true, true);
    if (!Instance || key.isEmpty()) co_return;
    auto& free = Instance->free_[key.path()];
    while (free.size() < size) {
        SceneObject* const made = makeOne(key, source);
        if (!made) co_return;
        made->setActive(false);
        free.emplace_back(made);
    }
}

Pooled BattleResourcePool::getAvailableInstance(const ResourcePath& key, SceneObject* parent) {
    SceneObject* const found = Instance && key ? Instance->take(key) : nullptr;
    if (!found) return {};
    found->setParent(parent, false);
    found->setLocalPosition({});
    found->setLocalRotation({});
    found->setLocalScale(Vector3::one);
    ++found->get<BattleResource>()->use;
    found->setActive(true);
    return Pooled(found);
}

Pooled BattleResourcePool::getAvailableInstance(const ResourcePath& key, const Vector3& pos) {
    const Pooled found = getAvailableInstance(key, nullptr);
    if (found) found->setPosition(pos);
    return found;
}

Pooled BattleResourcePool::allocTargetCircle(const std::string& type) {
    static const std::map<std::string, std::string> targetCircleResources{
        {"me", "TargetCircleMe"},
        {"npc", "TargetCircleNpc"},
        {"player", "TargetCirclePlayer"},
        {"enemy", "TargetCircleEnemy"},
        {"target", "TargetCircleMainTarget"},
        {"resource", "TargetCircleResource"}};
    const auto found = targetCircleResources.find(type);
    if (found == targetCircleResources.end()) return {};
    return getAvailableInstance(ResourcePath("Effect/TargetCircle/" + found->second), nullptr);
}

void BattleResourcePool::poolResource(Pooled& lent) {
    SceneObject* const back = lent;
    lent = {};
    if (!back) return;
    BattleResource& resource = *back->get<BattleResource>();
    ++resource.use;
    Tween::stopAll(back);
    if (!Instance) return back->destroy();
    back->setActive(false);
    back->setParent(Instance->object(), false);
    Instance->free_[resource.key].emplace_back(back);
}

void BattleResourcePool::OnBattleStageRelease(SceneType, const FieldData*) {
    for (const auto& [path, free] : std::exchange(free_, {})) {
        for (SceneObject* each : free) {
            if (each) each->destroy();
        }
    }
}

} // namespace game
