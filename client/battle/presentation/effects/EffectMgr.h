#pragma once

#include "client/app/helpers/Singleton.h"
#include "client/battle/presentation/effects/EffectSpawner.h"
#include "engine/objects/SceneObject.h"

namespace game {

// Plays effects that belong to a place instead of a body. It goes with its scene.
class EffectMgr : public Component {
public:
    using Holder = EffectSpawner::Holder;
    using Target = EffectSpawner::Target;

    // Starts an effect and gives its number, -1 when it does not play or shows nothing. The target may be
    // none. myEff: the player's own character began it.
    static int32_t SpawnEffect(const EffectId& effectId, Holder holder, Target target, uint64_t starterId,
                               bool myEff);
    // Starts an effect at a place of the simulation, on the hills that lie there.
    static int32_t SpawnEffect(const EffectId& effectId, const Vector3& rangePivotPos, Target target,
                               uint64_t starterId, bool myEff);
    // Starts an effect that follows the parent.
    static int32_t SpawnEffect(const EffectId& effectId, SceneObject* parent, Target target,
                               uint64_t starterId, bool myEff);

    static void DestroyEffect(int32_t id, bool rightNow);
    static void DestroyAllEffects();
    static SceneObject* getEffObj(int32_t id); // see EffectSpawner

    void onFrame() override { spawner_.update(); }

private:
    EffectSpawner spawner_{true, false};
    static Singleton<EffectMgr> instance_;
};

} // namespace game
