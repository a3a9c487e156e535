/*
 * Turns each way of starting an effect into a holder and a call of the one spawner that the shared
 * instance owns. The overloads for a place and for a parent wrap theirs in a PosHolder and end in
 * the first overload, which does the checks.
 */
#include "client/battle/presentation/effects/EffectMgr.h"

#include "client/battle/presentation/effects/PosHolder.h"
#include "client/battle/presentation/effects/StayOnGround.h"

namespace game {

Singleton<EffectMgr> EffectMgr::instance_(SingletonFindOption::DontFind, SingletonCreateOption::CreateSimple);

int32_t EffectMgr::SpawnEffect(const EffectId& effectId, Holder holder, Target target, uint64_t starterId,
                               bool myEff) {
    const EffectData* const data = EffectTable::findEffectData(effectId);
    // Data without an object are refused here, so their sounds and shakes do not come either. The
    // instance is asked for only after these checks.
    if (!data || data->eff.isEmpty() || EffectSpawner::effectSkip(starterId, myEff, data)) return -1;
    return instance_.GetInstance()->spawner_.Play(std::move(holder), std::move(target), starterId, data);
}

int32_t EffectMgr::SpawnEffect(const EffectId& effectId, const Vector3& rangePivotPos, Target target,
                               uint64_t starterId, bool myEff) {
    // The height over the flat ground is kept over the hills: with groundHeight 0, a y of 1.5
    // gives 1.5, and a y of -1 gives 0.
    const float above = std::max(rangePivotPos.y - StayOnGround::groundHeight, 0.0f);
    auto place = std::make_shared<PosHolder>(starterId, StayOnGround::on(rangePivotPos, above));
    return SpawnEffect(effectId, std::move(place), std::move(target), starterId, myEff);
}

int32_t EffectMgr::SpawnEffect(const EffectId& effectId, SceneObject* parent, Target target,
                               uint64_t starterId, bool myEff) {
    return SpawnEffect(effectId, std::make_shared<PosHolder>(starterId, Vector3(), parent), std::move(target),
                       starterId, myEff);
}

void EffectMgr::DestroyEffect(int32_t id, bool rightNow) {
    using enum EffectSpawner::Stop;
    // Without an instance there is nothing to end, and none is created for it.
    if (instance_.HasInstance()) instance_.GetInstance()->spawner_.destroy(id, rightNow ? Immeidiate : Stop);
}
void EffectMgr::DestroyAllEffects() {
    if (instance_.HasInstance()) {
        instance_.GetInstance()->spawner_.destroyAll(EffectSpawner::Stop::Immeidiate);
    }
}

SceneObject* EffectMgr::getEffObj(int32_t id) {
    return instance_.HasInstance() ? instance_.GetInstance()->spawner_.getEffObj(id) : nullptr;
}

} // namespace game
