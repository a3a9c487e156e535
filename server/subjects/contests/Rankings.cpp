#include "server/subjects/contests/Rankings.h"

#include <algorithm>
#include <map>

#include "core/time/TimeUtil.h"
#include "data/characters/JobTable.h"
#include "data/characters/levels/LevelTable.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/operators/Operators.h"
#include "state/TeamInfo.h"

namespace game {

using NetMsg::RankType;

namespace {

// The character's level with what is done of the next one behind the point.
float levelOf(const TeamInfo& team) {
    const std::string& curve = Data::LoadedTable<GameParameters>().monsterExpTableId;
    const float rate = Data::LoadedTable<LevelTable>().GetExpRate(curve, team.team.exp, GradeType::None);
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

// Its column in the table of characters, null for what has its own list.
const char* columnOf(RankType type) {
    return type == RankType::Level      ? "level"
           : type == RankType::JobLevel ? "jobLevel"
           : type == RankType::InfTower ? "tower"
                                        : nullptr;
}

std::shared_ptr<RankSchema> rankOf(uint64_t teamId, float points, std::size_t place) {
    auto rank = std::make_shared<RankSchema>(teamId);
    rank->rankPoint = points;
    rank->ranking = static_cast<uint32_t>(place);
    return rank;
}

// Rankings are kept for a while, so that it does not matter how many players look at them.
struct MadeRanks {
    struct List {
        WeeklyRanking::Ranks ranks;
        int64_t until = 0; // ticks
    };
    std::map<RankType, List> all;
};
const SharedState<MadeRanks> madeRanks("maderanks");

// The place of a character behind the best. To count all before it takes long when there are a million, and
// everybody waits for that.
struct OwnPlace {
    std::size_t place = 0;
    int64_t until = 0; // ticks
};
const CharacterState<std::map<RankType, OwnPlace>> ownPlaces("ownplaces");

// The condition, in a query of the table of characters, for those who have a rank.
std::string isRanked(GameServer& server) {
    std::string barred;
    for (const uint64_t id : Operators::barredCharacters(server))
        barred += (barred.empty() ? "" : ",") + toText(static_cast<int64_t>(id));
    return "id NOT IN (" + barred + ")";
}

// The week to which the floors in the table belong. In a new week they are all reset, including those of
// players who are away.
struct TowerWeek {
    int32_t week = 0; // of what the table of characters has
    void sync(ISynchronizer& s) { s.sync("week", week); }
};
const SharedState<TowerWeek> towerWeek("towerweek");

void forgetLastWeek(GameServer& server) {
    const int32_t now = TimeUtil::getGameWeek(), before = std::exchange(towerWeek.of(server).week, now);
    if (before != 0 && before != now) // an older server has written no week: it may be this one's
        server.accounts.change(
            [](Database& accounts) { accounts.run("UPDATE characters SET tower = 0 WHERE tower > 0"); });
}
const Chore weeks(forgetLastWeek, Chore::onceInSecond);

const WeeklyRanking::Ranks& latest(GameServer& server, RankType type) {
    constexpr float seconds = 5;
    MadeRanks::List& made = madeRanks.of(server).all[type];
    const int64_t now = TimeUtil::NowTicks();
    if (now < made.until) return made.ranks;
    made = {{}, now + TimeUtil::SecondsToTicks(seconds)};
    forgetLastWeek(server);
    server.accounts.saveChanges();
    const auto rows = server.accounts.database().select<uint64_t, float>(
        format("SELECT id, {0} FROM characters WHERE {0} > 0 AND {1} ORDER BY {0} DESC, id LIMIT 100",
               columnOf(type), isRanked(server)));
    auto& all = made.ranks.edit();
    for (const auto& [teamId, points] : rows) all.push_back(rankOf(teamId, points, all.size() + 1));
    return made.ranks;
}

} // namespace

Rankings::Points Rankings::pointsOf(const TeamInfo& team) {
    if (team.team.deletedTime != 0) return {}; // it would keep its place and its title for ever
    return {levelOf(team), bestJobOf(team), towerOf(team)};
}

const WeeklyRanking::Ranks& Rankings::best(GameServer& server, RankType type) {
    if (columnOf(type)) return latest(server, type);
    switch (type) {
        case RankType::Arena:
            return arenaRanking.of(server).of(TimeUtil::getGameWeek());
        case RankType::ShowDownSingle:
            return showDownRanking.of(server).of(TimeUtil::getGameWeek());
        default:
            throw InvalidOperationException("rank.unknown");
    }
}

std::shared_ptr<RankSchema> Rankings::find(GameServer& server, RankType type, uint64_t teamId) {
    const auto among = WeeklyRanking::find(best(server, type), teamId);
    const char* const column = columnOf(type);
    if (among || !column) return among;
    auto& accounts = server.accounts.database();
    const std::string ranked = isRanked(server);
    const auto rows = accounts.select<float>(
        format("SELECT {0} FROM characters WHERE id = ? AND {0} > 0 AND {1}", column, ranked), teamId);
    if (rows.empty()) return nullptr;
    OwnPlace& own = ownPlaces.of(server, teamId)[type];
    const int64_t now = TimeUtil::NowTicks();
    if (now >= own.until) {
        constexpr float seconds = 60;
        // Of equal characters only the first thousand are counted. There may be any number of newcomers, and
        // the query would hold up everybody.
        const auto counted = accounts.select<std::size_t>(
            format("SELECT (SELECT count(*) FROM characters WHERE {0} > own.{0} AND {1})"
                   " + (SELECT count(*) FROM"
                   " (SELECT 1 FROM characters WHERE {0} = own.{0} AND id <= own.id AND {1} LIMIT 1000))"
                   " FROM characters AS own WHERE id = ?",
                   column, ranked),
            teamId);
        own = {std::get<0>(counted.at(0)), now + TimeUtil::SecondsToTicks(seconds)};
    }
    return rankOf(teamId, std::get<0>(rows[0]), own.place);
}

} // namespace game
