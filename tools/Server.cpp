// The sample game's server, for clients on this machine.

#include <atomic>
#include <chrono>
#include <csignal>
#include <iostream>
#include <thread>

#include "core/generic/Exception.h"
#include "core/text/NumberText.h"
#include "engine/device/Folders.h"
#include "engine/loop/FrameLoop.h"
#include "server/GameServer.h"
#include "server/Opening.h"
#include "server/PictureServer.h"
#include "server/PlatformServer.h"
#include "server/ServerLog.h"
#include "server/SteadyClock.h"
#include "server/subjects/operators/Managers.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

constexpr auto usage = R"(Server [--developer] [PORT] [FOLDER]
    Waits at this port of 127.0.0.1, 7700 unless given, until it is interrupted, and logs who comes, what he asks
    and what he is refused.
    The characters are kept in the folder, or else in the user's own. For developers all players are game masters.

    What the file operators.json in that folder says counts as soon as it is saved. All may be left out:
        {"closedTo": "newcomers",
         "notices": [{"text": "We restart at 22:00.", "everyMinutes": 10}],
         "barred": [{"name": "Trickster", "until": "2026-02-01 12:00"}],
         "silenced": [{"name": "Shouter"}]}
    The server may also be closed to "all" who are not in it yet. Who is silenced plays, but does not chat.
)";

constexpr std::chrono::milliseconds frameLength(33);

std::atomic<bool> interrupted = false;

// Whether anything is wrong meanwhile.
class Faults : public Logger::IOutput {
public:
    int32_t level() const override { return Logger::levelError; }
    void printLine(std::string_view, std::string_view, int32_t, uint32_t) override { areThere = true; }
    std::atomic<bool> areThere = false;
};

// A full disk leaves them, and all would have its defaults.
void nameEmptyTables() {
    for (const auto& file : std::filesystem::recursive_directory_iterator(sampleDataDir() / "cab_table")) {
        if (file.is_regular_file() && file.file_size() == 0)
            Logger::Error(file.path().string() + " is empty");
    }
}

void serve(uint16_t port, const std::filesystem::path& folder) {
    using Clock = std::chrono::steady_clock;
    for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, [](int) { interrupted = true; });
    const auto faults = std::make_shared<Faults>();
    Logger::Add(faults);
    const SampleData data;
    nameEmptyTables();
    Logger::Remove([&](const Logger::IOutput& each) { return &each == faults.get(); });
    if (faults->areThere)
        throw Exception("The tables have the faults above. The server starts when they are mended");
    const auto clock = std::make_shared<SteadyClock>(folder / "clock");
    TimeUtil::Init(clock, TimeUtil::dateTimeKind(), TimeUtil::timebasis());
    auto last = Clock::now(); // clients' clocks begin here, and would be late by the time that follows
    GameServer server(port, folder);
    openAtOnce(server);
    FrameLoop::guarded("no photos, since another server has their port",
                       [&] { pictureServer.of(server).open(server, PictureServer::usualPort); });
    FrameLoop::guarded("no coupons, since another server has their port",
                       [&] { platformServer.of(server).open(server, {}, PlatformServer::usualPort); });
    Logger::Info(
        format("Waiting at {0}, with all that is kept in {1}", server.wire.address(), folder.string()));
    while (!interrupted) {
        const auto now = Clock::now();
        FrameLoop::step(std::chrono::duration<float>(now - last).count());
        last = now;
        clock->watch();
        ServerLog::tellRequests(server);
        std::this_thread::sleep_until(now + frameLength);
    }
    Logger::Info("The server ends");
}

} // namespace
} // namespace game

int main(int count, char** arguments) {
    if (count > 1 && std::string_view(arguments[1]) == "--developer") {
        game::isForDevelopers = true;
        ++arguments;
        --count;
    }
    uint16_t port = 7700;
    if (count > 3 || (count > 1 && !game::tryParse(arguments[1], port))) {
        std::cerr << game::usage;
        return 2;
    }
    game::Logger::Init("", {std::make_shared<game::ServerLog>()});
    try {
        game::Folders::useSystem("game-server");
        game::serve(port, count > 2 ? arguments[2] : game::Folders::data);
        return 0;
    } catch (const std::exception& e) {
        std::cerr << e.what() << '\n';
        return 1;
    }
}
