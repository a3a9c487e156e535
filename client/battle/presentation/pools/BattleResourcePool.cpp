/*
 * Lends copies of models and effects from one container per path and puts them back when their
 * users are done. A loan goes through take, which fills an empty container first, then through
 * placing and last through activate, so that effects start where they belong. poolResource goes
 * the other way and finds the container by the key that the copy carries. The static functions
 * reach the containers and materials through Instance and do nothing with them while it is null.
 * The end of a stage, low memory and long idle time let go of what is kept.
 */
#include "client/battle/presentation/pools/BattleResourcePool.h"

#include <algorithm>

#include "client/app/options/OptionManager.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/presentation/effects/EffectMgr.h"
#include "client/battle/presentation/effects/EffectTable.h"
#include "client/battle/presentation/pools/BattleResource.h"
#include "client/battle/presentation/pools/FactoryResourceCreator.h"
#include "client/battle/presentation/pools/PoolingEffect.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/ui/lists/GridHelper.h"
#include "core/log/Logger.h"
#include "data/characters/ChrData.h"
#include "data/characters/ChrTable.h"
#include "data/framework/Data.h"
#include "engine/animation/Tween.h"
#include "engine/loop/FrameLoop.h"

namespace game {

// --- Lending ---

BattleResourcePool::Container BattleResourcePool::findOrMake(const ResourcePath& key,
                                                             const Creator& creator) {
    // The index operator adds an empty entry for a new path, which the next line fills at once, so
    // no null container stays in the map. The creator counts only for a new container; one that
    // exists is returned unchanged.
    Container& found = resources_[key];
    if (!found) found = std::make_shared<BattleResourceContainer>(key, *parked_, creator);
    return found;
}

Pooled BattleResourcePool::take(const ResourcePath& key, int32_t reserveSize, bool useLOD) {
    if (!Instance || key.isEmpty()) return {};
    // Holding the shared pointer by value keeps the container alive through both calls below, even
    // if its entry leaves the map.
    const Container container = Instance->findOrMake(key);
    // Copies are made only when none is free, so reserveSize is the size of a refill. With 2, one
    // copy is lent and the other stays free for the next caller.
    if (container->Count() == 0) container->Reserve(reserveSize, useLOD);
    return Pooled(container->GetAvailableInstance(useLOD));
}

// Call it once the object is in its place: its effects begin there.
Pooled BattleResourcePool::activate(const Pooled& taken) {
    if (!taken) return {};
    taken->setActive(true);
    // This comes after setActive because startEffect starts a routine and plays particles on the
    // object, which should be active by then.
    if (auto* const effect = taken->get<PoolingEffect>()) effect->startEffect();
    return taken;
}

Pooled BattleResourcePool::getAvailableInstance(const ResourcePath& key, int32_t reserveSize) {
    const Pooled found = take(key, reserveSize, false);
    // The copy leaves its parked parent while still inactive. The overloads below keep the same
    // order: take, place, activate.
    if (found) found->setParent(nullptr, false);
    return activate(found);
}

static void place(const Pooled& lent, SceneObject* parent, const Vector3& localPosition,
                  const Quaternion& localRotation) {
    // Accepts an empty loan, so callers can pass on what take gave them without a check of their
    // own.
    if (!lent) return;
    lent->setParent(parent, false);
    lent->setLocalPosition(localPosition);
    lent->setLocalRotation(localRotation);
}

Pooled BattleResourcePool::getAvailableInstance(const ResourcePath& key, SceneObject* parent,
                                                const Vector3& localPosition,
                                                const Quaternion& localRotation) {
    const Pooled found = take(key, 1, false);
    place(found, parent, localPosition, localRotation);
    return activate(found);
}

Pooled BattleResourcePool::getAvailableInstance(const ResourcePath& key, const Vector3& pos) {
    const Pooled found = take(key, 2, false);
    if (found) {
        found->setParent(nullptr, false);
        found->setPosition(pos);
    }
    return activate(found);
}

Pooled BattleResourcePool::getAvailableInstance(const EffectData& effData, const Vector3& pos) {
    const Pooled found = take(effData.eff, 1, true);
    // Without a parent, local position and rotation are those of the world, so pos can go in as it
    // is.
    place(found, nullptr, pos, Quaternion::Euler(effData.rot.x, effData.rot.y, effData.rot.z));
    // The scale comes from the effect's row and replaces the one the copy was made with.
    if (found) found->setLocalScale(effData.scale);
    return activate(found);
}

Task<Pooled> BattleResourcePool::getAvailableInstanceAsync(TaskToken taskToken, ResourcePath key,
                                                           int32_t reserveSize) {
    // Waits only if no copy is free. Asking for the count already creates the container, which the
    // reserving below then fills.
    const bool isMissing = Instance && !key.isEmpty() && Instance->findOrMake(key)->Count() == 0;
    if (isMissing) co_await reserveAsync(key, reserveSize, false);
    // Cancelling loses no work: the copies made meanwhile stay free in the container for the next
    // caller. If others took them all during the wait, the call below makes new ones at once.
    if (taskToken.IsCancellationRequested()) co_return Pooled();
    co_return getAvailableInstance(key, reserveSize);
}

Task<Pooled> BattleResourcePool::getAvailableInstanceAsync(TaskToken taskToken, ResourcePath key,
                                                           Vector3 localPosition, Quaternion localRotation,
                                                           Ref<SceneObject> parent) {
    // A size of 1 asks for nothing more when a copy is already free.
    co_await reserveAsync(key, 1, false);
    if (taskToken.IsCancellationRequested()) co_return Pooled();
    co_return getAvailableInstance(key, parent, localPosition, localRotation);
}

Pooled BattleResourcePool::allocTargetCircle(const std::string& type) {
    static const std::unordered_map<std::string, ResourcePath> targetCircleResources{
        {"me", ResourcePath("Effect/TargetCircle/TargetCircleMe.prefab")},
        {"npc", ResourcePath("Effect/TargetCircle/TargetCircleNpc.prefab")},
        {"player", ResourcePath("Effect/TargetCircle/TargetCirclePlayer.prefab")},
        {"enemy", ResourcePath("Effect/TargetCircle/TargetCircleEnemy.prefab")},
        {"target", ResourcePath("Effect/TargetCircle/TargetCircleMainTarget.prefab")},
        {"resource", ResourcePath("Effect/TargetCircle/TargetCircleResource.prefab")}};
    const auto found = targetCircleResources.find(type);
    // An unknown type gives an empty loan and no error.
    return found == targetCircleResources.end() ? Pooled() : getAvailableInstance(found->second, 1);
}

// --- Coming back ---

void BattleResourcePool::poolResource(Pooled& lent) {
    // The object is read before the handle is emptied, since an empty handle gives none. A handle
    // whose loan is over reads as null, and the overload below ignores it.
    SceneObject* const back = lent;
    lent = {};
    poolResource(back);
}

void BattleResourcePool::poolResource(SceneObject* res) {
    if (!res || !res->alive()) return;
    // The mark may sit on res itself or on something below it. Three cases follow: res is the
    // copy, res only wraps a copy, or there is no copy in it at all.
    const auto* const resource = res->getInTree<BattleResource>(true);
    SceneObject* const own = resource ? resource->object() : nullptr;
    // Stops a second return of the same copy, which would put it among the free ones twice and
    // lend it to two users. A wrapper around it is left alone, too.
    if (own && !resource->isLent()) return;
    if (own != res) {
        // The copy must leave the wrapper first, or it would be destroyed together with it.
        if (own) own->setParent(nullptr);
        res->destroy();
    }
    if (!own) return;
    // Other copies attached to this one go back to their own containers. One that sits deeper may
    // be met twice, by the inner call and by this loop; the second time it is no longer lent and
    // is skipped.
    for (BattleResource* const each : own->allInTree<BattleResource>(true)) {
        if (each != resource) poolResource(each->object()); // the next one must not get it, too
    }
    // Tweens still running would go on moving the copy while it is parked or with its next user.
    Tween::stopAll(own);
    if (!Instance) return own->destroy();
    // The container may have been dropped while the copy was out, for example at the end of a
    // stage. Then a new one is made, with the default of being cleared at the next stage end.
    Instance->findOrMake(resource->Key)->PoolResource(*own);
}

// --- Making ahead ---

void BattleResourcePool::reserve(const ResourcePath& key, int32_t size, bool useLOD) {
    if (Instance && !key.isEmpty()) Instance->findOrMake(key)->Reserve(size, useLOD);
}
Routine BattleResourcePool::reserveAsync(ResourcePath key, int32_t size, bool useLOD) {
    if (!Instance || key.isEmpty()) co_return;
    // The routine gets its own share of the container, which therefore outlives a removal from the
    // map during the load.
    co_await BattleResourceContainer::ReserveAsync(Instance->findOrMake(key), size, useLOD);
}

void BattleResourcePool::SetClearOnBattleStageRelease(const ResourcePath& key, bool val,
                                                      Creator battleResourceCreator) {
    if (key.isEmpty()) return;
    // The creator goes first, so that a container made here has it from the start. The next line
    // then finds the same container.
    OfferCreator(key, std::move(battleResourceCreator));
    findOrMake(key)->NeedClearOnBattleStageRelease = val;
}
void BattleResourcePool::OfferCreator(const ResourcePath& key, Creator battleResourceCreator) {
    if (!key.isEmpty()) findOrMake(key, battleResourceCreator)->OfferCreator(battleResourceCreator);
}

PooledCount BattleResourcePool::GetPooledCount() {
    PooledCount count;
    if (!Instance) return count;
    count.containers = static_cast<int32_t>(Instance->resources_.size());
    // Only free copies are counted; those lent out are in no container.
    for (const auto& [path, container] : Instance->resources_) count.totalObj += container->Count();
    count.materials = Instance->materials.count();
    return count;
}

void BattleResourcePool::SetEffectLOD(int32_t lod) {
    // The level is kept even without the module, so later copies follow it. A value of 4 becomes
    // 3, and -1 becomes 0.
    EffectLOD = std::clamp(lod, 0, 3);
    if (!Instance) return;
    for (const auto& [path, container] : Instance->resources_) container->SetEffectLOD();
    const WorldProxy* const world = WorldProxy::instance();
    if (!world) return;
    // Lent effects are in no container, so those of the characters are reached through their
    // spawners.
    for (const auto& [uid, view] : world->combatants()) {
        if (view && view->character()) view->character()->effectSpawner.SetEffectLOD();
    }
}

// --- The module ---

void BattleResourcePool::onCreate() {
    parked_ = new SceneObject("parked", object(), false);
    GridHelper::poolResource = [](SceneObject& res) {
        res.setActive(false); // it leaves its place to others at once
        poolResource(&res);
    };
    // Quality 1 gives level 2. The sum may pass the highest level, as SetEffectLOD limits it.
    listen(OptionManager::options.grapicQuality.changed, [](int32_t quality) { SetEffectLOD(quality + 1); });
}

Routine BattleResourcePool::DoInit(TaskToken taskToken) {
    EffectTable::load();
    // The characters are made in a routine of their own, so DoInit itself does not wait for them.
    AddAsyncInitialize(startForLife(reserveHeroes(std::move(taskToken))));
    co_return;
}

// Makes characters ahead, so that players need not wait for them when a battle begins.
Routine BattleResourcePool::reserveHeroes(TaskToken taskToken) {
    // The token is part of the condition, as the wait would otherwise go on after a cancellation
    // if the data never came.
    co_await until([taskToken] { return Data::inited || taskToken.IsCancellationRequested(); });
    taskToken.ThrowIfCancellationRequested();
    // The loop waits between heroes, so it runs over its own copy of the list.
    const std::vector<RaceType> heroes = Data::ChrTable()->heroDatas;
    for (const RaceType& race : heroes) {
        const ChrData& hero = *Data::GetChrData(race);
        const ResourcePath path = FactoryResourceCreator::pathOf(hero);
        // This must come before the reserving, which would otherwise fill the container without
        // the factory. The false keeps the bodies when a stage ends.
        SetClearOnBattleStageRelease(path, false, std::make_shared<FactoryResourceCreator>(hero));
        co_await reserveAsync(path, 1, false);
    }
}

void BattleResourcePool::OnBattleStageRelease(SceneType, const FieldData*) {
    // Dropping a container drops its free copies. Paths marked to stay, such as those of the
    // heroes, keep theirs.
    std::erase_if(resources_, [](const auto& each) { return each.second->NeedClearOnBattleStageRelease; });
    materials.clear(false);
    EffectMgr::DestroyAllEffects();
    Log("OnBattleStageRelease");
}

void BattleResourcePool::OnLowMemory() {
    Logger::Warning(
        format("BattleResourcePool.OnLowMemory() {0} {1}", resources_.size(), materials.pathCount()));
    // Counts are logged before the clearing, while there is still something to count. Here the
    // containers marked to stay go as well.
    for (const auto& [path, container] : resources_) {
        Logger::Warning(format("{0} {1}", path.path(), container->Count()));
    }
    resources_.clear();
    materials.clear(true);
}

void BattleResourcePool::ClearResourcesByMaxDuration(int32_t maxDuration) {
    for (const auto& [path, container] : resources_) {
        // With a limit of 300, a container last asked at 90 goes at time 391 but not at 390. One
        // never asked counts from time 0. After clearing, its time is later than ever, so the
        // difference is negative and it is not cleared again until somebody asks.
        if (FrameLoop::time() - container->LastGetTime() <= maxDuration) continue;
        Logger::Log(path.path() + " Cleared");
        // Only the contents go. The entry remains, and with it the flag for the stage end.
        container->Clear();
    }
}

Routine BattleResourcePool::RoutineClearResources(int32_t cycleTime, int32_t maxDuration) {
    // Clears once right away and then after each pause. The loop has no end of its own, so whoever
    // starts the routine has to stop it.
    for (;;) {
        ClearResourcesByMaxDuration(maxDuration);
        materials.ClearMaterialsByMaxDuration(maxDuration);
        materials.ClearMaterialsBySrcByMaxDuration(maxDuration);
        if (SoundPlayer::Instance) {
            SoundPlayer::Instance->ClearAudioClipsByMaxDuration(static_cast<float>(maxDuration));
        }
        co_await seconds(cycleTime);
    }
}

} // namespace game
