#pragma once

#include "engine/templates/Templates.h"

namespace game {

// Small panels that tell something while the player points at it, above all windows. They stand in the half
// of the screen where his pointer is not. There is one of each class, made when it is first shown:
//
//     static SkillDescWindow* Show() { return SidePanel::show(instance, "Ui/SkillDescWindow"); }
class SidePanel {
public:
    // None in a scene without windows.
    template <class T>
    static T* show(Ref<T>& panel, const char* path) {
        SceneObject* const above = parent();
        if (!panel && above) panel = Templates::make<T>(path, above);
        if (panel) place(*panel->object());
        return panel;
    }

private:
    static SceneObject* parent();
    static void place(SceneObject& panel);
};

} // namespace game
