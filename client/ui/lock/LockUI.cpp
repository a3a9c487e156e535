/*
 * Enters each new lock in CustomRaycaster's list, which holds a plain pointer, so the destructor
 * has to take it out through Dispose.
 */
#include "client/ui/lock/LockUI.h"

#include "client/net/GameClient.h"
#include "client/net/LostLine.h"
#include "client/ui/lock/CustomRaycaster.h"
#include "engine/ui/Presses.h"

namespace game {

std::shared_ptr<LockUI::LockState> LockUI::Lock(float duration, bool showWaiting) {
    const auto state = std::make_shared<LockState>(lockIdSeed++, duration, showWaiting);
    CustomRaycaster::addLockState(state.get());
    if (Presses::areRead()) {
        CustomRaycaster::pressedLock = state->LockId;
        CustomRaycaster::isUnanswered = true;
    }
    return state;
}

void LockUI::Clear() {
    CustomRaycaster::clearLockState();
}

void LockUI::LockState::Dispose() {
    const bool hasWaited = CustomRaycaster::removeLockState(this);
    // An older lock must not settle a later press.
    if (LockId != CustomRaycaster::pressedLock) return;
    if (hasWaited) Presses::hasWaited();
    const GameClient* const client = GameClient::Instance;
    const bool hasLoggedOut = client && client->isDisconnecting();
    // While the line is lost the mark stays for takeUnansweredPress, unless the client is
    // disconnecting.
    if (hasLoggedOut || !isLineLost()) CustomRaycaster::isUnanswered = false;
}

} // namespace game
