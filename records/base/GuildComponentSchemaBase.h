/*
 * Gives record classes that exist once per guild their key, its transfer and their row condition;
 * a derived class adds its own fields in doSync.
 */
#pragma once

#include <cstdint>

#include "records/base/ISchema.h"
#include "sync/ISyncObject.h"

namespace game {

struct DbTable;

// A row that each guild has once.
class GuildComponentSchemaBase : public ISyncObjectNullable, public ISchema {
public:
    uint64_t guildId = 0;

    GuildComponentSchemaBase() = default;
    explicit GuildComponentSchemaBase(uint64_t guildId) : guildId(guildId) {}

    // Final, so a derived class cannot move its fields before the guild's id.
    void sync(ISynchronizer& s) final;
    RowCondition QueryWhere() const override;
    static RowCondition BuildWhere(uint64_t guildId);
    static DbTable dbTable();

protected:
    virtual void doSync(ISynchronizer& s) = 0;
};

} // namespace game
