#pragma once

#include <map>
#include <string>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/battle/presentation/pools/Pooled.h"
#include "core/assets/AssetPath.h"

namespace game {

class ObjectAsset;

// Copies of models and effects, which battles use again and again: whoever takes one gives it back, and holds
// it as Pooled. Without the module nobody gets any.
class BattleResourcePool : public ModuleBase<BattleResourcePool> {
public:
    // Active, below the parent and at its place; none where there is neither model nor template.
    static Pooled getAvailableInstance(const ResourcePath& key, SceneObject* parent);
    // At a place of the world, below nobody.
    static Pooled getAvailableInstance(const ResourcePath& key, const Vector3& pos);
    // The ring for the ground below somebody: "me", "npc", "player", "enemy", "target" or "resource".
    static Pooled allocTargetCircle(const std::string& type);
    // Makes copies ahead until so many are free, and loads the asset on another thread.
    static Routine reserveAsync(ResourcePath key, std::size_t size);
    // One that went back already stays where it is.
    static void poolResource(Pooled& lent);

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override {}
    void OnBattleStageRelease(SceneType nextSceneType, const FieldData* nextFieldData) override;

private:
    SceneObject* take(const ResourcePath& key);
    // Below the pool. None without an asset, unless it is a figure: that has a stand-in.
    static SceneObject* makeOne(const ResourcePath& key, const ObjectAsset* source);

    std::map<std::string, std::vector<Ref<SceneObject>>> free_; // by path, inactive
};

} // namespace game
