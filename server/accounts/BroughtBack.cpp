#include "server/accounts/BroughtBack.h"

#include <algorithm>
#include <functional>
#include <map>
#include <set>

#include "core/log/Logger.h"
#include "server/accounts/SavedStates.h"
#include "server/subjects/SentThings.h"
#include "server/subjects/social/Mailbox.h"
#include "server/subjects/store/Market.h"
#include "state/TeamInfo.h"

namespace game {
namespace {

std::unique_ptr<TeamInfo> read(const Bytes& row) {
    auto team = std::make_unique<TeamInfo>();
    Row::read(row, [&](ISynchronizer& s) { team->sync(s); });
    return team;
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

} // namespace

std::string BroughtBack::isSameAccount(const char* attached) {
    return format(
        "((one.device, one.number) IS (other.device, other.number) OR EXISTS (SELECT 1"
        " FROM main.characters his JOIN {0}characters its ON its.id = his.id"
        " WHERE his.account = one.id AND its.account = other.id))",
        attached);
}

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
    const int64_t had = then->GetUnifiedTotalCrystal();
    then->cash = now->cash;
    then->userPoints = now->userPoints;
    if (const int64_t spent = had - then->GetUnifiedTotalCrystal(); spent > 0)
        Logger::Warning(format("{0} has {1} Crystal less than on that day: his account has spent them since",
                               then->Name(), spent));
    Row::write(row, [&](ISynchronizer& s) { then->sync(s); });
    return row;
}

// --- What has changed hands since the copy was made ---

namespace {

using Offers = std::vector<std::shared_ptr<Market::Offer>>;
using Sold = std::map<uint64_t, std::shared_ptr<ExchangeSchema>>; // by the ids of the offers

struct Trades {
    Sold sold;
    Offers bought; // with what the character has paid of its own crystals
    PaidPresents presents;
    List<uint64_t> sent; // items, to others of its account, also before the copy
    Sold parcels;        // to them, too

    explicit Trades(const SavedStates& saved) {
        const char *const now = SavedStates::present, *const then = SavedStates::copied;
        for (const auto& each : saved.read<SoldThings>(now, "soldthings").all) sold[each->Id] = each;
        for (const auto& each : saved.read<SoldThings>(then, "soldthings").all) sold.erase(each->Id);
        bought = *saved.read<BoughtThings>(now, "boughtthings").all;
        for (const auto& known : saved.read<BoughtThings>(then, "boughtthings").all)
            std::erase_if(bought, [&](const auto& each) { return each->row->Id == known->row->Id; });
        const auto paid = saved.read<PaidPresents>(now, "paidpresents"),
                   paidThen = saved.read<PaidPresents>(then, "paidpresents");
        presents = {paid.gold - paidThen.gold, paid.crystals - paidThen.crystals};
        sent = saved.read<SentThings>(now, "sentthings").ids;
        auto parcelsThen = saved.read<SentParcels>(then, "sentparcels").counts;
        for (const auto& [type, count] : saved.read<SentParcels>(now, "sentparcels").counts) {
            const auto row = std::make_shared<ExchangeSchema>();
            row->itemType = type;
            row->count = count - parcelsThen[type];
            parcels[static_cast<uint64_t>(type)] = row;
        }
    }

    // Whether an item belongs to others now, or did since. Sales that began before `from`, in USec, do not
    // count.
    bool isGone(const std::shared_ptr<Market::Offer>& offer, uint32_t from = 0) const {
        if (!offer->item) return false;
        const uint64_t id = offer->item->Id;
        return std::ranges::count(sent, id) > 0 || std::ranges::any_of(sold, [=](const auto& sale) {
                   return sale.second->itemUid == id && sale.second->saleStartTime >= from;
               });
    }
};

Market& marketOf(States& states, Database& accounts, const char* where) {
    const std::string sql = format(
        "SELECT subject, row FROM {0}states WHERE account = 0 AND character = 0"
        " AND (subject = 'market' OR subject GLOB 'market/*')",
        where);
    for (const auto& [subject, row] : accounts.select<std::string, Bytes>(sql)) states.load(subject, row);
    return *static_cast<Market*>(states.get("market", States::formOf<Market>()));
}

// Takes what was sold since from what the character had on that day. Materials that were not in the bag were
// in the storage or on the market, or it has bought them since, and came to the bag before they were sold.
void takeSold(TeamInfo& team, const Sold& sold, const std::vector<Offers*>& waiting) {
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
        const auto isTaken = [&](const auto& each) {
            const ExchangeSchema& row = *each->row;
            const bool isOpen = ExchangeState{row.state} == ExchangeState::REGISTER;
            if (missing == 0 || !isOpen || row.itemUid != 0 || row.itemType != type) return false;
            const int32_t taken = take(row.count);
            if (taken < row.count) bag.addMaterial(type, row.count - taken);
            return true;
        };
        for (Offers* const each : waiting) std::erase_if(*each, isTaken);
    }
}

// Takes what it has paid others from what it had on that day. The crystals that are missing then it has paid
// with the price of what was sold, which it will collect again: that becomes less.
void takePaid(TeamInfo& team, const Trades& since, const std::vector<Offers*>& waiting) {
    team.team.gold = std::max<int64_t>(team.team.gold - since.presents.gold, 0);
    int64_t paid = since.presents.crystals;
    for (const auto& each : since.bought) paid += each->row->price;
    const auto take = [&]<class Balance>(Balance& balance) {
        const int64_t taken = std::min<int64_t>(balance, paid);
        balance -= static_cast<Balance>(taken);
        paid -= taken;
    };
    take(team.team.characterCrystal);
    for (const auto& [offer, row] : since.sold) take(row->price);
    for (const Offers* const all : waiting) {
        for (const auto& each : *all)
            if (ExchangeState{each->row->state} == ExchangeState::SOLD_OUT) take(each->row->price);
    }
}

// Puts what the character does not have by now into its warehouse.
void addMissing(TeamInfo& team, const BroughtBack::Items& items, const std::vector<Offers*>& waiting) {
    for (const auto& item : items) {
        const auto isIt = [&](const auto& offer) { return offer->item && offer->item->Id == item->Id; };
        const bool waits =
            std::ranges::any_of(waiting, [&](const Offers* all) { return std::ranges::any_of(*all, isIt); });
        if (waits || team.findItem(item->Id, true) || team.findWarehouseItem(item->Id)) continue;
        item->equipedSlot = 0;
        team.warehouse.addItem(item);
    }
}

} // namespace

