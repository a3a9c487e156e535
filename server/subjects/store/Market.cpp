/*
 * Holds the offers of a market that all characters share, from `add` until they are bought, taken
 * back or over. Whatever adds, alters or removes an offer puts its id into `changed_`, from which
 * `changedParts` takes what has to be saved. Once a day `of` renews the goods of the market's own
 * trader, lets the recorded sales fade and drops offers of sellers that are gone. A chore ends the
 * offers of characters whose time is over, and these then wait in the seller's OffersOver.
 */
#include "server/subjects/store/Market.h"

#include <algorithm>
#include <set>

#include "core/generic/EnumUtil.h"
#include "core/ids/Uid.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/parameters/GameParameters.h"
#include "records/base/SyncRows.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/ServerFile.h"
#include "server/subjects/social/Mailbox.h"
#include "state/TeamInfo.h"
#include "state/market/Trading.h"

namespace game {

namespace {

const SharedState<Market> markets("market");

// Nobody plays the trader: his id is below those of all characters.
constexpr uint64_t trader = 101, lastTrader = 199;
struct Goods {
    Text thing;
    int32_t count = 1, price = 0; // of all together
    uint8_t strengthen = 0, tier = 0;
    JSON_MEMBERS(thing, count, price, strengthen, tier)

    const ItemData* item() const { // null for none
        return Data::GetItemData(EnumUtil<ItemType>::Parse(thing.get(), false));
    }
};
struct GoodsFile {
    std::vector<Goods> goods;
    JSON_MEMBERS(goods)

