#pragma once

#include "data/items/GradeType.h"
#include "data/items/ItemType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/exchange/ExchangeSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

// What a character sells on the market. A reply that gives a thing back has either the item or the material.

class Exchange_MyStatus : public NetMsgBase {
public:
    class Result;
};

class Exchange_MyStatus::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<ExchangeSchema>> exchanges;

    void doSync(ISynchronizer& s) override { s.sync("exchanges", exchanges); }
};

// Something has changed there: ask Exchange_MyStatus.
class Exchange_NotifyState : public NetMsgResult {};

class Exchange_GetMarketPrice : public NetMsgBase {
public:
    class Result;

    ItemType itemType = ItemType::None;
    int32_t strengthen = 0;
    GradeType grade = GradeType::None;

    void doSync(ISynchronizer& s) override {
        s.syncenum("itemType", itemType);
        s.sync("strengthen", strengthen);
        s.syncenum("grade", grade);
    }
};

class Exchange_GetMarketPrice::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    ItemType itemType = ItemType::None;
    int32_t avgPrice = 0;
    int32_t highestPrice = 0;

    void doSync(ISynchronizer& s) override {
        s.syncenum("itemType", itemType);
        s.sync("avgPrice", avgPrice);
        s.sync("highestPrice", highestPrice);
    }
};

// Offers an item, or some of a material.
class Exchange_Register : public NetMsgBase {
public:
    class Result;

    int32_t price = 0;                  // for all together
    uint64_t itemUid = 0;               // 0 for a material
    ItemType itemType = ItemType::None; // of a material, else None
    int32_t count = 0;                  // of a material, else 0

    void doSync(ISynchronizer& s) override {
        s.sync("price", price);
        s.sync("itemUid", itemUid);
        s.syncenum("itemType", itemType);
        s.sync("count", count);
    }
};

class Exchange_Register::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<ExchangeSchema> exchange;
    std::shared_ptr<MaterialSchema> remainMaterial; // what the character still has of it

    void doSync(ISynchronizer& s) override {
        s.sync("exchange", exchange);
        s.sync("invenMaterial", remainMaterial);
    }
};

class Exchange_Cancel : public NetMsgBase {
public:
    class Result;

    uint64_t exchangeUid = 0;

    void doSync(ISynchronizer& s) override { s.sync("exchangeUid", exchangeUid); }
};

class Exchange_Cancel::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<ItemSchema> item;
    std::shared_ptr<MaterialSchema> material; // its count comes back

    void doSync(ISynchronizer& s) override {
        s.sync("item", item);
        s.sync("material", material);
    }
};

// The client does not send it.
class Exchange_ReclaimCanceled : public NetMsgBase {
public:
    class Result;

    uint64_t exchangeUid = 0;

    void doSync(ISynchronizer& s) override { s.sync("exchangeUid", exchangeUid); }
};

class Exchange_ReclaimCanceled::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<ItemSchema> item;
    std::shared_ptr<MaterialSchema> material;

    void doSync(ISynchronizer& s) override {
        s.sync("item", item);
        s.sync("material", material);
    }
};

// Takes the money for what was sold.
class Exchange_Withdraw : public NetMsgBase {
public:
    class Result;

    uint64_t exchangeUid = 0;

    void doSync(ISynchronizer& s) override { s.sync("exchangeUid", exchangeUid); }
};

class Exchange_Withdraw::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<RewardInfo> reward;

    void doSync(ISynchronizer& s) override { s.sync("reward", reward); }
};

} // namespace game::NetMsg
