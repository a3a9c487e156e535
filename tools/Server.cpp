// The server that tests talk to, for a client on this machine: it signs in whoever comes and keeps the clock.

#include <atomic>
#include <chrono>
#include <csignal>
#include <iostream>
#include <thread>

#include "core/generic/Type.h"
#include "core/text/NumberText.h"
#include "engine/loop/FrameLoop.h"
#include "tests/support/LoopbackServer.h"

namespace game {
namespace {

constexpr auto usage = R"(Server [PORT]
    Waits at this port of 127.0.0.1, 7700 unless given, and prints what clients ask, until it is interrupted.
)";

std::atomic<bool> interrupted = false;

void serve(uint16_t port) {
    for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, [](int) { interrupted = true; });
    LoopbackServer server(port);
    std::cout << "Waiting at " << server.address() << std::endl;
    while (!interrupted) {
        FrameLoop::step(0.002f);
        for (const auto& request : server.received) {
            std::cout << Type::named(typeid(*request)).name << std::endl;
        }
        server.received.clear();
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
}

} // namespace
} // namespace game

int main(int count, char** arguments) {
    uint16_t port = 7700;
    if (count > 2 || (count == 2 && !game::tryParse(arguments[1], port))) {
        std::cerr << game::usage;
        return 2;
    }
    try {
        game::serve(port);
        return 0;
    } catch (const std::exception& e) {
        std::cerr << e.what() << '\n';
        return 1;
    }
}
