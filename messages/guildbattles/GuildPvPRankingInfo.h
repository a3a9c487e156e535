#pragma once

#include "state/guild/GuildSimpleInfo.h"
#include "sync/ISynchronizer.h"

namespace game::NetMsg {

class GuildPvPRankingInfo : public ISyncObjectNullable {
public:
    std::shared_ptr<GuildSimpleInfo> guildInfo;
    int32_t point = 0;
    uint32_t ranking = 0;

    GuildPvPRankingInfo() = default;
    GuildPvPRankingInfo(std::shared_ptr<GuildSimpleInfo> guildInfo, int32_t point, uint32_t ranking)
        : guildInfo(std::move(guildInfo)), point(point), ranking(ranking) {}

    void sync(ISynchronizer& s) override {
        s.sync("guildInfo", guildInfo);
        s.sync("point", point);
        s.sync("ranking", ranking);
    }
};

} // namespace game::NetMsg
