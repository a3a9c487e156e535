#pragma once

#include <cstdint>
#include <vector>

#include "client/battle/presentation/motion/EffectCtrl.h"
#include "client/battle/presentation/pools/PooledObject.h"
#include "core/assets/AssetPath.h"
#include "engine/scene/Particles.h"

namespace game {

// On each object that BattleResourcePool lends. It knows how the object was made, so that the next one who
// gets it finds it like new.
class BattleResource : public PooledObject {
public:
    ResourcePath Key; // of the container that it belongs to

    void SaveInitialState(); // once, when it is made
    void RestoreInitialState();
    // How many there are in all, lent and parked.
    static int32_t GetTotalResourceCount() { return resourceCount_; }

    ~BattleResource() override;
    COMPONENT

private:
    struct ParticleInitState {
        Ref<Particles> particle;
        Vector3 startSize;
        float startSpeed;
    };

    Quaternion initialLocalRotation_;
    Vector3 initialLocalScale_ = Vector3::one;
    std::vector<ParticleInitState> particleStates_;
    std::vector<Ref<EffectCtrl>> pictures_; // that move on it
    bool isCounted_ = false;
    inline static int32_t resourceCount_ = 0;
};

} // namespace game
