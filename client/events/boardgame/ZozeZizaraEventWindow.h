#pragma once

#include "client/events/boardgame/ZozeZizaraEventWidget.h"

namespace game {

// The board games that run, each with a tab, and what a lap has brought.
class ZozeZizaraEventWindow : public WidgetWindow, public SmartGrid::IDataProvider {
public:
    Ref<SmartGrid> tabGrid; // hidden for a single game
    Ref<Label> gameTitle, noEventMsg;
    Ref<SceneObject> widgetParent;
    Ref<SceneObject> rewardResultObj; // over all
    Ref<Layout> rewardGrid;
    Ref<SceneObject> nothingFound; // in place of the rewards
    Ref<Button> rewardReceiveButton;

    void SelectEventData(uint64_t eventId);

    int32_t count() const override { return static_cast<int32_t>(events_.size()); }
    void Set(int32_t idx, SceneObject& tab, bool force) override;

    void Show(bool show) override;
    bool Close() override; // not while the piece moves, nor before the lap's reward is taken
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void RefreshList();
    void showReward(const RewardInfo* reward);
    void reportFault(const std::string& error);

    std::vector<std::shared_ptr<EventDataInfo>> events_; // the latest first
    Ref<ZozeZizaraEventWidget> widget_;
    uint64_t selectedEventId_ = 0;
};

} // namespace game
