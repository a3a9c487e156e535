#pragma once

#include <atomic>

#include "records/base/SchemaBase.h"
#include "sync/ISynchronizer.h"

namespace game {

// The crystals of an account, by the platform whose store sold them. Those of each character are in its
// TeamTable row.
class CashSchema : public SchemaBase {
public:
    // Whether crystals of all platforms can be spent everywhere. The operators may switch it off.
    static inline std::atomic<bool> CrystalUnified = true;

    int64_t cash_free = 0; // given, not sold
    int64_t cash_ios = 0;
    int64_t cash_android = 0;
    int64_t cash_exe = 0;
    int64_t cash_onestore = 0;
    int64_t cash_smstore = 0; // GalaxyStore
    int64_t cash_huawei = 0;

protected:
    void doSync(ISynchronizer& s) override {
        s.sync("cash_free", cash_free);
        s.sync("cash_ios", cash_ios);
        s.sync("cash_android", cash_android);
        s.sync("cash_exe", cash_exe);
        s.sync("cash_onestore", cash_onestore);
        s.sync("cash_smstore", cash_smstore);
        s.sync("cash_huawei", cash_huawei);
    }
};

} // namespace game
