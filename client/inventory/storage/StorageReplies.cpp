// What the server's replies change in the character's warehouse.
#include "client/net/Replies.h"
#include "client/net/session/Session.h"
#include "messages/inventory/Warehouse.h"
#include "state/bag/Storing.h"

namespace game {
namespace {

using namespace NetMsg;

// The reply replaces the whole content, and clearing first keeps a second load from doubling it.
// Empty entries are skipped. The load is marked as done even if nothing came, so an empty
// warehouse also counts as loaded.
void loaded(TeamInfo& mine, const LoadWarehouse&, const LoadWarehouse::Result& reply) {
    WarehouseInfo& warehouse = mine.warehouse;
    warehouse.Clear();
    for (const auto& item : reply.items) {
        if (item) warehouse.addItem(item);
    }
    for (const auto& stack : reply.mats) {
        if (stack) warehouse.addMaterial(stack->type(), stack->num);
    }
    warehouse.setLoadDone();
}

void itemMoved(TeamInfo& mine, const WarehouseItem&, const WarehouseItem::Result& reply) {
    // An actionType of 1 brings the item into the bag, and any other value puts it into the
    // warehouse.
    reply.actionType == 1 ? mine.moveItemToInventory(reply.item_id) : mine.moveItemToStorage(reply.item_id);
    Session::fireInventoryModified();
}

void materialMoved(TeamInfo& mine, const WarehouseMaterial& asked, const WarehouseMaterial::Result& reply) {
    // The id comes from the reply, but count and direction come from the request.
    Storing{reply.item_id, asked.count, asked.actionType == 1}.settle(mine);
    Session::fireInventoryModified();
}

void sent(TeamInfo& mine, const WarehouseSendItem& asked, const WarehouseSendItem::Result& reply) {
    // Unless the result is Ok, item and paper both stay with the sender.
    if (reply.resultState != WarehouseSendItem::eResultState::Ok) return;
    mine.warehouse.removeItem(asked.itemId);
    mine.inventory.takeMaterial(Storing::wrappingPaper, 1);
    Session::fireInventoryModified();
}

const Replies storage(loaded, itemMoved, materialMoved, sent);

} // namespace
} // namespace game
