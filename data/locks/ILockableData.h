#pragma once

#include <atomic>

#include "core/generic/Enum.h"

namespace game {

GAME_ENUM(LockedValue, None, Lock, Unlock)

// A table row that the operators can lock and unlock while the game runs. All threads may ask.
class ILockableData {
public:
    bool disabled = false; // by the table, unless the operators unlock it

    bool IsContentLocked() const {
        const LockedValue locked = locked_;
        return locked == LockedValue::None ? disabled : locked == LockedValue::Lock;
    }
    void SetContentLock(LockedValue value) const {
        const bool wasLocked = IsContentLocked();
        locked_ = value;
        if (wasLocked && !IsContentLocked()) unlocking_ = ++unlockings;
    }

    // The number of the unlocking that opened it last, of all rows; 0 for none.
    int64_t lastUnlocking() const { return unlocking_; }
    static int64_t countUnlockings() { return unlockings; }

protected:
    ~ILockableData() = default;

private:
    static inline constinit std::atomic<int64_t> unlockings = 0;
    mutable std::atomic<int64_t> unlocking_ = 0;
    mutable std::atomic<LockedValue> locked_ = LockedValue::None;
};

} // namespace game
