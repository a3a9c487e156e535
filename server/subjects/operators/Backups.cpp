#include "server/subjects/operators/Backups.h"

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <future>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/time/TimeUtil.h"
#include "engine/loop/FrameLoop.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/Database.h"
#include "server/running/SteadyClock.h"
#include "server/running/TablesInForce.h"

namespace game {
namespace {

namespace fs = std::filesystem;

constexpr std::size_t mostCopies = 7;
constexpr double secondsBetween = 60, secondsAfterFailure = 3600; // two looks

struct Copying {
    double nextLook = 0;    // FrameLoop::realTime
    fs::path next;          // the one that is made now
    std::future<void> made; // valid as long as it is
    bool isRestoreTold = false;
};
const SharedState<Copying> copying("backups");

fs::path begun(const fs::path& file) {
    return fs::path(file) += ".begun";
}

// Whatever else lies there is the operators' own.
bool isOfDay(const fs::path& copy) {
    constexpr std::string_view form = "0000-00-00.db";
    const std::string name = copy.filename();
    return std::ranges::equal(name, form, [](char each, char formed) {
        return formed == '0' ? each >= '0' && each <= '9' : each == formed;
    });
}

std::vector<fs::path> copiesIn(const fs::path& backups) {
    std::vector<fs::path> copies;
    if (!fs::exists(backups)) return copies;
    for (const auto& each : fs::directory_iterator(backups)) {
        if (isOfDay(each.path())) copies.push_back(each.path());
    }
    return copies;
}

// Copies of later days than this one were made when the clock was ahead, if it is not behind now. They get
// another name: else those days would have none of their own, and operators would put back what was weeks
// before.
void setLaterAside(const fs::path& today) {
    for (const fs::path& each : copiesIn(today.parent_path())) {
        if (each <= today) continue;
        const fs::path aside = each.parent_path() / ("ahead-" + each.filename().string());
        fs::rename(each, aside);
        Logger::Warning(
            format("{0} is of a day to come: the clock was ahead, or is behind now. The copy is "
                   "called {1} from now on",
                   each.string(), aside.filename().string()));
    }
}

void forgetOld(const fs::path& newest) {
    std::vector<fs::path> copies = copiesIn(newest.parent_path());
    std::ranges::sort(copies);
    for (std::size_t i = 0; i + mostCopies < copies.size(); ++i) fs::remove(copies[i]);
}

// What is saved from now on needs it more.
void needRoom(const fs::path& folder) {
    const auto size = fs::file_size(folder / "accounts.db");
    if (fs::space(folder).available < 4 * size) throw Exception("the disk has little room left");
}

void begin(GameServer& server, Copying& state) {
    needRoom(server.folder);
    fs::create_directories(state.next.parent_path());
    std::vector<fs::path> unfinished; // when the server has ended
    for (const auto& each : fs::directory_iterator(state.next.parent_path())) {
        if (each.path().filename().string().find(".begun") != std::string::npos)
            unfinished.push_back(each.path());
    }
    for (const fs::path& each : unfinished) fs::remove(each);
    state.made = server.accounts.database().copyTo(begun(state.next));
}

// Mends the accounts when the copy is damaged as they are. Nobody may have read that part of them yet, and
// none of the copies to come would be whole.
bool isMade(GameServer& server, Copying& state) {
    try {
        state.made.get();
        return true;
    } catch (const FormatException&) {
        Database& accounts = server.accounts.database();
        if (accounts.isWhole()) throw; // it is the disk of the copies
        accounts.foundDamage();
        return false;
    }
}

void end(GameServer& server, Copying& state) {
    if (!isMade(server, state)) return; // the next look makes it anew
    fs::rename(begun(state.next), state.next);
    forgetOld(state.next);
    Logger::Info("The accounts are copied to " + state.next.string());
}

// Warns of a copy that waits for the next start. That may come days later, and all players would lose what
// they did until then.
void tellRestore(const fs::path& folder, Copying& state) {
    std::error_code none;
    const bool isThere = fs::exists(folder / "restore.db", none);
    if (isThere && !state.isRestoreTold)
        Logger::Warning(
            "restore.db waits for the next start, and nobody keeps what he does until then: "
            "restart the server now, or take the file away");
    state.isRestoreTold = isThere;
}

fs::path copyOf(const GameServer& server, const DateTimeOffset& day) {
    return server.folder / "backups" / (day.toLocal().text("yyyy-MM-dd") + ".db");
}

// Begins the copy of today if there is none, or ends the one that is made now.
void goOn(GameServer& server, Copying& state) {
    state.nextLook = FrameLoop::realTime() + secondsBetween;
    try {
        if (state.made.valid()) return end(server, state);
        state.next = copyOf(server, TimeUtil::Now());
        setLaterAside(state.next);
        if (!fs::exists(state.next) && server.accounts.canSave()) begin(server, state);
    } catch (const std::exception& e) {
        std::error_code ignored;
        fs::remove(begun(state.next), ignored);
        Logger::Error(format("The accounts are not copied to {0}: {1}", state.next.string(), e.what()));
        state.nextLook = FrameLoop::realTime() + secondsAfterFailure;
    }
}

void keepCopies(GameServer& server) {
    if (server.folder.empty() || tablesInForce.of(server).hash.empty()) return; // a player's own server
    Copying& state = copying.of(server);
    if (FrameLoop::frame() % Chore::onceInSecond == 0) tellRestore(server.folder, state);
    const bool isMaking = state.made.valid();
    if (isMaking && state.made.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
    if (isMaking || FrameLoop::realTime() >= state.nextLook) goOn(server, state);
}
const Chore keeping(keepCopies);

} // namespace

void Backups::copyAfterRest(GameServer& server) {
    const DateTimeOffset now = TimeUtil::Now();
    const auto hasRun = [&](const DateTimeOffset& day) {
        std::error_code none; // as when the copies are on a disk that is gone, which ends no start
        return fs::exists(copyOf(server, day), none);
    };
    const bool isDaily = hasRun({now.utcTicks() - DateTimeOffset::ticksPerDay}) &&
                         !SteadyClock::hasRested(server.folder / "clock", now.utcTicks());
    if (server.folder.empty() || hasRun(now) || isDaily) return;
    Copying& state = copying.of(server);
    goOn(server, state);
    if (!state.made.valid()) return; // the log says why
    state.made.wait();
    goOn(server, state);
}
} // namespace game
