#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "core/containers/Maybe.h"
#include "records/base/ISchema.h"
#include "sync/ISyncObject.h"

namespace game {

struct DbTable;

// The row of one castle: its owner and the guilds that bid for a place in the siege.
class CastleSchema : public ISyncObjectNullable, public ISchema {
public:
    Text castleId;             // a field
    uint64_t ownerGuildId = 0; // 0 for none
    // The bids, in the columns bidGuild0 to bidGuild9 and bidPrice0 to bidPrice9. Guild 0 for an empty place.
    std::array<uint64_t, 10> bidGuild{};
    std::array<int32_t, 10> bidPrice{};

    RowCondition QueryWhere() const override;
    static RowCondition BuildUniqueWhere(const std::string& castleId);
    static DbTable dbTable();

    void sync(ISynchronizer& s) override;
};

} // namespace game
