#pragma once

#include "data/locks/ContentLockType.h"
#include "data/quests/ContentType.h"
#include "engine/device/Kit.h"

namespace game {

// What of the game is open to the player. Everything is until somebody knows better.
class ContentLocks : public Kit<ContentLocks> {
public:
    // Whether the player has unlocked it and has a ticket left where it takes one.
    virtual bool isOpen(ContentType) { return true; }
    virtual void ShowLockedMsg(ContentType) {} // a toast with the reason
    // Whether the operators or the present field close it.
    virtual bool isLock(ContentLockType, bool /*showToast*/) { return false; }
};

} // namespace game
