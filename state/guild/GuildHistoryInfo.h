#pragma once

#include <memory>

#include "records/guild/GuildRaidParticipant.h"
#include "records/guild/GuildRaidSchema.h"
#include "sync/ISynchronizer.h"

namespace game {

// A past raid of a guild, as one of its members sees it.
class GuildHistoryInfo : public ISyncObjectNullable {
public:
    std::shared_ptr<GuildRaidSchema> raidInfo;
    std::shared_ptr<GuildRaidParticipant> myParticipant;
    int32_t rank = 0; // the member's

    void sync(ISynchronizer& s) override {
        s.sync("raidInfo", raidInfo);
        s.sync("myParticipant", myParticipant);
        s.sync("rank", rank);
    }
};

} // namespace game
