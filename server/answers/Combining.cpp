// Players make other things of their materials.
#include "core/random/MersenneTwister.h"
#include "data/craft/ItemCombineTable.h"
#include "data/framework/Data.h"
#include "messages/craft/CraftItem.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/battle/Course.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/events/LiveEvents.h"
#include "state/growth/ItemCombining.h"

namespace game {
namespace {

using namespace NetMsg;

// Combines items. A reply without a reward means that all tries have failed.
void combineItem(Player& player, const CombineItem& request, CombineItem::Result& reply) {
    TeamInfo& team = *player.team;
    const ItemCombineData* const recipe = Data::ItemCombineTable()->Get(request.combineId.get());
    require(recipe != nullptr, "item.cannotcombine");
    const ItemCombining work{*recipe, request.materials, request.useBoost};
    // Nothing has been drawn or taken up to here, so a refusal costs the player nothing.
    require(work.isPossible(team), "item.cannotcombine");
    const float hotTime = LiveEvents::hotTimes(player).of(HotTimeType::ItemCombine);
    const float chance = recipe->CalcSuccessProb(request.useBoost, hotTime);
    int32_t succeeded = 0;
    // Each try is drawn for itself with the same chance. Three tries can thus give any number of
    // successes from 0 to 3.
    for (int32_t i = 0; i < work.tries(); ++i) succeeded += MersenneTwister::instance.hits(chance) ? 1 : 0;
    reply.removed = work.spent();
    team.reducePoint(recipe->priceType, work.price(), reply.points.edit());
    // The boost costs one item for each try, whether it succeeds or not.
    if (request.useBoost) team.inventory.takeMaterial(ItemCombining::boostItem(), work.tries());
    for (const auto& each : reply.removed) team.inventory.takeMaterial(each->type(), each->num);
    // All successes share one reward, created for their number. With none, the reward stays null
    // and is passed on like that.
    if (succeeded > 0) reply.reward = Course::createReward(player, recipe->rewardId.get(), succeeded);
    player.reward(reply.reward.get());
    // Tries count here, not successes, so failed ones bring the achievement forward too.
    Deed{AchievementTaskType::CombineAny, {}, work.tries()}.tell(player);
}

const Answers combining(ContentLockType::ItemCombine, combineItem);

} // namespace
} // namespace game
