// What members give to their guild.
#include <algorithm>
#include <limits>

#include "core/ids/Uid.h"
#include "core/time/IsToday.h"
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
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/guilds/GuildDungeons.h"

namespace game {
namespace {

using namespace NetMsg;

constexpr int32_t lightsInAStone = 100; // for raids and sieges

// Whether he has given something today. Further gifts of the same day bring him no more merit.
bool hasGivenToday(Guild& guild, uint64_t teamId) {
    const auto last = guild.GetDonateHistory(teamId, 1);
    return !last.empty() && isToday(last[0]->time);
}
int32_t countMerit(Guild& guild, GuildJoinStateSchema& member) { // gives his contribution
    if (hasGivenToday(guild, member.teamId)) return 0;
    const GuildParameters& rules = GuildLife::rules();
    member.AddContribution(TimeUtil::getGameWeek(), rules.contribution_donate);
    GuildMerits::addActivity(guild, rules.activepoint_donate);
    return rules.contribution_donate;
}

// The entry to which a gift is added: all gifts of one member within an hour are a single entry. Otherwise
// the list, which is saved with the guild, could grow by thousands. Null for none.
std::shared_ptr<GuildDonateHistory> lastOfThisHour(Guild& guild, uint64_t teamId) {
    constexpr uint32_t hour = 3600;
    const auto last = guild.GetDonateHistory(teamId, 1);
    const bool isNew = !last.empty() && TimeUtil::GetCurrentUSec() < last[0]->time + hour;
    return isNew && hasGivenToday(guild, teamId) ? last[0] : nullptr;
}

// Enters a gift in the records of the guild and of the member.
void book(Guild& guild, GuildJoinStateSchema& member, int32_t lights) {
    guild.addSkylight(lights);
    constexpr int64_t most = std::numeric_limits<int32_t>::max();
    member.totalSkylight = static_cast<int32_t>(std::min(int64_t{member.totalSkylight} + lights, most));
    if (const auto last = lastOfThisHour(guild, member.teamId)) {
        last->skylight = static_cast<int32_t>(std::min(int64_t{last->skylight} + lights, most));
        return;
    }
    auto entry = std::make_shared<GuildDonateHistory>(Uid::genUnique(), guild.Id());
    entry->teamId = member.teamId;
    entry->skylight = lights;
    entry->time = TimeUtil::GetCurrentUSec();
    guild.AddDonateHistory(std::move(entry));
}

// Takes all stones that the player gives, or none when some are missing.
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
    player.server.accounts.saveBeforeReplies();
    for (const auto& [type, num] : amounts) {
        bag.takeMaterial(type, num);
        guild.addMaterial(type, num);
        reply.mat.edit().push_back(std::make_shared<MaterialSchema>(player.team->Id(), type, num));
    }
    GuildJoinStateSchema& member = *guild.findMember(player.team->Id());
    reply.guildId = guild.Id();
    reply.memberId = member.teamId;
    reply.point = countMerit(guild, member);
    if (reply.point > 0) Deed{AchievementTaskType::GuildContribution, {}, reply.point}.tell(player);
    book(guild, member, static_cast<int32_t>(stones) * lightsInAStone);
    GuildLife::tell(player.server, guild, reply, &player);
    GuildLife::tellFunds(player.server, guild);
    GuildMemberContributionNotify done;
    done.Add(member.teamId, member.thisWeek, member.contributionOfWeek, member.totalContribution,
             member.totalSkylight);
    GuildLife::tell(player.server, guild, done);
}

const Answers donations(ContentLockType::Guild, donate);

} // namespace
} // namespace game
