// Who joins a guild, and who leaves it.
#include "core/time/TimeUtil.h"
#include "data/parameters/GuildParameters.h"
#include "messages/guild/GuildManagement.h"
#include "messages/guild/GuildMembership.h"
#include "messages/guildlife/GuildFunds.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/mail/MailSchema.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/Guilds.h"
#include "server/subjects/Mailbox.h"

namespace game {
namespace {

using namespace NetMsg;
using MemberType = GuildMemberType;
using JoinType = GuildSchema::JoinType;

// The limit depends on the guild's level and is tested before someone is added. With room for 30,
// a guild of 29 passes and one of 30 does not.
void requireRoom(const Guild& guild) {
    require(guild.getMemberCount() < GuildLife::rules().GetMaxMemberNum(guild.Level), "guild.full");
}

// --- By himself ---

void join(Player& player, const GuildRequestJoin& request, GuildRequestJoin::Result& reply) {
    const TeamInfo& team = *player.team;
    const Guilds& all = guilds.of(player);
    const auto guild = all.find(request.guildId);
    require(guild != nullptr, "guild.notfound");
    // Waiting at a guild counts as a membership here too, so an applicant must withdraw through
    // leave before he asks elsewhere.
    require(!all.membershipOf(team.Id()), "guild.alreadyjoined");
    require(!GuildLife::isHeldBack(player), "guild.wait");
    require(guild->info.joinType != JoinType::InviteOnly, "guild.private");
    require(team.level() >= guild->info.joinReqLevel, "guild.lowlevel");
    // A full guild takes no applicants either, though they would only wait.
    requireRoom(*guild);
    const bool isOpen = guild->info.joinType == JoinType::Open;
    // Only a guild that is not open keeps a queue, so only there does its length matter. With a
    // limit of 10 and 10 waiting, an open guild still lets the player in, while the other refuses
    // him.
    require(isOpen || guild->getWaitingCount() < GuildLife::rules().maxWaitingCount, "guild.manywait");
    reply.guildId = guild->Id();
    reply.guildJoinState =
        GuildLife::enter(player.server, *guild, team, isOpen ? MemberType::Member : MemberType::Waiting);
    player.changed();
}

// Whoever leads it ends it, or hands it over before. Who only waits has nothing to make good.
void leave(Player& player, const GuildLeave&, GuildLeave::Result& reply) {
    const uint64_t own = player.team->Id();
    const auto state = guilds.of(player).membershipOf(own);
    require(state != nullptr, "guild.none");
    // This comes before the removal, so a guild does not lose its master by this way.
    require(!state->isMember(MemberType::Master), "guild.masterstays");
    Guild& guild = *guilds.of(player).find(state->guildId);
    GuildLife::remove(player.server, guild, own);
    reply.guildId = guild.Id();
    reply.memberId = own;
    GuildLife::tell(player.server, guild, reply);
    // An applicant who withdraws stops here, without a waiting time and without news.
    if (!state->isMember(MemberType::Member)) return;
    // The counterpart of the isHeldBack test in join.
    GuildLife::holdBack(player.server, own, GuildLife::rules().cooltime_leave_join);
    GuildLife::report(player.server, guild, GuildNewsType::Leave, own, *player.team->Name());
}

// Once a game day.
void attend(Player& player, const GuildAttendance&, GuildAttendance::Result& reply) {
    const GuildParameters& rules = GuildLife::rules();
    Guild& guild = GuildLife::need(player);
    // Not tested for null, because need has just made sure that the player belongs to this guild.
    GuildJoinStateSchema& state = *guild.findMember(player.team->Id());
    const int32_t today = TimeUtil::getGameDay();
    // Game days are compared, not hours passed. Attending shortly before the day changes and again
    // shortly after it counts twice.
    require(TimeUtil::getGameDay(state.attendanceTime) != today, "guild.attended");
    state.attendanceTime = TimeUtil::GetCurrentUSec();
    state.AddContribution(TimeUtil::getGameWeek(), rules.contribution_attendance);
    // The stored points belong to activePointDay, which may be a past day, so the sum starts from
    // what GetActivePoint gives for today. The day must be set after that read, not before.
    guild.info.activePoint = guild.info.GetActivePoint(today) + rules.activepoint_attendance;
    guild.info.activePointDay = today;
    reply.guildId = guild.Id();
    reply.memberId = state.teamId;
    reply.attendanceTime = state.attendanceTime;
    // What this attendance earned, not the member's total.
    reply.point = rules.contribution_attendance;
    GuildLife::tell(player.server, guild, reply, &player);
}

// --- By others ---

GuildJoinStateSchema& applicantOf(const Guild& guild, uint64_t teamId) {
    const auto state = guild.findMember(teamId);
    require(state && !state->isMember(MemberType::Member), "guild.noapplicant");
    return *state;
}

void changeRank(Player& player, const GuildChangeMemberClassType& request,
                GuildChangeMemberClassType::Result& reply) {
    Guild& guild = GuildLife::need(player, GuildRights::takeIn);
    GuildJoinStateSchema& applicant = applicantOf(guild, request.memberid);
    // The only change of rank taken here is from waiting to member. Any other rank, or a degrade,
    // is refused.
    require(request.type == MemberType::Member && !request.degrade, "guild.noright");
    // Tested again, because the guild may have filled up since the player applied.
    requireRoom(guild);
    GuildLife::takeIn(player.server, guild, applicant);
    reply.guildId = guild.Id();
    reply.memberId = request.memberid;
    reply.type = request.type;
    GuildLife::tell(player.server, guild, reply, &player);
}

// Who is refused finds a letter.
void ban(Player& player, const GuildBanMember& request, GuildBanMember::Result& reply) {
    Guild& guild = GuildLife::need(player, GuildRights::takeIn);
    // Called for its check alone. Without it, a full member could be thrown out by this request.
    applicantOf(guild, request.memberid);
    const auto letter = Mailbox::write(request.memberid, MailType::GuildJoinRejected);
    letter->title = guild.Name();
    GuildLife::remove(player.server, guild, request.memberid);
    // Follows the removal, so that the player hears of his state as it is now.
    GuildLife::tellMembership(player.server, request.memberid);
    Mailbox::send(player.server, letter);
    reply.guildId = guild.Id();
    reply.memberId = request.memberid;
    GuildLife::tell(player.server, guild, reply, &player);
}

const Answers members(join, leave, attend, changeRank, ban);

} // namespace
} // namespace game
