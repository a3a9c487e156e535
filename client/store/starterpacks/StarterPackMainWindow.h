#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Parts.h"

namespace game {

class EventDataInfo;
class EventDataSchema;

// A day of a starter pack. Its reward waits from that day on until the pack is over.
class StarterPackListItem : public WidgetBase {
public:
    GAME_NESTED_ENUM(StarterPackState, None, AlreadyReward, RewardAble, PassedReward, AheadReward)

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

// The days of a pack. Longer ones have other panels.
class StarterPackPanel : public WidgetBase {
public:
    GAME_NESTED_ENUM(PanelType, Type_7, Type_14, Type_28) // how many days it has room for

    PanelType curType = PanelType::Type_7;
    Ref<Image> bgLink;       // the pack's picture; may be absent
    Ref<SmartGrid> mainGrid; // of StarterPackListItem

    static PanelType typeFor(int32_t days);
    void showPanel(const std::shared_ptr<EventDataInfo>& pack, const std::shared_ptr<EventDataSchema>& row);
    void hidePanel() { object()->setActive(false); }
    COMPONENT

private:
    void showPicture(const EventDataInfo& pack);

    uint64_t pictureOf_ = 0; // the pack whose picture it shows
};

// The starter packs that the account has bought: each has something for every day. It stays closed while
// there is none.
class StarterPackMainWindow : public WidgetWindow {
public:
    Ref<SmartGrid> tabGrid; // of TabMenu, for several packs
    Ref<Label> title;
    std::vector<Ref<StarterPackPanel>> workPanels; // one of each type
    Ref<Label> refreshMessage;                     // until the next day

    StarterPackPanel* curPanel() const { return curPanel_; } // that of the chosen pack

    bool closeOthers() const override { return false; }
    bool shouldBeOnCloseBtnList() const override { return true; }
    void Show(bool show) override;
    bool Close() override; // it opens with the first pack again
    void DoInvalidate() override;
    void onEnable() override;
    COMPONENT

private:
    void showTabs();
    void changePanel(EventDataInfo& pack);

    uint64_t curSelectEventId_ = 0;
    Ref<StarterPackPanel> curPanel_;
};

} // namespace game
