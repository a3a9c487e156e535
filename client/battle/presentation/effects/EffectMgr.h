#pragma once

#include <functional>

#include "client/battle/presentation/effects/EffectSpawner.h"
#include "engine/objects/SceneObject.h"

namespace game {

// Plays effects that belong to a place instead of a body.
class EffectMgr : public Component {
public:
    // Its number, -1 when it does not play. The target may be none. myEff: the player's own character began
    // it.
    using Spawned = std::function<void(SceneObject& effect)>;
    static int32_t SpawnEffect(const EffectId& effId, const Vector3& pos, IEffectTarget* target,
                               uint64_t starterId, bool myEff, Spawned onSpawned = nullptr);
    // The same on somebody who lives as long as it plays.
    static int32_t SpawnEffect(const EffectId& effId, IEffectHolder& holder, bool myEff);
    static void DestroyEffect(int32_t id, bool rightNow);
    static SceneObject* getEffObj(int32_t id); // none for one that is to come or has ended

    void onFrame() override { spawner_.update(); }

private:
    static EffectMgr& instance(); // goes with its scene

    EffectSpawner spawner_{true, false};
    inline static Ref<EffectMgr> instance_;
};

} // namespace game
