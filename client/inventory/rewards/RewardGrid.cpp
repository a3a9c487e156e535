/*
 * Turns a dungeon's possible rewards into the cells of one grid. Set picks what belongs to the
 * category, sorts it and puts it into a provider, which the grid then asks for its count and for
 * each cell. The provider holds two lists behind a single index: item rows first, then the pets
 * and vehicles, which are filled in for Etc alone.
 */
#include "client/inventory/rewards/RewardGrid.h"

#include <algorithm>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Window.h"
#include "data/items/ItemData.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"

namespace game {

namespace {

class Rewards : public SmartGrid::IDataProvider {
public:
    std::vector<const ItemData*> items;
    std::vector<RewardGrid::EtcReward> others; // after them

    // Both lists share one run of indexes: with 3 items and 2 others the count is 5, and index 3
    // shows others[0].
    int32_t count() const override { return static_cast<int32_t>(items.size() + others.size()); }
    void Set(int32_t idx, SceneObject& obj, bool force) override {
        auto* const icon = obj.get<ItemIconWidget>();
        if (!icon || idx < 0 || idx >= count()) return;
        obj.setActive(true);
        const auto place = static_cast<std::size_t>(idx);
        if (place >= items.size()) return show(others[place - items.size()], *icon, force);
        const ItemType type = items[place]->id;
        // A cell that already shows this type is left as it is, unless the grid forces a refresh.
        if (force || icon->itemType() != type) icon->Set(type, false);
    }

private:
    static void show(const RewardGrid::EtcReward& other, ItemIconWidget& icon, bool force) {
        if (other.type == RewardItem::Type::Vehicle) {
            const bool isShown = icon.vehicle() && icon.vehicle()->type == other.id;
            // The icon takes a whole schema, so one is made for the type alone.
            if (force || !isShown) icon.Set(std::make_shared<VehicleSchema>(0, 0, other.id));
        } else if (other.type == RewardItem::Type::Pet) {
            const bool isShown = icon.pet() && icon.pet()->type == other.id;
            if (force || !isShown) icon.Set(std::make_shared<PetSchema>(0, 0, other.id));
        }
    }
};

} // namespace

void RewardGrid::Set(Label* title, SmartGrid* rewardItemListGrid, SceneObject* objRewardInfoItemList,
                     RewardTypeCategory category, const std::vector<const ItemData*>& itemlist,
                     const std::vector<EtcReward>& etclist) {
    if (title) title->setText(textOf("rewardtypecategory", category));
    const auto rewards = std::make_shared<Rewards>();
    std::ranges::copy_if(itemlist, std::back_inserter(rewards->items), [=](const ItemData* each) {
        return GetWorldBossRewardKind(each->kindType) == category;
    });
    if (category == RewardTypeCategory::Equip || category == RewardTypeCategory::Accessory) {
        // Highest required level first; equal levels keep the order of the given list.
        std::ranges::stable_sort(rewards->items, std::ranges::greater(), &ItemData::reqLvMin);
    }
    if (category == RewardTypeCategory::Etc) {
        rewards->others = etclist;
        // Sorting by type keeps pets together and vehicles together.
        std::ranges::stable_sort(rewards->others, std::ranges::greater(), &EtcReward::type);
    }
    // Without a grid the title is still set, but the list's object stays untouched.
    if (!rewardItemListGrid) return;
    EngineHelper::setActive(objRewardInfoItemList, true);
    rewardItemListGrid->useRows<ItemIconWidget>();
    rewardItemListGrid->SetEmptySetter(ItemIconWidget::EmptySetter);
    rewardItemListGrid->SetData(rewards, true);
    rewardItemListGrid->setPos(0);
}

} // namespace game
