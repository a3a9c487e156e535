// The week of those who fight in showdowns. DungeonRooms.cpp has the ways there.
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/modes/ShowDownSingleTable.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/Announcements.h"
#include "server/subjects/Earnings.h"
#include "server/subjects/contests/ShowDownSeason.h"
#include "server/subjects/contests/WeeklyRanking.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"

namespace game {
namespace {

using namespace NetMsg;

// Serves the showdown season: getInfo tells a player where he stands, claimReward pays him once
// for a season when that is over, and tellPhase tells everybody of a new phase. Each of these asks
// ShowDownSeason::now() a single time and works with that answer, so week and phase belong
// together. The week is the key to the ranking, the rating and the mark of a claimed reward.
bool isFighting(const Player& player) {
    const FieldData* const field = Data::FieldTable()->Get(player.fieldId);
    return field && field->type == BattleType::ShowDown_Single;
}
uint32_t placeOf(const Player& player, int32_t week) {
    return WeeklyRanking::placeOf(showDownRanking.of(player).of(week), player.team->Id());
}
// Gives a copy with the owner's id in it; the id in the character's own record stays as it is.
std::shared_ptr<ShowDownSingleTeamSchema> recordOf(const Player& player) {
    auto record = std::make_shared<ShowDownSingleTeamSchema>(player.team->showDownSingle);
    record->teamId = player.team->Id();
    return record;
}

void getInfo(Player& player, const ShowDownSingle_GetInfo&, ShowDownSingle_GetInfo::Result& reply) {
    const ShowDownSeason season = ShowDownSeason::now();
    reply.inBattle = isFighting(player);
    reply.season = season.week;
    reply.phase = season.phase;
    reply.phaseEndSec = season.phaseEndSec;
    reply.myRanking = placeOf(player, season.week);
    reply.showDownSingle = recordOf(player);
}

void claimReward(Player& player, const ShowDownSingle_ClaimReward&,
                 ShowDownSingle_ClaimReward::Result& reply) {
    const ShowDownSeason season = ShowDownSeason::now();
    ShowDownSingleTeamSchema& record = player.team->showDownSingle;
    require(season.phase == ShowDownSingleSeasonPhase::OffSeason, "competition.goeson");
    require(!record.IsClaimed(season.week), "competition.claimed");
    const int32_t rating = record.GetRating(season.week);
    // Place and rating together choose the reward; a rating of 0 is refused below even if the
    // table has something for it.
    const auto items = Data::LoadedTable<ShowDownSingleTable>().GetRankingRewards(
        static_cast<int32_t>(placeOf(player, season.week)), rating);
    require(rating > 0 && !items.empty(), "competition.noreward");
    reply.reward = RewardInfoCreator::createRewardInfo(*player.team, items);
    Earnings::makeRoom(player, *reply.reward);
    // Marked before recordOf copies the record, so that the client sees the reward as claimed; a
    // second request then fails above.
    record.SetClaimed(season.week);
    reply.showDown = recordOf(player);
    player.reward(reply.reward.get());
}

// Tells all who play when the last day of a season begins, and the next season.
void tellPhase(GameServer& server) {
    const ShowDownSeason season = ShowDownSeason::now();
    ShowDownSingleSeasonStateNotify notify;
    notify.season = season.week;
    notify.phase = season.phase;
    notify.phaseEndSec = season.phaseEndSec;
    tellAll(server, notify);
}
// The chore goes by the phase as a number: as long as it stays the same there is nothing to tell.
const Chore phases(tellPhase, [] { return static_cast<int32_t>(ShowDownSeason::now().phase); });

const Answers showDowns(getInfo, claimReward);

} // namespace
} // namespace game
