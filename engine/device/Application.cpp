#include "engine/device/Application.h"

#include "engine/loop/FrameLoop.h"

namespace game {

void Application::quit() {
    if (quitting_ || (mayQuit && !mayQuit())) return;
    quitting_ = true;
    FrameLoop::post([] { quitting(); });
}

} // namespace game
