/*
 * Calls a copy of fit on each resize, so replacing it meanwhile leaves the running one intact.
 */
#include "client/ui/display/ScreenFit.h"

#include "engine/device/Screen.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ScreenFit, Component)

void ScreenFit::onCreate() {
    listen(Screen::resized, [this] {
        const auto call = fit; // it may set another
        if (call) call();
    });
}

} // namespace game
