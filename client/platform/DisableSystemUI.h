#pragma once

#include "engine/device/Desktop.h"

namespace game::DisableSystemUI {

// The game fills a phone's whole screen. The system's bars come back for a moment when they are drawn in from
// the edge.
inline void DisableNavUI() {
    using Bars = SystemBars;
    Bars::get().setVisibility(Bars::hideNavigation | Bars::fullscreen | Bars::layoutStable |
                              Bars::layoutHideNavigation | Bars::layoutFullscreen | Bars::immersiveSticky);
}

} // namespace game::DisableSystemUI
