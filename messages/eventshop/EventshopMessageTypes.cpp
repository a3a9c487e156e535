/*
 * Binds the messages of event shops to the serializer binder. The first call takes the three
 * notices, and each later one takes a request together with its nested reply.
 */
#include "messages/eventshop/EventShop.h"
#include "messages/eventshop/EventShopBuyItem.h"
#include "messages/eventshop/EventShopNotices.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindEventshopMessages(SerializerBinder& binder) {
    binder.bind<EventShop_Create, EventShop_Destroy, EventShop_Debug>();
    binder.bind<EventShop_Enter, EventShop_Enter::ResultEx>();
    binder.bind<EventShop_RefreshItemList, EventShop_RefreshItemList::ResultEx>();
    binder.bind<EventShop_Leave, EventShop_Leave::Result>();
    binder.bind<EventShop_BuyItem, EventShop_BuyItem::ResultEx>();
}

} // namespace game
