// What members give to their guild.
#include <algorithm>
#include <limits>

#include "core/ids/Uid.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/parameters/GuildParameters.h"
#include "messages/guildlife/GuildFunds.h"
#include "messages/guildlife/GuildMemberContributionNotify.h"
#include "records/guild/GuildDonateHistory.h"
#include "records/guild/GuildItemSchema.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/subjects/guilds/Guilds.h"

namespace game {
namespace {

using namespace NetMsg;

constexpr int32_t lightsInAStone = 100; // for raids and sieges

// In the guild's books, and in his.
void book(Guild& guild, GuildJoinStateSchema& member, int32_t lights, int32_t contribution) {
    guild.addSkylight(lights);
    member.AddContribution(TimeUtil::getGameWeek(), contribution);
    constexpr int64_t most = std::numeric_limits<int32_t>::max();
    member.totalSkylight = static_cast<int32_t>(std::min(int64_t{member.totalSkylight} + lights, most));
    const int32_t today = TimeUtil::getGameDay();
    guild.info.activePoint = guild.info.GetActivePoint(today) + GuildLife::rules().activepoint_donate;
    guild.info.activePointDay = today;
    auto entry = std::make_shared<GuildDonateHistory>(Uid::genUnique(), guild.Id());
    entry->teamId = member.teamId;
    entry->skylight = lights;
    entry->time = TimeUtil::GetCurrentUSec();
    guild.AddDonateHistory(std::move(entry));
}

// All stones are there, or none is taken.
void donate(Player& player, const GuildDonate& request, GuildDonate::Result& reply) {
    constexpr int32_t most = 1'000'000;
    Guild& guild = GuildLife::need(player);
    Inventory& bag = player.team->inventory;
    const auto amounts =
        amountsOf(*request.mat, &MaterialSchema::type, &MaterialSchema::num, most, "guild.cannotdonate");
    require(!amounts.empty(), "guild.cannotdonate");
    int64_t stones = 0;
    for (const auto& [type, num] : amounts) {
        const ItemData* const data = Data::GetItemData(type);
        require(data && data->canDonateToGuild() && bag.countMaterial(type) >= num, "guild.cannotdonate");
        stones += num;
    }
    require(stones <= most, "guild.cannotdonate");
    for (const auto& [type, num] : amounts) {
        bag.takeMaterial(type, num);
        guild.addMaterial(type, num);
        reply.mat.edit().push_back(std::make_shared<MaterialSchema>(player.team->Id(), type, num));
    }
    GuildJoinStateSchema& member = *guild.findMember(player.team->Id());
    reply.guildId = guild.Id();
    reply.memberId = member.teamId;
    reply.point = GuildLife::rules().contribution_donate;
    book(guild, member, static_cast<int32_t>(stones) * lightsInAStone, reply.point);
    GuildLife::tell(player.server, guild, reply, &player);
    GuildLife::tellFunds(player.server, guild);
    GuildMemberContributionNotify done;
    done.Add(member.teamId, member.thisWeek, member.contributionOfWeek, member.totalContribution,
             member.totalSkylight);
    GuildLife::tell(player.server, guild, done);
}

const Answers donations(donate);

} // namespace
} // namespace game
