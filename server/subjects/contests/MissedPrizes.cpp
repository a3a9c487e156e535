#include "server/subjects/contests/MissedPrizes.h"

#include <algorithm>
#include <utility>

#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/modes/ArenaTable.h"
#include "data/modes/ShowDownSingleTable.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/Earnings.h"
#include "server/subjects/Mailbox.h"
#include "server/subjects/contests/WeeklyRanking.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"

namespace game {
namespace {

struct EndedWeek : ISyncObjectNullable {
    int32_t week = 0;
    List<uint64_t> teams; // the best first
    void sync(ISynchronizer& s) override {
        s.sync("week", week);
        s.sync("teams", teams);
    }
    uint32_t placeOf(uint64_t teamId) const { // 0 for none
        const auto found = std::ranges::find(teams, teamId);
        return found == teams.end() ? 0 : static_cast<uint32_t>(found - teams.begin()) + 1;
    }
};
struct EndedWeeks {
    int32_t lookedAt = 0; // the week in which that was
    List<std::shared_ptr<EndedWeek>> all;
    void sync(ISynchronizer& s) {
        s.sync("lookedAt", lookedAt);
        s.sync("all", all);
    }
};
const SharedState<EndedWeeks> arenaWeeks("endedarenaweeks"), showDownWeeks("endedshowdownweeks");

void remember(GameServer& server, const SharedState<WeeklyRanking>& rankings,
              const SharedState<EndedWeeks>& weeks) {
    constexpr int32_t longest = 8; // weeks that somebody may stay away
    const int32_t now = TimeUtil::getGameWeek();
    if (weeks.seenBy(server).lookedAt == now) return;
    EndedWeeks& known = weeks.of(server);
    const int32_t before = std::exchange(known.lookedAt, now); // 0 for the first time
    const WeeklyRanking& ranking = rankings.seenBy(server);
    const bool hasTurned = ranking.week == now;
    const auto ended = std::make_shared<EndedWeek>();
    ended->week = hasTurned ? now - 1 : ranking.week;
    for (const auto& each : hasTurned ? ranking.lastRanks : ranking.ranks)
        ended->teams.edit().push_back(each->teamId);
    auto& all = known.all.edit();
    std::erase_if(all, [=](const auto& each) { return each->week + longest < now; });
    if (before != 0 && ended->week >= before && !ended->teams.empty()) all.push_back(ended);
}

// In which week the player has taken his prize. The record of the arena does not keep that, as it begins anew
// with the first duel of a week.
struct TakenPrize {
    int32_t week = 0; // in which he took it
    void sync(ISynchronizer& s) { s.sync("week", week); }
};
const CharacterState<TakenPrize> takenPrizes("takenarenaprize");

// Sends last week's prize of the arena to a player who has not taken it. He had a whole week for that.
void sendOfArena(const Player& player, const EndedWeek& ended) {
    const uint32_t place = ended.placeOf(player.team->Id());
    const ArenaRewardInfo* const band =
        place > 0 ? Data::ArenaTable()->getRankRewardInfo("normal", place) : nullptr;
    if (!band || takenPrizes.of(player).week == ended.week + 1) return;
    const auto letter = Mailbox::write(player.team->Id(), MailType::EventReward);
    letter->msg = format("<en>For place {0} in the arena<ko>결투장 {0}위 보상", place);
    letter->chestid = band->reward;
    Mailbox::send(player.server, letter);
}

// Sends the prize of a showdown season. Clients can only take it on the last day.
void sendOfShowDown(const Player& player, const EndedWeek& ended) {
    const ShowDownSingleTeamSchema& record = player.team->showDownSingle;
    const int32_t rating = record.claimedSeason < 0 ? 0 : record.GetRating(ended.week);
    if (rating <= 0) return;
    const auto place = static_cast<int32_t>(ended.placeOf(player.team->Id()));
    const auto items = Data::LoadedTable<ShowDownSingleTable>().GetRankingRewards(place, rating);
    if (items.empty()) return;
    Earnings::send(player.server, player.team->Id(),
                   *RewardInfoCreator::createRewardInfo(*player.team, items),
                   ShowDownSingleRewardMailSender(place));
}

struct LastLook {
    int32_t week = 0;
    void sync(ISynchronizer& s) { s.sync("week", week); }
};
const CharacterState<LastLook> lastLooks("missedprizes");

void rememberAll(GameServer& server) {
    remember(server, arenaRanking, arenaWeeks);
    remember(server, showDownRanking, showDownWeeks);
}

// Sends all missed prizes at the beginning of a week, because the records of the last one are lost with the
// first fight.
void beginWeek(GameServer& server) {
    rememberAll(server);
    for (const auto& [id, player] : server.players) {
        if (player->team) MissedPrizes::send(*player);
    }
}
const Chore weeks(beginWeek, TimeUtil::getGameWeek);

} // namespace

void MissedPrizes::tookOfArena(const Player& player) {
    send(player); // the week may have begun in this frame: what he took in the last one is forgotten here
    takenPrizes.of(player).week = TimeUtil::getGameWeek();
}

void MissedPrizes::send(const Player& player) {
    rememberAll(player.server);
    const int32_t now = TimeUtil::getGameWeek();
    const int32_t before = std::exchange(lastLooks.of(player).week, now);
    if (before == now) return;
    for (const auto& each : arenaWeeks.seenBy(player).all) {
        if (each->week + 1 >= before && each->week + 1 < now) sendOfArena(player, *each);
    }
    for (const auto& each : showDownWeeks.seenBy(player).all) {
        if (each->week >= before) sendOfShowDown(player, *each);
    }
}

} // namespace game