BroughtBack::Items BroughtBack::received(Database& accounts, uint64_t account, uint64_t id) {
    std::set<uint64_t> sent;
    for (const auto& [other] : accounts.select<uint64_t>(
             "SELECT character FROM states WHERE account = ? AND character != ? AND subject = 'sentthings'",
             account, id)) {
        const auto theirs =
            SavedStates{accounts, account, other}.read<SentThings>(SavedStates::present, "sentthings");
        sent.insert(theirs.ids.begin(), theirs.ids.end());
    }
    Items all;
    const auto add = [&](const std::shared_ptr<ItemSchema>& item) {
        if (item && sent.contains(item->Id)) all.push_back(item);
    };
    const auto readable = "SELECT row FROM characters WHERE id = ? AND account != 0";
    for (const auto& [row] : accounts.select<Bytes>(readable, id)) {
        const auto team = read(row);
        team->inventory.foreachAllItems(add);
        team->warehouse.foreachAllItems(add);
    }
    States shared;
    for (const auto& offer : marketOf(shared, accounts, SavedStates::present).offers) {
        if (offer->row->teamId == id && ExchangeState{offer->row->state} == ExchangeState::REGISTER)
            add(offer->item);
    }
    return all;
}

void BroughtBack::trades(Database& accounts, uint64_t account, uint64_t id, const Items& received) {
    const SavedStates saved{accounts, account, id};
    const Trades since(saved);
    const auto isGone = [&](const auto& offer) { return since.isGone(offer); };
    constexpr auto subject = "offersover";
    auto over = saved.read<OffersOver>(SavedStates::present, subject); // as in the copy

    // What it had
    States then, now;
    Sold fromBag = since.sold;
    Offers offered, bought = since.bought;
    for (const auto& each : marketOf(then, accounts, SavedStates::copied).offers) {
        fromBag.erase(each->row->Id);
        if (each->row->teamId == id && !since.sold.contains(each->row->Id) && !isGone(each))
            offered.push_back(each);
    }
    std::erase_if(bought, [&](const auto& each) { return since.isGone(each, each->row->saleEndTime); });
    std::erase_if(over.offers.edit(), isGone);
    change(accounts, id, [&](TeamInfo& team) {
        const std::vector waiting{&offered, &over.offers.edit(), &bought};
        for (const uint64_t item : since.sent) removeItem(team, item);
        takeSold(team, fromBag, waiting);
        takeSold(team, since.parcels, waiting);
        takePaid(team, since, waiting);
        addMissing(team, received, waiting);
    });

    // What is on the market now
    auto& offers = marketOf(now, accounts, SavedStates::present).offers.edit();
    std::erase_if(offers, [=](const auto& each) { return each->row->teamId == id; });
    offers.insert(offers.end(), offered.begin(), offered.end());
    for (const auto& [offerId, row] : since.sold)
        offers.emplace_back(std::make_shared<Market::Offer>())->row = row;
    now.save(true, States::into(accounts, 0, 0));

    // What waits for it there
    over.offers.edit().insert(over.offers->end(), bought.begin(), bought.end());
    saved.write(subject, over);
}

// --- What others have sent ---

// Whether other characters have sent the letter. Those of the game come again with what the character does
// again, and what the operators have sent may be what it has back now.
static bool isFromOthers(const MailSchema& mail) {
    using enum MailType;
    constexpr MailType kinds[] = {Normal, GuildMessage, Gift, OpenSendMailBox, CastleTaxDistributed};
    return std::ranges::count(kinds, MailType{mail.type}) > 0;
}

void BroughtBack::letters(Database& accounts, uint64_t account, uint64_t id) {
    constexpr auto subject = "mails";
    const SavedStates his{accounts, account, id};
    auto letters = his.read<Mailbox>(SavedStates::copied, subject);
    for (const auto& mail : his.read<Mailbox>(SavedStates::present, subject).mails) {
        if (isFromOthers(*mail) && std::ranges::count(*letters.mails, mail->Id, &MailSchema::Id) == 0)
            letters.mails.edit().push_back(mail);
    }
    his.write(subject, letters);
}

} // namespace game
