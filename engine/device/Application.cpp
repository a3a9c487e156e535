/*
 * Holds the program's global facts and events, and ends it in two steps: the flag at once, the
 * event through the frame loop.
 */
#include "engine/device/Application.h"

#include "engine/loop/FrameLoop.h"

namespace game {

std::string Application::name;
std::string Application::identifier;
std::string Application::version;
std::string Application::startLink;
std::function<bool()> Application::mayQuit;
constinit Event<bool> Application::paused;
constinit Event<> Application::lowMemory;
constinit Event<const std::string&> Application::linkOpened;
constinit Event<> Application::quitting;

void Application::quit() {
    // A repeated call returns before `mayQuit` is asked again.
    if (quitting_ || (mayQuit && !mayQuit())) return;
    quitting_ = true;
    FrameLoop::post([] { quitting(); });
}

} // namespace game
