// The warehouses of characters.
#include <algorithm>

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/parameters/GameParameters.h"
#include "messages/inventory/Warehouse.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "server/subjects/SentThings.h"
#include "server/subjects/operators/LoggedItems.h"
#include "state/bag/Storing.h"

namespace game {
namespace {

using namespace NetMsg;

// Costumes take no place in it. But all that is there comes in one reply: with thousands it would never open
// again.
bool hasRoom(const TeamInfo& team, const ItemData& thing) {
    const auto costumes = static_cast<int32_t>(team.warehouse.costumes.size());
    const int32_t most = Data::LoadedTable<GameParameters>().MaxCostumeCount; // as in the bag
    // The limit on costumes counts only when the thing is a costume itself. With a limit of 200, a
    // costume still goes in beside 199 others but not beside 200, while a sword is judged by the
    // free places alone.
    return team.hasEmptyWarehouse(thing, 1) && (!thing.isCostume() || costumes < most);
}

void loadWarehouse(Player& player, const LoadWarehouse&, LoadWarehouse::Result& reply) {
    const WarehouseInfo& warehouse = player.team->warehouse;
    // The filter accepts whatever is there, so this gives the whole list. Materials are kept apart
    // from items and go in a field of their own.
    reply.items = warehouse.FindAllItems([](const ItemSchema&) { return true; });
    reply.mats = warehouse.materials;
}

// Serves both directions: an actionType of 1 takes out, and whatever else puts in. The item is
// sought where it leaves, and room is needed where it goes.
void warehouseItem(Player& player, const WarehouseItem& request, WarehouseItem::Result& reply) {
    TeamInfo& team = *player.team;
    const bool takesOut = request.actionType == 1;
    const auto item =
        takesOut ? team.findWarehouseItem(request.item_id) : team.inventory.findItem(request.item_id);
    require(item != nullptr, "item.notfound");
    // Matters only on the way in. What is already in the warehouse may leave it even if it could
    // not be stored now.
    require(takesOut || !item->noStorage(), "item.cannotstore");
    require(takesOut ? team.hasEmptyInventory(*item->data(), 1) : hasRoom(team, *item->data()),
            "storage.full");
    takesOut ? team.moveItemToInventory(item->Id) : team.moveItemToStorage(item->Id);
    reply.actionType = request.actionType;
    reply.item_id = request.item_id;
    player.changed();
}

void warehouseMaterial(Player& player, const WarehouseMaterial& request, WarehouseMaterial::Result& reply) {
    TeamInfo& team = *player.team;
    // The last field is the direction, true for taking out. The same object checks the move and
    // carries it out, so both go by the same count.
    const Storing storing{request.item_id, request.count, request.actionType == 1};
    require(storing.isPossible(team), "item.cannotstore");
    storing.settle(team);
    reply.actionType = request.actionType;
    reply.item_id = request.item_id;
    // Both counts are read after the move, so the client gets what is now on each side.
    reply.inven_count = team.inventory.countMaterial(request.item_id);
    reply.warehouse_count = team.warehouse.countMaterial(request.item_id);
}

// Sends an item to the warehouse of another character of the account.
void warehouseSendItem(Player& player, const WarehouseSendItem& request, WarehouseSendItem::Result& reply) {
    TeamInfo& team = *player.team;
    const auto& all = player.account->teams;
    const auto receiver =
        std::ranges::find(all, request.charNid, [](const auto& each) { return each->Id(); });
    // The end of the list is tested first, because the other conditions look into the receiver.
    // The sender himself is refused, or he would spend wrapping paper to send a thing to where it
    // is.
    require(receiver != all.end() && *receiver != player.team && (*receiver)->team.deletedTime == 0,
            "character.notfound");
    const auto item = team.findWarehouseItem(request.itemId);
    require(item && !item->noWrapping() && team.getWrappingPaperPoint() > 0, "item.cannotsend");
    // A full warehouse is an ordinary reply and not an error. It is found out before the item or
    // the paper is taken.
    reply.resultState = WarehouseSendItem::eResultState::Full;
    if (!hasRoom(**receiver, *item->data())) return;
    // The receiver has the item now, so it no longer counts as sent by him. When A sends it to B
    // and B sends it back, it leaves A's list and enters B's.
    sentThings.of(player.server, request.charNid).forget(item->Id);
    sentThings.of(player).add(item->Id);
    team.warehouse.removeItem(item->Id);
    // One sheet for each item, which the check above has made sure of.
    team.inventory.removeMaterial(Storing::wrappingPaper, 1);
    (*receiver)->warehouse.addItem(item);
    reply.resultState = WarehouseSendItem::eResultState::Ok;
    Logger::Info(format("{0} has sent {1} from the warehouse to {2}, of the same account", team.Name(),
                        LoggedItems::nameOf(*item), (*receiver)->Name()),
                 player.connection.sessionIdx());
}

const Answers storage(ContentLockType::Warehouse, loadWarehouse, warehouseItem, warehouseMaterial,
                      warehouseSendItem);

} // namespace
} // namespace game
