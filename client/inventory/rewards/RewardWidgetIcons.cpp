// Shows of a reward the first thing alone.
#include "client/inventory/rewards/RewardWidget.h"
#include "client/texts/IsForMe.h"
#include "client/texts/ItemDescTool.h"
#include "client/texts/PetDescTool.h"
#include "client/texts/StoreDescTool.h"
#include "client/texts/VehicleDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/IconManager.h"
#include "data/items/ItemData.h"
#include "data/rewards/RewardData.h"
#include "data/rewards/RewardTypeUtil.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoUtil.h"

namespace game {

using IconManager::IconType;

// The first one for the player's class. A row for others alone shows what they get.
static const RewardItem* firstItem(const RewardData& reward) {
    // The order of the list decides when several items are for the player. The pointer leads into
    // reward.items, so it holds only as long as the reward stays alive and unchanged.
    const auto found = std::ranges::find_if(reward.items, isForMe);
    if (found != reward.items.end()) return &*found;
    // Nothing here is for the player. With points beside the items the answer is null, so that the
    // callers go on to the points: a sword for another class plus 100 gold shows the gold. Without
    // points the first item stands in, and an empty reward gives null.
    return reward.items.empty() || !reward.points.empty() ? nullptr : &reward.items.front();
}

// --- What a row promises ---

// What the thing is called, and how many there are. A group has no name.
static std::pair<std::string, std::string> describe(const RewardItem& item) {
    // Stays None for what is not a kind of points, which the test further down relies on to tell
    // points from plain items.
    const RewardType points = RewardTypeUtil::Convert(item.type);
    if (item.type == RewardItem::Type::Pet) return {PetDescTool::buildName(item.petId.get()), ""};
    if (item.type == RewardItem::Type::Vehicle) return {VehicleDescTool::buildName(item.vehicleId.get()), ""};
    if (points != RewardType::None)
        return {StoreDescTool::BuildPointName(points), StoreDescTool::BuildGetPointText(points, item.min)};
    // Two empty strings, which the caller writes as they are and so empties both labels.
    if (item.itemType == ItemType::None) return {};
    // Both bounds go into the text, while the number on the icon is the lower one alone.
    return {ItemDescTool::BuildName(item.itemType, true),
            ItemDescTool::BuildRewardDesc(item.itemType, item.min, item.max)};
}

void RewardWidget::Set(const RewardData* reward, ItemIconWidget* rewardIcon, Label* rewardName,
                       Label* rewardText) {
    if (!reward) {
        if (rewardIcon) rewardIcon->Clear(ItemIconWidget::State::Empty1);
        GUIHelper::setText(rewardName, "");
        return GUIHelper::setText(rewardText, "");
    }
    // Items go before points. The points get their turn only when firstItem finds nothing, which
    // includes the case of items for others beside points.
    if (const RewardItem* const first = firstItem(*reward)) {
        if (rewardIcon) {
            const bool isCompanion =
                first->type == RewardItem::Type::Pet || first->type == RewardItem::Type::Vehicle;
            rewardIcon->Set(*first);
            // A pet or a vehicle is shown without a number. For the rest the number is written
            // only when setActive answers true for the label.
            if (EngineHelper::setActive(rewardIcon->tmp_num, !isCompanion)) {
                GUIHelper::setInt(rewardIcon->tmp_num, first->min, true);
            }
            rewardIcon->SetStrengthen(first->strengthen);
            rewardIcon->SetTier(first->tier);
        }
        // For a pet or a vehicle the second string is empty, so a text left by an earlier reward
        // disappears.
        const auto [name, number] = describe(*first);
        GUIHelper::setText(rewardName, name);
        GUIHelper::setText(rewardText, number);
    } else if (!reward->points.empty()) {
        const RewardPoint& first = reward->points.front();
        if (rewardIcon) rewardIcon->SetPoint(first.type, first.min);
        GUIHelper::setText(rewardName, StoreDescTool::BuildPointName(first.type));
        GUIHelper::setText(rewardText, StoreDescTool::BuildGetPointText(first.type, first.min));
    }
}

void RewardWidget::Set(const RewardData* reward, Image* icon, Label* num) {
    const RewardItem* const item = reward ? firstItem(*reward) : nullptr;
    // The overload for a single item deals with both cases: it draws the item, or hides the icon
    // and empties the number when there is no reward. What goes on below is a reward that has no
    // item to show.
    if (item || !reward) return Set(item, icon, num);
    // An earlier call without a reward may have hidden the icon, and the overload that would show
    // it again is not reached on this path.
    EngineHelper::setActive(icon, true);
    if (reward->points.empty()) return;
    // Only the first entry counts: 500 gold followed by 20 topaz shows the gold and 500.
    ItemIconWidget::SetPoint(reward->points.front().type, icon);
    GUIHelper::setLong(num, reward->points.front().min, true);
}

void RewardWidget::Set(const RewardItem* rewardItem, Image* icon, Label* num) {
    // The same icon serves one reward after another, so it is switched both ways: off for null, on
    // again for the next item.
    EngineHelper::setActive(icon, rewardItem != nullptr);
    if (!rewardItem) return GUIHelper::setText(num, "");
    using Type = RewardItem::Type;
    const auto show = [icon](IconType kind, const std::string& id) {
        GUIHelper::setSprite(icon, IconManager::getIcon(kind, id));
    };
    switch (rewardItem->type) {
        case Type::Item:
            IconManager::setIcon(icon, rewardItem->itemData());
            return GUIHelper::setInt(num, rewardItem->min, true);
        case Type::Pet:
            return show(IconType::petType, rewardItem->petId.get());
        case Type::Vehicle:
            return show(IconType::vehicleType, rewardItem->vehicleId.get());
        // These kinds have no item data to take an icon from. The type is converted to its kind of
        // points, which picks the icon, and min is the amount.
        case Type::Gold:
        case Type::Crystal:
        case Type::WarpPoint:
        case Type::Topaz:
            ItemIconWidget::SetPoint(RewardTypeUtil::Convert(rewardItem->type), icon);
            return GUIHelper::setInt(num, rewardItem->min, true);
        default:
            return;
    }
}

// --- What was given ---

void RewardWidget::Set(const RewardInfo* reward, Image* rewardIcon, Label* rewardName, Label* rewardText) {
    // Each branch below that reads reward stands behind this flag. Keep the test first when adding
    // a kind.
    const bool isThere = !RewardInfoUtil::IsEmpty(reward, RewardFlag::All);
    EngineHelper::setActive(rewardIcon, isThere);
    const auto tell = [=](const std::string& name, const std::string& text) {
        GUIHelper::setText(rewardName, name);
        GUIHelper::setText(rewardText, text);
    };
    // The second argument is put right behind the description, without a space of its own. An item
    // whose data is not found changes neither icon nor texts.
    const auto showItem = [=](const ItemData* item, const std::string& behind) {
        if (!item) return;
        IconManager::setIcon(rewardIcon, item);
        tell(ItemDescTool::BuildName(item->id, true), ItemDescTool::BuildDesc(item->id) + behind);
    };
    const auto showPoints = [=](RewardType type, int64_t amount) {
        ItemIconWidget::SetPoint(type, rewardIcon);
        tell(StoreDescTool::BuildPointName(type), StoreDescTool::BuildGetPointText(type, amount));
    };
    // The first kind that has an entry wins, and of it the first entry, in this order: items,
    // materials, pets, vehicles, points, purchased crystals. A reward of two materials and 500
    // gold thus shows only the first material.
    if (!isThere) {
        tell("", "");
    } else if (!reward->items->empty()) {
        showItem(reward->items->front()->data(), "");
    } else if (!reward->materials->empty()) {
        const MaterialSchema& first = *reward->materials->front();
        // A stack of 5 gets "x5" at the end of its description. Items above pass an empty string,
        // as they come singly.
        showItem(first.data(), format("x{0}", first.num));
    } else if (!reward->pets->empty()) {
        const std::string& type = reward->pets->front()->type.get();
        GUIHelper::setSprite(rewardIcon, IconManager::getIcon(IconType::petType, type));
        tell(PetDescTool::buildName(type), "");
    } else if (!reward->vehicles->empty()) {
        const std::string& type = reward->vehicles->front()->type.get();
        GUIHelper::setSprite(rewardIcon, IconManager::getIcon(IconType::vehicleType, type));
        tell(VehicleDescTool::buildName(type), "");
    } else if (!reward->points->vals->empty()) {
        showPoints(reward->points->vals->front().type, reward->points->vals->front().point);
    } else if (!reward->cashPurchaseds->empty()) {
        // The amount is worked out from the whole reward, not read from the first entry as with
        // the points above.
        showPoints(RewardType::Crystal, RewardInfoUtil::GetCrystal(reward));
    }
}

} // namespace game
