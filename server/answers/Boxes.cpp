// Players open boxes.
#include <algorithm>
#include <ranges>

#include "core/containers/Dictionary.h"
#include "core/random/MersenneTwister.h"
#include "data/framework/Data.h"
#include "data/items/ApplyResult.h"
#include "data/items/ItemData.h"
#include "data/rewards/RewardTable.h"
#include "messages/inventory/OpenBox.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/subjects/events/Deeds.h"
#include "state/rewards/ApplyRewardResult.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"
#include "state/rewards/RewardInfoHelper.h"
#include "sync/ISynchronizer.h"

namespace game {
namespace {

using namespace NetMsg;

constexpr int32_t mostAtOnce = 100; // boxes of a type

const RewardData* contentsOf(int32_t boxId) {
    const ItemData* const box = Data::GetItemData(static_cast<ItemType>(boxId));
    return box && box->kindType == ItemKindType::Box ? Data::RewardTable()->Get(box->rewardId.get())
                                                     : nullptr;
}

// What was drawn for the next box of each type but did not fit into the bag. It is not drawn again: otherwise
// players could reject contents by keeping the bag full.
struct DrawnBoxes {
    Dictionary<int32_t, std::shared_ptr<RewardInfo>> contents;
    void sync(ISynchronizer& s) { s.sync("contents", contents); }
};
const CharacterState<DrawnBoxes> drawnBoxes("drawnboxes");

// Draws what is in a box of that type, as often as it says.
std::shared_ptr<RewardInfo> draw(const Player& player, int32_t type) {
    const ItemData& box = *Data::GetItemData(static_cast<ItemType>(type));
    const int32_t least = std::max(box.rewardCountMin, 1), most = std::max(box.rewardCountMax, least);
    std::shared_ptr<RewardInfo> all;
    for (int32_t count = MersenneTwister::Range(least, most + 1); count > 0; --count) {
        std::shared_ptr<RewardInfo> one =
            RewardInfoCreator::createRewardInfo(MersenneTwister::instance, *player.team, -1,
                                                RewardInfoCreator::BonusInfo::Null, contentsOf(type), 0);
        if (all) {
            all->Merge(one.get());
        } else {
            all = std::move(one);
        }
    }
    return all;
}

// Opens one box. False when its contents do not fit into the bag. They are then kept for the next time.
bool open(Player& player, int32_t type, RewardInfo& sum) {
    auto& drawn = drawnBoxes.of(player).contents;
    const auto* const kept = drawn.find(type);
    const auto reward = kept && *kept && RewardInfoHelper::isKnown(**kept) ? *kept : draw(player, type);
    drawn.remove(type);
    if (!reward) return true; // the operators have emptied it
    if (player.team->checkApplyReward(reward.get(), false) != ApplyRewardResult::Success) {
        drawn.add(type, reward);
        return false;
    }
    RewardInfoHelper::renewExp(*reward, *player.team);
    player.reward(reward.get());
    sum.Merge(reward.get());
    return true;
}

void openBox(Player& player, const OpenBox& request, OpenBox::Result& reply) {
    Inventory& bag = player.team->inventory;
    const auto counts = amountsOf(*request.itemBoxList, &OpenBox::ItemBox::boxId, &OpenBox::ItemBox::count,
                                  mostAtOnce, "item.cannotuse");
    for (const auto& [type, count] : counts)
        require(contentsOf(type) && bag.hasMaterial(type, count), "item.cannotuse");
    const int32_t level = player.team->level();
    const auto isForHim = [level](const auto& each) {
        return Data::GetItemData(each.first)->canAbleLevel(level) == ApplyResult::Success;
    };
    require(counts.empty() || std::ranges::any_of(counts, isForHim), "item.cannotuse");
    reply.reward = std::make_shared<RewardInfo>();
    for (const auto& [type, count] : counts | std::views::filter(isForHim)) { // the others stay closed
        const auto opened = std::make_shared<OpenBox::ItemBox>();
        opened->boxId = type;
        while (opened->count < count && open(player, type, *reply.reward)) ++opened->count;
        if (opened->count == 0) continue;
        bag.takeMaterial(type, opened->count);
        reply.openItemBoxList.edit().push_back(opened);
        Deed{AchievementTaskType::PurchaseOpenBox, {}, opened->count}.tell(player);
    }
}

const Answers boxes(openBox);

} // namespace
} // namespace game
