/*
 * Gives record classes that exist once per character their key, its transfer and their row
 * condition; a derived class adds its own fields in doSync.
 */
#pragma once

#include <cstdint>

#include "records/base/ISchema.h"
#include "sync/ISyncObject.h"

namespace game {

struct DbTable;

// A row that each character has once.
class TeamComponentSchemaBase : public ISyncObjectNullable, public ISchema {
public:
    uint64_t teamId = 0;

    TeamComponentSchemaBase() = default;
    explicit TeamComponentSchemaBase(uint64_t teamId) : teamId(teamId) {}

    void sync(ISynchronizer& s) final;
    RowCondition QueryWhere() const override;
    // Static, so a row can be selected by teamId before any object exists.
    static RowCondition BuildWhere(uint64_t teamId);
    static DbTable dbTable();

protected:
    virtual void doSync(ISynchronizer& s) = 0;
};

} // namespace game
