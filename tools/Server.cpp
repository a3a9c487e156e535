// The sample game's server, for clients on this machine.

#include <chrono>
#include <functional>
#include <iostream>
#include <string>
#include <thread>
#include <vector>

#include "core/generic/Exception.h"
#include "core/log/LogWatch.h"
#include "core/text/NumberText.h"
#include "data/csv/MisreadCells.h"
#include "data/loading/FileFaults.h"
#include "data/loading/TableFaults.h"
#include "engine/device/Folders.h"
#include "engine/loop/MachineSleep.h"
#include "server/GameServer.h"
#include "server/accounts/Copies.h"
#include "server/running/Interruption.h"
#include "server/running/Opening.h"
#include "server/running/ServerLog.h"
#include "server/running/SteadyClock.h"
#include "server/running/WakeUp.h"
#include "server/subjects/ServerFile.h"
#include "server/subjects/operators/Managers.h"
#include "server/web/PictureServer.h"
#include "server/web/PlatformServer.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

// Runs the game server, or changes the characters kept in a folder and ends. From the command line
// main chooses between serve, restore and leadToAccount, and works out the folder for all three.
// To serve, the tables must be read without faults first, then the clock is set, then the server
// opens, with photos and coupons beside it; after that a loop carries the game on, frame by frame,
// until an interruption. Exceptions that leave any of the three are printed by main and give the
// exit code 1, while wrong arguments give 2.
constexpr auto usage = R"(Server [--developer] [PORT] [FOLDER]
Server --restore NAME DAY [FOLDER]
Server --account NAME NEWCOMER [FOLDER]
    Waits at this port of 127.0.0.1, 7700 unless given, until it is interrupted, and logs who comes, what he asks
    and what he is refused.
    The characters are kept in the folder, or else in the user's own. For developers all players are game masters.

    What the file operators.json in that folder says counts as soon as it is saved. All may be left out:
        {"closedTo": "newcomers",
         "notices": [{"text": "We restart at 22:00.", "everyMinutes": 10}],
         "letters": [{"number": 1, "title": "Sorry", "text": "...", "gifts": [{"thing": "Gold", "count": 500}]}],
         "barred": [{"name": "Trickster", "until": "2026-02-01 12:00"}],
         "silenced": [{"name": "Shouter"}],
         "masters": [{"name": "Ann", "account": 7}]}
    The server may also be closed to "all" who are not in it yet. Who is silenced plays, but does not chat.
    Each player has a letter once, by its number. Game masters may cheat, and are never kept out.

    The other forms are for a server that is not running. The second one makes a character what he was on a day
    such as 2026-01-30. The third one is for somebody with a new machine, who has begun there as NEWCOMER: from
    then on it leads him to the account of NAME.
)";

// About 30 frames a second.
constexpr std::chrono::milliseconds frameLength(33);

// The game goes on without it.
void openBeside(const char* what, const std::function<void()>& open) {
    try {
        open();
    } catch (const std::exception& e) {
        Logger::Warning(format("There are no {0}, since another server has their port: {1}", what, e.what()));
    }
}

// The game's tables. Faulty ones are logged, and throw.
std::unique_ptr<const SampleData> readTables() {
    // Has to exist before the tables are read, since it is asked afterwards whether errors were
    // logged.
    const LogWatch faults(Logger::levelError);
    MisreadCells::areTold = true;
    auto data = std::make_unique<const SampleData>();
    nameFileFaults();
    if (!faults.hasSeen()) { // which follow from those, too
        nameTableFaults();
        ServerFiles::nameFaults();
    }
    // Asked a second time, because the checks just above may have logged faults of their own.
    if (faults.hasSeen())
        throw Exception("The tables have the faults above. The server starts when they are mended");
    return data;
}

