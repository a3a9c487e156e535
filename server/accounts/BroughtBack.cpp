#include "server/accounts/BroughtBack.h"

#include <algorithm>
#include <functional>
#include <map>
#include <set>

#include "core/text/Format.h"
#include "data/framework/Data.h"
#include "data/store/StoreTable.h"
#include "server/accounts/Row.h"
#include "server/subjects/SentThings.h"
#include "server/subjects/store/Market.h"
#include "server/subjects/store/PlatformPurchases.h"
#include "state/TeamInfo.h"

namespace game {
namespace {

constexpr const char *present = "", *copied = "copy.", *formerly = "former."; // where a state is read

struct Owner {
    uint64_t account, character = 0; // 0 for what all its characters share
};

template <class T>
T stateOf(Database& accounts, const char* where, Owner owner, const char* subject) {
    T state;
    const std::string sql =
        format("SELECT row FROM {0}states WHERE account = ? AND character = ? AND subject = ?", where);
    for (const auto& [row] : accounts.select<Bytes>(sql, owner.account, owner.character, subject))
        Row::read(row, [&](ISynchronizer& s) { state.sync(s); });
    return state;
}

std::unique_ptr<TeamInfo> read(const Bytes& row) {
    auto team = std::make_unique<TeamInfo>();
    Row::read(row, [&](ISynchronizer& s) { team->sync(s); });
    return team;
}

} // namespace

// The character's row as it was in the copy, but with today's crystals and points: those belong to the whole
// account, and another character may have spent them since.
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

namespace {

using Sold = std::map<uint64_t, std::shared_ptr<ExchangeSchema>>; // by the ids of the offers

Market& marketOf(States& states, Database& accounts, const char* where) {
    const std::string sql = format(
        "SELECT subject, row FROM {0}states WHERE account = 0 AND character = 0"
        " AND (subject = 'market' OR subject GLOB 'market/*')",
        where);
    for (const auto& [subject, row] : accounts.select<std::string, Bytes>(sql)) states.load(subject, row);
    return *static_cast<Market*>(states.get("market", States::formOf<Market>()));
}

Sold soldSince(Database& accounts, Owner his) {
    constexpr auto subject = "soldthings";
    Sold sold;
    for (const auto& each : stateOf<SoldThings>(accounts, present, his, subject).all) sold[each->Id] = each;
    for (const auto& each : stateOf<SoldThings>(accounts, copied, his, subject).all) sold.erase(each->Id);
    return sold;
}

// The items that the character has sent or sold since the copy. They belong to others now.
std::set<uint64_t> itemsGone(Database& accounts, Owner his, const Sold& sold) {
    const auto sent = stateOf<SentThings>(accounts, present, his, "sentthings").ids;
    std::set<uint64_t> gone(sent.begin(), sent.end());
    for (const auto& [offer, thing] : sold) gone.insert(thing->itemUid);
    gone.erase(0); // of materials
    return gone;
}

void change(Database& accounts, uint64_t id, const std::function<void(TeamInfo&)>& how) {
    auto [row] = accounts.select<Bytes>("SELECT row FROM characters WHERE id = ?", id).at(0);
    const auto team = read(row);
    how(*team);
    Row::write(row, [&](ISynchronizer& s) { team->sync(s); });
    accounts.run("UPDATE characters SET row = ? WHERE id = ?", row, id);
}

void removeItem(TeamInfo& team, uint64_t id) {
    team.inventory.removeItem(id);
    team.warehouse.removeItem(id);
    team.tempInventory.removeItem(id);
}

using Offers = std::vector<std::shared_ptr<Market::Offer>>;

// Takes what was sold since from what the character had on that day. What was not in the bag was in the
// storage or on the market, and came back to the bag before it was sold.
void takeSold(TeamInfo& team, Offers& offers, const Sold& sold) {
    Inventory& bag = team.inventory;
    for (const auto& [id, thing] : sold) {
        if (thing->itemUid != 0) {
            removeItem(team, thing->itemUid);
            continue;
        }
        const int32_t type = thing->itemType;
        int32_t missing = thing->count;
        const auto take = [&](int32_t there) {
            const int32_t taken = std::min(there, missing);
            missing -= taken;
            return taken;
        };
        if (const int32_t taken = take(bag.countMaterial(type))) bag.takeMaterial(type, taken);
        if (const int32_t taken = take(team.warehouse.countMaterial(type)))
            team.warehouse.removeMaterial(type, taken);
        std::erase_if(offers, [&](const auto& each) {
            const ExchangeSchema& row = *each->row;
            const bool isOpen = ExchangeState{row.state} == ExchangeState::REGISTER;
            if (missing == 0 || !isOpen || row.itemUid != 0 || row.itemType != type) return false;
            const int32_t taken = take(row.count);
            if (taken < row.count) bag.addMaterial(type, row.count - taken);
            return true;
        });
    }
}

// What the character has bought of others since the copy.
Offers boughtSince(Database& accounts, Owner his) {
    constexpr auto subject = "boughtthings";
    Offers bought = *stateOf<BoughtThings>(accounts, present, his, subject).all;
    for (const auto& known : stateOf<BoughtThings>(accounts, copied, his, subject).all)
        std::erase_if(bought, [&](const auto& each) { return each->row->Id == known->row->Id; });
    return bought;
}

PaidPresents presentsSince(Database& accounts, Owner his) {
    constexpr auto subject = "paidpresents";
    const auto now = stateOf<PaidPresents>(accounts, present, his, subject),
               then = stateOf<PaidPresents>(accounts, copied, his, subject);
    return {now.gold - then.gold, now.crystals - then.crystals};
}

// Leaves out the items that it has given away again. Materials are taken with all that was sold.
Offers stillHis(Database& accounts, Owner his, Offers bought, const Sold& sold) {
    const auto sent = stateOf<SentThings>(accounts, present, his, "sentthings").ids;
    std::erase_if(bought, [&](const auto& each) {
        const auto isSoldAgain = [&](const auto& sale) {
            return sale.second->itemUid == each->item->Id &&
                   sale.second->saleStartTime >= each->row->saleEndTime;
        };
        return each->item &&
               (std::ranges::count(sent, each->item->Id) > 0 || std::ranges::any_of(sold, isSoldAgain));
    });
    return bought;
}

// Takes what it has paid for that, and for presents, from what it had on that day. The crystals that are
// missing then it has paid with the price of things that it has sold since, and will collect again.
void takePaid(TeamInfo& team, const PaidPresents& presents, const Offers& bought, const Sold& sold) {
    team.team.gold = std::max<int64_t>(team.team.gold - presents.gold, 0);
    int64_t paid = presents.crystals;
    for (const auto& each : bought) paid += each->row->price;
    const auto take = [&]<class Balance>(Balance& balance) {
        const int64_t taken = std::min<int64_t>(balance, paid);
        balance -= static_cast<Balance>(taken);
        paid -= taken;
    };
    take(team.team.characterCrystal);
    for (const auto& [offer, row] : sold) take(row->price);
}

} // namespace

void BroughtBack::offers(Database& accounts, uint64_t account, uint64_t id) {
    const Owner his{account, id};
    const Sold sold = soldSince(accounts, his);
    const auto isGone = [gone = itemsGone(accounts, his, sold)](const auto& offer) {
        return offer->item && gone.contains(offer->item->Id);
    };
    Sold fromBag = sold;
    States now, then;
    auto& offers = marketOf(now, accounts, present).offers.edit();
    std::erase_if(offers, [=](const auto& each) { return each->row->teamId == id; });
    Offers ofThatDay;
    for (const auto& each : marketOf(then, accounts, copied).offers) {
        fromBag.erase(each->row->Id);
        if (each->row->teamId == id && !sold.contains(each->row->Id) && !isGone(each))
            ofThatDay.push_back(each);
    }
    const Offers bought = boughtSince(accounts, his), kept = stillHis(accounts, his, bought, sold);
    ofThatDay.insert(ofThatDay.end(), kept.begin(), kept.end());
    change(accounts, id, [&](TeamInfo& team) {
        takeSold(team, ofThatDay, fromBag);
        takePaid(team, presentsSince(accounts, his), bought, sold);
    });
    const auto waits = std::ranges::stable_partition(
        ofThatDay, [&](const auto& each) { return std::ranges::count(kept, each) == 0; });
    const Offers waiting(waits.begin(), waits.end());
    ofThatDay.erase(waits.begin(), waits.end());
    offers.insert(offers.end(), ofThatDay.begin(), ofThatDay.end());
    for (const auto& [offerId, row] : sold) offers.emplace_back(std::make_shared<Market::Offer>())->row = row;
    now.save(true, States::into(accounts, 0, 0));

    constexpr auto subject = "offersover";
    auto over = stateOf<OffersOver>(accounts, present, his, subject);
    if (std::erase_if(over.offers.edit(), isGone) == 0 && waiting.empty()) return;
    over.offers.edit().insert(over.offers->end(), waiting.begin(), waiting.end());
    Bytes row;
    Row::write(row, [&](ISynchronizer& s) { over.sync(s); });
    States::into(accounts, account, id)(subject, row);
}

void BroughtBack::sent(Database& accounts, uint64_t account, uint64_t id) {
    const auto things = stateOf<SentThings>(accounts, present, {account, id}, "sentthings");
    change(accounts, id, [&](TeamInfo& team) {
        for (const uint64_t item : things.ids) removeItem(team, item);
    });
}

// Crystals and passes are his account's, and still there.
static bool isThing(const std::string& storeId) {
    const StoreData* const offer = Data::LoadedTable<StoreTable>().Get(storeId);
    return offer && offer->pointType != RewardType::Crystal && offer->category != StoreCategory::ContentOpen;
}

// What somebody has bought for real money and got since the copy was made is ready for him once more.
static void makeReady(PlatformPurchases& now, const PlatformPurchases& then,
                      const std::function<bool(const PurchaseInfoSchema&)>& isLost) {
    const auto isGot = [](const PurchaseInfoSchema* each) {
        return each && each->GetState() == PurchaseState::Confirmed;
    };
    for (const auto& each : now.list()) {
        const bool isPaidAgain = !each->voidedPayload.empty(); // for what the first purchase brings
        if (isPaidAgain || !isLost(*each)) continue;
        PurchaseInfoSchema* const his = now.find(*each->payload);
        const bool wasGot = isGot(then.find(*each->payload));
        // An earlier copy had come without it. In this one he has it.
        if (wasGot && his->GetProgress() == ePurchaseProgress::ReadyForConfirm)
            his->progress = static_cast<int32_t>(ePurchaseProgress::Confirmed);
        if (wasGot || !isGot(his)) continue;
        his->progress = static_cast<int32_t>(ePurchaseProgress::ReadyForConfirm);
        his->voidedType = static_cast<int32_t>(ePurchaseVoidedStatus::ePURCAHSE_VOIDED_NONE);
    }
}

static constexpr auto purchasesSubject = "platformpurchases";

static void write(Database& accounts, uint64_t account, PlatformPurchases& purchases) {
    Bytes row;
    Row::write(row, [&](ISynchronizer& s) { purchases.sync(s); });
    States::into(accounts, account, 0)(purchasesSubject, row);
}

void BroughtBack::purchases(Database& accounts, uint64_t account, uint64_t id) {
    auto now = stateOf<PlatformPurchases>(accounts, present, {account}, purchasesSubject);
    const auto then = stateOf<PlatformPurchases>(accounts, copied, {account}, purchasesSubject);
    makeReady(now, then, [=](const auto& each) { return each.teamId == id && isThing(each.storeId.get()); });
    write(accounts, account, now);
}

void BroughtBack::allPurchases(Database& accounts) {
    const auto buyers = accounts.select<uint64_t>(
        "SELECT account FROM former.states JOIN former.accounts old ON old.id = account"
        " JOIN main.accounts his ON his.id = old.id AND (his.device, his.number) IS (old.device, old.number)"
        " WHERE character = 0 AND subject = ?",
        purchasesSubject);
    for (const auto& [account] : buyers) {
        auto now = stateOf<PlatformPurchases>(accounts, formerly, {account}, purchasesSubject);
        const auto then = stateOf<PlatformPurchases>(accounts, present, {account}, purchasesSubject);
        makeReady(now, then, [](const auto&) { return true; });
        write(accounts, account, now);
    }
}

} // namespace game
