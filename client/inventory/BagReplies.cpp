// What the server's replies change in the character's bag.
#include "client/net/Replies.h"
#include "client/net/session/BattlePowerUpHelper.h"
#include "client/net/session/Session.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/items/ItemSlotType.h"
#include "messages/growth/IdentifyItem.h"
#include "messages/inventory/Equipment.h"
#include "messages/inventory/ItemCheats.h"
#include "messages/inventory/SellItems.h"
#include "messages/inventory/TempInventory.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "state/bag/Selling.h"
#include "state/rewards/RewardInfo.h"

namespace game {
namespace {

using namespace NetMsg;

// Whether the slot only changes how the character looks.
bool isCosmetic(int32_t slot) {
    // Works by range, both ends included, so the cosmetic slots must stay next to each other in
    // ItemSlotType.
    return slot >= static_cast<int32_t>(ItemSlotType::Costume_Set_Sub) &&
           slot <= static_cast<int32_t>(ItemSlotType::Costume_HeadUp_Sub);
}

void worn(TeamInfo& mine, const EquipItems& asked, const EquipItems::Result&) {
    // Made before the equipment changes and destroyed after the listeners have been told, so it
    // spans the whole change. Only the first slot decides whether the change is cosmetic, and a
    // request without slots counts as not cosmetic.
    const BattlePowerUpHelper powerUp(!asked.slots.empty() && isCosmetic(asked.slots[0]));
    mine.inventory.equip(asked.ids, asked.slots);
    Session::fireInventoryModified();
}

void takenOff(TeamInfo& mine, const UnequipItem& asked, const UnequipItem::Result&) {
    const BattlePowerUpHelper powerUp(isCosmetic(asked.slotType));
    mine.inventory.unequip(ItemSlotType{asked.slotType});
    Session::fireInventoryModified();
}

void locked(TeamInfo& mine, const LockItem& asked, const LockItem::Result& reply) {
    // The new state comes from the reply, not from the request. If the item is gone by now, the
    // listeners are still told.
    if (const auto item = mine.findItem(asked.id, true)) Inventory::lockItem(*item, reply.islocked);
    Session::fireInventoryModified();
}

void costumeHidden(TeamInfo& mine, const HideCostume& asked, const HideCostume::Result& reply) {
    const auto item = mine.findItem(asked.id, true);
    if (item) Inventory::hideCostume(*item, reply.isHide);
    Session::fireInventoryModified();
    // Read back from the item, so the log tells what it holds now; for a missing item it says
    // false.
    const bool isHidden = item && item->GetFlag(ItemFlag::HideCostume, false);
    Logger::Log(format("HideCostume result, id:{0}, state:{1}", asked.id, isHidden));
}

void fixed(TeamInfo& mine, const FixItem&, const FixItem::Result& reply) {
    // One reply serves both kinds: the id may find an item and the type a stack, and whatever is
    // not found is passed over.
    if (const auto item = mine.inventory.findItem(reply.id)) item->SetFixed(reply.isFixed);
    if (const auto stack = mine.inventory.findMaterial(reply.matType)) stack->SetFixed(reply.isFixed);
}

void sold(TeamInfo& mine, const SellItems& asked, const SellItems::Result& reply) {
    Session::instance()->applyReward(reply.reward.get());
    // What was sold is taken from the request; the reply is used only for the reward.
    Selling{asked.items, asked.mats}.settle(mine.inventory);
    Session::fireInventoryModified();
}

void cheated(TeamInfo&, const CheatItem&, const CheatItem::Result& reply) {
    Session::instance()->applyReward(reply.reward.get());
}

void identified(TeamInfo& mine, const IdentifyItem&, const IdentifyItem::Result& reply) {
    for (const auto& each : *reply.removed) {
        // Takes the given number off the material, not the whole stack. Null entries are skipped,
        // here and among the results.
        if (each) mine.inventory.takeMaterial(each->type(), each->num);
    }
    // Made once the materials are gone, so it spans only the changed items and the event.
    const BattlePowerUpHelper powerUp;
    for (const auto& each : *reply.result) {
        if (each) mine.setItem(*each);
    }
    Session::fireInventoryModified();
}

void movedFromTemp(TeamInfo& mine, const MoveInventoryFromTemp&, const MoveInventoryFromTemp::Result& reply) {
    mine.moveItems(*reply.items);
    mine.expiredTempInventory(*reply.expireds);
}

// The handlers are local to this file and reached only through this list, so a new one has to be
// added here.
const Replies bag(worn, takenOff, locked, costumeHidden, fixed, sold, cheated, identified, movedFromTemp);

} // namespace
} // namespace game
