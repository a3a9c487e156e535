/*
 * Moves the end of the wait three seconds ahead with each call that finds a fight, so an enemy
 * last seen at 10 gives peace from 13.
 */
#include "client/battle/control/PeaceWait.h"

#include "battle/monsters/Monster.h"
#include "client/battle/control/HeroController.h"
#include "client/net/session/CurrentBattle.h"
#include "engine/loop/FrameLoop.h"

namespace game {

bool PeaceWait::isOver() {
    // Without field data this check does not apply.
    if (CurrentBattle::getFieldData() && !CurrentBattle::isInField()) return false;
    Monster* const hero = CurrentBattle::hero();
    const Monster* const target = hero ? hero->mainTarget() : nullptr;
    const HeroController* const control = HeroController::current();
    const bool hunts = control && control->AutoAction == HeroController::AutoActionType::Battle;
    if (hunts || (target && hero->isEnemy(target))) peaceFrom_ = FrameLoop::time() + 3;
    return FrameLoop::time() >= peaceFrom_;
}

} // namespace game
