#include "battle/actions/ActionState.h"

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "sync/ISynchronizer.h"

namespace game {

bool ActionState::Update(float deltaTime) {
    const auto section = body_.world.pf().Enter(Name());
    if (!IsActive()) return false;
    updating_ = true;
    shouldUpdating_ = false; // so that a start meanwhile shows
    const bool goesOn = OnUpdate(deltaTime);
    if (!updating_) return true; // stopped meanwhile, and perhaps started anew
    shouldUpdating_ |= goesOn;
    if (shouldUpdating_) return true;
    DoStop();
    return false;
}

// The flags change before OnLeave is called: an action that it starts again stays started.
void ActionState::DoStop() {
    shouldUpdating_ = false;
    if (!updating_) return;
    updating_ = false;
    OnLeave();
}

void ActionState::sync(ISynchronizer& s) {
    s.sync("shouldUpdating", shouldUpdating_);
    s.sync("updating", updating_);
    if (IsActive()) doSync(s);
}

} // namespace game
