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
    void SetContentLock(LockedValue value) const { locked_ = value; }

protected:
    ~ILockableData() = default;

private:
    mutable std::atomic<LockedValue> locked_ = LockedValue::None;
};

} // namespace game
