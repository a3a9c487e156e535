// Who is the best at what, where somebody is, and who behaves badly.
#include <algorithm>
#include <map>

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "data/characters/JobTable.h"
#include "data/characters/levels/LevelTable.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "messages/character/Profile.h"
#include "messages/datastore/Reports.h"
#include "messages/moba/Rankings.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/WeeklyRanking.h"

namespace game {
namespace {

using namespace NetMsg;

// --- Rankings ---

// By the whole part of a level and what is done of the next one.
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

WeeklyRanking::Ranks latest(GameServer& server, RankType type, float (*pointsOf)(const TeamInfo&)) {
    constexpr float seconds = 5;
    MadeRanks::List& made = madeRanks.of(server).all[type];
    const int64_t now = TimeUtil::NowTicks();
    if (now >= made.until) made = {rankAll(server, pointsOf), now + TimeUtil::SecondsToTicks(seconds)};
    return made.ranks;
}

WeeklyRanking::Ranks ranksOf(GameServer& server, RankType type) {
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

void getRanking(Player& player, const Rank_GetInfo& request, Rank_GetInfo::Result& reply) {
    constexpr std::size_t most = 100;
    auto ranks = ranksOf(player.server, request.rankType);
    if (const auto own = WeeklyRanking::find(ranks, player.team->Id())) {
        reply.myRanking = own->ranking;
        reply.myRankPoint = own->rankPoint;
    }
    if (ranks.size() > most) ranks.edit().resize(most);
    reply.topRanks = std::move(ranks);
}

// --- Places ---

void getLocation(Player& player, const GetPlayerLocation& request, GetPlayerLocation::Result& reply) {
    reply.teamId = request.teamId;
    reply.channel = -1;
    const Player* const other = player.server.findPlayer(request.teamId);
    if (!other) return;
    reply.connected = true;
    reply.fieldId = other->fieldId;
    if (other->inOpenField()) reply.channel = static_cast<int32_t>(other->room);
}

// --- Reports, for whoever keeps order ---

struct BadPlayers {
    struct Report : ISyncObjectNullable {
        uint64_t reporterId = 0, badUserId = 0;
        uint32_t time = 0; // USec
        Text desc;
        void sync(ISynchronizer& s) override {
            s.sync("reporterId", reporterId);
            s.sync("badUserId", badUserId);
            s.sync("time", time);
            s.sync("desc", desc);
        }
    };
    List<std::shared_ptr<Report>> reports; // the last one is the newest
    void sync(ISynchronizer& s) { s.sync("reports", reports); }
};
const SharedState<BadPlayers> badPlayers("badplayers");

// Whoever sends it is the reporter, whatever it says.
void reportBadUser(Player& player, const BadUserReport& request) {
    constexpr std::size_t longest = 2000, most = 1000;
    constexpr uint32_t pause = 10; // seconds between two of the same player
    const uint64_t own = player.team->Id();
    const auto bad = player.server.accounts.character(request.badUserId);
    require(bad && request.badUserId != own, "character.notfound");
    require(!request.desc.empty() && request.desc->size() <= longest, "report.invalid");
    auto& reports = badPlayers.of(player).reports.edit();
    const uint32_t now = TimeUtil::GetCurrentUSec();
    require(
        std::ranges::none_of(
            reports, [&](const auto& each) { return each->reporterId == own && now < each->time + pause; }),
        "report.toooften");
    if (reports.size() >= most) reports.erase(reports.begin());
    const auto report = std::make_shared<BadPlayers::Report>();
    report->reporterId = own;
    report->badUserId = request.badUserId;
    report->time = now;
    report->desc = request.desc;
    reports.push_back(report);
    Logger::Log(format("{0} has reported {1}", *player.team->Name(), *bad->Name()));
}

const Answers rankings(getRanking, getLocation, reportBadUser);

} // namespace
} // namespace game
