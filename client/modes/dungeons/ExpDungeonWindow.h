#pragma once

#include "client/modes/BattleWindow.h"
#include "data/parameters/ExpDungeonParameters.h"

namespace game {

class ItemIconWidget;

// The way into the experience dungeon, which has a field for each difficulty.
class ExpDungeonWindow : public BattleWindow {
public:
    Ref<SmartGrid> stageList;
    Ref<ItemIconWidget> rewardIcon;
    Ref<Label> tmp_rewardName;
    Ref<Label> tmp_rewardText; // and how many of it; or none
    Ref<Label> tmp_desc, tmp_battlePower, tmp_limitTime;
    Ref<Button> Btn_Start, Btn_ResetTickets;

    void OnStart();
    void OnResetTickets(); // buys some

    using BattleWindow::SelectField;
    void SelectField(const FieldData& field) override;
    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

protected:
    void onShowRule(bool show) override; // in place of the description

private:
    struct Stage {
        const FieldData* field;
        DungeonDifficulty difficulty;
    };
    const Stage* chosen() const; // null when the game has none
    void showStages();

    std::vector<Stage> stages_;
    int32_t difficulty_ = -1; // its number; below 0 until the window was open
};

} // namespace game
