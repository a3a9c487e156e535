#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "data/locks/ContentLockType.h"
#include "data/quests/ContentType.h"
#include "engine/device/Kit.h"

namespace game {

enum class UnlockParamType : int32_t;

// What of the game is open to the player. Everything is until somebody knows better.
class ContentLocks : public Kit<ContentLocks> {
public:
    // The condition that keeps the player from a content, None where only its tickets are used up. Absent
    // when it is open.
    virtual Maybe<UnlockParamType> lockedBy(ContentType) { return {}; }
    // Whether the operators or the present field close it.
    virtual bool isLock(ContentLockType, bool /*showToast*/) { return false; }

    // Tells the player the reason in a toast; nothing for None.
    static void ShowLockedMsg(ContentType contentType, UnlockParamType lockedType);
};

} // namespace game
