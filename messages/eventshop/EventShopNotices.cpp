/*
 * Builds the orders that add, delete or modify an event shop and hands each to the caller's send
 * function. The three senders share one helper that fills the message.
 */
#include "messages/eventshop/EventShopNotices.h"

namespace game::NetMsg {

using EventShopDefinition::ShopType;

namespace {

EventShop_Debug orderOf(EventShop_Debug::Kind kind, uint64_t id, ShopType type, uint32_t st, uint32_t et,
                        std::string json) {
    EventShop_Debug message;
    message.kind = kind;
    message.eventID = id;
    message.shopType = type;
    message.startTime = st;
    message.endTime = et;
    // The text is taken by value and moved on at each step, which spares copies of long content.
    message.contentJson = std::move(json);
    return message;
}

} // namespace

void EventShop_Debug::Send_ADD(const Send& send, uint64_t id, ShopType type, uint32_t st, uint32_t et,
                               std::string json) {
    send(orderOf(Kind::ADD, id, type, st, et, std::move(json)));
}

// Only the id identifies the event to delete; the remaining fields get neutral values.
void EventShop_Debug::Send_DELETE(const Send& send, uint64_t id) {
    send(orderOf(Kind::DELETE, id, ShopType::None, 0, 0, {}));
}

void EventShop_Debug::Send_MODIFY(const Send& send, uint64_t id, ShopType type, uint32_t st, uint32_t et,
                                  std::string json) {
    send(orderOf(Kind::MODIFY, id, type, st, et, std::move(json)));
}

} // namespace game::NetMsg
