/*
 * Identifies a lock by its kind and sub info together, both in the text key and in the row
 * condition, and syncs it.
 */
#include "records/locks/ContentsLockInfoScheme.h"

#include "core/text/Format.h"
#include "records/base/DbTable.h"
#include "records/base/RowCondition.h"
#include "sync/ISynchronizer.h"

namespace game {

std::string ContentsLockInfoScheme::key() const {
    return format("{0}_{1}", contentLockType, lockSubInfo);
}

RowCondition ContentsLockInfoScheme::QueryWhere() const {
    // Compares the kind as a number, whereas key() puts it into text.
    return Column("contentLockType") == static_cast<int32_t>(contentLockType) &&
           Column("lockSubInfo") == lockSubInfo.get();
}

DbTable ContentsLockInfoScheme::dbTable() {
    return {.generatedKey = "key"};
}

void ContentsLockInfoScheme::sync(ISynchronizer& s) {
    s.syncenum("contentLockType", contentLockType);
    s.sync("lockSubInfo", lockSubInfo);
    // An int32_t field, hence sync and not syncenum.
    s.sync("lockType", lockType);
}

} // namespace game
