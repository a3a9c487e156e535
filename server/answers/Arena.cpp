// The arena: who looks for an opponent, and what the ranks of a week bring.
#include <algorithm>
#include <cstdlib>
#include <limits>

#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/ArenaFieldData.h"
#include "data/framework/Data.h"
#include "data/modes/ArenaTable.h"
#include "data/parameters/GuildParameters.h"
#include "messages/arena/Arena.h"
#include "messages/arena/ArenaInfo.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/Tickets.h"
#include "server/battle/ways/WaysOut.h"
#include "server/subjects/contests/ArenaHistory.h"
#include "server/subjects/contests/DuelsOfDay.h"
#include "server/subjects/contests/DungeonRooms.h"
#include "server/subjects/contests/MissedPrizes.h"
#include "server/subjects/contests/WeeklyRanking.h"
#include "server/subjects/guilds/GuildDungeons.h"

namespace game {
namespace {

using namespace NetMsg;

// --- Opponents ---

struct ArenaQueue {
    struct Waiting {
        uint64_t teamId;
        uint32_t since;           // USec
        // Serves for comparison alone: findOpponents() checks that the player is still in this
        // battle.
        const FieldBattle* field; // where he began to
    };
    std::vector<Waiting> waiting; // the first one has waited longest

    void leave(uint64_t teamId) {
        // Does nothing for a team that is not waiting, so callers need not check.
        std::erase_if(waiting, [=](const auto& each) { return each.teamId == teamId; });
    }
};
// Players enter through of(player) and findOpponents() reads through of(server), so both have to
// lead to the same queue.
const SharedState<ArenaQueue> arenaQueue("arenaqueue");

const FieldData& arena() {
    // The first field of the table serves for everything here: the tickets needed, the tickets
    // used and the fights.
    const auto& fields = *Data::FieldTable()->arenaFields;
    require(!fields.empty(), "field.notfound");
    return *fields.front();
}

void enqueue(Player& player, const ArenaQueue_Enqueue&, ArenaQueue_Enqueue::Result& reply) {
    // Both demands come before the queue is touched, so whoever is refused keeps the place he may
    // already have.
    require(player.inOpenField(), "travel.onlyfromfield");
    Tickets::need(player, arena());
    ArenaQueue& queue = arenaQueue.of(player);
    // Keeps one entry for each team. Who asks again goes to the end, and his waiting time starts
    // anew.
    queue.leave(player.team->Id());
    queue.waiting.push_back({player.team->Id(), TimeUtil::GetCurrentUSec(), player.battle});
    reply.rosterId = player.team->Id();
}
void dequeue(Player& player, const ArenaQueue_Dequeue&, ArenaQueue_Dequeue::Result&) {
    arenaQueue.of(player).leave(player.team->Id());
}

void fight(GameServer& server, const std::vector<Player*>& both) {
    // A new number for each fight, so that the two meet each other and nobody from an earlier
    // fight. The list may also hold a single player.
    const uint64_t room = ++dungeonRooms.of(server).lastId;
    for (Player* const each : both) {
        arenaQueue.of(server).leave(each->team->Id());
        each->goTo(arena().id, {}, room);
        Tickets::use(*each, arena());
    }
    server.battle(arena().id, room); // whoever turns back on the way there has lost
    // A loop of its own, so that both have been moved and the battle has been asked for before
    // either gets what waits for him.
    for (Player* const each : both) each->pushWaiting();
}

int32_t ratingOf(const Player& player) {
    // A team without an arena record counts with the default rating, so it can be matched like the
    // others.
    return player.team->arena.present() ? player.team->arena->GetRating(TimeUtil::getGameWeek())
                                        : ArenaTeamSchema::DefaultRating;
}

// The rival whose rating is nearest. Null when all others have had their duels of the day with him: somebody
// who always waits there would keep him from all that count.
Player* rivalOf(const Player& player, const std::vector<Player*>& others) {
    const auto distance = [&](const Player* other) {
        const bool counts = DuelsOfDay(player.server, player.team->Id(), other->team->Id()).areLeft();
        // Ratings of 1500 and 1450 are 50 apart. INT32_MAX marks a rival with whom no duel of the
        // day is left, so he comes behind all who still count.
        return counts ? std::abs(ratingOf(*other) - ratingOf(player)) : INT32_MAX;
    };
    const auto nearest = std::ranges::min_element(others, {}, distance);
    // The test for the end must come first, as an empty list has no element to measure. If even
    // the nearest has INT32_MAX, all of them have.
    return nearest == others.end() || distance(*nearest) == INT32_MAX ? nullptr : *nearest;
}

// Finds a rival for whoever waits, first for who has waited longest. Who goes to another field has left: his
// client shows him in no queue there. Whom nobody joins for a while gets a rival whom the server leads.
void findOpponents(GameServer& server) {
    constexpr uint32_t patience = 10; // seconds
    ArenaQueue& queue = arenaQueue.of(server);
    if (queue.waiting.empty()) return;
    std::vector<Player*> ready;
    // One pass drops those who have left and gathers those who can go now. Who stays but has no
    // way out open keeps his place and his waiting time, and is not matched in this pass.
    std::erase_if(queue.waiting, [&](const ArenaQueue::Waiting& each) {
        Player* const player = server.findPlayer(each.teamId);
        const bool stays = player && player->battle && player->battle == each.field;
        if (stays && WaysOut::areOpen(*player)) ready.push_back(player);
        return !stays;
    });
    // The list has the order of the queue, so who has waited longest chooses first. Each turn
    // takes out one or two players, which ends the loop.
    while (!ready.empty()) {
        Player* const first = ready.front();
        ready.erase(ready.begin());
        // The entry is there, for fight() removes only teams that are already out of this list.
        // Use the iterator before fight(), which erases from the same vector.
        const auto own = std::ranges::find(queue.waiting, first->team->Id(), &ArenaQueue::Waiting::teamId);
        if (Player* const second = rivalOf(*first, ready)) {
            std::erase(ready, second);
            fight(server, {first, second});
        } else if (TimeUtil::GetCurrentUSec() >= own->since + patience) {
            // Only reached without a rival: who began at 100 fights alone from 110 on, and before
            // that he stays in the queue for the next pass.
            fight(server, {first});
        }
    }
}
const Chore matches(findOpponents, Chore::onceInSecond);

// --- The week ---

void getInfo(Player& player, const Arena_GetInfo&, Arena_GetInfo::Result& reply) {
    WeeklyRanking& ranking = arenaRanking.of(player);
    // As in claimReward(), the ranking is asked for the present week before lastRanks is read.
    reply.myRanking = WeeklyRanking::placeOf(ranking.of(TimeUtil::getGameWeek()), player.team->Id());
    reply.lastRank = WeeklyRanking::find(ranking.lastRanks, player.team->Id());
}
void getTopRanks(Player& player, const ArenaInfo_GetTopRanks&, ArenaInfo_GetTopRanks::Result& reply) {
    constexpr std::size_t most = 50;
    // A copy, so cutting it and moving it into the reply leaves the ranking itself whole.
    auto ranks = arenaRanking.of(player).of(TimeUtil::getGameWeek()).get();
    // The minimum keeps resize from filling up a short list: 12 ranks stay 12, while 80 become 50.
    ranks.resize(std::min(ranks.size(), most));
    reply.rankInfos = std::move(ranks);
}
void getHistory(Player& player, const ArenaInfo_History&, ArenaInfo_History::Result& reply) {
    reply.histories.edit() = arenaHistory.of(player).duels.get();
}

// Gives the reward for last week's rank, once.
void claimReward(Player& player, const ArenaInfo_ClaimReward&, ArenaInfo_ClaimReward::Result& reply) {
    const int32_t week = TimeUtil::getGameWeek();
    WeeklyRanking& ranking = arenaRanking.of(player);
    // The result is not used: the call is there so that the ranking has been asked for the present
    // week before lastRanks is read.
    ranking.of(week);
    const uint32_t rank = WeeklyRanking::placeOf(ranking.lastRanks, player.team->Id());
    const ArenaRewardInfo* const band = Data::ArenaTable()->getRankRewardInfo("normal", rank);
    // Rank 0 stands for a team that has no place in the list.
    require(rank > 0 && band, "competition.noreward");
    ArenaTeamSchema& record = player.team->arena.edit();
    require(!record.IsClaimed(week), "competition.claimed");
    reply.reward = Course::createReward(player, band->reward);
    require(reply.reward != nullptr, "competition.noreward");
    // Marked only when the reward exists, so a refusal above leaves the week open for another try,
    // and before it is handed out.
    record.SetClaimed(week);
    MissedPrizes::tookOfArena(player);
    reply.claimedSeason = week;
    player.reward(reply.reward.get());
    const auto guild = guilds.of(player).of(player.team->Id());
    // Places count from 1, but this rule counts from 0: the first place asks with 0.
    const int32_t merit = GuildLife::rules().getContributionByArenaRank(static_cast<int32_t>(rank) - 1);
    // Comes last and is no condition: without a guild, or with no merit for this rank, the player
    // still has his reward.
    if (guild && merit > 0) GuildMerits::add(player.server, *guild, {player.team->Id()}, merit);
}

const Answers arenas(enqueue, dequeue, getInfo, getTopRanks, getHistory, claimReward);

} // namespace
} // namespace game