    static constexpr const char* file = "MarketGoods.json";
    static GoodsFile full() { return {{Goods()}}; }
    std::string faults() const {
        std::string faults;
        for (const Goods& each : goods) {
            const ItemData* const item = each.item();
            if (!item) faults += " no item " + each.thing.get();
            // `add` sets the count of such a thing to 1, so a greater one would be lost while the
            // price stayed.
            if (item && !item->isStackable() && each.count > 1)
                faults += " more than one " + each.thing.get() + " at a time";
            // `bringGoods` leaves these goods out, as it does those without an item.
            if (each.count < 1 || each.price < 1) faults += " no count or price for " + each.thing.get();
        }
        return faults;
    }
};
const ServerFile<GoodsFile> goodsFile;

void syncOffers(ISynchronizer& s, List<std::shared_ptr<Market::Offer>>& offers) {
    syncRows(s, "offers", offers);
    // The other methods use the row of an offer without asking whether it is there, so none
    // without a row may get into a list.
    if (s.reading()) std::erase_if(offers.edit(), [](const auto& offer) { return !offer->row; });
}

// When old offers are cleared next. That is done once a minute, for a few of them, the oldest first, as their
// sellers have to be read.
struct Clearing {
    uint32_t next = 0; // USec
};
const SharedState<Clearing> clearing("marketclearing");

void writeOfUnsold(GameServer& server, uint64_t seller) {
    Mailbox::send(
        server,
        Mailbox::write(seller, MailType::Notice, "<en>Not sold on the market<ko>거래소에서 팔리지 않았습니다",
                       "<en>Nobody has bought what you offered. Take it back in the market, under Sell."
                       "<ko>내놓은 물건을 아무도 사지 않았습니다. 거래소의 팔기 탭에서 되찾으세요."));
}

void clearStalls(GameServer& server) {
    constexpr uint32_t pause = 60;
    constexpr int most = 20;
    const uint32_t now = TimeUtil::GetCurrentUSec();
    if (now < clearing.of(server).next) return;
    // Set before the work: if the disk fails while a seller is read, the next attempt comes after
    // a minute and not at once.
    clearing.of(server).next = now + pause;
    Market& market = Market::of(server);
    for (int i = 0; i < most; ++i) {
        // Searched anew each time, as `end` takes the offer out of the list. The newest are last,
        // so this finds the oldest first. The trader's goods are left to `bringGoods`.
        const auto over = std::ranges::find_if(market.offers, [=](const auto& offer) {
            return offer->row->teamId > lastTrader && offer->row->saleEndTime <= now;
        });
        if (over == market.offers.end()) return;
        // A copy of the pointer, as `end` only gets a reference: one into the list would be dead
        // once the offer is removed from it.
        market.end(server, std::shared_ptr(*over));
    }
}
const Chore clearer(clearStalls);

} // namespace

void Market::Offer::sync(ISynchronizer& s) {
    s.sync("row", row);
    s.sync("item", item);
    // Has to follow the row, which on reading exists only from then on.
    if (row) s.sync("soldTime", row->soldTime);
}

bool Market::Offer::isKnown() const {
    return Data::GetItemData(row->itemType);
}

void Market::Sales::sync(ISynchronizer& s) {
    s.sync("itemType", itemType);
    s.sync("pieces", pieces);
    s.sync("price", price);
    s.sync("highest", highest);
}

// Takes away a tenth of the pieces and as much of the price, so that the average stays: 100 pieces
// for 5000 become 90 for 4500, still 50 each. Below 20 pieces nothing fades, so 20 become 18 and
// stay there, and a rarely sold thing keeps its price.
void Market::Sales::fade() {
    constexpr int64_t few = 20;
    if (pieces < few) return;
    const int64_t kept = pieces * 9 / 10;
    // Needs the old number of pieces, so it comes before that is replaced.
    price = price * kept / pieces;
    pieces = kept;
}

// Earlier servers saved all offers in this row, so there may still be some.
void Market::sync(ISynchronizer& s) {
    // Stays empty on writing, so this row is saved without offers.
    List<std::shared_ptr<Offer>> here;
    syncOffers(s, here);
    // Gives each of them a part of its own at the next save. Otherwise they would be lost as soon
    // as this row is written without them.
    for (const auto& offer : here) changed_.insert(offer->row->Id);
    // Replaces the whole list, so `readPart` may add its offers only after this.
    if (s.reading()) offers = std::move(here);
    syncRows(s, "sales", sales);
    s.sync("tradersBack", tradersBack);
}
std::map<uint64_t, ISyncObject*> Market::parts() {
    std::map<uint64_t, ISyncObject*> parts;
    for (const auto& offer : offers) parts[offer->row->Id] = offer.get();
    return parts;
}
std::map<uint64_t, ISyncObject*> Market::changedParts() {
    std::map<uint64_t, ISyncObject*> parts;
    // The exchange empties the set, so each change is handed out once. An id whose offer has been
    // removed gets null.
    for (const uint64_t id : std::exchange(changed_, {})) parts[id] = offerOf(id);
    return parts;
}
void Market::readPart(ISynchronizer& s) {
    const auto offer = std::make_shared<Offer>();
    offer->sync(s);
    if (offer->row) offers.edit().push_back(offer);
}

void OffersOver::sync(ISynchronizer& s) {
    syncOffers(s, offers);
}

static constexpr uint32_t longest = 14 * TimeUtil::Const_SecPerDay; // that copies are kept

void SoldThings::sync(ISynchronizer& s) {
    syncRows(s, "all", all);
}
// Old copies go only when a new one comes. Their age counts from the start of the offer, not from
// the deal.
void SoldThings::add(std::shared_ptr<ExchangeSchema> sold) {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    std::erase_if(all.edit(), [=](const auto& each) { return each->saleStartTime + longest < now; });
    all.edit().push_back(std::move(sold));
}

void BoughtThings::sync(ISynchronizer& s) {
    syncOffers(s, all);
}
// Copies the row and the item, so that what later happens to the offer does not change this
// record. After `sell` the offer has no item left to copy.
void BoughtThings::add(const Market::Offer& bought, uint64_t teamId, int64_t paid) {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    std::erase_if(all.edit(), [=](const auto& each) { return each->row->saleEndTime + longest < now; });
    const auto sale = all.edit().emplace_back(std::make_shared<Market::Offer>());
    sale->row = std::make_shared<ExchangeSchema>(*bought.row);
    sale->row->teamId = teamId;
    sale->row->price = static_cast<int32_t>(paid);
    // From now on the time of the deal, from which the age of the copy is counted above.
    sale->row->saleEndTime = now;
    if (bought.item) sale->item = std::make_shared<ItemSchema>(*bought.item);
}

Market& Market::of(GameServer& server) {
    Market& market = markets.of(server);
    const uint32_t now = TimeUtil::GetCurrentUSec();
    if (!market.areGoodsDue(now)) return market;
    // Also sets when the goods are due next, before sellers are looked up. If that fails, the
    // market has its goods, and the sellers have their turn a day later.
    market.bringGoods(now);
    market.forgetGone(server);
    return market;
}

// Goes through `of` when goods are due, so that somebody who only looks finds the new ones too.
const Market& Market::seenBy(GameServer& server) {
    const Market& market = markets.seenBy(server);
    return market.areGoodsDue(TimeUtil::GetCurrentUSec()) ? of(server) : market;
}

// `bringGoods` sets the time one day ahead, so a later one is left from a wrong clock. If that was
// a year ahead, the market would otherwise get no goods for a year.
bool Market::areGoodsDue(uint32_t now) const {
    const bool isFar = tradersBack > now + TimeUtil::Const_SecPerDay; // the clock was wrong
    return now >= tradersBack || isFar;
}

void Market::forget(uint64_t teamId) {
    removeAll([=](const Offer& offer) { return offer.row->teamId == teamId; });
}

// Removes offers of characters that no longer exist. All sellers are looked up first, so that a failing disk
// changes nothing.
void Market::forgetGone(GameServer& server) {
    // A set, so that a seller with many offers is looked up once.
    std::set<uint64_t> gone;
    for (const auto& offer : offers) {
        if (offer->row->teamId > lastTrader) gone.insert(offer->row->teamId);
    }
    std::erase_if(gone, [&](uint64_t id) { return server.accounts.isThere(id); });
    removeAll([&](const Offer& offer) { return gone.contains(offer.row->teamId); });
}

// Replaces the goods of the market's own trader with new ones.
void Market::bringGoods(uint32_t now) {
    // Comes first, as the new goods below end at this very time.
    tradersBack = now + TimeUtil::Const_SecPerDay;
    for (const auto& each : sales) each->fade();
    removeAll([](const Offer& offer) { return offer.row->teamId <= lastTrader; });
    for (const auto& offer : offers) { // made while the clock was ahead: nobody could buy them until then
        // Without the max the unsigned difference would wrap for a start in the past. At 1000, a
        // start of 900 gives 0, and one of 1300 gives 300, by which start and end both move back,
        // so the offer lasts as long as before.
        const uint32_t ahead = std::max(offer->row->saleStartTime, now) - now;
        if (ahead == 0) continue;
        offer->row->saleStartTime -= ahead;
        offer->row->saleEndTime -= ahead;
        changed_.insert(offer->row->Id);
    }
    for (const Goods& each : goodsFile.read().goods) {
        const ItemData* const data = each.item();
        if (!data || each.count < 1 || each.price < 1) continue;
        auto row = std::make_shared<ExchangeSchema>(0, trader);
        std::shared_ptr<ItemSchema> item;
        if (!data->isStackable()) {
            item = std::make_shared<ItemSchema>(Uid::genUnique(), trader);
            item->type = data->GetIdNum();
            item->strengthen = each.strengthen;
            item->tier = each.tier;
        }
        row->itemType = data->GetIdNum();
        row->count = each.count;
        row->price = each.price;
        // Gets copies of the pointers, so the lines below still reach the row that now lies in the
        // market. They have to follow, as `add` sets both times itself.
        add(row, item);
        // Moves the start back by the wait that startOf adds, and a second more. With a wait of
        // 600 seconds the row starts at now - 601, and its goods could be bought since now - 1.
        row->saleStartTime = now - (Trading::startOf(*row) - row->saleStartTime) - 1; // they are no newcomers
        row->saleEndTime = tradersBack;
    }
}

Market::Offer* Market::offerOf(uint64_t id) const {
    const auto found = std::ranges::find(offers, id, [](const auto& offer) { return offer->row->Id; });
    return found == offers.end() ? nullptr : found->get();
}

Market::Offer* Market::find(uint64_t id) {
    Offer* const offer = offerOf(id);
    if (!offer || !offer->isKnown()) return nullptr;
    // Marked at once, as the caller can change the offer through the pointer without telling the
    // market.
    changed_.insert(id);
    return offer;
}

// Sets the id, state, times and grade itself, whatever the row had. The type must be in the item
// table, as its grade is read without asking.
void Market::add(std::shared_ptr<ExchangeSchema> row, std::shared_ptr<ItemSchema> item) {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    const int32_t days = Data::LoadedTable<GameParameters>().exchange.saleDays;
    row->Id = Uid::genUnique();
    row->state = static_cast<uint8_t>(ExchangeState::REGISTER);
    row->saleStartTime = now;
    row->saleEndTime = now + static_cast<uint32_t>(days * TimeUtil::Const_SecPerDay);
    if (item) {
        row->SetItem(*item);
        row->count = 1;
    } else {
        row->SetMaterial(row->itemType, row->count);
    }
    row->grade = static_cast<int32_t>(Data::GetItemData(ItemType{row->itemType})->grade);
    // Before the row is moved into the offer, after which `row` is null.
    changed_.insert(row->Id);
    auto offer = std::make_shared<Offer>();
    offer->row = std::move(row);
    offer->item = std::move(item);
    offers.edit().push_back(std::move(offer));
}

// Compares addresses, so it needs the very offer in the list and not a copy. Unless somebody else
// holds it too, the offer is destroyed here and the reference is dead.
void Market::remove(const Offer& offer) {
    removeAll([&](const Offer& each) { return &each == &offer; });
}

void Market::end(GameServer& server, const std::shared_ptr<Offer>& offer) {
    const uint64_t seller = offer->row->teamId;
    // Looked for first, as the disk may fail. The account may be lost, and its characters still there.
    const bool isThere = server.accounts.isThere(seller) && server.accounts.ownerOf(seller);
    OffersOver* const over = isThere ? &offersOver.of(server, seller) : nullptr;
    remove(*offer);
    // An offer that is ended early gets the present time, so none that is over ends in the future.
    offer->row->saleEndTime = std::min(offer->row->saleEndTime, TimeUtil::GetCurrentUSec());
    if (!over) return;
    over->offers.edit().push_back(offer);
    // A sold one goes over without a letter, for its price to be collected.
    if (offer->row->state == static_cast<uint8_t>(ExchangeState::REGISTER)) writeOfUnsold(server, seller);
}

// Offers leave the market through here alone, so that the id of each is noted and its saved part
// can go too.
void Market::removeAll(const std::function<bool(const Offer&)>& areGone) {
    std::erase_if(offers.edit(), [&](const auto& offer) {
        const bool isGone = areGone(*offer);
        if (isGone) changed_.insert(offer->row->Id);
        return isGone;
    });
}

void Market::count(const ExchangeSchema& sold) {
    constexpr int32_t most = 10;     // of one deal
    if (sold.strengthen > 0) return; // many times the price of others of its type
    auto known = std::ranges::find(sales, sold.itemType, [](const auto& each) { return each->itemType; });
    if (known == sales.end()) {
        sales.edit().push_back(std::make_shared<Sales>());
        // Taken anew, as the list may have moved when it grew.
        known = sales.end() - 1;
        (*known)->itemType = sold.itemType;
    }
    Sales& all = **known;
    const int32_t pieces = std::min(sold.count, most);
    all.pieces += pieces;
    // The share of the counted pieces: of 1000 for 5000 only 10 count, with 5000 * 10 / 1000 = 50.
    // Multiplied in 64 bits, as a high price times 10 would not fit into 32.
    all.price += int64_t{sold.price} * pieces / std::max(sold.count, 1);
    all.highest = std::max(all.highest, sold.unitPrice());
}

void Market::sell(Offer& offer, bool counts) {
    ExchangeSchema& row = *offer.row;
    changed_.insert(row.Id);
    if (counts) count(row);
    row.state = static_cast<uint8_t>(ExchangeState::SOLD_OUT);
    row.soldTime = TimeUtil::GetCurrentUSec();
    // Whoever hands the item to the buyer has to take it before this call.
    offer.item = nullptr;
    // Comes last, as it may destroy the offer, and `row` with it.
    if (row.teamId <= lastTrader) remove(offer); // who never collect
}

const Market::Sales* Market::salesOf(int32_t itemType) const {
    const auto found = std::ranges::find(sales, itemType, [](const auto& each) { return each->itemType; });
    return found == sales.end() ? nullptr : found->get();
}

} // namespace game
