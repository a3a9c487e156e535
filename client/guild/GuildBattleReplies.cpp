// What the battles of a guild bring to the player's character.
#include "client/net/Replies.h"
#include "client/net/session/Session.h"
#include "messages/guildbattles/GuildPvP.h"
#include "messages/guildbattles/GuildRaids.h"
#include "state/TeamInfo.h"

namespace game {
namespace {

using namespace NetMsg;

void rewardedForRank(TeamInfo&, const ReceiveGuildRaidReward&, const ReceiveGuildRaidReward::Result& reply) {
    Session::instance()->applyReward(reply.reward.get());
}
void rewardedForSeason(TeamInfo& mine, const ReceiveGuildPvPRankingReward&,
                       const ReceiveGuildPvPRankingReward::Result& reply) {
    mine.team.guildPvPRewardReceivedSeason = reply.receivedSeason;
    Session::instance()->applyReward(reply.reward.get());
}

const Replies guildBattles(rewardedForRank, rewardedForSeason);

} // namespace
} // namespace game
