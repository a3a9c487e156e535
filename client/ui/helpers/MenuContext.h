#pragma once

#include "engine/objects/SceneObject.h"

namespace game {

// Shows one page of a menu in place of the others. The toggle on its object does it, or a button that sends
// "OnActivate".
class MenuContext : public Component {
public:
    Ref<SceneObject> target; // the page
    Ref<SceneObject> root;   // has the pages as its children

    void OnActivate(bool activate) {
        if (activate) ChangeContext();
    }
    void ChangeContext();

    void onEnable() override;
    void onMessage(std::string_view name, const std::any&) override {
        if (name == "OnActivate") ChangeContext();
    }
    COMPONENT
};

} // namespace game
