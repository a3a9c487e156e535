#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"

namespace game {

// Objects that are shown together, such as a page of a screen. Of each category one state is shown at a time.
// A button of a template enters it, or goes back, with "clickMessage OnClick".
class SceneState : public Component {
public:
    std::string category;
    std::vector<Ref<SceneObject>> objects; // some may be missing
    bool ReturnAble = false;               // a click goes back to the state before

    void OnClick();
    void setReturnMode() { ReturnAble = true; }

    void onStart() override;
    void onMessage(std::string_view name, const std::any&) override;
    COMPONENT
};

// Knows all states from their start on, and which was entered last, whatever its category.
class SceneStateManager : public Component {
public:
    Ref<SceneState> PrevState, CurState; // either may be none

    static SceneStateManager& instance();
    void Register(SceneState* state);
    void Enter(SceneState* state); // none does nothing
    void Leave(const std::string& category);
    void Return() { Enter(PrevState); }

    void onMessage(std::string_view name, const std::any&) override;
    COMPONENT

private:
    inline static Ref<SceneStateManager> _instance;
    std::map<std::string, std::vector<Ref<SceneState>>> statesTable;
};

} // namespace game
