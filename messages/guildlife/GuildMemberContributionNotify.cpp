#include "messages/guildlife/GuildMemberContributionNotify.h"

namespace game::NetMsg {

void GuildMemberContributionNotify::Add(uint64_t memberId, int32_t thisWeek, int32_t contributionOfWeek,
                                        int32_t totalContribution, int32_t totalSkylight) {
    const auto elem = std::make_shared<Elem>();
    elem->memberId = memberId;
    elem->thisWeek = thisWeek;
    elem->contributionOfWeek = contributionOfWeek;
    elem->totalContribution = totalContribution;
    elem->totalSkylight = totalSkylight;
    list.edit().push_back(elem);
}

void GuildMemberContributionNotify::doSync(ISynchronizer& s) {
    GuildMsgResult::doSync(s);
    s.sync("list", list);
}

} // namespace game::NetMsg
