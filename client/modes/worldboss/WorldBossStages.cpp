/*
 * Lets the player choose a world boss stage and finds what the character has done there. A button
 * turns its shared state into Locked, Open or Cleared, and a click passes that state on, null
 * included. The list passes on a stage only if it exists and isn't cleared, together with the
 * personal record that has the same Id.
 */
#include "client/modes/worldboss/WorldBossStages.h"

#include <algorithm>

#include "client/ui/windows/Window.h"
#include "records/competition/WorldBossPersonalSchema.h"
#include "records/competition/WorldBossStateSchema.h"

namespace game {

AUTHORED(WorldBossStageBtn, WidgetBase, uiState, selected, tmp_name, img, hpSlider)
AUTHORED(WorldBossStageListWidget, WidgetBase, grid)
AUTHORED(WorldBossBattleWidget, WidgetWindow, Btn_GameStart)

// --- One ---

void WorldBossStageBtn::onCreate() {
    onClick(this, [this] { OnClick(); });
}
void WorldBossStageBtn::SetState(State newState, const std::shared_ptr<WorldBossPersonalSchema>&) {
    state = std::move(newState);
    Invalidate();
}
void WorldBossStageBtn::DoInvalidate() {
    uiState.SetState(!state ? UIState::Locked : state->isCleared() ? UIState::Cleared : UIState::Open);
}
void WorldBossStageBtn::setSelected(bool val) {
    selected->setActive(val);
}
// A locked stage calls back too, with null, so the receiver has to check for that as selectStage
// does.
void WorldBossStageBtn::OnClick() const {
    if (callback) callback(state);
}

// --- All ---

static std::shared_ptr<WorldBossPersonalSchema> personalOf(const WorldBossStateSchema& state) {
    const auto& all = mine().worldBoss;
    const auto found = std::ranges::find(all, state.Id, &WorldBossPersonalSchema::Id);
    return found == all.end() ? nullptr : *found;
}

void WorldBossStageListWidget::Set(std::vector<State> states) {
    states_ = std::move(states);
    Invalidate();
}
void WorldBossStageListWidget::DoInvalidate() {
    if (!states_.empty()) grid->SetData(this, true);
}
void WorldBossStageListWidget::selectStage(const State& state) const {
    if (state && !state->isCleared() && stageSelected) stageSelected(state, personalOf(*state));
}

// --- What was done there ---

void WorldBossBattleWidget::onCreate() {
    onClick(Btn_GameStart, [this] { StartBattle(); });
}
// Creates the missing record in the player's own list, although the method is const. Later calls
// then find this same object by its Id instead of adding another. Null comes back only while no
// stage is set.
std::shared_ptr<WorldBossPersonalSchema> WorldBossBattleWidget::personal() const {
    if (!state_) return nullptr;
    if (auto known = personalOf(*state_)) return known;
    return mine().worldBoss.emplace_back(
        std::make_shared<WorldBossPersonalSchema>(state_->Id, mine().team.Id));
}

} // namespace game
