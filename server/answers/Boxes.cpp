// Players open boxes.
#include "core/random/MersenneTwister.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/rewards/RewardTable.h"
#include "messages/inventory/OpenBox.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/subjects/Deeds.h"
#include "server/subjects/Earnings.h"
#include "state/rewards/RewardInfoCreator.h"
#include "state/rewards/RewardInfoHelper.h"

namespace game {
namespace {

using namespace NetMsg;

constexpr int32_t mostAtOnce = 100; // boxes of a type

const RewardData* contentsOf(int32_t boxId) {
    const ItemData* const box = Data::GetItemData(static_cast<ItemType>(boxId));
    return box && box->kindType == ItemKindType::Box ? Data::RewardTable()->Get(box->rewardId.get())
                                                     : nullptr;
}

// All that is in them comes out at once: a full bag must not choose what they give.
void openBox(Player& player, const OpenBox& request, OpenBox::Result& reply) {
    Inventory& bag = player.team->inventory;
    const auto counts = amountsOf(*request.itemBoxList, &OpenBox::ItemBox::boxId, &OpenBox::ItemBox::count,
                                  mostAtOnce, "item.cannotuse");
    for (const auto& [type, count] : counts)
        require(contentsOf(type) && bag.hasMaterial(type, count), "item.cannotuse");
    reply.reward = std::make_shared<RewardInfo>();
    for (const auto& [type, count] : counts) {
        const auto opened = std::make_shared<OpenBox::ItemBox>();
        opened->boxId = type;
        opened->count = count;
        reply.openItemBoxList.edit().push_back(opened);
        bag.takeMaterial(type, count);
        for (int32_t i = 0; i < count; ++i) {
            const auto found =
                RewardInfoCreator::createRewardInfo(MersenneTwister::instance, *player.team, -1,
                                                    RewardInfoCreator::BonusInfo::Null, contentsOf(type), 0);
            reply.reward->Merge(found.get());
        }
    }
    RewardInfoHelper::renewExp(*reply.reward, *player.team); // that of all together
    Earnings::makeRoom(player, *reply.reward);
    player.reward(reply.reward.get());
    for (const auto& [type, count] : counts)
        Deed{AchievementTaskType::PurchaseOpenBox, {}, count}.tell(player);
}

const Answers boxes(openBox);

} // namespace
} // namespace game
