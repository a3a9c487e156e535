// The stones that players collect.
#include "messages/tickets/BrekStones.h"

#include <algorithm>

#include "core/random/MersenneTwister.h"
#include "core/time/TimeUtil.h"
#include "data/collections/BrekStoneTable.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "server/Player.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/operators/Managers.h"
#include "state/collections/Collecting.h"

namespace game {
namespace {

using namespace NetMsg;

// Draws a level, which may be a lower one. A keeper guards what was reached.
void complete(Player& player, const BrekStoneComplete& request, BrekStoneComplete::Result& reply) {
    TeamInfo& team = *player.team;
    // Must come before the checks: a stone whose time is over should count neither as perfect nor
    // as a level that a keeper could guard.
    Collecting::removeEnded(team.collection, TimeUtil::GetCurrentUSec());
    const BrekStoneData* const stone = Data::BrekStoneTable()->Get(request.brekStoneId);
    require(stone && stone->IsInEventTime(TimeUtil::Now()), "stone.closed");
    require(!team.isBrekStonePerfect(*stone), "stone.perfect");
    require(team.inventory.hasMaterial(static_cast<int32_t>(stone->materialType), 1), "stone.nomaterial");
    // Stays 0 when nothing has been collected for this stone. The lowest level is 0 as well, and
    // in both cases there is nothing to guard, so hasKeeper is false.
    int32_t reached = 0;
    team.getBrekStoneValue(stone->id, reached);
    const ItemType keeper = Data::LoadedTable<GameParameters>().brekStoneGuardItemType;
    const bool hasKeeper = reached > 0 && team.inventory.hasMaterial(static_cast<int32_t>(keeper), 1);
    require(!request.useGuard || hasKeeper, "stone.nokeeper");
    // The last of the checks. Gold is taken only after it, so a refused request costs nothing.
    require(team.hasPoint(RewardType::Gold, stone->price), "collection.nogold");

    team.reducePoint(RewardType::Gold, stone->price, reply.points.edit());
    reply.brekStoneId = stone->id;
    // The second argument is the level that a keeper holds. With 3 reached, a guarded draw passes
    // 3, while an unguarded one passes 0 and may end lower.
    reply.abilityIdx = stone->GetRandomAbilityIdx(MersenneTwister::instance, request.useGuard ? reached : 0);
    reply.endTime = stone->CalcEndTime(TimeUtil::GetCurrentUSec());
    if (request.useGuard) {
        reply.removedGuardStone = keeper;
        reply.removeGuardCount = 1;
    }
    // The material and the keeper were only looked for above, and this method itself takes nothing
    // but the gold. The last argument tells completeStone whether a keeper was used.
    Collecting::completeStone(team, *stone, reply.abilityIdx, reply.endTime, request.useGuard);
    player.changed();
    Deed{AchievementTaskType::BrekStoneComplete}.tell(player);
}

// Gives game masters all stones at that level, or takes them all.
void completeAll(Player& player, const AllBrekStoneComplete& request, AllBrekStoneComplete::Result& reply) {
    needCheats(player);
    TeamInfo& team = *player.team;
    // Here -1 means removal, and 0 to 99 is the level wished for. It may be above what a stone
    // has, since each stone cuts it to its own last level.
    require(request.abilityIdx >= -1 && request.abilityIdx < 100, "command.unknown");
    reply.isRemove = request.abilityIdx < 0;
    for (const BrekStoneData* const stone : Data::BrekStoneTable()->GetAll()) {
        const auto done = std::make_shared<AllBrekStoneComplete::CompleteData>();
        done->brekStoneId = stone->id;
        // With 99 asked for, a stone with 5 buffs gets index 4. One without buffs gets -1, and so
        // does every stone on removal, which is why isRemove is asked first below.
        done->abilityIdx = std::min<int32_t>(request.abilityIdx, std::ssize(stone->buffs) - 1);
        if (reply.isRemove) {
            team.collection.RemoveCollected(stone->id);
        } else if (done->abilityIdx >= 0) {
            done->endTime = stone->CalcEndTime(TimeUtil::GetCurrentUSec());
            team.collection.AddCollected(stone->id, done->abilityIdx, done->endTime);
        } else {
            // A stone without buffs has no level to give, so it is left out of the reply too.
            continue;
        }
        reply.datas.edit().push_back(done);
    }
    player.changed();
}

const Answers stones(ContentLockType::BrekStone, complete, completeAll);

} // namespace
} // namespace game
