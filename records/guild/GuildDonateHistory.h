#pragma once

#include "records/base/GuildUniqueElementSchemaBase.h"
#include "sync/ISynchronizer.h"

namespace game {

// What a member once gave to its guild's funds.
class GuildDonateHistory : public GuildUniqueElementSchemaBase {
public:
    uint64_t teamId = 0;
    int32_t skylight = 0;
    uint32_t time = 0; // USec

    using GuildUniqueElementSchemaBase::GuildUniqueElementSchemaBase;

protected:
    void doSync(ISynchronizer& s) override {
        s.sync("Id", Id); // the keys travel twice
        s.sync("guildId", guildId);
        s.sync("teamId", teamId);
        s.sync("skylight", skylight);
        s.sync("time", time);
    }
};

} // namespace game
