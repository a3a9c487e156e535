#pragma once

#include <string>

#include "client/ui/helpers/GUIHelper.h"

namespace game {

// Older callers report here that something is going on. Nothing is shown for it: requests lock the interface
// instead. So what is shown is always none.
class ProgressWindow {
public:
    static SceneObject* ShowStandalone(const std::string& /*msg*/) { return nullptr; }
    static SceneObject* CreateWindow(const std::string& /*msg*/) { return nullptr; }
    static SceneObject* ShowExclusive(const std::string& /*msg*/) { return nullptr; }
    static void HideExclusive(SceneObject* shown) {
        if (shown) shown->destroy();
    }
    static void Show(const std::string& /*msg*/ = {}) {}
    static void Hide() {}
    static void SetMessage(SceneObject* shown, const std::string& msg) {
        if (shown && !msg.empty()) GUIHelper::setText(shown->getInTree<Label>(true), msg);
    }
    static bool IsActive() { return false; }
};

} // namespace game
