// The game's client: opens the window, runs the frames and starts the modules.

#include <atomic>
#include <chrono>
#include <csignal>
#include <iostream>
#include <string_view>
#include <thread>

#include "core/log/Logger.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/device/Folders.h"
#include "engine/loop/FrameLoop.h"
#include "engine/screen/Window.h"
#include "tools/Client/SampleTables.h"
#include "tools/Client/StartPanel.h"

namespace game {
namespace {

constexpr auto usage = R"(client [--no-window]
    Starts the game. Without a window it tells in the log what happens, until it is interrupted.
)";

std::atomic<bool> interrupted = false;

void runFrames() {
    using Clock = std::chrono::steady_clock;
    auto last = Clock::now();
    for (bool over = false; !over;) {
        if (interrupted.exchange(false)) Application::quit();
        over = Application::isQuitting(); // the next frame is the last
        const auto now = Clock::now();
        FrameLoop::step(std::chrono::duration<float>(now - last).count());
        last = now;
        if (!Window::isOpen()) std::this_thread::sleep_until(now + std::chrono::milliseconds(16));
    }
}

void run(bool withWindow) {
    Logger::Init("", {std::make_shared<EngineConsoleOutput>()});
    Application::name = "Game";
    Folders::useSystem("game-client");
    Device::useSystemCulture();
    if (withWindow) {
        Window::open(Application::name);
    } else {
        for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, [](int) { interrupted = true; });
    }
    useSampleTables();
    SceneObject* start = SceneObject::create("start");
    start->keepAcrossScenes();
    start->add<StartPanel>();
    runFrames();
    Window::close();
}

} // namespace
} // namespace game

int main(int count, char** arguments) {
    const bool withWindow = count == 1;
    if (!withWindow && (count != 2 || std::string_view(arguments[1]) != "--no-window")) {
        std::cerr << game::usage;
        return 2;
    }
    try {
        game::run(withWindow);
        return 0;
    } catch (const std::exception& e) {
        std::cerr << e.what() << '\n';
        return 1;
    }
}
