#pragma once

#include "engine/device/Screen.h"
#include "engine/ui/Rect.h"

namespace game {

// Keeps a panel of the whole screen clear of what hides its left or right end. Its height stays.
class ScreenSafeAreaHelper : public Component {
public:
    void Refresh(); // by itself only when it appears
    void ApplySafeArea(const Screen::Area& area);

    void onEnable() override { Refresh(); }
    COMPONENT

private:
    Screen::Area lastSafeArea_;
};

} // namespace game
