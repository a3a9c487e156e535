/*
 * Finds, describes and syncs the row that holds an account's login and chat locks, with userNid as
 * its key.
 */
#include "records/locks/UserLockSchema.h"

#include "records/base/DbTable.h"
#include "records/base/RowCondition.h"
#include "sync/ISynchronizer.h"

namespace game {

RowCondition UserLockSchema::QueryWhere() const {
    // Shares BuildWhere with callers that know the account but have no row, so both select alike.
    return BuildWhere(userNid);
}

RowCondition UserLockSchema::BuildWhere(uint64_t userNid) {
    return Column("userNid") == userNid;
}

DbTable UserLockSchema::dbTable() {
    return {.generatedKey = "userNid"};
}

void UserLockSchema::sync(ISynchronizer& s) {
    s.sync("userNid", userNid);
    s.sync("loginLock", loginLock);
    s.sync("loginLockEndDate", loginLockEndDate);
    s.sync("loginLockReason", loginLockReason);
    s.sync("chatLock", chatLock);
    s.sync("chatLockEndDate", chatLockEndDate);
    s.sync("chatLockReason", chatLockReason);
}

} // namespace game
