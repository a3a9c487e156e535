#pragma once

#include <cstdint>

#include "records/base/ISchema.h"
#include "sync/ISyncObject.h"

namespace game {

struct DbTable;

// Whether an account is locked out of the game or its chat. What the states and reasons mean is up to the
// servers. Times are in USec.
class UserLockSchema : public ISyncObjectNullable, public ISchema {
public:
    uint64_t userNid = 0; // the account
    uint32_t loginLock = 0;
    uint32_t loginLockEndDate = 0;
    uint32_t loginLockReason = 0;
    uint32_t chatLock = 0;
    uint32_t chatLockEndDate = 0;
    uint32_t chatLockReason = 0;

    RowCondition QueryWhere() const override;
    static RowCondition BuildWhere(uint64_t userNid);
    static DbTable dbTable();

    void sync(ISynchronizer& s) override;
};

} // namespace game
