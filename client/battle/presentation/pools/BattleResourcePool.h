#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/battle/presentation/pools/BattleResourceContainer.h"
#include "client/battle/presentation/pools/MaterialPool.h"
#include "client/battle/presentation/pools/Pooled.h"
#include "client/battle/presentation/pools/PooledCount.h"

namespace game {

class EffectData;

// Copies of models and effects, which battles use again and again: whoever takes one gives it back, and holds
// it as Pooled. Each comes active and as it was made. They give none for an empty path, where there is
// neither model nor template, and without the module.
class BattleResourcePool : public ModuleBase<BattleResourcePool> {
public:
    // --- Copies ---

    // At the top of the scene. When none is free, so many are made.
    static Pooled getAvailableInstance(const ResourcePath& key, int32_t reserveSize);
    // Below the parent, at its place or another one that it sees there.
    static Pooled getAvailableInstance(const ResourcePath& key, SceneObject* parent,
                                       const Vector3& localPosition = {},
                                       const Quaternion& localRotation = {});
    // At a place of the world, below nobody.
    static Pooled getAvailableInstance(const ResourcePath& key, const Vector3& pos);
    // What the effect shows, as it wants it, and as rich as the player's graphics allow.
    static Pooled getAvailableInstance(const EffectData& effData, const Vector3& pos);
    // The same in two steps, for whoever furnishes it before it begins: it is not active yet.
    static Pooled take(const ResourcePath& key, int32_t reserveSize, bool useLOD);
    static Pooled activate(const Pooled& taken);
    // The same with an asset that is loaded on another thread, and its bundle downloaded. None also when the
    // token is cancelled meanwhile.
    static Task<Pooled> getAvailableInstanceAsync(TaskToken taskToken, ResourcePath key, int32_t reserveSize);
    static Task<Pooled> getAvailableInstanceAsync(TaskToken taskToken, ResourcePath key,
                                                  Vector3 localPosition, Quaternion localRotation,
                                                  Ref<SceneObject> parent);
    // The ring for the ground below somebody: "me", "npc", "player", "enemy", "target" or "resource".
    static Pooled allocTargetCircle(const std::string& type);

    // One that went back already stays where it is.
    static void poolResource(Pooled& lent);
    // The same for one that is there. Of one whose child belongs to the pool only the child goes back. What
    // does not belong to it is destroyed.
    static void poolResource(SceneObject* res);

    // Makes copies ahead until so many are free.
    static void reserve(const ResourcePath& key, int32_t size, bool useLOD);
    static Routine reserveAsync(ResourcePath key, int32_t size, bool useLOD);

    using Creator = BattleResourceContainer::Creator;
    // Whether a stage takes the free copies with it when it ends: so it is with all that nobody sets. The
    // creator makes them, if the path has none yet.
    void SetClearOnBattleStageRelease(const ResourcePath& key, bool val, Creator battleResourceCreator);
    // The same for one who does not know whether the copies are to stay.
    void OfferCreator(const ResourcePath& key, Creator battleResourceCreator);
    bool HasContainer(const ResourcePath& pooledKey) const { return resources_.contains(pooledKey); }
    static PooledCount GetPooledCount();

    MaterialPool materials;

    // --- How rich effects are: 0 to 3, one above the graphics quality that the player has chosen ---

    inline static int32_t EffectLOD = 2;
    static void SetEffectLOD(int32_t lod); // also of those that are to be seen now

    // --- What nobody has asked for in so many seconds goes ---

    void ClearResourcesByMaxDuration(int32_t maxDuration);
    Routine RoutineClearResources(int32_t cycleTime, int32_t maxDuration); // again and again

    void onCreate() override;
    Routine DoInit(TaskToken taskToken) override;
    void DoRelease() override {}
    void OnBattleStageRelease(SceneType nextSceneType, const FieldData* nextFieldData) override;
    void OnLowMemory() override;

private:
    using Container = std::shared_ptr<BattleResourceContainer>;

    Container findOrMake(const ResourcePath& key, const Creator& creator = nullptr);
    Routine reserveHeroes(TaskToken taskToken);

    Ref<SceneObject> parked_; // holds free copies, also between scenes; never active
    std::unordered_map<ResourcePath, Container, AssetPathComparer, AssetPathComparer> resources_;
};

} // namespace game
