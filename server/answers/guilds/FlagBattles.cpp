// The season in which guilds carry off each other's flags. DungeonRooms.cpp has the rooms in which they meet.
#include <algorithm>
#include <utility>

#include "core/definitions/MonsterTeamFlagType.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/modes/GuildPvPRankRewardTable.h"
#include "data/parameters/GameParameters.h"
#include "messages/guildbattles/GuildPvP.h"
#include "records/base/SyncRows.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/Course.h"
#include "server/subjects/Announcements.h"
#include "server/subjects/contests/MissedPrizes.h"
#include "server/subjects/guilds/FlagSeason.h"
#include "server/subjects/guilds/GuildDungeons.h"
#include "state/guild/GuildSimpleInfo.h"

namespace game {

using namespace NetMsg;

// --- Its times ---

static constexpr int32_t closing = 600, hour = 3600, day = 24 * hour, week = 7 * day; // seconds

// Fights last at most until midnight: an endHour that is not after startHour counts as 24. From 10
// to 22 this gives 12 hours, or 43200 seconds; from 18 to 0 it gives 6 hours, or 21600.
static int32_t secondsOfFights() {
    const GuildPvPParameters& rules = Data::LoadedTable<GameParameters>().guildPvP;
    return ((rules.endHour > rules.startHour ? rules.endHour : 24) - rules.startHour) * hour;
}

// How long the present season has been running.
static int32_t secondsOfSeason() {
    const GuildPvPParameters& rules = Data::LoadedTable<GameParameters>().guildPvP;
    const auto [seconds, today] = TimeUtil::getSecsOfDay();
    // Both are made signed first, since the season may begin on a later weekday than today and the
    // difference is then negative.
    const int32_t days = static_cast<int32_t>(today) - static_cast<int32_t>(rules.dayOfWeek);
    // The second % brings a negative value into 0 to week - 1. If the season begins on day 5 at
    // 10:00 and it is day 1, 9:00, then -4 * 86400 + 32400 - 36000 is -349200; adding a week gives
    // 255600, which is 2 days and 23 hours.
    return ((days * day + seconds - rules.startHour * hour) % week + week) % week;
}

// Works out the season from the clock and the parameters alone. Nothing is stored, so a change of
// startHour, endHour or dayOfWeek takes effect at once, also for a season that is running.
FlagSeason FlagSeason::now() {
    const int32_t since = secondsOfSeason();
    // The clock counts in seconds here, in spite of the name GetCurrentUSec.
    const uint32_t began = TimeUtil::GetCurrentUSec() - static_cast<uint32_t>(since);
    // Seasons are numbered by whole weeks of the clock. The clock is read twice, so began can be a
    // second off; rounding to the nearest hour keeps the number steady: 604799 and 604800 both
    // give 168 hours, and so week 1. The last value, began, is only the start for phaseEndSec.
    FlagSeason season{static_cast<int32_t>((began + hour / 2) / hour / (week / hour)), {}, began};
    using enum GuildPvPSeasonPhase;
    int32_t end = secondsOfFights();
    // The order matters, as the second test uses the end that the first has moved. With fights of
    // 43200 seconds, 43500 is Closing until 43800, and 50000 is OffSeason until the week ends.
    // During the fights neither applies.
    if (since >= end) season.phase = Closing, end += closing;
    if (since >= end) season.phase = OffSeason, end = week;
    season.phaseEndSec += static_cast<uint32_t>(end);
    return season;
}

// Goes back a week for each season between that one and the present. For a later number, passed
// may be negative; the unsigned subtraction then wraps around to the right time in the future.
uint32_t FlagSeason::beginOfFights(int32_t number) {
    const int32_t passed = secondsOfSeason() + (now().number - number) * week;
    return TimeUtil::GetCurrentUSec() - static_cast<uint32_t>(passed);
}
uint32_t FlagSeason::endOfFights(int32_t number) {
    return beginOfFights(number) + static_cast<uint32_t>(secondsOfFights());
}

// Battles count during the fights and for the first longestStart seconds of Closing. If that were
// 60, they would count as long as at least 540 of the 600 seconds are left.
bool FlagSeason::counts() const {
    const uint32_t left = phaseEndSec - TimeUtil::GetCurrentUSec();
    return phase == GuildPvPSeasonPhase::InBattle ||
           (phase == GuildPvPSeasonPhase::Closing && left + Course::longestStart >= uint32_t{closing});
}

// --- What guilds have won in it ---

namespace {

struct Score {
    int32_t point = 0, win = 0, lose = 0, draw = 0;
    // Goes by battles and not by points, so a guild that has only lost still has a place, even
    // with 0 points.
    bool hasFought() const { return win + lose + draw > 0; }
};
Score scoreOf(const Guild& guild, int32_t season) {
    Score score;
    guild.info.GetGuildPvPScores(season, score.point, score.win, score.lose, score.draw);
    return score;
}

// Guilds that have ended since the fights of a season.
struct EndedGuilds {
    // These are copies of the guilds' data, since the guilds themselves are gone from the list by
    // the time they are ranked.
    std::vector<std::shared_ptr<GuildSchema>> rows;
    void sync(ISynchronizer& s) { syncRows(s, "rows", rows); }
};
const SharedState<EndedGuilds> endedGuilds("endedflagguilds");

} // namespace

// Keeps the score of a guild that ends, so that ranking can still count it and those below don't
// move up before they fetch their rewards. Must be called while the guild's info is still whole.
void FlagSeason::keepPlace(GameServer& server, const Guild& guild) {
    const FlagSeason season = now();
    // While the fights go on, an ended guild normally just drops out; it is kept then only if its
    // members are still owed prizes.
    const bool isOwed =
        season.phase != GuildPvPSeasonPhase::InBattle || MissedPrizes::areOwedToLeavers(server, guild);
    if (!isOwed || !scoreOf(guild, season.number).hasFought()) return;
    auto& rows = endedGuilds.of(server).rows;
    // Rows of other seasons go when a new one is added, so the list holds one season at a time and
    // can't grow forever.
    std::erase_if(rows, [&](const auto& each) { return each->guildPvPSeason != season.number; });
    rows.push_back(std::make_shared<GuildSchema>(guild.info));
}

// Of equal guilds the older one comes first. By their experience, as they are listed, they could change
// places between two members' rewards.
std::vector<std::shared_ptr<Guild>> FlagSeason::ranking(GameServer& server) const {
    // A copy of the list, so that the erasing and sorting below leave the server's own order
    // alone.
    std::vector<std::shared_ptr<Guild>> all = guilds.seenBy(server).all;
    for (const auto& row : endedGuilds.seenBy(server).rows) {
        // Such a guild has only its info filled in. Callers of ranking must not expect members in
        // it.
        all.push_back(std::make_shared<Guild>());
        all.back()->info = *row;
    }
    std::erase_if(all, [this](const auto& guild) { return !scoreOf(*guild, number).hasFought(); });
    // Points are negated so that more come first, while ids still rise. Guild 9 with 45 points
    // comes before 3 and 7 with 30 each, in that order.
    std::ranges::sort(all, {}, [this](const auto& guild) {
        return std::pair(-scoreOf(*guild, number).point, guild->Id());
    });
    return all;
}
// Counts from 1; 0 means that the guild has no place, because it hasn't fought in this season.
uint32_t FlagSeason::rankOf(GameServer& server, const Guild& guild) const {
    const auto all = ranking(server);
    const auto found = std::ranges::find(all, guild.Id(), [](const auto& each) { return each->Id(); });
    return found == all.end() ? 0 : static_cast<uint32_t>(found - all.begin() + 1);
}

namespace {

enum class Outcome : int8_t { Won, Drawn, Lost };

// What a guild gets for a battle that ended so.
struct Gain {
    int32_t points, experience, contribution; // the last one for each member who has fought
};
Gain gainOf(Outcome outcome) {
    const GuildPvPParameters& points = Data::LoadedTable<GameParameters>().guildPvP;
    const GuildParameters& rules = GuildLife::rules();
    switch (outcome) {
        case Outcome::Won:
            return {points.winner_point, rules.exp_guildPvPWin, rules.contribution_guildpvp_win};
        case Outcome::Drawn:
            // A draw brings the experience of a defeat, but has its own points and contribution.
            return {points.draw_point, rules.exp_guildPvPLose, rules.contribution_guildpvp_draw};
        case Outcome::Lost:
            break;
    }
    return {points.loser_point, rules.exp_guildPvPLose, rules.contribution_guildpvp_lose};
}

// Books one battle for one side; count calls it once for each guild that still exists.
void countFor(GameServer& server, Guild& guild, const Guild& enemy, Outcome outcome,
              const std::vector<uint64_t>& players) {
    const Gain gain = gainOf(outcome);
    // The battle goes to the season that runs when it is counted, not when it began. As Closing
    // belongs to the same season, late battles still land in the right one.
    const int32_t season = FlagSeason::now().number;
    Score score = scoreOf(guild, season);
    score.point += gain.points;
    score.win += outcome == Outcome::Won;
    score.draw += outcome == Outcome::Drawn;
    score.lose += outcome == Outcome::Lost;
    guild.info.SetGuildPvPScores(season, score.point, score.win, score.lose, score.draw);
    GuildLife::gainExp(server, guild, gain.experience);
    GuildMerits::addActivity(guild, GuildLife::rules().activepoint_guildpvp);
    std::vector<uint64_t> members;
    // The players are those of both sides. Only the guild's present members get the contribution,
    // so one who left during the battle gets none from it.
    std::ranges::copy_if(players, std::back_inserter(members),
                         [&](uint64_t id) { return guild.findMember(id) != nullptr; });
    GuildMerits::add(server, guild, members, gain.contribution);
    // A draw has no news of its own, so it changes the scores without a report.
    if (outcome == Outcome::Drawn) return;
    const auto news = outcome == Outcome::Won ? GuildNewsType::GuildPvPWin : GuildNewsType::GuildPvPLose;
    GuildLife::report(server, guild, news, enemy.Id(), *enemy.Name());
}

} // namespace

bool FlagSeason::count(GameServer& server, Guild& first, Guild& second, int32_t winTeamFlag,
                       const std::vector<uint64_t>& players) {
    // The smaller id comes first, so that 3 against 7 and 7 against 3 share one key and are
    // counted together.
    const std::pair both{std::min(first.Id(), second.Id()), std::max(first.Id(), second.Id())};
    // Stands before all changes: if the battle is not to count, neither guild gets anything and
    // the caller hears false.
    if (!GuildMerits::countBattle(server, format("{0} {1}", both.first, both.second), 5)) return false;
    // The first guild is side 0, the second side 1. With a winTeamFlag of 1, the first has lost
    // and the second has won.
    const auto outcomeFor = [=](int32_t side) {
        if (winTeamFlag == MonsterTeamFlagType::Draw) return Outcome::Drawn;
        return winTeamFlag == side ? Outcome::Won : Outcome::Lost;
    };
    const auto isThere = [&](const Guild& guild) { return guilds.of(server).find(guild.Id()) != nullptr; };
    // A guild may have ended meanwhile. The battle still counts for the other one.
    if (isThere(first)) countFor(server, first, second, outcomeFor(0), players);
    if (isThere(second)) countFor(server, second, first, outcomeFor(1), players);
    return true;
}

// --- What clients ask ---

namespace {

void getRanking(Player& player, const GetGuildPvPRanking&, GetGuildPvPRanking::Result& reply) {
    // Used for the whole reply, so that the phase, the list and the player's own rank belong to
    // the same season even if it changes meanwhile.
    const FlagSeason season = FlagSeason::now();
    reply.season = season.number;
    reply.phase = season.phase;
    reply.phaseEndSec = season.phaseEndSec;
    reply.rankings = std::vector<std::shared_ptr<GuildPvPRankingInfo>>();
    const auto shown = static_cast<uint32_t>(Data::LoadedTable<GameParameters>().guildPvP.dispRankingCount);
    uint32_t rank = 0;
    for (const auto& guild : season.ranking(player.server)) {
        // The rank is raised before the test: with 100 to be shown, the guild of rank 100 is still
        // added and the one after it ends the loop.
        if (++rank > shown) break;
        reply.rankings.edit().push_back(std::make_shared<GuildPvPRankingInfo>(
            guild->GetSimpleInfo(), scoreOf(*guild, season.number).point, rank));
    }
    // Looked up apart from the list, since the player's own guild may stand below the last rank
    // shown. Without a guild, the fields for it stay as they are.
    const auto own = guilds.seenBy(player).of(player.team->Id());
    if (!own) return;
    const Score score = scoreOf(*own, season.number);
    reply.myGuildPoint = score.point;
    reply.myGuildPvPWin = score.win;
    reply.myGuildPvPLose = score.lose;
    reply.myGuildPvPDraw = score.draw;
    reply.myGuildRank = season.rankOf(player.server, *own);
}

// Gives the reward of the last season, once, to those who were members during that season. Otherwise new
// members could be let in just for the prize.
void receiveReward(Player& player, const ReceiveGuildPvPRankingReward&,
                   ReceiveGuildPvPRankingReward::Result& reply) {
    const Guild& guild = GuildLife::need(player);
    const FlagSeason season = FlagSeason::now();
    // Not yet during Closing, because late battles can still change the ranks then.
    require(season.phase == GuildPvPSeasonPhase::OffSeason, "guildpvp.notover");
    // The season is noted with the player and not with the guild, so changing guilds doesn't bring
    // a second reward.
    require(player.team->team.guildPvPRewardReceivedSeason != season.number, "guildpvp.claimed");
    const uint32_t end = FlagSeason::endOfFights(season.number);
    require(guild.findMember(player.team->Id())->joined < end, "guildpvp.joinedlater");
    const auto* const row =
        Data::GetTable<GuildPvPRankRewardTable>()->getRankReward(season.rankOf(player.server, guild));
    // Also refuses guilds whose rank has no row in the table. It comes before the season is noted,
    // so a refused player has not used up his claim.
    require(row != nullptr, "guildpvp.norank");
    player.team->team.guildPvPRewardReceivedSeason = reply.receivedSeason = season.number;
    reply.reward = Course::createReward(player, *row->rewardId);
    player.reward(reply.reward.get());
}

// --- All who play hear of a new phase ---

struct ToldPhase {
    // No season told yet; tellPhase then only notes the present one.
    int32_t season = -1;
    GuildPvPSeasonPhase phase{};
};
const SharedState<ToldPhase> toldPhase("toldflagphase");

void tellPhase(GameServer& server) {
    if (server.byCharacter.empty()) return; // there may be no tables yet
    const FlagSeason season = FlagSeason::now();
    // Stores the present phase and hands back the one before in one step, so each change is told
    // once.
    const ToldPhase told = std::exchange(toldPhase.of(server), {season.number, season.phase});
    // The first run has nothing to compare with, and telling then would announce a phase that may
    // have begun long ago.
    if (told.season == -1 || (told.season == season.number && told.phase == season.phase)) return;
    // Only a new season sends the missed prizes; a step to Closing or OffSeason within the same
    // season is just told.
    if (told.season != season.number) MissedPrizes::sendToAll(server);
    GuildPvPStateNotify notify;
    notify.season = season.number;
    notify.phase = season.phase;
    notify.phaseEndSec = season.phaseEndSec;
    tellAll(server, notify);
}

const Chore phases(tellPhase);
// The ranking may be seen without ContentLockType::Guild, which applies only to fetching the
// reward.
const Answers views(getRanking);
const Answers flagBattles(ContentLockType::Guild, receiveReward);

} // namespace
} // namespace game
