/*
 * Keeps the list of effects that run for one holder and takes them through waiting, showing and
 * ending. Play checks whether an effect may come, puts an element into the list and steps it once
 * with no time passed; from then on update steps the whole list. A step spawns the object, queues
 * the next repeat under the same number, or ends what has run out. Each element in the list counts
 * once in EffectCounter, so whatever takes one out has to lower that count again.
 */
#include "client/battle/presentation/effects/EffectSpawner.h"

#include <algorithm>

#include "client/app/options/OptionManager.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/battle/view/BattleTime.h"
#include "client/net/session/Session.h"
#include "client/net/stores/PartyManager.h"
#include "client/ui/helpers/EngineHelper.h"

namespace game {

bool EffectSpawner::effectSkip(uint64_t starterId, bool isMy, const EffectData* effectData) {
    // This comes before the question of who began the effect, so even one from the player's own
    // team is refused when there is no room.
    if (!EffectCounter::IsAvailable(isMy, effectData) || (AssetLoader::isMemoryLow && !isMy)) return true;
    if (isMy || starterId == IEffectStarter::nobody || starterId == Session::teamId()) return false;
    // With 0 the effects of other teams are left out, with 1 those of party members still come,
    // and with other values all of them do.
    const int32_t whose = OptionManager::options.myEffectOnly.get();
    return whose == 0 || (whose == 1 && !PartyManager::isMember(starterId));
}

// --- Playing ---

int32_t EffectSpawner::Play(Holder holder, Target target, uint64_t starterId, const EffectId& effId,
                            bool isFlagHolder) {
    if (!target || target->isHidden()) return -1;
    return Play(std::move(holder), std::move(target), starterId, EffectTable::findEffectData(effId),
                isFlagHolder);
}

int32_t EffectSpawner::Play(Holder holder, Target target, uint64_t starterId, const EffectData* effectData,
                            bool isFlagHolder) {
    if (!effectData || disableEffect || (target && target->isHidden())) return -1;
    if (!isFlagHolder && effectSkip(starterId, mine_, effectData)) return -1;
    const int32_t id = idSeed_++;
    // The element refers to the data and does not copy them, so data passed in must outlive the
    // effect.
    add({.id = id,
         .effectData = *effectData,
         .holder = std::move(holder),
         .target = std::move(target),
         .myChr = mine_,
         .spawnDelay = effectData->delay});
    // Spawning can append a repeat and move the vector's storage, so this pointer of its own keeps
    // the element valid during the step.
    const std::shared_ptr<Element> added = elements_.back();
    UpdateElement(*added, 0); // one without a delay is there at once
    // One that is over already still gets its number; the next update takes it out and lowers the
    // count.
    return id;
}

std::vector<int32_t> EffectSpawner::PlayAll(Holder holder, Target target, uint64_t starterId,
                                            const EffectPath& effPath) {
    // Asks once for the whole path. PlayEach then judges each effect again by its own data, so
    // fewer numbers than effects may come back.
    if (effectSkip(starterId, mine_, nullptr)) return {};
    return PlayEach(std::move(holder), std::move(target), starterId, effPath);
}

std::vector<int32_t> EffectSpawner::PlayEach(Holder holder, Target target, uint64_t starterId,
                                             const EffectPath& effPath) {
    std::vector<int32_t> ids;
    const auto* const all = EffectTable::findAllEffectData(effPath);
    if (!all) return ids;
    for (const EffectData* const each : *all) {
        // Holder and target are copied, not moved, because the next effect of the path needs them
        // too.
        const int32_t id = Play(holder, target, starterId, each);
        if (id >= 0) ids.push_back(id);
    }
    return ids;
}

void EffectSpawner::add(const Element& element) {
    elements_.push_back(std::make_shared<Element>(element));
    EffectCounter::IncreaseEffectCount(element.effectData);
}

void EffectSpawner::update() {
    const float deltaTime = BattleTime::deltaTime();
    // Goes by index because a step may append to the list or empty it, which would break
    // iterators. After a removal the index stays, since the next element has moved into that
    // place.
    for (std::size_t i = 0; i < elements_.size();) {
        const std::shared_ptr<Element> element = elements_[i];
        if (UpdateElement(*element, deltaTime)) {
            ++i;
        } else if (std::erase(elements_, element) > 0) {
            // If nothing was erased, the step itself had the element taken out, as destroyAll
            // does, and the count is lowered already.
            EffectCounter::DecreaseEffectCount(element->effectData);
        }
    }
}

bool EffectSpawner::UpdateElement(Element& element, float deltaTime) {
    const EffectData& data = element.effectData;
    // All times follow the holder's pace: at a rate of 0.5, a frame of 0.1 seconds takes 0.05 from
    // the delay or the life.
    const float passed = element.timeRate() * deltaTime;
    if (!element.spawned && !element.destroying) {
        // A delay of 0 falls through even when no time has passed, which lets Play show the effect
        // at once.
        if ((element.spawnDelay -= passed) > 0) return true;
        element.spawned = true;
        spawn(element);
        // Each repeat queues the next one when it spawns. With a count of 3, elements 0, 1 and 2
        // come; with 0 or 1 just the first. Ending one that still waits therefore also ends those
        // after it.
        if (element.count + 1 < data.count) {
            add({.id = element.id,
                 .count = element.count + 1,
                 .effectData = data,
                 .holder = element.holder,
                 .target = element.target,
                 .myChr = mine_,
                 .spawnDelay = data.interval});
        }
    } else if (element.lifeTime > 0) {
        // Only a life above 0 is counted down. Without one, the effect may stay until its watcher
        // sees the end or somebody stops it.
        if ((element.lifeTime -= passed) <= 0) end(element, Stop::Immeidiate);
    } else if (element.autoDestroy && !element.autoDestroy->isAlive()) {
        end(element, Stop::Immeidiate);
    }
    // With neither an object nor a renderer effect there is nothing left to show, so an element
    // whose object did not come is dropped too.
    return !element.destroying && (element.effObj || !data.rendererEffect.empty());
}

// --- Ending ---

void EffectSpawner::destroy(int32_t id, Stop stop) {
    for (const std::shared_ptr<Element>& element : elements_) {
        // The first match is the oldest with this number. The copied pointer keeps it alive should
        // the list change while it ends.
        if (element->id == id) return end(*std::shared_ptr(element), stop);
    }
}

void EffectSpawner::destroyAll(Stop stop) {
    // The list is emptied first, so calls that come back here during the ending find nothing to
    // end twice. update no longer sees these elements, so their count is lowered here.
    for (const std::shared_ptr<Element>& element : std::exchange(elements_, {})) {
        end(*element, stop);
        EffectCounter::DecreaseEffectCount(element->effectData);
    }
}

// Lets the effect come to its end by itself, for at most `delay` seconds.
void EffectSpawner::endLater(Element& element, float delay) {
    // The earlier watcher has to let go before a new one takes over the same object.
    if (element.autoDestroy) element.autoDestroy->forget();
    element.autoDestroy = EffectAutoDestroy::Init(element.effObj, EffectAutoDestroy::Then::Pool);
    element.autoDestroy->doDestroyResource(delay);
}

void EffectSpawner::end(Element& element, Stop stop) {
    const EffectData& data = element.effectData;
    // A second gentle stop changes nothing, but an immediate one still cuts short an ending that
    // has begun.
    const bool wasEnding = std::exchange(element.destroying, true);
    if (wasEnding && stop == Stop::Stop) return;
    const bool atOnce = stop == Stop::Immeidiate;
    if (!atOnce && element.effObj) {
        // Only an effect without a running life gets this time: with a postDestroyTime of 0.5 it
        // stays half a second more, then goes to the pool.
        if (data.postDestroyTime > 0 && element.lifeTime <= 0) {
            endLater(element, data.postDestroyTime);
            return element.effObj->setParent(nullptr); // it stays where it is
        }
        if (!data.shouldBeDestroyed) return endLater(element, MAX_POSTDESTROYTIME);
    }
    if (element.autoDestroy) {
        // The watcher now sees to the object, so the element drops its own hold instead of pooling
        // it as well.
        element.autoDestroy->doDestroyResource(atOnce ? 0 : data.postDestroyTime);
        element.effObj = {};
    } else {
        BattleResourcePool::poolResource(element.effObj);
    }
    if (element.holder && !data.rendererEffect.empty())
        element.holder->stopRendererEffect(data.rendererEffect);
}

// --- Those that are there ---

SceneObject* EffectSpawner::getEffObj(int32_t id) const {
    // The oldest match answers, even with null while it waits; later repeats of the same number
    // are not asked.
    for (const auto& element : elements_) {
        if (element->id == id && element->effectData.shouldBeDestroyed) return element->effObj;
    }
    return nullptr;
}

void EffectSpawner::setLayer(int32_t layer) const {
    // The layer is not remembered, so effects that spawn later do not get it from here.
    for (const auto& element : elements_) EngineHelper::setLayer(layer, element->effObj);
}
void EffectSpawner::SetEffectLOD() const {
    for (const auto& element : elements_) {
        BattleResourceContainer::SetEffectLOD(element->effObj);
        if (!element->effObj) continue;
        for (Particles* const each : element->particles) {
            if (each && each->loop) each->play(false); // what lasts goes on in its new way
        }
    }
}
void EffectSpawner::setTimeScale(float timeScale) const {
    for (const auto& element : elements_) {
        if (!element->effectData.applyTimeScale || !element->effObj) continue;
        for (Particles* const each : element->particles) {
            // The speed is replaced, not multiplied: 0.5 and then 1 gives full speed again.
            if (each) each->speed = timeScale;
        }
    }
}

} // namespace game
