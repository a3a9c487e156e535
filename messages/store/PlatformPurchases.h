#pragma once

#include "data/store/BuyItemResultType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "messages/store/BuyItem.h"
#include "records/cash/PurchaseInfoSchema.h"

namespace game::NetMsg {

// Purchases for real money. BuyItemQuery opens one, the platform takes the money, and BuyItemReadyForConfirm
// and BuyItemConfirm bring the goods. payload is the purchase's name from the first reply on.

class BuyItemQuery : public NetMsgBase {
public:
    class Result;

    Text storeId;
    int32_t platform = 0; // a Platform

    void doSync(ISynchronizer& s) override {
        s.sync("storeId", storeId);
        s.sync("platform", platform);
    }
};

class BuyItemQuery::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    BuyItemResultType result = BuyItemResultType::Ok;
    std::shared_ptr<PurchaseInfoSchema> purchase;

    void doSync(ISynchronizer& s) override {
        s.syncenum("result", result);
        s.sync("purchase", purchase);
    }
};

// The platform has accepted the receipt.
class BuyItemReadyForConfirm : public NetMsgBase {
public:
    class Result;

    Text payload;

    void doSync(ISynchronizer& s) override { s.sync("payload", payload); }
};

class BuyItemReadyForConfirm::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

// The client does not send it.
class CheckItemReadyForConfirm : public NetMsgBase {
public:
    class Result;

    Text payload;

    void doSync(ISynchronizer& s) override { s.sync("payload", payload); }
};

class CheckItemReadyForConfirm::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<PurchaseInfoSchema> purchase;

    void doSync(ISynchronizer& s) override { s.sync("purchase", purchase); }
};

class BuyItemConfirm : public NetMsgBase {
public:
    using Result = BuyItem::Result;

    Text payload;

    void doSync(ISynchronizer& s) override { s.sync("payload", payload); }
};

class BuyItemCancel : public NetMsgBase {
public:
    class Result;

    Text payload;

    void doSync(ISynchronizer& s) override { s.sync("payload", payload); }
};

class BuyItemCancel::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

// Buys a purchase again that was taken back.
class RebuyItemQuery : public NetMsgBase {
public:
    class Result;

    Text payload; // of the purchase that was taken back
    Text storeId;
    int32_t platform = 0; // a Platform

    void doSync(ISynchronizer& s) override {
        s.sync("payload", payload);
        s.sync("storeId", storeId);
        s.sync("platform", platform);
    }
};

class RebuyItemQuery::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    BuyItemResultType result = BuyItemResultType::Ok;
    std::shared_ptr<PurchaseInfoSchema> purchase;

    void doSync(ISynchronizer& s) override {
        s.syncenum("result", result);
        s.sync("purchase", purchase);
    }
};

class RebuyItemConfirm : public NetMsgBase {
public:
    class Result;

    Text payload;

    void doSync(ISynchronizer& s) override { s.sync("payload", payload); }
};

class RebuyItemConfirm::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    BuyItemResultType result = BuyItemResultType::Ok;

    void doSync(ISynchronizer& s) override { s.syncenum("result", result); }
};

// The player's age group, which limits what he may spend.
class JpTradeAgeConfirm : public NetMsgBase {
public:
    class Result;

    int32_t ageType = 0;

    void doSync(ISynchronizer& s) override { s.sync("ageType", ageType); }
};

class JpTradeAgeConfirm::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t confirmAgeType = 0; // as the server has noted it

    void doSync(ISynchronizer& s) override { s.sync("confirmAgeType", confirmAgeType); }
};

} // namespace game::NetMsg
