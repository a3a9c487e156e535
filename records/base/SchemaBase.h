#pragma once

#include <cstdint>

#include "records/base/ISchema.h"
#include "sync/ISyncObject.h"

namespace game {

struct DbTable;

// A row with an id of its own. The row's class names its fields in doSync.
class SchemaBase : public ISyncObjectNullable, public ISchema {
public:
    uint64_t Id = 0;

    void sync(ISynchronizer& s) final;
    RowCondition QueryWhere() const override;
    static RowCondition BuildWhere(uint64_t id);
    static DbTable dbTable();

protected:
    virtual void doSync(ISynchronizer& s) = 0;
};

} // namespace game
