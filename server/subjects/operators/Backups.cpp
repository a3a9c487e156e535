// A copy of the accounts for each of the last days on which the server ran, made while people play. README.md
// says how one is put back.
#include <algorithm>
#include <chrono>
#include <filesystem>
#include <future>
#include <string>
#include <string_view>
#include <vector>

#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/time/TimeUtil.h"
#include "engine/loop/FrameLoop.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/Database.h"
#include "server/running/Opening.h"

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

void forgetOld(const fs::path& folder) {
    std::vector<fs::path> copies;
    for (const auto& each : fs::directory_iterator(folder)) {
        if (isOfDay(each.path())) copies.push_back(each.path());
    }
    std::ranges::sort(copies); // by their dates
    for (std::size_t i = 0; i + mostCopies < copies.size(); ++i) fs::remove(copies[i]);
}

// What is saved from now on needs it more.
void needRoom(const fs::path& folder) {
    const auto size = fs::file_size(folder / "accounts.db");
    if (fs::space(folder).available < 4 * size) throw Exception("the disk has little room left");
}

void begin(GameServer& server, Copying& its) {
    needRoom(server.folder);
    fs::create_directories(its.next.parent_path());
    std::vector<fs::path> unfinished; // when the server has ended
    for (const auto& each : fs::directory_iterator(its.next.parent_path())) {
        if (each.path().filename().string().find(".begun") != std::string::npos)
            unfinished.push_back(each.path());
    }
    for (const fs::path& each : unfinished) fs::remove(each);
    its.made = server.accounts.database().copyTo(begun(its.next));
}

void end(Copying& its) {
    its.made.get();
    fs::rename(begun(its.next), its.next);
    forgetOld(its.next.parent_path());
    Logger::Info("The accounts are copied to " + its.next.string());
}

// Else the next start may come days later, and take those from all players.
void tellRestore(const fs::path& folder, Copying& its) {
    std::error_code none;
    const bool isThere = fs::exists(folder / "restore.db", none);
    if (isThere && !its.isRestoreTold)
        Logger::Warning(
            "restore.db waits for the next start, and nobody keeps what he does until then: "
            "restart the server now, or take the file away");
    its.isRestoreTold = isThere;
}

void keepCopies(GameServer& server) {
    if (server.folder.empty() || tablesInForce.of(server).hash.empty()) return; // a player's own server
    Copying& its = copying.of(server);
    if (FrameLoop::frame() % Chore::onceInSecond == 0) tellRestore(server.folder, its);
    const bool isMaking = its.made.valid();
    if (isMaking && its.made.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
    if (!isMaking && FrameLoop::realTime() < its.nextLook) return;
    its.nextLook = FrameLoop::realTime() + secondsBetween;
    try {
        if (isMaking) return end(its);
        its.next = server.folder / "backups" / (TimeUtil::Now().toLocal().text("yyyy-MM-dd") + ".db");
        if (!fs::exists(its.next) && server.accounts.canSave()) begin(server, its);
    } catch (const std::exception& e) {
        std::error_code ignored;
        fs::remove(begun(its.next), ignored);
        Logger::Error(format("The accounts are not copied to {0}: {1}", its.next.string(), e.what()));
        its.nextLook = FrameLoop::realTime() + secondsAfterFailure;
    }
}
const Chore keeping(keepCopies);

} // namespace
} // namespace game
