#pragma once

#include <functional>

#include "client/ui/windows/WidgetWindow.h"
#include "engine/ui/Button.h"

namespace game {

// Lies over the first lessons, so that players who know the game can skip them.
class TutorialOverlayWindow : public WidgetWindow {
public:
    Ref<Button> Btn_Skip;
    std::function<void()> onSkip; // once he has confirmed it

    void onCreate() override;
    bool closeOthers() const override { return false; }
    COMPONENT
};

} // namespace game
