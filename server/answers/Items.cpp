// What players do with a single thing that they have.
#include <algorithm>

#include "core/random/RandomSelector.h"
#include "data/framework/Data.h"
#include "data/growth/IdentifyGradeCostTable.h"
#include "data/growth/ItemTierTable.h"
#include "data/growth/ItemUpgradeTable.h"
#include "data/items/ItemData.h"
#include "messages/growth/IdentifyItem.h"
#include "messages/inventory/Equipment.h"
#include "messages/inventory/TempInventory.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/subjects/events/Deeds.h"

namespace game {
namespace {

using namespace NetMsg;

// Finds what a player owns by the id in his request, then locks, hides, fixes or identifies it, or
// moves it out of the temporary inventory. The handlers for single items go through itemOf and
// dereference its result at once, so they rely on require not returning when its condition is
// false. Identifying has an order to keep: all checks come first, then the payment, then the
// changes to the items.
std::shared_ptr<ItemSchema> itemOf(const Player& player, uint64_t id, bool mayWait = false) {
    const auto item = player.team->findItem(id, mayWait);
    require(item != nullptr, "item.notfound");
    return item;
}

void lockItem(Player& player, const LockItem& request, LockItem::Result& reply) {
    Inventory::lockItem(*itemOf(player, request.id, true), request.islocked);
    reply.islocked = request.islocked;
}

void hideCostume(Player& player, const HideCostume& request, HideCostume::Result& reply) {
    const auto item = itemOf(player, request.id, true);
    require(item->data()->isCostume(), "item.cannotuse");
    Inventory::hideCostume(*item, request.isHide);
    reply.isHide = request.isHide;
    player.changed();
}

void fixItem(Player& player, const FixItem& request, FixItem::Result& reply) {
    // An id of 0 means that no single item is named: the request then picks a stack of material by
    // its type. The reply repeats both keys, so it has the same form in either case.
    if (request.id != 0) {
        itemOf(player, request.id)->SetFixed(request.isFixed);
    } else {
        const auto stack = player.team->inventory.findMaterial(request.matType);
        require(stack != nullptr, "item.notfound");
        stack->SetFixed(request.isFixed);
    }
    reply.id = request.id;
    reply.matType = request.matType;
    reply.isFixed = request.isFixed;
}

// Takes so many tickets of these types, the first ones first.
void pay(Inventory& bag, const std::vector<ItemType>& types, int32_t count, IdentifyItem::Result& reply) {
    // With a count of 5 and a bag that holds 3 of the first type and 4 of the second, this takes
    // 3, then 2, and skips the rest because count is 0. If the bag holds too few in total, it
    // takes what there is without an error, so the caller has to compare the sums first.
    for (const ItemType type : types) {
        const auto id = static_cast<int32_t>(type);
        const int32_t paid = std::min(count, bag.countMaterial(id));
        if (paid == 0) continue;
        bag.removeMaterial(id, paid);
        reply.removed.edit().push_back(std::make_shared<MaterialSchema>(bag.teamId, id, paid));
        count -= paid;
    }
}

// Draws a tier as likely as the player has read before, where the chances of all tiers count together.
uint8_t drawTier(IdentifyType type) {
    const auto& all = Data::ItemTierTable()->GetAll();
    const std::vector<const ItemTierData*> tiers(all.begin(), all.end());
    // The result points into the local vector of pointers, hence the double dereference, and it
    // must be read before the function returns. Without a selection the tier is 0.
    const auto* const tier =
        RandomSelector::select(tiers, [type](const ItemTierData* each) { return each->GetProb(type); });
    return tier ? static_cast<uint8_t>((*tier)->tier) : 0;
}

void identifyItem(Player& player, const IdentifyItem& request, IdentifyItem::Result& reply) {
    Inventory& bag = player.team->inventory;
    int32_t price = 0, owned = 0;
    std::vector<std::shared_ptr<ItemSchema>> items;
    // This loop changes nothing yet, so one bad id refuses the whole request before any ticket is
    // spent. Items that cost 2 and 3 make a price of 5.
    for (const uint64_t id : *request.itemUids) {
        const auto item = itemOf(player, id);
        const bool isNew = std::ranges::find(items, item) == items.end();
        const int32_t cost = Data::IdentifyGradeCostTable()->GetIdentifyCostCount(
            item->data()->rank, item->data()->grade, request.highclass);
        // An id that comes twice would be charged and drawn twice. A cost of 0 means that the item
        // cannot be identified, not that it is free.
        require(isNew && item->unidentified() && cost > 0, "item.cannotidentify");
        price += cost;
        items.push_back(item);
    }
    const auto& types = Data::ItemUpgradeTable()->GetIdentifyCostType(request.highclass);
    for (const ItemType each : types) owned += bag.countMaterial(static_cast<int32_t>(each));
    require(owned >= price, "item.cannotidentify");
    pay(bag, types, price, reply);
    const IdentifyType type = request.highclass ? IdentifyType::Boost : IdentifyType::Normal;
    for (const auto& item : items) {
        item->UnsetFlag(ItemFlag::Unidentified);
        item->tier = drawTier(type);
        // The copy is made after the flag and the tier are set, so the client receives the item as
        // it is now.
        reply.result.edit().push_back(std::make_shared<ItemSchema>(*item));
    }
    player.changed();
    for (const auto& item : items)
        Deed{AchievementTaskType::ItemIdentifyCount, item->data()->strId.get()}.tell(player);
}

void moveInventoryFromTemp(Player& player, const MoveInventoryFromTemp& request,
                           MoveInventoryFromTemp::Result& reply) {
    TeamInfo& team = *player.team;
    reply.expireds.edit() = team.tempInventory.getExpiredAll();
    team.expiredTempInventory(*reply.expireds);
    for (const uint64_t id : *request.items) {
        const auto found = team.tempInventory.findItem(id);
        const ItemData* const data = found ? Data::GetItemData(found->itemType()) : nullptr;
        // An unknown id or a lack of room skips this one thing, and the others still get their
        // turn. They move one by one, so that each check for room comes after the earlier moves.
        if (!data || !team.hasEmptyInventory(*data, 1)) continue;
        team.moveItems({id});
        reply.items.edit().push_back(id);
    }
}

const Answers items(lockItem, hideCostume, moveInventoryFromTemp);
const Answers fixing(ContentLockType::ItemFix, fixItem);
const Answers identifying(ContentLockType::ItemIdentify, identifyItem);

} // namespace
} // namespace game
