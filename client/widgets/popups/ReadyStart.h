#pragma once

#include <cstdint>

#include "client/app/sound/SfxHandle.h"
#include "client/widgets/popups/PopUpBase.h"

namespace game {

class BattleSimulation;

// Tells players to be ready in the last seconds before a fight, and when it starts. Once for each battle.
class ReadyStart : public PopUpBase {
public:
    Ref<SceneObject> ready, start;              // what they see
    float readyDuration = 2, startDuration = 1; // seconds before and after the tick

    // The first call in a battle counts. Game ticks.
    void Show(const BattleSimulation& simulation, int64_t startTick);
    void ReadyStartReset(); // the next battle may show it

    void onFrame() override;
    COMPONENT

private:
    const BattleSimulation* simul_ = nullptr;
    int64_t startTick_ = 0;
    Ref<SfxHandle> sfxHandle_;
    bool isFirst_ = true;
};

} // namespace game
