// What the logs show of the messages of event shops.

#include "core/generic/Type.h"
#include "core/text/Format.h"
#include "messages/eventshop/EventShop.h"
#include "messages/eventshop/EventShopBuyItem.h"
#include "messages/eventshop/EventShopNotices.h"

namespace game::NetMsg {

namespace {

// "EventShop_Leave::Result"
std::string nameOf(const ISyncObject& message) {
    // The 14 characters to cut. typeid looks at the actual object behind the reference, so
    // "game::NetMsg::EventShop_Leave::Result" gives "EventShop_Leave::Result". The cut goes by
    // length and does not compare the text, so this fits only types of this namespace.
    const std::string_view scope = "game::NetMsg::";
    return Type::named(typeid(message)).fullName.substr(scope.size());
}

// Takes any message with public shopType and shopID. EventShop_Create and EventShop_Debug have no
// shopID and therefore build their own texts.
template <class Message>
std::string shopText(const Message& message) {
    return format("{0}: shopType={1}, shopID={2}", nameOf(message), message.shopType, message.shopID);
}

// Extends the text of shopText, so a purchase starts like every other message about a shop.
template <class Message>
std::string purchaseText(const Message& message) {
    return format("{0}, selectableCount={1}", shopText(message), message.selectableCount);
}

} // namespace

std::string EventShop_Create::ToString() const {
    return format(
        "{0}: eventID={1}, shopType={2}, npcID={3}, storeMenu={4}, fieldID={5}, position={6}, startTime={7}, "
        "timeLeft={8}",
        nameOf(*this), eventID, shopType, npcID, storeMenu, fieldID, position, startTime, timeLeft);
}

std::string EventShop_Destroy::ToString() const {
    return shopText(*this);
}

// contentJson is written whole, so the line grows with the event.
std::string EventShop_Debug::ToString() const {
    return format("{0}: kind={1}, eventID={2}, shopType={3}, startTime={4}, endTime={5}, contentJson={6}",
                  nameOf(*this), kind, eventID, shopType, startTime, endTime, contentJson);
}

std::string EventShop_GetStatus::ToString() const {
    return shopText(*this);
}

std::string EventShop_GetStatus::Result::ToString() const {
    std::string items;
    // The bar is added only when something stands before it: three items give "a|b|c", and an
    // empty list gives "[]" below.
    for (const ShopItem& item : shopItems) items += (items.empty() ? "" : "|") + item.ToString();
    return format("{0}, success={1}, startTime={2}, timeLeft={3}, refreshCount={4}, sitems=[{5}]",
                  shopText(*this), success, startTime, timeLeft, refreshCount, items);
}

std::string EventShop_Leave::ToString() const {
    return shopText(*this);
}

std::string EventShop_Leave::Result::ToString() const {
    return shopText(*this);
}

std::string EventShop_BuyItem::ToString() const {
    return purchaseText(*this);
}

std::string EventShop_BuyItem::ResultEx::ToString() const {
    return purchaseText(*this);
}

} // namespace game::NetMsg
