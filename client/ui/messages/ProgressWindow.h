#pragma once

#include <string>
#include <typeinfo>

#include "engine/objects/SceneObject.h"

namespace game {

// Older callers report here that something is going on. The game shows nothing for it: requests lock the
// interface instead. A template "UI/ProgressWindow" may have a part that is seen until it is hidden.
class ProgressWindow : public Component {
public:
    Ref<SceneObject> activeWnd;

    // These would make further ones: there are none.
    static SceneObject* ShowStandalone(const std::string& /*msg*/) { return nullptr; }
    static SceneObject* CreateWindow(const std::string& /*msg*/) { return nullptr; }
    static SceneObject* ShowExclusive(const std::string& /*msg*/) { return nullptr; }
    static void HideExclusive(SceneObject* shown) {
        if (shown) shown->destroy();
    }

    static void Show(const std::string& msg = {});
    static void Show(const std::type_info& /*request*/) { Show(); } // requests have no texts
    static void Hide();
    // An empty one leaves the text as it is.
    static void SetMessage(SceneObject* shown, const std::string& msg);

    void ShowProgress(const std::string& msg) { SetMessage(activeWnd, msg); }
    void HideProgress();
    bool IsActive() const { return activeWnd; }
    COMPONENT
};

} // namespace game
