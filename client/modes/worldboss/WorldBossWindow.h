#pragma once

#include "client/modes/BattleWindow.h"
#include "client/modes/RewardInfoWidget.h"

namespace game {

class WorldBossData;

// The world bosses, each at certain times of the week. The player looks at one, at what it brings, and goes
// there.
class WorldBossWindow : public BattleWindow {
public:
    static constexpr int32_t AUTO_SELECTED_TIME_STAGE_INDEX = -1; // the first one

    Ref<Image> imgWindowBg; // or none
    Ref<Label> m_title;     // the chosen boss
    Ref<SmartGrid> m_timeStageGrid;
    Ref<Label> m_countOfUserAllowed, m_stateOfUserAllowed; // how many can go there, and whether they can now
    Ref<Button> m_viewReward, m_enterPlay;

    Ref<RewardInfoWidget> objRewardInfo; // what the boss brings

    WorldBossWindow() { destroyOnClear = true; } // he is on his way

    void OnSelectedTimeStage(int32_t index);
    static bool GetEventState(const WorldBossData& data); // it is there now

    void SelectField(const FieldData& fieldData) override;
    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override;
    COMPONENT

private:
    bool ApplySelectedTimeStage(); // false when it was shown before
    Routine UpdateUserAllowed();   // while the window is open
    void ApplyUserAllowed();
    RewardInfoWidget::Offer rewards() const; // of the chosen boss
    void OnEnterPlay();

    int32_t m_selectedTimeStageIndex = AUTO_SELECTED_TIME_STAGE_INDEX;
    const WorldBossData* m_selectedTimeStageData = nullptr; // or null
    std::vector<const WorldBossData*> stages_;
};

// A boss in the list of WorldBossWindow.
class WorldBossTimeStage : public Component {
public:
    Ref<Image> bossImg;
    Ref<SceneObject> selected, bosslock;
    Ref<Label> bossName, openTime; // and when it comes next

    void Set(const WorldBossData& data, bool select, std::function<void()> callback);
    COMPONENT
};

} // namespace game
