#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/modes/BattleWindow.h"

namespace game {

class ClearRewardWidget_InfTower;
class ItemIconWidget;

// A floor in the picture of the tower.
class InfTowerStageBtn : public Component {
public:
    Ref<Label> tmp_text;                                // its number
    Ref<SceneObject> cleared, active, locked, selected; // one of the first three
    Ref<SceneObject> basementImg;                       // it is the lowest one

    std::function<void(int32_t floor)> callback;

    void setFloor(int32_t floor); // hides it below the first one
    int32_t stage() const { return stage_; }

    void onCreate() override;
    COMPONENT

private:
    int32_t stage_ = 0;
};

// The part of the tower around the chosen floor, which has one below it.
class InfTowerStageListWidget : public WidgetBase {
public:
    std::vector<Ref<InfTowerStageBtn>> btns; // from above

    std::function<void(int32_t floor)> stageSelected;

    void selectStage(int32_t floor);
    int32_t selected() const { return selected_; }
    static int32_t MaxFloor();

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    int32_t selected_ = 1;
};

// What a floor brings.
class InfTowerBattleWidget : public WidgetBase {
public:
    Ref<ItemIconWidget> rewardIcon;
    Ref<Label> tmp_rewardName;
    Ref<Label> tmp_rewardText; // and how many of it; or none

    void Set(int32_t floor);

    void DoInvalidate() override;
    COMPONENT

private:
    int32_t stage_ = 0;
};

// The way into the endless tower. Each week begins at its foot, and shortly before that nobody climbs.
class InfTowerWindow : public BattleWindow {
public:
    Ref<InfTowerStageListWidget> stageList;
    Ref<Label> title;               // the floor that comes next
    Ref<SceneObject> noRecordTitle; // in its place before the first one
    Ref<Label> highScore_thisweek, highScore;
    Ref<Label> remainTimeToReset;
    Ref<InfTowerBattleWidget> battleWidget;
    Ref<Button> Btn_Start, Btn_ShowReward;
    Ref<ClearRewardWidget_InfTower> rewardWidget; // lies over all that

    static int32_t cleared(); // the highest floor of this week, 0 for none
    void OnStart();
    void OnJoinQueue(); // with others, where the server has rooms for that

    void Show(bool show) override;
    bool Close() override; // first the rewards, if they are open
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

protected:
    void onShowRewarInfo(bool show) override;

private:
    void selectNext();
    void showClosing();

    int32_t shownCleared_ = 0; // the new week takes it away
};

} // namespace game
