#pragma once

#include <functional>

#include "engine/objects/SceneObject.h"

namespace game {

// Makes its object the close button of a window.
class CloseWindowBtn : public Component {
public:
    Ref<SceneObject> wnd; // none for the nearest one at or above it
    std::function<void()> onClose;

    void onCreate() override;
    void OnClick();
    COMPONENT
};

} // namespace game
