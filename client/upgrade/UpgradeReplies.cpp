// What the server's replies change in items that the player makes better.
#include "client/net/Replies.h"
#include "client/net/session/Session.h"
#include "client/news/CollectionNotifierCache.h"
#include "client/widgets/BattlePowerUpHelper.h"
#include "messages/growth/IdentifyItem.h"
#include "messages/growth/ItemOptions.h"
#include "messages/growth/OldGrowth.h"
#include "messages/growth/StrengthenItem.h"
#include "records/team/items/ItemSchema.h"
#include "state/growth/Improvement.h"
#include "state/growth/RuneMaking.h"
#include "state/growth/Strengthening.h"

namespace game {
namespace {

using namespace NetMsg;

void strengthened(TeamInfo& mine, const StrengthenItem& asked, const StrengthenItem::Result& reply) {
    if (!reply.item) return;
    const BattlePowerUpHelper powerUp;
    Strengthening{asked.stone, asked.durabledownGuardType}.settle(mine, *reply.item, reply.result);
    const auto item = mine.inventory.findItem(asked.itemId); // none when it was destroyed
    if (item) CollectionNotifierCache::OnAdded(*item, mine);
    Session::onModifiedInventory();
}

void strengthenedAll(TeamInfo& mine, const StrengthenItemMulti& asked,
                     const StrengthenItemMulti::Result& reply) {
    const BattlePowerUpHelper powerUp;
    for (const auto& each : *reply.results) {
        if (!each) continue;
        Strengthening::settle(mine, each->itemId, each->item.get(), each->result);
        const auto item = mine.inventory.findItem(each->itemId);
        if (item) CollectionNotifierCache::OnAdded(*item, mine);
    }
    mine.inventory.takeMaterial(static_cast<int32_t>(asked.stone), reply.stoneCount);
    Session::onModifiedInventory();
}

void reidentified(TeamInfo& mine, const ReidentifyItem&, const ReidentifyItem::Result& reply) {
    const BattlePowerUpHelper powerUp;
    for (const auto& each : *reply.results) {
        if (each) mine.setItem(*each);
    }
    for (const auto& each : *reply.removed) {
        if (each) mine.inventory.takeMaterial(each->type(), each->num);
    }
    Session::onModifiedInventory();
}

void regraded(TeamInfo& mine, const RegradeItem& asked, const RegradeItem::Result& reply) {
    Improvement::replace(mine.inventory, asked.itemUids, reply.removed, reply.results);
    Session::onModifiedInventory();
}

void slotsAdded(TeamInfo& mine, const ItemSlotAdds& asked, const ItemSlotAdds::Result& reply) {
    mine.inventory.setMaterial(asked.sloatAddMaterialType, reply.slotaddMaterialCount);
    for (const auto& each : *reply.results) {
        if (each && each->item) mine.setItem(*each->item);
    }
    Session::onModifiedInventory();
}

void runeMade(TeamInfo& mine, const CreateRune&, const CreateRune::Result& reply) {
    if (!reply.rune || !reply.stoneUsed) return;
    RuneMaking::settle(mine, *reply.stoneUsed, std::make_shared<ItemSchema>(*reply.rune));
    Session::onModifiedInventory();
}

const Replies upgrades(strengthened, strengthenedAll, reidentified, regraded, slotsAdded, runeMade);

} // namespace
} // namespace game
