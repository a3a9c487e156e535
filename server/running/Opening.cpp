#include "server/running/Opening.h"

#include <sys/resource.h>

#include <algorithm>

#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/random/MersenneTwister.h"
#include "core/text/Format.h"
#include "data/framework/Data.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/Copies.h"
#include "server/accounts/Database.h"
#include "server/running/TablesInForce.h"
#include "server/subjects/events/LiveEvents.h"
#include "server/subjects/operators/ClosedContents.h"

namespace game {

// Refuses to start with accounts of another version. Otherwise they would be set aside like damaged ones, and
// all players would begin anew, or lose their letters or guilds.
static void needThisVersion(const std::filesystem::path& folder) {
    const std::filesystem::path file = folder / "accounts.db";
    if (folder.empty() || !std::filesystem::exists(file) || std::filesystem::is_empty(file)) return;
    if (std::filesystem::exists(folder / "restore.db")) return; // takes its place, and is looked at there
    std::string version, others;
    try {
        Database accounts(file);
        version = Copies::versionOf(accounts);
        if (version == Copies::version) others = Copies::otherForms(accounts);
    } catch (const std::exception&) { // damaged or in use, which the accounts see to
    }
    if (!others.empty())
        throw Exception(
            format("{0} has these in another form than this server reads:{1}. Start the one from "
                   "before",
                   file.string(), others));
    if (version.empty() || version == Copies::version) return;
    throw Exception(
        format("{0} is of version {1}, and this server reads {2}. Start the one from before, or move "
               "the file away: then all players begin anew",
               file.string(), version, Copies::version));
}

// Raises the number of files that this program may open. Each client needs one, and the usual 1,024 are fewer
// than those who may play and wait in line. The limit also keeps strangers who only connect from taking all
// of the server's time.
static void takeFiles() {
    constexpr rlim_t most = 4096;
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    files.rlim_cur = std::min(files.rlim_max, most);
    setrlimit(RLIMIT_NOFILE, &files);
}

// Seeds the random numbers anew each second. A program can see a part of each draw in the ways of monsters.
// From a thousand of them it could work out all others, and would know what the next box brings.
static void shuffle(GameServer& server) {
    const bool isPlayersOwn = tablesInForce.seenBy(server).hash.empty();
    if (!isPlayersOwn) MersenneTwister::instance = MersenneTwister::seededBySystem();
}
static const Chore shuffling(shuffle, Chore::onceInSecond);

void openAtOnce(GameServer& server) {
    takeFiles();
    needThisVersion(server.folder);
    try {
        server.accounts.shared();
    } catch (const InvalidOperationException&) {
        throw Exception("Another server has the accounts in " + server.folder.string());
    } catch (const std::exception& e) { // as on a full disk
        throw Exception(
            format("The accounts in {0} cannot be opened: {1}", server.folder.string(), e.what()));
    }
    const auto characters = server.accounts.database().select<uint64_t>("SELECT count(*) FROM characters");
    if (std::get<0>(characters.at(0)) == 0) // another folder may have them all
        Logger::Warning(format("Nobody has a character in {0} yet: all begin anew", server.folder.string()));
    tablesInForce.of(server).hash = Data::calcHash();
    LiveEvents::all(server);
    ClosedContents::closeNewRows(server);
    ClosedContents::tellOperators(server);
}

} // namespace game
