#pragma once

#include <cstdint>

#include "core/generic/Enum.h"

namespace game {

// When the count of a limited store entry starts again.
GAME_ENUM(StoreRestrictResetType, None, Day, Week, Month, SubscribeDay)

// An entry of the store.
class StoreData {
public:
    int32_t restrictLimit = 0; // purchases in a period; for a subscription the days that one unit lasts
    StoreRestrictResetType restrictResetType = StoreRestrictResetType::None;
};

} // namespace game
