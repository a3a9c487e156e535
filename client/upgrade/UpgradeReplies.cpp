// What the server's replies change in items that the player makes better.
#include "client/net/Replies.h"
#include "client/net/session/BattlePowerUpHelper.h"
#include "client/net/session/Session.h"
#include "client/platform/services/AdModuleMgr.h"
#include "client/platform/services/PelandroMgr.h"
#include "messages/craft/ExtractItem.h"
#include "messages/growth/IdentifyItem.h"
#include "messages/growth/InheritItem.h"
#include "messages/growth/ItemOptions.h"
#include "messages/growth/OldGrowth.h"
#include "messages/growth/RestoreItem.h"
#include "messages/growth/StrengthenItem.h"
#include "records/team/items/ItemSchema.h"
#include "state/growth/Extraction.h"
#include "state/growth/Improvement.h"
#include "state/growth/Inheritance.h"
#include "state/growth/RuneMaking.h"
#include "state/growth/Strengthening.h"

namespace game {
namespace {

using namespace NetMsg;

// The item may be null, because callers look it up in the bag after settling and a destroyed one
// is no longer found there.
void tellSuccess(const ItemSchema* item, ItemStrengthenResult result) {
    if (!item || result != ItemStrengthenResult::Success) return;
    AdModuleMgr::eventEnhanceItemSuccess(*item);
}

// A reply without an item changes nothing, not even the count of stones. Otherwise the stone and
// the guard come from the request, and the item and the result from the reply. The lookup has to
// follow settle, so that it finds what settling has left in the bag. The check for EnhanceEquip is
// made whatever the result was.
void strengthened(TeamInfo& mine, const StrengthenItem& asked, const StrengthenItem::Result& reply) {
    if (!reply.item) return;
    const BattlePowerUpHelper powerUp;
    Strengthening{asked.stone, asked.durabledownGuardType}.settle(mine, *reply.item, reply.result);
    const auto item = mine.inventory.findItem(asked.itemId); // none when it was destroyed
    tellSuccess(item.get(), reply.result);
    PelandroMgr::EventCheck(PelandroMgr::AddEventType::EnhanceEquip);
    Session::fireInventoryModified();
}

// Settles each item with the static settle, which is told nothing of the stone, and takes the
// materials once for the whole batch afterwards. With a stoneCount of 5, five stones go and, if a
// guard was chosen, five guards. A guard of None is passed over.
void strengthenedAll(TeamInfo& mine, const StrengthenItemMulti& asked,
                     const StrengthenItemMulti::Result& reply) {
    const BattlePowerUpHelper powerUp;
    for (const auto& each : *reply.results) {
        if (!each) continue;
        Strengthening::settle(mine, each->itemId, each->item.get(), each->result);
        const auto item = mine.inventory.findItem(each->itemId);
        tellSuccess(item.get(), each->result);
    }
    for (const ItemType used : {asked.stone, asked.durabledownGuardType}) { // one of each for every item
        if (used != ItemType::None) mine.inventory.takeMaterial(static_cast<int32_t>(used), reply.stoneCount);
    }
    Session::fireInventoryModified();
}

// The request is not looked at: both the new items and what was spent for them come from the
// reply. Null entries in either list are passed over.
void reidentified(TeamInfo& mine, const ReidentifyItem&, const ReidentifyItem::Result& reply) {
    const BattlePowerUpHelper powerUp;
    for (const auto& each : *reply.results) {
        if (each) mine.setItem(*each);
    }
    for (const auto& each : *reply.removed) {
        if (each) mine.inventory.takeMaterial(each->type(), each->num);
    }
    Session::fireInventoryModified();
}

void regraded(TeamInfo& mine, const RegradeItem& asked, const RegradeItem::Result& reply) {
    Improvement::replace(mine.inventory, asked.itemUids, reply.removed, reply.results);
    Session::fireInventoryModified();
}

// The reply carries the count of the material itself, so it is set and nothing is subtracted: a 7
// in the reply is written as 7, whatever the bag held before.
void slotsAdded(TeamInfo& mine, const ItemSlotAdds& asked, const ItemSlotAdds::Result& reply) {
    mine.inventory.setMaterial(asked.sloatAddMaterialType, reply.slotaddMaterialCount);
    for (const auto& each : *reply.results) {
        if (each && each->item) mine.setItem(*each->item);
    }
    Session::fireInventoryModified();
}

// Needs both the rune and the stone that was used; if either is absent, nothing changes and no
// signal is fired. The rune is copied into an object of its own, so the bag does not share it with
// the reply.
void runeMade(TeamInfo& mine, const CreateRune&, const CreateRune::Result& reply) {
    if (!reply.rune || !reply.stoneUsed) return;
    RuneMaking::settle(mine, *reply.stoneUsed, std::make_shared<ItemSchema>(*reply.rune));
    Session::fireInventoryModified();
}

// --- Options, inheritance, repairs ---

void changed(TeamInfo& mine, const std::shared_ptr<ItemSchema>& item) {
    // Has to be created before the item is set and lives until the function returns, so it spans
    // the whole change. The signal is fired even for a null item, since callers may have taken
    // materials already.
    const BattlePowerUpHelper powerUp;
    if (item) mine.setItem(*item);
    Session::fireInventoryModified();
}

// The stone goes even when the reply holds no item. It is taken before changed(), whose signal
// then covers both.
void optionAdded(TeamInfo& mine, const AddOptionToItem& asked, const AddOptionToItem::Result& reply) {
    mine.inventory.takeMaterial(static_cast<int32_t>(asked.stone), 1);
    changed(mine, reply.item);
}
void optionDeleted(TeamInfo& mine, const DeleteOptionFromItem&, const DeleteOptionFromItem::Result& reply) {
    changed(mine, reply.item);
}

// The boost item counts only together with useBoost; otherwise None is passed on, even if the
// request names a type.
void inherited(TeamInfo& mine, const InheritItem& asked, const InheritItem::Result& reply) {
    if (!reply.targetItem) return;
    const BattlePowerUpHelper powerUp;
    Inheritance::settle(mine, asked.srcItemUid, *reply.targetItem,
                        asked.useBoost ? asked.boostItemType : ItemType::None);
    Session::fireInventoryModified();
}

void restoredByStone(TeamInfo& mine, const RestoreItemByStone&, const RestoreItemByStone::Result& reply) {
    if (reply.removedCount > 0) {
        mine.inventory.takeMaterial(static_cast<int32_t>(reply.removedType), reply.removedCount);
    }
    changed(mine, reply.item);
}
// Whole items are the price here. They leave the bag before changed() fires its signal, so
// listeners find them gone.
void restoredByItems(TeamInfo& mine, const RestoreItemByItems&, const RestoreItemByItems::Result& reply) {
    for (const uint64_t id : *reply.materialItemIds) mine.inventory.removeItem(id);
    changed(mine, reply.item);
}

// --- Taking things apart ---

void extracted(TeamInfo& mine, const ExtractItem& asked, const ExtractItem::Result& reply) {
    Extraction(asked.type).settle(mine, *reply.removed, *reply.removedMaterials, *reply.addedMaterials);
    Session::fireInventoryModified();
}

// Built at program start, as it stands at namespace scope. The handlers are local to this file and
// nothing else refers to them, so a new one has no effect until it is listed here.
const Replies upgrades(strengthened, strengthenedAll, reidentified, regraded, slotsAdded, runeMade,
                       optionAdded, optionDeleted, inherited, restoredByStone, restoredByItems, extracted);

} // namespace
} // namespace game
