#pragma once

#include "client/ui/windows/WidgetWindow.h"

namespace game {

// A window over another one, which stays open and dark behind it and takes no clicks.
class ModalWindow : public WidgetWindow {
public:
    bool closeOthers() const override { return false; }

    void onEnable() override;
    void onDisable() override;
    void onDestroy() override;
    COMPONENT

private:
    Ref<SceneObject> shade_;
};

} // namespace game
