#pragma once

#include "data/store/BuyItemResultType.h"
#include "data/store/StorePriceInfo.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

// Buys for the game's own currencies and materials.
class BuyItem : public NetMsgBase {
public:
    class Result;

    using ResultType = BuyItemResultType;

    Text storeId;          // a row of the store table
    uint64_t targetId = 0; // the character who gets it as a gift, 0 for oneself
    int32_t priceIdx = 0;  // which of the entry's prices
    int32_t amount = 0;
    int32_t topazUse = 0;         // the client leaves it 0
    Text nameToChange;            // the new name, or the new class, when that is what is bought
    bool skipResultEff = false;   // the player does not want to see the result play
    List<uint64_t> itemsToChange; // the items to convert for a new class

    void doSync(ISynchronizer& s) override {
        s.sync("storeId", storeId);
        s.sync("targetId", targetId);
        s.sync("priceIdx", priceIdx);
        s.sync("amount", amount);
        s.sync("topazUse", topazUse);
        s.sync("nameToChange", nameToChange);
        s.sync("skipResultEff", skipResultEff);
        s.sync("itemsToChange", itemsToChange);
    }
};

class BuyItem::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    Result() = default;
    // Takes the result of another purchase over, but not its amount and mailSentTarget.
    Result(const NetMsgBase* req, const Result& other);

    Text storeId;
    BuyItemResultType result = BuyItemResultType::Ok;
    std::shared_ptr<RewardInfo> reward;
    uint32_t boughtTime = 0;                     // USec
    List<StorePriceMaterialElem> priceMaterials; // what was paid
    uint64_t mailSentTarget = 0;                 // the character to whom it went by mail, 0 for none
    int32_t amount = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("storeId", storeId);
        s.syncenum("result", result);
        s.sync("reward", reward);
        s.sync("boughtTime", boughtTime);
        s.sync("priceMaterials", priceMaterials);
        s.sync("mailSentTarget", mailSentTarget);
        s.sync("amount", amount);
    }
};

// There is no reply. The client does not send it.
class BuyChangeClass : public NetMsgBase {
public:
    Text storeId;
    List<uint64_t> itemIdsToChange;

    void doSync(ISynchronizer& s) override {
        s.sync("storeId", storeId);
        s.sync("itemIdsToChange", itemIdsToChange);
    }
};

// The player does not want a special offer.
class SpOfferCancel : public NetMsgBase {
public:
    class Result;

    Text spOfferId;

    void doSync(ISynchronizer& s) override { s.sync("spOfferId", spOfferId); }
};

class SpOfferCancel::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

// Buys without paying, for manager accounts only. The reply is a BuyItem::Result.
class CheatBuy : public NetMsgBase {
public:
    using Result = BuyItem::Result;

    Text storeId;

    void doSync(ISynchronizer& s) override { s.sync("storeId", storeId); }
};

} // namespace game::NetMsg
