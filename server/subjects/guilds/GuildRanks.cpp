/*
 * Changes ranks in a guild and works out who may lead it. A single change goes through set, which
 * also tells the members and logs it; crown uses it for the old and the new master and then moves
 * the master's id and name, and passOn picks an heir for crown. The questions about absence start
 * from stillComes, and hasStayedAway adds further conditions to it.
 */
#include "server/subjects/guilds/GuildRanks.h"

#include <algorithm>
#include <tuple>
#include <utility>

#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "messages/guild/GuildManagement.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/guild/GuildMemberInfo.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/battle/ways/LastCondition.h"
#include "server/subjects/LongRest.h"
#include "server/subjects/guilds/GuildLog.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/social/Mailbox.h"

namespace game {

void GuildRanks::set(GameServer& server, const Guild& guild, GuildJoinStateSchema& member,
                     GuildMemberType rank, const Player* by) {
    // The guild's masterId stays as it is, so a new master has to go through crown.
    member.memberType = static_cast<int32_t>(rank);
    NetMsg::GuildChangeMemberClassType::Result news;
    news.memberId = member.teamId;
    news.type = rank;
    GuildLife::tell(server, guild, news, by);
    logGuildDeed(server, guild, member.teamId, format("is now {0} in", rank), by);
}

// Writes to a member who is away that somebody else leads his guild now, or he himself.
static void writeOfMaster(GameServer& server, uint64_t teamId, const Text& master) {
    constexpr auto title = "<en>Your guild has a new master<ko>길드장이 바뀌었습니다";
    if (server.accounts.isThere(teamId))
        Mailbox::sendToAbsent(server, Mailbox::write(teamId, MailType::Notice, title, master));
}

void GuildRanks::crown(GameServer& server, Guild& guild, GuildJoinStateSchema& next, GuildMemberType former,
                       const Player* by) {
    // Comes first, while masterId still names the old master. It is skipped when he has left the
    // list or is `next` himself. `by` is not passed on, so he hears of his new rank even when he
    // has handed over himself.
    if (const auto master = guild.findMember(guild.info.masterId); master && master.get() != &next)
        set(server, guild, *master, former);
    set(server, guild, next, GuildMemberType::Master, by);
    const auto card = GuildLife::cardOf(server, next.teamId);
    // The exchange keeps the old id for the letters below. When master 7 hands over to 9 himself,
    // only 9 is written to; without `by` both are.
    const uint64_t before = std::exchange(guild.info.masterId, next.teamId);
    guild.info.masterName = card ? *card->teamName : "";
    for (const uint64_t each : {before, next.teamId}) {
        if (!by || each != by->team->Id()) writeOfMaster(server, each, guild.info.masterName);
    }
    GuildLife::report(server, guild, GuildNewsType::ChangeMaster, next.teamId, *guild.info.masterName);
}

// Whether he plays, or has done so lately. He may have signed in weeks before he left: else a lost connection
// would be enough to take the guild from its master.
static bool stillComes(GameServer& server, const GuildJoinStateSchema& member) {
    const auto line = GuildLife::lineOf(server, member);
    if (line->GetOnline()) return true;
    const bool isThere = server.accounts.isThere(member.teamId);
    // Becomes 0 for a character who is gone, so the later of the two times below is then his last
    // login.
    const uint32_t left = isThere ? lastConditions.of(server, member.teamId).at : 0;
    return !GuildJoinStateSchema::isDegradeTimeOver(std::max(line->GetLastLoginTime(), left));
}

bool GuildRanks::passOn(GameServer& server, Guild& guild) {
    std::vector<std::shared_ptr<GuildJoinStateSchema>> others(guild.members.begin(), guild.members.end());
    // Drops applicants, the master himself and members whose character no longer exists.
    std::erase_if(others, [&](const auto& each) {
        const bool isMember = each->isMember(GuildMemberType::Member);
        return !isMember || each->teamId == guild.info.masterId || !GuildLife::cardOf(server, each->teamId);
    });
    // The smallest tuple wins, and false sorts before true: first those who still come, then the
    // higher rank through the minus sign, then the earlier time of joining. An Elder who is away
    // loses to two Members who come, and of these one who joined at 100 goes before one who joined
    // at 200.
    const auto next = std::ranges::min_element(others, {}, [&](const auto& each) {
        return std::tuple(!stillComes(server, *each), -each->memberType, each->joined);
    });
    if (next == others.end()) return false;
    crown(server, guild, **next, GuildMemberType::Member);
    return true;
}

// --- Who stays away ---

bool GuildRanks::hasStayedAway(GameServer& server, const GuildJoinStateSchema& leader) {
    if (stillComes(server, leader)) return false;
    const bool isThere = GuildLife::cardOf(server, leader.teamId) != nullptr;
    // For a leader who still has a character, the time must also have run out since the server's
    // long rest ended. For a deleted one this second condition falls away.
    return GuildLife::lineOf(server, leader)->CanBeDegraded() &&
           (!isThere || GuildJoinStateSchema::isDegradeTimeOver(endOfLongRest(server)));
}

bool GuildRanks::hasLeaderAbove(GameServer& server, const Guild& guild, const GuildJoinStateSchema& member) {
    return std::ranges::any_of(guild.members, [&](const auto& each) {
        // Equal rank does not count as above.
        return each->memberType > member.memberType && each->teamId != guild.info.masterId &&
               !hasStayedAway(server, *each);
    });
}

} // namespace game
