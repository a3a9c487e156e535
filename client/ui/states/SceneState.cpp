/*
 * Shows one group of objects per category and hides the others. States register with a single
 * manager when they start; a click or a message then enters one, which first hides the objects of
 * every registered state in its category. The manager remembers the last two states across all
 * categories for going back.
 */
#include "client/ui/states/SceneState.h"

#include "client/ui/windows/WidgetBase.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(SceneState, Component, category, objects, ReturnAble)
AUTHORED(SceneStateManager, Component)

void SceneState::onStart() {
    SceneStateManager::instance().Register(this);
}
void SceneState::OnClick() {
    SceneStateManager& manager = SceneStateManager::instance();
    manager.Enter(ReturnAble ? manager.PrevState.get() : this);
}
void SceneState::onMessage(std::string_view name, const std::any&) {
    if (name == "OnClick") OnClick();
}

SceneStateManager& SceneStateManager::instance() {
    // Looked up again whenever the reference is empty; a manager is created only when the scenes
    // hold none.
    if (!_instance) _instance = Scenes::find<SceneStateManager>();
    if (!_instance) _instance = SceneObject::create("SceneLoader")->add<SceneStateManager>();
    return *_instance;
}
void SceneStateManager::Register(SceneState* state) {
    statesTable[state->category].emplace_back(state);
}

void SceneStateManager::Leave(const std::string& category) {
    for (const SceneState* const state : statesTable[category]) {
        if (!state) continue;
        for (SceneObject* const each : state->objects) {
            if (each) each->setActive(false);
        }
    }
    // Must run before Enter sets CurState. After A and then B, PrevState is A; Return enters A and
    // makes B the previous one, so a second Return leads to B again.
    PrevState = CurState;
}
void SceneStateManager::Enter(SceneState* state) {
    if (!state) return;
    Leave(state->category);
    CurState = state;
    for (SceneObject* const each : state->objects) {
        if (!each) continue;
        each->setActive(true);
        for (WidgetBase* const widget : each->all<WidgetBase>()) widget->Invalidate();
    }
}
void SceneStateManager::onMessage(std::string_view name, const std::any&) {
    if (name == "Return") Return();
}

} // namespace game
