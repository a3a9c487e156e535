/*
 * Describes one row for each pair of blocker and blocked character. The static conditions need no
 * object, so a caller can ask for one pair or for all that a character blocks.
 */
#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "records/base/ISchema.h"
#include "sync/ISyncObject.h"

namespace game {

struct DbTable;

// A character that another one has blocked.
class BlockUserSchema : public ISyncObjectNullable, public ISchema {
public:
    uint64_t self = 0; // who blocks
    uint64_t blockId = 0;
    Text blockName;

    RowCondition QueryWhere() const override;
    static RowCondition BuildWhere(uint64_t self, uint64_t target);
    static RowCondition BuildAllWhere(uint64_t self);
    static DbTable dbTable();

    void sync(ISynchronizer& s) override;
};

} // namespace game
