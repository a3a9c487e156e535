#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/inventory/rewards/RewardGrid.h"
#include "client/ui/windows/Parts.h"

namespace game {

// What a battle can bring: its kinds, and the things of one kind. A part of the battle's window, over the
// others:
//
//     objRewardInfo->openBy(m_viewReward, [this] { return RewardInfoWidget::Offer{nameOf(*chosen_), ids}; });
class RewardInfoWidget : public WidgetBase {
public:
    Ref<Label> tmp_WorldBossName;
    Ref<SceneObject> objCloseReward;
    Ref<SmartGrid> rewardCategoryGrid;
    Ref<SceneObject> objRewardInfoItemList, objCloseItemList; // one kind
    Ref<SceneObject> objCloseItemList_bg;                     // what lies around that; or none
    Ref<Label> tmp_RewardCategoryTitle;
    Ref<SmartGrid> rewardItemListGrid;

    struct Offer {
        std::string name;             // the title, such as the name of the battle
        std::vector<std::string> ids; // rows of RewardTable
    };
    // A click on the button shows it, and the next one hides it again. It closes with its window, and stays
    // closed while there is neither a name nor a reward.
    void openBy(Button* button, std::function<Offer()> offer);
    void ViewReward(const Offer& offer);
    // For the window's refresh, where players can choose another battle beside the open panel. The same
    // battle's things stay as they are looked at.
    void follow();

    void onCreate() override;
    void onDisable() override;
    COMPONENT

private:
    void OnViewReward();
    void SelectWorldBossRewardKind(RewardTypeCategory kind);
    void list(const std::vector<std::string>& rewardIds);

    std::function<Offer()> offer_;
    Offer shown_;
    std::vector<const ItemData*> rewardItemDatas;
    std::vector<RewardGrid::EtcReward> rewardEtcDatas; // pets and vehicles
};

// A kind of reward, which unfolds by its button.
class RewardCategoryRow : public Component {
public:
    Ref<Button> Btn_Category;
    Ref<Label> tmp_Category;
    COMPONENT
};

} // namespace game
