#pragma once

#include <cstdint>

#include "records/base/ISchema.h"
#include "sync/ISyncObject.h"

namespace game {

struct DbTable;

// A row that each guild has once for each sub key.
class GuildCombinedElementSchemaBase : public ISyncObjectNullable, public ISchema {
public:
    uint64_t guildId = 0; // "teamId" on the wire
    int32_t subId = 0;

    GuildCombinedElementSchemaBase() = default;
    GuildCombinedElementSchemaBase(uint64_t guildId, int32_t subId) : guildId(guildId), subId(subId) {}

    void sync(ISynchronizer& s) final;
    RowCondition QueryWhere() const override;
    static RowCondition BuildUniqueWhere(uint64_t guildId, int32_t subId);
    static RowCondition BuildAllWhere(uint64_t guildId);
    static DbTable dbTable();

protected:
    virtual void doSync(ISynchronizer& s) = 0;
};

} // namespace game
