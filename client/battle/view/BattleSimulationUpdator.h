#pragma once

#include "engine/objects/SceneObject.h"

namespace game {

class BattleSimulation;

// Lets a battle go on once a frame. Its object goes when the battle is over.
class BattleSimulationUpdator : public Component {
public:
    static BattleSimulationUpdator* create(BattleSimulation* simul); // none: it never ends
    void onFrame() override;

private:
    BattleSimulation* simul_ = nullptr;
};

} // namespace game
