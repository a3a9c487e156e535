#pragma once

#include "core/definitions/EventShopDefinition.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// An event shop is an npc who stands in a field for a limited time. shopID is the npc's id.

// What a shop has. It is sent as one of the two requests below.
class EventShop_GetStatus : public NetMsgBase {
public:
    class Result;

    EventShopDefinition::ShopType shopType = EventShopDefinition::ShopType::None;
    std::string shopID;

    // "EventShop_Enter: shopType=ManagerProduct, shopID=merchant"
    std::string ToString() const;

    void doSync(ISynchronizer& s) override {
        s.syncenum("shopType", shopType);
        s.sync("shopID", shopID);
    }
};

class EventShop_GetStatus::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    class ShopItem : public EventShopDefinition::Item {
    public:
        ShopItem() = default;
        explicit ShopItem(const EventShopDefinition::Item& item) : Item(item) {}

        void sync(ISynchronizer& s) {
            s.sync("storeId", storeId);
            s.sync("buyableCount", buyableCount);
        }
    };

    EventShopDefinition::ShopType shopType = EventShopDefinition::ShopType::None;
    std::string shopID;
    bool success = false;
    int64_t startTime = 0;
    int64_t timeLeft = 0;     // seconds that the shop stands
    int32_t refreshCount = 0; // how often its items were drawn anew
    std::vector<ShopItem> shopItems;

    std::string ToString() const;

    void doSync(ISynchronizer& s) override {
        s.syncenum("shopType", shopType);
        s.sync("shopID", shopID);
        s.sync("success", success);
        s.sync("startTime", startTime);
        s.sync("timeLeft", timeLeft);
        s.sync("refreshCount", refreshCount);
        s.sync("shopItems", shopItems);
    }
};

// Opens the shop's window.
class EventShop_Enter : public EventShop_GetStatus {
public:
    class ResultEx;
    using Result = ResultEx; // its reply
};

class EventShop_Enter::ResultEx : public EventShop_GetStatus::Result {
public:
    using EventShop_GetStatus::Result::Result;
};

// Asks for other items. What it costs: EventShopDefinition::GetCalcRefreshCrystalCost.
class EventShop_RefreshItemList : public EventShop_GetStatus {
public:
    class ResultEx;
    using Result = ResultEx;
};

class EventShop_RefreshItemList::ResultEx : public EventShop_GetStatus::Result {
public:
    using EventShop_GetStatus::Result::Result;
};

// Closes the window. The Result also comes without a request: the shop sends everybody away.
class EventShop_Leave : public NetMsgBase {
public:
    class Result;

    EventShopDefinition::ShopType shopType = EventShopDefinition::ShopType::None;
    std::string shopID;

    std::string ToString() const;

    void doSync(ISynchronizer& s) override {
        s.syncenum("shopType", shopType);
        s.sync("shopID", shopID);
    }
};

class EventShop_Leave::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    EventShopDefinition::ShopType shopType = EventShopDefinition::ShopType::None;
    std::string shopID;

    std::string ToString() const;

    void doSync(ISynchronizer& s) override {
        s.syncenum("shopType", shopType);
        s.sync("shopID", shopID);
    }
};

} // namespace game::NetMsg
