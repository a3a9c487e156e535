#include "server/accounts/BroughtBack.h"

#include <algorithm>

#include "core/text/Format.h"
#include "data/framework/Data.h"
#include "data/store/StoreTable.h"
#include "server/accounts/Row.h"
#include "server/subjects/store/Market.h"
#include "server/subjects/store/PlatformPurchases.h"
#include "state/TeamInfo.h"

namespace game {
namespace {

constexpr const char *present = "", *copied = "copy."; // where a state is read

// Of an account; 0 for what all share.
template <class T>
T stateOf(Database& accounts, const char* where, uint64_t account, const char* subject) {
    T state;
    const std::string sql =
        format("SELECT row FROM {0}states WHERE account = ? AND character = 0 AND subject = ?", where);
    for (const auto& [row] : accounts.select<Bytes>(sql, account, subject))
        Row::read(row, [&](ISynchronizer& s) { state.sync(s); });
    return state;
}
template <class T>
void keep(Database& accounts, T& state, uint64_t account, const char* subject) {
    Bytes row;
    Row::write(row, [&](ISynchronizer& s) { state.sync(s); });
    accounts.run("INSERT OR REPLACE INTO states VALUES(?, 0, ?, ?)", account, subject, row);
}

std::unique_ptr<TeamInfo> read(const Bytes& row) {
    auto team = std::make_unique<TeamInfo>();
    Row::read(row, [&](ISynchronizer& s) { team->sync(s); });
    return team;
}

} // namespace

// What somebody has paid for is his account's, and goes from one character to the other: what he had of it
// then may be another one's now.
Bytes BroughtBack::rowOf(Database& accounts, uint64_t id) {
    auto [row] = accounts.select<Bytes>("SELECT row FROM copy.characters WHERE id = ?", id).at(0);
    const auto rows =
        accounts.select<uint64_t, Bytes>("SELECT account, row FROM characters WHERE id = ?", id);
    const bool isSetAside = !rows.empty() && std::get<0>(rows[0]) == 0; // nobody can read what he has
    if (isSetAside) return row;
    const auto then = read(row),
               now = rows.empty() ? std::make_unique<TeamInfo>() : read(std::get<1>(rows[0]));
    then->cash = now->cash;
    then->userPoints = now->userPoints;
    Row::write(row, [&](ISynchronizer& s) { then->sync(s); });
    return row;
}

void BroughtBack::offers(Database& accounts, uint64_t id) {
    constexpr auto subject = "market";
    auto now = stateOf<Market>(accounts, present, 0, subject);
    const auto then = stateOf<Market>(accounts, copied, 0, subject);
    const auto isHis = [=](const auto& offer) { return offer->row->teamId == id; };
    std::erase_if(now.offers.edit(), isHis);
    std::ranges::copy_if(then.offers, std::back_inserter(now.offers.edit()), isHis);
    keep(accounts, now, 0, subject);
}

// Crystals and passes are his account's, and still there.
static bool isThing(const std::string& storeId) {
    const StoreData* const offer = Data::LoadedTable<StoreTable>().Get(storeId);
    return offer && offer->pointType != RewardType::Crystal && offer->category != StoreCategory::ContentOpen;
}

void BroughtBack::purchases(Database& accounts, uint64_t account, uint64_t id) {
    constexpr auto subject = "platformpurchases";
    auto now = stateOf<PlatformPurchases>(accounts, present, account, subject);
    const auto then = stateOf<PlatformPurchases>(accounts, copied, account, subject);
    const auto isGot = [](const PurchaseInfoSchema* each) {
        return each && each->GetState() == PurchaseState::Confirmed;
    };
    for (const auto& each : now.list()) {
        const bool isPaidAgain = !each->voidedPayload.empty(); // for what the first purchase brings
        if (each->teamId != id || !isThing(each->storeId.get()) || isPaidAgain) continue;
        PurchaseInfoSchema* const his = now.find(*each->payload);
        if (!isGot(his) || isGot(then.find(*each->payload))) continue;
        his->progress = static_cast<int32_t>(ePurchaseProgress::ReadyForConfirm);
        his->voidedType = static_cast<int32_t>(ePurchaseVoidedStatus::ePURCAHSE_VOIDED_NONE);
    }
    keep(accounts, now, account, subject);
}

} // namespace game
