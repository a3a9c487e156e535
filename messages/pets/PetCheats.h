#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "messages/store/BuyItem.h"
#include "records/team/pets/PetSchema.h"

namespace game::NetMsg {

// For manager accounts only.

class CheatPetAdd : public NetMsgBase {
public:
    class Result;

    Text type; // a row of the pet table
    int32_t count = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("type", type);
        s.sync("count", count);
    }
};

class CheatPetAdd::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<PetSchema>> info;

    void doSync(ISynchronizer& s) override { s.sync("info", info); }
};

class CheatPetAddAll : public NetMsgBase {
public:
    class Result;
};

class CheatPetAddAll::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<PetSchema>> info;

    void doSync(ISynchronizer& s) override { s.sync("info", info); }
};

class CheatPetFatigue : public NetMsgBase {
public:
    class Result;

    Text filter;
    float fatigue = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("filter", filter);
        s.sync("fatigue", fatigue);
    }
};

class CheatPetFatigue::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<uint64_t> ids;

    void doSync(ISynchronizer& s) override { s.sync("ids", ids); }
};

class CheatAchievement : public NetMsgBase {
public:
    class Result;

    int32_t achievementId = 0;

    void doSync(ISynchronizer& s) override { s.sync("achievementId", achievementId); }
};

class CheatAchievement::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

// Buys without paying. The reply is a BuyItem::Result.
class CheatBuy : public NetMsgBase {
public:
    using Result = BuyItem::Result;

    Text storeId;

    void doSync(ISynchronizer& s) override { s.sync("storeId", storeId); }
};

} // namespace game::NetMsg
