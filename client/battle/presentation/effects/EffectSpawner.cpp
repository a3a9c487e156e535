#include "client/battle/presentation/effects/EffectSpawner.h"

#include "client/app/options/OptionManager.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/battle/view/BattleTime.h"
#include "client/net/session/Session.h"
#include "client/net/stores/PartyManager.h"
#include "client/ui/helpers/EngineHelper.h"

namespace game {

bool EffectCounter::IsAvailable(bool isMy, const EffectData* effectData) {
    if (effectData && effectData->ignoreEffectCounter) return true;
    if (effectData && effectData->lowPriority && curEffectCount >= maxLowPriorityCount) return false;
    return isMy || curEffectCount < maxTotalCount;
}

bool EffectSpawner::effectSkip(uint64_t starterId, bool isMy, const EffectData* effectData) {
    if (!EffectCounter::IsAvailable(isMy, effectData) || (LowMemory && !isMy)) return true;
    if (isMy || starterId == IEffectStarter::nobody || starterId == Session::teamId()) return false;
    const OptionManager* const manager = OptionManager::Instance;
    const int32_t whose = manager ? manager->options.myEffectOnly.get() : 2;
    return whose == 0 || (whose == 1 && !PartyManager::isMember(starterId));
}

int32_t EffectSpawner::Play(IEffectHolder& holder, IEffectTarget* target, uint64_t starterId,
                            const EffectId& effId) {
    if (target && target->isHidden()) return -1;
    const EffectData* const data = EffectTable::findEffectData(effId);
    if (!data || effectSkip(starterId, mine_, data)) return -1;
    ++EffectCounter::curEffectCount;
    Element& element = elements_.emplace_back();
    element.id = idSeed_++;
    element.effectData = data;
    element.spawnDelay = data->delay;
    element.holder = &holder;
    if (element.spawnDelay <= 0) spawn(element);
    return element.id;
}

std::vector<int32_t> EffectSpawner::PlayAll(IEffectHolder& holder, IEffectTarget* target, uint64_t starterId,
                                            const EffectPath& effPath) {
    std::vector<int32_t> ids;
    for (int32_t key = 0;; ++key) {
        const EffectId effId(effPath, Text(std::to_string(key)));
        if (!EffectTable::findEffectData(effId)) return ids;
        const int32_t id = Play(holder, target, starterId, effId);
        if (id >= 0) ids.push_back(id);
    }
}

void EffectSpawner::spawn(Element& element) {
    const EffectData& data = *element.effectData;
    element.spawned = true;
    element.lifeTime = data.lifetime;
    IEffectHolder::SpawnArgs args;
    IEffectHolder* const holder = element.holder;
    if (!holder || !holder->getSpawnArgs(data.attachto, args)) return;
    element.effObj = BattleResourcePool::getAvailableInstance(data.eff, args.parent);
    SceneObject* const object = element.effObj;
    if (!object) return;
    object->setLocalPosition(data.pos + args.localAddPos);
    object->setLocalRotation(Quaternion::Euler(data.rot.x, data.rot.y, data.rot.z));
    object->setLocalScale(data.scale);
    EngineHelper::setLayer(holder->layer(), object);
    if (data.leaveToWorld) object->setParent(nullptr);
    element.particles = object->getInTree<Particles>();
    holder->onSpawned(*object);
}

bool EffectSpawner::step(Element& element, float deltaTime) {
    if (!element.spawned) {
        if ((element.spawnDelay -= deltaTime) <= 0) spawn(element);
        return true;
    }
    if (!element.effObj) return false;
    if (element.lifeTime > 0) return (element.lifeTime -= deltaTime) > 0;
    return element.particles && element.particles->alive();
}

void EffectSpawner::release(Element& element) {
    --EffectCounter::curEffectCount;
    BattleResourcePool::poolResource(element.effObj);
}

void EffectSpawner::update() {
    std::erase_if(elements_, [](Element& element) {
        const IEffectHolder* const holder = element.holder;
        const bool isOver = !step(element, BattleTime::deltaTime() * (holder ? holder->GetTimeRate() : 1));
        if (isOver) release(element);
        return isOver;
    });
}

void EffectSpawner::destroy(int32_t id, Stop stop) {
    for (Element& element : elements_) {
        if (element.id != id) continue;
        element.spawned = true; // one that waits does not come any more
        element.lifeTime = 0;
        if (element.particles && stop == Stop::Stop) {
            element.particles->stop();
        } else {
            BattleResourcePool::poolResource(element.effObj);
        }
        return;
    }
}

void EffectSpawner::destroyAll(Stop stop) {
    if (stop == Stop::Stop) {
        for (const Element& element : std::vector(elements_)) destroy(element.id, stop);
        return;
    }
    for (Element& element : std::exchange(elements_, {})) release(element);
}

SceneObject* EffectSpawner::getEffObj(int32_t id) const {
    const auto found = std::ranges::find(elements_, id, &Element::id);
    return found == elements_.end() ? nullptr : found->effObj.get();
}

void EffectSpawner::setLayer(int32_t layer) const {
    for (const Element& element : elements_) {
        if (element.effObj) EngineHelper::setLayer(layer, element.effObj);
    }
}

} // namespace game
