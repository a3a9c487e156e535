#include "client/ui/lock/LockUI.h"

#include "client/ui/lock/CustomRaycaster.h"
#include "engine/ui/Presses.h"

namespace game {

std::shared_ptr<LockUI::LockState> LockUI::Lock(float duration, bool showWaiting) {
    const auto state = std::make_shared<LockState>(lockIdSeed++, duration, showWaiting);
    CustomRaycaster::addLockState(state.get());
    if (Presses::areRead()) CustomRaycaster::pressedLock = state->LockId;
    return state;
}

void LockUI::Clear() {
    CustomRaycaster::clearLockState();
}

void LockUI::LockState::Dispose() {
    if (CustomRaycaster::removeLockState(this) && LockId == CustomRaycaster::pressedLock)
        Presses::hasWaited();
}

} // namespace game
