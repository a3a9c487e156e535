// What the battles of a guild bring to the player's character.
#include "client/net/Replies.h"
#include "client/net/session/Session.h"
#include "client/net/stores/DataStore.h"
#include "data/field/FieldInfoTable.h"
#include "data/framework/Data.h"
#include "messages/guildbattles/GuildExpDungeons.h"
#include "messages/guildbattles/GuildPvP.h"
#include "messages/guildbattles/GuildRaids.h"
#include "state/TeamInfo.h"

namespace game {
namespace {

using namespace NetMsg;

// Takes the price off this client's copy of the guild. The other members hear of it by the server.
void pay(const Text& fieldId) {
    const auto mine = DataStore::instance().getMyGuild();
    const FieldInfoData* const info = Data::FieldInfoTable()->Get(fieldId.get());
    if (mine && info) mine->reduceSkylight(info->reqSkylight);
}
void raidOpened(TeamInfo&, const CreateGuildRaid& asked, const CreateGuildRaid::Result&) {
    pay(asked.fieldId);
}
void dungeonOpened(TeamInfo&, const CreateGuildExpDungeon& asked, const CreateGuildExpDungeon::Result&) {
    pay(asked.fieldId);
}

void rewardedForRank(TeamInfo&, const ReceiveGuildRaidReward&, const ReceiveGuildRaidReward::Result& reply) {
    Session::instance()->applyReward(reply.reward.get());
}
void rewardedForSeason(TeamInfo& mine, const ReceiveGuildPvPRankingReward&,
                       const ReceiveGuildPvPRankingReward::Result& reply) {
    mine.team.guildPvPRewardReceivedSeason = reply.receivedSeason;
    Session::instance()->applyReward(reply.reward.get());
}

const Replies guildBattles(raidOpened, dungeonOpened, rewardedForRank, rewardedForSeason);

} // namespace
} // namespace game
