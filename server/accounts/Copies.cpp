#include "server/accounts/Copies.h"

#include <algorithm>
#include <cstdint>
#include <vector>

#include "core/generic/Exception.h"
#include "core/text/Format.h"
#include "data/framework/Data.h"
#include "data/store/StoreTable.h"
#include "server/accounts/Database.h"
#include "server/accounts/Row.h"
#include "server/subjects/store/Market.h"
#include "server/subjects/store/PlatformPurchases.h"
#include "state/TeamInfo.h"
#include "sync/packets/SerializerHelper.h"

namespace game {

namespace fs = std::filesystem;

std::string Copies::versionOf(Database& accounts) {
    const auto rows = accounts.select<std::string>("SELECT records FROM version");
    return rows.empty() ? "" : std::get<0>(rows[0]);
}

static void needThisVersion(Database& accounts, const fs::path& file) {
    std::string version;
    try {
        version = Copies::versionOf(accounts);
    } catch (const std::exception& e) {
        throw Exception(format("{0} has no accounts: {1}", file.string(), e.what()));
    }
    if (version != SerializerHelper::version)
        throw Exception(format("{0} is of version {1}, and this server reads {2}", file.string(), version,
                               SerializerHelper::version));
}

static Database open(const fs::path& file) {
    try {
        return Database(file);
    } catch (const InvalidOperationException&) {
        throw Exception(format("A server has {0}. End it first", file.string()));
    } catch (const std::exception& e) {
        throw Exception(format("{0} has no accounts: {1}", file.string(), e.what()));
    }
}

void Copies::needReadable(const fs::path& copy) {
    Database accounts = open(copy);
    needThisVersion(accounts, copy);
}

namespace {

fs::path copyOf(const fs::path& folder, const std::string& day) {
    const fs::path copy = folder / "backups" / (day + ".db");
    if (fs::exists(copy)) return copy;
    std::vector<std::string> days;
    if (fs::exists(copy.parent_path())) {
        for (const auto& each : fs::directory_iterator(copy.parent_path()))
            days.push_back(each.path().stem());
    }
    std::ranges::sort(days);
    std::string all;
    for (const std::string& each : days) all += " " + each;
    throw Exception(format("There is no copy of {0}, but of:{1}", day, all.empty() ? " no day" : all));
}

// His account: where he is now, or was when he is gone. That may be somebody else's by now.
uint64_t ownerOf(Database& accounts, uint64_t id) {
    for (const auto& [owner] :
         accounts.select<uint64_t>("SELECT account FROM characters WHERE id = ? AND account != 0", id))
        return owner;
    const auto [owner] =
        accounts.select<uint64_t>("SELECT account FROM copy.characters WHERE id = ?", id).at(0);
    const auto others = accounts.select<uint64_t>(
        "SELECT now.id FROM accounts now JOIN copy.accounts old ON now.id = old.id"
        " WHERE now.id = ? AND (now.device, now.number) != (old.device, old.number)",
        owner);
    if (!others.empty()) throw Exception("His account is somebody else's now");
    return owner;
}

std::unique_ptr<TeamInfo> read(const Bytes& row) {
    auto team = std::make_unique<TeamInfo>();
    Row::read(row, [&](ISynchronizer& s) { team->sync(s); });
    return team;
}

// His row in the copy, but for what somebody has paid for. That is his account's, and goes from one character
// to the other: what he had of it then may be another one's now.
Bytes rowOf(Database& accounts, uint64_t id) {
    auto [row] = accounts.select<Bytes>("SELECT row FROM copy.characters WHERE id = ?", id).at(0);
    const auto now = accounts.select<uint64_t, Bytes>("SELECT account, row FROM characters WHERE id = ?", id);
    const bool isSetAside = !now.empty() && std::get<0>(now[0]) == 0; // nobody can read what he has
    if (isSetAside) return row;
    const auto then = read(row),
               present = now.empty() ? std::make_unique<TeamInfo>() : read(std::get<1>(now[0]));
    then->cash = present->cash;
    then->userPoints = present->userPoints;
    Row::write(row, [&](ISynchronizer& s) { then->sync(s); });
    return row;
}

Market marketIn(Database& accounts, const char* states) {
    Market market;
    const std::string rows = format("SELECT row FROM {0} WHERE account = 0 AND subject = 'market'", states);
    for (const auto& [row] : accounts.select<Bytes>(rows))
        Row::read(row, [&](ISynchronizer& s) { market.sync(s); });
    return market;
}

// What he offers on the market has left his bag. He would have it twice, or not at all.
void bringBackOffers(Database& accounts, uint64_t id) {
    Market now = marketIn(accounts, "states");
    const Market then = marketIn(accounts, "copy.states");
    const auto isHis = [=](const auto& offer) { return offer->row->teamId == id; };
    std::erase_if(now.offers.edit(), isHis);
    std::ranges::copy_if(then.offers, std::back_inserter(now.offers.edit()), isHis);
    Bytes row;
    Row::write(row, [&](ISynchronizer& s) { now.sync(s); });
    accounts.run("INSERT OR REPLACE INTO states VALUES(0, 0, 'market', ?)", row);
}

PlatformPurchases purchasesIn(Database& accounts, const char* states, uint64_t account) {
    PlatformPurchases purchases;
    const std::string rows = format(
        "SELECT row FROM {0} WHERE account = ? AND character = 0 AND subject = 'platformpurchases'", states);
    for (const auto& [row] : accounts.select<Bytes>(rows, account))
        Row::read(row, [&](ISynchronizer& s) { purchases.sync(s); });
    return purchases;
}

// The things that he has bought for real money since then are gone: he gets them again. Crystals and passes
// are his account's, and still there.
void bringBackPurchases(Database& accounts, uint64_t account, uint64_t id) {
    PlatformPurchases now = purchasesIn(accounts, "states", account);
    const PlatformPurchases then = purchasesIn(accounts, "copy.states", account);
    const auto isGot = [](const PurchaseInfoSchema* each) {
        return each && each->GetState() == PurchaseState::Confirmed;
    };
    for (const auto& each : now.list()) {
        const StoreData* const offer = Data::LoadedTable<StoreTable>().Get(each->storeId.get());
        const bool isThing =
            offer && offer->pointType != RewardType::Crystal && offer->category != StoreCategory::ContentOpen;
        const bool isPaidAgain = !each->voidedPayload.empty(); // for what the first purchase brings
        const bool isHis = each->teamId == id && isThing && !isPaidAgain;
        PurchaseInfoSchema* const his = isHis ? now.find(*each->payload) : nullptr;
        if (!isGot(his) || isGot(then.find(*each->payload))) continue;
        his->progress = static_cast<int32_t>(ePurchaseProgress::ReadyForConfirm);
        his->voidedType = static_cast<int32_t>(ePurchaseVoidedStatus::ePURCAHSE_VOIDED_NONE);
    }
    Bytes row;
    Row::write(row, [&](ISynchronizer& s) { now.sync(s); });
    accounts.run("INSERT OR REPLACE INTO states VALUES(?, 0, 'platformpurchases', ?)", account, row);
}

} // namespace

void Copies::bringBack(const fs::path& folder, const std::string& name, const std::string& day) {
    const fs::path copy = copyOf(folder, day), file = folder / "accounts.db";
    needReadable(copy);
    Database accounts = open(file);
    needThisVersion(accounts, file);
    accounts.select<>("ATTACH ? AS copy", copy.string());
    const auto found = accounts.select<uint64_t>(
        "SELECT id FROM copy.characters WHERE name = ? COLLATE NOCASE AND account != 0", name);
    if (found.empty()) throw Exception(format("Nobody was called {0} on {1}", name, day));
    const uint64_t id = std::get<0>(found[0]), owner = ownerOf(accounts, id);
    if (!accounts
             .select<uint64_t>(
                 "SELECT id FROM characters WHERE name = ? COLLATE NOCASE AND account != 0 AND id != ?", name,
                 id)
             .empty())
        throw Exception(format("Somebody else is called {0} now", name));
    const Bytes row = rowOf(accounts, id);
    accounts.run("INSERT OR IGNORE INTO accounts SELECT * FROM copy.accounts WHERE id = ?", owner);
    accounts.run("INSERT OR REPLACE INTO characters SELECT * FROM copy.characters WHERE id = ?", id);
    accounts.run("UPDATE characters SET account = ?, row = ? WHERE id = ?", owner, row, id);
    accounts.run("DELETE FROM states WHERE character = ?", id);
    accounts.run("INSERT INTO states SELECT ?, character, subject, row FROM copy.states WHERE character = ?",
                 owner, id);
    bringBackOffers(accounts, id);
    bringBackPurchases(accounts, owner, id);
    accounts.commit();
}

} // namespace game
