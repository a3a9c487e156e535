/*
 * Turns a lock into the override for a table row and finds that row. The lock's kind picks the
 * table, its sub info the key.
 */
#include "records/locks/ContentLockUtil.h"

#include "core/text/NumberText.h"
#include "data/collections/CollectionTable.h"
#include "data/craft/CraftTable.h"
#include "data/framework/Data.h"
#include "data/rewards/RewardTable.h"
#include "records/locks/ContentsLockInfoScheme.h"

namespace game {

namespace {

template <class Table>
const ILockableData* find(const typename Table::Key& key) {
    // A table that is not there gives null, just like a missing row.
    const Table* const table = Data::GetTable<Table>();
    return table ? table->Get(key) : nullptr;
}

// For tables with numeric keys. Text that is no number names no row.
template <class Table>
const ILockableData* findByNumber(std::string_view text) {
    int32_t number = 0;
    return tryParse(text, number) ? find<Table>(typename Table::Key{number}) : nullptr;
}

} // namespace

LockedValue ContentLockUtil::GetDisableOverrideValue(bool added, const ContentsLockInfoScheme& lock) {
    // The lock's own type matters only while it is being added; an added lock of type 0 gives
    // Unlock, not None.
    if (!added) return LockedValue::None;
    return lock.IsLocked() ? LockedValue::Lock : LockedValue::Unlock;
}

const ILockableData* ContentLockUtil::GetLockableData(const ContentsLockInfoScheme& lock) {
    switch (lock.contentLockType) {
        case ContentLockType::CraftData:
            return findByNumber<CraftTable>(lock.lockSubInfo);
        case ContentLockType::RewardData:
            return find<RewardTable>(lock.lockSubInfo);
        case ContentLockType::CollectionData:
            return findByNumber<CollectionTable>(lock.lockSubInfo);
        default:
            return nullptr;
    }
}

} // namespace game
