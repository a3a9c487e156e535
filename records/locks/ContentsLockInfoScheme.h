#pragma once

#include <cstdint>
#include <string>

#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"
#include "data/locks/ContentLockType.h"
#include "records/base/ISchema.h"
#include "sync/ISyncObject.h"

namespace game {

struct DbTable;

// A kind of content, or one thing of that kind, that the operators have locked.
class ContentsLockInfoScheme : public ISyncObjectNullable, public ISchema {
public:
    GAME_NESTED_ENUM(LockType, None, Lock, Disable, BattleType)

    ContentLockType contentLockType = ContentLockType::None;
    Text lockSubInfo; // the key of that one thing, such as a store entry or a field; empty for all of them
    int32_t lockType = 0; // a LockType

    bool IsLocked() const { return lockType > 0; }
    std::string key() const; // "Store_gold1", or "Store_" for all

    RowCondition QueryWhere() const override;
    static DbTable dbTable();

    void sync(ISynchronizer& s) override;
};

} // namespace game
