#include "client/modes/competitions/VersusBattleSceneParam.h"

#include "battle/simulation/BattleSimulation.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/view/WorldProxy.h"
#include "core/time/GameTime.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(VersusBattleSceneParam, BattleSceneParam)

void VersusBattleSceneParam::DestroyUI() {
    ObserverManager::DestroyUI(ui_);
}

void VersusBattleSceneParam::doStart() {
    HeroController* const hero = IBattleUI::instance ? IBattleUI::instance->heroController() : nullptr;
    if (hero) hero->ResetAutoAction();
}

Routine VersusBattleSceneParam::doStartArea(int32_t, NetMsg::AreaStartedNotify) {
    co_await until([this] { return worldProxy() && worldProxy()->hero(); });
    onHeroWaits();
    startTick = simul()->getPauseUntil();
    showReadyStart(startTick);
}

void VersusBattleSceneParam::onFrame() {
    if (!simul() || !ui_ || !ui_->vsWindowOpened() || startTick < 0) return;
    if (GameTime::GetGameTick() >= startTick - GameTime::secToTicks(ui_->readyDuration))
        ui_->setPlaying(true);
}

} // namespace game
