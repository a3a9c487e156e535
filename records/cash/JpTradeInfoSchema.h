#pragma once

#include "core/generic/Enum.h"
#include "records/base/SchemaBase.h"
#include "sync/ISynchronizer.h"

namespace game {

// The age that a user has given. It limits what the user may spend in a month.
GAME_ENUM(OpenJPPurchaseInfoAgeType, None, Age15Under, Age19Under, Age20Over)

// What an account has spent this month, where the law limits it by age.
class JpTradeInfoSchema : public SchemaBase {
public:
    int32_t selectAgeType = 0;   // an OpenJPPurchaseInfoAgeType
    uint32_t prevUpdateTime = 0; // USec, when the sum was last started from 0
    int64_t accumulatedCash = 0; // in the currency of the store

protected:
    void doSync(ISynchronizer& s) override {
        s.sync("selectAgeType", selectAgeType);
        s.sync("prevUpdateTime", prevUpdateTime);
        s.sync("accumulatedCash", accumulatedCash);
    }
};

} // namespace game
