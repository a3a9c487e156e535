#include "messages/inventory/Equipment.h"
#include "messages/inventory/ItemCheats.h"
#include "messages/inventory/OpenBox.h"
#include "messages/inventory/RefreshInfo.h"
#include "messages/inventory/SellItems.h"
#include "messages/inventory/TempInventory.h"
#include "messages/inventory/UseItem.h"
#include "messages/inventory/Warehouse.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindInventoryMessages(SerializerBinder& binder) {
    binder.bind<EquipItems, EquipItems::Result, UnequipItem, UnequipItem::Result>();
    binder.bind<LockItem, LockItem::Result, HideCostume, HideCostume::Result, FixItem, FixItem::Result>();
    binder.bind<SellItems, SellItems::Result, AutoDestroyItem, AutoDestroyItem::Result>();
    binder.bind<UseItem, UseItem::Result, UseTempObject, UseTempObject::Result>();
    binder.bind<ConsumeExp, ConsumeExp::Result>();
    binder.bind<OpenBox, OpenBox::Result, OpenSendMailBox, OpenSendMailBox::Result>();
    binder.bind<MoveInventoryFromTemp, MoveInventoryFromTemp::Result>();
    binder.bind<TempItemExpired, TempItemExpired::Result, PeriodExpireInfoNotify>();
    binder.bind<LoadWarehouse, LoadWarehouse::Result, WarehouseItem, WarehouseItem::Result>();
    binder.bind<WarehouseMaterial, WarehouseMaterial::Result, WarehouseSendItem, WarehouseSendItem::Result>();
    binder.bind<RefreshInfo>();
    binder.bind<CheatItem, CheatItem::Result, CheatItemList, CheatItemList::Result>();
    binder.bind<CheatPoint, CheatPoint::Result, CheatReward, CheatReward::Result>();
    binder.bind<CheatItemLevelUp, CheatItemLevelUp::Result, CheatCollection, CheatCollection::Result>();
    binder.bind<CheatCraft>();
}

} // namespace game
