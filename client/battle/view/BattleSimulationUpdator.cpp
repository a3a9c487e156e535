/*
 * Steps a battle once a frame unless time is paused, and after game over ends it and destroys its
 * own object.
 */
#include "client/battle/view/BattleSimulationUpdator.h"

#include "battle/simulation/BattleSimulation.h"
#include "client/battle/view/BattleTime.h"
#include "core/log/Logger.h"

namespace game {

BattleSimulationUpdator* BattleSimulationUpdator::create(BattleSimulation* simul) {
    auto* const made = SceneObject::create("BatttleSimulationUpdator")->add<BattleSimulationUpdator>();
    made->simul_ = simul;
    return made;
}

void BattleSimulationUpdator::onFrame() {
    if (BattleTime::Paused() || !simul_) return;
    simul_->update(BattleTime::timeScale());
    if (!simul_->isGameOver) return;
    Logger::Info("simul.isGameOver");
    // Empties simul_ before end() runs, so any further onFrame() returns at its first line.
    std::exchange(simul_, nullptr)->end();
    object()->destroy();
}

} // namespace game
