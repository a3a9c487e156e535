#pragma once

#include <cstdint>

#include "records/base/ISchema.h"
#include "records/social/FriendType.h"
#include "sync/ISyncObject.h"

namespace game {

struct DbTable;

// The relation of two characters, stored once for both.
class FriendSchema : public ISyncObjectNullable, public ISchema {
public:
    uint64_t teamId = 0;                // the smaller id
    uint64_t friend_ = 0;               // the larger one
    FriendType type = FriendType::None; // as teamId sees it

    FriendSchema() = default;
    // In either order. The type is as the first one sees it.
    FriendSchema(uint64_t id1, uint64_t id2, FriendType type);

    // Whether the two had to be swapped.
    static bool getSortedId(uint64_t& id1, uint64_t& id2);
    // The same relation as the other one sees it.
    static FriendType getReversedType(FriendType type);

    RowCondition QueryWhere() const override;
    static RowCondition BuildUniqueWhere(uint64_t id1, uint64_t id2); // in either order
    static RowCondition BuildAllWhere(uint64_t id);
    static DbTable dbTable();

    void sync(ISynchronizer& s) override;
};

} // namespace game