void serve(uint16_t port, const std::filesystem::path& folder) {
    using Clock = std::chrono::steady_clock;
    // Comes before the tables are read, so an interruption is awaited during the start, too; the
    // loop asks for it before its first frame.
    Interruption::await();
    const auto data = readTables();
    // Shared, because TimeUtil gets it and the loop below still moves and watches it.
    const auto clock = std::make_shared<SteadyClock>(folder / "clock");
    TimeUtil::Init(clock, TimeUtil::dateTimeKind(), TimeUtil::timebasis());
    auto last = Clock::now(); // clients' clocks begin here, and would be late by the time that follows
    // Declared after the tables and the clock, and so destroyed before them.
    GameServer server(port, folder);
    openAtOnce(server);
    openBeside("photos", [&] { pictureServer.of(server).open(server, PictureServer::usualPort); });
    openBeside("coupons",
               [&] { platformServer.of(server).open(server, {}, PlatformServer::portBeside(port)); });
    Logger::Info(
        format("Waiting at {0}, with all that is kept in {1}", server.wire.address(), folder.string()));
    MachineSleep sleep;
    while (!Interruption::hasCome()) {
        makeUp(server, sleep, [&](double seconds) { clock->skip(seconds); });
        const auto now = Clock::now();
        // The game gets the time that has really passed, not a fixed step: after a frame of 50 ms
        // it goes on by 0.05 seconds.
        goOn(server, std::chrono::duration<double>(now - last).count());
        last = now;
        clock->watch();
        ServerLog::tellRequests(server);
        // Counted from the frame's start: after 10 ms of work it sleeps about 23 ms, and after
        // more than 33 ms not at all.
        std::this_thread::sleep_until(now + frameLength);
    }
    Logger::Info("The server ends");
}

void restore(const std::string& name, const std::string& day, const std::filesystem::path& folder) {
    const SampleData data;
    Copies::bringBack(folder, name, day);
    std::cout << format(
        "{0} is again what he was on {1}. All others stay as they are, and keep what they have "
        "had from him since.\n",
        name, day);
}

void leadToAccount(const std::string& name, const std::string& newcomer,
                   const std::filesystem::path& folder) {
    // An exchange, not a copy, which is why the same command undoes it. If it throws, nothing is
    // printed here.
    Copies::exchangeKeys(folder, name, newcomer);
    std::cout << format(
        "Who plays {1} comes to the account of {0} from now on, and who has played {0} to that of {1}. "
        "The same command takes it back.\n",
        name, newcomer);
}

} // namespace
} // namespace game

int main(int count, char** arguments) {
    std::vector<std::string> words(arguments + 1, arguments + count);
    const auto begins = [&](std::string_view word) { return !words.empty() && words[0] == word; };
    const bool restores = begins("--restore"), changes = restores || begins("--account"); // or it serves
    game::isForDevelopers = begins("--developer");
    // Without the option, the words begin with PORT and FOLDER, or with NAME and then DAY or
    // NEWCOMER.
    if (changes || game::isForDevelopers) words.erase(words.begin());
    uint16_t port = 7700;
    // The first word must be a port when serving, so a folder can only follow a port: "Server 7800
    // saves" is understood, "Server saves" shows the usage.
    const bool isPort = changes || words.empty() || game::tryParse(words[0], port);
    if (!isPort || words.size() > (changes ? 3 : 2) || (changes && words.size() < 2)) {
        std::cerr << game::usage;
        return 2;
    }
    game::Logger::Init("", {std::make_shared<game::ServerLog>()});
    try {
        // After NAME and its companion the folder is the third word, after the port the second.
        const std::size_t place = changes ? 2 : 1;
        const bool isNamed = words.size() > place;
        if (!isNamed) game::Folders::useSystem("game-server"); // users whom only a service needs have no home
        const std::filesystem::path folder =                   // the log names it to those who look for it
            std::filesystem::absolute(isNamed ? words[place] : game::Folders::data.string());
        // Both functions take the same parameters, so one call does for either; the size check
        // above ensures that words[1] exists.
        if (changes)
            (restores ? game::restore : game::leadToAccount)(words[0], words[1], folder);
        else
            game::serve(port, folder);
        return 0;
    } catch (const std::exception& e) {
        std::cerr << e.what() << '\n';
        return 1;
    }
}
