#pragma once

#include "client/ui/windows/Parts.h"

namespace game {

class EventDataInfo;
class ItemIconWidget;
class PriceWidget;

// What a step brings on one of the two tracks.
class EventPremiumPassRewardItemSub : public WidgetBase {
public:
    Ref<ItemIconWidget> rewardIcon;
    Ref<SceneObject> noreward;                 // shown in its place
    Ref<Button> btnReward;                     // takes it
    Ref<SceneObject> btnDisable, markComplete; // not reached yet; it was taken

    void initListItem(uint32_t passDay, int32_t step, bool isFree);
    COMPONENT
};

// A step of the day: what it takes, what everybody gets, and what those get who have bought the pass.
class EventPremiumPassRewardItem : public Component {
public:
    Ref<Label> tmpTxtGoal;
    Ref<EventPremiumPassRewardItemSub> itemSubNormal, itemSubPremium;

    void initListItem(uint32_t passDay, int32_t step);
    COMPONENT
};

// A day of the pass.
class EventPremiumPassRewardBody : public WidgetBase {
public:
    Ref<Image> bgLink;       // the picture of those who buy it; may be absent
    Ref<Label> fmtTitleGoal; // the day, its task, how much was done
    Ref<SmartGrid> itemGrid; // EventPremiumPassRewardItem
    Ref<SceneObject> buyPremium;
    Ref<Button> btnBuyPremium;
    Ref<PriceWidget> buyPriceInfo;

    void refreshRewardBoby(uint32_t passDay);

    void onCreate() override;
    COMPONENT

private:
    void processBuyPremiumPass() const;
    void refreshTargetString(EventDataInfo& event);
    void showPicture();

    uint32_t passDay_ = 0;
};

// The pass of the premium events: each day has a task, with rewards for each step of it. At first it shows
// that of today.
class EventPremiumPassWindow : public WidgetWindow {
public:
    Ref<SmartGrid> dayTabs; // EventPremiumPassTab, for several days
    Ref<Label> tmpEndDate;
    Ref<EventPremiumPassRewardBody> rewardBody;
    Ref<SceneObject> objEmpty; // shown when its days are over; without a pass it closes

    static uint32_t todayPassDay();   // PrePassDay::None when there is no pass, or its days are over
    void selectPassDay(uint32_t day); // the nearest that there is

    void Show(bool show) override;
    void DoInvalidate() override;
    void onEnable() override;
    COMPONENT

private:
    void showTabs(uint32_t shown);

    uint32_t passDay_ = 0; // that it shows; PrePassDay::None for today's
};

} // namespace game
