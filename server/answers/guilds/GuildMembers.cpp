// Who joins a guild, and who leaves it.
#include <algorithm>

#include "core/time/IsToday.h"
#include "core/time/TimeUtil.h"
#include "data/parameters/GuildParameters.h"
#include "messages/guild/GuildManagement.h"
#include "messages/guild/GuildMembership.h"
#include "messages/guildlife/GuildFunds.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/guild/GuildMemberInfo.h"
#include "records/mail/MailSchema.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Pace.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/Beginners.h"
#include "server/subjects/contests/MissedPrizes.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/events/RewardsOfDay.h"
#include "server/subjects/guilds/GuildDungeons.h"
#include "server/subjects/guilds/GuildLog.h"
#include "server/subjects/guilds/GuildPlaces.h"
#include "server/subjects/guilds/GuildRanks.h"
#include "server/subjects/guilds/GuildUnions.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/guilds/SampleGuilds.h"
#include "server/subjects/operators/ClosedContents.h"
#include "server/subjects/social/Mailbox.h"
#include "sync/ISynchronizer.h"

namespace game {
namespace {

using namespace NetMsg;
using MemberType = GuildMemberType;
using JoinType = GuildSchema::JoinType;

void requireRoom(const Guild& guild) {
    require(countFreePlaces(guild) > 0, "guild.full");
}

// Refuses an applicant. He gets a mail, and the members see that he is gone.
void refuse(GameServer& server, Guild& guild, uint64_t applicant, const Player* by = nullptr) {
    GuildBanMember::Result news;
    news.memberId = applicant;
    GuildLife::tell(server, guild, news, by);
    GuildLife::remove(server, guild, applicant);
    if (!server.accounts.ownerOf(applicant)) return; // his character is gone
    GuildLife::tellMembership(server, applicant);
    Mailbox::send(server, Mailbox::write(applicant, MailType::GuildJoinRejected, guild.Name()));
}

// Removes members whose characters no longer exist, as it happens with newcomers who never came back. A
// master stays until another member takes his place.
void forgetGone(GameServer& server, Guild& guild) {
    for (const auto& member : std::vector(guild.members)) {
        const bool isMaster = member->isMember(MemberType::Master);
        if (!isMaster && !SampleGuilds::character(server, member->teamId))
            refuse(server, guild, member->teamId);
    }
}

// When the server has started. While it was off, nobody could answer.
struct Start {
    uint32_t time = TimeUtil::GetCurrentUSec();
};
const SharedState<Start> start("startofguilds");

// Refuses whoever has waited for a week: those who lead may have left the game, and he can join no other
// guild. A few at a time, as their accounts have to be read.
void endOldApplications(GameServer& server) {
    constexpr uint32_t longest = 7 * TimeUtil::Const_SecPerDay;
    constexpr uint32_t untilLeadersCome = 3600; // seconds
    constexpr int most = 10;
    const uint32_t now = TimeUtil::GetCurrentUSec();
    if (now < start.seenBy(server).time + untilLeadersCome) return;
    int ended = 0;
    for (const auto& guild : guilds.seenBy(server).all) {
        for (const auto& member : std::vector(guild->members)) {
            const bool waits = !member->isMember(MemberType::Member);
            if (!waits || now < member->joined + longest) continue;
            refuse(server, *guild, member->teamId);
            if (++ended == most) return;
        }
    }
}
const Chore ending(endOldApplications, Chore::onceInSecond);

// --- By himself ---

// The guilds whose leaders have refused a character, or sent it away, and not let it in since.
struct Refusals {
    List<uint64_t> guilds; // the last one last
    void remove(uint64_t guildId) { std::erase(guilds.edit(), guildId); }
    void add(uint64_t guildId) {
        constexpr std::size_t most = 100;
        remove(guildId);
        auto& ids = guilds.edit();
        ids.push_back(guildId);
        if (ids.size() > most) ids.erase(ids.begin());
    }
    bool has(uint64_t guildId) const { return std::ranges::count(guilds, guildId) > 0; }
    void sync(ISynchronizer& s) { s.sync("guilds", guilds); }
};
const CharacterState<Refusals> refusals("guildrefusals");

// Makes room for an applicant. Applications of beginners are dropped first, because a program can make any
// number of them, and those of players who were refused before: else some of them could come again and again,
// and keep out all others. Then follow those that nobody has answered for days, but for no beginner.
void makeRoomToWait(GameServer& server, Guild& guild, const TeamInfo& asking) {
    constexpr uint32_t longest = 3 * TimeUtil::Const_SecPerDay;
    if (guild.getWaitingCount() < GuildLife::rules().maxWaitingCount) return;
    const auto wasRefused = [&](uint64_t teamId) { return refusals.of(server, teamId).has(guild.Id()); };
    require(!wasRefused(asking.Id()), "guild.manywait");
    const auto isWeak = [&](const auto& member) {
        const auto team = server.accounts.character(member->teamId);
        return team && (isBeginner(*team) || wasRefused(member->teamId));
    };
    const auto isOld = [&](const auto& member) {
        return !isBeginner(asking) && TimeUtil::GetCurrentUSec() >= member->joined + longest;
    };
    auto waiting = guild.members;
    std::erase_if(waiting, [](const auto& member) { return member->isMember(MemberType::Member); });
    auto dropped = std::ranges::find_if(waiting, isWeak);
    if (dropped == waiting.end()) dropped = std::ranges::find_if(waiting, isOld);
    require(dropped != waiting.end(), "guild.manywait");
    refuse(server, guild, (*dropped)->teamId);
}

const CharacterState<Pace> applicationPace("guildpace");

void join(Player& player, const GuildRequestJoin& request, GuildRequestJoin::Result& reply) {
    const TeamInfo& team = *player.team;
    const Guilds& all = guilds.of(player);
    const auto guild = all.find(request.guildId);
    require(guild != nullptr, "guild.notfound");
    require(!all.membershipOf(team.Id()), "guild.alreadyjoined");
    GuildLife::needTimeToJoin(player, guild->Id());
    require(guild->info.joinType != JoinType::InviteOnly, "guild.private");
    require(team.level() >= guild->info.joinReqLevel, "guild.lowlevel");
    keepPace(player, applicationPace); // what follows looks for all members
    forgetGone(player.server, *guild);
    requireRoom(*guild);
    // Whom they have sent away would be back at once. Their leaders decide on him.
    const bool isOpen = guild->info.joinType == JoinType::Open && !refusals.of(player).has(guild->Id()) &&
                        hasPlaceFor(player.server, *guild, team);
    if (!isOpen) makeRoomToWait(player.server, *guild, team);
    reply.guildId = guild->Id();
    reply.guildJoinState =
        GuildLife::enter(player.server, *guild, team, isOpen ? MemberType::Member : MemberType::Waiting);
    if (isOpen) {
        GuildRequestJoin::Notify welcome; // he is in the list of members that he sees
        welcome.guildId = guild->Id();
        welcome.memberInfo = GuildLife::lineOf(player.server, *reply.guildJoinState);
        player.pushLater(welcome);
    }
    player.pushLater(GuildUnions::listFor(player));
    player.changed();
}

// Leaves the guild. Its master has to hand it over or end it instead. For applicants there is no waiting time
// afterwards, nor for who takes back his application while he is taken in.
void leave(Player& player, const GuildLeave&, GuildLeave::Result& reply) {
    const uint64_t own = player.team->Id();
    const auto state = guilds.of(player).membershipOf(own);
    require(state != nullptr, "guild.none");
    require(!state->isMember(MemberType::Master), "guild.masterstays");
    Guild& guild = *guilds.of(player).find(state->guildId);
    GuildLife::remove(player.server, guild, own);
    reply.guildId = guild.Id();
    reply.memberId = own;
    GuildLife::tell(player.server, guild, reply);
    if (!state->isMember(MemberType::Member)) return;
    const GuildParameters& rules = GuildLife::rules();
    if (!GuildLife::wasJustTakenIn(player))
        GuildLife::holdBack(player.server, own, rules.cooltime_leave_join, rules.cooltime_leave_contents);
    GuildLife::report(player.server, guild, GuildNewsType::Leave, own, *player.team->Name());
}

// Counts the player's attendance, once a day. After a change of guilds the client reports it again, but the
// reward was given already.
void attend(Player& player, const GuildAttendance&, GuildAttendance::Result& reply) {
    const GuildParameters& rules = GuildLife::rules();
    Guild& guild = GuildLife::need(player);
    GuildJoinStateSchema& state = *guild.findMember(player.team->Id());
    require(!isToday(state.attendanceTime), "guild.attended");
    state.attendanceTime = TimeUtil::GetCurrentUSec();
    reply.guildId = guild.Id();
    reply.memberId = state.teamId;
    reply.attendanceTime = state.attendanceTime;
    if (!rewardsOfDay.of(player).take("attendance", 1)) return;
    GuildMerits::addActivity(guild, rules.activepoint_attendance);
    GuildMerits::add(player.server, guild, {state.teamId}, rules.contribution_attendance);
    reply.point = rules.contribution_attendance;
    Deed{AchievementTaskType::GuildAttendance}.tell(player);
    GuildLife::tell(player.server, guild, reply, &player);
}

// --- By others ---

// Applicants are in the list, too.
GuildJoinStateSchema& entryOf(const Guild& guild, uint64_t teamId) {
    const auto state = guild.findMember(teamId);
    require(state != nullptr, "guild.nomember");
    return *state;
}

// In the sample game's guilds only the master decides on ranks and applicants, and lets in whoever has a
// place. Anybody becomes an elder there by a single raid stone: he could keep out all others, or fill it with
// beginners.
void requirePlayersGuild(const Guild& guild) {
    require(!SampleGuilds::decidesFor(guild), "guild.masterdecides");
}

// Those who lead decide on all who are below them.
void requireAbove(const Player& player, const Guild& guild, const GuildJoinStateSchema& member) {
    const GuildJoinStateSchema& own = *guild.findMember(player.team->Id());
    require(own.isMember(GuildRights::lead) && own.memberType > member.memberType, "guild.noright");
}

std::string nameOf(const Player& player, uint64_t teamId) {
    const auto card = GuildLife::cardOf(player.server, teamId);
    return card ? *card->teamName : "";
}

void reportRank(const Player& player, Guild& guild, const GuildJoinStateSchema& member) {
    GuildLife::report(player.server, guild, GuildNewsType::ChangeMemberType, member.teamId,
                      nameOf(player, member.teamId), member.memberType);
}

void promote(Player& player, Guild& guild, GuildJoinStateSchema& member, MemberType rank) {
    const GuildJoinStateSchema& own = *guild.findMember(player.team->Id());
    requireAbove(player, guild, member);
    if (rank == MemberType::Master) {
        require(own.isMember(GuildRights::own), "guild.noright");
        return GuildRanks::crown(player.server, guild, member, MemberType::SubMaster, &player);
    }
    const bool isRank =
        rank == MemberType::Member || rank == MemberType::Elder || rank == MemberType::SubMaster;
    require(isRank && own.memberType > static_cast<int32_t>(rank), "guild.noright");
    require(member.memberType != static_cast<int32_t>(rank), "guild.samerank");
    GuildRanks::set(player.server, guild, member, rank, &player);
    reportRank(player, guild, member);
}

// Writes to a member who is away what his guild has decided.
void writeTo(GameServer& server, const Guild& guild, uint64_t teamId, const char* title) {
    Mailbox::sendToAbsent(server, Mailbox::write(teamId, MailType::Notice, title, guild.Name()));
}

// Takes the rank from a leader who has stayed away for too long. If it is the master, the player who asks
// takes his place, unless somebody above him is still there: else whoever has joined to wait for that would
// have the treasury and all rights.
void relieve(Player& player, Guild& guild, GuildJoinStateSchema& member, MemberType rank) {
    const GuildJoinStateSchema& own = *guild.findMember(player.team->Id());
    const bool claims = rank == MemberType::Master && &member == &own;
    require(own.CanDegrade() && (claims || rank == MemberType::Member), "guild.noright");
    const auto away = claims ? guild.findMember(guild.info.masterId) : guild.findMember(member.teamId);
    require(!away || GuildRanks::hasStayedAway(player.server, *away), "guild.stillthere");
    if (claims) {
        require(!GuildRanks::hasLeaderAbove(player.server, guild, own), "guild.leadersfirst");
        return GuildRanks::crown(player.server, guild, member, MemberType::Member, &player);
    }
    require(!member.isMember(MemberType::Master), "guild.noright"); // it would have none
    GuildRanks::set(player.server, guild, member, rank, &player);
    reportRank(player, guild, member);
    if (player.server.accounts.isThere(member.teamId)) {
        writeTo(player.server, guild, member.teamId,
                "<en>You were away for long: others lead your guild now<ko>오래 자리를 비워 길드 직위가 "
                "내려갔습니다");
    }
}

void takeIn(Player& player, Guild& guild, GuildJoinStateSchema& applicant, MemberType rank) {
    require(rank == MemberType::Member, "guild.noright");
    requireRoom(guild);
    const int32_t kept = MissedPrizes::countPlacesKept(player.server, guild, applicant.teamId);
    require(countFreePlaces(guild) > kept, "guild.keptplaces");
    if (player.server.accounts.ownerOf(applicant.teamId))
        refusals.of(player.server, applicant.teamId).remove(guild.Id());
    GuildLife::takeIn(player.server, guild, applicant);
    GuildRanks::set(player.server, guild, applicant, rank, &player);
}

void changeRank(Player& player, const GuildChangeMemberClassType& request,
                GuildChangeMemberClassType::Result& reply) {
    ClosedContents::needOpen(player, ContentLockType::GuildDegrade, request.degrade);
    Guild& guild = GuildLife::need(player, request.degrade ? MemberType::Member : GuildRights::takeIn);
    requirePlayersGuild(guild);
    GuildJoinStateSchema& member = entryOf(guild, request.memberid);
    const auto change = request.degrade ? relieve : member.isMember(MemberType::Member) ? promote : takeIn;
    change(player, guild, member, request.type);
    reply.guildId = guild.Id();
    reply.memberId = request.memberid;
    reply.type = request.type;
}

// Whether somebody has been a member for a while, or has earned more there than by his attendance.
// Others may join another guild at once: a leader could let newcomers in and send them away, to keep them out
// of all guilds.
bool hasTakenPart(const GuildJoinStateSchema& member) {
    constexpr uint32_t shortest = 3600; // seconds
    return member.totalContribution > GuildLife::rules().contribution_attendance ||
           TimeUtil::GetCurrentUSec() >= member.joined + shortest;
}

void ban(Player& player, const GuildBanMember& request, GuildBanMember::Result& reply) {
    Guild& guild = GuildLife::need(player, GuildRights::takeIn);
    requirePlayersGuild(guild);
    const GuildJoinStateSchema& member = entryOf(guild, request.memberid);
    reply.guildId = guild.Id();
    reply.memberId = request.memberid;
    const bool isIn = member.isMember(MemberType::Member);
    if (isIn) requireAbove(player, guild, member);
    const bool isThere = player.server.accounts.ownerOf(request.memberid) != nullptr;
    if (isThere) refusals.of(player.server, request.memberid).add(guild.Id());
    logGuildDeed(player.server, guild, request.memberid, isIn ? "is sent away from" : "is not let into",
                 &player);
    if (!isIn) return refuse(player.server, guild, request.memberid, &player);
    const bool hasToWait = hasTakenPart(member);
    GuildLife::tell(player.server, guild, reply, &player); // also to him, while he is one of them
    GuildLife::remove(player.server, guild, request.memberid);
    if (!isThere) return; // his character is gone
    GuildLife::tellMembership(player.server, request.memberid);
    writeTo(player.server, guild, request.memberid,
            "<en>Your guild has sent you away<ko>길드에서 나오게 되었습니다");
    const GuildParameters& rules = GuildLife::rules();
    if (hasToWait) {
        GuildLife::holdBack(player.server, request.memberid, rules.cooltime_ban_join,
                            rules.cooltime_ban_contents, guild.Id());
    }
    GuildLife::report(player.server, guild, GuildNewsType::Leave, request.memberid,
                      nameOf(player, request.memberid));
}

const Answers members(ContentLockType::Guild, join, attend, changeRank, ban);
const Answers wayOut(leave);

} // namespace
} // namespace game
