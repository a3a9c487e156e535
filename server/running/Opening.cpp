#include "server/running/Opening.h"

#include <sys/resource.h>

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "core/generic/EnumUtil.h"
#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/random/MersenneTwister.h"
#include "core/text/Format.h"
#include "data/framework/Data.h"
#include "data/items/ItemType.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/State.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/Copies.h"
#include "server/accounts/Database.h"
#include "server/running/TablesInForce.h"
#include "server/subjects/events/LiveEvents.h"
#include "server/subjects/operators/Backups.h"
#include "server/subjects/operators/ClosedContents.h"
#include "sync/ISynchronizer.h"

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

namespace {

// What the numbers of ItemTypes.csv were called at the last start, also of things that are gone since.
struct ItemNumbers {
    std::vector<int32_t> numbers;
    std::vector<std::string> names; // of each
    void sync(ISynchronizer& s) {
        s.sync("numbers", numbers);
        s.sync("names", names);
    }
};
const SharedState<ItemNumbers> itemNumbers("itemnumbers");

// Characters keep numbers. With one that was given anew, worthless pelts would be swords.
void tellOfOtherThings(GameServer& server) {
    ItemNumbers& known = itemNumbers.of(server);
    for (const ItemType item : EnumUtil<ItemType>::GetValues()) {
        const auto number = static_cast<int32_t>(item);
        const std::string name = toText(item);
        const auto at = std::ranges::find(known.numbers, number) - known.numbers.begin();
        if (at == std::ssize(known.numbers)) {
            known.numbers.push_back(number);
            known.names.push_back(name);
            continue;
        }
        const std::string before = std::exchange(known.names.at(static_cast<std::size_t>(at)), name);
        if (before != name)
            Logger::Warning(
                format("ItemTypes.csv: {0} was {1} and is {2}. Who had the one has the other now, "
                       "unless only its name is new: else give {2} a free number",
                       number, before, name));
    }
}

} // namespace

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
    Backups::copyAfterRest(server);
    const auto characters = server.accounts.database().select<uint64_t>("SELECT count(*) FROM characters");
    if (std::get<0>(characters.at(0)) == 0) // another folder may have them all
        Logger::Warning(format("Nobody has a character in {0} yet: all begin anew", server.folder.string()));
    tablesInForce.of(server).hash = Data::calcHash();
    tellOfOtherThings(server);
    LiveEvents::all(server);
    ClosedContents::closeNewRows(server);
    ClosedContents::tellOperators(server);
}

} // namespace game
