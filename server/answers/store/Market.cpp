// The market: offering, finding, buying, and the money for what was sold.
#include "server/subjects/store/Market.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/items/ApplyResult.h"
#include "data/items/ItemData.h"
#include "data/parameters/GameParameters.h"
#include "data/store/ExchangeCategoryTable.h"
#include "data/store/StoreTable.h"
#include "messages/exchange/ExchangeOffers.h"
#include "messages/exchange/ExchangeSearch.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Pace.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/Beginners.h"
#include "server/subjects/SentThings.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/events/RewardsOfDay.h"
#include "server/subjects/social/Mailbox.h"
#include "server/subjects/store/PlatformPurchases.h"
#include "server/subjects/store/Purchases.h"
#include "state/market/Trading.h"

namespace game {
namespace {

using namespace NetMsg;

// Lets players sell things to each other for crystals through one market that the whole server
// shares. Registering costs a fee in gold and moves the goods from the bag into an offer; after a
// sale the offer waits until the seller collects his share, and an unsold one can be taken back. A
// character's offers may lie in the market or in his own offersOver, so handlers reach them
// through offersOf and forget. Those that move goods or money make all their checks first, then
// call saveBeforeReplies and only then change anything, because a failed check must leave bag,
// purse and market as they were.
const ExchangeParameters& rules() {
    return Data::LoadedTable<GameParameters>().exchange;
}

bool isIn(const ExchangeSchema& offer, ExchangeState state) {
    return offer.state == static_cast<uint8_t>(state);
}

void needSubscription(const Player& player) {
    const std::string& id = rules().subscriptionStoreId;
    // With no id in the parameters the entry is null, and IsSubscribing decides what that means.
    const StoreData* const entry = id.empty() ? nullptr : Data::StoreTable()->Get(id);
    const uint32_t now = TimeUtil::GetCurrentUSec();
    require(StoreTable::IsSubscribing(entry, *player.team, purchases.of(player), now).first,
            "exchange.needsubscription");
}

// --- What a character offers ---

using Stall = std::vector<std::shared_ptr<Market::Offer>>;

// The player's offers, also those whose time is over.
Stall offersOf(const Player& player) {
    // This is a copy of the pointers, so callers may change the lists behind it.
    Stall all = *offersOver.of(player).offers;
    for (const auto& offer : Market::seenBy(player.server).offers) {
        if (offer->row->teamId == player.team->Id()) all.push_back(offer);
    }
    // Offers that are not known cannot be found by needOwn, and do not count towards the limit in
    // needPlace.
    std::erase_if(all, [](const auto& offer) { return !offer->isKnown(); });
    return all;
}

// Searches the player's own offers only, so the id of somebody else's is refused like one that
// does not exist. The returned pointer keeps the offer alive after forget has taken it off the
// lists.
std::shared_ptr<Market::Offer> needOwn(const Player& player, uint64_t id) {
    const Stall all = offersOf(player);
    const auto found = std::ranges::find(all, id, [](const auto& offer) { return offer->row->Id; });
    require(found != all.end(), "exchange.notthere");
    return *found;
}

// Clears both places, as the caller does not know which one holds the offer. Pass a pointer of
// your own: a reference into one of these lists would not outlast the removal.
void forget(const Player& player, const std::shared_ptr<Market::Offer>& offer) {
    std::erase(offersOver.of(player).offers.edit(), offer);
    Market::of(player.server).remove(*offer);
}

void listOwn(Player& player, const Exchange_MyStatus&, Exchange_MyStatus::Result& reply) {
    for (const auto& offer : offersOf(player)) reply.exchanges.edit().push_back(offer->row);
}

// Refuses an offer when the player or the market has too many. Beginners cannot offer anything: accounts cost
// nothing, and each gets gifts for signing in. A program would bring those of hundreds to a single character.
void needPlace(const Player& player, const Market& market) {
    constexpr std::size_t most = 20'000;
    require(!isBeginner(*player.team), "exchange.beginner");
    // Offers that are over or sold but not collected count as well. With a limit of 10, 7 open and
    // 3 finished ones leave no room until one is cleared away.
    require(std::ssize(offersOf(player)) < rules().limitCount, "exchange.full");
    require(market.offers->size() < most, "exchange.crowded");
}

void offerItem(const Player& player, const Exchange_Register& request, Market& market,
               std::shared_ptr<ExchangeSchema> row) {
    Inventory& bag = player.team->inventory;
    // hasGoods must have passed before, as the item is used without a test for null.
    const auto item = bag.findItem(request.itemUid);
    bag.removeItem(item->Id);
    market.add(std::move(row), item);
}

void offerMaterial(const Player& player, const Exchange_Register& request, Market& market,
                   std::shared_ptr<ExchangeSchema> row, Exchange_Register::Result& reply) {
    const auto type = static_cast<int32_t>(request.itemType);
    Inventory& bag = player.team->inventory;
    bag.takeMaterial(type, request.count);
    row->itemType = type;
    row->count = request.count;
    // An offer without an item is one of material. takeBack and handOver tell the two kinds apart
    // by this null.
    market.add(std::move(row), nullptr);
    // Counted after the taking: of 50 pieces with 20 offered, the client hears 30.
    reply.remainMaterial = std::make_shared<MaterialSchema>(player.team->Id(), type, bag.countMaterial(type));
}

bool hasGoods(const Inventory& bag, const Exchange_Register& request) {
    // A request names either a single item by its uid or, with uid 0, a number of pieces of a
    // material.
    if (request.itemUid != 0) {
        const auto item = bag.findItem(request.itemUid);
        return item && !bag.isEquiped(item->Id) && Trading::isTradable(*item);
    }
    const auto stack = bag.findMaterial(static_cast<int32_t>(request.itemType));
    // The smaller of what may be traded and what one offer may hold. With 500 tradable pieces and
    // a maximum of 100, a count of 100 passes and 101 does not. No stack gives 0, which no count
    // can meet.
    const int32_t most = stack ? std::min(Trading::countTradable(*stack), rules().maxMaterialNum) : 0;
    // The lower bound matters as much as the upper: a negative count would pass the second test
    // and reach takeMaterial.
    return request.count > 0 && request.count <= most;
}

void registerOffer(Player& player, const Exchange_Register& request, Exchange_Register::Result& reply) {
    Market& market = Market::of(player.server);
    needSubscription(player);
    PlatformPurchases::needPaid(player);
    needPlace(player, market);
    require(request.price >= rules().minPrice && request.price <= rules().maxPrice, "exchange.price");
    require(hasGoods(player.team->inventory, request), "exchange.notradable");
    const int64_t fee = Trading::GetRegisterFee(request.price);
    require(player.team->hasPoint(RewardType::Gold, fee), "exchange.fee");
    // Nothing below refuses the request any more. Fee, bag and market change together, and the
    // client hears of it after they are saved.
    player.server.accounts.saveBeforeReplies();
    player.team->reducePoint(RewardType::Gold, fee, reply.points.edit());
    // The reply and the market share this row, so whatever is filled in while it is being added
    // reaches the client, too.
    reply.exchange = std::make_shared<ExchangeSchema>(0, player.team->Id());
    reply.exchange->price = request.price;
    request.itemUid != 0 ? offerItem(player, request, market, reply.exchange)
                         : offerMaterial(player, request, market, reply.exchange, reply);
    Deed{AchievementTaskType::ExchangeRegist}.tell(player);
}

// Takes an offer back into the bag.
void takeBack(Player& player, const Exchange_Cancel& request, Exchange_Cancel::Result& reply) {
    const auto offer = needOwn(player, request.exchangeUid);
    // The goods of a sold offer belong to the buyer. An offer that has merely run out passes,
    // which is how its goods come back.
    require(!isIn(*offer->row, ExchangeState::SOLD_OUT), "exchange.sold");
    require(player.team->hasEmptyInventory(*Data::GetItemData(offer->row->itemType), 1), "exchange.noroom");
    player.server.accounts.saveBeforeReplies();
    if (offer->item) {
        reply.item = offer->item;
        player.team->inventory.addItem(offer->item);
    } else {
        reply.material = offer->row->GetMaterial(player.team->Id());
        player.team->inventory.addMaterial(reply.material->type(), reply.material->num);
    }
    // Done last, when the goods are in the bag. A second request for the same offer then fails in
    // needOwn.
    forget(player, offer);
}

void collect(Player& player, const Exchange_Withdraw& request, Exchange_Withdraw::Result& reply) {
    const auto offer = needOwn(player, request.exchangeUid);
    require(isIn(*offer->row, ExchangeState::SOLD_OUT), "exchange.notsold");
    // Rounded to the nearest whole crystal, halves upwards: at a rate of 0.75 a price of 50 brings
    // 37.5, which becomes 38.
    const int64_t share = std::llround(offer->row->price * rules().actualPriceReceiveRate);
    reply.reward = std::make_shared<RewardInfo>();
    reply.reward->SetCrystalReward(Platform::Character, share, "exchange");
    player.server.accounts.saveBeforeReplies();
    // The offer goes before the money is given, so the same sale cannot be collected twice.
    forget(player, offer);
    player.reward(reply.reward.get());
    constexpr int64_t most = std::numeric_limits<int32_t>::max();
    // The deed takes a 32-bit number, so a larger share is cut to 2147483647 here. The reward
    // itself keeps the full share.
    const auto earned = static_cast<int32_t>(std::min(share, most));
    Deed{AchievementTaskType::ExchangeAccumEarned, {}, earned}.tell(player);
}

// --- What others offer ---

template <class T>
bool isWithin(T value, T least, T most) {
    // Both ends belong to the range. If least is above most, nothing fits.
    return value >= least && value <= most;
}

// Whether the search asks for a thing of this type. What stacks is for all classes.
bool isWanted(const Exchange_Search& request, const ItemData& thing) {
    // ItemType::None, class 0 and RaceType::None each mean that the search does not care.
    if (request.itemType != ItemType::None && request.itemType != thing.id) return false;
    if (request.searchClass != 0 &&
        Data::GetTable<ExchangeCategoryTable>()->GetFilterId(thing) != request.searchClass)
        return false;
    return request.raceType == RaceType::None || thing.isStackable() ||
           thing.canApplyByRace(request.raceType) == ApplyResult::Success;
}

bool isWanted(const Exchange_Search& request, const ExchangeSchema& offer) {
    // The plain numbers of the row are compared before the item table is asked. The type is named
    // because the template needs one type for all three arguments.
    return isWithin<int32_t>(offer.strengthen, request.strengthenMin, request.strengthenMax) &&
           isWithin<int32_t>(offer.tier, request.tierMin, request.tierMax) &&
           isWithin(GradeType{offer.grade}, request.gradeMin, request.gradeMax) &&
           isWanted(request, *Data::GetItemData(offer.itemType));
}

double priceOfPiece(const std::shared_ptr<ExchangeSchema>& offer) {
    // A price of 100 for 20 pieces is 5 each. The division is not a whole-number one, so 1 for 3
    // and 1 for 4 still sort apart. A count of 0 is taken as 1, to avoid dividing by zero.
    return static_cast<double>(offer->price) / std::max(offer->count, 1);
}

const CharacterState<Pace> searchPace("marketsearchpace"); // each looks at all offers

void search(Player& player, const Exchange_Search& request, Exchange_Search::Result& reply) {
    require(searchPace.of(player).allows(30, 10), "request.toooften"); // nobody turns pages faster
    const uint32_t now = TimeUtil::GetCurrentUSec();
    std::vector<std::shared_ptr<ExchangeSchema>> found;
    for (const auto& offer : Market::seenBy(player.server).offers) {
        const ExchangeSchema& row = *offer->row;
        // An offer whose time is over may still be in the list, so the time is checked here as
        // well. At the very second of saleEndTime it no longer shows.
        const bool isOffered =
            offer->isKnown() && isIn(row, ExchangeState::REGISTER) && now < row.saleEndTime;
        if (isOffered && isWanted(request, row)) found.push_back(offer->row);
    }
    std::ranges::reverse(found); // the newest first
    // The sort is stable, so offers with the same price per piece stay in the order of the newest
    // first.
    if (request.orderType == ExchangeOrderType::Price) std::ranges::stable_sort(found, {}, priceOfPiece);
    const int64_t size = rules().countPerPage, all = std::ssize(found);
    // Pages count from 0. With 45 finds and 20 to a page, page 2 begins at 40 and holds 5, and
    // page 3 is clamped to 45 and comes out empty. A negative page gives the first one.
    const int64_t first = std::clamp<int64_t>(request.page * size, 0, all);
    reply.list = std::vector(found.begin() + first, found.begin() + std::min(first + size, all));
    // The number of all finds, not of those on this page.
    reply.total = static_cast<int32_t>(all);
    reply.page = request.page;
}

void tellPrice(Player& player, const Exchange_GetMarketPrice& request,
               Exchange_GetMarketPrice::Result& reply) {
    reply.itemType = request.itemType;
    const auto* const sales = Market::seenBy(player.server).salesOf(static_cast<int32_t>(request.itemType));
    // Without recorded sales the reply carries the item type alone.
    if (!sales) return;
    const double piece = static_cast<double>(sales->price) / static_cast<double>(sales->pieces);
    // 1000 crystals for 300 pieces give 3. For 10 crystals and 40 pieces the rounding gives 0,
    // which is raised to 1.
    reply.avgPrice = static_cast<int32_t>(std::max(std::llround(piece), 1LL)); // 0 is for what nobody buys
    reply.highestPrice = sales->highest;
}

// Tells the seller, also when he does not play now, that money waits for him in the market.
void tellSeller(GameServer& server, uint64_t seller) {
    Mailbox::send(
        server,
        Mailbox::write(
            seller, MailType::Notice, "<en>Sold on the market<ko>거래소에서 팔렸습니다",
            "<en>Somebody has bought what you offered. Collect your crystals in the market, under Sell."
            "<ko>내놓은 물건이 팔렸습니다. 거래소의 팔기 탭에서 크리스탈을 받으세요."));
}

// Holds every check on the buyer and must come before anything is moved. The sale time is tested
// again, since an offer can run out between the search and the purchase.
void needDeal(const Player& player, const ExchangeSchema& offer) {
    const TeamInfo& team = *player.team;
    require(offer.teamId != team.Id(), "exchange.notselfbuy");
    require(!isBeginner(team), "exchange.beginner"); // he would pay any price for a pelt
    require(Trading::isOnSale(offer, TimeUtil::GetCurrentUSec()), "exchange.notonsale");
    needSubscription(player);
    PlatformPurchases::needPaid(player);
    require(team.hasEmptyInventory(*Data::GetItemData(offer.itemType), 1), "exchange.noroom");
    require(team.hasPoint(RewardType::Crystal, offer.price), "exchange.nocrystals");
}

void handOver(const Player& player, const Market::Offer& offer, Exchange_Buy::Result& reply) {
    TeamInfo& team = *player.team;
    if (offer.item) {
        offer.item->SetFixed(false); // those marks were the seller's
        offer.item->UnsetFlag(ItemFlag::HideCostume);
        sentThings.of(player).forget(offer.item->Id);
        reply.item = offer.item;
        team.inventory.addItem(offer.item);
    } else {
        const auto stack = team.inventory.addMaterial(offer.row->itemType, offer.row->count);
        // Made from the stack that addMaterial returns and not from the offer, so the client gets
        // the number in that stack.
        reply.material = std::make_shared<MaterialSchema>(team.Id(), stack->type(), stack->num);
    }
}

// Whether the price that a player has asked counts as usual: once a day between the same two, and some times
// for each seller. Friends who sell each other a thing again and again would name it. Each call uses up one.
bool countsAsUsual(const Player& buyer, const ExchangeSchema& sold) {
    const std::string price = format("price {0}", sold.itemType);
    // The pair is asked first. If it has had its turn today, the seller's three are not touched. A
    // fourth buyer on the same day uses up his own turn, but his price does not count. Each item
    // type has turns of its own.
    return rewardsOfDay.of(buyer).take(format("{0} of {1}", price, sold.teamId), 1) &&
           rewardsOfDay.of(buyer.server, sold.teamId).take(price, 3);
}

void buy(Player& player, const Exchange_Buy& request, Exchange_Buy::Result& reply) {
    GameServer& server = player.server;
    Market& market = Market::of(server);
    Market::Offer* const offer = market.find(request.exchangeUid);
    // A missing offer and one that is no longer open get the same answer, so of two buyers the
    // later one is told that it is sold.
    require(offer && isIn(*offer->row, ExchangeState::REGISTER),
            "eWRAP_QUERY_RESULT_FAIL_EXCHANGE_SOLD_ITEM");
    // Keeps the row alive, as it is still needed after market.sell, when the offer itself may be
    // gone.
    const auto sold = offer->row;
    needDeal(player, *sold);
    SoldThings* const sellers = // null for the market's own traders. Looked for first, as the disk may fail
        server.accounts.ownerOf(sold->teamId) ? &soldThings.of(server, sold->teamId) : nullptr;
    // Stands after needDeal, because asking uses up a turn of the day and a refused purchase must
    // not do so.
    const bool tellsPrice = !sellers || countsAsUsual(player, *sold);
    server.accounts.saveBeforeReplies();
    // The price may be paid from more than one kind of crystals. If the character's own fall from
    // 500 to 430 for a price of 100, paid is 70.
    const int64_t before = player.team->team.characterCrystal;
    player.team->reducePoint(RewardType::Crystal, sold->price, reply.points.edit());
    handOver(player, *offer, reply);
    const int64_t paid = before - player.team->team.characterCrystal; // of those that belong to him alone
    // This and handOver read the offer, so they must come before market.sell.
    if (sellers) boughtThings.of(player).add(*offer, player.team->Id(), paid);
    // Adds the full price, whichever crystals paid for it.
    marketTurnover.of(player).present += sold->price;
    market.sell(*offer, tellsPrice); // which may be gone
    // Reaches a seller who is playing now. The mail below is for players' offers, whether the
    // seller is there or not.
    if (Player* const seller = server.findPlayer(sold->teamId)) seller->push(Exchange_NotifyState());
    if (sellers) {
        sellers->add(sold);
        tellSeller(server, sold->teamId);
    }
    Deed{AchievementTaskType::ExchangeBuy}.tell(player);
}

const Answers market(ContentLockType::Exchange, listOwn, registerOffer, takeBack, collect, search, tellPrice,
                     buy);

} // namespace
} // namespace game
