// A copy of the accounts for each of the last days on which the server ran, made while people play. README.md
// says how one is put back.
#include <algorithm>
#include <filesystem>
#include <vector>

#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/time/TimeUtil.h"
#include "engine/loop/FrameLoop.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Opening.h"
#include "server/accounts/Accounts.h"

namespace game {
namespace {

namespace fs = std::filesystem;

constexpr std::size_t mostCopies = 7;
constexpr double secondsBetween = 60, secondsAfterFailure = 3600; // two looks

struct Look {
    double next = 0; // FrameLoop::realTime
};
const SharedState<Look> looks("backups");

void forgetOld(const fs::path& folder) {
    std::vector<fs::path> copies;
    for (const auto& each : fs::directory_iterator(folder)) {
        if (each.path().extension() == ".db") copies.push_back(each.path());
    }
    std::ranges::sort(copies); // by their dates
    for (std::size_t i = 0; i + mostCopies < copies.size(); ++i) fs::remove(copies[i]);
}

// What is saved from now on needs it more.
void needRoom(const fs::path& folder) {
    const auto size = fs::file_size(folder / "accounts.db");
    if (fs::space(folder).available < 4 * size) throw Exception("the disk has little room left");
}

void copyTo(GameServer& server, const fs::path& file) {
    needRoom(server.folder);
    const fs::path begun = fs::path(file) += ".begun";
    fs::create_directories(file.parent_path());
    fs::remove(begun);
    server.accounts.save();
    if (!server.accounts.canSave()) return; // that is in the log
    server.accounts.database().select<>("VACUUM INTO ?", begun.string());
    fs::rename(begun, file);
    forgetOld(file.parent_path());
    Logger::Info("The accounts are copied to " + file.string());
}

void keepCopies(GameServer& server) {
    if (server.folder.empty() || tablesInForce.of(server).hash.empty()) return; // a player's own server
    Look& look = looks.of(server);
    if (FrameLoop::realTime() < look.next) return;
    look.next = FrameLoop::realTime() + secondsBetween;
    const fs::path file = server.folder / "backups" / (TimeUtil::Now().toLocal().text("yyyy-MM-dd") + ".db");
    if (fs::exists(file)) return;
    try {
        copyTo(server, file);
    } catch (const std::exception& e) {
        std::error_code ignored;
        fs::remove(fs::path(file) += ".begun", ignored);
        Logger::Error(format("The accounts are not copied to {0}: {1}", file.string(), e.what()));
        look.next = FrameLoop::realTime() + secondsAfterFailure;
    }
}
const Chore copies(keepCopies);

} // namespace
} // namespace game
