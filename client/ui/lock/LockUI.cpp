#include "client/ui/lock/LockUI.h"

#include "client/ui/lock/CustomRaycaster.h"

namespace game {

std::shared_ptr<LockUI::LockState> LockUI::Lock(float duration, bool showWaiting) {
    const auto state = std::make_shared<LockState>(lockIdSeed++, duration, showWaiting);
    CustomRaycaster::addLockState(state.get());
    return state;
}

void LockUI::Clear() {
    CustomRaycaster::clearLockState();
}

void LockUI::LockState::Dispose() {
    CustomRaycaster::removeLockState(this);
}

} // namespace game
