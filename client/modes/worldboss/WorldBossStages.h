#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "client/ui/states/EnumTable.h"
#include "client/ui/windows/Parts.h"

namespace game {

class WorldBossPersonalSchema;
class WorldBossStateSchema;

// The stage of a world boss, to be chosen.
class WorldBossStageBtn : public WidgetBase {
public:
    using State = std::shared_ptr<WorldBossStateSchema>;
    GAME_NESTED_ENUM(UIState, Locked, Open, Cleared)

    State state; // none for one that is locked
    std::function<void(const State& state)> callback;
    UI::EnumTable uiState{EnumUtil<UIState>::table()};
    Ref<SceneObject> selected;
    Ref<Label> tmp_name;
    Ref<Image> img;
    Ref<Slider> hpSlider;

    void SetState(State state, const std::shared_ptr<WorldBossPersonalSchema>& personal);
    void setSelected(bool val);
    void OnClick() const;

    void onCreate() override;
    void DoInvalidate() override;
    COMPONENT
};

// Stages in a list, which has no rows of its own.
class WorldBossStageListWidget : public WidgetBase, public SmartGrid::IDataProvider {
public:
    using State = WorldBossStageBtn::State;

    Ref<SmartGrid> grid;
    // A stage was chosen where there is still something to fight, with what the character has done there, or
    // none.
    std::function<void(const State& state, const std::shared_ptr<WorldBossPersonalSchema>& personal)>
        stageSelected;

    void Set(std::vector<State> states);
    void selectStage(const State& state) const;

    int32_t count() const override { return 0; }
    void Set(int32_t, SceneObject&, bool) override {}
    void DoInvalidate() override;
    COMPONENT

private:
    std::vector<State> states_;
};

// What a character has done at a stage.
class WorldBossBattleWidget : public WidgetWindow {
public:
    Ref<Button> Btn_GameStart;

    void Set(WorldBossStageBtn::State newState) { state_ = std::move(newState); }
    std::shared_ptr<WorldBossPersonalSchema> personal() const; // from now on there is one
    void StartBattle() {}                                      // the boss is entered from WorldBossWindow

    void onCreate() override;
    COMPONENT

private:
    WorldBossStageBtn::State state_;
};

} // namespace game
