#include "server/subjects/guilds/GuildDungeons.h"

#include <algorithm>

#include "core/ids/Uid.h"
#include "core/random/MersenneTwister.h"
#include "core/time/IsToday.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldRewardTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/GuildFieldData.h"
#include "data/framework/Data.h"
#include "data/parameters/GuildParameters.h"
#include "engine/loop/FrameLoop.h"
#include "messages/guildbattles/GuildExpDungeons.h"
#include "messages/guildbattles/GuildRaids.h"
#include "messages/guildlife/GuildMemberContributionNotify.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/mail/MailSchema.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/Tickets.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/events/RewardsOfDay.h"
#include "server/subjects/guilds/SampleGuilds.h"
#include "server/subjects/operators/ClosedContents.h"
#include "server/subjects/social/Mailbox.h"
#include "state/rewards/RewardInfoCreator.h"

namespace game {

using namespace NetMsg;

namespace {

// What the guilds' own records do not keep.
struct Openings {
    List<uint64_t> running; // raids and dungeons whose end is still to be told
    List<uint64_t> visited;
    List<std::shared_ptr<GuildRaidParticipant>> participants; // the rows of all guilds
    bool isRestored = false;                                  // the guilds have them

    void sync(ISynchronizer& s) {
        s.sync("running", running);
        s.sync("visited", visited);
        s.sync("participants", participants);
    }
};
const SharedState<Openings> openings("guildopenings");

bool has(const List<uint64_t>& ids, uint64_t id) {
    return std::ranges::count(ids, id) > 0;
}
// False when it was told already.
bool finish(GameServer& server, uint64_t id) {
    Openings& all = openings.of(server);
    return has(all.running, id) && std::erase(all.running.edit(), id) > 0;
}

// --- Opening ---

const FieldInfoData& needOpening(const Player& player, const Guild& guild, const FieldData& field) {
    const FieldInfoData* const info = Data::FieldInfoTable()->Get(field.id);
    require(info && !info->isDevelopState(), "dungeon.closed");
    require(!ClosedContents::isClosed(player, ContentLockType::Map, field.id), "dungeon.closed");
    const auto [seconds, day] = TimeUtil::getSecsOfDay();
    require(FieldInfoDataExtension::IsAvailableTime2(info, seconds, day), "dungeon.closed");
    require(guild.Level >= info->reqGuildLevel, "guild.toolow");
    require(guild.info.hasSkylight(info->reqSkylight), "guild.noskylight");
    return *info;
}

// The sky lights that a member of one of the sample game's guilds has used to open something.
struct UsedLights {
    uint64_t guild = 0;
    uint32_t joined = 0; // USec; what he has given counts anew each time that he joins
    int32_t sum = 0;
    void sync(ISynchronizer& s) {
        s.sync("guild", guild);
        s.sync("joined", joined);
        s.sync("sum", sum);
    }
};
const CharacterState<UsedLights> usedLights("usedguildlights");

// In those guilds each opens only what he has given enough for himself. Whoever gives one raid stone may open
// there, and nobody can take that from him when he wastes what the others have given.
void payFromOwnGifts(const Player& player, const Guild& guild, int32_t lights) {
    if (!SampleGuilds::decidesFor(guild)) return;
    const GuildJoinStateSchema& member = *guild.findMember(player.team->Id());
    UsedLights& used = usedLights.of(player);
    if (used.guild != guild.Id() || used.joined != member.joined) used = {guild.Id(), member.joined};
    require(int64_t{used.sum} + lights <= member.totalSkylight, "guild.ownskylight");
    used.sum += lights;
}

template <class Record>
std::shared_ptr<Record> open(GameServer& server, Guild& guild, const FieldInfoData& info) {
    auto made = std::make_shared<Record>();
    made->Id = Uid::genUnique();
    made->guildId = guild.Id();
    made->fieldId = info.id;
    made->created = TimeUtil::GetCurrentUSec();
    made->timeLimit = made->created + static_cast<uint32_t>(std::max(info.duration, info.cooltime));
    guild.removeSkylight(info.reqSkylight);
    openings.of(server).running.edit().push_back(made->Id);
    return made;
}

// Members look back at the last ones for some time.
void forgetOld(GameServer& server, Guild& guild) {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    const uint32_t kept =
        static_cast<uint32_t>(GuildLife::rules().clearGarbageDays) * TimeUtil::Const_SecPerDay;
    std::erase_if(guild.expDungeons, [=](const auto& each) { return each->created + kept < now; });
    std::erase_if(guild.raids, [&](const auto& each) {
        if (each->timeLimit + kept >= now) return false;
        guild.RemoveGuildRaidParticipants(each->Id);
        std::erase_if(openings.of(server).participants.edit(),
                      [&](const auto& row) { return row->raidId == each->Id; });
        return true;
    });
}

} // namespace

std::shared_ptr<GuildRaidSchema> GuildDungeons::openRaid(Player& player, const FieldData& field) {
    Guild& guild = GuildLife::need(player, mayOpen);
    const FieldInfoData& info = needOpening(player, guild, field);
    for (const auto& each : guild.raids) {
        if (each->fieldId != field.id) continue;
        require(!each->isActive(), "guildexpdungeon.runs"); // another member was quicker
        require(!each->isInCooltime(), "guildraid.rests");
    }
    payFromOwnGifts(player, guild, info.reqSkylight);
    forgetOld(player.server, guild);
    const auto raid = open<GuildRaidSchema>(player.server, guild, info);
    raid->remainHp = 1;
    guild.addRaid(raid);
    GuildMerits::addActivity(guild, GuildLife::rules().activepoint_raid_open);
    GuildLife::report(player.server, guild, GuildNewsType::RaidCreated, raid->Id, field.id);
    return raid;
}

std::shared_ptr<GuildExpDungeonSchema> GuildDungeons::openExpDungeon(Player& player, const FieldData& field) {
    Guild& guild = GuildLife::need(player, mayOpen);
    const FieldInfoData& info = needOpening(player, guild, field);
    int32_t openedToday = 0;
    for (const auto& each : guild.findExpDungeonByFieldId(field.id)) {
        require(!each->isActive(), "guildexpdungeon.runs");
        if (isToday(each->created)) ++openedToday;
    }
    require(openedToday < GuildLife::rules().maxExpDungeonPerDay, "guildexpdungeon.nomore");
    payFromOwnGifts(player, guild, info.reqSkylight);
    forgetOld(player.server, guild);
    const auto dungeon = open<GuildExpDungeonSchema>(player.server, guild, info);
    guild.addExpDungeon(dungeon);
    GuildLife::report(player.server, guild, GuildNewsType::ExpDungeonOpen, dungeon->Id, field.id);
    return dungeon;
}

// --- What members do there ---

// The server's end, or a standstill, has sent all home, and may have lasted for hours.
template <class Record>
static void giveWholeTime(const std::shared_ptr<Record>& interrupted, uint32_t from) {
    if (!interrupted) return;
    interrupted->timeLimit += from - interrupted->created;
    interrupted->created = from;
}

// Ends openings from a time when the clock was ahead. Else they would rest, or be open once more, until that
// time comes.
static void endLaterOnes(GameServer& server, const Guild& guild, const auto& records) {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    for (const auto& each : records) {
        if (each->created <= now) continue;
        guilds.of(server).willChange(guild);
        each->created = now - (each->timeLimit - each->created);
        each->timeLimit = now;
    }
}

void GuildDungeons::beginAgain(GameServer& server, double seconds) {
    const uint32_t from = TimeUtil::GetCurrentUSec() + static_cast<uint32_t>(seconds);
    for (const uint64_t id : openings.of(server).running) {
        for (const auto& guild : guilds.of(server).all) {
            if (!guild->findRaid(id) && !guild->findExpDungeon(id)) continue;
            guilds.of(server).willChange(*guild);
            giveWholeTime(guild->findRaid(id), from);
            giveWholeTime(guild->findExpDungeon(id), from);
        }
    }
}

static void restore(GameServer& server, Openings& all) {
    if (std::exchange(all.isRestored, true)) return;
    GuildDungeons::beginAgain(server);
    for (const auto& guild : guilds.of(server).all) {
        endLaterOnes(server, *guild, guild->raids);
        endLaterOnes(server, *guild, guild->expDungeons);
    }
    for (const auto& row : all.participants) {
        for (const auto& guild : guilds.of(server).all) {
            if (guild->findRaid(row->raidId)) guild->AddParticipant(row);
        }
    }
}

void GuildDungeons::countHit(GameServer& server, Guild& guild, uint64_t raidId, uint64_t teamId,
                             float damage) {
    int32_t rank = 0;
    auto row = guild.GetGuildRaidParticipant(raidId, teamId, rank);
    if (!row) {
        Openings& all = openings.of(server);
        restore(server, all); // else he has two rows, when the server has just started
        row = guild.GetGuildRaidParticipant(raidId, teamId, rank);
        if (!row) {
            row = std::make_shared<GuildRaidParticipant>(teamId, "", raidId);
            guild.AddParticipant(row);
            all.participants.edit().push_back(row);
        }
    }
    row->dmg += damage;
}

void GuildDungeons::countVisit(GameServer& server, uint64_t dungeonId) {
    List<uint64_t>& visited = openings.of(server).visited;
    if (!has(visited, dungeonId)) visited.edit().push_back(dungeonId);
}

void GuildDungeons::countReward(GameServer& server, GuildRaidParticipant& participant) {
    openings.of(server); // which has his row: else it is only saved later, and a server's end pays him twice
    --participant.rewardCount;
}

// --- The end ---

namespace {

int32_t expOf(const GuildContentSchema& opening) {
    const FieldInfoData* const info = opening.infodata();
    return info ? info->successExp : 0;
}

// Sends the reward by mail, also to those who do not play now.
void mailReward(GameServer& server, const GuildRaidSchema& raid, const TeamInfo& team,
                const RewardData* row) {
    const auto reward = RewardInfoCreator::createRewardInfo(MersenneTwister::instance, team, -1,
                                                            RewardInfoCreator::BonusInfo::Null, row, 0);
    if (!reward) return;
    const auto mail = Mailbox::write(team.Id(), MailType::GuildRaidReward);
    mail->msg = format("{0}/{1}", TimeUtil::USecToTick(raid.created), raid.data()->bossType().ToString());
    Mailbox::enclose(*mail, *reward);
    Mailbox::send(server, mail);
}

// Limits the rewards of a raid for each player. He could join one new guild after the other, where the boss
// can always be called.
bool hasRewardLeft(GameServer& server, uint64_t teamId, const GuildRaidSchema& raid) {
    return takeReward(server, teamId, *raid.fieldId, 3);
}

// Sends home who is still on his way there. The guild has heard of the end, and he would wait for it.
void turnBackLate(GameServer& server, const GuildContentSchema& ended) {
    for (Player* const each : server.playersOf(*ended.fieldId, ended.Id)) {
        if (!each->battle) FrameLoop::guarded("the way home", [&] { Tickets::comeTooLate(*each); });
    }
}

struct Participant {
    std::shared_ptr<GuildRaidParticipant> row;
    std::shared_ptr<TeamInfo> team; // none for the people of the sample game
};
// The players who have fought in the raid, including those who were removed from the guild just before the
// end.
std::vector<Participant> participantsOf(GameServer& server, const Guild& guild, const GuildRaidSchema& raid) {
    std::vector<Participant> all;
    const auto* const rows = guild.GetGuildRaidParticipantsByRaid(raid.Id);
    if (!rows) return all;
    auto best = *rows; // no more than there are places: others may have come for one blow, and left again
    std::ranges::stable_sort(best, std::ranges::greater(), [](const auto& row) { return row->dmg; });
    best.resize(std::min<std::size_t>(best.size(), GuildLife::rules().GetMaxMemberNum(guild.Level)));
    for (const auto& row : best) all.push_back({row, server.accounts.character(row->teamId)});
    return all;
}

// Mails the rewards of a raid. Gives the ids of the participants who are members by now.
std::vector<uint64_t> pay(GameServer& server, const Guild& guild, const GuildRaidSchema& raid,
                          const std::vector<Participant>& participants) {
    std::vector<uint64_t> all;
    for (const auto& [row, team] : participants) {
        if (guild.findMember(row->teamId)) all.push_back(row->teamId);
        if (!raid.isCleared() || !team || !hasRewardLeft(server, row->teamId, raid)) continue;
        mailReward(server, raid, *team, Data::FieldRewardTable()->GetCommonReward(*raid.fieldId, 0));
        int32_t rank = 0;
        guild.GetGuildRaidParticipant(raid.Id, row->teamId, rank);
        row->rewardCount = Data::FieldRewardTable()->GetRewardByRank(*raid.fieldId, 0, rank) ? 1 : 0;
    }
    return all;
}

} // namespace

void GuildDungeons::end(GameServer& server, Guild& guild, GuildRaidSchema& raid) {
    const auto fighters = participantsOf(server, guild, raid); // a disk that fails is asked again in a second
    if (!finish(server, raid.Id)) return;
    const GuildParameters& rules = GuildLife::rules();
    const bool isWon = raid.isCleared();
    const auto participants = pay(server, guild, raid, fighters);
    if (isWon) {
        GuildLife::gainExp(server, guild, expOf(raid));
        GuildMerits::addActivity(guild, rules.activepoint_raid_success);
    }
    GuildMerits::add(server, guild, participants,
                     isWon ? rules.contribution_raid_win : rules.contribution_raid_lose);
    GuildLife::report(server, guild, isWon ? GuildNewsType::RaidSuccess : GuildNewsType::RaidFailed, raid.Id,
                      *raid.fieldId);
    GuildRaidBattleResult result;
    result.guildId = guild.Id();
    result.raidId = raid.Id;
    result.winTeamFlag = isWon ? 0 : 1;
    result.newexp = guild.Exp();
    GuildLife::tell(server, guild, result);
    turnBackLate(server, raid);
}

void GuildDungeons::end(GameServer& server, Guild& guild, GuildExpDungeonSchema& dungeon) {
    if (!finish(server, dungeon.Id)) return;
    List<uint64_t>& visited = openings.of(server).visited;
    if (has(visited, dungeon.Id)) {
        std::erase(visited.edit(), dungeon.Id);
        GuildLife::gainExp(server, guild, expOf(dungeon));
    }
    GuildLife::report(server, guild, GuildNewsType::ExpDungeonClose, dungeon.Id, *dungeon.fieldId);
    GuildExpDungeonResult result;
    result.guildId = guild.Id();
    result.dungeonId = dungeon.Id;
    result.newexp = guild.Exp();
    GuildLife::tell(server, guild, result);
    turnBackLate(server, dungeon);
}

// --- What happens by itself ---

namespace {

// Forgets a dungeon whose guild has ended.
void forget(Openings& all, uint64_t id) {
    std::erase(all.running.edit(), id);
    std::erase(all.visited.edit(), id);
    std::erase_if(all.participants.edit(), [=](const auto& row) { return row->raidId == id; });
}

// Sends a reward that the player has not taken by mail.
void mailLeftReward(GameServer& server, const Guild& guild, const GuildRaidSchema& raid,
                    GuildRaidParticipant& participant) {
    const auto team = server.accounts.character(participant.teamId); // first, as the disk may fail
    participant.rewardCount = 0;
    int32_t rank = 0;
    guild.GetGuildRaidParticipant(raid.Id, participant.teamId, rank);
    const auto* const row = Data::FieldRewardTable()->GetRewardByRank(*raid.fieldId, 0, rank);
    if (team) mailReward(server, raid, *team, row);
}

// Sends the reward of an earlier raid by mail. The guild's window only offers it until the next raid can be
// opened.
void mailOldReward(GameServer& server, GuildRaidParticipant& participant) {
    for (const auto& guild : guilds.seenBy(server).all) {
        const auto raid = guild->findRaid(participant.raidId);
        if (raid && !raid->isInCooltime()) mailLeftReward(server, *guild, *raid, participant);
    }
}

int32_t winnerOf(const GuildRaidSchema& raid) {
    return raid.isCleared() ? BattleRules::characterSide : BattleRules::monsterSide;
}
int32_t winnerOf(const GuildExpDungeonSchema&) {
    return BattleRules::characterSide;
}

// The battle there ends with its opening, also while its players still get ready. Whoever came into it later
// would hear of no end.
template <class Record>
void watch(GameServer& server, Guild& guild, const std::shared_ptr<Record>& opening) {
    if (!opening) return;
    opening->curPlayers = static_cast<int32_t>(server.playersOf(*opening->fieldId, opening->Id).size());
    if (opening->isActive()) return;
    if (const FieldBattle* const battle = server.findBattle(*opening->fieldId, opening->Id))
        battle->course->end(winnerOf(*opening));
    GuildDungeons::end(server, guild, *opening); // nobody may be there
}

void watchAll(GameServer& server) {
    Openings& all = openings.of(server);
    restore(server, all);
    for (const uint64_t id : std::vector(all.running.begin(), all.running.end())) {
        bool isThere = false;
        for (const auto& guild : std::vector(guilds.of(server).all)) {
            const auto raid = guild->findRaid(id);
            const auto dungeon = guild->findExpDungeon(id);
            if (!raid && !dungeon) continue;
            isThere = true;
            guilds.of(server).willChange(*guild);
            watch(server, *guild, raid);
            watch(server, *guild, dungeon);
        }
        if (!isThere) forget(all, id);
    }
    for (const auto& row : all.participants) {
        if (row->rewardCount > 0) mailOldReward(server, *row);
    }
}
const Chore ends(watchAll, Chore::onceInSecond);

} // namespace

void GuildDungeons::mailLeftRewards(GameServer& server, const Guild& guild) {
    Openings& all = openings.of(server);
    restore(server, all);
    for (const auto& row : all.participants) {
        const auto raid = row->rewardCount > 0 ? guild.findRaid(row->raidId) : nullptr;
        if (raid) mailLeftReward(server, guild, *raid, *row);
    }
}

// --- Merits ---

void GuildMerits::add(GameServer& server, Guild& guild, const std::vector<uint64_t>& members,
                      int32_t points) {
    GuildMemberContributionNotify notify;
    notify.guildId = guild.Id();
    const int32_t week = TimeUtil::getGameWeek();
    for (const uint64_t id : members) {
        const auto member = guild.findMember(id);
        if (!member) continue;
        member->AddContribution(week, points);
        if (Player* const player = server.findPlayer(id))
            Deed{AchievementTaskType::GuildContribution, {}, points}.tell(*player);
        notify.Add(id, week, member->GetControbution(week), member->totalContribution, member->totalSkylight);
    }
    if (notify.Count() > 0) GuildLife::tell(server, guild, notify);
}

static const SharedState<RewardsOfDay> battlesOfDay("guildbattlesofday");

bool GuildMerits::countBattle(GameServer& server, const std::string& battle, int32_t most) {
    return battlesOfDay.of(server).take(battle, most);
}

void GuildMerits::addActivity(Guild& guild, int32_t points) {
    const int32_t today = TimeUtil::getGameDay();
    guild.info.activePoint = guild.info.GetActivePoint(today) + points;
    guild.info.activePointDay = today;
}

} // namespace game
