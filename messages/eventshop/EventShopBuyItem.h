/*
 * Extends the ordinary store purchase and its reply with the event shop concerned and a purchase
 * count. Both classes sync these extra fields first and then leave the rest to their base.
 */
#pragma once

#include "core/definitions/EventShopDefinition.h"
#include "messages/store/BuyItem.h"

namespace game::NetMsg {

class EventShop_BuyItem : public BuyItem {
public:
    // The alias below hides the Result inherited from BuyItem, so EventShop_BuyItem::Result names
    // the reply with the shop fields.
    class ResultEx;
    using Result = ResultEx; // its reply

    EventShopDefinition::ShopType shopType = EventShopDefinition::ShopType::None;
    std::string shopID;
    int32_t selectableCount = 0; // how often the client thinks that it may still be bought

    std::string ToString() const;

    void doSync(ISynchronizer& s) override {
        s.syncenum("shopType", shopType);
        s.sync("shopID", shopID);
        s.sync("selectableCount", selectableCount);
        // This override replaces the base's, so without the call the purchase's own fields would
        // not be synced.
        BuyItem::doSync(s);
    }
};

class EventShop_BuyItem::ResultEx : public BuyItem::Result {
public:
    using BuyItem::Result::Result;

    EventShopDefinition::ShopType shopType = EventShopDefinition::ShopType::None;
    std::string shopID;
    int32_t selectableCount = 0;

    std::string ToString() const;

    void doSync(ISynchronizer& s) override {
        s.syncenum("shopType", shopType);
        s.sync("shopID", shopID);
        s.sync("selectableCount", selectableCount);
        BuyItem::Result::doSync(s);
    }
};

} // namespace game::NetMsg
