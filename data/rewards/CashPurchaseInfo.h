#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "core/settings/Platform.h"

namespace game {

class ISynchronizer;

// Premium currency that a reward adds to the bucket of one platform.
class CashPurchaseInfo {
public:
    Platform platform = Platform::None;
    Text storeId; // the store entry that gave it, empty for none
    int64_t crystal = 0;
    JSON_MEMBERS(platform, storeId, crystal)

    bool IsFreeCash() const { return platform == Platform::Character || platform == Platform::Free; }

    void sync(ISynchronizer& s);
};

} // namespace game
