/*
 * Builds the lists of the best characters that clients look at, and hands them out by kind. Level,
 * job and tower ranks are computed here from the teams of all accounts: a points function turns a
 * team into a number, rankAll sorts by it, and latest keeps the result in server state for five
 * seconds. The two contest kinds skip this and come from their own weekly rankings, for the
 * current game week.
 */
#include "server/subjects/Rankings.h"

#include <algorithm>
#include <map>

#include "core/time/TimeUtil.h"
#include "data/characters/JobTable.h"
#include "data/characters/levels/LevelTable.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "server/GameServer.h"
#include "server/accounts/Account.h"
#include "server/accounts/Accounts.h"
#include "state/TeamInfo.h"

namespace game {

using NetMsg::RankType;

namespace {

// By the whole part of a level and what is done of the next one.
float levelOf(const TeamInfo& team) {
    const std::string& curve = Data::LoadedTable<GameParameters>().monsterExpTableId;
    const float rate = Data::LoadedTable<LevelTable>().GetExpRate(curve, team.team.exp, GradeType::None);
    // Capped below one, so that a full bar still ranks behind the next level: level 10 at a rate
    // of 1 gives 10.999, a fresh level 11 gives 11.
    return static_cast<float>(team.level()) + std::min(rate, 0.999f);
}
float bestJobOf(const TeamInfo& team) {
    int32_t best = 0;
    for (const JobType job : Data::LoadedTable<JobTable>().list)
        best = std::max(best, team.team.GetJobLevel(job));
    return static_cast<float>(best);
}
float towerOf(const TeamInfo& team) {
    return team.infTower.present() ? static_cast<float>(team.infTower->GetCleared()) : 0;
}

// Whoever has nothing yet has no rank.
WeeklyRanking::Ranks rankAll(GameServer& server, float (*pointsOf)(const TeamInfo&)) {
    WeeklyRanking::Ranks ranks;
    auto& all = ranks.edit();
    for (const auto& [id, account] : server.accounts.all()) {
        for (const auto& team : account->teams) {
            const float points = pointsOf(*team);
            if (points <= 0) continue;
            all.push_back(std::make_shared<RankSchema>(team->Id()));
            all.back()->rankPoint = points;
        }
    }
    // Stable, so teams with equal points keep the order in which the accounts were walked. Their
    // places still differ: points of 7, 5 and 5 give 1, 2 and 3.
    std::ranges::stable_sort(all, std::greater(), &RankSchema::rankPoint);
    for (std::size_t i = 0; i < all.size(); ++i) all[i]->ranking = static_cast<uint32_t>(i + 1);
    return ranks;
}

// They are made anew once in a while, however many look at them.
struct MadeRanks {
    struct List {
        WeeklyRanking::Ranks ranks;
        int64_t until = 0; // ticks
    };
    std::map<RankType, List> all;
};
const SharedState<MadeRanks> madeRanks("maderanks");

const WeeklyRanking::Ranks& latest(GameServer& server, RankType type, float (*pointsOf)(const TeamInfo&)) {
    constexpr float seconds = 5;
    MadeRanks::List& made = madeRanks.of(server).all[type];
    const int64_t now = TimeUtil::NowTicks();
    // As until starts at 0, the first request builds the list. The reference returned below points
    // into the stored list, whose content is replaced by the first request after the five seconds.
    if (now >= made.until) made = {rankAll(server, pointsOf), now + TimeUtil::SecondsToTicks(seconds)};
    return made.ranks;
}

} // namespace

const WeeklyRanking::Ranks& Rankings::of(GameServer& server, RankType type) {
    switch (type) {
        case RankType::Level:
            return latest(server, type, levelOf);
        case RankType::JobLevel:
            return latest(server, type, bestJobOf);
        case RankType::InfTower:
            return latest(server, type, towerOf);
        case RankType::Arena:
            return arenaRanking.of(server).of(TimeUtil::getGameWeek());
        case RankType::ShowDownSingle:
            return showDownRanking.of(server).of(TimeUtil::getGameWeek());
        default:
            throw InvalidOperationException("rank.unknown");
    }
}

} // namespace game
