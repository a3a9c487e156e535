#pragma once

#include "data/locks/ILockableData.h"

namespace game {

class ContentsLockInfoScheme;

namespace ContentLockUtil {

// What a lock does to the table row that it names, once the lock is added or taken away.
LockedValue GetDisableOverrideValue(bool added, const ContentsLockInfoScheme& lock);

// The table row that the lock names, or null: a recipe, a reward or a collection.
const ILockableData* GetLockableData(const ContentsLockInfoScheme& lock);

} // namespace ContentLockUtil
} // namespace game
