// Players open boxes.
#include "core/random/MersenneTwister.h"
#include "data/framework/Data.h"
#include "data/items/ApplyResult.h"
#include "data/items/ItemData.h"
#include "data/rewards/RewardTable.h"
#include "messages/inventory/OpenBox.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "state/rewards/ApplyRewardResult.h"
#include "state/rewards/RewardInfoCreator.h"

namespace game {
namespace {

using namespace NetMsg;

constexpr int32_t mostAtOnce = 100; // boxes of a type

const RewardData* contentsOf(int32_t boxId) {
    const ItemData* const box = Data::GetItemData(static_cast<ItemType>(boxId));
    return box && box->kindType == ItemKindType::Box ? Data::RewardTable()->Get(box->rewardId.get())
                                                     : nullptr;
}

// Of one box. False when the character has no room for what is in it, which then stays there.
bool open(Player& player, const RewardData& contents, RewardInfo& sum) {
    const auto reward = RewardInfoCreator::createRewardInfo(MersenneTwister::instance, *player.team, -1,
                                                            RewardInfoCreator::BonusInfo::Null, &contents, 0);
    if (player.team->checkApplyReward(reward.get(), false) != ApplyRewardResult::Success) return false;
    player.reward(reward.get());
    sum.Merge(reward.get());
    return true;
}

void openBox(Player& player, const OpenBox& request, OpenBox::Result& reply) {
    Inventory& bag = player.team->inventory;
    const auto counts = amountsOf(*request.itemBoxList, &OpenBox::ItemBox::boxId, &OpenBox::ItemBox::count,
                                  mostAtOnce, "item.cannotuse");
    for (const auto& [type, count] : counts) {
        const bool isHis = contentsOf(type) && bag.hasMaterial(type, count);
        require(isHis && Data::GetItemData(type)->canAbleLevel(player.team->level()) == ApplyResult::Success,
                "item.cannotuse");
    }
    reply.reward = std::make_shared<RewardInfo>();
    for (const auto& [type, count] : counts) {
        const auto opened = std::make_shared<OpenBox::ItemBox>();
        opened->boxId = type;
        while (opened->count < count && open(player, *contentsOf(type), *reply.reward)) ++opened->count;
        if (opened->count == 0) continue;
        bag.takeMaterial(type, opened->count);
        reply.openItemBoxList.edit().push_back(opened);
    }
}

const Answers boxes(openBox);

} // namespace
} // namespace game
