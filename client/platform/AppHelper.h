#pragma once

#include "engine/device/Application.h"

namespace game::AppHelper {

// The player has confirmed the end of the program; else it is asked for by the window's own button.
inline bool isApplicationQuit = false;

inline void Quit() {
    isApplicationQuit = true;
    Application::quit();
}

} // namespace game::AppHelper
