#pragma once

#include "messages/guild/GuildMsgResult.h"
#include "sync/ISynchronizer.h"

namespace game::NetMsg {

// What members have done for the guild has changed.
class GuildMemberContributionNotify : public GuildMsgResult {
public:
    class Elem;

    using GuildMsgResult::GuildMsgResult;

    List<std::shared_ptr<Elem>> list;

    int32_t Count() const { return static_cast<int32_t>(list.size()); }
    void Add(uint64_t memberId, int32_t thisWeek, int32_t contributionOfWeek, int32_t totalContribution,
             int32_t totalSkylight);

    void doSync(ISynchronizer& s) override;
};

class GuildMemberContributionNotify::Elem : public ISyncObjectNullable {
public:
    uint64_t memberId = 0;
    int32_t thisWeek = 0; // the game week of contributionOfWeek
    int32_t contributionOfWeek = 0;
    int32_t totalContribution = 0;
    int32_t totalSkylight = 0;

    void sync(ISynchronizer& s) override {
        s.sync("memberId", memberId);
        s.sync("thisWeek", thisWeek);
        s.sync("contributionOfWeek", contributionOfWeek);
        s.sync("totalContribution", totalContribution);
        s.sync("totalSkylight", totalSkylight);
    }
};

} // namespace game::NetMsg
