// The shops that stand in a field for some time only.
#include "server/subjects/store/EventShops.h"

#include <algorithm>

#include "battle/entities/EventShop.h"
#include "core/random/MersenneTwister.h"
#include "core/time/TimeUtil.h"
#include "data/field/CollisionData.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/parameters/TeamParameter.h"
#include "data/store/StoreTable.h"
#include "messages/eventshop/EventShop.h"
#include "messages/eventshop/EventShopBuyItem.h"
#include "messages/eventshop/EventShopNotices.h"
#include "records/base/SyncRows.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/battle/Beside.h"
#include "server/battle/FieldBattle.h"

namespace game {
namespace {

using namespace NetMsg;
using ShopItem = EventShop_GetStatus::Result::ShopItem;

// Puts a pedlar's shop into the starting village of each channel for a while and lets players
// beside it trade. A chore looks once a second at the saved journey of every channel that has a
// player in that village, and opens the shop when its time has come or when the server restarted
// during a stay. Requests then find the shop by its id among the entities of the player's field. A
// saved visit holds the goods drawn for one character and is tied to the shop by channel and end
// time, so those two must stay the same while a shop stands.
constexpr uint32_t firstAfter = 300, comesEvery = 3600, stays = 1800; // seconds

// --- He comes and goes ---

void goAway(EventShop& shop, FieldBattle& field) {
    shop.Leave();
    EventShop_Destroy news;
    news.shopType = shop.Type();
    news.shopID = *shop.ID();
    field.tell(news);
}

// Used when no request of the player's own led to his leaving. One who has asked gets the same
// data as the reply of leaveShop.
void sendAway(const EventShop& shop, const FieldBattle& field, uint64_t clientId) {
    Player* const player = field.playerOf(clientId);
    if (!player) return;
    EventShop_Leave::Result news;
    news.shopType = shop.Type();
    news.shopID = *shop.ID();
    player->push(news);
}

// Beside those who arrive: in the sample game by the well. In another village that may be in a wall.
Vector3 placeIn(const FieldBattle& field) {
    // A start at (10, 0, 10) gives (12, 0, 6). Without collision data the spot cannot be tested,
    // and the start itself is taken.
    const Vector3 start = field.placeOf(0).pos, beside = start + Vector3(2, 0, -4);
    const auto ground = field.world().fieldData.GetSharedCollisionData();
    const bool isFree =
        ground && ground->isMovable(static_cast<int32_t>(beside.x), static_cast<int32_t>(beside.z));
    return isFree ? beside : start;
}

void open(FieldBattle& field, uint32_t seconds) {
    EventShop::Offer offer;
    offer.type = EventShopDefinition::ShopType::ManagerProduct;
    offer.npcID = "Pedlar";
    offer.storeMenu = EventShops::goods;
    offer.position = placeIn(field);
    offer.angle = 180;
    offer.startTime = TimeUtil::GetCurrentUSec();
    offer.timeLeft = seconds;
    EventShop::Handlers handlers;
    // Both handlers hold the field by reference, so they must not run after it is gone.
    handlers.onDestroy = [&field](EventShop& shop) { goAway(shop, field); };
    handlers.onLeave = [&field](EventShop& shop, uint64_t clientId, const EventShop_Leave* asked) {
        if (!asked) sendAway(shop, field, clientId);
    };
    const auto shop = EventShop::Open(field.world(), offer, handlers);
    EventShop_Create news;
    news.shopType = offer.type;
    // This is the id that the opened shop has, not the offer's npcID. Requests must name the
    // shop's id, as find compares with it.
    news.npcID = *shop->ID();
    news.storeMenu = EventShops::goods;
    news.fieldID = *field.world().fieldData.id;
    news.position = offer.position;
    news.startTime = offer.startTime;
    news.timeLeft = offer.timeLeft;
    field.tell(news);
}

struct Journey : ISyncObjectNullable {
    uint64_t channel = 0;
    uint32_t next = 0, end = 0; // USec, when he comes again, and when he leaves or has left
    bool isHere = false;        // since the server has begun
    // isHere is not written here, so it is false again after each start of the server. travel
    // relies on that to put back a shop whose stay was interrupted.
    void sync(ISynchronizer& s) override {
        s.sync("channel", channel);
        s.sync("next", next);
        s.sync("end", end);
    }
};
struct Journeys {
    std::vector<std::shared_ptr<Journey>> all;
    void sync(ISynchronizer& s) { syncRows(s, "all", all); }
    // Gives the journey of a channel and begins one at the first call. The reference stays good
    // when the list grows, because the rows are held by pointer.
    Journey& inChannel(uint64_t channel) {
        const auto known = std::ranges::find(all, channel, &Journey::channel);
        if (known != all.end()) return **known;
        Journey& first = *all.emplace_back(std::make_shared<Journey>());
        first.channel = channel;
        // The first visit comes 300 seconds from now. As end is still 0, travel does not take a
        // new channel for an interrupted stay.
        first.next = TimeUtil::GetCurrentUSec() + firstAfter;
        return first;
    }
};
const SharedState<Journeys> journeys("eventshopjourneys");

void travel(GameServer& server) {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    const std::string& village = Data::LoadedTable<TeamParameter>().initialFieldId;
    for (const auto& [id, player] : server.players) {
        if (!player->battle || player->fieldId != village) continue;
        // Several players may share a channel. The first of them moves the journey on and sets
        // isHere, so the others open no second shop in the same pass.
        Journey& journey = journeys.of(server).inChannel(player->room);
        // A visit is at most 3600 seconds ahead unless the clock was set back. With next at 10000
        // and now at 5000 he comes at once, instead of staying away until the old time.
        const bool wasClockWrong = journey.next > now + comesEvery,
                   comes = now >= journey.next || wasClockWrong;
        if (comes) {
            // Counted from now and not from the missed time, so visits that fell due while nobody
            // was in the village are not made up for. At 10000 he plans the next for 13600 and
            // leaves at 11800.
            journey.next = now + comesEvery;
            journey.end = now + stays;
        }
        const bool comesBack = !journey.isHere && now < journey.end; // with the server
        // A returning shop gets what is left of its stay: with the end at 11800 and a restart at
        // 11000 that is 800 seconds. Start and time left then add up to the old end, by which
        // visitOf knows the goods again.
        if (comes || comesBack) open(*player->battle, journey.end - now);
        journey.isHere = true;
    }
}
const Chore pedlar(travel, Chore::onceInSecond);

// --- What he has for a character ---

struct Visit : ISyncObjectNullable {
    uint64_t channel = 0;
    uint32_t end = 0; // USec, when that pedlar goes
    std::vector<ShopItem> items;
    int32_t refreshCount = 0;
    void sync(ISynchronizer& s) override {
        s.sync("channel", channel);
        s.sync("end", end);
        s.sync("items", items);
        s.sync("refreshCount", refreshCount);
    }
};
struct Visits {
    std::vector<std::shared_ptr<Visit>> all;
    void sync(ISynchronizer& s) { syncRows(s, "all", all); }
};
const CharacterState<Visits> visits("eventshopvisits");

// Draws different entries at random, up to half of ITEM_PICK_MAX, or all of them if there are
// fewer.
std::vector<ShopItem> draw() {
    auto all = Data::LoadedTable<StoreTable>().findByMenuCategory(EventShops::goods, "");
    std::vector<ShopItem> drawn;
    while (!all.empty() && drawn.size() < EventShopDefinition::ITEM_PICK_MAX / 2) {
        // The result must point at an entry, so this relies on Range leaving out its upper bound.
        const auto at = all.begin() + MersenneTwister::Range(0, static_cast<int32_t>(all.size()));
        drawn.emplace_back().storeId = (*at)->id;
        // Taking the entry out of this copy keeps it from being drawn twice.
        all.erase(at);
    }
    return drawn;
}

// The player's visit to this shop. The goods that were drawn for him stay the same when he comes back.
Visit& visitOf(const Player& player, const EventShop& shop) {
    auto& all = visits.of(player).all;
    const uint32_t end = shop.StartTime() + shop.TimeLeft();
    const auto isIt = [&](const auto& each) { return each->channel == player.room && each->end == end; };
    // Drops visits to shops that have gone. The one to this shop stays even past its end, or its
    // goods would be drawn anew while the shop still stands.
    std::erase_if(all,
                  [&](const auto& each) { return !isIt(each) && each->end < TimeUtil::GetCurrentUSec(); });
    const auto known = std::ranges::find_if(all, isIt);
    if (known != all.end()) return **known;
    Visit& visit = *all.emplace_back(std::make_shared<Visit>());
    visit.channel = player.room;
    visit.end = end;
    visit.items = draw();
    return visit;
}

// Finds a shop in the field where the player is; null for none.
EventShop* find(const Player& player, std::string_view shopId) {
    if (!player.battle) return nullptr;
    // Looks only through the player's own field, so an id from another field or channel is not
    // found.
    for (Entity& entity : player.battle->world().getEntities()) {
        auto* const shop = dynamic_cast<EventShop*>(&entity);
        if (shop && *shop->ID() == shopId) return shop;
    }
    return nullptr;
}

void tellStatus(const EventShop& shop, const Visit& visit, EventShop_GetStatus::Result& reply) {
    // Nothing else here sets success, so a handler that returns early leaves it at its default.
    reply.success = true;
    reply.startTime = shop.StartTime();
    reply.timeLeft = shop.TimeLeft();
    reply.refreshCount = visit.refreshCount;
    reply.shopItems = visit.items;
}

// Null also for one that is too far away to trade there.
template <class Request, class Reply>
EventShop* shopFor(const Player& player, const Request& request, Reply& reply) {
    // Filled in before the search, so that a refusal names the shop, too.
    reply.shopType = request.shopType;
    reply.shopID = request.shopID;
    EventShop* const shop = find(player, request.shopID);
    return shop && isBeside(player, shop->getPos()) ? shop : nullptr;
}

void enterShop(Player& player, const EventShop_Enter& request, EventShop_Enter::ResultEx& reply) {
    EventShop* const shop = shopFor(player, request, reply);
    if (!shop) return;
    shop->Enter(player.team->Id(), request);
    tellStatus(*shop, visitOf(player, *shop), reply);
}

void leaveShop(Player& player, const EventShop_Leave& request, EventShop_Leave::Result& reply) {
    reply.shopType = request.shopType;
    reply.shopID = request.shopID;
    // Uses find and not shopFor, so a player who has already walked off can still leave.
    if (EventShop* const shop = find(player, request.shopID)) shop->Leave(player.team->Id(), request);
}

void refreshItems(Player& player, const EventShop_RefreshItemList& request,
                  EventShop_RefreshItemList::ResultEx& reply) {
    EventShop* const shop = shopFor(player, request, reply);
    if (!shop) return;
    Visit& visit = visitOf(player, *shop);
    const int32_t cost = EventShopDefinition::GetCalcRefreshCrystalCost(visit.refreshCount);
    // Crystals are checked before the shop is asked, and taken after it has agreed. A refused
    // refresh thus costs nothing and leaves goods and count alone.
    if (!player.team->hasPoint(RewardType::Crystal, cost)) return;
    if (!shop->RefreshItems(player.team->Id(), request)) return;
    if (cost > 0) player.team->reducePoint(RewardType::Crystal, cost, reply.points.edit());
    // Raised after paying, since the cost was worked out from the count before this refresh.
    ++visit.refreshCount;
    visit.items = draw();
    tellStatus(*shop, visit, reply);
}

void buyThere(Player& player, const EventShop_BuyItem& request, EventShop_BuyItem::ResultEx& reply) {
    EventShop* const shop = shopFor(player, request, reply);
    require(shop != nullptr, "store.nooffer");
    Visit& visit = visitOf(player, *shop);
    // Only goods drawn for this visit can be bought, whatever storeId the client names.
    const auto item = std::ranges::find(visit.items, *request.storeId, &ShopItem::storeId);
    require(item != visit.items.end() && item->Usable(), "store.nooffer");
    require(shop->BuyItem(player.team->Id(), request), "store.nooffer");
    EventShops::sell(player, request, reply);
    // Only a completed sale uses up a piece. With 1 left, the reply says 0 after a sale and still
    // 1 after a refusal.
    if (reply.result == BuyItemResultType::Ok) --item->buyableCount;
    reply.selectableCount = item->buyableCount;
}

const Answers eventShops(ContentLockType::NpcStore, enterShop, refreshItems, buyThere);
// Kept apart from the others because leaving does not ask for NpcStore to be unlocked.
const Answers wayOut(leaveShop);

} // namespace

void EventShops::open(FieldBattle& village) {
    // Inside the class a plain open would mean this member, so the qualified name is needed. The
    // journeys are not touched, and the timetable goes on as before.
    game::open(village, stays);
}

} // namespace game
