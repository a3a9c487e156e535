#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "client/ui/windows/Parts.h"

namespace game {

class BattlePassEventHandler;
class EventBattlePassRewardItem;
class PriceLabel;
class StoreData;

// A battle pass: tasks earn points, and points open rewards on a free track and one that is bought. It is
// opened with the event's id, and closes when that is over.
class EventBattlePassWindow : public WidgetWindow {
public:
    Ref<SceneObject> objRewardList, objMissionList; // one of them is shown
    Ref<Button> Btn_RewardList, Btn_MissionList;    // each leads to the other one
    Ref<SmartGrid> rewardGrid;                      // EventBattlePassRewardItem
    Ref<SmartGrid> missionGrid;                     // EventBattlePassMissionItem
    Ref<Image> bgImg;
    Ref<Slider> pointProgress;
    Ref<Label> pointValue, endDate;
    Ref<SceneObject> objBuyBtn, objBuyComplete;
    Ref<Button> Btn_BuyPass;
    Ref<PriceLabel> buyPriceInfo;

    // A line of the reward list: what a number of points opens on each track, -1 for nothing.
    struct BattlePassRewardStepByPoint {
        int32_t requiredPoint = 0;
        int32_t rewardPos_Free = -1, rewardPos_Premium = -1;
    };

    void toggleMissionRewardList(bool showMissions);
    void ReceiveReward(bool isPremium, int32_t idx);
    // Something was bought: it may be the pass that is shown.
    static void InvalidateWnd(std::string_view storeDataId);

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override;
    COMPONENT

private:
    using Pass = std::shared_ptr<BattlePassEventHandler>;

    Pass pass() const; // null once it is over
    const StoreData* premiumEntry() const;
    void SendBattlePassOpen() const;
    void OnBuyPass();
    void refreshRewardList(const Pass& pass);
    void refreshMissionList(const Pass& pass);
    void setLine(const Pass& pass, bool isBought, const BattlePassRewardStepByPoint& step,
                 EventBattlePassRewardItem& line);
    void refreshPrice(bool isBought);
    void tellPartner(bool isBought, int32_t points) const;

    uint64_t eventId_ = 0;
};

} // namespace game
