/*
 * Runs a shop from its opening to its removal: Open fills and registers it, the world's updates
 * count its seconds, and shouldDespawn ends it once they reach timeLeft_. Clients pass through
 * enteredIDs_, which Enter fills and which refreshing and buying check before the host's handlers
 * are asked. The handlers and the entered clients stay with the object that Open made, as sync
 * does not carry them.
 */
#include "battle/entities/EventShop.h"

#include "battle/world/BattleWorld.h"
#include "core/ids/Uid.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/field/FieldData.h"
#include "data/store/StoreMenuCategory.h"
#include "sync/ISynchronizer.h"

namespace game {

EventShop::EventShop(BattleWorld& world) : Entity(world) {
    setProxy(nullProxy<IEntityProxy>());
}

std::shared_ptr<EventShop> EventShop::Open(BattleWorld& world, const Offer& offer, Handlers handlers) {
    auto shop = std::make_shared<EventShop>(world);
    shop->uid_ = Uid::genMon(Uid::Shop);
    shop->eventID_ = offer.eventID;
    shop->shopType_ = offer.type;
    // The uid makes the ID unique among shops of the same NPC: npcID "a" and uid 7 give "a_7".
    shop->shopID_ = format("{0}_{1}", offer.npcID, shop->uid_);
    shop->raceType_ = offer.npcID;
    shop->storeMenu_ = offer.storeMenu;
    shop->creatorID_ = offer.creator;
    shop->startTime_ = offer.startTime;
    shop->timeLeft_ = offer.timeLeft;
    shop->handlers_ = std::move(handlers);
    shop->setPos(offer.position);
    shop->setRot(offer.angle);
    world.addEntity(shop, SPAWN_DELAY, true);
    return shop;
}

const Text& EventShop::FieldID() const {
    return world.fieldData.id;
}

bool EventShop::Enter(uint64_t clientID, const NetMsg::EventShop_Enter& msg) {
    // Added before the handler runs, so that IsEntered already holds inside it. Entering twice
    // calls the handler twice.
    enteredIDs_.add(clientID);
    if (handlers_.onEnter) handlers_.onEnter(*this, clientID, msg);
    return true;
}

bool EventShop::Leave(uint64_t clientID, const NetMsg::EventShop_Leave& msg) {
    // The handler goes first and still finds the client entered. It is also called for a client
    // that never was.
    if (handlers_.onLeave) handlers_.onLeave(*this, clientID, &msg);
    enteredIDs_.remove(clientID);
    return true;
}

void EventShop::Leave() {
    if (handlers_.onLeave) Iterate([this](uint64_t id) { handlers_.onLeave(*this, id, nullptr); });
    enteredIDs_.clear();
}

bool EventShop::RefreshItems(uint64_t clientID, const NetMsg::EventShop_RefreshItemList& msg) {
    if (!IsEntered(clientID)) return false;
    // Without a handler the answer is true for a client that has entered.
    return !handlers_.onRefreshItems || handlers_.onRefreshItems(*this, clientID, msg);
}

bool EventShop::BuyItem(uint64_t clientID, const NetMsg::EventShop_BuyItem& msg) {
    if (!IsEntered(clientID)) return false;
    return !handlers_.onBuyItem || handlers_.onBuyItem(*this, clientID, msg);
}

void EventShop::Iterate(const std::function<void(uint64_t clientID)>& callback) const {
    const HashSet<uint64_t> entered = enteredIDs_; // callbacks may change them
    for (const uint64_t id : entered) {
        if (IsEntered(id)) callback(id);
    }
}

EntitySyncRange EventShop::GetSyncRangeByShopType() const {
    const bool known = shopType_ == ShopType::ManagerProduct || shopType_ == ShopType::MonsterReward;
    return known ? EntitySyncRange::Near : EntitySyncRange::None;
}

void EventShop::update(float deltaTimeOri, int64_t /*now*/) {
    accumulatedTime_ += deltaTimeOri;
    if (accumulatedTime_ < 1) return;
    // Takes off one second and keeps the rest, so fractions are not lost. An update counts one
    // second at most: a frame of 2.5 s counts one and leaves 1.5, from which the next update
    // counts another.
    accumulatedTime_ -= 1;
    ++elapsedTime_;
}

bool EventShop::shouldDespawn() const {
    return Entity::shouldDespawn() || elapsedTime_ >= timeLeft_;
}

void EventShop::onRemovedFromWorld() {
    // A handler that throws must not keep the base class from forgetting the view. The clients are
    // still entered while onDestroy runs, so it can call Leave() to send them off.
    try {
        if (handlers_.onDestroy) handlers_.onDestroy(*this);
    } catch (const std::exception& e) {
        Logger::Exception(e);
    }
    Entity::onRemovedFromWorld();
    enteredIDs_.clear();
}

void EventShop::sync(ISynchronizer& s) {
    Entity::sync(s);
    s.sync("m_uid", uid_);
    s.sync("m_eventID", eventID_);
    s.syncenum("m_shopType", shopType_);
    s.sync("m_shopID", shopID_);
    s.sync("m_raceType", raceType_);
    s.syncenum("m_storeMenu", storeMenu_);
    s.sync("m_creatorID", creatorID_);
    s.sync("m_startTime", startTime_);
    s.sync("m_timeLeft", timeLeft_);
}

} // namespace game
