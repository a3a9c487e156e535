#include "client/ui/lock/LockUI.h"

#include "client/ui/lock/CustomRaycaster.h"
#include "engine/ui/Presses.h"

namespace game {

static int32_t askedFor = 0; // the last lock that comes of a press. Others come of the game, at any time

std::shared_ptr<LockUI::LockState> LockUI::Lock(float duration, bool showWaiting) {
    const auto state = std::make_shared<LockState>(lockIdSeed++, duration, showWaiting);
    CustomRaycaster::addLockState(state.get());
    if (Presses::areRead()) askedFor = state->LockId;
    return state;
}

void LockUI::Clear() {
    CustomRaycaster::clearLockState();
}

void LockUI::LockState::Dispose() {
    if (CustomRaycaster::removeLockState(this) && LockId == askedFor) Presses::hasWaited();
}

} // namespace game
