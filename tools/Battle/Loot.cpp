/*
 * Hands a reward to a team and says each part of it in a line of its own. The second form turns
 * reward ids into rows, draws a reward from them and passes it to the first, which does the
 * giving.
 */
#include "tools/Battle/Loot.h"

#include "core/random/MersenneTwister.h"
#include "core/text/Format.h"
#include "data/characters/levels/GainExpInfo.h"
#include "data/items/ItemData.h"
#include "data/rewards/RewardTable.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "state/TeamInfo.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"

namespace game {

void Loot::give(TeamInfo& team, RewardInfo* reward, const Say& say) {
    if (!reward) return;
    if (team.makeWait(*reward)) say("The bag is full");
    // Kept from before applyReward, since the experience in the reward may raise it. The
    // comparison at the end gives one line however many levels were gained: from 3 to 5 it says
    // level 5.
    const int32_t level = team.level();
    team.applyReward(reward);
    if (reward->exp.present() && reward->exp->gainExp > 0)
        say(format("+ {0} experience", reward->exp->gainExp));
    if (reward->points.present()) {
        for (const PointElem& points : reward->points->vals)
            say(format("+ {0} {1}", points.point, points.type));
    }
    for (const CashPurchaseInfo& crystals : reward->cashPurchaseds)
        say(format("+ {0} Crystal", crystals.crystal));
    for (const auto& item : *reward->items) say(format("+ {0}", item->data()->strId.get()));
    for (const auto& stack : *reward->materials) {
        say(format("+ {0} {1}", stack->num, stack->data()->strId.get()));
    }
    for (const auto& pet : *reward->pets) say(format("+ {0}", pet->type.get()));
    if (team.level() > level) say(format("{0} reaches level {1}", team.Name().get(), team.level()));
}

void Loot::give(TeamInfo& team, const List<std::string>& rewardIds, const Say& say) {
    const auto rows = RewardTable::BuildRewardList(rewardIds);
    // The draw takes its numbers from the shared generator, so under one seed the order of such
    // calls is part of the result. The drawn reward lives until the inner give returns.
    give(team,
         RewardInfoCreator::createRewardInfo(MersenneTwister::instance, team, -1,
                                             RewardInfoCreator::BonusInfo::Null, rows, 0)
             .get(),
         say);
}

} // namespace game
