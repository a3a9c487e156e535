#pragma once

#include <cstdint>

#include "data/locks/ContentLockType.h"
#include "data/quests/ContentType.h"
#include "engine/device/Kit.h"

namespace game {

enum class UnlockParamType : int32_t;

// What the operators or the present field close. Nothing until somebody knows better. What the character has
// not reached yet is in ContentsUnlockStore.
class ContentLocks : public Kit<ContentLocks> {
public:
    virtual bool isLock(ContentLockType, bool /*showToast*/) { return false; }

    // Tells the player in a toast why the character may not use a content yet; nothing for None.
    static void ShowLockedMsg(ContentType contentType, UnlockParamType lockedType);
};

} // namespace game
