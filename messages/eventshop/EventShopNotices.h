/*
 * Carries three notices about event shops: one that opened, one that is gone, and a change to the
 * event behind them. Each class holds public fields with defaults, and its doSync hands them by
 * name to a synchronizer. That one method serves both writing and reading, while ToString gives
 * the text for the logs.
 */
#pragma once

#include <functional>

#include "core/definitions/EventShopDefinition.h"
#include "core/math/Vector3.h"
#include "data/store/StoreMenuCategory.h"
#include "messages/base/NetMsgResult.h"

namespace game::NetMsg {

// A shop has opened in a field.
class EventShop_Create : public NetMsgResult {
public:
    uint64_t eventID = 0;
    EventShopDefinition::ShopType shopType = EventShopDefinition::ShopType::None;
    std::string npcID;
    StoreMenuCategory storeMenu = StoreMenuCategory::None; // from which its items are drawn
    std::string fieldID;
    Vector3 position;
    int64_t startTime = 0;
    int64_t timeLeft = 0; // seconds that the shop stands

    std::string ToString() const;

    // A new field must be added here as well, or it stays at its default on the receiving side.
    void doSync(ISynchronizer& s) override {
        s.sync("eventID", eventID);
        s.syncenum("shopType", shopType);
        s.sync("npcID", npcID);
        s.syncenum("storeMenu", storeMenu);
        s.sync("fieldID", fieldID);
        s.sync("position", position);
        s.sync("startTime", startTime);
        s.sync("timeLeft", timeLeft);
    }
};

// EventShop_Create has no shopID, so shopType is the only field that the two notices share.
class EventShop_Destroy : public NetMsgResult {
public:
    EventShopDefinition::ShopType shopType = EventShopDefinition::ShopType::None;
    std::string shopID;

    std::string ToString() const;

    void doSync(ISynchronizer& s) override {
        s.syncenum("shopType", shopType);
        s.sync("shopID", shopID);
    }
};

// With it tools change the event that opens the shops. The client does not use it.
class EventShop_Debug : public NetMsgResult {
public:
    GAME_NESTED_ENUM(Kind, NONE, ADD, DELETE, MODIFY)
    using Send = std::function<void(const EventShop_Debug&)>;

    Kind kind = Kind::NONE;
    uint64_t eventID = 0;
    EventShopDefinition::ShopType shopType = EventShopDefinition::ShopType::None;
    // Unsigned and 32 bits wide, while startTime in EventShop_Create is a signed 64-bit value:
    // copying from there would narrow it.
    uint32_t startTime = 0;
    uint32_t endTime = 0;
    std::string contentJson; // the event itself, which only servers read

    // The callback gets the message by const reference, so one that keeps it for later should copy
    // it.
    static void Send_ADD(const Send& send, uint64_t id, EventShopDefinition::ShopType type, uint32_t st,
                         uint32_t et, std::string json);
    static void Send_DELETE(const Send& send, uint64_t id);
    static void Send_MODIFY(const Send& send, uint64_t id, EventShopDefinition::ShopType type, uint32_t st,
                            uint32_t et, std::string json);

    std::string ToString() const;

    // All six fields are synced whatever the kind, so even a DELETE carries type, times and
    // content.
    void doSync(ISynchronizer& s) override {
        s.syncenum("kind", kind);
        s.sync("eventID", eventID);
        s.syncenum("shopType", shopType);
        s.sync("startTime", startTime);
        s.sync("endTime", endTime);
        s.sync("contentJson", contentJson);
    }
};

} // namespace game::NetMsg
