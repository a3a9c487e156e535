// Players make runes.
#include "data/craft/CraftTable.h"
#include "data/framework/Data.h"
#include "data/items/options/OptionSlotNum.h"
#include "messages/growth/OldGrowth.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "state/growth/RuneMaking.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"

namespace game {
namespace {

using namespace NetMsg;

// Makes one rune by a recipe, if RuneMaking allows it. The reply carries the stones, the price and
// a copy of the rune; RuneMaking::settle then gets the same stones and the rune itself, so that
// the client hears of just what is settled.
void createRune(Player& player, const CreateRune& request, CreateRune::Result& reply) {
    TeamInfo& team = *player.team;
    const CraftData* const recipe = Data::CraftTable()->Get(request.runeType);
    require(recipe && RuneMaking::isPossible(team, *recipe), "item.cannotcreaterune");
    const auto made =
        RewardInfoCreator::createRewardItem(recipe->id, 1, 0, 0, OptionSlotNum::Num1)->items->front();
    // Set before the copy below, so that the client's rune names its owner too.
    made->teamId = team.Id();
    // Only the first material of a recipe counts here, so its list must not be empty.
    const CraftMaterial& stones = recipe->materials.front();
    reply.stoneUsed =
        std::make_shared<MaterialSchema>(team.Id(), static_cast<int32_t>(stones.type), stones.count);
    reply.rune = std::make_shared<ItemSchema>(*made); // the bag keeps and changes the other one
    team.reducePoint(recipe->priceType, recipe->price, reply.points.edit());
    RuneMaking::settle(team, *reply.stoneUsed, made);
}

const Answers runes(createRune);

} // namespace
} // namespace game
