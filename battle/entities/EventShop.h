#pragma once

#include <functional>

#include "battle/entities/Entity.h"
#include "core/containers/HashSet.h"
#include "core/containers/Maybe.h"
#include "core/definitions/EventShopDefinition.h"

namespace game {

enum class StoreMenuCategory : int32_t;

namespace NetMsg {
class EventShop_BuyItem;
class EventShop_Enter;
class EventShop_Leave;
class EventShop_RefreshItemList;
} // namespace NetMsg

// An NPC who sells things during an event, for a limited time. It knows who has its window open, and lets
// only these refresh its goods and buy; what that does is up to the host.
class EventShop : public Entity {
public:
    using ShopType = EventShopDefinition::ShopType;

    static constexpr uint64_t CLIENT_ID_NULL = 0;
    static constexpr float SPAWN_DELAY = 2; // seconds

    struct Offer {
        uint64_t eventID = 0;
        ShopType type = ShopType::None;
        Text npcID;
        StoreMenuCategory storeMenu{}; // from which it sells
        Vector3 position;
        float angle = 0;
        uint32_t startTime = 0; // kept for the host
        uint32_t timeLeft = 0;  // seconds that it stands
        uint64_t creator = 0;   // the character who alone sees it, 0 for all
    };

    // What the host does. Any of them may be missing, and any may let clients enter and leave.
    struct Handlers {
        std::function<void(EventShop&)> onDestroy;
        std::function<void(EventShop&, uint64_t clientID, const NetMsg::EventShop_Enter&)> onEnter;
        // The message is null when the shop itself sends the client away.
        std::function<void(EventShop&, uint64_t clientID, const NetMsg::EventShop_Leave*)> onLeave;
        std::function<bool(EventShop&, uint64_t clientID, const NetMsg::EventShop_RefreshItemList&)>
            onRefreshItems;
        std::function<bool(EventShop&, uint64_t clientID, const NetMsg::EventShop_BuyItem&)> onBuyItem;
    };

    explicit EventShop(BattleWorld& world); // to be filled by sync
    // Opens a new one in the world.
    static std::shared_ptr<EventShop> Open(BattleWorld& world, const Offer& offer, Handlers handlers);

    uint64_t EventID() const { return eventID_; }
    ShopType Type() const { return shopType_; }
    const Text& ID() const { return shopID_; } // of this shop alone
    const Text& RaceType() const { return raceType_; }
    StoreMenuCategory StoreMenu() const { return storeMenu_; }
    const Text& FieldID() const;
    uint32_t StartTime() const { return startTime_; }
    uint32_t TimeLeft() const { return timeLeft_; }
    bool IsPrivate() const { return creatorID_ != 0; }

    bool Enter(uint64_t clientID, const NetMsg::EventShop_Enter& msg);
    bool Leave(uint64_t clientID, const NetMsg::EventShop_Leave& msg);
    void Leave(); // everybody
    // False for a client that has not entered, and when the host refuses.
    bool RefreshItems(uint64_t clientID, const NetMsg::EventShop_RefreshItemList& msg);
    bool BuyItem(uint64_t clientID, const NetMsg::EventShop_BuyItem& msg);
    bool IsEntered(uint64_t clientID) const { return enteredIDs_.contains(clientID); }
    // Calls back for each client that has entered and is still there at its turn.
    void Iterate(const std::function<void(uint64_t clientID)>& callback) const;

    EntitySyncRange GetSyncRangeByShopType() const;

    EntityType entityType() const override { return EntityType::EventShop; }
    uint64_t getUid() const override { return uid_; }
    uint64_t creatorID() const override { return creatorID_; }
    EntitySyncRange syncRange() const override { return GetSyncRangeByShopType(); }
    void update(float deltaTimeOri, int64_t now) override;
    bool shouldDespawn() const override;
    void onRemovedFromWorld() override;
    void sync(ISynchronizer& s) override;

private:
    uint64_t uid_ = 0;
    uint64_t eventID_ = 0;
    ShopType shopType_ = ShopType::None;
    Text shopID_;
    Text raceType_;
    StoreMenuCategory storeMenu_{};
    uint64_t creatorID_ = 0;
    uint32_t startTime_ = 0;
    uint32_t timeLeft_ = 0;
    uint32_t elapsedTime_ = 0;  // whole seconds
    float accumulatedTime_ = 0; // what is not yet counted
    Handlers handlers_;
    HashSet<uint64_t> enteredIDs_;
};

} // namespace game
