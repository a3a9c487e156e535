/*
 * Shows what a battle can bring in two steps: first the kinds of reward, then the things of the
 * chosen kind. openBy has to run first, since it supplies the function that clicks and follow ask
 * for the current offer. ViewReward collects the offer's things into rewardItemDatas and
 * rewardEtcDatas, and both the rows of kinds and the list of one kind are drawn from these two.
 */
#include "client/modes/RewardInfoWidget.h"

#include <algorithm>

#include "client/inventory/rewards/RewardItemProvider.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Window.h"
#include "data/items/ItemData.h"

namespace game {

AUTHORED(RewardInfoWidget, WidgetBase, tmp_WorldBossName, objCloseReward,
         rows<RewardCategoryRow>(rewardCategoryGrid), objRewardInfoItemList, objCloseItemList,
         optional(objCloseItemList_bg), tmp_RewardCategoryTitle, rewardItemListGrid)
AUTHORED(RewardCategoryRow, Component, Btn_Category, tmp_Category)

void RewardInfoWidget::onCreate() {
    InnerPanel::on(*object(), [this] { object()->setActive(false); });
    InnerPanel::on(*objRewardInfoItemList, [this] { objRewardInfoItemList->setActive(false); });
    onClick(objCloseReward, [this] { object()->setActive(false); });
    for (SceneObject* const each : {objCloseItemList.get(), objCloseItemList_bg.get()})
        onClick(each, [this] { objRewardInfoItemList->setActive(false); });
}
void RewardInfoWidget::onDisable() {
    // Clears the panel's own flag as well, so that it does not come back by itself when its window
    // is shown again.
    object()->setActive(false);
}

void RewardInfoWidget::openBy(Button* button, std::function<Offer()> offer) {
    object()->setActive(false);
    offer_ = std::move(offer);
    onClick(button, [this] { OnViewReward(); });
}
void RewardInfoWidget::OnViewReward() {
    if (object()->activeSelf()) return object()->setActive(false);
    const Offer chosen = offer_();
    // Either one is enough: a name without rewards still opens the panel.
    if (chosen.name.empty() && chosen.ids.empty()) return;
    object()->setActive(true);
    ViewReward(chosen);
}
void RewardInfoWidget::follow() {
    if (!object()->activeSelf()) return;
    const Offer chosen = offer_();
    // ViewReward rebuilds the rows, scrolls them to the start and hides the list of one kind, so
    // it runs only if the offer differs from the one shown last.
    if (chosen.name != shown_.name || chosen.ids != shown_.ids) ViewReward(chosen);
}

// Lists what the rewards can give: each item, pet and vehicle once.
void RewardInfoWidget::list(const std::vector<std::string>& rewardIds) {
    RewardItemProvider rewards;
    rewards.Set(rewardIds);
    rewardItemDatas.clear();
    rewardEtcDatas.clear();
    const auto addOther = [this](const Text& id, RewardItem::Type type) {
        if (!std::ranges::count(rewardEtcDatas, id.get(), &RewardGrid::EtcReward::id))
            rewardEtcDatas.push_back({id, type});
    };
    for (const auto& [itemData, rewardItem] : rewards.List()) {
        // An entry brings its item directly or through rewardItem, which is read only when
        // itemData is null.
        const ItemData* const item = itemData ? itemData : rewardItem->itemData();
        if (item) {
            // Items are compared by the address of their data row, so two rewards that give the
            // same item add it once.
            if (!std::ranges::count(rewardItemDatas, item)) rewardItemDatas.push_back(item);
        } else if (rewardItem->type == RewardItem::Type::Pet) {
            addOther(rewardItem->petId, RewardItem::Type::Pet);
        } else if (rewardItem->type == RewardItem::Type::Vehicle) {
            addOther(rewardItem->vehicleId, RewardItem::Type::Vehicle);
        }
    }
}

void RewardInfoWidget::ViewReward(const Offer& offer) {
    // Kept for follow, which compares the next offer with it.
    shown_ = offer;
    list(offer.ids);
    tmp_WorldBossName->setText(offer.name);
    // The open list still belongs to the former offer, so it stays hidden until a kind is chosen
    // again.
    objRewardInfoItemList->setActive(false);
    std::vector<RewardTypeCategory> kinds;
    for (const RewardTypeCategory kind : EnumUtil<RewardTypeCategory>::GetValues()) {
        // Pets and vehicles have no ItemData and so no kindType to test. They bring in the Etc
        // kind by themselves, even if no item belongs to it.
        const bool isEtc = kind == RewardTypeCategory::Etc && !rewardEtcDatas.empty();
        const auto isOfIt = [=](const ItemData* item) {
            return GetWorldBossRewardKind(item->kindType) == kind;
        };
        if (isEtc || std::ranges::any_of(rewardItemDatas, isOfIt)) kinds.push_back(kind);
    }
    rewardCategoryGrid->SetData<RewardCategoryRow>(
        kinds, [this](RewardTypeCategory kind, RewardCategoryRow& row) {
            row.tmp_Category->setText(textOf("rewardtypecategory", kind));
            // The handler keeps only the kind. The things are read from the members at the click,
            // so they are those of the offer shown last.
            onClick(row.Btn_Category, [=, this] { SelectWorldBossRewardKind(kind); });
        });
    rewardCategoryGrid->setPos(0);
}
void RewardInfoWidget::SelectWorldBossRewardKind(RewardTypeCategory kind) {
    // Both lists go in whole, together with the kind; nothing is sorted out here.
    RewardGrid::Set(tmp_RewardCategoryTitle, rewardItemListGrid, objRewardInfoItemList, kind, rewardItemDatas,
                    rewardEtcDatas);
}

} // namespace game
