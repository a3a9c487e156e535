#pragma once

#include "records/base/GuildUniqueElementSchemaBase.h"

namespace game {

// What a member once gave to its guild's funds.
class GuildDonateHistory : public GuildUniqueElementSchemaBase {
public:
    uint64_t teamId = 0;
    int32_t skylight = 0;
    uint32_t time = 0; // USec

    using GuildUniqueElementSchemaBase::GuildUniqueElementSchemaBase;

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
