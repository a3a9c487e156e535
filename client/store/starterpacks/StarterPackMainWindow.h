#pragma once

#include <cstdint>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Parts.h"

namespace game {

class EventDataInfo;
class EventDataSchema;

// A day of a starter pack. Its reward waits from that day on until the pack is over.
class StarterPackListItem : public WidgetBase {
public:
    GAME_NESTED_ENUM(StarterPackState, AlreadyReward, RewardAble, AheadReward)

    Ref<Label> curday;
    Ref<ItemIconWidget> rewardItemWidget;
    Ref<SceneObject> today, passed, completed; // passed: its day has come
    Ref<Button> Btn_Reward;

    void Set(EventDataInfo& pack, const EventDataSchema& row, int32_t day); // the first one is 1

    void onRewardRequest();

    void onCreate() override;
    COMPONENT

private:
    uint64_t eventId_ = 0;
    int32_t day_ = 0;
    StarterPackState state_ = StarterPackState::AheadReward;
};

// The starter packs that the account has bought: each has something for every day. It stays closed while
// there is none.
class StarterPackMainWindow : public WidgetWindow {
public:
    Ref<SmartGrid> tabGrid; // of TabMenu, for several packs
    Ref<Label> title;
    Ref<Image> bgLink;         // the pack's picture; may be absent
    Ref<SmartGrid> mainGrid;   // of StarterPackListItem
    Ref<Label> refreshMessage; // until the next day

    bool closeOthers() const override { return false; }
    bool shouldBeOnCloseBtnList() const override { return true; }
    void Show(bool show) override;
    void DoInvalidate() override;
    void onEnable() override;
    COMPONENT

private:
    void showTabs();
    void showPicture(const EventDataInfo& pack);

    uint64_t curSelectEventId_ = 0;
    uint64_t pictureOf_ = 0; // the pack whose picture it shows
};

} // namespace game
