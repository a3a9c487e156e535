#pragma once

#include <cstdint>
#include <vector>

#include "records/base/ISchema.h"
#include "sync/ISyncObject.h"

namespace game {

struct DbTable;

// A thing that a character owns, such as an item, a pet or a mail. Its id is unique among all of its kind.
class TeamUniqueElementSchemaBase : public ISyncObjectNullable, public ISchema {
public:
    uint64_t Id = 0;
    uint64_t teamId = 0;

    TeamUniqueElementSchemaBase() = default;
    TeamUniqueElementSchemaBase(uint64_t id, uint64_t teamId) : Id(id), teamId(teamId) {}

    void sync(ISynchronizer& s) final;
    RowCondition QueryWhere() const override;
    static RowCondition BuildUniqueWhere(uint64_t id);
    static RowCondition BuildAllWhere(uint64_t teamId);
    static RowCondition BuildMultipleIds(const std::vector<uint64_t>& ids); // no row without ids
    static DbTable dbTable();

protected:
    virtual void doSync(ISynchronizer& s) = 0;
};

} // namespace game
