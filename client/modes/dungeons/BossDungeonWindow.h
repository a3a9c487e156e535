#pragma once

#include "client/modes/BattleWindow.h"
#include "client/modes/RewardInfoWidget.h"

namespace game {

class BossDungeonData;

// The way to the boss of the day, for parties: in a room of their own, or with others who look for company.
class BossDungeonWindow : public BattleWindow {
public:
    Ref<Image> img;       // the dungeon
    Ref<Label> fieldName; // its boss is the title
    Ref<Label> remainTime, remainTickets, maxMemberCount;
    Ref<SmartGrid> levelGrid;
    Ref<Button> m_viewReward, Btn_Join, Btn_Create;
    Ref<Button> Btn_Week; // which bosses come on the other days
    Ref<RewardInfoWidget> objRewardInfo;

    void OnCreate();
    void OnJoin();
    void OnLevelSelected(int32_t difficulty); // the device keeps it

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void refreshDifficultyAble();
    void showLevels();
    template <class Request>
    void enter(Request request);

    const BossDungeonData* selectedStage_ = nullptr; // today's; null when there is none
    int32_t selectedDifficulty_ = 0;
};

// A difficulty and the level that it takes.
class BossDungeonLevel : public Component {
public:
    Ref<Label> tmp_title, limitLevel;
    Ref<SceneObject> selected, locked;
    COMPONENT
};

} // namespace game
