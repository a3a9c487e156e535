/*
 * Takes a versus match from the player's arrival to its beginning. doStartArea waits for the hero
 * and reads the start tick from the simulation's pause. onFrame then closes the versus window
 * shortly before that tick, or offers the way out from time to time while the tick is unknown.
 */
#include "client/modes/competitions/VersusBattleSceneParam.h"

#include "battle/monsters/Monster.h"
#include "battle/simulation/BattleSimulation.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/view/BattleTime.h"
#include "client/battle/view/WorldProxy.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/stores/PartyManager.h"
#include "core/time/GameTime.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(VersusBattleSceneParam, BattleSceneParam)

void VersusBattleSceneParam::DestroyUI() {
    ObserverManager::DestroyUI(ui_);
}

void VersusBattleSceneParam::onEntityAdded(Entity& entity) {
    BattleSceneParam::onEntityAdded(entity);
    if (ObserverManager::Instance) ObserverManager::Instance->BringBack(entity);
}

bool VersusBattleSceneParam::GetHudTypeSub(const Monster& monster, HudTypeSub& hudTypeSub) const {
    const Monster* const hero = CurrentBattle::hero();
    const bool isFriend = monster.isPlayer() && PartyManager::isMember(monster.teamId());
    // Only a party member who is also an enemy of the hero is handled here; without a hero that
    // cannot be told, so the base class decides.
    if (!hero || !isFriend || !hero->isEnemy(&monster))
        return BattleSceneParam::GetHudTypeSub(monster, hudTypeSub);
    hudTypeSub = HudTypeSub::Other;
    return true;
}

void VersusBattleSceneParam::doStart() {
    HeroController* const hero = HeroController::current();
    if (hero) hero->ResetAutoAction();
}

Routine VersusBattleSceneParam::doStartArea(int32_t, NetMsg::AreaStartedNotify) {
    co_await until([this] { return worldProxy() && worldProxy()->getHero(); });
    // Runs before startTick is read, so an override still finds the beginning unknown.
    onHeroWaits();
    startTick = simul()->getPauseUntil();
    showReadyStart(startTick);
}

void VersusBattleSceneParam::onFrame() {
    // Once setPlaying(true) has closed the window, this check ends the work of later frames, so
    // the switch happens once.
    if (!simul() || !ui_ || !ui_->vsWindowOpened()) return;
    if (startTick < 0) return hopeForStart();
    // With readyDuration 3 and a start 10 seconds away, the switch comes after 7 seconds.
    if (GameTime::GetGameTick() >= startTick - GameTime::secToTicks(ui_->readyDuration))
        ui_->setPlaying(true);
}

// Offers the way back from time to time while the match does not begin: the others may never come, or the
// message was lost.
void VersusBattleSceneParam::hopeForStart() {
    constexpr float patience = 45; // seconds
    if ((waited_ += BattleTime::deltaTime()) < patience) return;
    // Counting starts again from 0, so the next offer comes after another full 45 seconds.
    waited_ = 0;
    ui_->offerToLeave();
}

} // namespace game
