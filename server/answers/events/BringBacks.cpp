// Events that give back what characters have destroyed.
#include <algorithm>

#include "core/ids/Uid.h"
#include "core/time/TimeUtil.h"
#include "data/events/BringBackTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/pets/PetTable.h"
#include "data/pets/VehicleTable.h"
#include "messages/events/BringBack.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/subjects/Earnings.h"
#include "server/subjects/LostThings.h"
#include "server/subjects/ServerFile.h"
#include "server/subjects/events/LiveEvents.h"
#include "state/events/BringBackEventHandlerBase.h"

namespace game {
namespace {

using namespace NetMsg;

// Lists destroyed items, pets and vehicles, and gives a chosen one back as a reward, up to the
// event's limit. Both requests pass needEvent, which ties the key to an active event of the same
// type, and both use comesBack, so what can be taken is what the list would offer. The lost things
// are kept per player in lostThings, and the number of uses in the account's event data. A thing
// leaves the lost list when it comes back.
constexpr std::ptrdiff_t pageSize = 10;

class Event : public BringBackEventHandlerBase {
public:
    explicit Event(std::shared_ptr<EventDataInfo> event) {
        Init(std::move(event), TimeUtil::GetCurrentUSec());
    }

private:
    void OnEventActivated() override {}
    void OnEventDeactivated() override {}
    void OnEventInfoChanged() override {}
};

Event needEvent(const Player& player, const std::shared_ptr<BringBackListKey>& key) {
    // The key comes with the request and may be missing, so it is checked before its first use.
    require(key != nullptr, "event.over");
    Event event(LiveEvents::find(player, key->eventId));
    const bool isIt = event.GetInfo().eventType == EventDataType::BringBack && event.IsActive();
    // The key's type must be the event's own. An event for pets thus cannot be used to bring back
    // items.
    require(isIt && event.GetBringBackType() == static_cast<uint32_t>(key->type), "event.over");
    return event;
}

// --- What it gives back: only what is worth something ---

// The table's source. Its packed form, which the server of who plays alone has, lacks the grades.
struct Limits : BringBackTable {
    static constexpr const char* file = "BringBackTable.txt";
    static Limits full() { return {}; }
    std::string faults() const { return ""; }
};
const ServerFile<Limits> limitsFile;
const BringBackTable& limits() {
    // Read at the first call and kept while the server runs, so later changes to the file take a
    // restart.
    static const Limits all = limitsFile.read(); // once, as one request may look at hundreds of things
    return all;
}

bool isWorthIt(const ItemDestroyedSchema& item) {
    const auto& table = Data::LoadedTable<BringBackTable>();
    const ItemData* const data = item.data();
    if (!data) return false;
    // Cash accessories have limits of their own. Both values must be reached: with limits of level
    // 50 and strengthening 7, an item of level 60 strengthened to 6 is not offered.
    const ItemLimit& limit = data->isCashAccessory() ? table.CashItemLimit : table.NormalItemLimit;
    return data->level >= limit.itemLevel && item.strengthen >= limit.itemStrengthen;
}
bool isWorthIt(const PetDestroyedSchema& pet) {
    // Grades come from limits() and not from the loaded table, which may lack them.
    return pet.data() && pet.data()->grade >= limits().PetGradeLimit;
}
bool isWorthIt(const VehicleDestroyedSchema& vehicle) {
    return vehicle.data() && vehicle.data()->grade >= limits().VehicleGradeLimit;
}

// Whether a lost thing is offered. Rented things whose time is over are not, as they would be gone again at
// once.
template <class Row>
bool comesBack(const Row& lost, const Event& event, const BringBackListKey& key) {
    // A thing destroyed exactly at the time limit is already too old.
    return lost.destroyedTime > event.GetDestroyTimeLimit() && lost.searchClass == key.searchClass &&
           isWorthIt(lost) && !IPeriodItemUtil::isEndPeriod(lost);
}

template <class Row>
void showPage(const List<std::shared_ptr<Row>>& lost, const Event& event, const BringBackListKey& key,
              List<std::shared_ptr<Row>>& page) {
    // Pages count from 0: page 0 skips nothing and page 2 skips 20. The number is widened before
    // it is multiplied, so that a large page does not overflow 32 bits.
    std::ptrdiff_t toSkip = std::ptrdiff_t{key.pageNum} * pageSize;
    for (const auto& each : lost) {
        // Only offered things use up the skip, because the right side is not evaluated for the
        // others. On page 1 the first 10 offered are passed over and the 11th is shown.
        if (!comesBack(*each, event, key) || toSkip-- > 0) continue;
        page.edit().push_back(each);
        if (std::ssize(page) == pageSize) return;
    }
}

void getList(Player& player, const BringBack_GetList& request, BringBack_GetList::Result& reply) {
    const Event event = needEvent(player, request.listKey);
    const BringBackListKey& key = *request.listKey;
    // A negative page would skip nothing and look like page 0.
    require(key.pageNum >= 0, "event.over");
    const LostThings& lost = lostThings.of(player);
    reply.list = std::make_shared<BringBackList>();
    reply.list->listKey = request.listKey;
    if (key.type == BringBackSubType::Item) showPage(lost.items, event, key, reply.list->items);
    if (key.type == BringBackSubType::Pet) showPage(lost.pets, event, key, reply.list->pets);
    if (key.type == BringBackSubType::Vehicle) showPage(lost.vehicles, event, key, reply.list->vehicles);
}

// --- One comes back ---

// The thing gets a new id, because the old one counts as destroyed.
template <class Row>
auto renewed(const Player& player, const std::shared_ptr<Row>& live) {
    // Changes the object it is given, and wraps it in a list of one, as the reward's fields
    // expect.
    live->Id = Uid::genUnique();
    live->teamId = player.team->Id();
    return std::vector{live};
}
void add(const Player& player, const ItemDestroyedSchema& lost, RewardInfo& reward) {
    const auto item = lost.ToItemSchema();
    item->equipedSlot = 0; // something else may be there by now
    item->expiredTick = 0;
    reward.items = renewed(player, item);
}
void add(const Player& player, const PetDestroyedSchema& lost, RewardInfo& reward) {
    reward.pets = renewed(player, lost.ToPetSchema());
}
void add(const Player& player, const VehicleDestroyedSchema& lost, RewardInfo& reward) {
    reward.vehicles = renewed(player, lost.ToVehicleSchema());
}

template <class Row>
std::shared_ptr<RewardInfo> take(const Player& player, List<std::shared_ptr<Row>>& lost, const Event& event,
                                 const BringBack_Execute& request) {
    // Tests again whether the thing is offered, since the id comes from the request and the time
    // may have run out since the list was shown.
    const auto found = std::ranges::find_if(lost, [&](const auto& each) {
        return each->Id == request.uid && comesBack(*each, event, *request.listKey);
    });
    require(found != lost.end(), "item.notfound");
    auto reward = std::make_shared<RewardInfo>();
    add(player, **found, *reward);
    // Stands before the erase, so that a refusal for lack of room leaves the thing in the lost
    // list.
    Earnings::needRoom(player, *reward);
    // erase needs an iterator from edit(), so the place found is carried over as a distance from
    // the beginning.
    lost.edit().erase(lost.edit().begin() + (found - lost.begin()));
    return reward;
}

void bringBack(Player& player, const BringBack_Execute& request, BringBack_Execute::Result& reply) {
    const Event event = needEvent(player, request.listKey);
    EventUserInfo& account = LiveEvents::ofAccount(player);
    // With a maximum of 3, a player who has used 2 may go on and 3 is stored; the next request is
    // refused.
    const int32_t used = event.GetUsedCount(*player.team, account);
    require(used < event.GetMaxCount(), "event.usedup");
    LostThings& lost = lostThings.of(player);
    const BringBackSubType type = request.listKey->type;
    // The last branch takes whatever is neither item nor pet as a vehicle. It relies on needEvent
    // having matched the type with the event's.
    reply.reward = type == BringBackSubType::Item  ? take(player, lost.items, event, request)
                   : type == BringBackSubType::Pet ? take(player, lost.pets, event, request)
                                                   : take(player, lost.vehicles, event, request);
    reply.usedCount = used + 1;
    // Counted only after take has succeeded, so a refused request costs no use.
    event.SetUsedCount(*player.team, account, reply.usedCount);
    player.reward(reply.reward.get());
}

const Answers bringBacks(ContentLockType::BringBack, getList, bringBack);

} // namespace
} // namespace game
